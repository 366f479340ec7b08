/*
 * Shows a sheet in which one entry of the cash book is typed, checked and handed to the caller's
 * `aoLancar`. The outer component settles the direction and the wording from what the sheet was
 * opened with, and the inner form holds the fields and the receipt. On saving, the typed text is
 * checked first, then turned into a record and sent along with `envios`. The sheet closes when the
 * caller answers true and otherwise stays as it is.
 */
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { churchToday } from '@/core/domain/church-time';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { CamposDoPagamento } from '@/features/finance/controles/CamposDoPagamento';
import { useComprovante } from '@/features/finance/controles/comprovante';
import { OPCOES_DE_CATEGORIA } from '@/features/finance/controles/opcoes';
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
  /**
   * Comes from whoever opens the sheet and not from the form, so a second try after a failed one
   * hands over the same object.
   */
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

/**
 * Keyed by `tipo`. The props `titulo` and `explicacao` can replace the first two texts; `exemplo`
 * and `lancar` have no such override.
 */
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
  // `folha.com` may be missing, and the sheet is rendered all the same, so it falls back to an
  // entry with sends of its own.
  const { tipo, envios } = folha.com ?? { tipo: 'entrada', envios: novosEnvios<Lancamento>() };
  // The form is keyed by `folha.numero`: another number mounts a fresh one, with empty fields and
  // no receipt carried over. Under the same number, what was typed stays.
  return (
    <Folha
      aberta={folha.aberta}
      aoMudar={folha.fechar}
      aoTerminarDeFechar={folha.saiu}
      titulo={titulo ?? TEXTOS[tipo].titulo}
      subtitulo={explicacao ?? TEXTOS[tipo].explicacao}
    >
      <FormularioDoLancamento
        {...formulario}
        key={folha.numero}
        tipo={tipo}
        envios={envios}
        aoTerminar={folha.fechar}
      />
    </Folha>
  );
}

type FormularioDoLancamentoProps = Pick<FolhaDeLancamentoProps, 'api' | 'acao' | 'aoLancar'> &
  LancamentoAberto & { aoTerminar: () => void };

/**
 * What the fields hold, before it is a record: `valor` is still text, and `categoria` stays
 * undefined until one is chosen.
 */
type Digitado = {
  descricao: string;
  valor: string;
  data: string;
  forma: FormaDePagamento;
  categoria: CategoriaDeSaida | undefined;
};

function FormularioDoLancamento({
  tipo,
  envios,
  api,
  acao,
  aoLancar,
  aoTerminar,
}: FormularioDoLancamentoProps) {
  const campos = useCampos<Digitado>(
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
  const { valores, erros, deTexto, em, conferir } = campos;
  const { data, forma, categoria } = valores;
  // Read anew at each render. While the text gives no amount, or gives 0, the button keeps its
  // plain label, such as "Lançar saída".
  const centavos = lerReais(valores.valor);
  const ehSaida = tipo === 'saida';

  const lancar = async () => {
    const descricao = valores.descricao.trim();
    // An undefined message means that the field is fine. The description is trimmed before, so one
    // made of spaces counts as missing, and a category is asked for when money goes out.
    const certo = conferir({
      descricao: descricao ? undefined : 'Escreva uma descrição.',
      valor: erroDoValor(valores.valor),
      categoria: ehSaida && !categoria ? 'Escolha a categoria.' : undefined,
    });
    // The second half also narrows `centavos` to a number for the record below. It lets 0 through,
    // so turning that down is up to `erroDoValor`.
    if (!certo || centavos === undefined) return;
    // An empty receipt path becomes undefined, and so does the category of an entry. The button is
    // disabled while a receipt uploads, so that the record doesn't leave without its path.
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
    <Formulario
      acao={acao}
      rotulo={centavos ? `Lançar ${formatarReais(centavos)}` : TEXTOS[tipo].lancar}
      salvando="Lançando…"
      disabled={comprovante.enviando}
      aoSalvar={lancar}
    >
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
      <CamposDoPagamento campos={campos} comprovante={comprovante}>
        {ehSaida ? (
          <Opcoes botoes rotulo="Categoria" opcoes={OPCOES_DE_CATEGORIA} {...em('categoria')} />
        ) : null}
      </CamposDoPagamento>
    </Formulario>
  );
}
