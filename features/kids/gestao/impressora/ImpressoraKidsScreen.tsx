/*
 * Shows a ministry's label printer with its on/off switch, and below it the QR code of the
 * entrance with a button that shares its link. `TelaDaGestao` hands over the `gestao` from which
 * the printer half takes its session resources and ministry; the QR half needs only the ministry's
 * id. Each half does its own reading and lets `Lida` stand for loading and failure, so one can
 * fail while the other works. A flip of the switch travels up from `Estado` to `Impressao`, which
 * writes it, and the new position comes back down through the reading.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { readOnceMore } from '@/core/data/data-cache';
import { type Coisa, mudanca, novaEdicao } from '@/core/data/mudanca';
import { minhaOuDeles } from '@/core/domain/juntar-mudancas';
import { CartaoDoQr } from '@/design/cards/CartaoDoQr';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { Chave } from '@/design/form/Chave';
import { Printer } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useCores } from '@/design/theme';
import { Destaque } from '@/features/kids/gestao/Destaque';
import { gestaoKidsKeys, lerImpressora, ligarImpressora } from '@/features/kids/gestao/dados';
import { semEtiqueta } from '@/features/kids/gestao/impressora/textos';
import { useImpressora, useQrCodeDaEntrada } from '@/features/kids/gestao/leituras';
import type { ImpressoraKids } from '@/features/kids/gestao/registros';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { compartilhar } from '@/platform/share';
import type { MemberResources } from '@/session/member-watcher';
import { useNaFrenteDesde } from '@/session/use-ao-aparecer';

/** The labels that the children wear, and the code at the door with which their parents begin. */
export const ImpressoraKidsScreen = ({ ministerioId }: { ministerioId: string }) => (
  <TelaDaGestao
    ministerioId={ministerioId}
    titulo="Check-in e impressora"
    descricao="As etiquetas do check-in e o QR code da entrada."
    exige="kids"
    aoAtualizar={useReler(ministerioId)}
  >
    {(gestao) => (
      <>
        <Impressao gestao={gestao} />
        <QrDaEntrada ministerioId={ministerioId} />
      </>
    )}
  </TelaDaGestao>
);

/**
 * The switch as something that can be edited: how to read it, write it and join two versions of
 * it. Neither call takes a ministry's id; that appears only in the cache key used below.
 */
const impressaoDe = ({ api }: MemberResources): Coisa<boolean> => ({
  // Cuts the reply down to the bare boolean, so the queue and the other counts, which move by
  // themselves, are no part of the edit.
  ler: async () => (await lerImpressora(api)).ativa,
  // One call serves both directions: `true` turns printing on, `false` turns it off.
  gravar: (ativa) => ligarImpressora(api, ativa),
  juntar: minhaOuDeles,
});

/**
 * Holds the reading and the writing, while `Estado` only draws. No copy of the switch is kept
 * here, so what is shown is what was last read.
 */
function Impressao({ gestao: { resources, ministerio } }: { gestao: Gestao }) {
  const { cache, scope } = resources;
  const impressora = useImpressora(ministerio.id);
  // The reread must use the same scope and ministry as the reading above, or the card would go on
  // showing the old position.
  const acao = useAcao(
    () => readOnceMore(cache, gestaoKidsKeys.impressora(scope, ministerio.id)),
    'Não foi possível alterar a impressão. Verifique a conexão.',
  );
  // `ativa` is the position wanted, not the present one. A switch has just two, so the edit starts
  // from the opposite: turning it on gives `novaEdicao(false)` with `true` as the new value, and
  // the message "Impressão ligada.".
  const ligar = (ativa: boolean) =>
    escrever(acao, mudanca(impressaoDe(resources), novaEdicao(!ativa), ativa), () =>
      ativa ? 'Impressão ligada.' : 'Impressão desligada.',
    );
  // `useNaFrenteDesde` is called within this JSX, so no early return may be put above it: React
  // needs the same hooks in the same order at every render.
  return (
    <>
      <CaixaDeAviso acao={acao} />
      <Lida
        leitura={impressora}
        antiga="esconder"
        naFrenteDesde={useNaFrenteDesde()}
        carregando="Carregando a impressora…"
        falha="Não foi possível carregar o status."
      >
        {(estado) => (
          <Estado
            estado={estado}
            ocupado={acao.ocupado}
            atualizando={impressora?.isFetching ?? false}
            aoLigar={ligar}
            aoAtualizar={() => impressora?.refetch()}
          />
        )}
      </Lida>
    </>
  );
}

