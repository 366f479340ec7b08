/*
 * Holds the text of a folder's form and hands it to the caller, trimmed, once there is a name.
 * Saving itself, and saying through `ocupado` that it is under way, is up to the caller.
 */
import { type ReactNode, useState } from 'react';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';

export type DadosDaPasta = { nome: string; descricao: string | null };

type FormularioDaPastaProps = {
  /** Filled in with what the folder has; empty for a new one. */
  pasta?: { nome: string; descricao?: string };
  rotulo: string;
  ocupado: boolean;
  aoSalvar: (dados: DadosDaPasta) => void;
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
  // `pasta` is read on the first render only; a different folder passed later leaves the typed
  // text as it is, unless the form is mounted anew.
  const [nome, setNome] = useState(pasta?.nome ?? '');
  const [descricao, setDescricao] = useState(pasta?.descricao ?? '');
  const [semNome, setSemNome] = useState(false);
  const salvar = () => {
    // A name of spaces becomes '' and is refused below; a description of spaces becomes null, so
    // '' is not handed on.
    const dados = { nome: nome.trim(), descricao: descricao.trim() || null };
    if (dados.nome) aoSalvar(dados);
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
          // The error goes with the first change, and the name is judged again only on the next
          // press.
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
