import { type RetratoDoCulto, retratoDe } from '@/core/data/schedule-month-writes';
import type { CultoDoMes, ItemDoCulto } from '@/core/data/schedule-months';
import { mesmo, mesmosItens } from '@/core/domain/juntar-mudancas';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import { porFuncao } from '@/features/schedule-building/mes/postos';

type Lugar = Pick<ItemDoCulto, 'pessoaId' | 'funcao'>;

const lugar = ({ pessoaId, funcao }: Lugar) => `${pessoaId} ${chaveDaFuncao(funcao)}`;

function semOs<L extends Lugar>(lugares: readonly L[], outros: readonly Lugar[]): L[] {
  const fora = new Set(outros.map(lugar));
  return lugares.filter((um) => !fora.has(lugar(um)));
}

/** What a change has made of a service, as the church's answer says: all else there is others' work. */
export type FeitoNoCulto = {
  /** Who has got which place, and who has left which. */
  entraram?: readonly Lugar[];
  sairam?: readonly Lugar[];
  /** What became of the schedule itself. */
  escala?: 'publicada' | 'apagada';
};

type Restauracao = {
  /** What to send; nothing where there is nothing left to take back. */
  retrato?: RetratoDoCulto;
  /** Who doesn't go back: others have moved the person since, are in the place, or it isn't possible that day. */
  ficam: string[];
};

/** The service has got another schedule since: of the one before, only the people can come back. */
export const temOutraEscala = (antes: CultoDoMes, agora: CultoDoMes): boolean =>
  antes.escalaId !== undefined && agora.escalaId !== undefined && agora.escalaId !== antes.escalaId;

/**
 * A service as it stands now, without what a change has made of it. What others have done there since
 * stays: whom they placed, moved or took out, and who has answered. So each person goes back altogether,
 * or stays as others want it.
 */
export function semAMudanca(
  antes: CultoDoMes,
  { entraram: novos = [], sairam: velhos = [], escala }: FeitoNoCulto,
  agora: CultoDoMes,
): Restauracao {
  const entraram = semOs(novos, velhos);
  const sairam = semOs(velhos, novos);
  if (entraram.length + sairam.length === 0 && !escala) return { ficam: [] };
  const semEscala = agora.escalaId === undefined;
  // Another leader has deleted the schedule since: it must not come back for this.
  if (semEscala && escala !== 'apagada') return { ficam: sairam.map(({ pessoaId }) => pessoaId) };

  const eram: ItemDoCulto[] = [
    ...antes.itens,
    // Whom another leader had placed there after the month was read.
    ...semOs(sairam, antes.itens).map((um) => ({ ...um, precisaSubstituto: false, manual: true })),
  ];
  const estaComo = (lugares: readonly Lugar[]) => (quem: string) => {
    const [sao, seriam] = [agora.itens, lugares].map((lista) =>
      lista.filter(({ pessoaId }) => pessoaId === quem).map(lugar),
    );
    return mesmosItens(sao, seriam);
  };
  const pessoas = new Set([...sairam, ...entraram].map(({ pessoaId }) => pessoaId));
  const mudadas = [...pessoas].filter((quem) => !estaComo(eram)(quem));

  const { postos } = semEscala ? antes : agora;
  const cabiam = porFuncao(eram);
  /** Whoever can't go back keeps a place that was to be somebody else's again. */
  function devolver(voltam: readonly string[]): {
    itens: ItemDoCulto[];
    voltam: readonly string[];
  } {
    const volta = ({ pessoaId }: Lugar) => voltam.includes(pessoaId);
    const devolvidos = eram.filter(volta).map((item) => {
      // People answer once for all that they do in a service.
      const resposta = agora.itens.find(({ pessoaId }) => pessoaId === item.pessoaId) ?? item;
      return { ...resposta, funcao: item.funcao, manual: item.manual };
    });
    const itens = [...agora.itens.filter((item) => !volta(item)), ...devolvidos];
    const ocupados = porFuncao(itens);
    const semLugar = semOs(devolvidos, agora.itens).filter(({ pessoaId, funcao }) => {
      const chave = chaveDaFuncao(funcao);
      const posto = postos.find((um) => chaveDaFuncao(um.funcao) === chave);
      const cabem = Math.max(posto?.quantidade ?? 0, cabiam.get(chave)?.length ?? 0);
      const impedida = agora.impedimentos[pessoaId] && !antes.impedimentos[pessoaId];
      return impedida || (ocupados.get(chave)?.length ?? 0) > cabem;
    });
    const ultima = semLugar.at(-1)?.pessoaId;
    return ultima ? devolver(voltam.filter((quem) => quem !== ultima)) : { itens, voltam };
  }
  const { itens, voltam } = devolver(
    mudadas.filter(estaComo([...semOs(eram, sairam), ...entraram])),
  );
  const ordem = new Map(eram.map((item, i) => [lugar(item), i]));
  const vez = (item: ItemDoCulto) => ordem.get(lugar(item)) ?? ordem.size;
  itens.sort((a, b) => vez(a) - vez(b));

  // Another leader's draft isn't shown to the team for this, nor is what she has published since hidden.
  const eraDaqui = semEscala || (escala === 'publicada' && !temOutraEscala(antes, agora));
  const { status } = eraDaqui ? antes : agora;
  const retrato = retratoDe({ ...antes, status, postos, itens });
  const ficaria = retratoDe({ ...agora, status, postos, itens });
  const vazia = !retrato.existia && itens.length === 0;
  const ficam = mudadas.filter((quem) => !voltam.includes(quem));
  return !vazia && mesmo(ficaria, retratoDe(agora)) ? { ficam } : { retrato, ficam };
}
