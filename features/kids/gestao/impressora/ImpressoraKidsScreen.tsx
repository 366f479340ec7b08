import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { type Escrita, escritaDeMudanca } from '@/core/data/escrita';
import { CartaoDoQr } from '@/design/cards/CartaoDoQr';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { comVolta } from '@/design/feedback/com-volta';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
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
import { lerImpressora, ligarImpressora } from '@/features/kids/gestao/dados';
import { semEtiqueta } from '@/features/kids/gestao/impressora/textos';
import { LidoAgora } from '@/features/kids/gestao/LidoAgora';
import { useImpressora, useQrCodeDaEntrada } from '@/features/kids/gestao/leituras';
import type { ImpressoraKids } from '@/features/kids/gestao/registros';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { compartilhar } from '@/platform/share';
import type { MemberResources } from '@/session/member-watcher';

/** The labels that the children wear, and the code at the door with which their parents begin. */
export function ImpressoraKidsScreen({ ministerioId }: { ministerioId: string }) {
  const reler = useReler(ministerioId);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Check-in e impressora"
      descricao="As etiquetas do check-in e o QR code da entrada."
      exige="kids"
      aoAtualizar={reler}
    >
      {(gestao) => (
        <>
          <Impressao gestao={gestao} reler={reler} />
          <QrDaEntrada ministerioId={ministerioId} />
        </>
      )}
    </TelaDaGestao>
  );
}

const chaveDaImpressao = ({ api }: MemberResources, ativa: boolean): Escrita<ImpressoraKids> =>
  escritaDeMudanca(
    () => ligarImpressora(api, ativa),
    async () => {
      const agora = await lerImpressora(api);
      return agora.ativa === ativa && agora;
    },
  );

function Impressao({ gestao, reler }: { gestao: Gestao; reler: () => Promise<void> }) {
  const { resources, ministerio } = gestao;
  const impressora = useImpressora(ministerio.id);
  const acao = useAcao(reler, 'Não foi possível alterar a impressão. Verifique a conexão.');
  const ligar = (ativa: boolean) =>
    escrever(acao, chaveDaImpressao(resources, ativa), () =>
      comVolta(
        ativa ? 'Impressão ligada.' : 'Impressão desligada.',
        chaveDaImpressao(resources, !ativa),
      ),
    );
  return (
    <>
      <CaixaDeAviso acao={acao} />
      <LidoAgora
        leitura={impressora}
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
      </LidoAgora>
    </>
  );
}

type EstadoProps = {
  estado: ImpressoraKids;
  ocupado: boolean;
  atualizando: boolean;
  aoLigar: (ativa: boolean) => void;
  aoAtualizar: () => void;
};

function Estado({ estado, ocupado, atualizando, aoLigar, aoAtualizar }: EstadoProps) {
  const estilos = useEstilosDaGestao();
  const { texto, destrutivo } = useCores();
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
  const [erro, setErro] = useState('');
  const enviar = (url: string) => {
    setErro('');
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
      <LidoAgora
        leitura={qr}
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
      </LidoAgora>
    </>
  );
}

const tela = StyleSheet.create({
  chave: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  aoLado: { flex: 1 },
});
