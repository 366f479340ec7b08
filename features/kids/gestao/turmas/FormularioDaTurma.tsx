/*
 * Shows the fields of one class and, once they pass validation, hands a whole Turma to its caller.
 * Typed text lives in useCampos until saving: validarTurma judges it, conferir decides whether to
 * go on, and turmaDoFormulario turns it into the record. Creating and editing share this path and
 * differ in whether `turma` is given. Nothing is sent from here; that is left to aoSalvar.
 */
import { Pressable, StyleSheet, View } from 'react-native';
import { textoSobreCor } from '@/design/colors';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { useTravado } from '@/design/form/travado';
import { Check } from '@/design/icons';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useCores } from '@/design/theme';
import type { Turma } from '@/features/kids/gestao/registros';
import {
  CORES_DE_TURMA,
  formularioDaTurma,
  turmaDoFormulario,
  validarTurma,
} from '@/features/kids/gestao/turmas/regras';
import { comEspaco } from '@/platform/space-key';

type FormularioDaTurmaProps = {
  /** Missing for a new one. */
  turma?: Turma;
  /**
   * The caller's own action: Formulario works with it, and useCampos gets its `largar`.
   * TurmasKidsScreen shows the notice of the same one.
   */
  acao: Acao;
  aoSalvar: (turma: Turma) => Promise<void>;
};

export function FormularioDaTurma({ turma, acao, aoSalvar }: FormularioDaTurmaProps) {
  // The starting values come from `turma`. TurmasKidsScreen keys the form by the sheet's number,
  // so a new number mounts a new form that begins from its own class.
  const { valores, erros, mudar, deTexto, conferir } = useCampos(
    () => formularioDaTurma(turma),
    acao.largar,
  );
  const { destrutivo } = useCores();
  // An error about the ages is kept under faixaMin alone, though it concerns the pair. So both
  // boxes take this border, the text stands once below them, and typing a maximum passes the
  // unchanged minimum to `mudar` too.
  const comErro = erros.faixaMin ? { borderColor: destrutivo } : undefined;
  // The order matters: aoSalvar isn't reached unless conferir accepts what validarTurma found. Its
  // promise is returned, so that Formulario can follow the saving.
  const salvar = () =>
    conferir(validarTurma(valores)) && aoSalvar(turmaDoFormulario(valores, turma));
  return (
    <Formulario acao={acao} rotulo={turma ? 'Salvar alterações' : 'Criar turma'} aoSalvar={salvar}>
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        placeholder="Ex.: Sementinhas"
        autoCapitalize="words"
        maxLength={100}
      />
      <View style={estilos.par}>
        <View style={estilos.idades}>
          <View style={estilos.idade}>
            <CampoDeTexto
              rotulo="Idade mínima"
              {...deTexto('faixaMin')}
              // Said of both, under both.
              erro={undefined}
              style={comErro}
              keyboardType="number-pad"
              maxLength={2}
            />
          </View>
          <View style={estilos.idade}>
            <CampoDeTexto
              rotulo="Idade máxima"
              {...deTexto('faixaMax')}
              onChangeText={(faixaMax) => mudar({ faixaMax, faixaMin: valores.faixaMin })}
              style={comErro}
              keyboardType="number-pad"
              maxLength={2}
            />
          </View>
        </View>
        <TextoDeErro texto={erros.faixaMin} />
      </View>
      <CampoDeTexto
        rotulo="Sala"
        {...deTexto('sala')}
        placeholder="Ex.: Sala 1"
        autoCapitalize="sentences"
        maxLength={100}
      />
      <CampoRotulado ditoPeloCampo rotulo="Cor da turma">
        <View role="radiogroup" aria-label="Cor da turma" style={estilos.cores}>
          {CORES_DE_TURMA.map(([cor, nome]) => (
            <Amostra
              key={cor}
              cor={cor}
              nome={nome}
              marcada={cor.toLowerCase() === valores.cor.toLowerCase()}
              aoTocar={() => mudar({ cor })}
            />
          ))}
        </View>
      </CampoRotulado>
    </Formulario>
  );
}

/**
 * `marcada` comes from comparing colours without regard to case: a class saved with #FFAA00 marks
 * the swatch #ffaa00. A colour that isn't in CORES_DE_TURMA marks none.
 */
type AmostraProps = { cor: string; nome: string; marcada: boolean; aoTocar: () => void };

/**
 * A swatch shows no text, so `nome` is what a screen reader has to tell one colour from another.
 */
function Amostra({ cor, nome, marcada, aoTocar }: AmostraProps) {
  const { texto } = useCores();
  const travado = useTravado();
  return (
    <Pressable
      role="radio"
      aria-label={nome}
      aria-checked={marcada}
      disabled={travado}
      onPress={aoTocar}
      {...comEspaco(aoTocar)}
      style={({ pressed }) => [
        estilos.amostra,
        { backgroundColor: cor },
        marcada && { borderWidth: 3, borderColor: texto },
        pressed && estilos.pressionada,
      ]}
    >
      {marcada ? <Check size={20} strokeWidth={3} color={textoSobreCor(cor)} /> : null}
    </Pressable>
  );
}

/**
 * The radius is half of 44, which makes a circle, and React Native draws the border inside that
 * size, so marking a swatch moves none of its neighbours. A row 320 wide holds six: 6 × 44 + 5 ×
 * 10 = 314.
 */
const estilos = StyleSheet.create({
  par: { gap: 6 },
  idades: { flexDirection: 'row', gap: 12 },
  idade: { flex: 1 },
  cores: { flexDirection: 'row', flexWrap: 'wrap', gap: 10 },
  amostra: {
    width: 44,
    height: 44,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 22,
  },
  pressionada: { opacity: 0.75 },
});
