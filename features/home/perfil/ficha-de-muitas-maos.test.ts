import { createMobileApi } from '@/core/api/mobile-api';
import { createDataCache } from '@/core/data/data-cache';
import { dando, type Escrita, Pergunta } from '@/core/data/escrita';
import { lerFamilia } from '@/core/data/familia';
import { novaEdicao, VOLTOU, type Volta } from '@/core/data/mudanca';
import { scope } from '@/core/data/test-scope';
import { mesmo } from '@/core/domain/juntar-mudancas';
import { fichaFilho } from '@/features/home/perfil/ficha-do-filho';
import { edicaoDoFilho } from '@/features/home/perfil/gravar-filho';
import { edicaoDaFicha } from '@/features/kids/gestao/criancas/gravar-ficha';
import { criancasKidsOptions } from '@/features/kids/gestao/dados';
import { type Crianca as CriancaDaLista, criancaDaLinha } from '@/features/kids/gestao/registros';
import type { Crianca } from '@/local-church/registros/kids';
import { abrirIgreja } from '@/local-church/test-api';
import { DEMORA_MS, historias, type Sorte } from '@/local-church/test-historias';
import type { HttpTransport } from '@/platform/http';

/*
 * One child's record, open on three phones with bad lines: Kézia and Davi of the Kids team, and Ana, the
 * mother. A seed decides who does what. Whatever happens, what protects the child (who may not fetch it, that it
 * isn't to be photographed, what is to be minded) goes only by the hand of somebody who has said it, seen it or
 * been asked about it. One exception: a note that somebody takes back as she has just written it, while the
 * church shows no other hand. A story that breaks that is told step by step.
 */

const PASSOS = 16;

const THEO = 'crianca-theo';

/** What a form holds. The mother's has nothing of who may fetch the child. */
type Ficha = {
  busca?: string;
  imagem: boolean;
  alergias: readonly string[];
  saude: readonly string[];
  observacoes: readonly string[];
};

const itens = (texto: string | null | undefined, entre: string) =>
  (texto ?? '').split(entre).flatMap((item) => item.trim() || []);

const fichaDe = (crianca: Partial<Crianca>): Ficha => ({
  busca: (crianca.autoriza_terceiros && crianca.pessoas_autorizadas) || '',
  imagem: crianca.autoriza_imagem ?? false,
  alergias: itens(crianca.alergias, ','),
  saude: itens(crianca.observacoes_saude, '\n'),
  observacoes: itens(crianca.observacoes, '\n'),
});

const daLista = (crianca: CriancaDaLista) => fichaDe(criancaDaLinha.linha(crianca));

/** What a record says for the child's protection, each in one sentence. */
const avisosDe = ({ busca, imagem, alergias, saude, observacoes }: Ficha): string[] => [
  ...(busca === undefined ? [] : [`busca: ${busca || 'só os responsáveis'}`]),
  `imagem: ${imagem ? 'sim' : 'não'}`,
  ...alergias.map((nota) => `alergia: ${nota}`),
  ...saude.map((nota) => `saúde: ${nota}`),
  ...observacoes.map((nota) => `observação: ${nota}`),
];

const menos = (uns: readonly string[] = [], outros: readonly string[] = []) =>
  uns.filter((um) => !outros.includes(um));

/** A right may be withdrawn by anybody; all else protects the child, and is missed when it goes. */
const perdidos = (antes: Ficha, depois: Ficha): string[] =>
  menos(avisosDe(antes), avisosDe(depois)).filter(
    (aviso) => aviso !== 'imagem: sim' && (depois.busca || !aviso.startsWith('busca')),
  );

/** A word by which a question names what is at stake. */
const nomeDoAviso = (aviso: string) =>
  aviso.startsWith('busca') ? 'buscar' : aviso === 'imagem: não' ? 'Fotos' : aviso.split(': ')[1];

const LINHAS = ['boa', 'boa', 'boa', 'sem volta', 'recusa', 'sem ida', 'atrasada'] as const;

/** Only the team can take something back: from how it is now to how it was. */
type Salva = { volta?: Volta; era?: Ficha; ficou?: Ficha; tentou?: boolean };

