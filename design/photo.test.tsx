/*
 * Checks how a photo is picked, sent and written out as text, with the platform modules mocked.
 * Fake timers measure the wait before the camera, while `mudarAtividade` holds the listeners that
 * the code registers, so that a test can make the app active itself. Each test starts from an
 * active app and a camera that is not yet allowed but is granted when asked for, and then replaces
 * what it needs.
 */
import {
  escolherEEnviarImagem,
  escolherFotoNativa,
  fotoComoTexto,
  limiteFotoFilho,
} from '@/design/photo';
import { type AppActivity, appActivity, onAppActivity } from '@/platform/app-activity';
import { appendFile, type FilePart, readBase64 } from '@/platform/file-part';
import {
  askForCamera,
  cameraAllowed,
  FOTO_NAO_PREPARADA,
  pickPicture,
  reducePicture,
} from '@/platform/image-picker';

jest.mock('@/platform/app-activity');
jest.mock('@/platform/file-part');
jest.mock('@/platform/image-picker');
jest.useFakeTimers();

const FOTO = { uri: 'file:///foto' };
const mudarAtividade = new Set<(atividade: AppActivity) => void>();

beforeEach(() => {
  // Reset, not only given a value: `esperaPelaCamera` loops until `pickPicture` has been called,
  // and a call left from an earlier test would end that loop at once.
  jest.mocked(pickPicture).mockReset().mockResolvedValue(FOTO);
  jest.mocked(reducePicture).mockImplementation(async (foto) => foto);
  jest.mocked(cameraAllowed).mockResolvedValue(false);
  jest.mocked(askForCamera).mockReset().mockResolvedValue(true);
  jest.mocked(appActivity).mockReturnValue('active');
  jest.mocked(onAppActivity).mockImplementation((aviso) => {
    mudarAtividade.add(aviso);
    return () => mudarAtividade.delete(aviso);
  });
});

/** Milliseconds from the tap until the camera opens. */
async function esperaPelaCamera(aos?: { ativar: number }) {
  const inicio = Date.now();
  const escolha = escolherFotoNativa('camera');
  if (aos) {
    await jest.advanceTimersByTimeAsync(aos.ativar);
    for (const avisar of mudarAtividade) avisar('active');
  }
  // Moves no time but lets waiting promises settle. Without it the loop below would add its first
  // 100 ms even to a camera that opens at once.
  await jest.advanceTimersByTimeAsync(0);
  while (jest.mocked(pickPicture).mock.calls.length === 0) await jest.advanceTimersByTimeAsync(100);
  await escolha;
  expect(mudarAtividade.size).toBe(0);
  return Date.now() - inicio;
}

test('the camera opens half a second after the phone has put its question away', async () => {
  expect(await esperaPelaCamera()).toBe(500);
  jest.mocked(pickPicture).mockClear();
  jest.mocked(appActivity).mockReturnValue('background');
  // 700 until the app is active, then 500 more. In the next case no activity comes, so the limit
  // of 3000 ends the wait, which makes 3500.
  expect(await esperaPelaCamera({ ativar: 700 })).toBe(1200);
  jest.mocked(pickPicture).mockClear();
  expect(await esperaPelaCamera()).toBe(3500);
  jest.mocked(pickPicture).mockClear();
  jest.mocked(askForCamera).mockClear();
  jest.mocked(cameraAllowed).mockResolvedValue(true);
  expect(await esperaPelaCamera()).toBe(0);
  expect(askForCamera).not.toHaveBeenCalled();
});

test('every failure has a text for the member', async () => {
  jest.mocked(pickPicture).mockRejectedValue(new Error('native'));
  await expect(escolherFotoNativa('galeria')).rejects.toThrow(
    'Não foi possível abrir a galeria. Tente de novo.',
  );
  // This error's message is already the text to show, so it passes unchanged, where the one before
  // was replaced.
  jest.mocked(pickPicture).mockRejectedValue(new Error(FOTO_NAO_PREPARADA));
  await expect(escolherFotoNativa('galeria')).rejects.toThrow(
    'Não foi possível preparar esta foto. Tente outra.',
  );
  // The first question fails, which is told as a camera that can't open; the second is answered
  // with no, which points to the settings instead.
  jest.mocked(askForCamera).mockRejectedValueOnce(new Error('native')).mockResolvedValue(false);
  await expect(escolherFotoNativa('camera')).rejects.toThrow(
    'Não foi possível abrir a câmera. Tente de novo.',
  );
  await expect(escolherFotoNativa('camera')).rejects.toThrow(
    'Para tirar a foto, libere a câmera para o ORVU nos Ajustes do celular.',
  );
  jest.mocked(readBase64).mockRejectedValueOnce(new Error('native'));
  await expect(fotoComoTexto(FOTO)).rejects.toThrow(
    'Escolha uma foto JPEG, PNG ou WebP de até 2 MB.',
  );
});

