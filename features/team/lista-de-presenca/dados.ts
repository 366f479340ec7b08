import type { ApiClient } from '@/core/api/client';
import { textoCru, umRegistro } from '@/core/api/dto';
import { isAmbiguousWriteError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { type Escrita, escritaDeMudanca } from '@/core/data/escrita';
import type { MemberScope } from '@/core/data/member-keys';
import { ministryPath } from '@/core/data/ministries';
import { poucasDeCadaVez } from '@/core/data/poucas-de-cada-vez';
import { contagem } from '@/core/domain/contagem';
import { chaveDaGestao } from '@/features/management/chave-da-gestao';
import {
  aindaComoEscritas,
  comCelulas,
  type ListaDePresenca,
  listaDePresencaFromDto,
  type MarcaDaLideranca,
  type MudancaDePresenca,
} from '@/features/team/lista-de-presenca/regras';
import type { MemberResources } from '@/session/member-watcher';

export const presencaKeys = {
  mes: (scope: MemberScope, ministerioId: string, mes: string) =>
    chaveDaGestao({ scope }, ministerioId, 'presenca', mes),
  qr: (scope: MemberScope, ministerioId: string) =>
    chaveDaGestao({ scope }, ministerioId, 'presenca-qr'),
};

const caminho = (ministerioId: string) => `${ministryPath(ministerioId)}/presenca`;

export async function lerListaDePresenca(
  api: ApiClient,
  ministerioId: string,
  mes: string,
  signal?: AbortSignal,
): Promise<ListaDePresenca> {
  const endereco = `${caminho(ministerioId)}?mes=${segmento(mes)}`;
  return listaDePresencaFromDto(umRegistro(await lerAgora(api, endereco, signal)));
}

export const listaDePresencaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
  mes: string,
): QueryOptions<ListaDePresenca> => ({
  queryKey: presencaKeys.mes(scope, ministerioId, mes),
  queryFn: ({ signal }) => lerListaDePresenca(api, ministerioId, mes, signal),
  ...GOOD_FOR_A_MINUTE,
});

export type QrDaPresenca = { pngBase64: string; url: string };

export const qrDaPresencaOptions = (
  api: ApiClient,
  scope: MemberScope,
  ministerioId: string,
): QueryOptions<QrDaPresenca> => ({
  queryKey: presencaKeys.qr(scope, ministerioId),
  queryFn: async ({ signal }) => {
    const dto = umRegistro(await api.getPath(`${caminho(ministerioId)}/qrcode`, { signal }));
    return { pngBase64: textoCru(dto.png_base64) ?? '', url: textoCru(dto.url) ?? '' };
  },
  staleTime: Number.POSITIVE_INFINITY,
  gcTime: 1_800_000,
  retry: false,
});

export const corrigirPresenca = (
  api: ApiClient,
  ministerioId: string,
  pessoaId: string,
  eventoId: string,
  status: MarcaDaLideranca,
): Promise<unknown> =>
  api.put(caminho(ministerioId), { pessoa_id: pessoaId, evento_id: eventoId, status });

/** Where marks are written: one service of a month. */
export type CultoAberto = { ministerioId: string; mes: string; eventoId: string };

const aindaAssim = async (
  { api }: MemberResources,
  { ministerioId, mes, eventoId }: CultoAberto,
  ...escritas: (readonly MudancaDePresenca[])[]
) => {
  const agora = await lerListaDePresenca(api, ministerioId, mes);
  return escritas.map((marcas) => aindaComoEscritas(agora, eventoId, marcas));
};

/** Shows the marks at once, and takes back those that fail: the list can't always be read again. */
async function escreverMarcas(
  { api, cache, scope }: MemberResources,
  { ministerioId, mes, eventoId }: CultoAberto,
  mudancas: readonly MudancaDePresenca[],
): Promise<true> {
  const queryKey = presencaKeys.mes(scope, ministerioId, mes);
  await cache.cancelQueries({ queryKey });
  const antes = cache.getQueryData<ListaDePresenca>(queryKey);
  const mostrar = (mudar: (lista: ListaDePresenca) => ListaDePresenca) =>
    cache.setQueryData<ListaDePresenca>(queryKey, (lista) => lista && mudar(lista));
  mostrar((lista) => comCelulas(lista, eventoId, mudancas));
  const falhas = await poucasDeCadaVez(mudancas, ({ pessoaId, status }) =>
    corrigirPresenca(api, ministerioId, pessoaId, eventoId, status),
  );
  const [primeira] = falhas;
  if (!primeira) return true;
  const falharam = new Set(falhas.map(({ item }) => item.pessoaId));
  mostrar((lista) => ({
    ...lista,
    pessoas: lista.pessoas.map((pessoa) =>
      falharam.has(pessoa.pessoaId)
        ? (antes?.pessoas.find(({ pessoaId }) => pessoaId === pessoa.pessoaId) ?? pessoa)
        : pessoa,
    ),
  }));
  // A refusal says more than a lost reply.
  throw (falhas.find(({ erro }) => !isAmbiguousWriteError(erro)) ?? primeira).erro;
}

/**
 * Writes a leader's marks. All of them end before a failure is told, and one whose reply was lost has
 * failed only if the church doesn't hold it.
 */
export const marcacao = (
  resources: MemberResources,
  culto: CultoAberto,
  mudancas: readonly MudancaDePresenca[],
): Escrita<true> =>
  escritaDeMudanca<true>(
    () => escreverMarcas(resources, culto, mudancas),
    async () => {
      const [escritas] = await aindaAssim(resources, culto, mudancas);
      return escritas?.length === mudancas.length;
    },
  );

export type MarcaComVolta = MudancaDePresenca & { volta: MarcaDaLideranca };

/** Takes back those marks that nobody has changed since; tells how many have been. */
export function voltaDasMarcas(
  resources: MemberResources,
  culto: CultoAberto,
  escritas: readonly MarcaComVolta[],
) {
  const deAntes = escritas.map(({ pessoaId, volta }) => ({ pessoaId, status: volta }));
  const comoEsta = async () => {
    // An earlier try may have taken some back.
    const [ainda = [], voltaram = []] = await aindaAssim(resources, culto, escritas, deAntes);
    const outras = escritas.length - ainda.length - voltaram.length;
    const quais = contagem(outras, 'marca que outra pessoa mudou', 'marcas que outra pessoa mudou');
    const texto =
      outras === escritas.length
        ? 'Outra pessoa já mudou esta presença.'
        : `Voltou, menos ${quais}.`;
    const quem = new Set(ainda.map(({ pessoaId }) => pessoaId));
    return {
      faltam: deAntes.filter(({ pessoaId }) => quem.has(pessoaId)),
      texto: outras > 0 ? texto : undefined,
    };
  };
  return {
    desfazer: async () => {
      const { faltam, texto } = await comoEsta();
      await marcacao(resources, culto, faltam).gravar();
      return texto;
    },
    desfeito: async () => {
      const { faltam, texto } = await comoEsta();
      return faltam.length === 0 && (texto ?? true);
    },
  };
}
