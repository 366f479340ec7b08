import { reloadAppAsync } from 'expo';
import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  getCameraPermissionsAsync,
  getPendingResultAsync,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';
import { perguntar } from '@/platform/alerts';

export type OrigemDaFoto = 'camera' | 'galeria';

export type PickedPicture = {
  uri: string;
  fileName?: string | null;
  mimeType?: string;
  /** In pixels. */
  width?: number;
  height?: number;
};

/** Browsers have no crop of their own: there `editar` changes nothing. */
export type PickOptions = {
  aspect: [number, number];
  editar: boolean;
  /** The longer side in pixels, at most. */
  lado?: number;
};

/** Unless a smaller one is asked for. No screen shows a picture larger; a phone's camera takes it three times as wide. */
const MAIOR_LADO = 1600;
const QUALIDADE = 0.7;

export const cameraAllowed = async () => (await getCameraPermissionsAsync()).granted;

/** Shows the phone's question, if the phone still asks. */
export const askForCamera = async () => (await requestCameraPermissionsAsync()).granted;

/** Null when the member goes back without a picture. */
export async function pickPicture(
  origem: OrigemDaFoto,
  { aspect, editar, lado }: PickOptions,
): Promise<PickedPicture | null> {
  const options: ImagePickerOptions = {
    mediaTypes: ['images'],
    allowsEditing: editar,
    aspect,
    quality: QUALIDADE,
  };
  try {
    const { assets } = await (origem === 'camera'
      ? launchCameraAsync(options)
      : launchImageLibraryAsync(options));
    const asset = assets?.[0];
    return asset ? await reducePicture(asset, lado) : null;
  } catch (error) {
    if (!String(error).includes('unregistered ActivityResultLauncher')) throw error;
    await offerToReload();
    return null;
  }
}

/**
 * The picture that was taken or chosen while Android, short of memory, closed the app behind the
 * camera. It is handed out once, and not cropped.
 */
export async function pictureFromBefore(): Promise<PickedPicture | null> {
  const result = await getPendingResultAsync().catch(() => null);
  const asset = result && 'assets' in result ? result.assets?.[0] : undefined;
  return asset ? reducePicture(asset) : null;
}

/**
 * After a change of the display's size, and on some phones now and then by itself, Android has
 * started the app's window anew. Camera and gallery then stay closed until the app starts anew too.
 */
async function offerToReload(): Promise<void> {
  const reload = await perguntar({
    titulo: 'O app precisa abrir de novo',
    mensagem:
      'Só assim a câmera e a galeria voltam a funcionar. O que você ainda não salvou se perde.',
    confirmar: 'Abrir de novo',
    cancelar: 'Agora não',
  });
  if (reload) await reloadAppAsync();
}

export const FOTO_NAO_PREPARADA = 'Não foi possível preparar esta foto. Tente outra.';

/** Of other kinds a small picture goes out as it is. A photo says in itself where it was taken. */
const SEM_LUGAR = ['image/png', 'image/webp', 'image/gif'];

/**
 * The picture with a longer side of `lado` pixels at most. On a slow line the full one would not get
 * through within a request's time limit. A photo is written anew in any case, and fails where it can't be:
 * the church needn't know where its members live.
 */
export async function reducePicture(
  picture: PickedPicture,
  lado = MAIOR_LADO,
): Promise<PickedPicture> {
  const { uri, width = 0, height = 0 } = picture;
  const semLugar = SEM_LUGAR.includes(picture.mimeType ?? '');
  const grande = Math.max(width, height) > lado;
  if (semLugar && !grande) return picture;
  // Used to the end: the phone cancels the work of a manipulator that nobody needs any more.
  const work = ImageManipulator.manipulate(uri);
  if (grande) work.resize(width >= height ? { width: lado } : { height: lado });
  try {
    const image = await work.renderAsync();
    if (picture.mimeType === 'image/png') {
      const saved = await image.saveAsync({ format: SaveFormat.PNG });
      return { ...picture, ...saved };
    }
    const saved = await image.saveAsync({ format: SaveFormat.JPEG, compress: QUALIDADE });
    return { ...saved, mimeType: 'image/jpeg' };
  } catch (error) {
    if (semLugar) return picture;
    throw new Error(FOTO_NAO_PREPARADA, { cause: error });
  } finally {
    work.release();
  }
}
