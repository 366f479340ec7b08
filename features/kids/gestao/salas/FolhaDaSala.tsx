/*
 * Shows a sheet with one form for two tasks: opening rooms for several classes at a service, or
 * changing a single room. The opening held in folha decides which, by carrying a room or not. From
 * the chosen service the form derives which classes are still free and which are ticked, again at
 * every render, so that these never have to be kept in step by hand. Saving validates, adds the
 * complaint about a class that is taken, and hands the cleaned values to aoSalvar; the write
 * itself belongs to the screen that shows the sheet.
 */
import { type Ref, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Edicao } from '@/core/data/mudanca';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Escolha } from '@/design/kit/Escolha';
import { Folha } from '@/design/kit/Folha';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import { faixaDaTurma } from '@/features/kids/gestao/criancas/regras';
import { GrupoDeOpcoes } from '@/features/kids/gestao/GrupoDeOpcoes';
import type { CultoDaSala, DadosDaSala, Sala, Turma } from '@/features/kids/gestao/registros';
import { JA_TEM_SALA } from '@/features/kids/gestao/salas/gravar-sala';
import {
  cultosParaSala,
  normalizarHora,
  quandoDoCulto,
  turmasLivresNoCulto,
  validarSala,
} from '@/features/kids/gestao/salas/regras';
import { useChurchToday } from '@/session/use-church-today';

/** With a room it is changed; otherwise rooms are opened, at this service if one is given. */
export type SalaAberta = { sala?: Sala; edicao?: Edicao<Sala>; cultoInicial?: string };

type FormularioProps = {
  turmas: readonly Turma[];
  /** All of them, whatever the page shows. */
  salas: readonly Sala[];
  cultos: readonly CultoDaSala[];
  acao: Acao;
  /**
   * For a changed room the list holds at most one class, for new rooms one id for each room to be
   * opened.
   */
  aoSalvar: (dados: DadosDaSala, turmas: readonly string[]) => Promise<void>;
};

/**
 * The form below is keyed by folha.numero: a new number mounts it afresh, so its starting values
 * are taken from the new opening and nothing typed earlier stays. The edicao in the opening isn't
 * used by the form; the screen reads it back from folha.com when it saves.
 */
type FolhaDaSalaProps = FormularioProps & { folha: Abertura<SalaAberta> };

/** The sheet in which rooms are opened for a service, or one of them is changed. */
export const FolhaDaSala = ({ folha, ...resto }: FolhaDaSalaProps) => (
  <Folha
    aberta={folha.aberta}
    aoMudar={folha.fechar}
    titulo={folha.com?.sala ? 'Editar sala' : 'Abrir salas'}
    subtitulo="Os cultos vêm do calendário da igreja, em Programação. A sala abre no horário do culto."
  >
    <FormularioDasSalas key={folha.numero} {...folha.com} {...resto} />
  </Folha>
);

/** As many services show before the others are asked for. */
const PRIMEIROS_CULTOS = 8;

type Valores = {
  /** The service's id. */
  culto: string;
  /** Of a room that is changed: its class. Of new ones: those that were unticked, for every free class gets a room. */
  turmas: readonly string[];
  /**
   * Both stay text while they are typed. They are turned into a number and an hour only in salvar,
   * after the checks.
   */
  capacidade: string;
  horaCheckin: string;
};

/**
 * Changing a room shows every class as a radio button, the taken ones disabled, so that its own
 * class is seen among the others. Opening rooms shows tick boxes for the free classes alone, and
 * none before a service is chosen.
 */
