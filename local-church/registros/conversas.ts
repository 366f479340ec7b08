export type Mensagem = {
  id: string;
  /** "geral:", "escala:" or "culto:" and the id of the ministry, the schedule or the service. */
  conversa: string;
  /** The ministry from which it was written. */
  ministerio_id: string;
  autor_user_id: string;
  autor_pessoa_id: string;
  texto: string;
  criada_em: string;
  editada_em: string | null;
  apagada: boolean;
  sistema: boolean;
  id_cliente: string | null;
};

/** How far a person has read a conversation. */
export type Leitura = { id: string; ate: string };

export const leituraId = (perfilId: string, conversa: string) => `${perfilId} ${conversa}`;
