import { ehRegistro } from '@/core/domain/registro';

/** What one event of a ministry's live stream says; null for anything but a JSON object. */
export function parseMinistryStreamPayload(data: unknown): Record<string, unknown> | null {
  if (typeof data !== 'string') return null;
  try {
    const payload: unknown = JSON.parse(data);
    return ehRegistro(payload) ? payload : null;
  } catch {
    return null;
  }
}
