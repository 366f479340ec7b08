import { hashKey } from '@tanstack/react-query';
import { ApiError } from '@/core/api/errors';
import type { Escrita } from '@/core/data/escrita';
import { louvorKeys } from '@/core/data/louvor-keys';
import { VOLTOU, type Volta } from '@/core/data/mudanca';
import type { Musica, MusicaInput, Repertorio } from '@/core/data/repertoire';
import { mesmo } from '@/core/domain/juntar-mudancas';
import { semAcento } from '@/core/domain/sem-acento';
import { trocarClassificacao } from '@/features/repertoire/gestao/classificacoes';
import {
  gravarClassificacoes,
  gravarMusica,
  mesmoConteudo,
} from '@/features/repertoire/gravar-musica';
import { lerRepertorioAgora, lerRepertorioRecente } from '@/features/repertoire/ler-repertorio';
import { musicaComoInput } from '@/features/repertoire/rascunho';
import type { MemberResources } from '@/session/member-watcher';

// Every change, and every way back, starts from the list and the songs as they stand at that moment:
// they are sent whole, and other leaders work on them too.

type Nomes = readonly string[];

const mesma = (um: string, outro: string) => semAcento(um) === semAcento(outro);
const lugarDe = (nomes: Nomes, nome: string) => nomes.findIndex((outro) => mesma(outro, nome));
const tem = (nomes: Nomes, nome: string) => lugarDe(nomes, nome) >= 0;

const semNome = (nomes: Nomes, nome: string) => nomes.filter((outro) => !mesma(outro, nome));

const comNome = (nomes: Nomes, nome: string, lugar = -1) => {
  if (tem(nomes, nome)) return [...nomes];
  const posicao = lugar < 0 ? nomes.length : lugar;
  return [...nomes.slice(0, posicao), nome, ...nomes.slice(posicao)];
};

/** `novo` in the place of the first of `velhos`; at `lugar` when they have all gone, and never twice. */
function renomear(nomes: Nomes, velhos: Nomes, novo: string, lugar: number): string[] {
  const eEle = (nome: string) => tem([...velhos, novo], nome);
  const primeiro = nomes.findIndex(eEle);
  const resto = nomes.filter((nome) => !eEle(nome));
  return comNome(resto, novo, primeiro < 0 ? lugar : primeiro);
}

/**
 * What a rename or a deletion has done so far. It changes many songs, one after another, and may
 * need several presses on a bad line; the way back leads to before the first.
 */
export type TrocaEmCurso = {
  lista?: Nomes;
  /** New names under which songs may stand already. */
  tentados: string[];
  musicas: Map<string, { antes: Musica; depois: MusicaInput }>;
};

export const novaTroca = (): TrocaEmCurso => ({ tentados: [], musicas: new Map() });

/** What is to become of the list and of each song, in steps that change nothing where they were made already. */
type Passos = {
  lista: (nomes: Nomes) => string[];
  musica: (musica: Musica) => MusicaInput;
};

async function jaFeitos(
  resources: MemberResources,
  ministerioId: string,
  { lista, musica }: Passos,
): Promise<boolean> {
  const { classificacoes, musicas } = await lerRepertorioAgora(resources, ministerioId);
  return (
    mesmo(lista(classificacoes), classificacoes) &&
    musicas.every((uma) => mesmoConteudo(uma, musica(uma)))
  );
}

/** For how long a song is written back as it was read: other leaders go on working. */
const LEITURA_VALE_MS = 10_000;

/**
 * Writes the songs that change, one after another, as long as that may take. The list comes last: where all
 * ends half-way, and the form with it, the old name still stands there, and the change can be made again.
 */
