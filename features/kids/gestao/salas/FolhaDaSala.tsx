import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useErros } from '@/design/form/campos';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Escolha } from '@/design/kit/Escolha';
import { Folha } from '@/design/kit/Folha';
import { NoRodape } from '@/design/kit/NoRodape';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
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
  type FormularioDaSala,
  normalizarHora,
  quandoDoCulto,
  turmasLivresNoCulto,
  validarSala,
} from '@/features/kids/gestao/salas/regras';
import { useChurchToday } from '@/session/use-church-today';

/** With a room it is changed; otherwise rooms are opened, at this service if one is given. */
export type SalaAberta = { sala?: Sala; cultoInicial?: string };

type FormularioProps = {
  turmas: readonly Turma[];
  /** All of them, whatever the page shows. */
  salas: readonly Sala[];
  cultos: readonly CultoDaSala[];
  acao: Acao;
  aoSalvar: (dados: Omit<DadosDaSala, 'turmaId'>, turmas: readonly string[]) => void;
};

type FolhaDaSalaProps = FormularioProps & { folha: Abertura<SalaAberta> };

/** The sheet in which rooms are opened for a service, or one of them is changed. */
export const FolhaDaSala = ({ folha, ...resto }: FolhaDaSalaProps) => (
  <Folha
    aberta={folha.aberta}
    aoMudar={folha.fechar}
    titulo={folha.com?.sala ? 'Editar sala' : 'Abrir salas'}
    subtitulo="Os cultos vêm do calendário da igreja, em Programação. A sala abre no horário do culto."
  >
    <Formulario key={folha.numero} {...folha.com} {...resto} />
  </Folha>
);

/** As many services show before the others are asked for. */
const PRIMEIROS_CULTOS = 8;

