/*
 * Turns short scripted dialogues into stored messages and works out how far each profile has read
 * them. Each script is a list of lines without times; seedMensagens gives them ids, authors,
 * ministries and times counted back from the moment of the last line. seedLeituras then takes
 * those messages and relies on their order: the lines of a conversation stand together, oldest
 * first.
 */
import { type Leitura, leituraId, type Mensagem } from '@/local-church/registros/conversas';
import type { Perfil } from '@/local-church/registros/pessoas';
import { cultoDeHojeId, domingos } from '@/local-church/seed/agenda';
import { perfilId, pessoaId } from '@/local-church/seed/pessoas';
import { instanteDe } from '@/local-church/tempo';

/**
 * The third element marks the rare line that isn't plain text; without it the message is neither
 * edited, deleted nor from the system. One line can carry just one of the three marks.
 */
type Fala = [quem: string, texto: string, destino?: 'editada' | 'apagada' | 'sistema'];

/**
 * The order of the lines is their order in time, and the position is part of the message id, so
 * inserting a line renumbers those after it and moves those before it 47 minutes further back.
 */
const GERAL_DO_LOUVOR: Fala[] = [
  [
    'davi',
    'Pessoal, bom dia! Abro aqui a conversa da equipe. Tudo sobre ensaio e culto passa por aqui.',
  ],
  ['rebeca', 'Oba! Assim não se perde mais nada.'],
  ['caio', 'Presente 🙋'],
  ['joana', 'Bom dia, família!'],
  ['davi', 'Primeiro assunto: o ensaio muda para quinta. Alguém não pode?'],
  ['tiago', 'Eu chego uns dez minutos depois, saio do trabalho às sete e meia.'],
  ['bruna', 'Quinta é ótimo para mim.'],
  ['ana', 'Para mim também. As crianças ficam com a minha mãe.'],
  ['davi', 'Fechado então: quinta, 20h.', 'editada'],
  ['caio', 'O cabo do retorno do violão está falhando. Alguém tem um de reserva?'],
  ['tiago', 'Tenho um em casa, levo no ensaio.'],
  ['caio', 'Valeu, Tiago!'],
  ['rebeca', 'Subi a cifra de Luz na Varanda no repertório. Mudei a ponte, vejam se ficou bom.'],
  ['joana', 'Ficou linda. Só achei alta para as vozes.'],
  ['rebeca', 'Posso baixar meio tom.'],
  ['joana', 'Meio tom resolve!'],
  ['ana', 'Concordo. No domingo passado eu quase não alcancei o final 😅'],
  ['davi', 'Baixamos meio tom, então. Rebeca, você atualiza?'],
  ['rebeca', 'Feito.'],
  ['bruna', 'Gente, a roupa de domingo é clara ou escura?'],
  ['joana', 'Clara, por causa da iluminação nova.'],
  ['bruna', 'Obrigada!'],
  ['caio', 'Falando nisso, a luz nova ficou bonita demais.'],
  ['tiago', 'E esquenta menos também.'],
  ['davi', 'Agradeçam ao pessoal da Mídia, foram eles que montaram.'],
  ['ana', 'Vou levar um bolo para eles.'],
  ['tiago', 'Bolo? Onde? Quando?'],
  ['ana', 'Para eles, Tiago. Para eles.'],
  ['tiago', 'Poxa.', 'apagada'],
  ['joana', 'Faz dois, Ana, senão ele não toca.'],
  ['ana', 'Combinado 😂'],
  ['davi', 'Voltando ao assunto: precisamos de mais uma pessoa no baixo.'],
  ['caio', 'O Lucas toca. Já conversou com ele?'],
  ['davi', 'Falei ontem. Ele começa na escala do mês que vem.'],
  ['rebeca', 'Que notícia boa!'],
  ['davi', 'Lucas Amaral entrou na equipe.', 'sistema'],
  ['bruna', 'Bem-vindo, Lucas!'],
  ['joana', 'Alguém ficou com a minha pasta de partituras? Azul, com um adesivo de girassol.'],
  ['caio', 'Está na sala de ensaio, em cima do piano.'],
  ['joana', 'Ufa. Obrigada, Caio.'],
  ['davi', 'Lembrete: respondam as escalas no app até sexta, por favor.'],
  ['bruna', 'Respondi agora.'],
  ['rebeca', 'Respondido também.'],
  ['tiago', 'No próximo domingo eu viajo a trabalho. Pedi substituto pelo app.'],
  ['davi', 'Vi aqui. Vou falar com o Samuel, ele estuda bateria.'],
  ['tiago', 'Ele é bom mesmo, pode confiar.'],
  ['ana', 'Oração pela minha mãe, por favor? Ela faz um exame amanhã cedo.'],
  ['joana', 'Estamos com você, Ana 🙏'],
  ['rebeca', 'Orando!'],
  ['bruna', 'Amém. Dá notícia depois.'],
  ['ana', 'Deu tudo certo com o exame! Obrigada, gente.'],
  ['davi', 'Glória a Deus!'],
  ['caio', 'Que alívio.'],
  ['davi', 'Hoje à noite tem vigília. Chegamos às 21h30 para passar o som.'],
  ['rebeca', 'Estarei lá.'],
  ['joana', 'Levo água e café para todo mundo.'],
];

