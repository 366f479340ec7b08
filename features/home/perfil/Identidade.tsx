/*
 * Top of the profile: photo, short name, church level, tie to the church and sign-in e-mail. The
 * name comes from the record when it has one and from the account's profile otherwise, so
 * something can be shown before the record arrives. The lines for level, tie and e-mail are left
 * out when they have nothing to say.
 */
import { StyleSheet, Text, View } from 'react-native';
import { NIVEL_ECLESIASTICO_LABEL, type User, VINCULO_DA_CONTA_LABEL } from '@/core/domain/user';
import { fundoDeMatiz, textoSobreMatiz } from '@/design/colors';
import { nomeCurto } from '@/design/kit/nomes';
import { Pilula } from '@/design/kit/Pilula';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { FotoDoPerfil } from '@/features/home/perfil/FotoDoPerfil';
import { type MeuCadastro, nomeDePessoa } from '@/features/home/perfil/meu-cadastro';

type IdentidadeProps = { profile: User; cadastro: MeuCadastro | undefined };

/** Whom the church sees. */
export function Identidade({ profile, cadastro }: IdentidadeProps) {
  const cores = useCores();
  const textos = useTextos();
  const { email, nivelEclesiastico, vinculo } = profile;
  // `||` and not `??`, so an empty name falls through as well. If both are empty, the photo gets
  // the e-mail for its initials and the heading reads 'Seu nome'.
  const nome = nomeDePessoa(cadastro?.nome) || nomeDePessoa(profile.nome);
  // The tie is hidden in one case besides being absent: 'membro' together with a level, where the
  // pill already says enough. 'membro' without a level is shown, and any other tie is shown with
  // or without one.
  return (
    <View style={estilos.coluna}>
      <FotoDoPerfil nome={nome || email} cadastro={cadastro} />
      <Text role="heading" numberOfLines={2} style={[textos.titulo, estilos.centro]}>
        {nomeCurto(nome) || 'Seu nome'}
      </Text>
      {nivelEclesiastico ? (
        <Pilula
          cores={{
            fundo: fundoDeMatiz(cores.primaria, 0.14),
            texto: textoSobreMatiz(cores.primaria, 0.8, cores),
          }}
          texto={NIVEL_ECLESIASTICO_LABEL[nivelEclesiastico]}
          style={estilos.nivel}
        />
      ) : null}
      {vinculo && (vinculo !== 'membro' || !nivelEclesiastico) ? (
        <Text style={[textos.textoSecundario, estilos.centro]}>
          {VINCULO_DA_CONTA_LABEL[vinculo]}
        </Text>
      ) : null}
      {email ? (
        <Text
          numberOfLines={1}
          adjustsFontSizeToFit
          minimumFontScale={0.7}
          style={[textos.textoSecundario, estilos.centro]}
        >
          {`Entra com ${email}`}
        </Text>
      ) : null}
    </View>
  );
}

/**
 * Independent of the colour scheme, so one set serves all; the colours come from `textos` and
 * `cores` at render.
 */
const estilos = StyleSheet.create({
  coluna: { alignItems: 'center', gap: 6, paddingVertical: 8 },
  centro: { maxWidth: '100%', textAlign: 'center' },
  nivel: { alignSelf: 'center' },
});
