import { type ApiClient, sleep } from '@/core/api/client';
import { texto } from '@/core/api/dto';
import { ApiError } from '@/core/api/errors';
import { ehRegistro } from '@/core/domain/registro';
import { appActivity, onAppActivity } from '@/platform/app-activity';
import { appendFile, type FilePart, readBase64, readFile } from '@/platform/file-part';
import {
  askForCamera,
  cameraAllowed,
  FOTO_NAO_PREPARADA,
  type OrigemDaFoto,
  type PickedPicture,
  type PickOptions,
  pickPicture,
  reducePicture,
} from '@/platform/image-picker';

export type ParteDaFoto = FilePart;

/** Null when the member goes back without a photo. Every failure has a text to show. */
export async function escolherFotoNativa(
  origem: OrigemDaFoto,
  { aspect = [1, 1], editar = true, lado }: Partial<PickOptions> = {},
): Promise<PickedPicture | null> {
  const camera = origem === 'camera';
  try {
    if (!camera || (await cameraLiberada()))
      return await pickPicture(origem, { aspect, editar, lado });
  } catch (erro) {
    // The gallery has opened, and the same photo would fail again.
    if (erro instanceof Error && erro.message === FOTO_NAO_PREPARADA) throw erro;
    throw new Error(`Não foi possível abrir a ${camera ? 'câmera' : 'galeria'}. Tente de novo.`);
  }
  throw new Error('Para tirar a foto, libere a câmera para o ORVU nos Ajustes do celular.');
}

async function cameraLiberada(): Promise<boolean> {
  if (await cameraAllowed()) return true;
  if (!(await askForCamera())) return false;
  await depoisDoAvisoDePermissao();
  return true;
}

/** The camera can't open while the phone is still putting its question away. */
async function depoisDoAvisoDePermissao(): Promise<void> {
  await appAtivoOuCansado(3000);
  await sleep(500);
}

function appAtivoOuCansado(limite: number): Promise<void> {
  if (appActivity() === 'active') return Promise.resolve();
  return new Promise((resolve) => {
    const continuar = () => {
      clearTimeout(prazo);
      parar();
      resolve();
    };
    const prazo = setTimeout(continuar, limite);
    const parar = onAppActivity((atividade) => {
      if (atividade === 'active') continuar();
    });
  });
}

export function parteDaFoto(
  { fileName, mimeType }: Pick<PickedPicture, 'fileName' | 'mimeType'>,
  bytes: ParteDaFoto['bytes'],
): ParteDaFoto {
  return { name: fileName || 'foto.jpg', type: mimeType || 'image/jpeg', bytes };
}

/** The form in which the church's server takes a photo: one field, "arquivo". */
export async function formularioDaFoto(foto: PickedPicture): Promise<FormData> {
  const formulario = new FormData();
  await appendFile(
    formulario,
    'arquivo',
    parteDaFoto(foto, () => readFile(foto.uri)),
  );
  return formulario;
}

const naoEnviada = () => new ApiError(0, 'Não foi possível enviar a imagem. Tente de novo.');

/** The stored file's path, or null when the member goes back without a photo. */
export async function escolherEEnviarImagem(
  api: Pick<ApiClient, 'post'>,
  origem: OrigemDaFoto,
  { finalidade, ...opcoes }: Partial<PickOptions> & { finalidade?: string } = {},
): Promise<string | null> {
  const foto = await escolherFotoNativa(origem, opcoes);
  if (!foto) return null;
  const consulta = finalidade ? `?${new URLSearchParams({ finalidade })}` : '';
  const formulario = await formularioDaFoto(foto);
  const resposta = await api.post(`/api/arquivos${consulta}`, formulario).catch((erro) => {
    // Out of time, or a reply that can't be read: neither has a text for the member.
    throw erro instanceof ApiError ? erro : naoEnviada();
  });
  const caminho = ehRegistro(resposta) ? texto(resposta.caminho) : undefined;
  if (caminho === undefined) throw naoEnviada();
  return caminho;
}

/** The largest photo of a child, in bytes: it travels and is kept as text in the child's record. */
export const limiteFotoFilho = 2_097_152;

/** No screen shows it larger, and it travels in every list of children. */
const LADO_DA_FOTO_DO_FILHO = 320;

const tipoDaFoto = (base64: string, mimeType: string | undefined) => {
  if (base64.startsWith('/9j/')) return 'jpeg';
  if (base64.startsWith('iVBORw0KGgo')) return 'png';
  return mimeType === 'image/webp' ? 'webp' : undefined;
};

/** The photo written out as text, as the church keeps those of children. */
export async function fotoComoTexto(foto: PickedPicture): Promise<string> {
  const { uri, mimeType } = await reducePicture(foto, LADO_DA_FOTO_DO_FILHO);
  // What can't be read is no photo either; the phone's own words for it are not for the member.
  const base64 = await readBase64(uri).catch(() => '');
  const bytes = (base64.replace(/=+$/, '').length * 3) / 4;
  const tipo = tipoDaFoto(base64, mimeType);
  if (!tipo || Math.floor(bytes) > limiteFotoFilho) {
    throw new Error('Escolha uma foto JPEG, PNG ou WebP de até 2 MB.');
  }
  return `data:image/${tipo};base64,${base64}`;
}
