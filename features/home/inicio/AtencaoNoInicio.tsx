/*
 * Lists the ministries whose schedules ask for the leader's attention and opens the schedule
 * building at the right spot. The ministries led by the member feed the hook that works out what
 * is pending, and those with nothing pending are filtered out. A tap picks the most pressing
 * service of that ministry and turns it into a route.
 */
import { router } from 'expo-router';
import { rotaDeEscalar } from '@/core/rotas';
import { ChevronRight } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha, ListaDeLinhas } from '@/design/kit/Linha';
import { TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { useCores } from '@/design/theme';
import { SeloDeLideranca } from '@/features/management/SeloDeLideranca';
import { type AtencaoDasEscalas, resumoDaAtencao } from '@/features/schedule-building/atencao';
import {
  type AtencaoDoMinisterio,
  useAtencaoDaLideranca,
  useMinisteriosQueLidero,
} from '@/features/schedule-building/use-atencao-da-lideranca';

/** For leaders: which of their ministries' schedules need something, this month and the next. */
export function AtencaoNoInicio() {
  const { textoSecundario } = useCores();
  const ministerios = useMinisteriosQueLidero();
  const itens = useAtencaoDaLideranca(ministerios).itens.filter(({ atencao }) => atencao.temAlgo);

  // Without anything pending the whole section goes, heading included, which also covers a member
  // who leads no ministry.
  if (itens.length === 0) return null;
  return (
    <>
      <TituloDeSecao titulo="Pede sua atenção" acao={<SeloDeLideranca />} />
      <Cartao>
        <ListaDeLinhas>
          {itens.map((item, lugar) => (
            <Linha
              key={item.ministerio.id}
              primeira={lugar === 0}
              titulo={item.ministerio.nome}
              subtitulo={resumoDaAtencao(item.atencao)}
              fim={<ChevronRight size={18} color={textoSecundario} />}
              accessibilityLabel={`${item.ministerio.nome}: ${resumoDaAtencao(item.atencao)}. Abrir escalas`}
              onPress={() => abrirEscalas(item)}
            />
          ))}
        </ListaDeLinhas>
      </Cartao>
    </>
  );
}

/** The service that needs the leader first. */
const primeiroCultoComAtencao = ({
  substitutos,
  comVaga,
  semEscala,
  rascunhos,
}: AtencaoDasEscalas): { eventoId: string; data: string } | undefined =>
  substitutos[0] ?? comVaga[0] ?? semEscala[0] ?? rascunhos[0];

function abrirEscalas({ ministerio, atencao }: AtencaoDoMinisterio) {
  // The first list with an entry decides: requests for a substitute, then open places, then
  // services without a schedule, then drafts. With one open place and three drafts, the open place
  // is chosen.
  const culto = primeiroCultoComAtencao(atencao);
  // The month goes along with the service, cut from its date: '2025-04-06' gives '2025-04'.
  // Without a service both are undefined and just the ministry is passed on.
  router.navigate(
    rotaDeEscalar(ministerio.id, { culto: culto?.eventoId, mes: culto?.data.slice(0, 7) }),
  );
}
