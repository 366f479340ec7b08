/*
 * Lists the privacy policy, the support page and the deletion of the account as three rows of one
 * card. The first two hand an address from `resolveLegalUrls` to `abrir`, and a failure shows as a
 * text under the card. The third opens nothing outside: it sets `excluindo`, which
 * `AccountDeletion` receives as `aberta` together with the setter to change it.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { useAbrirEndereco } from '@/design/abrir-endereco';
import { ChevronRight, ExternalLink, LifeBuoy, Shield, Trash2 } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { theme, useCores } from '@/design/theme';
import { AccountDeletion } from '@/session/account-deletion/AccountDeletion';
import { ACCOUNT_DELETION_INFO } from '@/session/account-deletion/account-deletion';
import { resolveLegalUrls } from '@/session/account-deletion/legal-urls';
import { useSession } from '@/session/session-provider';

/** The profile's last section: the church's legal pages and the end of the account. */
export function PrivacidadeEConta() {
  const { api } = useSession();
  const cores = useCores();
  // `AccountDeletion` stays mounted whatever this says; the flag only tells it whether to be open,
  // and through `aoMudar` it can close itself.
  const [excluindo, setExcluindo] = useState(false);
  // One failure state serves both links, so its text names neither of them.
  const { falhou, abrir, esquecerFalha } = useAbrirEndereco();
  const enderecos = resolveLegalUrls();

  // Both links end in this same element; React allows that, since an element only describes what
  // to draw.
  const externo = <ExternalLink size={16} color={cores.textoSecundario} />;
  return (
    <View style={{ gap: 8 }}>
      <Rotulo role="heading">Privacidade e conta</Rotulo>
      <Cartao style={{ paddingHorizontal: 14 }}>
        <Linha
          primeira
          titulo="Política de Privacidade"
          inicio={<Shield size={20} color={cores.textoSecundario} />}
          fim={externo}
          onPress={() => abrir(enderecos.privacidade)}
        />
        <Linha
          titulo="Suporte"
          inicio={<LifeBuoy size={20} color={cores.textoSecundario} />}
          fim={externo}
          onPress={() => abrir(enderecos.suporte)}
        />
        <Linha
          titulo={
            <Text
              style={{ fontFamily: theme.fonts.regular, fontSize: 14, color: cores.destrutivo }}
            >
              {ACCOUNT_DELETION_INFO.titulo}
            </Text>
          }
          subtitulo="Apaga seu login e seus dados de conta"
          accessibilityLabel="Excluir conta. Apaga seu login e seus dados de conta"
          inicio={<Trash2 size={20} color={cores.destrutivo} />}
          fim={<ChevronRight size={18} color={cores.textoSecundario} />}
          onPress={() => {
            // Without this, the message of a link that failed earlier would still stand under the
            // card and could be taken for a failure of the deletion.
            esquecerFalha();
            setExcluindo(true);
          }}
        />
      </Cartao>
      {falhou && (
        <TextoDeErro
          texto="Não foi possível abrir o endereço agora."
          style={{ color: cores.alerta }}
        />
      )}
      <AccountDeletion aberta={excluindo} aoMudar={setExcluindo} api={api} />
    </View>
  );
}
