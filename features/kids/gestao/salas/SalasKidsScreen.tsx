/*
 * Lists the rooms of a ministry by service, for today, the coming days or the past, optionally for
 * one class, and opens new ones through the sheet. Rooms and the calendar are read apart and both
 * must be there before a list is shown. From the two, filtered by class, the groups of all three
 * periods are built at each render; the chosen period picks one and a counter limits how many
 * services appear. Saving writes the rooms, reads them again and closes the sheet if it went well.
 * Pressing a room leads to its roll call.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { readOnceMore } from '@/core/data/data-cache';
import { rotaDaGestao } from '@/core/rotas';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Lida } from '@/design/feedback/Lida';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { FiltrosEmPilula } from '@/design/kit/FiltrosEmPilula';
import { Vazio } from '@/design/kit/Vazio';
import { gestaoKidsKeys } from '@/features/kids/gestao/dados';
import { useCultos, useSalasKids, useTurmasKids } from '@/features/kids/gestao/leituras';
import type { DadosDaSala } from '@/features/kids/gestao/registros';
import { FolhaDaSala, type SalaAberta } from '@/features/kids/gestao/salas/FolhaDaSala';
import { GrupoDoCulto } from '@/features/kids/gestao/salas/GrupoDoCulto';
import { aberturaDeSalas, textoDasAbertas } from '@/features/kids/gestao/salas/gravar-sala';
import {
  agruparSalasPorCulto,
  type GrupoDeSalas,
  type PeriodoDasSalas,
} from '@/features/kids/gestao/salas/regras';
import { useRelerSalas } from '@/features/kids/gestao/salas/reler';
import type { Gestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useNaFrenteDesde } from '@/session/use-ao-aparecer';
import { useChurchToday } from '@/session/use-church-today';

/** Which class meets at which service, today, soon and in the past. */
export const SalasKidsScreen = ({ ministerioId }: { ministerioId: string }) => (
  <TelaDaGestao
    ministerioId={ministerioId}
    titulo="Salas"
    descricao="As salas abrem nos cultos do calendário da igreja."
    exige="kids"
    aoAtualizar={useRelerSalas(ministerioId)}
  >
    {(gestao) => <Salas gestao={gestao} />}
  </TelaDaGestao>
);

/**
 * The constant tuples keep the exact period names, so that each can serve as a key into porPeriodo
 * and as the filter's value.
 */
const PERIODOS = [
  ['hoje', 'Hoje'],
  ['proximas', 'Próximas'],
  ['historico', 'Histórico'],
] as const;

const SEM_SALAS: Record<PeriodoDasSalas, { titulo: string; texto?: string }> = {
  hoje: {
    titulo: 'Nenhum culto hoje no calendário da igreja.',
    texto: 'Os cultos são criados em Programação.',
  },
  proximas: {
    titulo: 'Nenhum culto marcado no calendário da igreja.',
    texto: 'Os cultos são criados em Programação.',
  },
  historico: { titulo: 'Nenhuma sala no histórico.' },
};

/** So many services at first, and so many more at each press. */
const DE_CADA_VEZ = 8;

/**
 * Counts rooms, not services: groups with 3, 0 and 2 rooms give 5, though three services are
 * listed.
 */
const quantasSalas = (grupos: readonly GrupoDeSalas[]) =>
  grupos.reduce((total, { salas }) => total + salas.length, 0);

