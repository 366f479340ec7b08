/** A church event as its row is stored. */
export type EventoRow = {
  id: string;
  nome: string;
  descricao?: string | null;
  tipo: string;
  data: string;
  hora_inicio: string;
  hora_fim?: string | null;
  /**
   * An empty text in the event is written as null as well, so it also clears the hour.
   */
  hora_checkin_inicio?: string | null;
  local: string;
  ministerio_id?: string | null;
  capa?: string | null;
  /**
   * Null and an empty text are both read as no link.
   */
  link?: string | null;
  /**
   * This flag and the two others may be null in the row; rowToEvento reads null as false.
   */
  destaque?: boolean | null;
  serie_id?: string | null;
  mostrar_no_site?: boolean | null;
  cancelado?: boolean | null;
};

/**
 * The same event as the app holds it: what is missing is undefined, never null, and the three
 * flags always have a value.
 */
export type Evento = {
  id: string;
  nome: string;
  /**
   * Leaving this undefined does not clear a stored description, since undefined is dropped from
   * the JSON.
   */
  descricao?: string;
  tipo: string;
  data: string;
  horaInicio: string;
  horaFim?: string;
  horaCheckinInicio?: string;
  local: string;
  ministerioId?: string;
  capa?: string;
  /**
   * When written, undefined leaves the stored link alone, while an empty text becomes null and
   * clears it.
   */
  link?: string;
  destaque: boolean;
  serieId?: string;
  mostrarNoSite: boolean;
  cancelado: boolean;
};

/**
 * Only the link is read with || so that an empty text also counts as missing. The other optional
 * texts use ?? and keep an empty text as it is.
 */
export const rowToEvento = (row: EventoRow): Evento => ({
  id: row.id,
  nome: row.nome,
  descricao: row.descricao ?? undefined,
  tipo: row.tipo,
  data: row.data,
  horaInicio: row.hora_inicio,
  horaFim: row.hora_fim ?? undefined,
  horaCheckinInicio: row.hora_checkin_inicio ?? undefined,
  local: row.local,
  ministerioId: row.ministerio_id ?? undefined,
  capa: row.capa ?? undefined,
  link: row.link || undefined,
  destaque: row.destaque ?? false,
  serieId: row.serie_id ?? undefined,
  mostrarNoSite: row.mostrar_no_site ?? false,
  cancelado: row.cancelado ?? false,
});

/**
 * The row to write. A field that the event leaves out stays out of the JSON, but for the check-in
 * hour and the ministry: leaving these out clears them.
 */
export const eventoToRow = (evento: Partial<Evento>): Partial<EventoRow> => ({
  id: evento.id,
  nome: evento.nome,
  descricao: evento.descricao,
  tipo: evento.tipo,
  data: evento.data,
  hora_inicio: evento.horaInicio,
  hora_fim: evento.horaFim,
  hora_checkin_inicio: evento.horaCheckinInicio || null,
  local: evento.local,
  ministerio_id: evento.ministerioId ?? null,
  capa: evento.capa,
  link: evento.link === undefined ? undefined : evento.link || null,
  destaque: evento.destaque,
  serie_id: evento.serieId,
  mostrar_no_site: evento.mostrarNoSite,
  cancelado: evento.cancelado,
});
