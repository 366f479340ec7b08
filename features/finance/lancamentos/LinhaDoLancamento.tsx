/*
 * Draws one entry as a row that opens on a press and then offers its receipt and its reversal.
 * What is open, being sent or being asked is kept per entry id in `extrato.linhas`, outside the
 * components, and both the row and its buttons read it from there. The presses write to that store
 * or call the gestures, which get the whole `extrato`. Whether the row was touched is local state
 * instead, and starts as false with each mount.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { diaEMes } from '@/core/domain/datas';
import { corComOpacidade } from '@/design/colors';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { useAVista } from '@/design/list/a-vista';
import { textos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import {
  anexarFoto,
  confirmarEstorno,
  type Extrato,
  verComprovante,
} from '@/features/finance/lancamentos/gestos';
import { useLinhaAberta } from '@/features/finance/lancamentos/linhas-abertas';
import { PerguntaDoEstorno } from '@/features/finance/lancamentos/PerguntaDoEstorno';
import type { Lancamento } from '@/features/finance/registros';
import { formatarComSinal } from '@/features/finance/regras/dinheiro';
import { anulado, detalheDoLancamento, FORMA_LABEL } from '@/features/finance/regras/lancamentos';

type LinhaDoLancamentoProps = {
  lancamento: Lancamento;
  primeira: boolean;
  /** It stands inside its own action. */
  semAcao?: boolean;
  /**
   * Shared with the gestures: `linhas` holds the state by entry id, and `acao` tells whether
   * something is under way.
   */
  extrato: Extrato;
};

/** An entry of the books. A press opens what can be done with it. */
export function LinhaDoLancamento({
  lancamento,
  primeira,
  semAcao,
  extrato,
}: LinhaDoLancamentoProps) {
  const { id, tipo, valorCentavos, data, descricao, forma, comprovante } = lancamento;
  const estilos = porTema[useEsquemaDeCor()];
  const { fontScale } = useWindowDimensions();
  const { linhas } = extrato;
  const { expandida } = useLinhaAberta(linhas, id);
  /** Pressed since the row stands here: one that scrolls back into view must not pull the page along. */
  const [tocada, setTocada] = useState(false);
  // Strikes out the description and the amount, and adds "estornado" to the spoken label, as a
  // line through the text isn't read aloud.
  const riscado = anulado(lancamento);
  /** 0: all of them. */
  const linhasDeTexto = expandida ? 0 : 2;
  const valor = formatarComSinal(valorCentavos, tipo);
  // Parts that don't apply are empty strings, dropped before the join. A plain entry without a
  // receipt gives ['', form, '', detail], which shows as "form · detail". A form without a label
  // shows its raw value.
  const detalhe = [
    lancamento.estornadoPor ? 'Estornado' : lancamento.estornoDe ? 'Estorno' : '',
    FORMA_LABEL[forma] ?? forma,
    comprovante ? 'com comprovante' : '',
    detalheDoLancamento(lancamento, semAcao),
  ];

  // The widths grow with the system's font scale: at 2 the day takes 88 and the description starts
  // from 220 instead of 110, so the amount wraps below sooner.
  return (
    <View style={!primeira && estilos.separada}>
      <Pressable
        role="button"
        aria-label={`${descricao}, ${diaEMes(data)}, ${valor}${riscado ? ', estornado' : ''}`}
        aria-expanded={expandida}
        onPress={() => {
          // Set on closing too, which does no harm: the buttons that read it aren't rendered then.
          setTocada(true);
          linhas.mudar(id, { expandida: !expandida });
        }}
        style={({ pressed }) => [estilos.linha, pressed && estilos.pressionada]}
      >
        <View style={estilos.cabeca}>
          <Text style={[estilos.dia, { width: 44 * fontScale }]}>{diaEMes(data)}</Text>
          <Text
            numberOfLines={linhasDeTexto}
            style={[estilos.descricao, { flexBasis: 110 * fontScale }, riscado && estilos.riscado]}
          >
            {descricao}
          </Text>
          <Text style={[estilos.valor, estilos[tipo], riscado && estilos.riscado]}>{valor}</Text>
        </View>
        <Text numberOfLines={linhasDeTexto} style={estilos.detalhe}>
          {detalhe.filter(Boolean).join(' · ')}
        </Text>
      </Pressable>
      {expandida ? (
        <Gestos lancamento={lancamento} extrato={extrato} tocada={tocada} aoTocar={setTocada} />
      ) : null}
    </View>
  );
}

type GestosProps = {
  lancamento: Lancamento;
  extrato: Extrato;
  tocada: boolean;
  /**
   * Takes nothing but `true`: from in here the row can be marked as touched, never as untouched.
   */
  aoTocar: (tocada: true) => void;
};

