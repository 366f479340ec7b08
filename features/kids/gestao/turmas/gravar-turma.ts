import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Escrita, escritaDeMudanca } from '@/core/data/escrita';
import { alterarTurma, criarTurma, lerTurmas } from '@/features/kids/gestao/dados';
import { diz } from '@/features/kids/gestao/mudados';
import type { DadosDaTurma, Turma } from '@/features/kids/gestao/registros';
import type { MemberResources } from '@/session/member-watcher';

export const novaTurma = (
  { api, scope }: MemberResources,
  dados: DadosDaTurma,
  envios: EnviosDoFormulario<Turma>,
  conhecidos: readonly Turma[] | undefined,
): Escrita<Turma> =>
  criarConferindo({
    scope,
    pedido: ['turma', dados],
    conhecidos,
    criar: () => criarTurma(api, dados),
    listar: () => lerTurmas(api),
    igual: (turma) => diz(turma, dados),
    formulario: { envios, corrigir: ({ id }) => alterarTurma(api, id, dados) },
  });

export const mudancaDaTurma = (
  { api }: MemberResources,
  id: string,
  mudados: Partial<DadosDaTurma>,
): Escrita<Turma> =>
  escritaDeMudanca(
    () => alterarTurma(api, id, mudados),
    async () => (await lerTurmas(api)).find((turma) => turma.id === id && diz(turma, mudados)),
  );
