/*
 * Shows the member's ministries as a scrolling list, with what surrounds it: a failed read, the
 * wait for the first one, and the message for someone who has no ministry. The state comes from
 * `useMemberMinistries`, and the blocks are chosen independently, so an error card can stand above
 * a list that was read earlier. Pressing a card records where the member came from and then
 * navigates. Unread counts are handed in by the caller and matched to the cards by ministry id.
 */
import { router } from 'expo-router';
import { useContext } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { NaoLidas } from '@/core/data/conversa/conversations';
import { rotaDoMinisterio } from '@/core/rotas';
import { AtalhoDaDisponibilidade } from '@/design/cards/AtalhoDaDisponibilidade';
import { misturarCores } from '@/design/colors';
import { Church } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Rotulo } from '@/design/kit/Rotulo';
import { TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { Vazio } from '@/design/kit/Vazio';
import { usePuxarParaAtualizar } from '@/design/puxar-para-atualizar';
import { Card, Copy, Screen, Title } from '@/design/screen';
import { raios, useCores } from '@/design/theme';
import { recordMinistryOrigin } from '@/features/ministry-shell/cabecalho/origin';
import { MinistryListCard } from '@/features/ministry-shell/lista/MinistryListCard';
import { useMemberMinistries } from '@/features/ministry-shell/lista/ministry-list';
import type { MinistryListItem } from '@/features/ministry-shell/lista/ministry-list-item';
import { MemberResourcesContext } from '@/session/member-resources';

/**
 * The origin is recorded before navigating, so that it is already there when the ministry's screen
 * is drawn. The `slug` can also be an id, where the slug alone would not lead to this ministry;
 * both the origin and the route use the same value.
 */
function abrir({ slug }: MinistryListItem) {
  recordMinistryOrigin('ministerios', slug);
  router.navigate(rotaDoMinisterio(slug));
}

/** The ministries in which the member takes part. `naoLidas`: messages, by the ministry's id. */
export function MinistryListScreen({ naoLidas }: { naoLidas?: NaoLidas['porMinisterio'] }) {
  // The theme's colours go inline, while sizes and spacing stay in the static styles below.
  const cores = useCores();
  // Outside the provider, or while it holds nothing, the cards still get a text and not undefined.
  const baseUrl = useContext(MemberResourcesContext)?.api.baseUrl ?? '';
  // `loading` and `error` exclude each other. After a failed first read `ready` is false too, so
  // the member sees the error and not the claim that they take part in nothing. After a failed
  // refresh `ready` stays true and the old cards remain under the error.
  const { selection, ready, loading, error, retry } = useMemberMinistries();
  // No search text is given to the hook, so `items` is the whole list and an empty one really
  // means no ministry.
  const { items, showAvailabilityShortcut } = selection;
  // The pull gesture and the button in the error card start the same read.
  const refreshControl = usePuxarParaAtualizar(retry);

  return (
    <Screen refreshControl={refreshControl}>
      <View style={estilos.titulo}>
        <Rotulo>Onde você participa</Rotulo>
        <Title>Seus ministérios</Title>
      </View>
      {error ? (
        <Card>
          <View accessible role="alert" aria-live="assertive">
            <Copy style={{ color: misturarCores(cores.alerta, 0.85, cores.texto) }}>{error}</Copy>
          </View>
          <BotaoLargo secundaria onPress={retry}>
            Tentar novamente
          </BotaoLargo>
        </Card>
      ) : null}
      {loading ? (
        <View
          accessible
          role="status"
          aria-label="Carregando ministérios"
          aria-live="polite"
          style={[estilos.carregando, { backgroundColor: cores.superficie2 }]}
        >
          <ActivityIndicator color={cores.primaria} />
        </View>
      ) : null}
      {ready && items.length === 0 ? (
        <Vazio
          icone={<Church size={26} color={cores.textoSecundario} />}
          titulo="Você ainda não participa de nenhum ministério"
        >
          Fale com a liderança do ministério em que quer participar. Quem adiciona você à equipe é o
          líder.
        </Vazio>
      ) : null}
      {items.map((item) => (
        <MinistryListCard
          key={item.id}
          item={item}
          baseUrl={baseUrl}
          onPress={abrir}
          naoLidas={naoLidas?.[item.id]}
        />
      ))}
      {showAvailabilityShortcut ? (
        <>
          <TituloDeSecao titulo="Para quem serve" />
          <AtalhoDaDisponibilidade />
        </>
      ) : null}
      {items.length > 0 ? (
        <Copy style={[estilos.fecho, { color: cores.textoSecundario }]}>
          Quer participar de outro ministério? Fale com a liderança dele. Quem adiciona você à
          equipe é o líder.
        </Copy>
      ) : null}
    </Screen>
  );
}

/**
 * The waiting box has a fixed height, so it does not shrink to the size of the spinner inside it.
 */
const estilos = StyleSheet.create({
  titulo: { gap: 4 },
  carregando: {
    height: 76,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: raios.cartaoApp,
  },
  fecho: { fontSize: 13.5, lineHeight: 20 },
});