function FormularioDasSalas({
  sala,
  cultoInicial = '',
  turmas,
  salas,
  cultos,
  acao,
  aoSalvar,
}: FormularioProps & SalaAberta) {
  const hoje = useChurchToday();
  const textos = useTextos();
  // For new rooms the empty list of classes means that none is unticked, so the form starts with
  // all free classes chosen and a capacity of 15. For a changed room the same field holds its
  // class.
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos<Valores>(
    () => ({
      culto: sala?.eventoId ?? cultoInicial,
      turmas: sala ? [sala.turmaId] : [],
      capacidade: String(sala?.capacidade ?? 15),
      horaCheckin: sala?.horaCheckinInicio ?? '',
    }),
    acao.largar,
  );

  const { capacidade, horaCheckin } = valores;
  const oferecidos = cultosParaSala(cultos, hoje, sala?.eventoId);
  // Looked up among the services on offer, not among all. An id that isn't offered gives
  // undefined: no free classes are listed for new rooms, and salvar stops before it writes.
  const culto = oferecidos.find(({ id }) => id === valores.culto);
  const livres = turmasLivresNoCulto(turmas, salas, valores.culto, sala?.id);
  // Turns the stored list into the chosen classes, whichever way it is meant. New rooms with a, b
  // and c free and ['b'] stored: b is included, which isn't false, so it falls out and [a, c]
  // remain. A changed room with ['a'] keeps just a. It is searched for in all classes, not in the
  // free ones, so that a class taken at the newly chosen service stays chosen and can be
  // complained of.
  const escolhidas = (sala ? turmas : culto ? livres : []).flatMap(({ id }) =>
    valores.turmas.includes(id) === Boolean(sala) ? id : [],
  );

  // For new rooms another service forgets what was unticked, so each class free there is ticked
  // again. A changed room keeps its class.
  const escolherCulto = (id: string) =>
    // What the hour complained of was said of the other service.
    mudar({ culto: id, turmas: sala ? valores.turmas : [], horaCheckin });
  // Works the wrong way round at first sight, because the list holds the unticked ones. With a and
  // b free, pressing b stores ['b'] and leaves a chosen; pressing it again empties the list and
  // both are chosen.
  const alternarTurma = (id: string) =>
    mudar({
      turmas: escolhidas.includes(id)
        ? [...valores.turmas, id]
        : valores.turmas.filter((outra) => outra !== id),
    });
  // Gives undefined when nothing is sent, otherwise the promise of aoSalvar.
  const salvar = () => {
    const novos = validarSala({ culto, turmas: escolhidas, capacidade, horaCheckin }, sala);
    // Only a changed room can get here with a class that isn't free, since for new rooms the
    // choice is drawn from livres itself. This complaint replaces whatever validarSala said of the
    // class.
    if (escolhidas.some((id) => !livres.some((livre) => livre.id === id))) {
      novos.turmas = JA_TEM_SALA;
    }
    // The complaints have to be complete before conferir is asked, so the one about a taken class
    // is added above. The test of culto also assures the compiler that the service exists in the
    // call below.
    if (!conferir(novos) || !culto) return undefined;
    // An hour that comes out empty is sent as undefined, not as an empty string: the room then has
    // no hour of its own for the check-in.
    const horaCheckinInicio = normalizarHora(horaCheckin) || undefined;
    return aoSalvar({ culto, capacidade: Number(capacidade), horaCheckinInicio }, escolhidas);
  };

  return (
    <Formulario
      acao={acao}
      rotulo={rotuloDoBotao(sala, escolhidas.length)}
      disabled={oferecidos.length === 0}
      aoSalvar={salvar}
    >
      {oferecidos.length === 0 ? (
        <Vazio titulo="Nenhum culto marcado">
          Não há culto no calendário. Os cultos são criados em Programação.
        </Vazio>
      ) : (
        <Cultos
          ref={lugar('culto')}
          cultos={oferecidos}
          escolhido={valores.culto}
          erro={erros.culto ?? undefined}
          aoEscolher={escolherCulto}
        />
      )}
      {sala ? (
        <GrupoDeOpcoes ref={lugar('turmas')} rotulo="Turma" erro={erros.turmas ?? undefined}>
          {turmas.map((turma, indice) => {
            // Compared by identity, so livres must hold the very objects of turmas. Were they
            // copied on the way, every class would show as taken and be disabled.
            const livre = livres.includes(turma);
            return (
              <Escolha
                key={turma.id}
                radio
                inicio={<CorDaTurma cor={turma.cor} />}
                texto={turma.nome}
                detalhe={livre ? faixaDaTurma(turma) : 'Já tem sala neste culto'}
                desabilitada={!livre}
                marcada={escolhidas.includes(turma.id)}
                ultima={indice === turmas.length - 1}
                onPress={() => mudar({ turmas: [turma.id] })}
              />
            );
          })}
        </GrupoDeOpcoes>
      ) : !culto ? null : livres.length === 0 ? (
        <Text style={textos.textoSecundario}>Todas as turmas já têm sala neste culto.</Text>
      ) : (
        <GrupoDeOpcoes
          multipla
          ref={lugar('turmas')}
          rotulo="Turmas"
          erro={erros.turmas ?? undefined}
        >
          {livres.map((turma, indice) => (
            <Escolha
              key={turma.id}
              inicio={<CorDaTurma cor={turma.cor} />}
              texto={turma.nome}
              detalhe={faixaDaTurma(turma)}
              marcada={escolhidas.includes(turma.id)}
              ultima={indice === livres.length - 1}
              onPress={() => alternarTurma(turma.id)}
            />
          ))}
        </GrupoDeOpcoes>
      )}
      <View style={estilos.par}>
        <View style={estilos.campo}>
          <CampoDeTexto
            rotulo="Capacidade"
            {...deTexto('capacidade')}
            keyboardType="number-pad"
            maxLength={3}
          />
        </View>
        <View style={estilos.campo}>
          <CampoDeTexto
            rotulo="Check-in abre às"
            {...deTexto('horaCheckin')}
            placeholder="08:30"
            keyboardType="numbers-and-punctuation"
            autoCorrect={false}
            maxLength={5}
          />
        </View>
      </View>
      <Text style={textos.ajudaDoCampo}>
        A partir de que horário os responsáveis podem fazer o check-in pelo celular. Em branco, só
        no início do culto. O check-in fecha junto com o culto.
      </Text>
    </Formulario>
  );
}

