/*
 * Runs `pickPicture` with the picker, the manipulator, the dialog and the restart mocked, so that
 * each test decides what they answer. The tests follow a picture from the picker through its
 * reduction: when the manipulator is released, what a failing camera leads to, and which pictures
 * are written anew.
 */
import { reloadAppAsync } from 'expo';
import { ImageManipulator } from 'expo-image-manipulator';
import { launchCameraAsync, launchImageLibraryAsync } from 'expo-image-picker';
import { perguntar } from '@/platform/alerts';
import { pickPicture } from '@/platform/image-picker';

jest.mock('expo', () => ({ reloadAppAsync: jest.fn() }));
jest.mock('expo-image-manipulator', () => ({
  ImageManipulator: { manipulate: jest.fn() },
  SaveFormat: {},
}));
jest.mock('expo-image-picker', () => ({
  launchCameraAsync: jest.fn(),
  launchImageLibraryAsync: jest.fn(),
}));
jest.mock('@/platform/alerts');

const OPTIONS = { aspect: [1, 1] as [number, number], editar: false };

test('the manipulator is kept until the smaller picture is there', async () => {
  // The options name no `lado`, so the limit is 1600 and a side of 4000 goes through `resize`.
  const asset = { uri: 'file:///large', width: 4000, height: 3000 };
  jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: [asset] });
  let released = false;
  const image = { saveAsync: async () => ({ uri: 'file:///small' }) };
  const work: object = {
    resize: () => work,
    renderAsync: async () => {
      // Lets a turn of the event loop pass. A release that didn't wait for the render would come
      // first, and the next line would throw.
      await new Promise(setImmediate);
      if (released) throw new Error('cancelled');
      return image;
    },
    release: () => {
      released = true;
    },
  };
  jest.mocked(ImageManipulator.manipulate).mockReturnValue(work as never);

  expect(await pickPicture('galeria', OPTIONS)).toMatchObject({ uri: 'file:///small' });
  expect(released).toBe(true);
});

test('a camera that only a new start of the app can open leads to the offer of one', async () => {
  jest
    .mocked(launchCameraAsync)
    .mockRejectedValue(
      new Error(
        'Call rejected → Attempting to launch an unregistered ActivityResultLauncher with …',
      ),
    );
  // Declined the first time and accepted the second, so only the second pick restarts the app.
  jest.mocked(perguntar).mockResolvedValueOnce(false).mockResolvedValueOnce(true);

  expect(await pickPicture('camera', OPTIONS)).toBeNull();
  expect(reloadAppAsync).not.toHaveBeenCalled();
  await pickPicture('camera', OPTIONS);
  expect(reloadAppAsync).toHaveBeenCalled();

  // A message that doesn't name the launcher is no case for a restart: the error reaches the
  // caller.
  jest.mocked(launchCameraAsync).mockRejectedValue(new Error('no camera'));
  await expect(pickPicture('camera', OPTIONS)).rejects.toThrow('no camera');
});

test('a photo loses the place where it was taken, however small it is', async () => {
  const work = {
    resize: jest.fn(),
    renderAsync: async () => ({ saveAsync: async () => ({ uri: 'file:///anew' }) }),
    release: () => {},
  };
  jest.mocked(ImageManipulator.manipulate).mockReturnValue(work as never);
  const choose = async (mimeType?: string) => {
    // 1200 is below the limit of 1600, so the kind alone decides whether the picture is written
    // anew.
    const asset = { uri: 'file:///chosen', width: 1200, height: 900, mimeType };
    jest.mocked(launchImageLibraryAsync).mockResolvedValue({ canceled: false, assets: [asset] });
    return (await pickPicture('galeria', OPTIONS))?.uri;
  };
  // Without a `mimeType` the picture counts as a photo; the small PNG comes back before the
  // manipulator is used.
  expect([await choose('image/jpeg'), await choose(), await choose('image/png')]).toEqual([
    'file:///anew',
    'file:///anew',
    'file:///chosen',
  ]);
  expect(work.resize).not.toHaveBeenCalled();

  // `manipulate` returns this same object each time, so the next pick meets the failure. A JPEG
  // must then be refused, where a PNG would fall back to the file that was chosen.
  work.renderAsync = () => Promise.reject(new Error('out of memory'));
  await expect(choose('image/jpeg')).rejects.toThrow('Não foi possível preparar esta foto');
});
