import { readErrorReply } from '@/core/api/error-reply';
import { ApiError } from '@/core/api/errors';
import { type HeaderRecord, withHeader } from '@/core/api/headers';
import type { HttpTransport } from '@/platform/http';

export type StreamEventCallback = (event: string, data: string) => void;

/** Reads one frame, its lines separated by "\n". One without data makes no call. */
export function processarQuadro(frame: string, onEvent: StreamEventCallback): void {
  let event = 'message';
  const data: string[] = [];
  for (const line of frame.split('\n')) {
    if (line.startsWith('event:')) event = line.slice('event:'.length).trim();
    else if (line.startsWith('data:')) data.push(line.slice('data:'.length).trim());
  }
  if (data.length > 0) onEvent(event, data.join('\n'));
}

/** Hands over the complete frames and gives back the text that is still unfinished. */
function cutFrames(buffer: string, final: boolean, onEvent: StreamEventCallback): string {
  // A "\r" at the very end may be the first half of a "\r\n".
  const held = !final && buffer.endsWith('\r') ? '\r' : '';
  const text = buffer.slice(0, buffer.length - held.length).replace(/\r\n?/g, '\n');
  const frames = text.split('\n\n');
  const unfinished = frames.pop() ?? '';
  for (const frame of frames) processarQuadro(frame, onEvent);
  return unfinished + held;
}

/** Follows one stream until the server ends it. Nothing is repeated and nothing is reconnected. */
export async function assinarStreamInternal(
  transport: HttpTransport,
  url: string,
  headers: HeaderRecord | undefined,
  onEvent: StreamEventCallback,
  signal?: AbortSignal,
): Promise<void> {
  const reply = await transport(url, {
    method: 'GET',
    headers: withHeader(headers ?? {}, 'Accept', 'text/event-stream'),
    signal,
  });
  if (!reply.ok) throw await readErrorReply(reply, signal);
  if (!reply.body) {
    throw new ApiError(0, 'A conexão em tempo real não está disponível neste ambiente.');
  }

  const reader = reply.body.getReader();
  const decoder = new TextDecoder();
  let buffer = '';
  try {
    for (;;) {
      const { done, value } = await reader.read();
      buffer += done ? decoder.decode() : decoder.decode(value, { stream: true });
      buffer = cutFrames(buffer, done, onEvent);
      if (done) return;
    }
  } catch (error) {
    // Otherwise a callback's failure would leave the connection open behind our back.
    reader.cancel().catch(() => {});
    throw error;
  } finally {
    reader.releaseLock();
  }
}
