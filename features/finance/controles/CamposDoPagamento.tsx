/*
 * Draws the payment fields that forms share, in a fixed order: date, form of payment, the caller's
 * own fields, receipt. Values and receipt state stay with the caller; `em` binds a field by its
 * name.
 */
import type { ReactNode } from 'react';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import type { Campos } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { CampoDeComprovante } from '@/features/finance/controles/CampoDeComprovante';
import type { useComprovante } from '@/features/finance/controles/comprovante';
import { OPCOES_DE_FORMA } from '@/features/finance/controles/opcoes';
import type { FormaDePagamento } from '@/features/finance/registros';

/**
 * `V` may hold more fields than these, but must have `data` and `forma`, as both names are bound
 * here.
 */
type CamposDoPagamentoProps<V> = {
  campos: Campos<V>;
  /**
   * Comes from the caller's `useComprovante`, so the form that submits can read the path.
   */
  comprovante: ReturnType<typeof useComprovante>;
  /** Before the receipt. */
  children?: ReactNode;
};

/** When and how money was paid, and its receipt: the same in each form that books some. */
export const CamposDoPagamento = <V extends { data: string; forma: FormaDePagamento }>({
  campos: { em },
  comprovante,
  children,
}: CamposDoPagamentoProps<V>) => (
  <>
    <CampoDeDataOuHora rotulo="Data do pagamento" modo="date" {...em('data')} />
    <Opcoes botoes rotulo="Forma de pagamento" opcoes={OPCOES_DE_FORMA} {...em('forma')} />
    {children}
    <CampoDeComprovante comprovante={comprovante} />
  </>
);
