import type { ApiClient } from '@/core/api/client';
import { ApiError } from '@/core/api/errors';
import { ehRegistro } from '@/core/domain/registro';

export const ACCOUNT_DELETION_INFO = {
  titulo: 'Excluir conta',
  subtitulo: 'Exclusão definitiva, feita aqui no app',
  resumo:
    'Ao excluir sua conta, seu login no aplicativo é apagado na hora e você sai do app. Também são apagados seu perfil, seus acessos, suas marcações da Bíblia e seu progresso nos estudos, e seu e-mail, telefone, endereço e foto saem do cadastro da igreja.',
  preservacao:
    'A igreja guarda só o histórico necessário, com seu nome e sem seus contatos: presenças, escalas, contribuições e registros de check-in das crianças. Se você for o único responsável por uma criança, o cadastro dela continua para a equipe do Kids revisar.',
  aviso:
    'Esta ação não pode ser desfeita. Para voltar a usar o app, será preciso criar uma conta nova.',
  botaoContinuar: 'Continuar',
  botaoFechar: 'Fechar',
  confirmacaoTitulo: 'Tem certeza?',
  confirmacaoTexto:
    'Sua conta será excluída agora, sem precisar falar com a secretaria. Toque em “Excluir minha conta” para confirmar.',
  botaoExcluir: 'Excluir minha conta',
  excluindo: 'Excluindo sua conta…',
  botaoCancelar: 'Cancelar',
} as const;

export const ACCOUNT_DELETION_OUTCOME = {
  titulo: 'Conta excluída',
  concluida:
    'Sua conta foi excluída e você saiu do aplicativo. Seu login, seu perfil e seus contatos foram apagados.',
  incompleta:
    'Seu login foi apagado e você saiu do aplicativo. A secretaria vai concluir a remoção dos seus dados.',
} as const;

export const ACCOUNT_DELETION_PATH = '/api/me/excluir-conta';

/** Its message is shown in both cases. */
type AccountDeletionResult = { kind: 'deleted' | 'error'; message: string };

const SEM_RESPOSTA = 'Sem conexão com a igreja agora. Verifique a internet e tente novamente.';

/** Never fails: whatever happens has its words. */
export async function deleteMyAccount(
  api: Pick<ApiClient, 'post'>,
): Promise<AccountDeletionResult> {
  try {
    const reply = await api.post(ACCOUNT_DELETION_PATH);
    const incompleta = ehRegistro(reply) && reply.status === 'incompleta';
    const { concluida, incompleta: peloEscritorio } = ACCOUNT_DELETION_OUTCOME;
    return { kind: 'deleted', message: incompleta ? peloEscritorio : concluida };
  } catch (error) {
    return { kind: 'error', message: mensagemDaFalha(error) };
  }
}

function mensagemDaFalha(error: unknown): string {
  // Out of time, cut off or unreadable: the account may be gone, so nothing is said about it.
  if (!(error instanceof ApiError)) return SEM_RESPOSTA;
  switch (error.status) {
    case 0:
    case 408:
    case 504:
      return SEM_RESPOSTA;
    case 401:
      return 'Sua sessão expirou. Entre novamente para excluir a conta.';
    case 409:
    case 502:
      return error.message;
    default:
      return 'Não foi possível excluir a conta agora. Nada foi alterado. Tente novamente.';
  }
}

type AccountDeletionSteps = {
  close: () => void;
  alert: (titulo: string, mensagem: string) => void;
  signOut: () => Promise<void>;
};

/** What follows a deletion. The sign-out doesn't wait for the alert to be read. */
export async function finishAccountDeletion(
  message: string,
  { close, alert, signOut }: AccountDeletionSteps,
): Promise<void> {
  close();
  alert(ACCOUNT_DELETION_OUTCOME.titulo, message);
  await signOut();
}
