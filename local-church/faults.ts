/** What goes wrong with an endpoint. Only "refused" leaves a write undone. */
export type Fault =
  | { kind: 'refused'; status: number; detail?: string }
  | { kind: 'silent' }
  | { kind: 'late'; ms: number }
  | { kind: 'half' }
  | { kind: 'nonsense' };

export async function disturbed(fault: Fault, answer: () => Promise<Response>): Promise<Response> {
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
      return new Response('<!doctype html><title>Volte mais tarde</title>', response);
    case 'half':
      return cutShort(response);
  }
}

/** The connection breaks in the middle of the body. */
async function cutShort(response: Response): Promise<Response> {
  const body = new Uint8Array(await response.arrayBuffer());
  let sent = false;
  const half = new ReadableStream({
    pull(controller) {
      if (sent) return controller.error(new Error('cut short'));
      controller.enqueue(body.subarray(0, Math.ceil(body.length / 2)));
      sent = true;
    },
  });
  return new Response(half, response);
}
