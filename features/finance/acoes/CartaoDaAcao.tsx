import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ChevronRight } from '@/design/icons';
import { Barra } from '@/design/kit/Barra';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { ResumoDaAcao } from '@/features/finance/registros';
import { etiquetaDaAcao, porcento } from '@/features/finance/regras/acoes';
import { formatarReais } from '@/features/finance/regras/dinheiro';

type CartaoDaAcaoProps = { acao: ResumoDaAcao; aoAbrir: () => void };

/** How far one action has come. */
export function CartaoDaAcao({ acao, aoAbrir }: CartaoDaAcaoProps) {
  const { nome, encerrada, arrecadadoCentavos, metaCentavos, emAbertoCentavos = 0 } = acao;
  const textos = useTextos();
  const { destrutivo, textoSecundario } = useCores();
  const quanto = porcento(arrecadadoCentavos, metaCentavos);
  const etiqueta = etiquetaDaAcao(acao);
  const arrecadado = formatarReais(arrecadadoCentavos);
  const resumo = metaCentavos
    ? `${arrecadado} de ${formatarReais(metaCentavos)} · ${quanto}%`
    : `${arrecadado} arrecadados`;
  return (
    <Pressable
      role="button"
      aria-label={`${nome}, ${etiqueta}, ${resumo}. Abrir`}
      onPress={aoAbrir}
      style={({ pressed }) => ({ opacity: pressed ? 0.6 : encerrada ? 0.75 : 1 })}
    >
      <Cartao style={estilos.cartao}>
        <View style={estilos.cabeca}>
          <Text numberOfLines={2} style={[textos.forte, estilos.nome]}>
            {nome}
          </Text>
          <View style={estilos.etiqueta}>
            <Chip>{etiqueta}</Chip>
            <ChevronRight size={18} color={textoSecundario} />
          </View>
        </View>
        <Barra fracao={quanto / 100} />
        <Text style={textos.textoSecundario}>{resumo}</Text>
        {!encerrada && emAbertoCentavos > 0 ? (
          <Text style={[textos.textoDoAviso, { color: destrutivo }]}>
            {`${formatarReais(emAbertoCentavos)} vencidos sem pagamento`}
          </Text>
        ) : null}
      </Cartao>
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  cartao: { gap: 10, padding: 16 },
  cabeca: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  // Beside a large or long name the chip moves under it.
  nome: { flexGrow: 1, flexShrink: 1, flexBasis: 150 },
  etiqueta: { flexDirection: 'row', alignItems: 'center', gap: 6 },
});
