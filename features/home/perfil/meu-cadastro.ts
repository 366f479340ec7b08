import type { ApiClient } from '@/core/api/client';
import { umRegistro } from '@/core/api/dto';
import { type Lido, registro, sim, textoOu } from '@/core/api/registro';
import { GOOD_FOR_A_MINUTE, lerAgora, type QueryOptions, readNow } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { type Coisa, type Edicao, mudanca } from '@/core/data/mudanca';
import { dataPorExtenso } from '@/core/domain/datas';
import { juntarCampos, type Mudancas } from '@/core/domain/juntar-mudancas';
import { textoOpcional } from '@/core/domain/signup';
import { formularioDaFoto } from '@/design/photo';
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

async function guardarCadastro({ cache, scope }: MemberResources, cadastro: MeuCadastro) {
  const queryKey = cadastroKeys.mine(scope);
  // A read that began before the write would put the old record back.
  await cache.cancelQueries({ queryKey, exact: true });
  cache.setQueryData(queryKey, cadastro);
}

/** The office keeps telephone numbers as it likes to write them. */
const mesmoValor = (campo: keyof ValoresDoCadastro, um: MeuCadastro, outro: MeuCadastro) => {
  const escrito = (valor: string) => (campo === 'telefone' ? valor.replace(/\D/g, '') : valor);
  return escrito(um[campo]) === escrito(outro[campo]);
};

const ROTULOS = {
  telefone: 'Celular',
  email: 'E-mail de contato',
  dataNascimento: 'Data de nascimento',
  endereco: 'Endereço',
} as const;

/** What the office has written meanwhile into the very fields that the member has changed. */
function perguntarPelaSecretaria({ antes, deles, minha }: Mudancas<MeuCadastro>) {
  const outros = CAMPOS_DE_CONTATO.filter(
    (campo) => ![antes, minha].some((cadastro) => mesmoValor(campo, deles, cadastro)),
  ).filter((campo) => !mesmoValor(campo, antes, minha));
  if (outros.length === 0) return undefined;
  const agora = outros.map((campo) => {
    const valor = campo === 'dataNascimento' ? dataPorExtenso(deles[campo]) : deles[campo];
    return `${ROTULOS[campo]}: ${valor ? `“${valor}”` : 'em branco'}.`;
  });
  return {
    texto: `A secretaria mudou seus dados enquanto você escrevia. ${agora.join(' ')}`,
    confirmar: 'Salvar o que escrevi',
    escrito: outros.map((campo) => minha[campo]),
  };
}

/** Some records have nothing but the address with which somebody signed up. */
export const nomeDePessoa = (nome: string | undefined): string =>
  nome?.includes('@') ? '' : (nome ?? '');

/** The record as a form shows it first. */
export const cadastroParaEditar = (visto: MeuCadastro): MeuCadastro => ({
  ...visto,
  nome: nomeDePessoa(visto.nome),
});

/** Saves what was typed; the whole record goes out with it, so it is the one that the church has then. */
export function edicaoDoCadastro(
  resources: MemberResources,
  edicao: Edicao<MeuCadastro>,
  valores: ValoresDoCadastro,
) {
  const { api, cache, scope } = resources;
  const naIgreja: Coisa<MeuCadastro> = {
    ler: () => readNow(cache, meuCadastroOptions(api, scope)),
    gravar: async (fica) => {
      const nome = fica.precisaDeNome ? fica.nome : undefined;
      await guardarCadastro(resources, await salvarMeuCadastro(api, { ...fica, nome }));
    },
    juntar: (mudancas) => {
      const { precisaDeNome, nome } = mudancas.deles;
      const junto = juntarCampos(mudancas);
      // Once the office has a name, only the office changes it.
      return precisaDeNome ? junto : { ...junto, nome };
    },
    igual: (quero, tem) => CAMPOS.every((campo) => mesmoValor(campo, quero, tem)),
    avisar: perguntarPelaSecretaria,
    definitiva: true,
  };
  return mudanca(naIgreja, edicao, cadastro.com(edicao.antes, valores));
}

/** Without a new photo the member's is taken away. `antes`: the one that is there. */
export function trocaDaFoto(
  resources: MemberResources,
  antes: string,
  nova: PickedPicture | null,
): Escrita<MeuCadastro> {
  const { api, cache, scope } = resources;
  const achar = async () => {
    const agora = await readNow(cache, meuCadastroOptions(api, scope));
    const trocada = nova ? agora.foto !== '' && agora.foto !== antes : agora.foto === '';
    return trocada && agora;
  };
  return {
    gravar: async () => {
      const trocar = () => (nova ? enviarMinhaFoto(api, nova) : tirarMinhaFoto(api));
      const agora = await gravarConferindo(trocar, achar);
      await guardarCadastro(resources, agora);
      return agora;
    },
    procurar: async () => (await achar()) || undefined,
  };
}

/** How many of the contact fields say something. */
export const camposPreenchidos = (cadastro: MeuCadastro | undefined): number =>
  cadastro ? CAMPOS_DE_CONTATO.filter((campo) => cadastro[campo].trim() !== '').length : 0;
