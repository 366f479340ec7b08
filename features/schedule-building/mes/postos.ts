import type { CultoDoMes, ItemDoCulto, SituacaoDoCulto } from '@/core/data/schedule-months';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import { horaDosSegundos, segundosDaHora } from '@/features/services/horario';

/** One place of a service, filled or open. */
export type BlocoDoCulto = {
  /** Tells the places of a service apart: "Vocal#2". */
  chave: string;
  /** As the service writes it. */
  funcao: string;
  /** Its number within the role, from 1. */
  indice: number;
  /** Who is in it; nobody yet. */
  item?: ItemDoCulto;
};

/** What a service holds, role by role. */
export function porFuncao(itens: readonly ItemDoCulto[]): ReadonlyMap<string, ItemDoCulto[]> {
  const grupos = new Map<string, ItemDoCulto[]>();
  for (const item of itens) {
    const chave = chaveDaFuncao(item.funcao);
    const grupo = grupos.get(chave);
    if (grupo) grupo.push(item);
    else grupos.set(chave, [item]);
  }
  return grupos;
}

/**
 * The service's places, role by role. More people than a role needs all show, and so do those whose
 * role has been renamed or deleted since: they are invited like everybody else.
 */
export function blocosDoCulto({
  postos,
  itens,
}: Pick<CultoDoMes, 'postos' | 'itens'>): BlocoDoCulto[] {
  const pessoas = porFuncao(itens);
  const pedidas = new Set(postos.map(({ funcao }) => chaveDaFuncao(funcao)));
  const outras = [...pessoas].flatMap(([chave, [item]]) =>
    item && !pedidas.has(chave) ? [{ funcao: item.funcao, quantidade: 0 }] : [],
  );
  return [...postos, ...outras].flatMap(({ funcao, quantidade }) => {
    const nela = pessoas.get(chaveDaFuncao(funcao)) ?? [];
    return Array.from({ length: Math.max(quantidade, nela.length) }, (_, i) => ({
      chave: `${funcao}#${i + 1}`,
      funcao,
      indice: i + 1,
      item: nela[i],
    }));
  });
}

/** "Vocal", "Vocal · 2" */
export const rotuloDoBloco = ({ funcao, indice }: BlocoDoCulto): string =>
  indice === 1 ? funcao : `${funcao} · ${indice}`;

export type EstadoDaLinha = 'confirmou' | 'aguardando' | 'substituto';

export const ROTULO_DA_LINHA: Readonly<Record<EstadoDaLinha, string>> = {
  confirmou: 'Confirmou',
  aguardando: 'Aguardando',
  substituto: 'Pediu substituto',
};

export function estadoDaLinha({ precisaSubstituto, confirmada }: ItemDoCulto): EstadoDaLinha {
  if (precisaSubstituto) return 'substituto';
  return confirmada ? 'confirmou' : 'aguardando';
}

const ROTULO_DA_SITUACAO: Readonly<Record<SituacaoDoCulto, string>> = {
  publicada: 'Publicada',
  rascunho: 'Rascunho',
  vaga: 'Com posto vago',
  vazio: 'Sem escala',
  passou: 'Já aconteceu',
  cancelado: 'Cancelado',
};

/** "1 vago", "3 vagos" */
export const textoDasVagas = (vagas: number): string =>
  `${vagas} ${vagas === 1 ? 'vago' : 'vagos'}`;

export const textoDaSituacao = ({
  situacao,
  vagas,
}: Pick<CultoDoMes, 'situacao' | 'vagas'>): string =>
  situacao === 'vaga' ? textoDasVagas(vagas) : ROTULO_DA_SITUACAO[situacao];

const ANTES_DO_CULTO = 45 * 60;

/** When the team comes: "18:45" for a service at 19:30. */
export const chegada = (hora: string): string =>
  horaDosSegundos((segundosDaHora(hora) ?? 0) - ANTES_DO_CULTO);
