/*
 * Lists the participants of an action, each with what they paid out of what they owe and a chip
 * for how they stand, under one line of totals. The standing and the counts come from the rules
 * module; the code here only turns them into words and chip states. Pressing a row passes that
 * person's id to `aoAbrir`.
 */
import { Text } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { mesDeHoje } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import type { DetalheDaAcao } from '@/features/finance/registros';
import { resumoDaInscricao, situacaoDoParticipante } from '@/features/finance/regras/acoes';
import { formatarReais } from '@/features/finance/regras/dinheiro';

type QuemParticipaProps = { detalhe: DetalheDaAcao; aoAbrir: (pessoaId: string) => void };

/**
 * Turns the tone given by `situacaoDoParticipante` into a state for `Chip`. A tone added to the
 * rules needs an entry here too. `as const` keeps the values as literals instead of plain strings.
 */
const TOM = { ok: 'confirmada', parte: 'aguardando', nada: 'substituto' } as const;

/** How each participant of a sign-up stands. */
export function QuemParticipa({ detalhe, aoAbrir }: QuemParticipaProps) {
  const estilos = useEstilosDaGestao();
  // Read once per render, so that all rows are judged against the same month.
  const mes = mesDeHoje();
  const { listaDeParticipantes: participantes } = detalhe;
  return (
    <>
      <Rotulo style={estilos.rotuloSecao}>Participantes</Rotulo>
      {participantes.length === 0 ? (
        <Vazio titulo="Ninguém inscrito ainda">
          Toque em Participantes para escolher quem vai.
        </Vazio>
      ) : (
        <>
          <Text style={estilos.textoSecundario}>{resumir(detalhe)}</Text>
          <Cartao>
            <ListaLonga
              semEstado
              itens={participantes}
              chave={({ pessoaId }) => pessoaId}
              linha={(participante, indice) => {
                const { pessoaId, nome, pagoCentavos, deveCentavos, valorProprio } = participante;
                const { rotulo, tom } = situacaoDoParticipante(participante, mes);
                const pago = `pagou ${formatarReais(pagoCentavos)} de ${formatarReais(deveCentavos)}`;
                return (
                  <Linha
                    primeira={indice === 0}
                    titulo={nome}
                    subtitulo={valorProprio ? `${pago} · valor diferente` : pago}
                    fim={<Chip estado={TOM[tom]}>{rotulo}</Chip>}
                    accessibilityLabel={`${nome}, ${rotulo}. Abrir a ficha`}
                    onPress={() => aoAbrir(pessoaId)}
                  />
                );
              }}
            />
          </Cartao>
        </>
      )}
    </>
  );
}

/**
 * The settled count comes first in both cases; the other two depend on the kind of payment. With
 * instalments the rest are split by whether one is open, for example “3 em dia” and “2 com parcela
 * em aberto”; without them, by whether anything has been paid.
 */
function resumir({ listaDeParticipantes, parcelas }: DetalheDaAcao): string {
  const resumo = resumoDaInscricao(listaDeParticipantes);
  return [
    contagem(resumo.quitados, 'quitado', 'quitados'),
    ...(parcelas
      ? [`${resumo.emDia} em dia`, `${resumo.comParcelaEmAberto} com parcela em aberto`]
      : [
          contagem(resumo.emParte, 'pagou parte', 'pagaram parte'),
          `${resumo.semPagamento} sem pagamento`,
        ]),
  ].join(' · ');
}
