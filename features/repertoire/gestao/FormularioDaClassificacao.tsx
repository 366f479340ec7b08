import { type Ref, useState } from 'react';
import type { TextInput } from 'react-native';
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

type FormularioDaClassificacaoProps = {
  /** The classification to change; missing for a new one. */
  nome?: string;
  /** How many songs carry it. */
  uso: number;
  /** As they stood when the form opened: one that it has sent itself may be among them since. */
  classificacoes: readonly string[];
  acao: Acao;
  aoSalvar: (nome: string) => unknown;
  aoApagar: () => Promise<void>;
  /** For the sheet, which puts the cursor there. */
  campo: Ref<TextInput>;
};

export function FormularioDaClassificacao({
  nome,
  uso,
  classificacoes,
  acao,
  aoSalvar,
  aoApagar,
  campo,
}: FormularioDaClassificacaoProps) {
  const { valores, deTexto, lugar, conferir } = useCampos({ nome: nome ?? '' }, acao.largar);
  const [apagando, setApagando] = useState(false);
  const apagar = async () => {
    setApagando(true);
    await aoApagar();
    setApagando(false);
  };
  return (
    <Formulario
      acao={acao}
      // It may be its deletion.
      disabled={acao.ocupado}
      rotulo={nome === undefined ? 'Criar classificação' : 'Salvar'}
      aoSalvar={() =>
        conferir({ nome: erroDaClassificacao(valores.nome, classificacoes, nome) }) &&
        aoSalvar(valores.nome.trim())
      }
      depois={
        nome === undefined ? null : (
          <>
            {/* Many songs may have to be written, one after another. */}
            {apagando && acao.ocupado ? <Carregando texto="Apagando…" /> : null}
            <ApagarComPergunta
              rotulo="Apagar classificação"
              pergunta={`Apagar ${nome}?${uso > 0 ? ` Ela sai de ${contagem(uso, 'música', 'músicas')}.` : ''}`}
              ocupado={acao.ocupado}
              aoApagar={apagar}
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
