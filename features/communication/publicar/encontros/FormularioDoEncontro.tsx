import { StyleSheet, Text, View } from 'react-native';
import { DIAS3, diaDaSemanaPorExtenso, diaPorExtenso } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { Chave } from '@/design/form/Chave';
import { useCampos } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { NoRodape } from '@/design/kit/NoRodape';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useAVista } from '@/design/list/a-vista';
import {
  type CamposDoEncontro,
  camposDoEncontro,
  type Encontro,
} from '@/features/communication/publicar/encontros/dados';
import {
  CATEGORIAS_DO_ENCONTRO,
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

type FormularioDoEncontroProps = {
  /** Missing for a new one. */
  encontro?: Encontro;
  hoje: string;
  acao: Acao;
  /** `datas`: those of a repetition; none for a single meeting. */
  aoSalvar: (campos: CamposDoEncontro, datas: readonly string[]) => void;
};

type Valores = Omit<CamposDoEncontro, 'vagas'> & {
  /** As typed. */
  vagas: string;
  repeticao: EscolhaDeRepeticao;
};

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
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos<Valores>(() => {
    const campos = encontro ? camposDoEncontro(encontro) : encontroEmBranco(hoje);
    return { ...campos, vagas: `${campos.vagas || ''}`, repeticao: SEM_REPETICAO };
  }, acao.largar);
  const { data, hora, categoria, visibilidade, mostrarNoSite, cancelado, repeticao } = valores;
  const datas = datasDaEscolha(data, repeticao);
  const paraTodos = visibilidade === 'igreja';

  const salvar = () => {
    const { repeticao: _, ...resto } = valores;
    const campos = { ...resto, vagas: Number(valores.vagas) };
    const { mapsUrl, ...acima } = validarEncontro(campos, valores.vagas);
    const problemas = { ...acima, mapsUrl, repeticao: problemaDaEscolha(data, repeticao) };
    if (conferir(problemas)) aoSalvar(campos, datas);
  };

  return (
    <View style={proprios.campos}>
      <CampoDeTexto
        rotulo="Título"
        {...deTexto('titulo')}
        placeholder="Ex.: Ensaio geral"
        autoCapitalize="sentences"
      />
      <View style={proprios.ladoALado}>
        <View ref={lugar('data')} style={proprios.metade}>
          <CampoDeDataOuHora
            rotulo="Data"
            modo="date"
            valor={data}
            falado={diaPorExtenso(data)}
            aoMudar={(dia) => mudar({ data: dia })}
            erro={erros.data ?? undefined}
          />
        </View>
        <View ref={lugar('hora')} style={proprios.metade}>
          <CampoDeDataOuHora
            rotulo="Hora"
            modo="time"
            valor={hora}
            vazio="Sem hora"
            aoMudar={(nova) => mudar({ hora: nova })}
            erro={erros.hora ?? undefined}
          />
        </View>
      </View>
      <CampoDeTexto rotulo="Local" {...deTexto('local')} autoCapitalize="sentences" />
      <Opcoes
        rotulo="Categoria"
        opcoes={CATEGORIAS_DO_ENCONTRO}
        valor={categoria}
        aoMudar={(nova) => mudar({ categoria: nova })}
      />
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
      {encontro ? null : (
        <View ref={lugar('repeticao')}>
          <Repeticao
            inicio={data}
            escolha={repeticao}
            quantos={datas.length}
            erro={erros.repeticao ?? undefined}
            aoMudar={(nova) => mudar({ repeticao: nova })}
          />
        </View>
      )}
      {encontro?.serieId ? (
        <Text style={estilos.textoSecundario}>
          Este encontro faz parte de uma repetição. A mudança vale só para ele; os outros dias
          continuam como estão.
        </Text>
      ) : null}
      <Opcoes
        rotulo="Quem vê"
        opcoes={QUEM_VE}
        valor={visibilidade}
        ajuda={QUEM_VE.find(({ valor }) => valor === visibilidade)?.ajuda}
        aoMudar={(nova) => mudar({ visibilidade: nova })}
      />
      <Chave
        rotulo="Mostrar no site"
        ajuda={
          paraTodos
            ? 'Aparece na agenda pública do site da igreja, que qualquer pessoa vê.'
            : 'Só encontros para toda a igreja podem aparecer no site da igreja.'
        }
        valor={paraTodos && mostrarNoSite}
        desabilitado={!paraTodos}
        aoMudar={(mostra) => mudar({ mostrarNoSite: mostra })}
      />
      {encontro ? (
        <Chave
          rotulo="Encontro cancelado"
          ajuda="Continua na agenda, marcado como cancelado."
          valor={cancelado}
          aoMudar={(cancela) => mudar({ cancelado: cancela })}
        />
      ) : null}
      <NoRodape>
        {acao.aviso?.tipo === 'erro' ? <TextoDeErro texto={acao.aviso.texto} /> : null}
        <BotaoLargo testID="encontro-salvar" disabled={acao.ocupado} onPress={salvar}>
          {encontro
            ? 'Salvar'
            : datas.length > 0
              ? `Publicar ${datas.length} encontros`
              : 'Publicar'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}

type RepeticaoProps = {
  inicio: string;
  escolha: EscolhaDeRepeticao;
  quantos: number;
  erro: string | undefined;
  aoMudar: (escolha: EscolhaDeRepeticao) => void;
};

/** Puts the same meeting on several days at once. */
function Repeticao({ inicio, escolha, quantos, erro, aoMudar }: RepeticaoProps) {
  const { ativa, fim, dias } = escolha;
  const quando = descreverDias(dias) || 'Escolha os dias';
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
              const outros = dias.filter((outro) => outro !== dia);
              const novos = outros.length < dias.length ? outros : [...dias, dia];
              aoMudar({ ...escolha, dias: novos.sort((a, b) => a - b) });
            }}
          />
          <CampoDeDataOuHora
            rotulo="Até quando"
            modo="date"
            valor={fim}
            falado={diaPorExtenso(fim)}
            minimo={inicio}
            aoMudar={(dia) => aoMudar({ ...escolha, fim: dia })}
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
