/*
 * The sheet in which a ministry's monthly fee is set: whether it is charged, from which month, at
 * what price, and who is excepted. It holds two forms that write through one acao, so a flag
 * remembers which of them wrote last and the notice is shown only there. The rules are saved as a
 * change against what they were when the form was mounted, and a successful save closes the sheet.
 * Exceptions are saved one by one and leave it open.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { novaEdicao } from '@/core/data/mudanca';
import { rotuloDoMes } from '@/core/domain/datas';
import { type Acao, escrever, semAviso } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Chave } from '@/design/form/Chave';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { SeletorDeMes } from '@/features/finance/controles/SeletorDeMes';
import {
  comValor,
  desdeOInicio,
  escritaDasRegras,
  regrasDe,
} from '@/features/finance/dados/gravar-regras';
import { Excecoes } from '@/features/finance/mensalidades/Excecoes';
import type { MensalidadesDoAno } from '@/features/finance/registros';
import { erroDoValor, formatarReais, lerReais, reaisDe } from '@/features/finance/regras/dinheiro';
import { valorVigente } from '@/features/finance/regras/mensalidades';
import type { Gestao } from '@/features/management/gestao';
import type { Leitura } from '@/session/leitura';

type FolhaDeConfiguracaoProps = {
  folha: Abertura;
  gestao: Gestao;
  dados: MensalidadesDoAno;
  leitura: Leitura<MensalidadesDoAno> | undefined;
  acao: Acao;
};

/** What the ministry charges, from when on, and who pays otherwise. */
export const FolhaDeConfiguracao = ({ folha, ...formularios }: FolhaDeConfiguracaoProps) => (
  <Folha
    aberta={folha.aberta}
    aoMudar={folha.fechar}
    titulo="Configurar mensalidade"
    subtitulo="Mudar o valor vale a partir do mês escolhido: o que já passou continua valendo o que valia."
  >
    <Formularios {...formularios} key={folha.numero} aoTerminar={folha.fechar} />
  </Folha>
);

/**
 * The folha stays outside: the forms only need to know how to end, and its numero serves as their
 * key.
 */
type FormulariosProps = Omit<FolhaDeConfiguracaoProps, 'folha'> & { aoTerminar: () => void };

function Formularios({ gestao, dados, leitura, acao, aoTerminar }: FormulariosProps) {
  const estilos = useEstilosDaGestao();
  /** The notice stands beside the form that it is about. */
  const [naExcecao, setNaExcecao] = useState(false);
  // The exceptions depend on the saved rules and not on the switch in the form. Turning it on
  // shows them only once that has been saved and read.
  return (
    <View style={estilos.folha}>
      <Regras
        gestao={gestao}
        dados={dados}
        acao={naExcecao ? semAviso(acao) : acao}
        aoSalvar={() => setNaExcecao(false)}
        aoTerminar={aoTerminar}
      />
      {dados.config.ligada ? (
        <Excecoes
          gestao={gestao}
          dados={dados}
          leitura={leitura}
          acao={acao}
          aviso={naExcecao ? acao.aviso : null}
          aoGravar={() => setNaExcecao(true)}
        />
      ) : null}
    </View>
  );
}

type Digitado = {
  ligada: boolean;
  inicio: string;
  valor: string;
  /** Until another month is chosen it goes by what stands above. */
  aPartirDe: string | undefined;
};

type RegrasProps = Omit<FormulariosProps, 'leitura'> & { aoSalvar: () => void };

function Regras({ gestao, dados, acao, aoSalvar, aoTerminar }: RegrasProps) {
  const { resources, ministerio } = gestao;
  const estilos = useEstilosDaGestao();
  const { config, mesAtual } = dados;
  // Taken once, when the form is mounted. If dados is read anew while somebody types, the change
  // still starts from the rules that the form was filled with.
  const [edicao] = useState(() => novaEdicao(regrasDe(config, mesAtual)));
  const { antes } = edicao;
  // Undefined while no price was ever set. If the first price begins only in 2024-08 and it is
  // 2024-05, the month proposed below is 2024-08; if it has begun already, it is 2024-05.
  const [primeiroValor] = antes.valores;
  /** From then on a change of the price is meant, unless the leader says otherwise. */
  const deAgoraEmDiante =
    primeiroValor && primeiroValor.aPartirDe > mesAtual ? primeiroValor.aPartirDe : mesAtual;
  // The switch starts on whatever was saved, so saving an untouched form turns the fee on. The
  // price shown is the one in force in the proposed month.
  const { valores, erros, deTexto, em, conferir } = useCampos<Digitado>(
    () => ({
      ligada: true,
      inicio: antes.inicio,
      valor: reaisDe(valorVigente(antes.valores, deAgoraEmDiante)),
      aPartirDe: undefined,
    }),
    acao.largar,
  );
  const { ligada, inicio, valor } = valores;
  // A chosen month wins. Without one, a first price follows the first month charged: moving that
  // to 2024-03 moves this too. The picker is given this month in place of the field's own value,
  // which may be undefined.
  const aPartirDe = valores.aPartirDe ?? (primeiroValor ? deAgoraEmDiante : inicio);
  const centavos = lerReais(valor);

  const salvar = async () => {
    // The price must be valid even when the fee is being turned off, since it is sent either way.
    if (!conferir({ valor: erroDoValor(valor) }) || centavos === undefined) return;
    // Before the write, so that its notice appears at this form even if an exception was saved
    // last.
    aoSalvar();
    // The earlier prices are first fitted to the chosen first month, and the new price is put in
    // after that.
    const salvou = await escrever(
      acao,
      escritaDasRegras(resources, ministerio.id, config, edicao, {
        ligada,
        inicio,
        valores: comValor(desdeOInicio(antes, inicio), {
          aPartirDe,
          valorCentavos: centavos,
        }),
      }),
      () => (ligada ? 'Mensalidade salva.' : 'Mensalidade desligada.'),
    );
    // After a failure the sheet stays open with all that was entered.
    if (salvou) aoTerminar();
  };

  return (
    <Formulario
      noLugar
      acao={acao}
      rotulo={acao.ocupado ? 'Salvando…' : 'Salvar'}
      disabled={acao.ocupado}
      aoSalvar={salvar}
    >
      <Chave rotulo="Cobrar mensalidade neste ministério" {...em('ligada')} />
      <SeletorDeMes
        rotulo="Primeiro mês cobrado"
        {...em('inicio')}
        ajuda={`Quem entrar ${ministerio.servico ? 'na equipe' : 'no ministério'} depois começa a dever no mês em que entrou.`}
      />
      <CampoDeValor
        {...deTexto('valor')}
        rotulo="Valor por mês (R$)"
        erro={erros.valor ?? erroDoValor(valor, false)}
      />
      <SeletorDeMes rotulo="A partir de" {...em('aPartirDe')} valor={aPartirDe} />
      {config.valores.length > 1 ? (
        <Text style={estilos.textoSecundario}>
          {`Valores: ${config.valores
            .map((um) => `${formatarReais(um.valorCentavos)} desde ${rotuloDoMes(um.aPartirDe)}`)
            .join(' · ')}`}
        </Text>
      ) : null}
    </Formulario>
  );
}
