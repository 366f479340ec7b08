import type { LucideIcon } from 'lucide-react-native';
import { StyleSheet, Text, View } from 'react-native';
import type { CultoDoMes } from '@/core/data/schedule-months';
import { diaDaSemana, diaMes, diaPorExtenso } from '@/core/domain/datas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { Chave } from '@/design/form/Chave';
import type { useErros } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { CalendarDays, Clock, MapPin } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Rotulo } from '@/design/kit/Rotulo';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import {
  type ErrosDoRascunho,
  MAX_LOCAL_DA_ESCALA,
  MAX_OBSERVACOES_DA_ESCALA,
  MAX_TITULO_DA_ESCALA,
  type RascunhoDaEscala,
  type TipoDaEscala,
} from '@/features/schedule-building/formulario/rascunho';
import {
  REPETICOES_DA_ESCALA,
  ROTULO_DA_REPETICAO,
  resumoDaRepeticao,
} from '@/features/schedule-building/formulario/repeticao';

type AbaDeDetalhesProps = {
  tipo: TipoDaEscala;
  /** The church doesn't have it yet, and may make a series of it. */
  nova: boolean;
  rascunho: RascunhoDaEscala;
  mudar: (mudancas: Partial<RascunhoDaEscala>) => void;
  erros: ErrosDoRascunho;
  lugar: ReturnType<typeof useErros<RascunhoDaEscala>>['lugar'];
  culto?: CultoDoMes;
  /** While a save runs: what changed now would not go with it. */
  ocupado: boolean;
};

/** What a schedule is for, when and where, and who sees it. */
export function AbaDeDetalhes({
  tipo,
  nova,
  rascunho,
  mudar,
  erros,
  lugar,
  culto,
  ocupado,
}: AbaDeDetalhesProps) {
  const estilosDaGestao = useEstilosDaGestao();
  const doCulto = tipo === 'culto';
  const { nome, observacoes, publicar, pedirConfirmacao } = rascunho;
  return (
    <>
      {doCulto ? <CultoDaAgenda rascunho={rascunho} nome={culto?.nome} /> : <SoDoMinisterio />}
      <Cartao style={estilosDaGestao.cartao}>
        <CampoDeTexto
          ref={lugar('nome')}
          testID="escala-titulo"
          rotulo={doCulto ? 'Título (opcional)' : 'Título'}
          value={nome}
          onChangeText={(novo) => mudar({ nome: novo })}
          placeholder={doCulto ? culto?.nome || 'Nome do culto' : 'Ex.: Ensaio'}
          maxLength={MAX_TITULO_DA_ESCALA}
          autoCapitalize="sentences"
          editable={!ocupado}
          ajuda={doCulto ? 'Em branco, fica o nome do culto.' : undefined}
          erro={erros.nome}
        />
        {doCulto ? null : (
          <QuandoEOnde
            rascunho={rascunho}
            mudar={mudar}
            erros={erros}
            lugar={lugar}
            ocupado={ocupado}
          />
        )}
        {!doCulto && nova ? (
          <Repeticao
            rascunho={rascunho}
            mudar={mudar}
            erros={erros}
            lugar={lugar}
            ocupado={ocupado}
          />
        ) : null}
        <CampoDeTexto
          ref={lugar('observacoes')}
          testID="escala-observacoes"
          rotulo="Observações"
          multiline
          value={observacoes}
          onChangeText={(novo) => mudar({ observacoes: novo })}
          placeholder="Um recado para a equipe (opcional)"
          maxLength={MAX_OBSERVACOES_DA_ESCALA}
          autoCapitalize="sentences"
          editable={!ocupado}
          ajuda={`${observacoes.length}/${MAX_OBSERVACOES_DA_ESCALA}`}
          erro={erros.observacoes}
        />
      </Cartao>
      <Cartao style={estilosDaGestao.cartao}>
        <Chave
          rotulo="Publicar escala"
          ajuda={
            publicar
              ? 'A equipe já vê e recebe o aviso.'
              : 'Fica como rascunho: só a liderança vê até publicar.'
          }
          valor={publicar}
          aoMudar={(valor) => mudar({ publicar: valor })}
          desabilitado={ocupado}
        />
        <Divisoria />
        <Chave
          rotulo="Pedir confirmação"
          ajuda={
            pedirConfirmacao
              ? 'Cada pessoa confirma pelo app que vem.'
              : 'Quem está na escala já fica confirmado.'
          }
          valor={pedirConfirmacao}
          aoMudar={(valor) => mudar({ pedirConfirmacao: valor })}
          desabilitado={ocupado}
        />
      </Cartao>
    </>
  );
}

type PartesProps = Pick<AbaDeDetalhesProps, 'rascunho' | 'mudar' | 'erros' | 'lugar' | 'ocupado'>;