function Gestos({ lancamento, extrato, tocada, aoTocar }: GestosProps) {
  // This `motivo` is the one stored with the entry and shown at the bottom. The one being typed
  // for a reversal is `aberta.motivo`.
  const { id, descricao, comprovante, estornoDe, motivo } = lancamento;
  const estilos = porTema[useEsquemaDeCor()];
  const { acao, linhas } = extrato;
  // Belongs to the shared `acao`, so work begun elsewhere with it disables the receipt buttons
  // here as well. `enviando` is this row's own, and picks the one that shows progress.
  const { ocupado } = acao;
  const aberta = useLinhaAberta(linhas, id);
  const { enviando, estornando } = aberta;
  const area = useAVista(tocada);

  // Either the question or the buttons, never both. An entry that is itself a reversal gets no
  // buttons to attach a receipt, though one it has can be seen. One that `anulado` holds for can't
  // be reversed.
  return (
    <View ref={area} style={estilos.gestos}>
      {estornando ? (
        <PerguntaDoEstorno
          motivo={aberta.motivo}
          erro={aberta.erro}
          exemplo="Ex.: lançado em duplicidade"
          pergunta="Entra um lançamento contrário, de mesmo valor, com a data de hoje. Os dois ficam no extrato, riscados."
          ocupado={ocupado}
          deVolta={!tocada}
          aoMudar={(texto) => {
            acao.largar();
            // The text goes to the store at each change, since `confirmarEstorno` isn't given it
            // as an argument. The error was about the earlier text, so it goes. Cancelling empties
            // both, and the next question starts blank.
            linhas.mudar(id, { motivo: texto, erro: undefined });
          }}
          aoConfirmar={() => confirmarEstorno(extrato, lancamento)}
          aoCancelar={() => linhas.mudar(id, { estornando: false, motivo: '', erro: undefined })}
        />
      ) : (
        <View style={estilos.botoes}>
          {comprovante ? (
            <BotaoPequeno
              label="Ver comprovante"
              onPress={() => verComprovante(extrato, comprovante)}
            />
          ) : null}
          {estornoDe ? null : (
            <>
              <BotaoPequeno
                label={
                  enviando ? 'Enviando…' : comprovante ? 'Trocar comprovante' : 'Anexar comprovante'
                }
                disabled={ocupado}
                ocupado={enviando}
                onPress={() => anexarFoto(extrato, lancamento, 'galeria')}
              />
              <BotaoPequeno
                label="Tirar foto"
                rotuloAcessivel="Fotografar o comprovante"
                disabled={ocupado || enviando}
                onPress={() => anexarFoto(extrato, lancamento, 'camera')}
              />
            </>
          )}
          {anulado(lancamento) ? null : (
            <BotaoPequeno
              perigo
              label="Estornar"
              rotuloAcessivel={`Estornar ${descricao}`}
              onPress={() => {
                // The row may have come back already open after a scroll, with `tocada` still
                // false. Without this, the question would take itself for one that was merely
                // scrolled back to, as `deVolta` is `!tocada`.
                aoTocar(true);
                // Swaps the buttons for the question. Nothing is booked until that is confirmed.
                linhas.mudar(id, { estornando: true });
              }}
            />
          )}
        </View>
      )}
      {motivo ? <Text style={estilos.detalhe}>{`Motivo: ${motivo}`}</Text> : null}
    </View>
  );
}

/**
 * Made once per colour scheme and picked by `useEsquemaDeCor`. `entrada` and `saida` must keep the
 * names of the entry types, because the amount looks its colour up with `estilos[tipo]`. `riscado`
 * comes last in those style lists, so its grey wins over that colour.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    linha: {
      justifyContent: 'center',
      gap: 2,
      minHeight: 56,
      paddingVertical: 10,
      paddingHorizontal: 14,
    },
    pressionada: { backgroundColor: cores.superficie2 },
    // The text font's figures have no common width.
    dia: {
      fontFamily: theme.fonts.mono,
      fontSize: 13,
      lineHeight: 20,
      color: cores.textoSecundario,
    },
    // The amount goes below the title where large letters need the room.
    cabeca: { flexDirection: 'row', flexWrap: 'wrap', columnGap: 10 },
    descricao: {
      flexGrow: 1,
      flexShrink: 1,
      fontFamily: theme.fonts.semibold,
      fontSize: 14.5,
      lineHeight: 20,
      color: cores.texto,
    },
    detalhe: textos[esquema].ajudaDoCampo,
    valor: { marginLeft: 'auto', fontFamily: theme.fonts.mono, fontSize: 13, lineHeight: 20 },
    entrada: { color: cores.ok },
    saida: { color: cores.destrutivo },
    riscado: { textDecorationLine: 'line-through', color: cores.textoSecundario },
    gestos: {
      gap: 12,
      padding: 14,
      backgroundColor: corComOpacidade(cores.superficie2, 0.4),
    },
    botoes: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  }),
);
