/*
 * Draws the form's fields about the schedule itself: title, date, place, repetition, notes, and
 * the two switches for publishing and confirmation. What appears depends on the kind of schedule:
 * one for a service shows date, hour and place as plain text, while one of the ministry's own lets
 * them be edited. The draft lives in the parent. Each field is bound to it by name through
 * ligarCampos, which also hands over its error and its ref, and changes go back as partial drafts
 * through mudar.
 */
import type { LucideIcon } from 'lucide-react-native';
import { StyleSheet, Text, View } from 'react-native';
import type { CultoDoMes } from '@/core/data/schedule-months';
import { diaDaSemana, diaDeMes, diaPorExtenso } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { Chave } from '@/design/form/Chave';
import { type CamposLigados, ligarCampos, type useErros } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { CalendarDays, Clock, MapPin } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Rotulo } from '@/design/kit/Rotulo';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import {
  type ErrosDoRascunho,
  MAX_LOCAL_DA_ESCALA,
  MAX_OBSERVACOES_DA_ESCALA,
  MAX_TITULO_DA_ESCALA,
  type RascunhoDaEscala,
  type TipoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import {
  REPETICOES_DA_ESCALA,
  ROTULO_DA_REPETICAO,
  resumoDaRepeticao,
} from '@/features/schedule-building/formulario/repeticao';

/**
 * What ligarCampos returns; the smaller parts below take it whole, so they can bind their own
 * fields without further props.
 */
type Campos = CamposLigados<RascunhoDaEscala>;

type AbaDeDetalhesProps = {
  tipo: TipoDaEscala;
  /** The church doesn't have it yet, and may make a series of it. */
  nova: boolean;
  rascunho: RascunhoDaEscala;
  /**
   * Takes only the fields that change, not a whole draft.
   */
  mudar: (mudancas: Partial<RascunhoDaEscala>) => void;
  erros: ErrosDoRascunho;
  /**
   * Gives each field's ref by name. The type is read off the hook, so the two can't drift apart.
   */
  lugar: ReturnType<typeof useErros<RascunhoDaEscala>>['lugar'];
  /**
   * May be missing even when tipo is "culto"; the texts then fall back on the draft or on a
   * general word.
   */
  culto?: CultoDoMes;
};

/** What a schedule is for, when and where, and who sees it. */
export function AbaDeDetalhes({
  tipo,
  nova,
  rascunho,
  mudar,
  erros,
  lugar,
  culto,
}: AbaDeDetalhesProps) {
  const estilosDaGestao = useEstilosDaGestao();
  const doCulto = tipo === 'culto';
  // The callback runs for a field's name and ties together the place on the screen and the error
  // of that same field.
  const campos = ligarCampos(rascunho, mudar, (campo) => ({
    ref: lugar(campo),
    erro: erros[campo],
  }));
  // deTexto binds the text fields, em the switches, dates and options.
  const { deTexto, em } = campos;
  const { observacoes, publicar, pedirConfirmacao } = rascunho;
  // The title is optional only for a service, whose name then stands in for it. Date, hour and
  // place can be edited only without a service, and repetition also requires that the schedule is
  // new. The help under each switch describes its current position, so it changes when the switch
  // does.
  return (
    <>
      {doCulto ? <CultoDaAgenda rascunho={rascunho} nome={culto?.nome} /> : <SoDoMinisterio />}
      <Cartao style={estilosDaGestao.cartao}>
        <CampoDeTexto
          testID="escala-titulo"
          rotulo={doCulto ? 'Título (opcional)' : 'Título'}
          {...deTexto('nome')}
          placeholder={doCulto ? culto?.nome || 'Nome do culto' : 'Ex.: Ensaio'}
          maxLength={MAX_TITULO_DA_ESCALA}
          autoCapitalize="sentences"
          ajuda={doCulto ? 'Em branco, fica o nome do culto.' : undefined}
        />
        {doCulto ? null : <QuandoEOnde {...campos} />}
        {!doCulto && nova ? <Repeticao {...campos} /> : null}
        <CampoDeTexto
          testID="escala-observacoes"
          rotulo="Observações"
          multiline
          {...deTexto('observacoes')}
          placeholder="Um recado para a equipe (opcional)"
          maxLength={MAX_OBSERVACOES_DA_ESCALA}
          autoCapitalize="sentences"
          ajuda={`${observacoes.length}/${MAX_OBSERVACOES_DA_ESCALA}`}
        />
      </Cartao>
      <Cartao style={estilosDaGestao.cartao}>
        <Chave
          rotulo="Publicar escala"
          ajuda={
            publicar
              ? 'A equipe já vê e recebe o aviso.'
              : 'Fica como rascunho: só a liderança vê até publicar.'
          }
          {...em('publicar')}
        />
        <Divisoria />
        <Chave
          rotulo="Pedir confirmação"
          ajuda={
            pedirConfirmacao
              ? 'Cada pessoa confirma pelo app que vem.'
              : 'Quem está na escala já fica confirmado.'
          }
          {...em('pedirConfirmacao')}
        />
      </Cartao>
    </>
  );
}

/** Of a schedule that no service gives them. */
function QuandoEOnde({ valores, deTexto, em }: Campos) {
  // The two halves share a row while both fit and wrap onto two lines on a narrow screen. The hour
  // may stay empty, the date has no such mark.
  return (
    <>
      <View style={estilos.ladoALado}>
        <View style={estilos.metade}>
          <CampoDeDataOuHora
            testID="escala-data"
            rotulo="Data"
            modo="date"
            falado={diaPorExtenso(valores.data)}
            {...em('data')}
          />
        </View>
        <View style={estilos.metade}>
          <CampoDeDataOuHora
            testID="escala-hora"
            rotulo="Hora"
            modo="time"
            opcional
            {...em('hora')}
          />
        </View>
      </View>
      <CampoDeTexto
        testID="escala-local"
        rotulo="Local (opcional)"
        {...deTexto('local')}
        placeholder="Ex.: Sala de música"
        maxLength={MAX_LOCAL_DA_ESCALA}
        autoCapitalize="sentences"
      />
    </>
  );
}

function Repeticao({ valores, em }: Campos) {
  const { ajudaDoCampo } = useEstilosDaGestao();
  const { data, repetirAte } = valores;
  // ref and erro are taken out here because they don't belong on the options: the error is shown
  // at the end date, and the ref goes to the box around it. Only the rest of the binding reaches
  // Opcoes.
  const { ref, erro, ...repetir } = em('repetir');
  // An invalid repetition gets no summary, so that the error doesn't stand beside a sentence
  // describing a series.
  const resumo = erro ? undefined : resumoDaRepeticao(valores);
  // The leading space joins it to the summary, after which it is placed.
  const semFim = repetirAte ? '' : ' Sem data final, repete por três meses.';
  // The end date appears only once some repetition is chosen, and can't be set before the
  // schedule's own date. Its erro comes after the spread on purpose of order: the later prop wins,
  // so the field shows the error of "repetir".
  return (
    <>
      <Opcoes
        rotulo="Repetir"
        opcoes={REPETICOES_DA_ESCALA.map((valor) => ({
          valor,
          rotulo: ROTULO_DA_REPETICAO[valor],
        }))}
        {...repetir}
      />
      {repetir.valor === 'nao' ? null : (
        <View ref={ref} style={estilos.repetirAte}>
          <CampoDeDataOuHora
            testID="escala-repetir-ate"
            rotulo="Repetir até"
            modo="date"
            opcional
            minimo={data}
            falado={diaPorExtenso(repetirAte)}
            {...em('repetirAte')}
            erro={erro}
          />
          {resumo ? <Text style={ajudaDoCampo}>{resumo + semFim}</Text> : null}
        </View>
      )}
    </>
  );
}

function CultoDaAgenda({ rascunho, nome }: { rascunho: RascunhoDaEscala; nome?: string }) {
  const { cartao, subtituloFolha, ajudaDoCampo } = useEstilosDaGestao();
  const { data } = rascunho;
  // If diaDeMes gives nothing for the date, the && stops there and the row says "Data a definir"
  // instead of half a date.
  const quando = diaDeMes(data) && `${diaDaSemana(data).toLowerCase()}, ${diaDeMes(data)}`;
  // The heading takes the service's name first, then the draft's title unless it is blank, then
  // "Culto". The rows for hour and place are left out when empty, while the date always has one.
  return (
    <Cartao style={[cartao, estilos.culto]}>
      <Rotulo>Culto da agenda</Rotulo>
      <Text role="heading" style={subtituloFolha}>
        {nome || rascunho.nome.trim() || 'Culto'}
      </Text>
      <LinhaComIcone Icone={CalendarDays} texto={quando || 'Data a definir'} />
      {rascunho.hora ? <LinhaComIcone Icone={Clock} texto={rascunho.hora} /> : null}
      {rascunho.local ? <LinhaComIcone Icone={MapPin} texto={rascunho.local} /> : null}
      <Text style={ajudaDoCampo}>
        Data, hora e local vêm da Programação. Mudou o culto, a escala vai junto.
      </Text>
    </Cartao>
  );
}

/**
 * The icon keeps its size and the text shrinks, so a long place wraps inside the card instead of
 * pushing past its edge.
 */
function LinhaComIcone({ Icone, texto }: { Icone: LucideIcon; texto: string }) {
  const textos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  return (
    <View style={estilos.linha}>
      <View style={estilos.icone}>
        <Icone size={16} color={textoSecundario} />
      </View>
      <Text style={[textos.texto, estilos.textoDaLinha]}>{texto}</Text>
    </View>
  );
}

function SoDoMinisterio() {
  // Each text gets two styles, the general one for its type and then the band's, whose colour wins
  // because it comes later.
  const { faixa, titulo, texto } = porTema[useEsquemaDeCor()];
  const { forte, textoSecundario } = useEstilosDaGestao();
  return (
    <View style={faixa}>
      <Text style={[forte, titulo]}>Só do ministério</Text>
      <Text style={[textoSecundario, texto]}>
        Ensaio, reunião: não aparece na agenda da igreja nem no site. O ministério vê, e quem
        estiver escalado vê no Início.
      </Text>
    </View>
  );
}

function Divisoria() {
  // The colour depends on the theme and is added at render time; the static style only holds the
  // height.
  const { linha } = useCores();
  return <View style={[estilos.divisoria, { backgroundColor: linha }]} />;
}

const estilos = StyleSheet.create({
  ladoALado: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  metade: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
  repetirAte: { gap: 6 },
  culto: { gap: 8 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  icone: { flexShrink: 0 },
  textoDaLinha: { flexShrink: 1 },
  divisoria: { height: 1 },
});

/**
 * Only the band of the ministry's own schedules needs colours by theme here; the layout above is
 * the same in both, so it is built once.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    faixa: {
      gap: 2,
      padding: 14,
      borderRadius: raios.cartao,
      backgroundColor: cores.soDoMinisterioSuave,
    },
    titulo: { color: cores.tintaSoDoMinisterio },
    texto: { color: cores.tintaSoDoMinisterio },
  }),
);
