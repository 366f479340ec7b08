/*
 * Draws the Kids check-in of one family and carries out its two writes, entry and exit. What is on
 * screen is derived from `opcoes` and `hoje` at each drawing; state holds only the marks, the last
 * result and the write in progress. Both writes go through `escrever`, which lets one run at a
 * time and, when the result calls for it, has the lists read again. An exit is first confirmed in
 * a question, while an entry takes the marked children straight away.
 */
import { type ReactNode, useEffect, useRef, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { CheckinDeHoje, CriancaNaSala, OpcaoCheckin } from '@/core/data/checkin/kids-checkin';
import {
  kidsAvailableIds,
  kidsCheckoutConfirmation,
  kidsCheckoutTime,
  reconcileKidsSelection,
} from '@/core/data/checkin/kids-checkin-rules';
import { criarDuvida } from '@/core/data/duvida';
import { CHURCH_TIME_LABEL } from '@/core/domain/church-time';
import { RetornoDoCheckin } from '@/design/feedback/RetornoDoCheckin';
import { Check, Clock } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { Title } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { fazerCheckin, registrarSaida, relerKids } from '@/features/kids/checkin/acoes';
import { GrupoNaSala } from '@/features/kids/checkin/GrupoNaSala';
import { OpcaoDaCrianca } from '@/features/kids/checkin/OpcaoDaCrianca';
import { aindaVale, type Retorno } from '@/features/kids/checkin/retorno';
import { partitionKidsView } from '@/features/kids/checkin/visao';
import { perguntar } from '@/platform/alerts';
import type { MemberResources } from '@/session/member-watcher';
import { useChurchToday } from '@/session/use-church-today';

/**
 * `opcoes` and `hoje` are read together: the view, the children who may go in and the validity of
 * the last result all come from the pair.
 */
type CheckinDaFamiliaProps = {
  resources: MemberResources;
  opcoes: readonly OpcaoCheckin[];
  hoje: CheckinDeHoje;
  /** In place of who is in the room, as long as only old news of that are known. The codes stay. */
  espera?: ReactNode;
};

type Escrita = 'entrada' | 'saida';

/**
 * One shared empty set to start from; marks are changed in copies, so nothing is ever added to it.
 */
const NINGUEM: ReadonlySet<string> = new Set();

/** The guardian's children: those inside with their code, those who left, those who may go in. */
export function CheckinDaFamilia({ resources, opcoes, hoje, espera }: CheckinDaFamiliaProps) {
  const { api, cache, scope } = resources;
  const textos = useTextos();
  const { sobrePrimaria, primaria, textoSecundario } = useCores();
  const visao = partitionKidsView(opcoes, hoje, useChurchToday());
  const { grupos, saidas, alvosDaSaida, faltam, disponiveis, tudoFeito } = visao;

  const podem = kidsAvailableIds(opcoes, hoje);
  // `podiam` is the set of available children against which the marks were last reconciled. It is
  // missing only until the first drawing has done so.
  const [escolha, setEscolha] = useState<{ marcadas: ReadonlySet<string>; podiam?: typeof podem }>({
    marcadas: NINGUEM,
  });
  // Setting state while drawing makes React draw again at once, before anything with outdated
  // marks is shown. The new state stores `podem` as `podiam`, so the next pass finds them equal
  // and stops; without that comparison it would loop.
  if (!escolha.podiam || !iguais(escolha.podiam, podem)) {
    const marcadas = reconcileKidsSelection(escolha.marcadas, podem, escolha.podiam);
    setEscolha({ marcadas, podiam: podem });
  }
  // The button's count and the ids that are sent come from this list, not from the raw marks, so a
  // child who is no longer available is neither counted nor sent.
  const marcadas = disponiveis.filter(({ criancaId }) => escolha.marcadas.has(criancaId));

  const [retorno, setRetorno] = useState<Retorno>();
  const [escrevendo, setEscrevendo] = useState<Escrita>();
  // A ref, because code that resumes after an await must see whether the screen is still there
  // now, not as it was when the write began.
  const aberta = useRef(true);
  const escrita = useRef(false);
  // React calls criarDuvida once, for the first drawing, so every write and the cleanup share the
  // same object.
  const [duvida] = useState(criarDuvida);
  useEffect(() => {
    // React's Strict Mode runs the cleanup and then the effect again on the same component.
    // Without this line the ref would stay false and `escrever` would refuse every tap.
    aberta.current = true;
    return () => {
      aberta.current = false;
      duvida.largar();
    };
  }, [duvida]);

  // The one path for both writes: it takes the lock, clears the previous result, sends, and shows
  // what came back. `enviar` may resolve to undefined; then no result is shown and nothing is read
  // again.
  const escrever = async (
    qual: Escrita,
    enviar: (quem: Parameters<typeof fazerCheckin>[0]) => Promise<Retorno | undefined>,
  ) => {
    // Two taps can come before the next drawing has disabled the button.
    if (escrita.current || !aberta.current) return;
    escrita.current = true;
    setEscrevendo(qual);
    setRetorno(undefined);
    // The lock is released before `duvida.tirar` has finished, so a new write can start while the
    // last one is still in doubt. That older doubt is dropped here first.
    duvida.largar();
    const quem = { client: api, cache, scope, isActive: () => aberta.current };
    const novo = await enviar(quem);
    escrita.current = false;
    setEscrevendo(undefined);
    setRetorno(novo);
    // A result without `chegou` ends here, and so does one that comes after the screen has gone.
    if (!novo?.chegou || !aberta.current) return;
    // The lists alone tell what became of it, once the line is back.
    await duvida.tirar(async () => {
      await relerKids(quem);
      return false;
    });
  };

  // Works on a copy, since changing the set in place would alter state behind React's back.
  // `delete` returns false when the id was absent, and only then is it added: with a marked,
  // tapping b gives a and b, and tapping a then leaves b. `podiam` is carried along, or the next
  // drawing would reconcile as if for the first time.
  const alternar = (id: string) =>
    setEscolha(({ marcadas: antes, podiam }) => {
      const novas = new Set(antes);
      if (!novas.delete(id)) novas.add(id);
      return { marcadas: novas, podiam };
    });

  /** Only those whom the question has named go out, whatever the list says by the time of the answer. */
  const darSaida = async (criancas: readonly CriancaNaSala[]) => {
    const sim = await perguntar({
      titulo: kidsCheckoutConfirmation(criancas),
      confirmar: 'Confirmar saída',
      cancelar: 'Cancelar',
    });
    // The question can stay open for long. `escrever` checks again on its own, so a yes does
    // nothing if the screen has gone or another write is running.
    if (sim) escrever('saida', (quem) => registrarSaida(quem, criancas));
  };

  // True for either write, which disables every child's own exit button. Of the two wide buttons,
  // the one whose write runs shows itself busy and the other is disabled.
  const ocupado = escrevendo !== undefined;
  // While `espera` is there, the title doesn't say that all is done, because `tudoFeito` rests on
  // the old lists. A result disappears as soon as aindaVale no longer accepts it against the
  // current ones.
  const cabeca = (
    <>
      <View style={estilos.cabecalho}>
        <Rotulo>Check-in Kids</Rotulo>
        <Title>{tudoFeito && !espera ? 'Tudo certo' : 'Seus filhos no culto'}</Title>
        <Text style={textos.textoSecundario}>{`Horários no ${CHURCH_TIME_LABEL}`}</Text>
      </View>
      {retorno && aindaVale(retorno, opcoes, hoje) ? (
        <RetornoDoCheckin {...retorno.banner} />
      ) : null}
    </>
  );
  // The groups get no `aoDarSaida` here, so their codes can be shown at the door but nobody can be
  // checked out on old news. This return has to stay below all the hooks, which React needs in the
  // same order at each drawing.
  if (espera) {
    return (
      <>
        {cabeca}
        {espera}
        {grupos.map((grupo) => (
          <GrupoNaSala key={grupo.grupoId} grupo={grupo} baseUrl={api.baseUrl} />
        ))}
      </>
    );
  }
  // The empty state needs all three: nobody available, nobody inside and nobody with the reason
  // JaSaiu. In the list of those missing, `indice` is the place in `opcoes`, not in `faltam`: the
  // third child keeps 2 even when the first two have gone in.
  return (
    <>
      {cabeca}

      {tudoFeito ? (
        <View style={estilos.instrucao}>
          <View aria-hidden style={[estilos.feito, { backgroundColor: primaria }]}>
            <Check size={30} strokeWidth={3} color={sobrePrimaria} />
          </View>
          <Text style={[textos.texto, estilos.centrado]}>
            {hoje.impressaoLigada
              ? 'Mostre este código na porta da sala. A etiqueta sai na impressora.'
              : 'Mostre este código na porta da sala.'}
          </Text>
        </View>
      ) : null}
      {alvosDaSaida.length > 0 ? (
        <BotaoLargo
          disabled={ocupado && escrevendo !== 'saida'}
          ocupado={escrevendo === 'saida'}
          onPress={() => darSaida(alvosDaSaida)}
        >
          {escrevendo === 'saida'
            ? 'Registrando saída…'
            : alvosDaSaida.length === 1
              ? 'Já estou com a criança'
              : 'Já estou com as crianças'}
        </BotaoLargo>
      ) : null}
      {grupos.map((grupo) => (
        <GrupoNaSala
          key={grupo.grupoId}
          grupo={grupo}
          baseUrl={api.baseUrl}
          ocupado={ocupado}
          aoDarSaida={(crianca) => darSaida([crianca])}
        />
      ))}

      {saidas.length > 0 ? (
        <Cartao>
          {saidas.map(({ criancaId, nome, saidaEm }, indice) => (
            <Linha
              key={criancaId}
              primeira={indice === 0}
              titulo={nome}
              subtitulo={
                opcoes.find((opcao) => opcao.criancaId === criancaId && jaSaiu(opcao))?.mensagem
              }
              fim={<Chip>{`saiu às ${kidsCheckoutTime(saidaEm)}`}</Chip>}
            />
          ))}
        </Cartao>
      ) : null}

      {disponiveis.length === 0 && grupos.length === 0 && !opcoes.some(jaSaiu) ? (
        <Vazio
          icone={<Clock size={30} color={textoSecundario} />}
          titulo="Nenhuma sala aberta agora"
        >
          {visao.proximaAberturaTexto}
        </Vazio>
      ) : null}
      {faltam.map((opcao) => (
        <OpcaoDaCrianca
          key={opcao.criancaId}
          opcao={opcao}
          indice={opcoes.findIndex(({ criancaId }) => criancaId === opcao.criancaId)}
          baseUrl={api.baseUrl}
          marcada={escolha.marcadas.has(opcao.criancaId)}
          ocupada={escrevendo === 'entrada'}
          aoTocar={alternar}
        />
      ))}
      {disponiveis.length > 0 ? (
        <>
          <BotaoLargo
            accessibilityLabel={rotuloDoCheckin(escrevendo, marcadas.length)}
            disabled={marcadas.length === 0 || escrevendo === 'saida'}
            ocupado={escrevendo === 'entrada'}
            onPress={() => {
              const ids = marcadas.map(({ criancaId }) => criancaId);
              escrever('entrada', (quem) => fazerCheckin(quem, ids));
            }}
          >
            <Check size={18} color={sobrePrimaria} />
            {rotuloDoCheckin(escrevendo, marcadas.length)}
          </BotaoLargo>
          {visao.horarioSalaTexto ? (
            <Text style={[textos.textoSecundario, estilos.centrado]}>{visao.horarioSalaTexto}</Text>
          ) : null}
        </>
      ) : null}
    </>
  );
}

/**
 * Used both as the visible text and as the accessible label, so the two can't drift apart. A
 * running entry comes before the count; two marked children give "Fazer check-in (2)", and none
 * gives the hint instead of a zero.
 */
function rotuloDoCheckin(escrevendo: Escrita | undefined, quantas: number): string {
  if (escrevendo === 'entrada') return 'Fazendo check-in…';
  return quantas > 0 ? `Fazer check-in (${quantas})` : 'Escolha quem vai para a sala';
}

/** Its room is open, and still the child can't go in. */
const jaSaiu = ({ motivo }: OpcaoCheckin) => motivo === 'JaSaiu';

/**
 * Compares contents, as two sets with the same ids may be different objects. With equal sizes, one
 * direction is enough: a, b against a, c already fails at b.
 */
const iguais = (um: ReadonlySet<string>, outro: ReadonlySet<string>) =>
  um.size === outro.size && [...um].every((id) => outro.has(id));

/**
 * The radius of `feito`, 29, is half its side of 58, which makes it a circle.
 */
const estilos = StyleSheet.create({
  cabecalho: { gap: 2 },
  instrucao: { alignItems: 'center', gap: 10, paddingVertical: 4 },
  feito: {
    width: 58,
    height: 58,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 29,
  },
  centrado: { textAlign: 'center' },
});
