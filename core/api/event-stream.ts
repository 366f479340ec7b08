import { readErrorReply } from '@/core/api/error-reply';
import { ApiError, connectionFailed } from '@/core/api/errors';
import { type HeaderRecord, withHeader } from '@/core/api/headers';
import type { HttpTransport } from '@/platform/http';

/** How long a stream that has shown a heartbeat may be silent before its connection counts as lost. */
const SILENCE_LIMIT_MS = 120_000;

/** A heartbeat is a comment: a line that begins with a colon. */
const HEARTBEAT = /^:/m;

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

/**
 * Follows one stream until the server ends it. Nothing is repeated and nothing is reconnected.
 * `onOpen`: the server has taken the line, and sends on it whatever happens from now on.
 */
export async function assinarStreamInternal(
  transport: HttpTransport,
  url: string,
  headers: HeaderRecord | undefined,
  onEvent: StreamEventCallback,
  signal?: AbortSignal,
  onOpen?: () => void,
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
  let hasHeartbeats = false;
  let silent = false;
  let timer: ReturnType<typeof setTimeout> | undefined;
  // A network that drops a connection says nothing: the read below would wait for ever.
  const giveUp = () => {
    silent = true;
    reader.cancel().catch(() => {});
  };
  try {
    onOpen?.();
    for (;;) {
      if (hasHeartbeats) timer = setTimeout(giveUp, SILENCE_LIMIT_MS);
      const { done, value } = await reader.read();
      clearTimeout(timer);
      if (silent) throw connectionFailed(new Error('The stream fell silent.'));
      buffer += done ? decoder.decode() : decoder.decode(value, { stream: true });
      hasHeartbeats ||= HEARTBEAT.test(buffer);
      buffer = cutFrames(buffer, done, onEvent);
      if (done) return;
    }
  } catch (error) {
    // Otherwise a callback's failure would leave the connection open behind our back.
    reader.cancel().catch(() => {});
    throw error;
  } finally {
    clearTimeout(timer);
    reader.releaseLock();
  }
}
