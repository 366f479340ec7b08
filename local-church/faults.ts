import type { ServerResponse } from 'node:http';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';

/** What goes wrong with an endpoint. After "refused" and "instead" nothing was done. */
export type Fault =
  | { kind: 'refused'; status: number; detail?: string }
  /** An answer of the test's own: a 200 that is no list, a 429 with its Retry-After. */
  | { kind: 'instead'; status?: number; body?: unknown; headers?: Record<string, string> }
  | { kind: 'silent' }
  | { kind: 'late'; ms: number }
  | { kind: 'reset' }
  | { kind: 'half' }
  | { kind: 'nonsense' };

export async function disturbed(
  fault: Fault,
  answer: () => Promise<Response>,
  outgoing: ServerResponse,
): Promise<Response> {
  if (fault.kind === 'refused') {
    const { status, detail } = fault;
    return Response.json(detail === undefined ? {} : { detail }, { status });
  }
  if (fault.kind === 'instead') {
    const { status, headers, body } = fault;
    return body === undefined
      ? new Response(null, { status, headers })
      : Response.json(body, { status, headers });
  }

  const response = await answer();
  if (fault.kind === 'late') {
    await new Promise((resolve) => setTimeout(resolve, fault.ms));
    return response;
  }

  const body = await beginningOf(response);
  switch (fault.kind) {
    case 'silent':
      return new Promise(() => {});
    case 'reset':
      outgoing.destroy();
      return RESPONSE_ALREADY_SENT;
    case 'nonsense':
      return new Response('<!doctype html><title>Volte mais tarde</title>', broken(response));
    case 'half': {
      const { status, headers } = broken(response);
      outgoing.writeHead(status, { ...headers, 'content-length': Math.max(1, body.length) });
      outgoing.write(body.subarray(0, Math.ceil(body.length / 2)), () => outgoing.destroy());
      return RESPONSE_ALREADY_SENT;
    }
  }
}

/** All of a record, the first event of a live stream, whose line is closed with it. */
async function beginningOf(response: Response): Promise<Uint8Array> {
  const reader = response.body?.getReader();
  const first = await reader?.read();
  await reader?.cancel();
  return first?.value ?? new Uint8Array();
}

/** A 204 may carry no body, so there would be nothing wrong with it. */
const broken = ({ status, headers }: Response) => ({
  status: status === 204 ? 200 : status,
  headers: Object.fromEntries(headers),
});
