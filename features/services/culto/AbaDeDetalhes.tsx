/*
 * Sums up a service for the member: their own answer first, then time, team, place and notes, each
 * as a row that appears only when it has something to say. The schedule's people arrive together
 * with the state of their reading, so the team row can show loading or failure while the rest is
 * already there. Nothing is fetched or stored here; answers, retries and navigation go through
 * what the parent passes in.
 */
import type { Culto } from '@/core/data/services';
import { contagem } from '@/core/domain/contagem';
import { CalendarX, Clock, FileText, Info, MapPin, Pencil, Users } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import type { RespostaDaEscalaNaTela } from '@/features/schedules/respostas/use-resposta-da-escala';
import { type ParticipantesDaEscala, resumoDaEquipe } from '@/features/services/culto/equipe';
import { ItemDeInfo } from '@/features/services/culto/ItemDeInfo';
import { MinhaPresenca } from '@/features/services/culto/MinhaPresenca';
import { horaEMinutos } from '@/features/services/horario';

/** How the reading of a ministry's schedules stands, for the parts that show people. */
export type LeituraDaEquipe = { pronta: boolean; erro: boolean; aoTentar: () => void };

type AbaDeDetalhesProps = {
  culto: Culto;
  participantes: ParticipantesDaEscala;
  equipe: LeituraDaEquipe;
  /** Who looks at it. */
  pessoaId: string | undefined;
  respostas: RespostaDaEscalaNaTela;
  inicio?: string;
  termino?: string;
  duracao?: string;
  local?: string;
  /**
   * Puts a notice in place of the member's answer; the other rows stay.
   */
  cancelado: boolean;
  /**
   * Already added up over all roles; 0 leaves the open places out of the team row.
   */
  totalDeVagas: number;
  aoVerEquipe: () => void;
  /** Leaders only. */
  aoEditarEscala?: () => void;
};

/** When, where and with whom; first of all the member's own answer. */
export function AbaDeDetalhes({
  culto,
  participantes,
  equipe,
  pessoaId,
  respostas,
  inicio,
  termino,
  duracao,
  local,
  cancelado,
  totalDeVagas,
  aoVerEquipe,
  aoEditarEscala,
}: AbaDeDetalhesProps) {
  // Used only when `inicio` is known; otherwise the row says that the time is still to be set.
  const horario = termino ? `${inicio} às ${termino}` : `Começa às ${inicio}`;
  const { linhas, membros } = participantes;
  // `membros` has one entry per person, with the state that needs attention most; `linhas` has one
  // per role and carries the arrival time. Someone who isn't on the schedule has neither. The
  // state found here picks the key below, and a changed key makes React mount the answer anew.
  const eu = membros.find((membro) => membro.pessoaId === pessoaId);
  const minha = linhas.find((linha) => linha.pessoaId === pessoaId);
  // Takes the member's own arrival time, or else that of the first line, and is undefined for an
  // empty schedule. It is shown under the place, so without a place it doesn't appear.
  const chegada = horaEMinutos(minha?.horaCheckinInicio ?? linhas[0]?.horaCheckinInicio);
  return (
    <>
      {cancelado ? (
        <Cartao>
          <ItemDeInfo
            primeira
            Icone={CalendarX}
            titulo="Este culto foi cancelado"
            detalhe="Ninguém precisa servir."
          />
        </Cartao>
      ) : (
        <MinhaPresenca
          // A request that arrived without a reply takes its sheet along.
          key={eu?.estado === 'substituto' ? 'pedido' : 'por pedir'}
          culto={culto}
          participantes={participantes}
          pessoaId={pessoaId}
          respostas={respostas}
        />
      )}
      <Cartao>
        <ItemDeInfo
          primeira
          Icone={Clock}
          titulo={inicio ? horario : 'Horário a definir'}
          detalhe={duracao}
        />
        <Pessoas
          participantes={participantes}
          equipe={equipe}
          totalDeVagas={totalDeVagas}
          aoVerEquipe={aoVerEquipe}
        />
        {local ? (
          <ItemDeInfo
            Icone={MapPin}
            titulo={local}
            detalhe={chegada && `Chegada da equipe às ${chegada}`}
          />
        ) : null}
        {culto.observacoes ? (
          <ItemDeInfo Icone={FileText} titulo="Observações" detalhe={culto.observacoes} />
        ) : null}
        {culto.soDoMinisterio ? (
          <ItemDeInfo
            Icone={Info}
            titulo="Só do ministério"
            detalhe="Não aparece na agenda da igreja."
          />
        ) : null}
        {aoEditarEscala ? (
          <ItemDeInfo
            Icone={Pencil}
            titulo="Editar escala"
            detalhe="Só a liderança vê esta linha"
            testID="editar-escala"
            onPress={aoEditarEscala}
          />
        ) : null}
      </Cartao>
    </>
  );
}

type PessoasProps = Pick<
  AbaDeDetalhesProps,
  'participantes' | 'equipe' | 'totalDeVagas' | 'aoVerEquipe'
>;

/**
 * Keeps one row through all states of the reading, but a tap means something else in each: read
 * again after an error, nothing while loading, open the team once it is there.
 */
function Pessoas({ participantes, equipe, totalDeVagas, aoVerEquipe }: PessoasProps) {
  // Shared by all the states, so the row keeps its icon and its test id.
  const linha = { Icone: Users, testID: 'ver-equipe-do-culto' };
  if (equipe.erro) {
    return (
      <ItemDeInfo
        {...linha}
        titulo="Não foi possível carregar a equipe"
        detalhe="Toque para tentar de novo"
        onPress={equipe.aoTentar}
      />
    );
  }
  if (!equipe.pronta) return <ItemDeInfo {...linha} titulo="Carregando a equipe…" />;

  // `confirmados` counts people, not roles: Ana with one role confirmed and another unanswered is
  // still pending. With Zé asking for a substitute, the row reads "0 de 2 confirmados" above "1
  // pendente · 1 pediu substituto".
  const { confirmados, total } = participantes;
  // Becomes `false` when no place is open, and the filter below then drops it together with its
  // separator.
  const vagas = totalDeVagas > 0 && contagem(totalDeVagas, 'vaga aberta', 'vagas abertas');
  return (
    <ItemDeInfo
      {...linha}
      titulo={total > 0 ? `${confirmados} de ${total} confirmados` : 'Ninguém escalado ainda'}
      detalhe={[resumoDaEquipe(participantes), vagas].filter(Boolean).join(' · ')}
      onPress={aoVerEquipe}
    />
  );
}
