import type { Church } from '@/local-church/church';
import {
  cultosDoMes,
  motivoDaAusencia,
  pedidoDoMes,
  respostaDoCulto,
} from '@/local-church/disponibilidade';
import {
  escalaDoCulto,
  lugaresDe,
  mesmaFuncao,
  postosDe,
  respostaDe,
} from '@/local-church/escalas';
import { por } from '@/local-church/ordem';
import type { Evento } from '@/local-church/registros/agenda';
import type { Escala, Lugar, Posto } from '@/local-church/registros/escalas';
import type { Pessoa } from '@/local-church/registros/pessoas';

type Situacao = 'cancelado' | 'passou' | 'vazio' | 'vaga' | 'rascunho' | 'publicada';

function situacaoDo(culto: {
  cancelado: boolean;
  passou: boolean;
  itens: Lugar[];
  vagas: number;
  status: Escala['status'] | null;
}): Situacao {
  if (culto.cancelado) return 'cancelado';
  if (culto.passou) return 'passou';
  if (culto.itens.length === 0) return 'vazio';
  if (culto.vagas > 0) return 'vaga';
  return culto.status ?? 'rascunho';
}

const vagasDe = (postos: Posto[], itens: Lugar[]) =>
  postos.reduce((soma, { funcao, quantidade }) => {
    const ocupados = itens.filter((lugar) => mesmaFuncao(lugar.funcao, funcao)).length;
    return soma + Math.max(0, quantidade - ocupados);
  }, 0);

/** A ministry's month as its leaders build it: every service, and everybody who could serve. */
export function mesDeEscalas(church: Church, ministerioId: string, mes: string) {
  const agora = church.agora();
  const pedido = pedidoDoMes(church, ministerioId, mes);
  const vinculos = church.vinculos.rows().filter((v) => v.ministerio_id === ministerioId);
  const equipe = vinculos
    .flatMap(({ pessoa_id, funcao_ids }) => {
      const pessoa = church.pessoas.get(pessoa_id);
      return pessoa ? [{ pessoa, funcao_ids }] : [];
    })
    .sort(por(({ pessoa }) => pessoa.nome));
  const eventos = cultosDoMes(church, mes);

  function impedimento(evento: Evento, { id }: Pessoa): string | null {
    const ausencia = motivoDaAusencia(church, id, evento.data);
    if (ausencia) return ausencia;
    if (pedido && respostaDoCulto(church, pedido, id, evento.id)?.pode === false) {
      return 'Respondeu que não pode';
    }
    const outro = church.ministerios.rows().find((ministerio) => {
      const escala =
        ministerio.id !== ministerioId && escalaDoCulto(church, ministerio.id, evento.id);
      return escala && lugaresDe(escala, id).length > 0;
    });
    return outro ? `Já serve em ${outro.nome}` : null;
  }

  function cultoNoMes(evento: Evento) {
    const escala = escalaDoCulto(church, ministerioId, evento.id);
    const postos = postosDe(church, ministerioId, escala);
    const itens = escala?.itens ?? [];
    const impedimentos = equipe.flatMap(({ pessoa }): [string, string][] => {
      const motivo = impedimento(evento, pessoa);
      return motivo ? [[pessoa.id, motivo]] : [];
    });
    const impedidos = new Set(impedimentos.map(([id]) => id));
    const culto = {
      evento_id: evento.id,
      nome: evento.nome,
      data: evento.data,
      hora: evento.hora_inicio,
      hora_fim: evento.hora_fim,
      local: evento.local,
      cancelado: evento.cancelado,
      passou: `${evento.data} ${evento.hora_fim ?? '23:59'}` < `${agora.dia} ${agora.hora}`,
      escala_id: escala?.id ?? null,
      status: escala?.status ?? null,
      vagas: vagasDe(postos, itens),
      total_de_postos: postos.reduce((soma, { quantidade }) => soma + quantidade, 0),
      postos,
      itens: escala
        ? itens.map((lugar) => ({ ...lugar, confirmada: respostaDe(escala, lugar) }))
        : itens,
      impedimentos: Object.fromEntries(impedimentos),
      disponibilidade: pedido
        ? Object.fromEntries(
            equipe
              .filter(({ pessoa }) => !impedidos.has(pessoa.id))
              .map(({ pessoa: { id } }) => [
                id,
                respostaDoCulto(church, pedido, id, evento.id) ? 'pode' : 'sem',
              ]),
          )
        : null,
    };
    return { ...culto, situacao: situacaoDo(culto) };
  }

  const cultos = eventos.map(cultoNoMes);
  return {
    mes,
    cultos,
    equipe: equipe.map(({ pessoa, funcao_ids }) => {
      const conjuge = pessoa.conjuge_id ? church.pessoas.get(pessoa.conjuge_id) : undefined;
      return {
        pessoa_id: pessoa.id,
        nome: pessoa.nome,
        foto: pessoa.foto,
        funcoes: funcao_ids.flatMap((id) => church.funcoes.get(id)?.nome ?? []),
        escalas_no_mes: cultos.filter(({ itens }) => itens.some((i) => i.pessoa_id === pessoa.id))
          .length,
        conjuge_id: conjuge?.id ?? null,
        conjuge_nome: conjuge?.nome ?? null,
        servem_juntos: Boolean(conjuge && (pessoa.serve_com_conjuge || conjuge.serve_com_conjuge)),
        pediu_servir_junto: pessoa.serve_com_conjuge,
        conjuge_na_equipe: equipe.some((outro) => outro.pessoa.id === conjuge?.id),
      };
    }),
  };
}