async function darPassos(
  resources: MemberResources,
  ministerioId: string,
  lido: Repertorio,
  passos: Passos,
  antesDeGravar?: (musica: Musica, depois: MusicaInput) => void,
): Promise<void> {
  const { cache, scope } = resources;
  const chave = louvorKeys.repertorio(scope, ministerioId);
  let lidasEm = Date.now();
  const mudada = (id: string) => {
    // From the cache: this phone's own saves stand there too, made on another screen meanwhile.
    const { musicas } = cache.getQueryData<Repertorio>(chave) ?? lido;
    const musica = musicas.find((outra) => outra.id === id);
    const depois = musica && passos.musica(musica);
    return musica && depois && !mesmoConteudo(musica, depois) ? { musica, depois } : undefined;
  };
  for (const { id } of lido.musicas) {
    if (!mudada(id)) continue;
    if (Date.now() - lidasEm > LEITURA_VALE_MS) {
      await lerRepertorioAgora(resources, ministerioId);
      lidasEm = Date.now();
    }
    const agora = mudada(id);
    if (!agora) continue;
    antesDeGravar?.(agora.musica, agora.depois);
    await gravarMusica(resources, ministerioId, id, agora.depois);
  }
  const { classificacoes } = await lerRepertorioRecente(resources, ministerioId);
  await gravarClassificacoes(resources, ministerioId, passos.lista(classificacoes));
}

/** In how many songs the name was changed, and the way back. */
type TrocaFeita = { mudadas: number; volta: Volta };

/** Renames a classification in the list and in every song, or takes it out when `novo` is null. */
export function trocaEmTudo(
  resources: MemberResources,
  ministerioId: string,
  { nome, novo }: { nome: string; novo: string | null },
  troca: TrocaEmCurso,
): Escrita<TrocaFeita> {
  const velhos = [nome, ...troca.tentados.filter((tentado) => tentado !== novo)];
  const lugar = () => lugarDe(troca.lista ?? [], nome);
  const ida: Passos = {
    lista: (nomes) =>
      novo === null
        ? velhos.reduce<string[]>(semNome, [...nomes])
        : renomear(nomes, velhos, novo, lugar()),
    musica: (musica) => {
      // Again from before the first press, which may have taken the name out here.
      const inicio = comoAntes(musica, troca);
      return trocarClassificacao(inicio, velhos, novo) ?? musicaComoInput(inicio);
    },
  };
  const volta: Passos = {
    lista: (nomes) => renomear(nomes, novo === null ? [] : [novo], nome, lugar()),
    musica: (musica) => musicaComoInput(comoAntes(musica, troca)),
  };
  const feita = (): TrocaFeita => ({
    mudadas: troca.musicas.size,
    volta: {
      gravar: async () => {
        const lido = await lerRepertorioAgora(resources, ministerioId);
        await darPassos(resources, ministerioId, lido, volta);
        return VOLTOU;
      },
      procurar: async () => ((await jaFeitos(resources, ministerioId, volta)) ? VOLTOU : undefined),
    },
  });
  return {
    gravar: async () => {
      const lido = await lerRepertorioAgora(resources, ministerioId);
      const { classificacoes } = lido;
      troca.lista ??= classificacoes;
      if (novo !== null && !tem(troca.tentados, novo)) {
        if (tem(semNome(classificacoes, nome), novo)) {
          throw new ApiError(409, 'Já existe uma classificação com esse nome.');
        }
        troca.tentados.push(novo);
      }
      await darPassos(
        resources,
        ministerioId,
        lido,
        ida,
        // The answer may be lost.
        (musica, depois) =>
          troca.musicas.set(musica.id, {
            antes: troca.musicas.get(musica.id)?.antes ?? musica,
            depois,
          }),
      );
      return feita();
    },
    procurar: async () =>
      troca.lista && (await jaFeitos(resources, ministerioId, ida)) ? feita() : undefined,
  };
}

/** The song as it stands now, with the classifications that a change took from it or gave to it. */
function comoAntes(musica: Musica, { musicas, tentados }: TrocaEmCurso): Musica {
  const feita = musicas.get(musica.id);
  if (!feita) return musica;
  const { antes, depois } = feita;
  return {
    ...musica,
    versoes: musica.versoes.map((versao) => {
      const daVersao = ({ id }: { id?: string }) => id === versao.id;
      const tinha = antes.versoes.find(daVersao)?.classificacoes;
      const ficou = depois.versoes.find(daVersao)?.classificacoes;
      if (!tinha || !ficou) return versao;
      const atuais = versao.classificacoes;
      if (hashKey(atuais) === hashKey(ficou)) return { ...versao, classificacoes: tinha };
      return {
        ...versao,
        classificacoes: [
          ...atuais.filter((nome) => tem(tinha, nome) || !tem([...ficou, ...tentados], nome)),
          ...tinha.filter((nome) => !tem(ficou, nome) && !tem(atuais, nome)),
        ],
      };
    }),
  };
}
