/*
 * Lists the management pages of one ministry as cards of links, one card to a group. The rights go
 * to `gruposDaGestao`, which alone decides on the groups and their order; the screen draws what
 * comes back and asks `rotaDaSecao` for the address when a line is pressed. A member without any
 * of these rights gets no group, just the sentence at the top.
 */
import { router } from 'expo-router';
import { Text, View } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronRight } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { useCores } from '@/design/theme';
import { CartaoDaLideranca } from '@/features/ministry-home/CartaoDaLideranca';
import { gruposDaGestao, rotaDaSecao } from '@/features/ministry-home/secoes';
import { eOKids, podeGerenciarKids } from '@/features/ministry-shell/access';
import type { MinistryTabEntry, MinistryTabScreenProps } from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { useSession } from '@/session/session-provider';

/** The way to everything that the member may manage in this ministry. */
function MinistryGestaoScreen({
  ministry,
  permissions: { podeEscrever, financeiro },
}: MinistryTabScreenProps) {
  const { session } = useSession();
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  // `eOKids` asks about the ministry, `podeGerenciarKids` about the person, and both must hold.
  // The session's kind is tested before its profile is read, since the profile is taken from an
  // approved session.
  const grupos = gruposDaGestao(ministry, {
    escrever: podeEscrever,
    financeiro,
    kids: eOKids(ministry) && session.kind === 'approved' && podeGerenciarKids(session.profile),
  });

  // `lugar` starts again at 0 in each group, so every card has a first line of its own. The
  // section ids serve as keys within one card.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        O que você faz no painel, aqui no app. Só quem cuida do ministério vê esta aba.
      </Text>
      {ministry.servico && podeEscrever ? <CartaoDaLideranca ministry={ministry} /> : null}
      {grupos.map(({ id, rotulo, secoes }) => (
        <View key={id} style={{ gap: 8, marginTop: 6 }}>
          <Rotulo role="heading">{rotulo}</Rotulo>
          <Cartao>
            {secoes.map((secao, lugar) => (
              <Linha
                key={secao.id}
                primeira={lugar === 0}
                titulo={secao.rotulo}
                subtitulo={secao.descricao}
                fim={<ChevronRight size={18} color={textoSecundario} />}
                accessibilityLabel={`${secao.rotulo}. ${secao.descricao}`}
                onPress={() => router.navigate(rotaDaSecao(secao, ministry.id))}
              />
            ))}
          </Cartao>
        </View>
      ))}
    </>
  );
}

/**
 * With no `primeiraLeitura` here, the shell prefetches nothing for this tab.
 */
export const ministryTab: MinistryTabEntry = {
  id: 'gestao',
  label: MINISTRY_TAB_LABELS.gestao,
  ready: true,
  Screen: MinistryGestaoScreen,
};
