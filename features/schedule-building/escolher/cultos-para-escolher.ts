import type { CultoDoMes } from '@/core/data/schedule-months';
import { comparar } from '@/core/domain/comparar';
import { contagem } from '@/core/domain/contagem';
import { semanaEData } from '@/core/domain/datas';

/** The services to come, those that have a schedule included: it can be changed. */
export const cultosParaEscolher = (cultos: readonly CultoDoMes[] = []): CultoDoMes[] =>
  cultos
    .filter(({ cancelado, passou }) => !cancelado && !passou)
    .sort((a, b) => comparar(a.data, b.data) || comparar(a.hora, b.hora));

export type EstadoDaEscala = { tom: 'sem' | 'rascunho' | 'tem'; rotulo: string };

/** "Sem escala", "Escala em rascunho · 2 vagas", "Já tem escala" */
export function estadoDaEscalaNoCulto({
  escalaId,
  status,
  vagas,
}: Pick<CultoDoMes, 'escalaId' | 'status' | 'vagas'>): EstadoDaEscala {
  if (!escalaId) return { tom: 'sem', rotulo: 'Sem escala' };
  const abertas = vagas > 0 ? ` · ${contagem(vagas, 'vaga', 'vagas')}` : '';
  return status === 'rascunho'
    ? { tom: 'rascunho', rotulo: `Escala em rascunho${abertas}` }
    : { tom: 'tem', rotulo: `Já tem escala${abertas}` };
}

/** "DOM 02/03" and "19:00"; a day that can't be read stays as it is. */
export const quando = ({ data, hora }: Pick<CultoDoMes, 'data' | 'hora'>) => ({
  dia: semanaEData(data).toUpperCase() || data,
  hora: hora.slice(0, 5),
});

export type MarcaDosCultos = { comEscala: number; semEscala: number };

/** How many of a day's services have a schedule, and how many have none. */
export function marcasDosCultos(
  cultos: readonly CultoDoMes[],
): ReadonlyMap<string, MarcaDosCultos> {
  const marcas = new Map<string, MarcaDosCultos>();
  for (const { data, escalaId } of cultos) {
    const dia = data.slice(0, 10);
    const marca = marcas.get(dia) ?? { comEscala: 0, semEscala: 0 };
    marcas.set(dia, marca);
    marca[escalaId ? 'comEscala' : 'semEscala'] += 1;
  }
  return marcas;
}
