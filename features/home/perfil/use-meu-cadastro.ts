import { useContext } from 'react';
import type { Edicoes } from '@/features/home/perfil/edicoes';
import {
  jaSalvas,
  type MeuCadastro,
  meuCadastroOptions,
  salvarEdicoes,
  type ValoresDoCadastro,
} from '@/features/home/perfil/meu-cadastro';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import { useAoAparecer } from '@/session/use-ao-aparecer';

/** The member's own record, and how to change it. */
export function useMeuCadastro() {
  const resources = useContext(MemberResourcesContext);
  const leitura = useMemberQuery(meuCadastroOptions);

  /** Reads it again when it is older than a minute; never fails. */
  const relerSeVelho = () => {
    if (!resources) return;
    const { api, cache, scope } = resources;
    cache.prefetchQuery(meuCadastroOptions(api, scope));
  };
  // The tab lives as long as the app does, and nobody tells it what the office changes.
  useAoAparecer(relerSeVelho);

  const cadastro = leitura?.data;
  return {
    cadastro,
    carregando: leitura?.isPending === true,
    erro: leitura?.isError === true,
    tentarDeNovo: () => void leitura?.refetch(),
    relerSeVelho,
    /** False: the office changed one of these fields meanwhile, and nothing was saved. */
    salvar: async (visto: MeuCadastro, edicoes: Edicoes<ValoresDoCadastro>): Promise<boolean> => {
      if (!resources) throw new Error('Sessão indisponível.');
      return salvarEdicoes(resources, visto, edicoes);
    },
    /** Whether edits that failed to be saved have arrived all the same. */
    procurar: async (edicoes: Edicoes<ValoresDoCadastro>): Promise<boolean> =>
      resources !== null && jaSalvas(resources, edicoes),
  };
}