test('uploads the picked photo as the field "arquivo"; going back sends nothing', async () => {
  const post = jest.fn(async () => ({ caminho: 'fotos/1.jpg' }));
  const partes: [string, FilePart][] = [];
  jest.mocked(appendFile).mockImplementation(async (_, campo, parte) => {
    partes.push([campo, parte]);
  });
  await expect(
    escolherEEnviarImagem({ post }, 'galeria', { editar: false, finalidade: 'comprovante' }),
  ).resolves.toBe('fotos/1.jpg');
  expect(post).toHaveBeenCalledWith('/api/arquivos?finalidade=comprovante', expect.any(FormData));
  // `FOTO` has neither name nor type, so `parteDaFoto` fills in both. With `appendFile` mocked the
  // form stays empty, and the part is read from `partes`.
  expect(partes).toEqual([
    ['arquivo', expect.objectContaining({ name: 'foto.jpg', type: 'image/jpeg' })],
  ]);
  expect(pickPicture).toHaveBeenCalledWith('galeria', { aspect: [1, 1], editar: false });

  jest.mocked(pickPicture).mockResolvedValue(null);
  post.mockClear();
  await expect(escolherEEnviarImagem({ post }, 'galeria')).resolves.toBeNull();
  expect(post).not.toHaveBeenCalled();
});

// Null is kept for going back, so both answers have to end in an error with a text.
test.each([
  ['without a path', async () => ({})],
  ['that can not be read', () => Promise.reject(new SyntaxError('Unexpected token <'))],
])('an upload with an answer %s does not look like going back', async (_caso, post) => {
  await expect(escolherEEnviarImagem({ post }, 'galeria')).rejects.toThrow(
    'Não foi possível enviar a imagem. Tente de novo.',
  );
});

test.each([
  [
    'a JPEG of just the size',
    Buffer.from('ffd8ff', 'hex'),
    0,
    undefined,
    'data:image/jpeg;base64,',
  ],
  ['one byte more', Buffer.from('ffd8ff', 'hex'), 1, undefined, undefined],
  ['a GIF', Buffer.from('GIF89a'), 0, 'image/gif', undefined],
  ['a WebP', Buffer.from('RIFF'), 0, 'image/webp', 'data:image/webp;base64,'],
])('as the text of a child’s photo: %s', async (_caso, inicio, aMais, mimeType, texto) => {
  // The opening bytes count towards the size: 3 + 2,097,149 gives exactly the limit of 2,097,152.
  // `fotoComoTexto` reckons 2,097,152.25 from the text's length and rounds down, so this passes,
  // while 2,097,153 doesn't.
  const resto = Buffer.alloc(limiteFotoFilho - inicio.length + aMais);
  jest.mocked(readBase64).mockResolvedValue(Buffer.concat([inicio, resto]).toString('base64'));
  const foto = fotoComoTexto({ uri: 'file:///foto', mimeType });
  if (texto) expect((await foto).startsWith(texto)).toBe(true);
  else await expect(foto).rejects.toThrow('Escolha uma foto JPEG, PNG ou WebP de até 2 MB.');
});

test('a child’s photo is made small before it is looked at: it travels in every list', async () => {
  const pequena = { uri: 'file:///pequena', mimeType: 'image/jpeg' };
  jest.mocked(reducePicture).mockImplementation(async (_foto, lado) => {
    expect(lado).toBe(320);
    return pequena;
  });
  // The text of any picture but the small one has no known beginning and would be refused, so
  // success proves that the reduced one was read.
  jest
    .mocked(readBase64)
    .mockImplementation(async (uri) => (uri === pequena.uri ? '/9j/4AAQ' : 'grande'));
  expect(await fotoComoTexto(FOTO)).toBe('data:image/jpeg;base64,/9j/4AAQ');
});
