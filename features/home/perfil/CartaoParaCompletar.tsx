/*
 * Invites the member to complete their data, with a bar for how much is filled in. The whole card
 * is one button that leads to aoEditar. Count, bar and spoken label come from the same two
 * numbers, so they can't disagree.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { estilosDoAtalho } from '@/design/cards/atalho';
import { fundoDeMatiz, textoSobreMatiz } from '@/design/colors';
import { ChevronRight, UserPen } from '@/design/icons';
import { Barra } from '@/design/kit/Barra';
import { useTextos } from '@/design/textos';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import {
  CAMPOS_DE_CONTATO,
  camposPreenchidos,
  type MeuCadastro,
} from '@/features/home/perfil/meu-cadastro';

type CartaoParaCompletarProps = { cadastro: MeuCadastro; aoEditar: () => void };

/** Asks for what the church doesn't know yet; nothing once it knows all. */
export function CartaoParaCompletar({ cadastro, aoEditar }: CartaoParaCompletarProps) {
  const cores = useCores();
  const textos = useTextos();
  const atalho = estilosDoAtalho[useEsquemaDeCor()];
  const total = CAMPOS_DE_CONTATO.length;
  // Has to count the very fields of CAMPOS_DE_CONTATO: the card goes away only when both numbers
  // are equal. Were there four fields, three filled ones would give the bar 0.75.
  const preenchidos = camposPreenchidos(cadastro);
  // A missing name keeps the card even with every field filled, and then the bar is full. This
  // return has to stay below the hooks, which React needs to run in the same order each time.
  if (preenchidos === total && !cadastro.precisaDeNome) return null;
  const titulo = cadastro.precisaDeNome ? 'Conte para a igreja seu nome' : 'Complete seu cadastro';
  return (
    <Pressable
      role="button"
      aria-label={`${titulo}. ${preenchidos} de ${total} dados preenchidos`}
      onPress={aoEditar}
      style={({ pressed }) => [atalho.cartao, pressed && atalho.pressionado]}
    >
      <View style={[atalho.caixa, { backgroundColor: fundoDeMatiz(cores.primaria) }]}>
        <UserPen size={22} color={textoSobreMatiz(cores.primaria, 0.8, cores)} />
      </View>
      <View style={estilos.textos}>
        <View style={estilos.cabecalho}>
          <Text style={[textos.forte, estilos.titulo]}>{titulo}</Text>
          <Text style={textos.ajudaDoCampo}>{`${preenchidos} de ${total}`}</Text>
        </View>
        <Barra fracao={preenchidos / total} />
        <Text style={textos.ajudaDoCampo}>
          Celular e endereço ajudam a liderança a falar com você.
        </Text>
      </View>
      <ChevronRight size={18} color={cores.textoSecundario} />
    </Pressable>
  );
}

/**
 * The title may shrink and wrap beside the count, and the count goes to a line of its own when
 * there isn't room for both.
 */
const estilos = StyleSheet.create({
  textos: { flex: 1, gap: 8 },
  cabecalho: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'baseline',
    justifyContent: 'space-between',
    columnGap: 8,
  },
  titulo: { flexShrink: 1 },
});
