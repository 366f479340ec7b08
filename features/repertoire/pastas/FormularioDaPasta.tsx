import { type ReactNode, useState } from 'react';
import type { Pasta } from '@/core/data/repertoire';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';

export type DadosDaPasta = { nome: string; descricao: string | null };

export const dadosDaPasta = ({ nome, descricao }: Partial<Pasta>): DadosDaPasta => ({
  nome: nome ?? '',
  descricao: descricao ?? null,
});

type FormularioDaPastaProps = {
  /** Filled in with what the folder has; empty for a new one. */
  pasta?: Pasta;
  rotulo: string;
  ocupado: boolean;
  /** What is typed from here on hasn't been sent. */
  aoMudar: () => void;
  /** `aoAbrir`: what the form began with, by which one knows what was changed in it. */
  aoSalvar: (dados: DadosDaPasta, aoAbrir: DadosDaPasta) => void;
  /** Stands above the button. */
  children?: ReactNode;
};

/** A folder's name and description, with the button that saves them. */
export function FormularioDaPasta({
  pasta,
  rotulo,
  ocupado,
  aoMudar,
  aoSalvar,
  children,
}: FormularioDaPastaProps) {
  const [aoAbrir] = useState(() => dadosDaPasta(pasta ?? {}));
  const { valores, deTexto, conferir } = useCampos(
    { nome: aoAbrir.nome, descricao: aoAbrir.descricao ?? '' },
    aoMudar,
  );
  const salvar = () => {
    const dados = { nome: valores.nome.trim(), descricao: valores.descricao.trim() || null };
    if (conferir({ nome: dados.nome ? undefined : 'Dê um nome à pasta.' }))
      aoSalvar(dados, aoAbrir);
  };
  return (
    <>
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
      {children}
      <BotaoLargo disabled={ocupado} onPress={salvar}>
        {rotulo}
      </BotaoLargo>
    </>
  );
}
