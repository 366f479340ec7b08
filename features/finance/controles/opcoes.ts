/*
 * Makes the choices for payment forms and expense categories; a value without a label shows
 * itself.
 */
import {
  CATEGORIA_LABEL,
  CATEGORIAS_DE_SAIDA,
  FORMA_LABEL,
  FORMAS,
} from '@/features/finance/regras/lancamentos';

export const OPCOES_DE_FORMA = FORMAS.map((valor) => ({
  valor,
  rotulo: FORMA_LABEL[valor] ?? valor,
}));

export const OPCOES_DE_CATEGORIA = CATEGORIAS_DE_SAIDA.map((valor) => ({
  valor,
  rotulo: CATEGORIA_LABEL[valor] ?? valor,
}));