function Formulario({
  sala,
  cultoInicial,
  turmas,
  salas,
  cultos,
  acao,
  aoSalvar,
}: FormularioProps & SalaAberta) {
  const hoje = useChurchToday();
  const textos = useTextos();
  const { lugar, conferido, erros, esquecer, conferir } = useErros<FormularioDaSala>();
  const [cultoId, setCultoId] = useState(sala?.eventoId ?? cultoInicial);
  const [turmaId, setTurmaId] = useState(sala?.turmaId);
  // Every free class gets a room, unless it was unticked.
  const [desmarcadas, setDesmarcadas] = useState<readonly string[]>([]);
  const [capacidade, setCapacidade] = useState(String(sala?.capacidade ?? 15));
  const [horaCheckin, setHoraCheckin] = useState(sala?.horaCheckinInicio ?? '');

  const oferecidos = cultosParaSala(cultos, hoje, sala?.eventoId);
  const culto = oferecidos.find(({ id }) => id === cultoId);
  const livres = turmasLivresNoCulto(turmas, salas, cultoId, sala?.id);
  const marcadas = culto ? livres.flatMap(({ id }) => (desmarcadas.includes(id) ? [] : id)) : [];
  const escolhidas = sala ? turmas.flatMap(({ id }) => (id === turmaId ? id : [])) : marcadas;

  /** What a field complained of goes with the change. */
  const ao =
    <T,>(campos: (keyof FormularioDaSala)[], mudar: (valor: T) => void) =>
    (valor: T) => {
      acao.largar();
      mudar(valor);
      esquecer(campos);
    };
  const escolherCulto = ao(['culto', 'turmas', 'horaCheckin'], (id: string) => {
    setCultoId(id);
    setDesmarcadas([]);
  });
  const escolherTurma = ao(['turmas'], setTurmaId);
  const alternarTurma = ao(['turmas'], (id: string) =>
    setDesmarcadas(
      desmarcadas.includes(id) ? desmarcadas.filter((outra) => outra !== id) : [...desmarcadas, id],
    ),
  );

  const salvar = () => {
    const novos = validarSala({ culto, turmas: escolhidas, capacidade, horaCheckin }, sala);
    if (escolhidas.some((id) => !livres.some((livre) => livre.id === id))) {
      novos.turmas = JA_TEM_SALA;
    }
    if (!conferir(novos) || !culto) return;
    aoSalvar(
      {
        culto,
        capacidade: Number(capacidade),
        horaCheckinInicio: normalizarHora(horaCheckin) || undefined,
      },
      escolhidas,
    );
  };

  return (
    <View style={estilos.campos}>
      <View ref={lugar('culto')}>
        {oferecidos.length === 0 ? (
          <Vazio titulo="Nenhum culto marcado">
            Não há culto no calendário. Os cultos são criados em Programação.
          </Vazio>
        ) : (
          <Cultos
            cultos={oferecidos}
            escolhido={cultoId}
            erro={erros.culto ?? undefined}
            aoEscolher={escolherCulto}
          />
        )}
      </View>
      {sala || culto ? (
        <View ref={lugar('turmas')}>
          {sala ? (
            <GrupoDeOpcoes rotulo="Turma" erro={erros.turmas ?? undefined}>
              {turmas.map((turma, indice) => {
                const livre = livres.includes(turma);
                return (
                  <Escolha
                    key={turma.id}
                    radio
                    inicio={<CorDaTurma cor={turma.cor} />}
                    texto={turma.nome}
                    detalhe={livre ? faixaDaTurma(turma) : 'Já tem sala neste culto'}
                    desabilitada={!livre}
                    marcada={turma.id === turmaId}
                    ultima={indice === turmas.length - 1}
                    onPress={() => escolherTurma(turma.id)}
                  />
                );
              })}
            </GrupoDeOpcoes>
          ) : livres.length === 0 ? (
            <Text style={textos.textoSecundario}>Todas as turmas já têm sala neste culto.</Text>
          ) : (
            <GrupoDeOpcoes multipla rotulo="Turmas" erro={erros.turmas ?? undefined}>
              {livres.map((turma, indice) => (
                <Escolha
                  key={turma.id}
                  inicio={<CorDaTurma cor={turma.cor} />}
                  texto={turma.nome}
                  detalhe={faixaDaTurma(turma)}
                  marcada={marcadas.includes(turma.id)}
                  ultima={indice === livres.length - 1}
                  onPress={() => alternarTurma(turma.id)}
                />
              ))}
            </GrupoDeOpcoes>
          )}
        </View>
      ) : null}
      <View style={estilos.par}>
        <View style={estilos.campo}>
          <CampoDeTexto
            rotulo="Capacidade"
            {...conferido('capacidade')}
            value={capacidade}
            onChangeText={ao(['capacidade'], setCapacidade)}
            keyboardType="number-pad"
            maxLength={3}
          />
        </View>
        <View style={estilos.campo}>
          <CampoDeTexto
            rotulo="Check-in abre às"
            {...conferido('horaCheckin')}
            value={horaCheckin}
            onChangeText={ao(['horaCheckin'], setHoraCheckin)}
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
      <NoRodape>
        {acao.aviso?.tipo === 'erro' ? <TextoDeErro texto={acao.aviso.texto} /> : null}
        <BotaoLargo ocupado={acao.ocupado} disabled={oferecidos.length === 0} onPress={salvar}>
          {rotuloDoBotao(acao.ocupado, sala, marcadas.length)}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}

function rotuloDoBotao(salvando: boolean, sala: Sala | undefined, marcadas: number): string {
  if (salvando) return 'Salvando…';
  if (sala) return 'Salvar alterações';
  return marcadas > 1 ? `Abrir ${marcadas} salas` : 'Abrir sala';
}

type CultosProps = {
  cultos: readonly CultoDaSala[];
  escolhido: string | undefined;
  erro: string | undefined;
  aoEscolher: (id: string) => void;
};

function Cultos({ cultos, escolhido, erro, aoEscolher }: CultosProps) {
  const [todos, setTodos] = useState(false);
  const mostrados = cultos.filter(
    ({ id }, indice) => todos || indice < PRIMEIROS_CULTOS || id === escolhido,
  );
  const escondidos = cultos.length - mostrados.length;
  return (
    <View style={estilos.cultos}>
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
  campos: { gap: 16 },
  cultos: { gap: 10 },
  mais: { flexDirection: 'row' },
  par: { flexDirection: 'row', gap: 12 },
  campo: { flex: 1 },
});
