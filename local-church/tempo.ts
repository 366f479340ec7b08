const relogioDaIgreja = new Intl.DateTimeFormat('sv-SE', {
  timeZone: 'America/Sao_Paulo',
  dateStyle: 'short',
  timeStyle: 'short',
});

/** The church's wall clock at an instant: `dia` YYYY-MM-DD, `hora` HH:MM. */
export function naIgreja(instante: Date): { dia: string; hora: string } {
  const [dia = '', hora = ''] = relogioDaIgreja.format(instante).split(' ');
  return { dia, hora };
}

/** The instant of a wall time of the church. Brazil has kept −03:00 all year since 2019. */
export function instanteDe(dia: string, hora: string): string {
  return new Date(`${dia}T${hora}:00-03:00`).toISOString();
}

export function somarDias(dia: string, dias: number): string {
  const data = new Date(`${dia}T00:00:00Z`);
  data.setUTCDate(data.getUTCDate() + dias);
  return data.toISOString().slice(0, 10);
}

/** 0 is Sunday. */
export function diaDaSemana(dia: string): number {
  return new Date(`${dia}T00:00:00Z`).getUTCDay();
}

/** `mes` is YYYY-MM. */
export function somarMeses(mes: string, meses: number): string {
  const data = new Date(`${mes}-01T00:00:00Z`);
  data.setUTCMonth(data.getUTCMonth() + meses);
  return data.toISOString().slice(0, 7);
}

/** From the first month to the last, both included. */
export function mesesEntre(de: string, ate: string): string[] {
  const numero = (mes: string) => Number(mes.slice(0, 4)) * 12 + Number(mes.slice(5, 7));
  return Array.from({ length: Math.max(0, numero(ate) - numero(de) + 1) }, (_, passo) =>
    somarMeses(de, passo),
  );
}
