import type { FilePart } from './file-part';

export async function readFile(uri: string) {
  const reply = await fetch(uri);
  return new Uint8Array(await reply.arrayBuffer());
}

export async function appendFile(form: FormData, field: string, part: FilePart): Promise<void> {
  form.append(field, new File([await part.bytes()], part.name, { type: part.type }));
}
