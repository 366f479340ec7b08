/*
 * Draws the two lists below the calendar: the services that somebody will miss, and the absences
 * recorded. The first leads out to the scheduling screen, opened at the service touched, while the
 * second only reports the id of the record touched and leaves the opening to its caller. Both get
 * their data ready from the month already read, and show a sentence of their own when there is
 * nothing to list.
 */
import { router } from 'expo-router';
import { Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { diaPorExtenso, semanaEDia } from '@/core/domain/datas';
import { rotaDeEscalar } from '@/core/rotas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronRight } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { primeiroNome } from '@/design/kit/nomes';
import { Rosto } from '@/design/kit/Rosto';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import type { MesDeIndisponibilidades } from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  estadoDaIndisponibilidade,
  ordenar,
  quando,
  type ResumoDasIndisponibilidades,
  ROTULO_DO_ESTADO,
} from '@/features/schedule-building/indisponibilidades/quem-nao-pode';

type CultosAfetadosProps = {
  ministerioId: string;
  /**
   * Already limited and ordered by the summary; this list shows it as it comes.
   */
  afetados: ResumoDasIndisponibilidades['afetados'];
};

/** The services to come at which somebody is away; each leads to where its places are filled. */
export function CultosAfetados({ ministerioId, afetados }: CultosAfetadosProps) {
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  return (
    <>
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Cultos com alguém indisponível
      </Rotulo>
      {afetados.length === 0 ? (
        <Cartao style={estilos.cartao}>
          <Text style={estilos.textoSecundario}>
            Todos estão disponíveis nos cultos que faltam.
          </Text>
        </Cartao>
      ) : (
        <Cartao>
          {afetados.map(({ culto: { eventoId, data, hora, postosVagos }, quem }, indice) => {
            const nomes = quem.map(({ nome }) => primeiroNome(nome)).join(', ');
            // The verb follows the number of people: "Ana não pode" for one, "Ana, Bruno não
            // podem" for two. The same words serve the subtitle and the spoken label.
            const ausentes = `${nomes} ${quem.length === 1 ? 'não pode' : 'não podem'}`;
            // The first vacant place, named on the chip only when it is the only one. With two or
            // more the chip gives the number, and with none there is no chip, so an undefined
            // `unico` is never shown.
            const [unico] = postosVagos;
            const vagos = postosVagos.length;
            // Only for the spoken label, which has to say in words what the chip and the arrow
            // show.
            const toque =
              vagos > 0
                ? `${contagem(vagos, 'posto vago', 'postos vagos')}. Toque para escolher na escala.`
                : 'Toque para ver a escala.';
            // The month for the route is cut from the service's own date, so "2025-03-09" opens
            // "2025-03" with that service, whatever month this screen is showing.
            return (
              <Linha
                key={eventoId}
                primeira={indice === 0}
                titulo={<Text style={estilos.forte}>{`${semanaEDia(data)} · ${hora}`}</Text>}
                subtitulo={ausentes}
                fim={
                  <View style={estilos.acoes}>
                    {vagos > 0 ? (
                      <Chip estado="substituto">
                        {vagos === 1 ? `${unico} vago` : `${vagos} vagos`}
                      </Chip>
                    ) : null}
                    <ChevronRight size={18} color={textoSecundario} />
                  </View>
                }
                accessibilityLabel={`${diaPorExtenso(data)}, ${hora}. ${ausentes}. ${toque}`}
                onPress={() =>
                  router.navigate(
                    rotaDeEscalar(ministerioId, { culto: eventoId, mes: data.slice(0, 7) }),
                  )
                }
              />
            );
          })}
        </Cartao>
      )}
    </>
  );
}

/**
 * Only an absence in force now stands out; the other states look alike and differ by their words.
 * The keys are the states that `estadoDaIndisponibilidade` gives, so a new state needs an entry
 * here too.
 */
const CHIP_DO_ESTADO = {
  agora: 'aguardando',
  logo: 'neutro',
  fixa: 'neutro',
  passou: 'neutro',
} as const;

type RegistrosDoMesProps = {
  dados: MesDeIndisponibilidades;
  hoje: string;
  baseUrl: string;
  /**
   * Gets the id and not the record, so that the caller can find the current one after a new read.
   */
  aoAbrir: (registroId: string) => void;
};

/**
 * The order depends on `hoje` as well as on the records, so the same month may be listed
 * differently on another day. The empty text speaks of both ways a record comes about: the
 * member's own word and the leader's.
 */
export function RegistrosDoMes({ dados, hoje, baseUrl, aoAbrir }: RegistrosDoMesProps) {
  const estilos = useEstilosDaGestao();
  return (
    <>
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Indisponibilidades registradas
      </Rotulo>
      {dados.registros.length === 0 ? (
        <Vazio titulo="Ninguém indisponível por enquanto">
          Quando alguém avisar pelo app ou você registrar, aparece aqui.
        </Vazio>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={ordenar(dados.registros, hoje)}
            chave={({ id }) => id}
            linha={(registro, indice) => {
              const { id, nome, foto, motivo } = registro;
              // Worked out once for the row, since the label, the chip's colour and the fading of
              // past records all have to tell the same state.
              const estado = estadoDaIndisponibilidade(registro, hoje);
              const rotulo = ROTULO_DO_ESTADO[estado];
              return (
                <Linha
                  primeira={indice === 0}
                  inicio={<Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={32} />}
                  titulo={<Text style={estilos.forte}>{nome}</Text>}
                  subtitulo={`${quando(registro)} · ${motivo}`}
                  fim={<Chip estado={CHIP_DO_ESTADO[estado]}>{rotulo}</Chip>}
                  accessibilityLabel={`${nome}, ${quando(registro)}, ${motivo}. ${rotulo}. Toque para ver os detalhes.`}
                  onPress={() => aoAbrir(id)}
                  style={estado === 'passou' && { opacity: 0.6 }}
                />
              );
            }}
          />
        </Cartao>
      )}
    </>
  );
}
