import { router } from 'expo-router';
import { useContext, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { collator } from '@/core/domain/collator';
import type { User } from '@/core/domain/user';
import { rotaDoMinisterio } from '@/core/rotas';
import { AtalhoDaDisponibilidade } from '@/design/cards/AtalhoDaDisponibilidade';
import { LogOut } from '@/design/icons';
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
import { PilulaDoMinisterio } from '@/features/home/perfil/PilulaDoMinisterio';
import { PrivacidadeEConta } from '@/features/home/perfil/PrivacidadeEConta';
import { useMeuCadastro } from '@/features/home/perfil/use-meu-cadastro';
import { recordMinistryOrigin } from '@/features/ministry-shell/cabecalho/origin';
import { useMemberMinistries } from '@/features/ministry-shell/lista/ministry-list';
import { MemberResourcesContext, useNativeHome } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';

function abrirMinisterio(slug: string) {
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
  const baseUrl = useContext(MemberResourcesContext)?.api.baseUrl ?? '';
  const home = useNativeHome();
  const { items, servico, showAvailabilityShortcut } = useMemberMinistries().selection;
  const meus = useMeuCadastro();
  const { cadastro, carregando, erro, tentarDeNovo, relerSeVelho } = meus;
  const [edicao, setEdicao] = useState({ aberta: false, vez: 0 });

  const editar = () => {
    setEdicao(({ vez }) => ({ aberta: true, vez: vez + 1 }));
    relerSeVelho();
  };
  const mudarEdicao = (aberta: boolean) => setEdicao((agora) => ({ ...agora, aberta }));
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
        carregando={carregando}
        erro={erro}
        tentarDeNovo={tentarDeNovo}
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
      {cadastro && (
        <FolhaMeusDados
          key={edicao.vez}
          aberta={edicao.aberta}
          aoMudar={mudarEdicao}
          cadastro={cadastro}
          salvar={meus.salvar}
          procurar={meus.procurar}
          aoSalvar={() => mudarEdicao(false)}
        />
      )}
    </Screen>
  );
}

const estilos = StyleSheet.create({
  pilulas: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