type EstadoProps = {
  estado: ImpressoraKids;
  /**
   * A write is under way: it locks the switch, but not the refresh button.
   */
  ocupado: boolean;
  /**
   * A fetch is under way: it locks the refresh button and changes its label, but not the switch.
   */
  atualizando: boolean;
  aoLigar: (ativa: boolean) => void;
  aoAtualizar: () => void;
};

function Estado({ estado, ocupado, atualizando, aoLigar, aoAtualizar }: EstadoProps) {
  const estilos = useEstilosDaGestao();
  const { texto, destrutivo } = useCores();
  // `naoSeraoImpressos` is looked at apart from `ativa`, so the warning stays after printing is
  // turned on again, as long as the count is above 0. With 0 the number keeps its usual colour and
  // no warning appears; with 1 it turns to the destructive colour and `semEtiqueta` speaks in the
  // singular.
  const { ativa, pendentes, naoSeraoImpressos, alteradoPor } = estado;
  return (
    <Cartao style={estilos.cartao}>
      <View style={tela.chave}>
        <Printer size={22} color={texto} />
        <View style={tela.aoLado}>
          <Chave
            rotulo="Impressão de etiquetas"
            rotuloAcessivel={ativa ? 'Desligar impressão' : 'Ligar impressão'}
            ajuda={
              ativa
                ? 'As etiquetas saem conforme os check-ins acontecem.'
                : 'Nenhuma etiqueta está sendo impressa.'
            }
            valor={ativa}
            desabilitado={ocupado}
            aoMudar={aoLigar}
          />
        </View>
      </View>
      <GradeDeNumeros>
        <Numero valor={pendentes} rotulo="Na fila" />
        <Numero
          valor={naoSeraoImpressos}
          rotulo="Não serão impressas"
          cor={naoSeraoImpressos > 0 ? destrutivo : undefined}
        />
      </GradeDeNumeros>
      {naoSeraoImpressos > 0 ? <Destaque {...semEtiqueta(naoSeraoImpressos)} /> : null}
      {ativa ? null : (
        <Destaque
          tom="neutro"
          titulo="Os check-ins continuam"
          texto="Os responsáveis seguem fazendo check-in e a presença é registrada. Ao religar, só sai o que for feito dali em diante."
        />
      )}
      {alteradoPor ? (
        <Text style={estilos.textoSecundario}>{`Última mudança por ${alteradoPor}.`}</Text>
      ) : null}
      <View style={estilos.acoes}>
        <BotaoPequeno
          label={atualizando ? 'Atualizando…' : 'Atualizar'}
          disabled={atualizando}
          onPress={aoAtualizar}
        />
      </View>
    </Cartao>
  );
}

function QrDaEntrada({ ministerioId }: { ministerioId: string }) {
  const qr = useQrCodeDaEntrada(ministerioId);
  const estilos = useEstilosDaGestao();
  // Only for a failed share. A failed reading of the code is told by `Lida`, in whose place the
  // button isn't there to press.
  const [erro, setErro] = useState('');
  const enviar = (url: string) => {
    // Cleared before the attempt, so that an earlier failure doesn't stand beside a share that is
    // now going well.
    setErro('');
    // Nobody awaits this promise, so its rejection has to be caught here. Only the link is passed
    // on, not the picture.
    compartilhar(url).catch(() =>
      setErro('Não foi possível compartilhar o QR code. Tente de novo.'),
    );
  };
  return (
    <>
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        QR code da entrada
      </Rotulo>
      <Text style={estilos.textoSecundario}>
        Imprima e deixe visível na porta do Kids. O responsável escaneia com o próprio celular e cai
        direto no check-in.
      </Text>
      <Lida
        leitura={qr}
        antiga="esconder"
        carregando="Gerando o QR code…"
        falha="Não foi possível gerar o QR code."
      >
        {({ pngBase64, url }) => (
          <Cartao style={estilos.cartao}>
            <CartaoDoQr pngBase64={pngBase64} url={url} rotulo="QR code que leva a" />
            <BotaoLargo onPress={() => enviar(url)}>Compartilhar o link</BotaoLargo>
            <TextoDeErro texto={erro} />
          </Cartao>
        )}
      </Lida>
    </>
  );
}

const tela = StyleSheet.create({
  chave: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  aoLado: { flex: 1 },
});
