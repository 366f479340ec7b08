/** What is being typed over a record that somebody else may change meanwhile. */
export type Edicoes<T> = {
  readonly [C in keyof T]?: {
    /** What stood there when the typing began. */
    readonly antes: T[C];
    readonly valor: T[C];
  };
};

export function editar<T, C extends keyof T>(
  registro: T,
  edicoes: Edicoes<T>,
  campo: C,
  valor: T[C],
): Edicoes<T> {
  const antes = edicoes[campo] ? edicoes[campo].antes : registro[campo];
  return { ...edicoes, [campo]: { antes, valor } };
}

/** The record with what was really changed; every other field is as the record has it now. */
export function comEdicoes<T extends object>(registro: T, edicoes: Edicoes<T>): T {
  const valores = { ...registro };
  for (const campo in edicoes) {
    const edicao = edicoes[campo];
    if (edicao && edicao.valor !== edicao.antes) valores[campo] = edicao.valor;
  }
  return valores;
}

/** The church keeps no blanks around a text, and many keyboards put one after each word. */
const mesmo = (um: unknown, outro: unknown): boolean =>
  typeof um === 'string' && typeof outro === 'string' ? um.trim() === outro.trim() : um === outro;

export const foiEditado = <T>(edicoes: Edicoes<T>, campo: keyof T): boolean =>
  edicoes[campo] !== undefined && !mesmo(edicoes[campo].valor, edicoes[campo].antes);

/** Whether somebody else has changed the very field, and to something else. */
export const ehDisputado = <T>(registro: T, edicoes: Edicoes<T>, campo: keyof T): boolean =>
  foiEditado(edicoes, campo) &&
  !mesmo(registro[campo], edicoes[campo]?.antes) &&
  !mesmo(registro[campo], edicoes[campo]?.valor);

/** What to say under such a field. */
export function textoDaDisputa(agora: string): string {
  return agora.trim()
    ? `Mudou enquanto você escrevia. Agora está: “${agora.trim()}”.`
    : 'Mudou enquanto você escrevia. Agora está em branco.';
}
