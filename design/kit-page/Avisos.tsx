/*
 * Shows the kit's feedback pieces in their states: notices, questions before deleting, a failed
 * read and a wait. Fixed samples take a handler that does nothing. The two live ones hold what
 * they change in useState, so a remount starts them over. The switch goes through useAcao, which
 * gets the change, its message and the way back from one function; the folder is just a flag.
 */
import { useState } from 'react';
import { VOLTOU } from '@/core/data/mudanca';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Chave } from '@/design/form/Chave';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { TEXTO_LONGO } from '@/design/kit-page/textos';

const MARGEM = { padding: 16, gap: 12 };
const nada = () => {};

/** What the app says while it works, and afterwards. */
export function Avisos() {
  return (
    <>
      <Peca
        nome="CaixaDeAviso"
        quando="Diz no que deu o que se acabou de tocar, ao lado dele, e oferece “Desfazer”. Com useAcao, que grava, lê de novo e só então avisa. Numa página longa, AvisoFlutuante."
      >
        <ComDesfazer />
        <CaixaDeAviso aviso={{ tipo: 'erro', texto: 'Falha de conexão. Tente de novo.' }} />
        <CaixaDeAviso
          aviso={{ tipo: 'ok', texto: TEXTO_LONGO, botao: { rotulo: 'Desfazer', fazer: nada } }}
        />
      </Peca>
      <Peca
        nome="ConfirmarNaLinha"
        quando="Pergunta antes de apagar, na linha que vai sumir. No fim de uma folha, ApagarComPergunta, que é o botão e a pergunta."
      >
        <Apagar />
        <Amostra estado="Apagando">
          <ConfirmarNaLinha
            pergunta="Tirar Ana Souza da equipe de domingo?"
            confirmar="Tirar"
            ocupado
            aoConfirmar={nada}
            aoCancelar={nada}
          />
        </Amostra>
      </Peca>
      <Peca
        nome="ErroDeLeitura"
        quando="No lugar do que não chegou. Lida mostra Carregando e, se falhar, isto."
      >
        <ErroDeLeitura aoTentar={nada} />
        <Carregando />
      </Peca>
    </>
  );
}

function ComDesfazer() {
  const [ligada, setLigada] = useState(true);
  const { ocupado, aviso, executar, desfazer } = useAcao(null, 'Não foi possível salvar.');
  // The value is set, not toggled, and the text and the way back are both made from liga.
  // Switching off from true, ligada becomes false, the notice reads “Conversa desligada.”, and
  // undoing sets true again.
  const mudar = (liga: boolean) =>
    executar(async () => {
      setLigada(liga);
      const voltar = async () => {
        setLigada(!liga);
        return VOLTOU;
      };
      // One function serves for both, as there is nothing to look up beyond the local state. Since
      // it sets a fixed value, running it twice ends in the same place.
      const volta = { gravar: voltar, procurar: voltar };
      return { texto: `Conversa ${liga ? 'ligada' : 'desligada'}.`, volta };
    });
  return (
    <Cartao style={MARGEM}>
      <Chave rotulo="Conversa" valor={ligada} aoMudar={mudar} desabilitado={ocupado} />
      <CaixaDeAviso acao={{ aviso, ocupado, desfazer }} />
    </Cartao>
  );
}

/**
 * ocupado stays false because this deletion is a state change that ends at once. The button that
 * takes its place brings the question back, so the sample can be tried again.
 */
function Apagar() {
  const [apagada, setApagada] = useState(false);
  return apagada ? (
    <BotaoLargo secundaria onPress={() => setApagada(false)}>
      Trazer de volta
    </BotaoLargo>
  ) : (
    <ApagarComPergunta
      rotulo="Apagar pasta"
      pergunta="Apagar a pasta Ceia? As músicas continuam no repertório."
      ocupado={false}
      aoApagar={() => setApagada(true)}
    />
  );
}
