import { View } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { churchToday } from '@/core/domain/church-time';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { NoRodape } from '@/design/kit/NoRodape';
import { CampoDeComprovante } from '@/features/finance/controles/CampoDeComprovante';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { useComprovante } from '@/features/finance/controles/comprovante';
import { OPCOES_DE_CATEGORIA, OPCOES_DE_FORMA } from '@/features/finance/controles/opcoes';
import type {
  CategoriaDeSaida,
  FormaDePagamento,
  Lancamento,
  NovoLancamento,
  TipoDeLancamento,
} from '@/features/finance/registros';
import { erroDoValor, formatarReais, lerReais } from '@/features/finance/regras/dinheiro';
import type { MemberResources } from '@/session/member-watcher';

/** What the sheet is opened with. */
export type LancamentoAberto = {
  tipo: TipoDeLancamento;
  envios: EnviosDoFormulario<Lancamento>;
};

type AoLancar = (novo: NovoLancamento, envios: EnviosDoFormulario<Lancamento>) => Promise<boolean>;

type FolhaDeLancamentoProps = {
  folha: Abertura<LancamentoAberto>;
  api: MemberResources['api'];
  acao: Acao;
  titulo?: string;
  explicacao?: string;
  /** Books it; whether that was done. Then the sheet closes. */
  aoLancar: AoLancar;
};

const TEXTOS = {
  entrada: {
    titulo: 'Nova entrada',
    explicacao: 'Dinheiro que entrou no caixa do ministério.',
    exemplo: 'Ex.: Oferta do culto dos homens',
    lancar: 'Lançar entrada',
  },
  saida: {
    titulo: 'Nova saída',
    explicacao: 'Um gasto do ministério. Anexe o comprovante quando houver.',
    exemplo: 'Ex.: Lanche da reunião',
    lancar: 'Lançar saída',
  },
} as const;

/** Takes a new entry of the cash book, or an expense of an action. */
export function FolhaDeLancamento({
  folha,
  titulo,
  explicacao,
  ...formulario
}: FolhaDeLancamentoProps) {
  const { tipo, envios } = folha.com ?? { tipo: 'entrada', envios: novosEnvios<Lancamento>() };
  return (
    <Folha
      aberta={folha.aberta}
      aoMudar={folha.fechar}
      aoTerminarDeFechar={folha.saiu}
      titulo={titulo ?? TEXTOS[tipo].titulo}
      subtitulo={explicacao ?? TEXTOS[tipo].explicacao}
    >
      <Formulario
        {...formulario}
        key={folha.numero}
        tipo={tipo}
        envios={envios}
        aoTerminar={folha.fechar}
      />
    </Folha>
  );
}

type FormularioProps = Pick<FolhaDeLancamentoProps, 'api' | 'acao' | 'aoLancar'> &
  LancamentoAberto & { aoTerminar: () => void };

type Digitado = {
  descricao: string;
  valor: string;
  data: string;
  forma: FormaDePagamento;
  categoria: CategoriaDeSaida | undefined;
};

function Formulario({ tipo, envios, api, acao, aoLancar, aoTerminar }: FormularioProps) {
  const estilos = useEstilosDaGestao();
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos<Digitado>(
    () => ({
      descricao: '',
      valor: '',
      data: churchToday(),
      forma: 'pix',
      categoria: undefined,
    }),
    acao.largar,
  );
  const comprovante = useComprovante(api);
  const { ocupado, aviso } = acao;
  const { data, forma, categoria } = valores;
  const centavos = lerReais(valores.valor);
  const ehSaida = tipo === 'saida';

  const lancar = async () => {
    const descricao = valores.descricao.trim();
    const certo = conferir({
      descricao: descricao ? undefined : 'Escreva uma descrição.',
      valor: erroDoValor(valores.valor),
      categoria: ehSaida && !categoria ? 'Escolha a categoria.' : undefined,
    });
    if (!certo || centavos === undefined) return;
    const novo: NovoLancamento = {
      tipo,
      valorCentavos: centavos,
      data,
      forma,
      categoria: ehSaida ? categoria : undefined,
      descricao,
      comprovante: comprovante.caminho || undefined,
    };
    if (await aoLancar(novo, envios)) aoTerminar();
  };

  return (
    <View style={estilos.folha}>
      <CampoDeTexto
        rotulo="Descrição"
        {...deTexto('descricao')}
        placeholder={TEXTOS[tipo].exemplo}
        maxLength={140}
      />
      <CampoDeValor
        {...deTexto('valor')}
        // A mistyped amount shows at once; one that is missing only after a try.
        erro={erros.valor ?? erroDoValor(valores.valor, false)}
      />
      <CampoDeDataOuHora
        rotulo="Data do pagamento"
        modo="date"
        valor={data}
        aoMudar={(dia) => mudar({ data: dia || churchToday() })}
      />
      <Opcoes
        botoes
        rotulo="Forma de pagamento"
        opcoes={OPCOES_DE_FORMA}
        valor={forma}
        aoMudar={(nova) => mudar({ forma: nova })}
      />
      {ehSaida ? (
        <View ref={lugar('categoria')}>
          <Opcoes
            botoes
            rotulo="Categoria"
            opcoes={OPCOES_DE_CATEGORIA}
            valor={categoria}
            aoMudar={(nova) => mudar({ categoria: nova })}
            erro={erros.categoria ?? undefined}
          />
        </View>
      ) : null}
      <CampoDeComprovante comprovante={comprovante} />
      <NoRodape>
        <View style={estilos.folha}>
          <CaixaDeAviso aviso={aviso?.tipo === 'erro' ? aviso : null} />
          <BotaoLargo ocupado={ocupado} disabled={comprovante.enviando} onPress={lancar}>
            {ocupado
              ? 'Lançando…'
              : centavos
                ? `Lançar ${formatarReais(centavos)}`
                : TEXTOS[tipo].lancar}
          </BotaoLargo>
        </View>
      </NoRodape>
    </View>
  );
}
