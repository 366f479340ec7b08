import { type ReactNode, useState } from 'react';
import type { Pasta } from '@/core/data/repertoire';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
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
  aoSalvar,
  children,
}: FormularioDaPastaProps) {
  const [aoAbrir] = useState(() => dadosDaPasta(pasta ?? {}));
  const [nome, setNome] = useState(aoAbrir.nome);
  const [descricao, setDescricao] = useState(aoAbrir.descricao ?? '');
  const [semNome, setSemNome] = useState(false);
  const salvar = () => {
    const dados = { nome: nome.trim(), descricao: descricao.trim() || null };
    if (dados.nome) aoSalvar(dados, aoAbrir);
    else setSemNome(true);
  };
  return (
    <>
      <CampoDeTexto
        rotulo="Nome"
        placeholder="Santa Ceia"
        value={nome}
        onChangeText={(novo) => {
          setNome(novo);
          setSemNome(false);
        }}
        maxLength={80}
        autoCapitalize="sentences"
        erro={semNome ? 'Dê um nome à pasta.' : undefined}
      />
      <CampoDeTexto
        rotulo="Descrição (opcional)"
        value={descricao}
        onChangeText={setDescricao}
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
