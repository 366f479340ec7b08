import type { ApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import { segmento } from '@/core/api/path';
import { checkinKeys } from '@/core/data/checkin/kids-checkin';
import {
  criarConferindo,
  type EnviosDoFormulario,
  novosEnvios,
} from '@/core/data/criar-conferindo';
import { type DataCache, refreshMemberQueries } from '@/core/data/data-cache';
import { type Escrita, gravarConferindo } from '@/core/data/escrita';
import { type FilhoDaFamilia, familiaKey, lerFamilia } from '@/core/data/familia';
import { type MemberScope, memberKeys } from '@/core/data/member-keys';
import { type Coisa, type Edicao, mudanca, novaEdicao, type Troca } from '@/core/data/mudanca';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import {
  camposDeCuidado,
  type FichaFilho,
  fichaFilho,
} from '@/features/home/perfil/ficha-do-filho';
import { contem } from '@/features/kids/gestao/criancas/regras';
import type { MemberResources } from '@/session/member-watcher';

const doFilho = ({ id }: FilhoDaFamilia) => `/api/me/filhos/${segmento(id)}`;

/** The texts go out as they were typed. */
async function criarFilho(api: ApiClient, ficha: FichaFilho): Promise<void> {
  const { apelido: _, pessoas_autorizadas, ...resto } = ficha;
  await api.post('/api/me/filhos', {
    ...resto,
    pessoas_autorizadas: ficha.autoriza_terceiros ? pessoas_autorizadas : null,
  });
}

/** What parents may change from then on. */
const editavel = ({
  apelido,
  alergias,
  observacoes_saude,
  observacoes,
  autoriza_imagem,
}: Omit<FichaFilho, 'sexo' | 'autoriza_terceiros' | 'pessoas_autorizadas'>) => ({
  apelido,
  alergias,
  observacoes_saude,
  observacoes,
  autoriza_imagem,
});
type Editavel = ReturnType<typeof editavel>;

const ESCRITOS = [{ campo: 'apelido', rotulo: 'Apelido' }, ...camposDeCuidado] as const;

const mesmoTexto = (um: string, outro: string) => um.trim() === outro.trim();

/** By these two parents know a child, whoever of them has added it. */
const ehAMesma =
  ({ nome, data_nascimento }: FichaFilho) =>
  (filho: FilhoDaFamilia): boolean =>
    mesmoTexto(filho.nome, nome) && filho.data_nascimento === data_nascimento;

const dizOMesmo = (um: Editavel, outro: Editavel): boolean =>
  um.autoriza_imagem === outro.autoriza_imagem &&
  ESCRITOS.every(({ campo }) => mesmoTexto(um[campo], outro[campo]));

/**
 * What stands there, and would go without this parent having seen it: what somebody else has written meanwhile
 * into the same fields. After a lost answer nobody knows whose the same words are, so that notes on the child's
 * care and a withdrawn consent are asked about all the same.
 */
function perguntarPelosOutros({ visto, tem, fica, ...troca }: Troca<FilhoDaFamilia>) {
  // Each edit gives it another revision: with that of the opened form, nothing has arrived.
  const intacta = tem.revisao !== undefined && mesmo(tem.revisao, visto.revisao);
  const emDuvida = troca.emDuvida && !intacta;
  const outros = ESCRITOS.filter(({ campo }) =>
    emDuvida && campo !== 'apelido'
      ? !contem(fica[campo], tem[campo])
      : ![visto, fica].some((ficha) => mesmoTexto(tem[campo], ficha[campo])),
  );
  const devolveImagem = fica.autoriza_imagem && !tem.autoriza_imagem;
  const semImagem = devolveImagem && (visto.autoriza_imagem || emDuvida);
  if (outros.length === 0 && !semImagem) return undefined;
  const agora = outros.map(({ campo, rotulo }) => {
    const escrito = tem[campo].trim();
    return `${rotulo}: ${escrito ? `“${escrito}”` : 'em branco'}.`;
  });
  if (semImagem) agora.push('Fotos e vídeos: não autorizados.');
  const porque = emDuvida
    ? `A ficha de ${tem.nome} pode já ter sido salva. Nela está agora:`
    : 'A ficha mudou enquanto você escrevia.';
  return {
    texto: [porque, ...agora].join('\n'),
    confirmar: 'Salvar o que escrevi',
    escrito: semImagem ? undefined : outros.map(({ campo }) => fica[campo]),
  };
}

/** Changes a record that the other parent and the Kids ministry change too. */
export function edicaoDoFilho(
  { api }: Pick<MemberResources, 'api'>,
  edicao: Edicao<FilhoDaFamilia>,
  ficha: FichaFilho,
) {
  const { id } = edicao.antes;
  const naIgreja: Coisa<FilhoDaFamilia> = {
    ler: async () => {
      const filho = (await lerFamilia(api)).filhos.find((um) => um.id === id);
      if (!filho) throw new ApiError(404, 'Esta ficha não existe mais.');
      return filho;
    },
    gravar: (fica) => api.patchPath(doFilho(fica), { ...editavel(fica), revisao: fica.revisao }),
    juntar: juntarCampos,
    igual: dizOMesmo,
    confirmar: perguntarPelosOutros,
    definitiva: true,
  };
  return mudanca(naIgreja, edicao, { ...edicao.antes, ...editavel(ficha) });
}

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
export const cadastroDoFilho = (
  resources: MemberResources,
  ficha: FichaFilho,
  conhecidos: readonly FilhoDaFamilia[],
  nova: NovaCrianca,
): Escrita<Cadastro> => ({
  gravar: cadastrar(resources, ficha, conhecidos, nova),
  procurar: async () => {
    const { filhos } = await lerFamilia(resources.api);
    const chegou = filhos.some((filho) => ehAMesma(ficha)(filho) && dizOMesmo(filho, ficha));
    if (!chegou) return undefined;
    return nova.enviada ? comoFoiEnviada(nova.enviada, ficha) : 'ja estava';
  },
});

/** An earlier press may have said somebody else of who may fetch the child, and no list of the parents' tells. */
const comoFoiEnviada = (enviada: FichaFilho, ficha: FichaFilho): Cadastro =>
  SO_NO_CADASTRO.every((campo) => mesmoTexto(`${enviada[campo]}`, `${ficha[campo]}`))
    ? 'feito'
    : 'como antes';

/**
 * What a form has changed of a record that was found in place of the one it had sent: what stands there may be
 * the other parent's, or have been corrected since. Only what it lacks of the form's is written, or asked about.
 */
function aoAchar(filho: FilhoDaFamilia, enviada: FichaFilho, ficha: FichaFilho): FilhoDaFamilia {
  const antes = { ...filho, autoriza_imagem: enviada.autoriza_imagem, revisao: undefined };
  for (const { campo } of ESCRITOS) {
    if (mesmoTexto(filho[campo], enviada[campo])) continue;
    antes[campo] = contem(filho[campo], ficha[campo]) ? ficha[campo] : '';
  }
  return antes;
}

function cadastrar(
  { api, scope }: MemberResources,
  ficha: FichaFilho,
  conhecidos: readonly FilhoDaFamilia[],
  nova: NovaCrianca,
): () => Promise<Cadastro> {
  const filhos = async () => (await lerFamilia(api)).filhos;
  const nome = ficha.nome.trim();
  const criar = () =>
    criarConferindo<Enviada>({
      scope,
      // It is remembered while the outcome is open, so nothing about the child's health is in it.
      pedido: ['filhos', nome, ficha.data_nascimento],
      conhecidos,
      criar: async () => {
        nova.enviada = ficha;
        await criarFilho(api, ficha);
        return { id: '' };
      },
      listar: async () => (await filhos()).map((filho) => ({ id: filho.id, filho })),
      igual: ({ filho }) => filho !== undefined && ehAMesma(ficha)(filho),
      formulario: { envios: nova.envios, corrigir: async (enviada) => enviada },
    }).gravar();
  let emenda: Escrita<unknown> | undefined;

  return async () => {
    if (!nova.enviada && (await filhos()).some(ehAMesma(ficha))) return 'ja estava';
    const daqui = nova.id && (await filhos()).find(({ id }) => id === nova.id);
    const filho = daqui || (await criar()).filho;
    nova.id = filho?.id;
    // Found, so it came from an earlier try, or from the other parent. What was typed must stand too.
    if (filho && !dizOMesmo(filho, ficha)) {
      if (!filho.pode_editar) return 'ja estava';
      const enviada = nova.enviada ?? ficha;
      const antes = aoAchar(filho, enviada, ficha);
      const emDuvida = !dizOMesmo(filho, enviada);
      emenda ??= edicaoDoFilho({ api }, { ...novaEdicao(antes), emDuvida }, ficha);
      await emenda.gravar();
    }
    return comoFoiEnviada(nova.enviada ?? (filho ? fichaFilho(filho) : ficha), ficha);
  };
}

/** `foto` is a picture written out as text; null takes the child's photo away. */
export function trocaDaFotoDoFilho(
  { api }: Pick<MemberResources, 'api'>,
  filho: FilhoDaFamilia,
  foto: string | null,
): Escrita<unknown> {
  const achar = async () => {
    const agora = (await lerFamilia(api)).filhos.find(({ id }) => id === filho.id);
    return agora !== undefined && (foto ? agora.foto !== filho.foto : !agora.foto);
  };
  return {
    gravar: () => gravarConferindo(() => api.putPath(`${doFilho(filho)}/foto`, { foto }), achar),
    procurar: async () => (await achar()) || undefined,
  };
}

/** Reads again what a child's record shows in. A failure stays with its query. */
export const atualizarFamilia = (cache: DataCache, scope: MemberScope): Promise<void> =>
  refreshMemberQueries(
    cache,
    [
      familiaKey(scope),
      memberKeys.home(scope),
      checkinKeys.kidsOptions(scope),
      checkinKeys.kidsToday(scope),
    ],
    () => true,
  );
