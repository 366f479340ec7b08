import type { ApiClient } from '@/core/api/client';
import { umRegistro } from '@/core/api/dto';
import { type Lido, registro, sim, textoOu } from '@/core/api/registro';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { textoOpcional } from '@/core/domain/signup';
import { formularioDaFoto } from '@/design/photo';
import { comEdicoes, type Edicoes, ehDisputado, foiEditado } from '@/features/home/perfil/edicoes';
import type { PickedPicture } from '@/platform/image-picker';
import type { MemberResources } from '@/session/member-watcher';

/** What the church's office keeps about the member. An empty text: nothing is known. */
const cadastro = registro({
  temCadastro: sim,
  nome: textoOu(''),
  /** The church has no usable name. */
  precisaDeNome: sim,
  emailDeLogin: textoOu(''),
  email: textoOu(''),
  telefone: textoOu(''),
  /** YYYY-MM-DD */
  dataNascimento: textoOu(''),
  endereco: textoOu(''),
  foto: textoOu(''),
});
export type MeuCadastro = Lido<typeof cadastro>;

const mapMeuCadastroDto = (reply: unknown): MeuCadastro => cadastro(umRegistro(reply));

export const CAMPOS_DE_CONTATO = ['telefone', 'email', 'dataNascimento', 'endereco'] as const;

export type ValoresDoCadastro = Pick<MeuCadastro, 'nome' | (typeof CAMPOS_DE_CONTATO)[number]>;

const CAMPOS = ['nome', ...CAMPOS_DE_CONTATO] as const;

export const cadastroKeys = {
  mine: (scope: MemberScope) => [...memberKeys.scope(scope), 'meu-cadastro'] as const,
};

export const fetchMeuCadastro = async (api: ApiClient, signal?: AbortSignal) =>
  mapMeuCadastroDto(await lerAgora(api, '/api/me/cadastro', signal));

/** No watcher refreshes it: who shows it reads it again after a minute. */
export const meuCadastroOptions = (
  api: ApiClient,
  scope: MemberScope,
): QueryOptions<MeuCadastro> => ({
  queryKey: cadastroKeys.mine(scope),
  queryFn: ({ signal }) => fetchMeuCadastro(api, signal),
  ...GOOD_FOR_A_MINUTE,
});

/** All of the contact data: what is null is cleared, but for the name, which is then left alone. */
export async function salvarMeuCadastro(
  api: ApiClient,
  valores: Omit<ValoresDoCadastro, 'nome'> & { nome?: string },
): Promise<MeuCadastro> {
  const body = {
    nome: textoOpcional(valores.nome),
    email: textoOpcional(valores.email),
    telefone: textoOpcional(valores.telefone),
    data_nascimento: textoOpcional(valores.dataNascimento),
    endereco: textoOpcional(valores.endereco),
  };
  return mapMeuCadastroDto(await api.putPath('/api/me/cadastro', body));
}

const enviarMinhaFoto = async (api: ApiClient, foto: PickedPicture) =>
  mapMeuCadastroDto(await api.putPath('/api/me/foto', await formularioDaFoto(foto)));

const tirarMinhaFoto = async (api: ApiClient) =>
  mapMeuCadastroDto(await api.removePath('/api/me/foto'));

/** Where the reply is lost, what the church has now decides whether the write was done. */
const conferindo = (
  api: ApiClient,
  gravar: () => Promise<MeuCadastro>,
  feito: (agora: MeuCadastro) => boolean,
): Promise<MeuCadastro> =>
  gravarConferindo(gravar, async () => {
    const agora = await fetchMeuCadastro(api);
    return feito(agora) && agora;
  });

async function guardarCadastro({ cache, scope }: MemberResources, cadastro: MeuCadastro) {
  const queryKey = cadastroKeys.mine(scope);
  // A read that began before the write would put the old record back.
  await cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData(queryKey, cadastro);
}

/** The office keeps telephone numbers as it likes to write them. */
const mesmoValor = (campo: keyof ValoresDoCadastro, um: string, outro: string) =>
  campo === 'telefone'
    ? um.replace(/\D/g, '') === outro.replace(/\D/g, '')
    : um.trim() === outro.trim();

const dizOQueFoiEscrito =
  (edicoes: Edicoes<ValoresDoCadastro>) =>
  (agora: MeuCadastro): boolean =>
    CAMPOS.every(
      (campo) =>
        !foiEditado(edicoes, campo) || mesmoValor(campo, agora[campo], edicoes[campo]?.valor ?? ''),
    );

/** Whether edits that failed to be saved are at the church all the same. */
export async function jaSalvas(
  resources: MemberResources,
  edicoes: Edicoes<ValoresDoCadastro>,
): Promise<boolean> {
  const agora = await fetchMeuCadastro(resources.api);
  const salvas = dizOQueFoiEscrito(edicoes)(agora);
  if (salvas) await guardarCadastro(resources, agora);
  return salvas;
}

/**
 * Saves what was typed over the record that the church has at this moment, for the whole record
 * goes out with it. `visto` is the record that the member has in view. False, and nothing is
 * saved: the office has changed a typed field since; the record in the cache says to what.
 */
export async function salvarEdicoes(
  resources: MemberResources,
  visto: MeuCadastro,
  digitado: Edicoes<ValoresDoCadastro>,
): Promise<boolean> {
  const { api } = resources;
  const atual = await fetchMeuCadastro(api);
  // Once the office has a name, only the office changes it.
  const edicoes = atual.precisaDeNome ? digitado : { ...digitado, nome: undefined };
  const mudouSemSerVisto = CAMPOS.some(
    (campo) => ehDisputado(atual, edicoes, campo) && atual[campo] !== visto[campo],
  );
  if (mudouSemSerVisto) {
    await guardarCadastro(resources, atual);
    return false;
  }
  const valores = { ...comEdicoes<ValoresDoCadastro>(atual, edicoes), nome: edicoes.nome?.valor };
  const salvo = await conferindo(
    api,
    () => salvarMeuCadastro(api, valores),
    dizOQueFoiEscrito(edicoes),
  );
  await guardarCadastro(resources, salvo);
  return true;
}

const temFotoTrocada =
  (antes: string, nova: PickedPicture | null) =>
  ({ foto }: MeuCadastro): boolean =>
    nova ? foto !== '' && foto !== antes : foto === '';

/** Whether a change of photo that failed has arrived all the same. */
export async function jaTrocada(
  resources: MemberResources,
  antes: string,
  nova: PickedPicture | null,
): Promise<boolean> {
  const agora = await fetchMeuCadastro(resources.api);
  const trocada = temFotoTrocada(antes, nova)(agora);
  if (trocada) await guardarCadastro(resources, agora);
  return trocada;
}

/** Without a new photo the member's is taken away. */
export async function trocarMinhaFoto(
  resources: MemberResources,
  antes: string,
  nova: PickedPicture | null,
): Promise<void> {
  const { api } = resources;
  const cadastro = await conferindo(
    api,
    () => (nova ? enviarMinhaFoto(api, nova) : tirarMinhaFoto(api)),
    temFotoTrocada(antes, nova),
  );
  await guardarCadastro(resources, cadastro);
}

/** Some records have nothing but the address with which somebody signed up. */
export const nomeDePessoa = (nome: string | undefined): string =>
  nome?.includes('@') ? '' : (nome ?? '');

/** How many of the contact fields say something. */
export const camposPreenchidos = (cadastro: MeuCadastro | undefined): number =>
  cadastro ? CAMPOS_DE_CONTATO.filter((campo) => cadastro[campo].trim() !== '').length : 0;
