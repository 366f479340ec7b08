import type { ServerResponse } from 'node:http';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';

/** What goes wrong with an endpoint. Only "refused" leaves a write undone. */
export type Fault =
  | { kind: 'refused'; status: number; detail?: string }
  | { kind: 'silent' }
  | { kind: 'late'; ms: number }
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

  const response = await answer();
  switch (fault.kind) {
    case 'silent':
      return new Promise(() => {});
    case 'late':
      await new Promise((resolve) => setTimeout(resolve, fault.ms));
      return response;
    case 'nonsense':
      return new Response('<!doctype html><title>Volte mais tarde</title>', broken(response));
    case 'half':
      return cutShort(response, outgoing);
  }
}

/** A 204 may carry no body, so there would be nothing wrong with it. */
const broken = ({ status, headers }: Response) => ({
  status: status === 204 ? 200 : status,
  headers: Object.fromEntries(headers),
});

/** The connection breaks in the middle of the body. */
async function cutShort(response: Response, outgoing: ServerResponse): Promise<Response> {
  const body = Buffer.from(await response.arrayBuffer());
  const { status, headers } = broken(response);
  outgoing.writeHead(status, { ...headers, 'content-length': Math.max(1, body.length) });
  outgoing.write(body.subarray(0, Math.ceil(body.length / 2)), () => outgoing.destroy());
  return RESPONSE_ALREADY_SENT;
}
