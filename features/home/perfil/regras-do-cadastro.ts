import type { ValoresDoCadastro } from '@/features/home/perfil/meu-cadastro';

/** The 0 that many people write before the area code: no area code begins with one. */
const semZero = (digitos: string) => digitos.replace(/^0+/, '');

/** "(11) 98765-4321" as it grows. A number pasted with Brazil's country code loses the code. */
export function mascararCelular(texto: string): string {
  const todos = semZero(texto.replace(/\D/g, ''));
  const comPais = todos.length > 11 && todos.startsWith('55');
  const digitos = (comPais ? semZero(todos.slice(2)) : todos).slice(0, 11);
  if (digitos.length < 3) return digitos && `(${digitos}`;
  const [ddd, numero] = [digitos.slice(0, 2), digitos.slice(2)];
  const grupo = digitos.length === 11 ? 5 : 4;
  const resto = numero.slice(grupo);
  return `(${ddd}) ${numero.slice(0, grupo)}${resto && `-${resto}`}`;
}

export const EXEMPLO_DE_EMAIL = 'voce@exemplo.com.br';

type ErrosDoCadastro = Partial<Record<keyof ValoresDoCadastro, string>>;

/**
 * Everything that is wrong, from top to bottom. `telefoneGuardado` is the number as the church has it:
 * that one stands, however it is written, or its owner could not save a new address.
 */
export function validarMeuCadastro(
  valores: ValoresDoCadastro,
  {
    precisaDeNome,
    hoje,
    telefoneGuardado,
  }: { precisaDeNome: boolean; hoje: string; telefoneGuardado?: string },
): ErrosDoCadastro {
  const erros: ErrosDoCadastro = {};
  const nome = valores.nome.trim();
  if (precisaDeNome && (!nome || nome.includes('@'))) erros.nome = 'Informe seu nome completo.';

  const digitos = valores.telefone.replace(/\D/g, '');
  if (!/^(?:[1-9]\d{9,10})?$/.test(digitos) && valores.telefone !== telefoneGuardado) {
    erros.telefone = 'Use o DDD e o número, como (11) 98765-4321.';
  }

  const email = valores.email.trim();
  if (email && !/^[^@\s]+@[^@\s]+\.[^@\s]+$/.test(email)) {
    erros.email = `Use o formato ${EXEMPLO_DE_EMAIL}.`;
  }

  const nascimento = valores.dataNascimento.trim();
  const ehDia = /^\d{4}-\d{2}-\d{2}$/.test(nascimento);
  if (nascimento && !(ehDia && nascimento >= '1900-01-01' && nascimento <= hoje)) {
    erros.dataNascimento = 'Confira a data de nascimento.';
  }

  if (valores.endereco.trim().length > 300) erros.endereco = 'Use até 300 caracteres.';
  return erros;
}
