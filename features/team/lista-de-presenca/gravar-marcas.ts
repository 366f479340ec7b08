import { isAmbiguousWriteError } from '@/core/api/errors';
import { amend } from '@/core/data/data-cache';
import type { Escrita } from '@/core/data/escrita';
import { type Coisa, type Feita, mudanca, novaEdicao } from '@/core/data/mudanca';
import { poucasDeCadaVez } from '@/core/data/poucas-de-cada-vez';
import { juntarCampos } from '@/core/domain/juntar-mudancas';
import {
  corrigirPresenca,
  lerListaDePresenca,
  presencaKeys,
} from '@/features/team/lista-de-presenca/dados';
import {
  chegaramDesde,
  comCelulas,
  type ListaDePresenca,
  type Marcas,
  type MudancaDePresenca,
  marcasNo,
} from '@/features/team/lista-de-presenca/regras';
import type { MemberResources } from '@/session/member-watcher';

/** The service on which somebody writes, in the month's list as the screen has it. */
export type CultoAberto = {
  ministerioId: string;
  mes: string;
  eventoId: string;
  lista: ListaDePresenca;
};

type Modo = {
  /** Whom another leader has marked since keeps that mark, and who has checked in needs none. */
  cedendo?: boolean;
};

/** Writes a leader's marks; null takes one away. */
export function marcacao(
  { api, cache, scope }: MemberResources,
  { ministerioId, mes, eventoId, lista }: CultoAberto,
  marcas: Marcas,
  { cedendo = false }: Modo = {},
): Escrita<Feita<Marcas>> {
  const queryKey = presencaKeys.mes(scope, ministerioId, mes);
  const mostrar = (mudancas: readonly MudancaDePresenca[]) =>
    amend<ListaDePresenca>(cache, queryKey, (atual) => comCelulas(atual, eventoId, mudancas));
  const delas = (atual: ListaDePresenca): Marcas =>
    Object.fromEntries(
      marcasNo(atual, eventoId, cedendo).filter(([pessoaId]) => pessoaId in marcas),
    );

  let lida = lista;
  const doCulto: Coisa<Marcas> = {
    ler: async () => {
      lida = await lerListaDePresenca(api, ministerioId, mes);
      return delas(lida);
    },
    // The leader has marked what the list showed.
    avisar: ({ minha }) => {
      const chegou = chegaramDesde(lista, lida, eventoId).find(({ pessoaId }) =>
        ['falta', 'justificada'].includes(minha[pessoaId] ?? ''),
      );
      return (
        chegou && {
          texto: `${chegou.nome} fez check-in agora há pouco.`,
          confirmar: 'Marcar assim mesmo',
        }
      );
    },
    gravar: async (ficam, eram) => {
      const mudam = mudancasDe(ficam).filter(({ pessoaId, status }) => eram[pessoaId] !== status);
      const falhas = await poucasDeCadaVez(mudam, ({ pessoaId, status }) =>
        corrigirPresenca(api, ministerioId, pessoaId, eventoId, status),
      );
      // A refusal says more than a lost reply.
      const falha = falhas.find(({ erro }) => !isAmbiguousWriteError(erro)) ?? falhas[0];
      if (falha) throw falha.erro;
      mostrar(mudam);
    },
    juntar: juntarCampos,
  };
  const escrita = mudanca(doCulto, novaEdicao(delas(lista)), marcas, { cedendo });
  return {
    ...escrita,
    gravar: async () => {
      // At once, and as it was if it fails: the list can't always be read again.
      mostrar(mudancasDe(marcas));
      try {
        return await escrita.gravar();
      } catch (erro) {
        // Only these: who has checked in meanwhile stays so.
        const eram = new Map(lida.pessoas.map((pessoa) => [pessoa.pessoaId, pessoa]));
        amend<ListaDePresenca>(cache, queryKey, (atual) => ({
          ...atual,
          pessoas: atual.pessoas.map((pessoa) =>
            pessoa.pessoaId in marcas ? (eram.get(pessoa.pessoaId) ?? pessoa) : pessoa,
          ),
        }));
        throw erro;
      }
    },
  };
}

const mudancasDe = (marcas: Marcas): MudancaDePresenca[] =>
  Object.entries(marcas).map(([pessoaId, status]) => ({ pessoaId, status }));