const GERAL_DOS_JOVENS: Fala[] = [
  ['larissa', 'Quem vai ao encontro de sábado?'],
  ['vinicius', 'Eu! E levo o violão.'],
  ['davi', 'Sábado vamos falar sobre amizade. Tragam alguém.'],
  ['ana', 'Posso levar pipoca.'],
];

const VIGILIA: Fala[] = [
  ['davi', 'Ordem das músicas já está no roteiro. Alguma dúvida?'],
  ['ana', 'A segunda começa só com o teclado?'],
  ['rebeca', 'Isso, entro sozinha e vocês vêm no refrão.'],
];

/**
 * Speakers from three ministries meet here, so the ministry can't be taken from the conversation
 * alone; MINISTERIO_DE settles it for two of them.
 */
const VIGILIA_CONJUNTA: Fala[] = [
  ['otavio', 'Louvor, precisamos das letras até as 18h para a projeção.'],
  ['davi', 'Já estão no repertório, Otávio.'],
  ['kezia', 'O Kids vai subir com as crianças na última música, pode ser?'],
  ['davi', 'Vai ser lindo! Deixo um microfone baixo para elas.'],
];

/**
 * With just two lines, this conversation has nothing that seedLeituras counts as read, so it gets
 * no reading mark and stays wholly unread.
 */
const DOMINGO_PASSADO: Fala[] = [
  ['davi', 'Obrigado, equipe. Foi uma manhã especial.'],
  ['joana', 'A igreja cantou junto do começo ao fim!'],
];

/**
 * Overrides the ministry given to the conversation for these speakers. It is looked up for each
 * line in all the conversations, so a speaker added here changes ministry wherever they speak.
 */
const MINISTERIO_DE: Record<string, string> = { otavio: 'min-midia', kezia: 'min-kids' };

export function seedMensagens(agora: Date, hoje: string): Mensagem[] {
  // Falls back to today if no past Sunday comes back, so that the id and the time below can still
  // be built.
  const domingo = domingos(hoje, 1, 0)[0] ?? hoje;
  const haMinutos = (minutos: number) => new Date(agora.getTime() - minutos * 60_000);
  // The last line lands exactly on ultima and each earlier one 47 minutes before the next. For the
  // four lines of GERAL_DOS_JOVENS, ending 90 minutes ago, the first is 90 + 3 * 47 = 231 minutes
  // old.
  const conversa = (chave: string, falas: Fala[], ministerio: string, ultima: Date) =>
    falas.map(([quem, texto, destino], ordem): Mensagem => {
      const antesDaUltima = (falas.length - 1 - ordem) * 47 * 60_000;
      const criada = ultima.getTime() - antesDaUltima;
      return {
        id: `${chave.replace(':', '-')}-${ordem}`,
        conversa: chave,
        ministerio_id: MINISTERIO_DE[quem] ?? ministerio,
        autor_user_id: perfilId(quem),
        autor_pessoa_id: pessoaId(quem),
        texto: destino === 'apagada' ? '' : texto,
        criada_em: new Date(criada).toISOString(),
        editada_em: destino === 'editada' ? new Date(criada + 60_000).toISOString() : null,
        apagada: destino === 'apagada',
        sistema: destino === 'sistema',
        id_cliente: null,
      };
    });
  // The keys after 'escala:' repeat the ids that seedEscalas gives to the Louvor schedules, such
  // as 'louvor-' and the day; if either form changes, the conversation no longer points at its
  // schedule.
  return [
    ...conversa('geral:min-louvor', GERAL_DO_LOUVOR, 'min-louvor', haMinutos(25)),
    ...conversa('geral:min-jovens', GERAL_DOS_JOVENS, 'min-jovens', haMinutos(90)),
    ...conversa(`escala:louvor-${hoje}`, VIGILIA, 'min-louvor', haMinutos(12)),
    ...conversa(`culto:${cultoDeHojeId(hoje)}`, VIGILIA_CONJUNTA, 'min-louvor', haMinutos(8)),
    ...conversa(
      `escala:louvor-${domingo}`,
      DOMINGO_PASSADO,
      'min-louvor',
      new Date(instanteDe(domingo, '13:00')),
    ),
  ];
}

/** Everybody has read all but the last two messages of each conversation. */
export function seedLeituras(mensagens: Mensagem[], perfis: Perfil[]): Leitura[] {
  // A message counts as read if the one two places later belongs to the same conversation. Of four
  // lines, 0 and 1 pass; 2 and 3 meet another conversation or the end of the list. Sorting all
  // messages by time first would mix the conversations and break this.
  const lidas = mensagens.filter(
    (mensagem, ordem) => mensagens[ordem + 2]?.conversa === mensagem.conversa,
  );
  // Building a Map from the pairs keeps the last time for each conversation, which is the newest
  // read message because the list runs oldest first. Each profile gets the same marks, whatever
  // ministries it belongs to.
  return perfis.flatMap((perfil) =>
    [...new Map(lidas.map((mensagem) => [mensagem.conversa, mensagem.criada_em]))].map(
      ([conversa, ate]) => ({ id: leituraId(perfil.id, conversa), ate }),
    ),
  );
}
