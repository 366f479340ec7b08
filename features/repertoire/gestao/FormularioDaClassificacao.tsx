import { type Ref, useState } from 'react';
import type { TextInput } from 'react-native';
import { type Edicao, novaEdicao } from '@/core/data/mudanca';
import { contagem } from '@/core/domain/contagem';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import type { Acao } from '@/design/feedback/acao';
import { Carregando } from '@/design/feedback/Carregando';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { juntarRefs } from '@/design/juntar-refs';
import {
  erroDaClassificacao,
  MAXIMO_DA_CLASSIFICACAO,
} from '@/features/repertoire/gestao/classificacoes';
import { novaTroca, type TrocaEmCurso } from '@/features/repertoire/gestao/gravar-classificacao';

type FormularioDaClassificacaoProps = {
  /** The classification to change; missing for a new one. */
  nome?: string;
  /** How many songs carry it. */
  uso: number;
  classificacoes: readonly string[];
  acao: Acao;
  aoCriar: (nome: string, edicao: Edicao<readonly string[]>) => unknown;
  /** `novo`: null to delete it. */
  aoTrocar: (nome: string, novo: string | null, troca: TrocaEmCurso) => Promise<void>;
  /** For the sheet, which puts the cursor there. */
  campo: Ref<TextInput>;
};

export function FormularioDaClassificacao({
  nome,
  uso,
  classificacoes,
  acao,
  aoCriar,
  aoTrocar,
  campo,
}: FormularioDaClassificacaoProps) {
  const { valores, deTexto, lugar, conferir } = useCampos({ nome: nome ?? '' }, acao.largar);
  // As they stood when the form opened: one that it has sent itself may be among them since.
  const [edicao] = useState(() => novaEdicao(classificacoes));
  const [troca] = useState(novaTroca);
  const [apagando, setApagando] = useState(false);
  const salvar = () => {
    if (!conferir({ nome: erroDaClassificacao(valores.nome, edicao.antes, nome) })) return;
    const escrito = valores.nome.trim();
    if (nome === undefined) return aoCriar(escrito, edicao);
    // Its own name is no change, unless an earlier press may have given it another one.
    if (escrito !== nome || troca.tentados.length > 0) return aoTrocar(nome, escrito, troca);
  };
  const apagar = async (nome: string) => {
    setApagando(true);
    await aoTrocar(nome, null, troca);
    setApagando(false);
  };
  return (
    <Formulario
      acao={acao}
      // It may be its deletion.
      disabled={acao.ocupado}
      rotulo={nome === undefined ? 'Criar classificação' : 'Salvar'}
      aoSalvar={salvar}
      depois={
        nome === undefined ? null : (
          <>
            {/* Many songs may have to be written, one after another. */}
            {apagando && acao.ocupado ? <Carregando texto="Apagando…" /> : null}
            <ApagarComPergunta
              rotulo="Apagar classificação"
              pergunta={`Apagar ${nome}?${uso > 0 ? ` Ela sai de ${contagem(uso, 'música', 'músicas')}.` : ''}`}
              ocupado={acao.ocupado}
              aoApagar={() => apagar(nome)}
            />
          </>
        )
      }
    >
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        ref={juntarRefs(lugar('nome'), campo)}
        placeholder="Adoração"
        maxLength={MAXIMO_DA_CLASSIFICACAO}
        autoCapitalize="sentences"
      />
    </Formulario>
  );
}
