/*
 * Runs the three things a row of entries can set off: opening a receipt, attaching a photo as one,
 * and reversing the entry. Progress and typed text live in linhas under the entry's id, so a row
 * need not still be mounted when its gesture ends. Results are told through the screen's shared
 * acao.
 */
import { type Acao, escrever, mensagemDoErro } from '@/design/feedback/acao';
import { enviarImagem } from '@/design/form/envio-de-imagem';
import { abrirComprovante, FOTO_DO_COMPROVANTE } from '@/features/finance/controles/comprovante';
import { escritaDoComprovante, escritaDoEstorno } from '@/features/finance/dados/gravar-lancamento';
import type { LinhasAbertas } from '@/features/finance/lancamentos/linhas-abertas';
import { FALTA_O_MOTIVO } from '@/features/finance/lancamentos/PerguntaDoEstorno';
import type { Lancamento } from '@/features/finance/registros';
import type { OrigemDaFoto } from '@/platform/image-picker';
import type { MemberResources } from '@/session/member-watcher';

/** What the rows of a list of entries share. */
export type Extrato = {
  readonly resources: MemberResources;
  readonly ministerioId: string;
  /** The screen's, shared with its sheets. */
  readonly acao: Acao;
  readonly linhas: LinhasAbertas;
};

export async function verComprovante(
  { resources: { api }, ministerioId, acao }: Omit<Extrato, 'linhas'>,
  caminho: string,
): Promise<void> {
  try {
    await abrirComprovante(api, ministerioId, caminho);
  } catch (erro) {
    const texto = mensagemDoErro(erro, 'Não foi possível abrir o comprovante.');
    acao.setAviso({ tipo: 'erro', texto });
  }
}

/** Goes on to its end whatever else is done meanwhile, also when the row has scrolled away. */
export async function anexarFoto(
  { resources, ministerioId, acao, linhas }: Extrato,
  lancamento: Lancamento,
  origem: OrigemDaFoto,
): Promise<void> {
  const { id } = lancamento;
  // Two taps can come before the next drawing has disabled the button.
  if (linhas.ler(id).enviando) return;
  // Set before the first await, so a second call for the same id already finds it in the store,
  // drawn or not.
  linhas.mudar(id, { enviando: true });
  const { caminho, erro } = await enviarImagem(resources.api, origem, FOTO_DO_COMPROVANTE);
  linhas.mudar(id, { enviando: false });
  // A result with neither an error nor a path ends below without a word.
  if (erro) await acao.avisarQuandoLivre({ tipo: 'erro', texto: erro });
  if (!caminho) return;
  await escrever(
    { executar: acao.quandoLivre },
    escritaDoComprovante(resources, ministerioId, lancamento, caminho),
    () => 'Comprovante anexado.',
  );
}

export async function confirmarEstorno(
  { resources, ministerioId, acao, linhas }: Extrato,
  lancamento: Lancamento,
): Promise<void> {
  const { id } = lancamento;
  // A reason of nothing but spaces becomes empty here: the row gets its error and nothing is sent.
  const motivo = linhas.ler(id).motivo.trim();
  if (!motivo) return linhas.mudar(id, { erro: FALTA_O_MOTIVO });
  const estornou = await escrever(
    acao,
    escritaDoEstorno(resources, ministerioId, lancamento, motivo),
    () => 'Lançamento estornado. Os dois ficam no extrato, riscados.',
  );
  // After a failure the question and the typed reason stay for another try.
  if (estornou) linhas.fechar(id);
}
