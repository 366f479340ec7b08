/*
 * Form for one meeting, used both to create and to edit. useCampos holds all the values, including
 * the choice of repetition, and the dates of a series are derived from that choice on each render
 * rather than stored. Saving turns the typed values into CamposDoEncontro, checks them, and hands
 * fields and dates to aoSalvar only if the check passes. Repeticao keeps no choice of its own: it
 * shows the value it gets and reports a complete new one upward.
 */
import { StyleSheet, Text, View } from 'react-native';
import { DIAS3, diaDaSemanaPorExtenso, diaPorExtenso } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { Chave } from '@/design/form/Chave';
import { type Conferido, useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import { useAVista } from '@/design/list/a-vista';
import { CATEGORIAS_DO_ENCONTRO } from '@/features/communication/encontros/categorias';
import {
  encontroEmBranco,
  QUEM_VE,
  validarEncontro,
} from '@/features/communication/publicar/encontros/regras';
import {
  datasDaEscolha,
  descreverDias,
  type EscolhaDeRepeticao,
  ligarRepeticao,
  problemaDaEscolha,
  SEM_REPETICAO,
} from '@/features/communication/publicar/encontros/repeticao';
import {
  type CamposDoEncontro,
  camposDoEncontro,
  type Encontro,
} from '@/features/communication/registros';

type FormularioDoEncontroProps = {
  /** Missing for a new one. */
  encontro?: Encontro;
  hoje: string;
  acao: Acao;
  /** `datas`: those of a repetition; none for a single meeting. */
  aoSalvar: (campos: CamposDoEncontro, datas: readonly string[]) => Promise<void>;
};

/**
 * The number of places is text here, so that an empty field can stay empty while typing; salvar
 * makes the number.
 */
type Valores = Omit<CamposDoEncontro, 'vagas'> & {
  /** As typed. */
  vagas: string;
  repeticao: EscolhaDeRepeticao;
};

/**
 * The position in DIAS3 serves as the day's value, and the same number gives the full name for the
 * accessible label.
 */
const OPCOES_DE_DIA = DIAS3.map((rotulo, valor) => ({
  valor,
  rotulo,
  rotuloAcessivel: diaDaSemanaPorExtenso(valor),
}));

export function FormularioDoEncontro({
  encontro,
  hoje,
  acao,
  aoSalvar,
}: FormularioDoEncontroProps) {
  const estilos = useEstilosDaGestao();
  // A vagas of 0 starts as an empty field, which stands for no limit. An existing meeting starts
  // without repetition and is shown no switch for it, so it can't be turned into a series here.
  const { valores, deTexto, em, conferir } = useCampos<Valores>(() => {
    const campos = encontro ? camposDoEncontro(encontro) : encontroEmBranco(hoje);
    return { ...campos, vagas: `${campos.vagas || ''}`, repeticao: SEM_REPETICAO };
  }, acao.largar);
  const { data, visibilidade, mostrarNoSite, repeticao } = valores;
  // One result serves both the count on the button and what is saved, so the number announced is
  // the number of dates handed over.
  const datas = datasDaEscolha(data, repeticao);
  const paraTodos = visibilidade === 'igreja';

  const salvar = () => {
    // The repetition is taken out, as it is no field of the meeting. Number('') is 0, so an empty
    // vagas goes out as 0, and "12" as 12. The typed text goes to validarEncontro as well, because
    // the number alone can't tell an empty field from a typed 0.
    const { repeticao: _, ...resto } = valores;
    const campos = { ...resto, vagas: Number(valores.vagas) };
    // Taken out and put back so that the keys follow the form: mapsUrl comes after the other
    // problems validarEncontro gives, and the repetition right after it.
    const { mapsUrl, ...acima } = validarEncontro(campos, valores.vagas);
    const problemas = { ...acima, mapsUrl, repeticao: problemaDaEscolha(data, repeticao) };
    // Where conferir answers with something falsy, that answer is returned and aoSalvar is not
    // called.
    return conferir(problemas) && aoSalvar(campos, datas);
  };

  return (
    <Formulario
      acao={acao}
      testID="encontro-salvar"
      rotulo={
        encontro ? 'Salvar' : datas.length > 0 ? `Publicar ${datas.length} encontros` : 'Publicar'
      }
      aoSalvar={salvar}
    >
      <CampoDeTexto
        rotulo="Título"
        {...deTexto('titulo')}
        placeholder="Ex.: Ensaio geral"
        autoCapitalize="sentences"
      />
      <View style={proprios.ladoALado}>
        <View style={proprios.metade}>
          <CampoDeDataOuHora
            rotulo="Data"
            modo="date"
            {...em('data')}
            falado={diaPorExtenso(data)}
          />
        </View>
        <View style={proprios.metade}>
          <CampoDeDataOuHora rotulo="Hora" modo="time" {...em('hora')} vazio="Sem hora" />
        </View>
      </View>
      <CampoDeTexto rotulo="Local" {...deTexto('local')} autoCapitalize="sentences" />
      <Opcoes rotulo="Categoria" opcoes={CATEGORIAS_DO_ENCONTRO} {...em('categoria')} />
      <CampoDeTexto
        rotulo="Vagas (opcional)"
        {...deTexto('vagas')}
        ajuda="Deixe vazio para não limitar."
        keyboardType="number-pad"
        maxLength={4}
      />
      <CampoDeTexto
        rotulo="Descrição (opcional)"
        {...deTexto('descricao')}
        multiline
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Link do mapa (opcional)"
        {...deTexto('mapsUrl')}
        placeholder="https://mapa.exemplo/templo"
        keyboardType="url"
        autoCapitalize="none"
        autoCorrect={false}
      />
      {encontro ? null : <Repeticao inicio={data} quantos={datas.length} {...em('repeticao')} />}
      {encontro?.serieId ? (
        <Text style={estilos.textoSecundario}>
          Este encontro faz parte de uma repetição. A mudança vale só para ele; os outros dias
          continuam como estão.
        </Text>
      ) : null}
      <Opcoes
        rotulo="Quem vê"
        opcoes={QUEM_VE}
        {...em('visibilidade')}
        ajuda={QUEM_VE.find(({ valor }) => valor === visibilidade)?.ajuda}
      />
      <Chave
        rotulo="Mostrar no site"
        ajuda={
          paraTodos
            ? 'Aparece na agenda pública do site da igreja, que qualquer pessoa vê.'
            : 'Só encontros para toda a igreja podem aparecer no site da igreja.'
        }
        {...em('mostrarNoSite')}
        valor={paraTodos && mostrarNoSite}
        desabilitado={!paraTodos}
      />
      {encontro ? (
        <Chave
          rotulo="Encontro cancelado"
          ajuda="Continua na agenda, marcado como cancelado."
          {...em('cancelado')}
        />
      ) : null}
    </Formulario>
  );
}

/**
 * The ref and erro used below both go to the end date, so a problem with the repetition as a whole
 * is shown at that field.
 */
type RepeticaoProps = Conferido & {
  inicio: string;
  quantos: number;
  valor: EscolhaDeRepeticao;
  /**
   * Gets the complete choice each time. Switching off hands over SEM_REPETICAO, so the chosen days
   * and end are gone, and switching on again starts afresh from inicio.
   */
  aoMudar: (escolha: EscolhaDeRepeticao) => void;
};

/** Puts the same meeting on several days at once. */
function Repeticao({ inicio, quantos, valor, aoMudar, ref, erro }: RepeticaoProps) {
  const { ativa, fim, dias } = valor;
  const quando = descreverDias(dias) || 'Escolha os dias';
  // With no dates yet the second part is false, and is filtered out before the two are joined.
  const ajuda = [quando, quantos > 0 && `${quantos} encontros`];
  // Its choices open below the switch.
  const bloco = useAVista(ativa);
  return (
    <View ref={bloco} style={proprios.campos}>
      <Chave
        rotulo="Repetir este encontro"
        ajuda={
          ativa ? ajuda.filter(Boolean).join(' · ') : 'Cria um encontro em cada data, de uma vez.'
        }
        valor={ativa}
        aoMudar={(liga) => aoMudar(liga ? ligarRepeticao(inicio) : SEM_REPETICAO)}
      />
      {ativa ? (
        <>
          <Opcoes
            multipla
            rotulo="Nos dias"
            opcoes={OPCOES_DE_DIA}
            valor={dias}
            aoMudar={(dia) => {
              // Pressing a day toggles it. With [1, 3], pressing 3 leaves [1], which is shorter,
              // so the day is removed; pressing 0 changes no length, so it is added and sorted
              // into [0, 1, 3]. The sort works in place, but on a fresh array, so the current
              // value is not touched.
              const outros = dias.filter((outro) => outro !== dia);
              const novos = outros.length < dias.length ? outros : [...dias, dia];
              aoMudar({ ...valor, dias: novos.sort((a, b) => a - b) });
            }}
          />
          <CampoDeDataOuHora
            rotulo="Até quando"
            modo="date"
            valor={fim}
            falado={diaPorExtenso(fim)}
            minimo={inicio}
            aoMudar={(dia) => aoMudar({ ...valor, fim: dia })}
            ref={ref}
            erro={erro}
          />
        </>
      ) : null}
    </View>
  );
}

const proprios = StyleSheet.create({
  campos: { gap: 16 },
  ladoALado: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  metade: { flexGrow: 1, flexBasis: 130 },
});
