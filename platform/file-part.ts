import { File } from 'expo-file-system';

/** A file in a multipart form. The phone reads its bytes when the form is sent. */
export type FilePart = {
  name: string;
  type: string;
  bytes: () => Promise<Uint8Array<ArrayBuffer>>;
};

declare global {
  interface FormData {
    /** Only on the phone, and there only for the streaming client. */
    append(name: string, value: FilePart): void;
  }
}

export const readFile = (uri: string) => new File(uri).bytes();

export const readBase64 = (uri: string) => new File(uri).base64();

export async function appendFile(form: FormData, field: string, part: FilePart): Promise<void> {
  form.append(field, part);
}
