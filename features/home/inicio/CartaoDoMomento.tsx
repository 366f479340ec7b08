/*
 * Draws the one card for the member's current moment, a union told apart by `tipo`.
 * `CartaoDoMomento` switches on it and hands the narrowed value to a small component for that
 * case. These fill the same `MomentoSurface` frame with a title, details and, in most cases, a
 * button to the screen where the matter goes on. Details that may be absent are joined by
 * `juntar`, so a missing one leaves no gap.
 */
import { StyleSheet, Text, View } from 'react-native';
import { nomesDosMinisterios } from '@/core/data/checkin/presence';
import { churchHour } from '@/core/domain/church-time';
import { diaDaSemana, diaPorExtenso, horaCurta } from '@/core/domain/datas';
import { resolverUrlArquivo } from '@/core/domain/file-address';
import { juntarNomes } from '@/core/domain/juntar-nomes';
import { ROTA_DA_AGENDA, ROTA_DA_PRESENCA } from '@/core/rotas';
import { Check, ScanLine } from '@/design/icons';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { scaleRoute } from '@/features/home/inicio/destinos';
import {
  HoraDoAparelho,
  HoraDoEvento,
  MomentoAcao,
  MomentoLinha,
  MomentoSurface,
  MomentoTitulo,
} from '@/features/home/inicio/MomentoSurface';
import type { Momento } from '@/features/home/inicio/momento';
import type { SessionState } from '@/session/session-kinds';

type CartaoDoMomentoProps = {
  momento: Momento;
  /** Today, at the church. */
  dia: string;
  baseUrl: string;
  /**
   * Goes to `scaleRoute` together with a schedule, and so decides whether that card gets a button.
   */
  session: SessionState;
};

/**
 * The props of one case. `Extract` narrows `momento` to the variant with that `tipo`, so a
 * component can take apart fields that the other variants lack.
 */
type Caso<T extends Momento['tipo']> = Omit<CartaoDoMomentoProps, 'momento'> & {
  momento: Extract<Momento, { tipo: T }>;
};

/** What matters most to the member right now. */
export function CartaoDoMomento({ momento, ...resto }: CartaoDoMomentoProps) {
  // Each branch narrows `momento` to what its component accepts. 'presenca' splits once more on
  // `registrada`, and a `tipo` without a case draws nothing.
  switch (momento.tipo) {
    case 'presenca':
      return momento.presenca.registrada ? (
        <PresencaRegistrada momento={momento} {...resto} />
      ) : (
        <PresencaAberta momento={momento} {...resto} />
      );
    case 'serve-hoje':
      return <ServeHoje momento={momento} {...resto} />;
    case 'culto-hoje':
      return <CultoHoje momento={momento} {...resto} />;
    case 'responder':
      return <Responder momento={momento} {...resto} />;
    case 'nada':
      return <NadaHoje momento={momento} {...resto} />;
    default:
      return null;
  }
}

/**
 * Accepts false and undefined so that callers can write a condition in place, and drops empty
 * strings too. `juntar('Templo', false)` gives 'Templo', and `juntar('Templo', 'até 19h')` gives
 * 'Templo · até 19h'.
 */
const juntar = (...partes: (string | false | undefined)[]) => partes.filter(Boolean).join(' · ');

/** HH:MM at the church. The server's timestamps without a zone are in UTC. */
export const horaLocalIgreja = (instante: string): string =>
  churchHour(/(?:z|[+-]\d{2}:?\d{2})$/i.test(instante) ? instante : `${instante}Z`);

function PresencaRegistrada({ momento: { presenca } }: Caso<'presenca'>) {
  const { textoSecundario } = useTextos();
  const { ok } = useCores();
  // `registradaEm` is a timestamp, not a plain hour, so it passes through `horaLocalIgreja` before
  // `horaCurta`. A value ending in 'T22:10:00' gets a 'Z' and is read as UTC; one ending in
  // '-03:00' is left as it is.
  const { culto, ministerios, registradaEm } = presenca;
  // The details name all the ministries of the presence, while the fulfilled line names only those
  // with `escalado`. With none of these the line is left out.
  const escalados = ministerios.filter(({ escalado }) => escalado);
  return (
    <MomentoSurface visual="calmo" rotulo="Presença registrada">
      <MomentoTitulo visual="calmo">{culto.nome}</MomentoTitulo>
      <MomentoLinha visual="calmo">
        {juntar(
          nomesDosMinisterios(ministerios),
          registradaEm && `às ${horaCurta(horaLocalIgreja(registradaEm))}`,
        )}
      </MomentoLinha>
      {escalados.length > 0 ? (
        <View style={estilos.cumprida}>
          <Check size={17} color={ok} />
          <Text style={[textoSecundario, estilos.textoDaCumprida]}>
            {`Escala cumprida: ${nomesDosMinisterios(escalados)}`}
          </Text>
        </View>
      ) : null}
    </MomentoSurface>
  );
}

