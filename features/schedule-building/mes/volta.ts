import { type RetratoDoCulto, retratoDe } from '@/core/data/schedule-month-writes';
import type { CultoDoMes, ItemDoCulto } from '@/core/data/schedule-months';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import { chaveDaFuncao } from '@/core/domain/mesma-funcao';
import { porFuncao } from '@/features/schedule-building/mes/postos';

type Itens = readonly ItemDoCulto[];

type Lugar = Pick<ItemDoCulto, 'pessoaId' | 'funcao'>;

const lugar = ({ pessoaId, funcao }: Lugar) => `${pessoaId} ${chaveDaFuncao(funcao)}`;

function semOs(itens: Itens, outros: Itens): ItemDoCulto[] {
  const lugares = new Set(outros.map(lugar));
  return itens.filter((item) => !lugares.has(lugar(item)));
}

const partes = ({ status, postos }: CultoDoMes) => ({ status, postos });

/** What a change could touch. Whatever else the reads around it show is others' work. */
export type Alcance = {
  /** Whose places. */
  lugares: (item: ItemDoCulto) => boolean;
  /** Who was placed, and where. */
  colocada?: Lugar;
  /** Also whether the team sees the schedule, or whether there is one. */
  escala?: true;
};

type Restauracao = {
  /** What to send; nothing where there is nothing left to take back. */
  retrato?: RetratoDoCulto;
  /** Who doesn't come back: somebody else is in the place by now, or the person can't that day. */
  semLugar: string[];
};

/** The service has got another schedule since: of the one before, only the people can come back. */
export const temOutraEscala = (antes: CultoDoMes, agora: CultoDoMes): boolean =>
  antes.escalaId !== undefined && agora.escalaId !== undefined && agora.escalaId !== antes.escalaId;

/**
 * A service as it stands now, without what a change has made of it. What others have done there since
 * stays: whom they placed or took out, and who has answered.
 */
export function semAMudanca(
  { antes, depois, agora }: Record<'antes' | 'depois' | 'agora', CultoDoMes>,
  alcance: Alcance,
): Restauracao {
  const { colocada } = alcance;
  // Another leader has moved the person on in the same moment: what the read after it shows is theirs.
  if (colocada && !depois.itens.some((item) => lugar(item) === lugar(colocada))) {
    return { semLugar: [colocada.pessoaId] };
  }
  const entraram = semOs(depois.itens, antes.itens).filter(alcance.lugares);
  const sairam = semOs(antes.itens, depois.itens).filter(alcance.lugares);
  const outroEstado = alcance.escala && antes.status !== depois.status;
  if (entraram.length + sairam.length === 0 && !outroEstado) return { semLugar: [] };
  // Another leader has deleted the schedule since: it must not come back for this.
  if (depois.escalaId !== undefined && agora.escalaId === undefined) {
    return { semLugar: sairam.map(({ pessoaId }) => pessoaId) };
  }

  // Another leader's draft isn't shown to the team for this.
  const { status, postos } =
    alcance.escala && !temOutraEscala(antes, agora)
      ? juntarCampos({ antes: partes(depois), deles: partes(agora), minha: partes(antes) })
      : agora;
  const itens = semOs(agora.itens, entraram);
  const eram = porFuncao(antes.itens);
  const semLugar: string[] = [];
  for (const item of semOs(sairam, itens)) {
    const { pessoaId, funcao, manual } = item;
    const chave = chaveDaFuncao(funcao);
    const posto = postos.find((um) => chaveDaFuncao(um.funcao) === chave);
    const cabem = Math.max(posto?.quantidade ?? 0, eram.get(chave)?.length ?? 0);
    const ocupados = itens.filter((outro) => chaveDaFuncao(outro.funcao) === chave).length;
    const impedida = agora.impedimentos[pessoaId] && !antes.impedimentos[pessoaId];
    if (impedida || ocupados >= cabem) {
      semLugar.push(pessoaId);
      continue;
    }
    // People answer once for all that they do in a service.
    const resposta = agora.itens.find((outro) => outro.pessoaId === pessoaId) ?? item;
    itens.push({ ...resposta, funcao, manual });
  }
  const ordem = new Map(antes.itens.map((item, i) => [lugar(item), i]));
  const vez = (item: ItemDoCulto) => ordem.get(lugar(item)) ?? ordem.size;
  itens.sort((a, b) => vez(a) - vez(b));

  const retrato = retratoDe({ ...antes, status, postos, itens });
  const ficaria = retratoDe({ ...agora, status, postos, itens });
  const vazia = !retrato.existia && itens.length === 0;
  return !vazia && mesmo(ficaria, retratoDe(agora)) ? { semLugar } : { retrato, semLugar };
}
