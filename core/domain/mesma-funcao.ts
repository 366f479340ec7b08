const escrita = (funcao: string) => funcao.trim().toLowerCase();

/** Leaders type the roles of a ministry and those of a service by hand: "vocal " is "Vocal". */
export const mesmaFuncao = (a: string, b: string): boolean => escrita(a) === escrita(b);
