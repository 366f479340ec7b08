import { ImageManipulator, SaveFormat } from 'expo-image-manipulator';
import {
  getCameraPermissionsAsync,
  type ImagePickerAsset,
  type ImagePickerOptions,
  launchCameraAsync,
  launchImageLibraryAsync,
  requestCameraPermissionsAsync,
} from 'expo-image-picker';

export type OrigemDaFoto = 'camera' | 'galeria';

export type PickedPicture = { uri: string; fileName?: string | null; mimeType?: string };

/** Browsers have no crop of their own: there `editar` changes nothing. */
export type PickOptions = { aspect: [number, number]; editar: boolean };

/** No screen shows a picture larger; a phone's camera takes it three times as wide. */
const MAIOR_LADO = 1600;
const QUALIDADE = 0.7;

export const cameraAllowed = async () => (await getCameraPermissionsAsync()).granted;

/** Shows the phone's question, if the phone still asks. */
export const askForCamera = async () => (await requestCameraPermissionsAsync()).granted;

/** Null when the member goes back without a picture. */
export async function pickPicture(
  origem: OrigemDaFoto,
  { aspect, editar }: PickOptions,
): Promise<PickedPicture | null> {
  const options: ImagePickerOptions = {
    mediaTypes: ['images'],
    allowsEditing: editar,
    aspect,
    quality: QUALIDADE,
  };
  const { assets } = await (origem === 'camera'
    ? launchCameraAsync(options)
    : launchImageLibraryAsync(options));
  const asset = assets?.[0];
  return asset ? reduce(asset) : null;
}

/** On a slow line the full picture would not get through within a request's time limit. */
async function reduce(asset: ImagePickerAsset): Promise<PickedPicture> {
  const { uri, width, height } = asset;
  if (Math.max(width, height) <= MAIOR_LADO) return asset;
  try {
    const size = width >= height ? { width: MAIOR_LADO } : { height: MAIOR_LADO };
    const image = await ImageManipulator.manipulate(uri).resize(size).renderAsync();
    if (asset.mimeType === 'image/png') {
      const { uri } = await image.saveAsync({ format: SaveFormat.PNG });
      return { uri, fileName: asset.fileName, mimeType: asset.mimeType };
    }
    const saved = await image.saveAsync({ format: SaveFormat.JPEG, compress: QUALIDADE });
    return { uri: saved.uri, mimeType: 'image/jpeg' };
  } catch {
    return asset;
  }
}
