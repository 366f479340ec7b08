import type { ApiClient } from '@/core/api/client';
import { segmento } from '@/core/api/path';
import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { type DataCache, refreshMemberQueries } from '@/core/data/data-cache';
import { gravarConferindo } from '@/core/data/escrita';
import { type FilhoDaFamilia, familiaKey, lerFamilia } from '@/core/data/familia';
import { checkinKeys } from '@/core/data/kids-checkin';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { type FichaFilho, fichaFilho } from '@/features/home/perfil/ficha-do-filho';
import type { MemberResources } from '@/session/member-watcher';

const doFilho = ({ id }: FilhoDaFamilia) => `/api/me/filhos/${segmento(id)}`;

/** Without a child it adds one. The texts go out as they were typed. */
export async function gravarFilho(
  api: ApiClient,
  ficha: FichaFilho,
  filho?: FilhoDaFamilia,
): Promise<void> {
  const { alergias, observacoes_saude, observacoes, autoriza_imagem } = ficha;
  const cuidados = { alergias, observacoes_saude, observacoes, autoriza_imagem };
  if (filho) {
    const { apelido } = ficha;
    await api.patchPath(doFilho(filho), { ...cuidados, apelido, revisao: filho.revisao });
    return;
  }
  const { nome, data_nascimento, sexo, autoriza_terceiros, pessoas_autorizadas } = ficha;
  await api.post('/api/me/filhos', {
    ...cuidados,
    nome,
    data_nascimento,
    sexo,
    autoriza_terceiros,
    pessoas_autorizadas: autoriza_terceiros ? pessoas_autorizadas : null,
  });
}

const mesmoTexto = (um: string, outro: string) => um.trim() === outro.trim();

/** By these two parents know a child, whoever of them has added it. */
const ehAMesma =
  ({ nome, data_nascimento }: FichaFilho) =>
  (filho: FilhoDaFamilia): boolean =>
    mesmoTexto(filho.nome, nome) && filho.data_nascimento === data_nascimento;

/** Whether the church has what was typed into the fields that parents may change. */
const dizOMesmo = (filho: FilhoDaFamilia, ficha: FichaFilho): boolean =>
  (['apelido', 'alergias', 'observacoes_saude', 'observacoes'] as const).every((campo) =>
    mesmoTexto(filho[campo], ficha[campo]),
  ) && filho.autoriza_imagem === ficha.autoriza_imagem;

type Enviada = { id: string; filho?: FilhoDaFamilia };

/** What one opened form has done so far to add its child. */
export type NovaCrianca = {
  readonly envios: EnviosDoFormulario<Enviada>;
  /** As it last went out. */
  enviada?: FichaFilho;
  /** Known to be at the church, although a later step failed. */
  id?: string;
};

export const novaCrianca = (): NovaCrianca => ({ envios: novosEnvios() });

/** What parents can say only once: from then on the Kids ministry keeps it. */
const SO_NO_CADASTRO = [
  'nome',
  'data_nascimento',
  'sexo',
  'autoriza_terceiros',
  'pessoas_autorizadas',
] as const;

export type Cadastro =
  | 'feito'
  /** There as an earlier press sent it: what was corrected since, only the Kids ministry can change. */
  | 'como antes'
  /** The other parent has added the child, and nothing was sent. */
  | 'ja estava';

/** Adds a child once, whatever becomes of the replies. `conhecidos`: the children on the screen. */
export async function cadastrarFilho(
  { api, scope }: MemberResources,
  ficha: FichaFilho,
  conhecidos: readonly FilhoDaFamilia[],
  nova: NovaCrianca,
): Promise<Cadastro> {
  const filhos = async () => (await lerFamilia(api)).filhos;
  if (!nova.enviada && (await filhos()).some(ehAMesma(ficha))) return 'ja estava';
  const nome = ficha.nome.trim();
  const criar = () =>
    criarConferindo<Enviada>({
      scope,
      // It is remembered while the outcome is open, so nothing about the child's health is in it.
      pedido: ['filhos', nome, ficha.data_nascimento],
      conhecidos,
      criar: async () => {
        nova.enviada = ficha;
        await gravarFilho(api, ficha);
        return { id: '' };
      },
      listar: async () => (await filhos()).map((filho) => ({ id: filho.id, filho })),
      igual: ({ filho }) => filho !== undefined && ehAMesma(ficha)(filho),
      formulario: { envios: nova.envios, corrigir: async (enviada) => enviada },
    }).gravar();
  const daqui = nova.id && (await filhos()).find(({ id }) => id === nova.id);
  const filho = daqui || (await criar()).filho;
  nova.id = filho?.id;
  // Found, so it came from an earlier try. What was typed since then must stand too.
  if (filho?.pode_editar && !dizOMesmo(filho, ficha)) await editarFilho(api, ficha, filho);
  const { enviada = filho ? fichaFilho(filho) : ficha } = nova;
  const comoEscrito = SO_NO_CADASTRO.every((campo) =>
    mesmoTexto(`${enviada[campo]}`, `${ficha[campo]}`),
  );
  return comoEscrito ? 'feito' : 'como antes';
}

/** Whether a record that failed to be saved is at the church all the same. */
export async function jaGravado(
  api: ApiClient,
  ficha: FichaFilho,
  filho?: FilhoDaFamilia,
): Promise<boolean> {
  const { filhos } = await lerFamilia(api);
  const ehEste = filho ? ({ id }: FilhoDaFamilia) => id === filho.id : ehAMesma(ficha);
  return filhos.some((agora) => ehEste(agora) && dizOMesmo(agora, ficha));
}

/**
 * Saves an edit. After a lost reply, and when the church calls the edit outdated, its own record
 * decides: what outdated the edit may have been the same edit, sent before.
 */
export async function editarFilho(
  api: ApiClient,
  ficha: FichaFilho,
  filho: FilhoDaFamilia,
): Promise<void> {
  await gravarConferindo(
    () => gravarFilho(api, ficha, filho),
    () => jaGravado(api, ficha, filho),
  );
}

/** Whether a child's record, read since, has the new photo, or none where it was taken away. */
export const fotoGravada = (
  antes: FilhoDaFamilia,
  foto: string | null,
  agora: FilhoDaFamilia,
): boolean => (foto ? agora.foto !== antes.foto : !agora.foto);

/** `foto` is a picture written out as text; null takes the child's photo away. */
export async function gravarFotoFilho(
  api: ApiClient,
  filho: FilhoDaFamilia,
  foto: string | null,
): Promise<void> {
  await gravarConferindo(
    () => api.putPath(`${doFilho(filho)}/foto`, { foto }),
    async () => {
      const agora = (await lerFamilia(api)).filhos.find(({ id }) => id === filho.id);
      return agora !== undefined && fotoGravada(filho, foto, agora);
    },
  );
}

/** Reads again what a child's record shows in. A failure stays with its query. */
export const atualizarFamilia = (
  cache: DataCache,
  scope: MemberScope,
  isCurrent: () => boolean,
): Promise<void> =>
  refreshMemberQueries(
    cache,
    [
      familiaKey(scope),
      memberKeys.home(scope),
      checkinKeys.kidsOptions(scope),
      checkinKeys.kidsToday(scope),
    ],
    isCurrent,
  );
