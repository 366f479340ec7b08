/** A role as a key: leaders type those of a ministry and of a service by hand, and "vocal " is "Vocal". */
export const chaveDaFuncao = (funcao: string): string => funcao.trim().toLowerCase();

export const mesmaFuncao = (a: string, b: string): boolean => chaveDaFuncao(a) === chaveDaFuncao(b);