function PresencaAberta({ momento: { presenca }, baseUrl }: Caso<'presenca'>) {
  // `fechaAs` goes straight to `horaCurta`, with no change of zone; without it the 'até' part is
  // dropped. The hour is shown with `culto.dia`, the service's own day, and not with the `dia` of
  // the screen.
  const { culto, ministerios, fechaAs } = presenca;
  return (
    <MomentoSurface
      visual="teal"
      rotulo="Presença aberta agora"
      vivo
      capa={resolverUrlArquivo(culto.capa, baseUrl)}
    >
      {culto.horaInicio ? (
        <HoraDoEvento dia={culto.dia} hora={culto.horaInicio} visual="teal" />
      ) : null}
      <MomentoTitulo visual="teal">{culto.nome}</MomentoTitulo>
      <MomentoLinha visual="teal">
        {juntar(
          `Entra em ${nomesDosMinisterios(ministerios)}`,
          fechaAs && `até ${horaCurta(fechaAs)}`,
        )}
      </MomentoLinha>
      <MomentoAcao
        visual="teal"
        label="Ir para a presença"
        icone={ScanLine}
        to={ROTA_DA_PRESENCA}
      />
    </MomentoSurface>
  );
}

function ServeHoje({ momento: { escala, capa }, dia, baseUrl, session }: Caso<'serve-hoje'>) {
  // Without a route for this session the card still says where the member serves, only with no
  // button. A schedule that carries no date of its own has its hour shown for `dia`.
  const rota = scaleRoute(escala, session);
  return (
    <MomentoSurface
      visual="teal"
      rotulo="Você serve hoje"
      vivo
      capa={resolverUrlArquivo(capa, baseUrl)}
    >
      {escala.horaInicio ? (
        <HoraDoEvento dia={escala.data ?? dia} hora={escala.horaInicio} visual="teal" />
      ) : null}
      <MomentoTitulo visual="teal">{escala.titulo}</MomentoTitulo>
      <MomentoLinha visual="teal">{juntar(escala.funcao, escala.ministerioNome)}</MomentoLinha>
      {rota ? <MomentoAcao visual="teal" label="Abrir a escala" to={rota} /> : null}
    </MomentoSurface>
  );
}

function CultoHoje({ momento, dia, baseUrl }: Caso<'culto-hoje'>) {
  // `outrasHoras` is joined as it comes, without `horaCurta`. An empty list gives false, which
  // `juntar` drops, so 'também às' doesn't stand without an hour.
  const { titulo, hora, local, capa, outrasHoras } = momento;
  return (
    <MomentoSurface visual="teal" rotulo="Hoje" vivo capa={resolverUrlArquivo(capa, baseUrl)}>
      {hora ? <HoraDoEvento dia={dia} hora={hora} visual="teal" /> : null}
      <MomentoTitulo visual="teal">{titulo}</MomentoTitulo>
      <MomentoLinha visual="teal">
        {juntar(local, outrasHoras.length > 0 && `também às ${juntarNomes(outrasHoras)}`)}
      </MomentoLinha>
      <MomentoAcao visual="teal" label="Ver a agenda de hoje" to={ROTA_DA_AGENDA} />
    </MomentoSurface>
  );
}

/** "Sua escala de domingo, 19h, espera resposta" */
function tituloDeQuemEspera(data: string | undefined, hora: string | undefined): string {
  // A missing date is passed on as an empty string, and `filter` then removes whichever part has
  // come out empty.
  const quando = [diaDaSemana(data ?? '').toLowerCase(), horaCurta(hora)].filter(Boolean);
  // The closing comma belongs to the hour set between commas. With a day alone the text is 'Sua
  // escala de domingo espera resposta', without one.
  return `Sua escala de ${quando.join(', ')}${quando.length > 1 ? ',' : ''} espera resposta`;
}

function Responder({ momento: { escala }, session }: Caso<'responder'>) {
  const { data, horaInicio, titulo, funcao } = escala;
  // As in `ServeHoje`, no route means no button, but the request for an answer stays in view.
  const rota = scaleRoute(escala, session);
  return (
    <MomentoSurface visual="pendente" rotulo="Pede sua resposta">
      <MomentoTitulo visual="pendente">{tituloDeQuemEspera(data, horaInicio)}</MomentoTitulo>
      <MomentoLinha visual="pendente">{juntar(titulo, funcao)}</MomentoLinha>
      <HoraDoAparelho dia={data} hora={horaInicio} visual="pendente" />
      {rota ? <MomentoAcao visual="calmo" label="Abrir a escala" to={rota} /> : null}
    </MomentoSurface>
  );
}

/**
 * Without `proximo` only the title and the way to the agenda remain. With it, the title names the
 * next event and the line below gives day, hour and place, as far as they are known.
 */
function NadaHoje({ momento: { proximo } }: Caso<'nada'>) {
  return (
    <MomentoSurface visual="calmo" rotulo="Nada hoje">
      <MomentoTitulo visual="calmo">
        {proximo ? `Próximo: ${proximo.titulo}` : 'Nenhum compromisso marcado'}
      </MomentoTitulo>
      {proximo ? (
        <>
          <MomentoLinha visual="calmo">
            {juntar(diaPorExtenso(proximo.data), horaCurta(proximo.hora), proximo.local)}
          </MomentoLinha>
          <HoraDoAparelho dia={proximo.data} hora={proximo.hora} visual="calmo" />
        </>
      ) : null}
      <MomentoAcao visual="calmo" label="Ver agenda" to={ROTA_DA_AGENDA} />
    </MomentoSurface>
  );
}

/**
 * `flex: 1` lets a long list of ministries wrap beside the check mark instead of running past the
 * edge.
 */
const estilos = StyleSheet.create({
  cumprida: { flexDirection: 'row', alignItems: 'center', gap: 8, marginTop: 2 },
  textoDaCumprida: { flex: 1 },
});
