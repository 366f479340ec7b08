/*
 * Draws one child in the roll call: a mark for presence, the name, allergies and situation, and
 * for a child who is present a button to let him or her leave. It holds no state. The list that
 * shows it decides whose question is open and passes that down as confirmando, while the three
 * callbacks carry the request, the confirmation and the cancelling back up.
 */
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { kidsCheckoutConfirmation } from '@/core/data/checkin/kids-checkin-rules';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { Check } from '@/design/icons';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BlocoDeCartao } from '@/design/kit/Cartao';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { CriancaNaChamada } from '@/features/kids/gestao/registros';
import { situacaoNaChamada } from '@/features/kids/gestao/salas/regras';

type LinhaDaChamadaProps = {
  crianca: CriancaNaChamada;
  primeira: boolean;
  ocupado: boolean;
  /**
   * Kept by the parent, so that opening one child's question closes another's. It counts only
   * while the child is present: once a newer roll call says that he or she has left, the question
   * goes by itself.
   */
  confirmando: boolean;
  aoPedirSaida: () => void;
  aoConfirmar: () => void;
  aoCancelar: () => void;
};

/** One child of a room's roll call. */
export function LinhaDaChamada({
  crianca,
  primeira,
  ocupado,
  confirmando,
  aoPedirSaida,
  aoConfirmar,
  aoCancelar,
}: LinhaDaChamadaProps) {
  const textos = useTextos();
  const cores = useCores();
  const { fontScale } = useWindowDimensions();
  const { nome, presente, saidaEm, alergias } = crianca;
  const situacao = situacaoNaChamada(crianca);
  // Presence is asked first. A child who is present counts as such even with a time of leaving on
  // record; 'saiu' needs that time and no presence, and with neither the child hasn't come.
  const onde = presente ? 'presente' : saidaEm ? 'saiu' : 'não chegou';
  // The texts are grouped into one accessible element that speaks this sentence; the mark is
  // hidden from screen readers because onde says the same in words. Missing allergies fall out
  // before the parts are joined. The button stays outside the group so that it can be reached by
  // itself.
  const falado = [nome, onde, situacao, alergias && `alergia: ${alergias}`];
  return (
    <BlocoDeCartao
      style={[estilos.bloco, !primeira && { borderTopWidth: 1, borderTopColor: cores.linha }]}
    >
      <View style={estilos.linha}>
        <View
          aria-hidden
          style={[
            estilos.marca,
            presente
              ? { borderColor: cores.ok, backgroundColor: cores.ok }
              : [estilos.tracejada, { borderColor: cores.textoSecundario }],
          ]}
        >
          {presente ? <Check size={14} strokeWidth={3} color={cores.superficie} /> : null}
        </View>
        <View
          accessible
          aria-label={falado.filter(Boolean).join('. ')}
          style={[estilos.textos, { flexBasis: 110 * fontScale }]}
        >
          <Text style={textos.forte}>{nome}</Text>
          {alergias ? <Text style={textos.erroDoCampo}>{alergias}</Text> : null}
          <Text style={textos.textoSecundario}>{situacao}</Text>
        </View>
        {presente ? (
          <View style={estilos.saida}>
            <BotaoDeTexto
              rotulo="Dar saída"
              rotuloAcessivel={`Dar saída de ${nome}`}
              disabled={ocupado}
              onPress={aoPedirSaida}
            />
          </View>
        ) : null}
      </View>
      {presente && confirmando ? (
        <ConfirmarNaLinha
          pergunta={kidsCheckoutConfirmation([crianca])}
          confirmar="Confirmar saída"
          ocupado={ocupado}
          aoConfirmar={aoConfirmar}
          aoCancelar={aoCancelar}
        />
      ) : null}
    </BlocoDeCartao>
  );
}

/**
 * The text starts from a basis of 110 times the font scale, so at double size it asks for 220 and
 * the row wraps sooner. The automatic left margin keeps the button at the right edge, on the same
 * line or on the next.
 */
const estilos = StyleSheet.create({
  bloco: { gap: 10, paddingVertical: 12 },
  // Where large letters need the room, the button goes below the name and the allergies.
  linha: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 12 },
  marca: {
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 1.5,
    borderRadius: 12,
  },
  tracejada: { borderStyle: 'dashed' },
  textos: { flexGrow: 1, flexShrink: 1, gap: 1 },
  saida: { marginLeft: 'auto' },
});
