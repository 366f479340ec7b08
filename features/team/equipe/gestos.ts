import type { PessoaDaEquipe } from '@/core/data/equipe';
import type { Escrita } from '@/core/data/escrita';
import { rotaDaGestao } from '@/core/rotas';
import { type Acao, escrever } from '@/design/feedback/acao';
import { comVolta } from '@/design/feedback/com-volta';
import { primeiroNome } from '@/design/kit/nomes';
import type { Gestao } from '@/features/management/gestao';
import type { VinculoNaEquipe } from '@/features/team/equipe/dados';
import {
  devolverAEquipe,
  lideranca,
  novoVinculo,
  saida,
  tesouraria,
  trocaDeFuncoes,
} from '@/features/team/equipe/mudancas';
import {
  linkDoWhatsApp,
  notaAoNomearLider,
  ROTULO_DO_VINCULO,
} from '@/features/team/equipe/regras';
import { termosDaEquipe } from '@/features/team/equipe/termos';
import { abrirEndereco } from '@/platform/open-url';

export const rotaDaPessoa = (ministerioId: string, pessoa: string) =>
  rotaDaGestao('pessoa', ministerioId, { pessoa });

export type DireitosSobre = {
  /** Administers the ministry, and can't shut the door on himself. */
  preso: boolean;
  lideranca: boolean;
  tesouraria: boolean;
  tirar: boolean;
  whatsapp: boolean;
};

/** What this leader may do with somebody of the team. */
export function podeSobre(
  { user, admin }: Pick<Gestao, 'user' | 'admin'>,
  pessoa: PessoaDaEquipe,
): DireitosSobre {
  const temConta = pessoa.userId !== undefined;
  const preso = temConta && pessoa.userId === user.id && pessoa.lidera && !admin;
  return {
    preso,
    lideranca: temConta && !preso,
    tesouraria: temConta,
    tirar: !preso,
    whatsapp: linkDoWhatsApp(pessoa) !== null,
  };
}

export type GestosDaPessoa = ReturnType<typeof gestosDaPessoa>;

/** What leaders do with somebody of the team, each with its notice and its way back. */
export function gestosDaPessoa({ resources, ministerio }: Gestao, acao: Acao) {
  const onde = { ...resources, ministerioId: ministerio.id };
  const fazer = (ida: Escrita<unknown>, texto: string, volta?: Escrita<unknown>) =>
    escrever(acao, ida, () => comVolta(texto, volta));

  return {
    /** `antes`: what the person did when the marks were begun. */
    salvarFuncoes: (
      { id, nome }: PessoaDaEquipe,
      antes: readonly string[],
      ids: readonly string[],
    ) =>
      escrever(acao, trocaDeFuncoes(onde, id, antes, ids), ({ length }) =>
        comVolta(
          length === 0
            ? `${primeiroNome(nome)} ficou sem função.`
            : `Funções de ${primeiroNome(nome)} salvas (${length}).`,
          trocaDeFuncoes(onde, id, ids, antes),
        ),
      ),

    mudarVinculo: async ({ id, nome, tipoVinculo }: PessoaDaEquipe, tipo: VinculoNaEquipe) =>
      tipo !== tipoVinculo &&
      fazer(
        novoVinculo(onde, id, tipo),
        `${primeiroNome(nome)} agora é ${ROTULO_DO_VINCULO[tipo].toLowerCase()}.`,
        tipoVinculo && novoVinculo(onde, id, tipoVinculo),
      ),

    alternarTesouraria: ({ id, nome, tesoureiro }: PessoaDaEquipe) =>
      fazer(
        tesouraria(onde, id, !tesoureiro),
        `${primeiroNome(nome)} ${tesoureiro ? 'deixou a tesouraria' : 'agora cuida do caixa'}.`,
        tesouraria(onde, id, tesoureiro),
      ),

    alternarLideranca: (pessoa: PessoaDaEquipe) => {
      const { id, nome, lidera } = pessoa;
      const nota = lidera ? null : notaAoNomearLider(pessoa);
      const oQue = lidera ? 'deixou de administrar' : 'agora administra';
      const texto = `${primeiroNome(nome)} ${oQue} ${ministerio.nome}.`;
      return fazer(
        lideranca(onde, id, !lidera),
        nota ? `${texto} ${nota}` : texto,
        lideranca(onde, id, lidera),
      );
    },

    tirar: (pessoa: PessoaDaEquipe) =>
      escrever(acao, saida(onde, pessoa.id), ({ antes = pessoa }) =>
        comVolta(
          `${primeiroNome(pessoa.nome)} saiu ${termosDaEquipe(ministerio).de}.`,
          devolverAEquipe(onde, antes),
        ),
      ),

    abrirWhatsApp: async (pessoa: PessoaDaEquipe) => {
      const link = linkDoWhatsApp(pessoa);
      if (link && (await abrirEndereco(link))) return;
      acao.avisarQuandoLivre({
        tipo: 'erro',
        texto: 'Não foi possível abrir o WhatsApp. Confira se ele está instalado.',
      });
    },
  };
}