/** Of a schedule that no service gives them. */
function QuandoEOnde({ rascunho, mudar, erros, lugar, ocupado }: PartesProps) {
  const { data, hora, local } = rascunho;
  return (
    <>
      <View style={estilos.ladoALado}>
        <View ref={lugar('data')} style={estilos.metade}>
          <CampoDeDataOuHora
            testID="escala-data"
            rotulo="Data"
            modo="date"
            valor={data}
            falado={diaPorExtenso(data)}
            aoMudar={(nova) => mudar({ data: nova })}
            desabilitado={ocupado}
            erro={erros.data}
          />
        </View>
        <View ref={lugar('hora')} style={estilos.metade}>
          <CampoDeDataOuHora
            testID="escala-hora"
            rotulo="Hora"
            modo="time"
            opcional
            valor={hora}
            aoMudar={(nova) => mudar({ hora: nova })}
            desabilitado={ocupado}
            erro={erros.hora}
          />
        </View>
      </View>
      <CampoDeTexto
        ref={lugar('local')}
        testID="escala-local"
        rotulo="Local (opcional)"
        value={local}
        onChangeText={(novo) => mudar({ local: novo })}
        placeholder="Ex.: Sala de música"
        maxLength={MAX_LOCAL_DA_ESCALA}
        autoCapitalize="sentences"
        editable={!ocupado}
        erro={erros.local}
      />
    </>
  );
}

function Repeticao({ rascunho, mudar, erros, lugar, ocupado }: PartesProps) {
  const { ajudaDoCampo } = useEstilosDaGestao();
  const { data, repetir, repetirAte } = rascunho;
  const resumo = erros.repetir ? undefined : resumoDaRepeticao(rascunho);
  const semFim = repetirAte ? '' : ' Sem data final, repete por três meses.';
  return (
    <>
      <Opcoes
        rotulo="Repetir"
        opcoes={REPETICOES_DA_ESCALA.map((valor) => ({
          valor,
          rotulo: ROTULO_DA_REPETICAO[valor],
          desabilitada: ocupado,
        }))}
        valor={repetir}
        aoMudar={(valor) => mudar({ repetir: valor })}
      />
      {repetir === 'nao' ? null : (
        <View ref={lugar('repetir')} style={estilos.repetirAte}>
          <CampoDeDataOuHora
            testID="escala-repetir-ate"
            rotulo="Repetir até"
            modo="date"
            opcional
            minimo={data}
            valor={repetirAte}
            falado={diaPorExtenso(repetirAte)}
            aoMudar={(ate) => mudar({ repetirAte: ate })}
            desabilitado={ocupado}
            erro={erros.repetir}
          />
          {resumo ? <Text style={ajudaDoCampo}>{resumo + semFim}</Text> : null}
        </View>
      )}
    </>
  );
}

function CultoDaAgenda({ rascunho, nome }: { rascunho: RascunhoDaEscala; nome?: string }) {
  const { cartao, subtituloFolha, ajudaDoCampo } = useEstilosDaGestao();
  const { data } = rascunho;
  const quando =
    diaMes(data) && `${diaDaSemana(data).toLowerCase()}, ${diaMes(data).replace(' ', ' de ')}`;
  return (
    <Cartao style={[cartao, estilos.culto]}>
      <Rotulo>Culto da agenda</Rotulo>
      <Text role="heading" style={subtituloFolha}>
        {nome || rascunho.nome.trim() || 'Culto'}
      </Text>
      <LinhaComIcone Icone={CalendarDays} texto={quando || 'Data a definir'} />
      {rascunho.hora ? <LinhaComIcone Icone={Clock} texto={rascunho.hora} /> : null}
      {rascunho.local ? <LinhaComIcone Icone={MapPin} texto={rascunho.local} /> : null}
      <Text style={ajudaDoCampo}>
        Data, hora e local vêm da Programação. Mudou o culto, a escala vai junto.
      </Text>
    </Cartao>
  );
}

function LinhaComIcone({ Icone, texto }: { Icone: LucideIcon; texto: string }) {
  const textos = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  return (
    <View style={estilos.linha}>
      <View style={estilos.icone}>
        <Icone size={16} color={textoSecundario} />
      </View>
      <Text style={[textos.texto, estilos.textoDaLinha]}>{texto}</Text>
    </View>
  );
}

function SoDoMinisterio() {
  const { faixa, titulo, texto } = porTema[useEsquemaDeCor()];
  const { forte, textoSecundario } = useEstilosDaGestao();
  return (
    <View style={faixa}>
      <Text style={[forte, titulo]}>Só do ministério</Text>
      <Text style={[textoSecundario, texto]}>
        Ensaio, reunião: não aparece na agenda da igreja nem no site. O ministério vê, e quem
        estiver escalado vê no Início.
      </Text>
    </View>
  );
}

function Divisoria() {
  const { linha } = useCores();
  return <View style={[estilos.divisoria, { backgroundColor: linha }]} />;
}

const estilos = StyleSheet.create({
  ladoALado: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  metade: { flexGrow: 1, flexShrink: 1, flexBasis: 130 },
  repetirAte: { gap: 6 },
  culto: { gap: 8 },
  linha: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  icone: { flexShrink: 0 },
  textoDaLinha: { flexShrink: 1 },
  divisoria: { height: 1 },
});

const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    faixa: {
      gap: 2,
      padding: 14,
      borderRadius: raios.cartao,
      backgroundColor: cores.soDoMinisterioSuave,
    },
    titulo: { color: cores.tintaSoDoMinisterio },
    texto: { color: cores.tintaSoDoMinisterio },
  }),
);