/**
 * Three ticked classes give 'Abrir 3 salas'. One gives 'Abrir sala', and so does none, where a
 * number would read oddly.
 */
function rotuloDoBotao(sala: Sala | undefined, marcadas: number): string {
  if (sala) return 'Salvar alterações';
  return marcadas > 1 ? `Abrir ${marcadas} salas` : 'Abrir sala';
}

type CultosProps = {
  ref: Ref<View>;
  cultos: readonly CultoDaSala[];
  escolhido: string;
  erro: string | undefined;
  aoEscolher: (id: string) => void;
};

/**
 * Keeps for itself whether the list is unfolded. The choice lives in the form, so unfolding never
 * touches it.
 */
function Cultos({ ref, cultos, escolhido, erro, aoEscolher }: CultosProps) {
  const [todos, setTodos] = useState(false);
  // The chosen service is shown even beyond the first eight, or a room at a later one would open
  // with no service marked. With twelve services and the tenth chosen, nine are shown and three
  // are counted as hidden.
  const mostrados = cultos.filter(
    ({ id }, indice) => todos || indice < PRIMEIROS_CULTOS || id === escolhido,
  );
  // Taken from what is really shown, not from the limit of eight, so that the number on the button
  // is right when the chosen service stands outside the first ones. At zero the button goes.
  const escondidos = cultos.length - mostrados.length;
  return (
    <View ref={ref} style={estilos.cultos}>
      <GrupoDeOpcoes rotulo="Culto" erro={erro}>
        <ListaLonga
          semEstado
          itens={mostrados}
          chave={({ id }) => id}
          linha={(culto, indice) => (
            <Escolha
              radio
              texto={culto.nome}
              detalhe={[quandoDoCulto(culto), culto.local].filter(Boolean).join(' · ')}
              marcada={culto.id === escolhido}
              ultima={indice === mostrados.length - 1}
              onPress={() => aoEscolher(culto.id)}
            />
          )}
        />
      </GrupoDeOpcoes>
      {escondidos > 0 ? (
        <View style={estilos.mais}>
          <BotaoPequeno label={`Ver mais cultos (${escondidos})`} onPress={() => setTodos(true)} />
        </View>
      ) : null}
    </View>
  );
}

const estilos = StyleSheet.create({
  cultos: { gap: 10 },
  mais: { flexDirection: 'row' },
  par: { flexDirection: 'row', gap: 12 },
  campo: { flex: 1 },
});
