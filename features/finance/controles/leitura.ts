import { mensagemDoErro } from '@/design/feedback/acao';

/** For `Lida`: what a failed read says, in the church's own words where they can be shown. */
export const falhaDaLeitura = (erro: Error | null) =>
  mensagemDoErro(erro, 'Não foi possível carregar. Verifique a conexão.');
