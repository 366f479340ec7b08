/** What an open ministry hears at once. */
export type LiveEvent =
  | { tipo: 'escala' }
  | { tipo: 'culto'; escala_id: string }
  | { tipo: 'mensagem'; canal: string; mensagem: { id: string; criada_em: string } }
  | { tipo: 'mensagem_apagada'; canal: string; mensagem_id: string }
  | { tipo: 'conversa_limpa'; canal: string }
  | { tipo: 'oracao' };

/** A phone that has a ministry open. */
export type Listener = {
  ministerioId: string;
  perfilId: string;
  /** Nothing to tell: a sign of life. */
  send(event?: LiveEvent): void;
  end(): void;
};

/** Often enough for a phone to tell a quiet line from a dead one. */
const HEARTBEAT_MS = 15_000;

export function createLive() {
  const listeners = new Set<Listener>();
  /** Open as far as either side knows, but nothing gets through any more. */
  const dead = new WeakSet<Listener>();
  let heartbeat: NodeJS.Timeout | undefined;

  const reached = () => [...listeners].filter((listener) => !dead.has(listener));
  const beat = () => {
    for (const listener of reached()) listener.send();
  };

  return {
    beat,
    listeners: (): Listener[] => [...listeners],

    listen(listener: Listener): () => void {
      listeners.add(listener);
      heartbeat ??= setInterval(beat, HEARTBEAT_MS);
      return () => {
        listeners.delete(listener);
        if (listeners.size > 0) return;
        clearInterval(heartbeat);
        heartbeat = undefined;
      };
    },

    /** Tells every phone that has this ministry open. */
    publish(ministerioId: string, event: LiveEvent) {
      for (const listener of reached()) {
        if (listener.ministerioId === ministerioId) listener.send(event);
      }
    },

    kill() {
      for (const listener of listeners) dead.add(listener);
    },
  };
}
