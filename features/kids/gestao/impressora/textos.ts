/** Warns of children who wear no label: at the door nobody can tell by it who belongs to whom. */
export function semEtiqueta(n: number): { titulo: string; texto: string } {
  const uma = n === 1;
  return {
    titulo: uma ? '1 criança ficou sem etiqueta' : `${n} crianças ficaram sem etiqueta`,
    texto: `${uma ? 'Ela fez' : 'Elas fizeram'} check-in com a impressão desligada. A presença está registrada, mas sem etiqueta não há como conferir a retirada: identifique ${uma ? 'essa criança' : 'essas crianças'} com a equipe antes da saída.`,
  };
}
