/** Where the church says nothing fit to show. */
export const ERRO_DA_ACAO = 'Não foi possível mudar a ação. Verifique a conexão e tente de novo.';
