import { useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { ApiClient } from '@/core/api/client';
import { corComOpacidade, textoSobreCor } from '@/design/colors';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { textos } from '@/design/textos';
import { porEsquema, raios, useEsquemaDeCor } from '@/design/theme';
import {
  deleteMyAccount,
  ACCOUNT_DELETION_INFO as INFO,
} from '@/session/account-deletion/account-deletion';

type AccountDeletionSheetProps = {
  aberta: boolean;
  aoMudar: (aberta: boolean) => void;
  /** The client of whoever is signed in. */
  api: Pick<ApiClient, 'post'> | null;
  /** The account is gone; the message says what became of its data. */
  aoExcluir: (mensagem: string) => void;
  etapaInicial?: 'info' | 'confirm';
};

/** "Excluir minha conta" appears where "Continuar" was; a double tap must not reach it. */
const PAUSA_ANTES_DE_EXCLUIR_MS = 500;

/** Says what a deletion takes and what it leaves, asks once more, and deletes. */
export function AccountDeletionSheet({
  aberta,
  aoMudar,
  api,
  aoExcluir,
  etapaInicial = 'info',
}: AccountDeletionSheetProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const [etapa, setEtapa] = useState(etapaInicial);
  const [excluindo, setExcluindo] = useState(false);
  const [erro, setErro] = useState<string>();
  const [podeExcluir, setPodeExcluir] = useState(false);
  // A second tap may come before the button is drawn as disabled.
  const emAndamento = useRef(false);

  useEffect(() => {
    if (etapa !== 'confirm') return;
    const pausa = setTimeout(() => setPodeExcluir(true), PAUSA_ANTES_DE_EXCLUIR_MS);
    return () => {
      clearTimeout(pausa);
      setPodeExcluir(false);
    };
  }, [etapa]);

  function mudar(abrir: boolean) {
    if (!abrir) {
      if (emAndamento.current) return;
      setEtapa('info');
      setErro(undefined);
    }
    aoMudar(abrir);
  }

  async function excluir() {
    if (emAndamento.current) return;
    if (!api) {
      setErro('Sua sessão está indisponível. Entre novamente para excluir a conta.');
      return;
    }
    emAndamento.current = true;
    setErro(undefined);
    setExcluindo(true);
    const { kind, message } = await deleteMyAccount(api);
    emAndamento.current = false;
    setExcluindo(false);
    if (kind === 'error') {
      setErro(message);
      return;
    }
    setEtapa('info');
    aoExcluir(message);
  }

  const aviso = (
    <View style={estilos.aviso}>
      <Text style={estilos.textoDoAviso}>{INFO.aviso}</Text>
    </View>
  );
  const confirmando = etapa === 'confirm';
  return (
    <Folha
      testID="profile-delete-sheet"
      aberta={aberta}
      aoMudar={mudar}
      titulo={INFO.titulo}
      subtitulo={INFO.subtitulo}
      rodape={
        <View style={estilos.botoes}>
          {confirmando && (
            <TextoDeErro texto={erro} testID="profile-delete-error" style={estilos.erro} />
          )}
          <BotaoLargo
            key={etapa}
            testID={confirmando ? 'profile-delete-confirm' : 'profile-delete-continue'}
            accessibilityLabel={confirmando ? INFO.botaoExcluir : INFO.botaoContinuar}
            disabled={confirmando && !podeExcluir}
            ocupado={excluindo}
            style={estilos.destrutivo}
            estiloDoTexto={estilos.textoDoDestrutivo}
            onPress={confirmando ? excluir : () => setEtapa('confirm')}
          >
            {excluindo ? INFO.excluindo : confirmando ? INFO.botaoExcluir : INFO.botaoContinuar}
          </BotaoLargo>
          <BotaoLargo
            secundaria
            testID={confirmando ? 'profile-delete-cancel' : 'profile-delete-close-button'}
            disabled={excluindo}
            onPress={() => mudar(false)}
          >
            {confirmando ? INFO.botaoCancelar : INFO.botaoFechar}
          </BotaoLargo>
        </View>
      }
    >
      {confirmando ? (
        <View style={estilos.textos}>
          <Text role="heading" style={estilos.pergunta}>
            {INFO.confirmacaoTitulo}
          </Text>
          <Text style={estilos.texto}>{INFO.confirmacaoTexto}</Text>
          {aviso}
        </View>
      ) : (
        <View style={estilos.textos}>
          <Text style={estilos.texto}>{INFO.resumo}</Text>
          <Text style={estilos.texto}>{INFO.preservacao}</Text>
          {aviso}
        </View>
      )}
    </Folha>
  );
}

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    textos: { gap: 12 },
    texto: textos[esquema].texto,
    pergunta: textos[esquema].subtituloFolha,
    aviso: {
      paddingVertical: 12,
      paddingHorizontal: 14,
      borderWidth: 1,
      borderColor: corComOpacidade(cores.destrutivo, 0.45),
      borderRadius: raios.cartao,
      backgroundColor: corComOpacidade(cores.destrutivo, 0.07),
    },
    textoDoAviso: textos[esquema].textoDoAviso,
    botoes: { gap: 10 },
    erro: { fontSize: 14, lineHeight: 20 },
    destrutivo: { backgroundColor: cores.destrutivo },
    textoDoDestrutivo: { color: textoSobreCor(cores.destrutivo) },
  }),
);
