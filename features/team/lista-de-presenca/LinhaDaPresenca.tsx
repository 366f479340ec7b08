/*
 * Draws one person's row: face, name, a description of the cell and a button for each status. The
 * row keeps no state of its own. The cell decides how the buttons look, and a tap hands the
 * touched status up to the caller, who decides what it means for the mark.
 */
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { corComOpacidade, textoSobreCor } from '@/design/colors';
import { Linha } from '@/design/kit/Linha';
import { Rosto } from '@/design/kit/Rosto';
import { selecionado } from '@/design/kit/selecionado';
import { theme, useCores } from '@/design/theme';
import { corDoStatus } from '@/features/team/lista-de-presenca/cores';
import {
  type CelulaDaPresenca,
  descricaoDaCelula,
  LETRA,
  NOME_DO_STATUS,
  STATUS_DA_PRESENCA,
  type StatusDaPresenca,
} from '@/features/team/lista-de-presenca/regras';

type LinhaDaPresencaProps = {
  pessoa: { nome: string; foto?: string; celula: CelulaDaPresenca };
  primeira: boolean;
  baseUrl: string;
  /**
   * Turns off the row's buttons. The screen passes it while an action is busy, so a second mark
   * can't start on top of the first.
   */
  ocupada: boolean;
  /**
   * Gets the status that was touched, even when it is the one already marked: taking a mark away
   * begins with the same call as setting it.
   */
  aoEscolher: (status: StatusDaPresenca) => void;
};

/** Somebody's mark at the service, and the letters that correct it. */
export const LinhaDaPresenca = ({
  pessoa: { nome, foto, celula },
  primeira,
  baseUrl,
  ocupada,
  aoEscolher,
}: LinhaDaPresencaProps) => (
  <Linha
    primeira={primeira}
    inicio={<Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={34} />}
    titulo={nome}
    subtitulo={descricaoDaCelula(celula)}
    fim={<BotoesDeStatus nome={nome} celula={celula} disabled={ocupada} aoEscolher={aoEscolher} />}
  />
);

type BotoesDeStatusProps = {
  nome: string;
  celula: CelulaDaPresenca;
  disabled: boolean;
  aoEscolher: (status: StatusDaPresenca) => void;
};

function BotoesDeStatus({ nome, celula, disabled, aoEscolher }: BotoesDeStatusProps) {
  const cores = useCores();
  return (
    <View style={estilos.botoes}>
      {STATUS_DA_PRESENCA.map((status) => {
        const cor = corDoStatus(cores)[status];
        const marcado = celula.status === status;
        // Three looks come out of these two flags. With status 'falta' and origem 'auto', the
        // falta button gets a 16% tint and a dashed border, and the others stay neutral; with
        // another origem, falta is filled with its full colour.
        const automatico = marcado && celula.origem === 'auto';
        const fundo = automatico ? corComOpacidade(cor, 0.16) : marcado ? cor : cores.superficie2;
        // Over the faint tint the letter keeps the ordinary text colour; only a full fill needs a
        // colour chosen against it.
        const letra = automatico
          ? cores.texto
          : marcado
            ? textoSobreCor(cor)
            : cores.textoSecundario;
        return (
          <Pressable
            key={status}
            role="button"
            aria-label={`${NOME_DO_STATUS[status]}: ${nome}`}
            {...selecionado(marcado)}
            aria-disabled={disabled}
            accessibilityHint={
              marcado && celula.origem === 'manual' ? 'Toque de novo para tirar a marca' : undefined
            }
            disabled={disabled}
            onPress={() => aoEscolher(status)}
            style={({ pressed }) => [
              estilos.botao,
              { backgroundColor: fundo },
              automatico && [estilos.automatico, { borderColor: cor }],
              pressed && estilos.pressionado,
            ]}
          >
            <Text maxFontSizeMultiplier={1.2} style={[estilos.letra, { color: letra }]}>
              {LETRA[status]}
            </Text>
          </Pressable>
        );
      })}
    </View>
  );
}

/**
 * The buttons keep 44 points a side whatever the font size, so their letter may grow only by the
 * 1.2 that its text allows.
 */
const estilos = StyleSheet.create({
  botoes: { flexDirection: 'row', gap: 6 },
  botao: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  automatico: { borderWidth: 1.5, borderStyle: 'dashed' },
  pressionado: { opacity: 0.7 },
  letra: { fontFamily: theme.fonts.bold, fontSize: 15, lineHeight: 20 },
});
