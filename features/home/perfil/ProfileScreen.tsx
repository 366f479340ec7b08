/*
 * Puts the profile together from the session, the member's own record, the ministry list and the
 * home data, each of which may arrive at its own time. The record feeds the identity, the cards
 * and the edit sheet, while the journey card lives on the home data. Most optional sections are
 * left out until there is something to put in them. The two forms that the church asks for are not
 * drawn here: a press names one to `aoResponder`, and the caller shows it.
 */
import { router } from 'expo-router';
import { useContext } from 'react';
import { StyleSheet, View } from 'react-native';
import { collator } from '@/core/domain/collator';
import type { User } from '@/core/domain/user';
import { rotaDoMinisterio } from '@/core/rotas';
import { AtalhoDaDisponibilidade } from '@/design/cards/AtalhoDaDisponibilidade';
import { LogOut } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { Copy, Screen } from '@/design/screen';
import { theme, useCores } from '@/design/theme';
import { CartaoMeusDados } from '@/features/home/perfil/CartaoMeusDados';
import { CartaoParaCompletar } from '@/features/home/perfil/CartaoParaCompletar';
import { FamiliaKids } from '@/features/home/perfil/FamiliaKids';
import { FolhaMeusDados } from '@/features/home/perfil/FolhaMeusDados';
import { FotoDeAntes } from '@/features/home/perfil/FotoDeAntes';
import { Identidade } from '@/features/home/perfil/Identidade';
import { JourneyCard } from '@/features/home/perfil/JourneyCard';
import { type MeuCadastro, meuCadastroOptions } from '@/features/home/perfil/meu-cadastro';
import { PilulaDoMinisterio } from '@/features/home/perfil/PilulaDoMinisterio';
import { PrivacidadeEConta } from '@/features/home/perfil/PrivacidadeEConta';
import { recordMinistryOrigin } from '@/features/ministry-shell/cabecalho/origin';
import { useMemberMinistries } from '@/features/ministry-shell/lista/ministry-list';
import { MemberResourcesContext, useMemberQuery, useNativeHome } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';
import { useRelerAoAparecer } from '@/session/use-reler-ao-aparecer';

function abrirMinisterio(slug: string) {
  // The origin is noted before the navigation starts, so it is already in place when the
  // ministry's screen comes up.
  recordMinistryOrigin('perfil', slug);
  router.navigate(rotaDoMinisterio(slug));
}

type ProfileScreenProps = {
  profile: User;
  aoResponder: (formulario: 'onboarding' | 'requiredData') => void;
};

export function ProfileScreen({ profile, aoResponder }: ProfileScreenProps) {
  const { onboarding, requiredData, signOut } = useSession();
  const cores = useCores();
  // These may be absent. Then the logo addresses get a fallback base, and the edit sheet isn't
  // mounted, as it needs the whole of `resources`.
  const resources = useContext(MemberResourcesContext);
  const baseUrl = resources?.api.baseUrl ?? '';
  // The journey card gets `loaded` apart from the journey itself: with data but no `jornada` it is
  // loaded and empty, without data it is not loaded yet. A missing query counts as not loaded and
  // not failed.
  const home = useNativeHome();
  // `items` become the pills. For the section "Para quem serve" either of the other two is enough:
  // with `servico` empty and the flag true, the shortcut still shows.
  const { items, servico, showAvailabilityShortcut } = useMemberMinistries().selection;
  // There may be no query at all, hence the `?.` and the comparisons with `true` below: the card
  // is then told neither that it loads nor that it failed.
  const meus = useMemberQuery(meuCadastroOptions);
  const cadastro = meus?.data;
  // The tab lives as long as the app does, and nobody tells it what the office changes.
  useRelerAoAparecer((api, scope) => [meuCadastroOptions(api, scope)]);
  // The sheet gets `edicao.com`, the record handed to `abrir`, and not `cadastro`, which a new
  // read may replace while somebody types. Its `key` is `edicao.numero`, so a new number mounts a
  // fresh sheet and drops what was typed in the last one.
  const edicao = useAbertura<MeuCadastro>();
  // Does nothing until the record is there, so the cards can be given this handler from the first
  // render.
  const editar = () => cadastro && edicao.abrir(cadastro);
  // Sorted on a copy, because `sort` works in place and `items` belongs to the shared selection:
  // Música, Kids is shown as Kids, Música, and the selection keeps its order.
  const ministerios = [...items].sort((a, b) => collator.compare(a.nome, b.nome));

  return (
    <Screen>
      <Identidade profile={profile} cadastro={cadastro} />
      {onboarding && (
        <BotaoLargo secundaria onPress={() => aoResponder('onboarding')}>
          Responder ao cadastro opcional
        </BotaoLargo>
      )}
      {requiredData && (
        <BotaoLargo secundaria onPress={() => aoResponder('requiredData')}>
          Completar ficha de membro
        </BotaoLargo>
      )}
      {cadastro && <CartaoParaCompletar cadastro={cadastro} aoEditar={editar} />}
      <CartaoMeusDados
        cadastro={cadastro}
        carregando={meus?.isPending === true}
        erro={meus?.isError === true}
        tentarDeNovo={() => void meus?.refetch()}
        aoEditar={editar}
      />
      {ministerios.length > 0 && (
        <>
          <TituloDeSecao titulo="Meus ministérios" />
          <View style={estilos.pilulas}>
            {ministerios.map((ministerio) => (
              <PilulaDoMinisterio
                key={ministerio.id}
                ministerio={ministerio}
                baseUrl={baseUrl}
                onPress={() => abrirMinisterio(ministerio.slug)}
              />
            ))}
          </View>
        </>
      )}
      <FamiliaKids />
      <JourneyCard
        journey={home?.data?.jornada}
        loaded={home?.data !== undefined}
        error={home?.isError === true}
        retry={() => void home?.refetch()}
      />
      {(servico.length > 0 || showAvailabilityShortcut) && (
        <>
          <TituloDeSecao titulo="Para quem serve" />
          <AtalhoDaDisponibilidade de="perfil" />
        </>
      )}
      <PrivacidadeEConta />
      <BotaoLargo secundaria onPress={signOut} accessibilityLabel="Sair">
        <LogOut size={18} color={cores.texto} />
        <Copy style={{ fontFamily: theme.fonts.bold, fontSize: 15.5 }}>Sair</Copy>
      </BotaoLargo>
      <FotoDeAntes cadastro={cadastro} />
      {resources && edicao.com && (
        <FolhaMeusDados
          key={edicao.numero}
          aberta={edicao.aberta}
          aoMudar={edicao.fechar}
          resources={resources}
          cadastro={edicao.com}
        />
      )}
    </Screen>
  );
}

const estilos = StyleSheet.create({
  pilulas: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