function Salas({ gestao: { resources, ministerio } }: { gestao: Gestao }) {
  const { cache, scope } = resources;
  const salas = useSalasKids(ministerio.id);
  // Kept beside the list below to tell classes not yet read from a church without any. Rooms can
  // be opened only once they are read, and only then is a missing class called removed.
  const turmasLidas = useTurmasKids(ministerio.id)?.data;
  const turmas = turmasLidas ?? [];
  const { agenda, cultos = [] } = useCultos();
  const acao = useAcao(
    () => readOnceMore(cache, gestaoKidsKeys.salas(scope, ministerio.id)),
    'Não foi possível salvar a sala. Verifique a conexão.',
  );
  const folha = useAbertura<SalaAberta>();
  const hoje = useChurchToday();
  const naFrenteDesde = useNaFrenteDesde();
  const [periodo, setPeriodo] = useState<PeriodoDasSalas>('hoje');
  // An empty string stands for all classes, both in the filter's first option and in the tests
  // below.
  const [turmaId, setTurmaId] = useState('');
  // Counts services, not rooms; a service without rooms takes a place as well.
  const [mostrados, setMostrados] = useState(DE_CADA_VEZ);

  // Until both are read the pills show no number, for a 0 would look like a true count.
  const lidas = salas?.data !== undefined && agenda?.data !== undefined;
  // Takes the place of the calendar's own refetch in the outer Lida. If both readings have failed,
  // one press repeats both; whichever succeeded is left alone.
  const relerFalhas = () => {
    for (const leitura of [agenda, salas]) if (leitura?.isError) leitura.refetch();
  };
  // The sheet gets this list unfiltered. Given daTurma instead, a class could look free at a
  // service where its room was merely filtered out.
  const todas = salas?.data ?? [];
  const daTurma = turmaId ? todas.filter((sala) => sala.turmaId === turmaId) : todas;
  // With a class chosen, services without a room of it aren't asked for. They would otherwise
  // appear with the text that no room is open, although other classes may have one there.
  const agrupar = (qual: PeriodoDasSalas) =>
    agruparSalasPorCulto({
      salas: daTurma,
      cultos,
      hoje,
      periodo: qual,
      comCultosVazios: !turmaId,
    });
  // All three are built even though one is shown, because each pill carries its own number. The
  // class filter applies to those numbers too.
  const porPeriodo = {
    hoje: agrupar('hoje'),
    proximas: agrupar('proximas'),
    historico: agrupar('historico'),
  };
  const grupos = porPeriodo[periodo];
  // With 20 services and 8 shown, 12 remain; one press shows 16 and leaves 4. The next sets the
  // limit to 24, this falls to -4 and the button goes.
  const restantes = grupos.length - mostrados;

  // The large button calls this through an arrow function, so that the press event isn't taken for
  // a service's id. The groups pass theirs directly, and the sheet starts with that service.
  const abrir = (cultoInicial?: string) => {
    acao.setAviso(null);
    folha.abrir({ cultoInicial });
  };
  const salvar = async (dados: DadosDaSala, escolhidas: readonly string[]) => {
    // The text is made from the rooms that were opened and the number asked for, so the notice can
    // speak of both.
    const salvou = await escrever(acao, aberturaDeSalas(resources, dados, escolhidas), (abertas) =>
      textoDasAbertas(abertas, escolhidas.length),
    );
    // After a failure the sheet stays open with the choices made, ready for another try.
    if (salvou) folha.fechar();
  };

  return (
    <>
      <BotaoLargo disabled={!lidas || !turmasLidas} onPress={() => abrir()}>
        Abrir salas
      </BotaoLargo>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <FiltrosEmPilula<PeriodoDasSalas>
        rotulo="Quando"
        valor={periodo}
        aoMudar={(novo) => {
          setPeriodo(novo);
          // Another period starts with the first eight services again, however far the previous
          // list had been unfolded.
          setMostrados(DE_CADA_VEZ);
        }}
        opcoes={PERIODOS.map(([valor, nome]) => ({
          valor,
          rotulo: lidas ? `${nome} (${quantasSalas(porPeriodo[valor])})` : nome,
        }))}
      />
      {/* In its place before it is known: no room must move under a finger. */}
      {turmasLidas && turmas.length < 2 ? null : (
        <FiltrosEmPilula
          rotulo="Turma"
          valor={turmaId}
          aoMudar={setTurmaId}
          opcoes={[
            { valor: '', rotulo: 'Todas as turmas' },
            ...turmas.map(({ id, nome }) => ({ valor: id, rotulo: nome })),
          ]}
        />
      )}
      <Lida
        leitura={agenda && { ...agenda, refetch: relerFalhas }}
        antiga="esconder"
        carregando="Carregando salas…"
      >
        {() => (
          <Lida
            leitura={salas}
            antiga="esconder"
            // Who is inside now is of today alone; the other lists stand where they were left.
            naFrenteDesde={periodo === 'hoje' ? naFrenteDesde : undefined}
            carregando="Carregando salas…"
          >
            {() =>
              grupos.length === 0 ? (
                <SemSalas periodo={periodo} comTurma={turmaId !== ''} />
              ) : (
                <>
                  {grupos.slice(0, mostrados).map((grupo) => (
                    <GrupoDoCulto
                      key={grupo.chave}
                      ministerioId={ministerio.id}
                      hoje={periodo === 'hoje'}
                      grupo={grupo}
                      turmas={turmasLidas}
                      aoAbrirSala={periodo === 'historico' || !turmasLidas ? undefined : abrir}
                      aoVerSala={(sala) =>
                        router.navigate(rotaDaGestao('kids-sala', ministerio.id, { sala }))
                      }
                    />
                  ))}
                  {restantes > 0 ? (
                    <BotaoLargo secundaria onPress={() => setMostrados(mostrados + DE_CADA_VEZ)}>
                      {`Mostrar mais cultos (${restantes})`}
                    </BotaoLargo>
                  ) : null}
                </>
              )
            }
          </Lida>
        )}
      </Lida>
      <FolhaDaSala
        folha={folha}
        turmas={turmas}
        salas={todas}
        cultos={cultos}
        acao={acao}
        aoSalvar={salvar}
      />
    </>
  );
}

/**
 * With a class chosen the emptiness may come from the filter, so the texts about the calendar
 * would mislead. A plain title stands there instead, without further text.
 */
function SemSalas({ periodo, comTurma }: { periodo: PeriodoDasSalas; comTurma: boolean }) {
  const { titulo, texto } = comTurma ? { titulo: 'Nenhuma sala encontrada' } : SEM_SALAS[periodo];
  return <Vazio titulo={titulo}>{texto}</Vazio>;
}
