/*
 * Shows who serves with the member at their next service in a ministry, with a management card
 * above it for those who may write. The schedule lines come from `useLinhasDaEscala`, and
 * `buildNextScheduleTeamSummary` narrows them to one service, which `Time` draws. Refusal, loading
 * and failure are settled before the summary is built, so an empty summary really means that the
 * member is on no coming schedule. The exported entry is what offers the tab to the ministry
 * shell.
 */
import { router } from 'expo-router';
import { View } from 'react-native';
import { isPassing } from '@/core/api/errors';
import type { MinistrySummary } from '@/core/data/ministries';
import { contagem } from '@/core/domain/contagem';
import { rotaDaGestao } from '@/core/rotas';
import { Carregando } from '@/design/feedback/Carregando';
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha, ListaDeLinhas } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { CartaoDaGestao } from '@/features/management/CartaoDaGestao';
import { MINISTRY_LEADER_AVATAR_COLORS } from '@/features/ministry-shell/cabecalho/leaders';
import {
  type MinistryPermissions,
  type MinistryTabEntry,
  type MinistryTabScreenProps,
  useMinistryShell,
} from '@/features/ministry-shell/context';
import { MINISTRY_TAB_LABELS } from '@/features/ministry-shell/tab-choice';
import { FalhaDaLeitura } from '@/features/schedules/FalhaDaLeitura';
import { primeirasLinhas, useLinhasDaEscala } from '@/features/schedules/use-linhas-da-escala';
import { termosDaEquipe } from '@/features/team/equipe/termos';
import {
  buildNextScheduleTeamSummary,
  type NextScheduleTeamSummary,
  TEAM_STATUS_LABELS,
} from '@/features/team/time/resumo-do-time';
import { useChurchToday } from '@/session/use-church-today';

/** With whom the member serves next. */
const MinistryTeamTabScreen = ({ ministry, permissions }: MinistryTabScreenProps) => (
  <>
    {permissions.podeEscrever ? <CartaoDaEquipe ministry={ministry} /> : null}
    <ProximoTime ministry={ministry} permissions={permissions} />
  </>
);

/** Says how many belong to the ministry, and leads its leaders to them. */
function CartaoDaEquipe({ ministry }: { ministry: MinistrySummary }) {
  // The title comes from the ministry's own terms and is used twice, in lower case on the button.
  // A count of zero leaves the summary out instead of saying that nobody takes part.
  const { titulo } = termosDaEquipe(ministry);
  const { id, pessoasCount } = ministry;
  return (
    <CartaoDaGestao
      titulo={`${titulo} do ministério`}
      resumo={
        pessoasCount > 0
          ? `${contagem(pessoasCount, 'pessoa faz', 'pessoas fazem')} parte`
          : undefined
      }
      botao={`Gerenciar ${titulo.toLowerCase()}`}
      onPress={() => router.navigate(rotaDaGestao('equipe', id))}
    />
  );
}

/** Who may see whom a ministry is made of. */
const canAccessMinistryTeamTab = (
  { servico }: Pick<MinistrySummary, 'servico'>,
  { areaDoMembro, recursos, listaParticipantes }: MinistryPermissions,
): boolean => servico && areaDoMembro && recursos && listaParticipantes;

type ProximoTimeProps = Pick<MinistryTabScreenProps, 'ministry' | 'permissions'>;

function ProximoTime({ ministry, permissions }: ProximoTimeProps) {
  const { user } = useMinistryShell();
  const hoje = useChurchToday();
  // Hooks must run in each render, so a refusal can't return early here; it is passed on as
  // permissions with both flags off. `incluirVazias` matches what `primeiraLeitura` asks for
  // below, and the two should change together.
  const { scheduleResult, lines } = useLinhasDaEscala(
    ministry.id,
    canAccessMinistryTeamTab(ministry, permissions)
      ? permissions
      : { areaDoMembro: false, recursos: false },
    { incluirVazias: true },
  );
  const erro = scheduleResult?.error;
  // An error that isn't passing counts as a refusal, even if lines had been read before: they are
  // no longer shown. A passing error goes on to the cases below.
  if (!scheduleResult || (erro && !isPassing(erro))) {
    return <Vazio titulo="Você não tem acesso ao time deste ministério" />;
  }
  // Nothing has been read yet. A passing error offers another try, and without an error the first
  // read is still under way.
  if (!scheduleResult.data) {
    return erro ? (
      <FalhaDaLeitura
        texto="Não foi possível carregar o time desta escala. Verifique a conexão e tente novamente."
        aoTentar={scheduleResult.refetch}
      />
    ) : (
      <Carregando texto="Carregando time..." rotulo="Carregando time" />
    );
  }
  // The member is matched by `pessoaId`; where the user has none, no summary comes back and the
  // empty notice shows. `hoje` comes from a hook and is the church's day, not the device's.
  const resumo = buildNextScheduleTeamSummary(lines, user?.pessoaId, hoje);
  if (!resumo) {
    return (
      <Vazio titulo="Você não está em nenhuma escala próxima">
        O time do próximo culto em que você servir aparece aqui.
      </Vazio>
    );
  }
  // Any error left at this point is a passing one with earlier lines at hand, so the notice stands
  // above the team instead of replacing it.
  return (
    <>
      {erro ? (
        <FalhaDaLeitura
          texto="Não foi possível atualizar o time desta escala."
          aoTentar={scheduleResult.refetch}
        />
      ) : null}
      <Time resumo={resumo} />
    </>
  );
}

function Time({ resumo }: { resumo: NextScheduleTeamSummary }) {
  const { quando, quandoFalado, noAparelho, members } = resumo;
  // The heading has one text to see and another to hear, each followed by the device's time on a
  // second line when there is one. Without it, the filter avoids an empty line. A member without a
  // status gets no chip.
  return (
    <View style={{ gap: 8 }}>
      <Rotulo
        role="heading"
        aria-label={[quandoFalado, noAparelho].filter(Boolean).join('\n')}
        style={{ lineHeight: 16 }}
      >
        {[quando, noAparelho].filter(Boolean).join('\n')}
      </Rotulo>
      <Cartao>
        <ListaDeLinhas>
          {members.map(({ id, nome, initials, funcao, status }, lugar) => (
            <Linha
              key={id}
              testID={`team-member-row-${id}`}
              primeira={lugar === 0}
              inicio={<AvatarDeIniciais iniciais={initials} cor={corDoLugar(lugar)} />}
              titulo={nome}
              subtitulo={funcao}
              fim={status ? <Chip estado={status}>{TEAM_STATUS_LABELS[status]}</Chip> : null}
            />
          ))}
        </ListaDeLinhas>
      </Cartao>
    </View>
  );
}

/**
 * The colour goes with the place in the list, not with the person, and starts over when the
 * colours run out: if there were 4, places 0 and 4 would share the first.
 */
const corDoLugar = (lugar: number) =>
  MINISTRY_LEADER_AVATAR_COLORS[lugar % MINISTRY_LEADER_AVATAR_COLORS.length];

export const ministryTab: MinistryTabEntry = {
  id: 'time',
  label: MINISTRY_TAB_LABELS.time,
  ready: true,
  Screen: MinistryTeamTabScreen,
  // Uses the same option as `ProximoTime`, so that the first read asks for the lines the tab will
  // need.
  primeiraLeitura: (context) => primeirasLinhas(context, { incluirVazias: true }),
};
