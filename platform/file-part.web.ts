/*
 * Reads a file through its address with `fetch`, as bytes or as base64, and adds a part to a form
 * as a real `File`, because a browser's `FormData` would turn a plain object into text.
 */
import type { FilePart } from './file-part';

export async function readFile(uri: string) {
  const reply = await fetch(uri);
  return new Uint8Array(await reply.arrayBuffer());
}

export async function readBase64(uri: string): Promise<string> {
  const file = await (await fetch(uri)).blob();
  return new Promise((resolve, reject) => {
    const reader = new FileReader();
    // The result is a data URL such as "data:image/png;base64,AAAA"; cut up to its comma, it
    // leaves "AAAA".
    reader.onload = () => resolve(String(reader.result).replace(/^.*,/, ''));
    reader.onerror = () => reject(reader.error);
    reader.readAsDataURL(file);
  });
}

export async function appendFile(form: FormData, field: string, part: FilePart): Promise<void> {
  form.append(field, new File([await part.bytes()], part.name, { type: part.type }));
}
