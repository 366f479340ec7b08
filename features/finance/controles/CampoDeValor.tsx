import type { ComponentProps } from 'react';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';

type CampoDeValorProps = Omit<
  ComponentProps<typeof CampoDeTexto>,
  'rotulo' | 'keyboardType' | 'maxLength'
> & { rotulo?: string };

/** Takes an amount as it is typed: `lerReais` reads it, and `erroDoValor` says what is wrong with it. */
export const CampoDeValor = ({
  rotulo = 'Valor (R$)',
  placeholder = '0,00',
  ...campo
}: CampoDeValorProps) => (
  <CampoDeTexto
    rotulo={rotulo}
    placeholder={placeholder}
    keyboardType="decimal-pad"
    maxLength={14}
    {...campo}
  />
);