type Folha = {
  visto: Ficha;
  diz: Ficha;
  /** Something was sent that got no answer. */
  tentou: boolean;
  /** The church's own record as the form opened, where the form can tell whether it is still that one. */
  havia?: Crianca;
  salvar: (diz: Ficha) => Escrita<Salva>;
};

const igreja = abrirIgreja();
const ehTheo = ({ id }: { id: string }) => id === THEO;
const theo = () => igreja.church.criancas.get(THEO) as Crianca;

async function umaHistoria({ acaso, um }: Sorte, contado: (passo: string) => void) {
  /** Told at the end of the step: the app takes what fails within a request for a bad line. */
  let falta = '';

  igreja.church.criancas.change(THEO, {
    autoriza_terceiros: acaso() < 0.5,
    pessoas_autorizadas: 'Tio Rui',
    autoriza_imagem: acaso() < 0.5,
    alergias: um([null, 'ovo']),
    observacoes_saude: um([null, 'asma']),
    observacoes: null,
  });
  contado(`No começo: ${avisosDe(fichaDe(theo())).join('; ')}`);

  /** Who has said what, as long as it stands there. */
  let ditos: { aviso: string; quem: string }[] = [];
  const dizer = (quem: string, antes: Ficha, depois: Ficha) => {
    for (const aviso of menos(avisosDe(depois), avisosDe(antes))) ditos.push({ aviso, quem });
    const agora = avisosDe(fichaDe(theo()));
    ditos = ditos.filter(({ aviso }) => agora.includes(aviso));
  };
  const atrasados: { quem: string; chegar: () => Promise<unknown> }[] = [];

  function pessoa(nome: string, conta: string, daEquipe: boolean) {
    let linha: (typeof LINHAS)[number] = 'boa';
    let semLeitura = false;
    let cortada = false;
    /** What this person was asked in this press, and has agreed to. */
    let respondido = '';
    let folha: Folha | undefined;
    let perdida: Escrita<Salva> | undefined;
    let ultima: Salva | undefined;
    let desfazendo = false;

    /** Nothing was written since the form opened. */
    let intacta = false;
    /** Whether this person knows that it goes: it stood in the open form, and nothing was sent since. */
    const sabe = (aviso: string) =>
      respondido.includes(nomeDoAviso(aviso) ?? '') ||
      (!desfazendo && folha && (!folha.tentou || intacta) && avisosDe(folha.visto).includes(aviso));
    /** Whether the church holds what this person has just written, answered at the first try. */
    const soEla = (antes: Ficha) =>
      desfazendo && ultima?.ficou && !ultima.tentou && mesmo(antes, ultima.ficou);
    const conferir = (antes: Ficha, depois: Ficha) => {
      for (const aviso of perdidos(antes, depois)) {
        if (soEla(antes) && !/^(busca|imagem)/.test(aviso)) continue;
        const outro = ditos.find(({ quem, ...dito }) => dito.aviso === aviso && quem !== nome);
        if (outro && !sabe(aviso)) {
          falta = `${nome} tirou “${aviso}”, que ${outro.quem} disse, sem que ninguém perguntasse.`;
        }
      }
    };

    const semResposta = () => {
      if (folha) folha.tentou = true;
      throw new Error('fetch failed');
    };
    const fetchImpl: HttpTransport = async (url, { method = 'GET', headers, body }) => {
      const pedir = async () =>
        igreja.api.request(url.replace(scope.baseUrl, ''), { method, headers, body });
      if (method === 'GET') {
        if (cortada) throw new Error('fetch failed');
        return pedir();
      }
      const como = linha;
      linha = 'boa';
      cortada = como !== 'boa' && semLeitura;
      if (como !== 'boa') contado(`    (linha: ${como}${cortada ? ', e depois nada' : ''})`);
      if (como === 'recusa') return new Response('{}', { status: 503 });
      if (como === 'atrasada') atrasados.push({ quem: nome, chegar: pedir });
      if (como === 'atrasada' || como === 'sem ida') return semResposta();
      const antes = fichaDe(theo());
      intacta = folha?.havia === theo();
      const resposta = await pedir();
      const depois = fichaDe(theo());
      contado(`    igreja: ${avisosDe(depois).join('; ')}`);
      conferir(antes, depois);
      dizer(nome, antes, depois);
      return como === 'sem volta' ? semResposta() : resposta;
    };
    const { api, dispose } = createMobileApi({
      baseUrl: scope.baseUrl,
      getToken: async () => conta,
      fetchImpl,
    });
    const cache = createDataCache();
    const resources = { api, cache, scope };
    const lista = criancasKidsOptions(api, scope, 'min-kids');

    /** Writes, and answers each question by chance. */
    async function tentar<T>(escrita: Escrita<T>): Promise<T | undefined> {
      linha = um(LINHAS);
      semLeitura = acaso() < 0.5;
      respondido = '';
      try {
        for (;;) {
          try {
            return await escrita.gravar();
          } catch (falha) {
            if (!(falha instanceof Pergunta)) throw falha;
            const sim = acaso() < 0.5;
            contado(`    “${falha.message}” ${sim ? 'Sim.' : 'Não.'}`);
            if (!sim) return undefined;
            respondido += falha.message;
            falha.seguir();
          }
        }
      } catch (falha) {
        contado(`    não salvou: ${falha instanceof Error ? falha.message : falha}`);
        return undefined;
      } finally {
        cortada = false;
      }
    }

    function salvou({ visto, diz, tentou }: Folha, feita: Salva) {
      contado('    “Ficha atualizada.”');
      dizer(nome, visto, diz);
      ultima = { ...feita, tentou };
      folha = undefined;
      perdida = undefined;
    }
    const naTela = () => cache.getQueryData<CriancaDaLista[]>(lista.queryKey)?.find(ehTheo);
    /** What somebody has read must be so: at the church, and on the screen. */
    function temQueDizer(oQueLeu: string, era: Ficha, fica: Ficha) {
      const tela = naTela();
      for (const agora of [fichaDe(theo()), ...(tela ? [daLista(tela)] : [])].map(avisosDe)) {
        const faltam = menos(menos(avisosDe(fica), avisosDe(era)), agora);
        const sobram = menos(menos(avisosDe(era), avisosDe(fica)), menos(avisosDe(era), agora));
        if (faltam.length + sobram.length === 0) continue;
        falta = `${nome} leu ${oQueLeu} Faltam: ${faltam.join('; ')}. Sobram: ${sobram.join('; ')}.`;
      }
    }

    async function abrirNaFamilia(): Promise<Folha> {
      const filho = (await lerFamilia(api)).filhos.find(ehTheo);
      if (!filho) throw new Error('Théo is gone.');
      const edicao = novaEdicao(filho);
      const visto = { ...fichaDe(filho), busca: undefined };
      const salvar = ({ imagem, ...notas }: Ficha) =>
        dando(
          edicaoDoFilho(resources, edicao, {
            ...fichaFilho(filho),
            autoriza_imagem: imagem,
            alergias: notas.alergias.join(', '),
            observacoes_saude: notas.saude.join('\n'),
            observacoes: notas.observacoes.join('\n'),
          }),
          () => ({}),
        );
      return { visto, diz: visto, tentou: false, havia: theo(), salvar };
    }

    /** The list may have been read some time ago. */
    async function abrirNaEquipe(): Promise<Folha> {
      const staleTime = acaso() < 0.5 ? Infinity : 0;
      const crianca = (await cache.fetchQuery({ ...lista, staleTime })).find(ehTheo);
      if (!crianca) throw new Error('Théo is gone.');
      const mudar = edicaoDaFicha(resources, 'min-kids', crianca);
      const visto = daLista(crianca);
      const salvar = ({ busca, imagem, ...notas }: Ficha) =>
        dando(
          mudar({
            ...crianca,
            autorizaTerceiros: Boolean(busca),
            pessoasAutorizadas: busca || crianca.pessoasAutorizadas,
            autorizaImagem: imagem,
            alergias: notas.alergias.join(', '),
            observacoesSaude: notas.saude.join('\n'),
            observacoes: notas.observacoes.join('\n'),
          }),
          ({ volta, antes, agora }) => ({ volta, era: daLista(antes), ficou: daLista(agora) }),
        );
      return { visto, diz: visto, tentou: false, salvar };
    }

    async function abrir() {
      ultima = undefined;
      folha = await (daEquipe ? abrirNaEquipe() : abrirNaFamilia());
      contado(`${nome} abre a ficha: ${avisosDe(folha.visto).join('; ')}`);
      mudarFicha(folha);
    }

    function escrever({ visto, diz }: Folha): Ficha {
      const comOuSem = (lista: readonly string[], nota: string) =>
        lista.includes(nota) ? lista.filter((uma) => uma !== nota) : [...lista, nota];
      const mudancas: (() => Ficha)[] = [
        () => ({ ...diz, imagem: !diz.imagem }),
        () => ({ ...diz, alergias: comOuSem(diz.alergias, um(['ovo', 'leite'])) }),
        () => ({ ...diz, saude: comOuSem(diz.saude, 'asma') }),
        () => ({ ...diz, observacoes: comOuSem(diz.observacoes, `Recado de ${nome}.`) }),
        () => ({ ...visto, observacoes: diz.observacoes }),
      ];
      if (daEquipe) mudancas.push(() => ({ ...diz, busca: um(['', 'Tio Rui', 'Vó Lúcia']) }));
      return um(mudancas)();
    }
    function mudarFicha(aberta: Folha) {
      aberta.diz = escrever(aberta);
      perdida = undefined;
      contado(`${nome} escreve: ${avisosDe(aberta.diz).join('; ')}`);
    }

    async function desfazer({ volta, era, ficou }: Salva) {
      if (!volta || !era || !ficou) return;
      contado(`${nome} toca em “Desfazer”`);
      desfazendo = true;
      const texto = await tentar(volta);
      desfazendo = false;
      if (!texto) return;
      contado(`    “${texto}”`);
      ultima = undefined;
      if (texto === VOLTOU) temQueDizer('que voltou.', ficou, era);
    }

    return {
      dispose: () => {
        dispose();
        cache.clear();
      },
      async agir() {
        if (!folha) {
          return ultima?.volta && acaso() < 0.6 ? desfazer(ultima) : abrir();
        }
        const gesto = acaso();
        if (perdida && gesto < 0.3) {
          contado(`${nome}: a linha voltou`);
          const feita = await perdida.procurar();
          if (feita) salvou(folha, feita);
          perdida = undefined;
        } else if (gesto < 0.4) {
          mudarFicha(folha);
        } else if (gesto < 0.95) {
          contado(`${nome} salva: ${avisosDe(folha.diz).join('; ')}`);
          const escrita = folha.salvar(folha.diz);
          const feita = await tentar(escrita);
          if (feita) {
            temQueDizer('que salvou.', folha.visto, folha.diz);
            salvou(folha, feita);
          } else perdida = escrita;
        } else {
          contado(`${nome} fecha a ficha`);
          folha = undefined;
          perdida = undefined;
        }
      },
    };
  }

  const pessoas = [
    pessoa('Kézia', 'kezia', true),
    pessoa('Davi', 'kezia', true),
    pessoa('Ana', 'ana', false),
  ];
  try {
    for (let passo = 0; passo < PASSOS; passo += 1) {
      const [atrasado] = atrasados;
      if (atrasado && acaso() < 0.15) {
        atrasados.shift();
        const antes = fichaDe(theo());
        await atrasado.chegar();
        dizer(atrasado.quem, antes, fichaDe(theo()));
        contado(
          `O pedido atrasado de ${atrasado.quem} chega: ${avisosDe(fichaDe(theo())).join('; ')}`,
        );
      }
      await um(pessoas).agir();
      if (falta) throw new Error(falta);
    }
  } finally {
    for (const { dispose } of pessoas) dispose();
  }
}

test(
  'what protects a child goes from its record only by who has said it, seen it or been asked',
  () => historias(300, umaHistoria),
  DEMORA_MS,
);
