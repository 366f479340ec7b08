/** A random UUID, version 4: by it a message is known again, however often it is sent. */
export function novoIdCliente(sortear: () => number = Math.random): string {
  const variante = (8 + Math.floor(4 * sortear())).toString(16);
  const digitos = (quantos: number) =>
    Array.from({ length: quantos }, () => Math.floor(16 * sortear()).toString(16)).join('');
  return `${digitos(8)}-${digitos(4)}-4${digitos(3)}-${variante}${digitos(3)}-${digitos(12)}`;
}
