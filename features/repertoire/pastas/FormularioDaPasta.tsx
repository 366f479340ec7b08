/*
 * Takes a folder's name and description and hands them to the caller once the name check passes.
 * `useCampos` keeps the typed values, starting from the given folder or from empty text. The
 * caller's action supplies the busy flag that disables the form.
 */
import type { ReactNode } from 'react';
import type { Pasta } from '@/core/data/repertoire';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';

export type DadosDaPasta = Record<'nome' | 'descricao', string>;

type FormularioDaPastaProps = {
  /** Filled in with what the folder has; empty for a new one. */
  pasta?: Pasta;
  rotulo: string;
  acao: Acao;
  /**
   * Its result is returned to `Formulario`, so a promise from the caller is passed on and not
   * dropped.
   */
  aoSalvar: (dados: DadosDaPasta) => unknown;
  /** Below the button. */
  depois?: ReactNode;
};

/** A folder's name and description. */
export function FormularioDaPasta({ pasta, aoSalvar, ...pe }: FormularioDaPastaProps) {
  const { valores, deTexto, conferir } = useCampos<DadosDaPasta>(
    { nome: pasta?.nome ?? '', descricao: pasta?.descricao ?? '' },
    pe.acao.largar,
  );
  // A name of three spaces trims to nothing and gets the message. The trimming serves this check
  // alone: `valores` is what goes on to `aoSalvar`.
  return (
    <Formulario
      {...pe}
      // It may be the folder's deletion.
      disabled={pe.acao.ocupado}
      aoSalvar={() =>
        conferir({ nome: valores.nome.trim() ? undefined : 'Dê um nome à pasta.' }) &&
        aoSalvar(valores)
      }
    >
      <CampoDeTexto
        rotulo="Nome"
        placeholder="Santa Ceia"
        {...deTexto('nome')}
        maxLength={80}
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Descrição (opcional)"
        {...deTexto('descricao')}
        multiline
        autoCapitalize="sentences"
      />
    </Formulario>
  );
}
