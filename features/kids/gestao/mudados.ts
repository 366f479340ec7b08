import { mesmo } from '@/core/domain/juntar-mudancas';

/** A field that is empty, blank or missing says the same: nothing. */
const dito = (valor: unknown) =>
  typeof valor === 'string' ? valor.trim() || null : (valor ?? null);

const doCampo = (registro: object, campo: string) => dito(Reflect.get(registro, campo));

/** Whether a record says in each of these fields what was written. */
export const diz = (registro: object, campos: object): boolean =>
  Object.entries(campos).every(([campo, valor]) => mesmo(doCampo(registro, campo), dito(valor)));

/**
 * What a form has changed in the record with which it was opened. The rest isn't sent: the allergy that a
 * parent has added meanwhile would be wiped out.
 */
export const soOMudado = <C extends object>(aoAbrir: object, campos: C): Partial<C> =>
  Object.fromEntries(
    Object.entries(campos).filter(([campo, valor]) => !mesmo(doCampo(aoAbrir, campo), dito(valor))),
  ) as Partial<C>;

/** These fields as the record had them, for the way back. */
export const comoEram = <C extends object>(aoAbrir: object, mudados: C): C =>
  Object.fromEntries(
    Object.keys(mudados).map((campo) => [campo, Reflect.get(aoAbrir, campo) ?? null]),
  ) as C;
