import { LinearGradient } from 'expo-linear-gradient';
import type { RefObject } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { ApiClient } from '@/core/api/client';
import type { DataCache } from '@/core/data/data-cache';
import type { MemberScope } from '@/core/data/member-keys';
import type { User } from '@/core/domain/user';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Rotulo } from '@/design/kit/Rotulo';
import { theme } from '@/design/theme';
import type { Estudo } from '@/features/community/estudo';
import { memberPerson } from '@/features/community/estudos/dados';
import { LicoesDoEstudo, LicoesSemProgresso } from '@/features/community/estudos/LicoesDoEstudo';
import { MateriaisDoEstudo } from '@/features/community/estudos/MateriaisDoEstudo';
import { StudyCover } from '@/features/community/estudos/StudyCover';

type StudyDetailsProps = {
  /** Where the study begins. */
  lugar: RefObject<View | null>;
  estudo: Estudo;
  /** The one that the group studies now. */
  current: boolean;
  user: User;
  api: ApiClient;
  cache: DataCache;
  scope: MemberScope;
};

export function StudyDetails({
  lugar,
  estudo,
  current,
  user,
  api,
  cache,
  scope,
}: StudyDetailsProps) {
  const textos = useEstilosDaGestao();
  const pessoaId = memberPerson(scope, user);
  const { devocional, materiais } = estudo;
  const capa = (
    <View ref={lugar} style={estilos.capa}>
      <StudyCover capa={estudo.capa} baseUrl={api.baseUrl} />
      <LinearGradient colors={SOMBRA} style={StyleSheet.absoluteFill} />
      {current ? <Rotulo style={estilos.sobreACapa}>Estudo atual</Rotulo> : null}
      <Text role="heading" style={[estilos.titulo, estilos.sobreACapa]}>
        {estudo.titulo}
      </Text>
    </View>
  );
  return (
    <>
      {pessoaId && estudo.licoes.length > 0 ? (
        <LicoesDoEstudo
          capa={capa}
          estudo={estudo}
          pessoaId={pessoaId}
          api={api}
          cache={cache}
          scope={scope}
        />
      ) : (
        <LicoesSemProgresso capa={capa} estudo={estudo} />
      )}
      {devocional ? (
        <Cartao>
          <BlocoDeCartao style={estilos.devocional}>
            <Rotulo>Devocional da semana</Rotulo>
            <Text role="heading" style={textos.forte}>
              {devocional.titulo}
            </Text>
            <Text style={textos.texto}>{devocional.texto}</Text>
            <Text style={textos.textoSecundario}>{devocional.versiculo}</Text>
          </BlocoDeCartao>
        </Cartao>
      ) : null}
      <MateriaisDoEstudo materiais={materiais} baseUrl={api.baseUrl} />
    </>
  );
}

const SOMBRA = ['rgba(0, 0, 0, 0)', 'rgba(0, 0, 0, 0.6)'] as const;

const estilos = StyleSheet.create({
  capa: { minHeight: 96, justifyContent: 'flex-end', gap: 4, padding: 16, paddingTop: 32 },
  // Covers may be as bright as the letters.
  sobreACapa: {
    color: '#ffffff',
    textShadowColor: 'rgba(0, 0, 0, 0.85)',
    textShadowRadius: 4,
    textShadowOffset: { width: 0, height: 0 },
  },
  titulo: { fontFamily: theme.fonts.displaySemiBold, fontSize: 20, lineHeight: 26 },
  devocional: { gap: 8 },
});
