import type { Church } from '@/local-church/church';
import { permissoesNo } from '@/local-church/direitos';
import { escalasPublicadas, horarioDa, lugaresDe } from '@/local-church/escalas';
import { leituraId, type Mensagem } from '@/local-church/registros/conversas';
import type { Escala } from '@/local-church/registros/escalas';
import type { Ministerio } from '@/local-church/registros/ministerios';
import type { Perfil } from '@/local-church/registros/pessoas';

/** One channel as one person finds it through one of its ministries. */
export type Canal = {
  canal: string;
  /** Names the conversation in the store: "geral" exists once in each ministry. */
  conversa: string;
  /** Whose open phones hear of it. */
  ministerios: string[];
  arquivado: boolean;
};

const temConversa = (ministerio: Ministerio) => ministerio.abas?.includes('conversa');

/** The ministries whose published schedules serve the same service and can talk about it. */
function ministeriosDoCulto(church: Church, eventoId: string): Ministerio[] {
  const escalados = new Set(
    church.escalas
      .rows()
      .filter((e) => e.quando.evento_id === eventoId && e.status === 'publicada')
      .map((e) => e.ministerio_id),
  );
  return church.ministerios.rows().filter((m) => escalados.has(m.id) && temConversa(m));
}

export function canalDaEscala(church: Church, escala: Escala): Canal {
  return {
    canal: `escala:${escala.id}`,
    conversa: `escala:${escala.id}`,
    ministerios: [escala.ministerio_id],
    arquivado: horarioDa(church, escala).data < church.agora().dia,
  };
}

/** What a schedule's ministry shares with the others of the service, when there are others. */
export function canalConjunto(church: Church, escala: Escala): Canal | null {
  const { evento_id } = escala.quando;
  const ministerios = evento_id ? ministeriosDoCulto(church, evento_id) : [];
  if (ministerios.length < 2) return null;
  return {
    ...canalDaEscala(church, escala),
    canal: `culto:${evento_id}`,
    conversa: `culto:${evento_id}`,
    ministerios: ministerios.map((m) => m.id),
  };
}

/** The schedule's own channel and, where there is one, the joint one. */
export function canaisDaEscala(church: Church, escala: Escala): Canal[] {
  const conjunto = canalConjunto(church, escala);
  return [canalDaEscala(church, escala), ...(conjunto ? [conjunto] : [])];
}

const canalGeral = (ministerioId: string): Canal => ({
  canal: 'geral',
  conversa: `geral:${ministerioId}`,
  ministerios: [ministerioId],
  arquivado: false,
});

/** A schedule's conversation belongs to the people on it and to the leaders. */
export function escalasComConversa(church: Church, ministerio: Ministerio, perfil: Perfil) {
  if (!temConversa(ministerio)) return [];
  const lidera = permissoesNo(church, ministerio, perfil).pode_escrever;
  return escalasPublicadas(church, ministerio.id).filter(
    ({ escala }) => lidera || lugaresDe(escala, perfil.pessoa_id).length > 0,
  );
}

/** Every channel that the person may open in the ministry, archived ones included. */
export function canaisDe(church: Church, ministerio: Ministerio, perfil: Perfil): Canal[] {
  if (!temConversa(ministerio) || !permissoesNo(church, ministerio, perfil).area_do_membro) {
    return [];
  }
  return [
    canalGeral(ministerio.id),
    ...escalasComConversa(church, ministerio, perfil).flatMap(({ escala }) =>
      canaisDaEscala(church, escala),
    ),
  ];
}

export const mensagensDe = (church: Church, { conversa }: Canal): Mensagem[] =>
  church.mensagens.rows().filter((mensagem) => mensagem.conversa === conversa);

export function naoLidas(church: Church, perfil: Perfil, canal: Canal): number {
  const lidaAte = church.leituras.get(leituraId(perfil.id, canal.conversa))?.ate ?? '';
  return mensagensDe(church, canal).filter(
    (m) => m.criada_em > lidaAte && m.autor_user_id !== perfil.id && !m.apagada && !m.sistema,
  ).length;
}

/** A message as the phones read it; in a joint channel with the ministry that speaks. */
export function mensagemNaRede(church: Church, canal: Canal, mensagem: Mensagem) {
  const autor = church.pessoas.get(mensagem.autor_pessoa_id);
  const ministerio =
    canal.ministerios.length > 1 ? church.ministerios.get(mensagem.ministerio_id) : undefined;
  return {
    id: mensagem.id,
    canal: canal.canal,
    autor_user_id: mensagem.autor_user_id,
    autor_perfil_id: mensagem.autor_user_id,
    autor_nome: autor?.nome ?? null,
    autor_foto: autor?.foto ?? null,
    texto: mensagem.texto,
    criada_em: mensagem.criada_em,
    editada_em: mensagem.editada_em,
    apagada: mensagem.apagada,
    sistema: mensagem.sistema,
    id_cliente: mensagem.id_cliente,
    ministerio_id: ministerio?.id ?? null,
    ministerio_nome: ministerio?.nome ?? null,
  };
}

export function ultimaMensagem(church: Church, canal: Canal) {
  const ultima = mensagensDe(church, canal).at(-1);
  return ultima ? mensagemNaRede(church, canal, ultima) : null;
}
