import { hashKey } from '@tanstack/react-query';
import { ApiError, isAmbiguousWriteError } from '@/core/api/errors';
import { louvorKeys } from '@/core/data/louvor-keys';
import type { Musica, MusicaInput, Repertorio } from '@/core/data/repertoire';
import { lugarAoPassar, mover } from '@/core/domain/mover';
import { semAcento } from '@/core/domain/sem-acento';
import { trocarClassificacao } from '@/features/repertoire/gestao/classificacoes';
import { gravarClassificacoes, gravarMusica, mesmoConteudo } from '@/features/repertoire/gravacoes';
import { lerRepertorioAgora, lerRepertorioRecente } from '@/features/repertoire/ler-repertorio';
import { musicaComoInput } from '@/features/repertoire/rascunho';
import type { MemberResources } from '@/session/member-watcher';

// Every change, and every way back, starts from the list and the songs as they stand at that moment:
// they are sent whole, and other leaders work on them too.

type Nomes = readonly string[];
type Desfazer = () => Promise<void>;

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

async function mudarLista(
  resources: MemberResources,
  ministerioId: string,
  mudar: (nomes: Nomes) => string[],
  ler: typeof lerRepertorioAgora = lerRepertorioAgora,
): Promise<Repertorio> {
  const repertorio = await ler(resources, ministerioId);
  await gravarClassificacoes(resources, ministerioId, mudar(repertorio.classificacoes));
  return repertorio;
}

/** `vizinha`: the one that it passes. */
type Passagem = { nome: string; vizinha: string | undefined };

/** Whether a step that failed has arrived all the same. */
export async function jaPassou(
  resources: MemberResources,
  ministerioId: string,
  { nome, vizinha = '' }: Passagem,
  passo: -1 | 1,
): Promise<boolean> {
  const { classificacoes } = await lerRepertorioAgora(resources, ministerioId);
  const [dela, daVizinha] = [nome, vizinha].map((uma) => lugarDe(classificacoes, uma));
  return Math.sign((dela ?? 0) - (daVizinha ?? 0)) === passo;
}

export async function moverClassificacao(
  resources: MemberResources,
  ministerioId: string,
  { nome, vizinha = '' }: Passagem,
  passo: -1 | 1,
): Promise<Desfazer> {
  const passar = async (quanto: -1 | 1) => {
    const passada = (nomes: Nomes) => {
      const ordem = nomes.map(semAcento);
      const lugar = lugarDe(nomes, nome);
      if (lugar < 0) throw new ApiError(404, 'Esta classificação não está mais na lista.');
      const alvo = lugarAoPassar(ordem, semAcento(nome), semAcento(vizinha), quanto);
      return mover(nomes, lugar, alvo - lugar);
    };
    await mudarLista(resources, ministerioId, passada, lerRepertorioRecente);
  };
  await passar(passo);
  return () => passar(passo === -1 ? 1 : -1);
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

/** Saves a list with a new name, which may stand there from then on although no answer comes. */
async function gravarTentando(
  resources: MemberResources,
  ministerioId: string,
  { nomes, novo }: { nomes: Nomes; novo: string },
  { tentados }: TrocaEmCurso,
): Promise<void> {
  const primeiraVez = !tem(tentados, novo);
  if (primeiraVez) tentados.push(novo);
  await gravarClassificacoes(resources, ministerioId, nomes).catch((erro) => {
    if (primeiraVez && !isAmbiguousWriteError(erro)) tentados.pop();
    throw erro;
  });
}

/**
 * Creates a classification, in place of what the same form has sent before. Nothing to take back when
 * somebody else has created it meanwhile.
 */
export async function criarClassificacao(
  resources: MemberResources,
  ministerioId: string,
  nome: string,
  troca: TrocaEmCurso,
): Promise<Desfazer | undefined> {
  const { classificacoes } = await lerRepertorioAgora(resources, ministerioId);
  const deOutros = troca.tentados.reduce<string[]>(semNome, classificacoes);
  const lista = { nomes: comNome(deOutros, nome), novo: nome };
  await gravarTentando(resources, ministerioId, lista, troca);
  return tem(deOutros, nome) ? undefined : voltaDaCriacao(resources, ministerioId, nome);
}

const voltaDaCriacao =
  (resources: MemberResources, ministerioId: string, nome: string): Desfazer =>
  async () => {
    await mudarLista(resources, ministerioId, (nomes) => semNome(nomes, nome));
  };

/** The way back of a creation that failed, if it has arrived all the same. */
export async function procurarClassificacao(
  resources: MemberResources,
  ministerioId: string,
  nome: string,
  { tentados }: TrocaEmCurso,
): Promise<Desfazer | undefined> {
  if (!tem(tentados, nome)) return undefined;
  const { classificacoes } = await lerRepertorioAgora(resources, ministerioId);
  return tem(classificacoes, nome) ? voltaDaCriacao(resources, ministerioId, nome) : undefined;
}

/** For how long a song is written back as it was read: other leaders go on working. */
const LEITURA_VALE_MS = 10_000;

/** Writes the songs that `mudanca` changes, one after another, as long as that may take. */
async function mudarMusicas(
  resources: MemberResources,
  ministerioId: string,
  lido: Repertorio,
  mudanca: (musica: Musica) => MusicaInput | null | undefined,
  antesDeGravar?: (musica: Musica, depois: MusicaInput) => void,
): Promise<void> {
  const { cache, scope } = resources;
  const chave = louvorKeys.repertorio(scope, ministerioId);
  let lidasEm = Date.now();
  const mudada = (id: string) => {
    // From the cache: this phone's own saves stand there too, made on another screen meanwhile.
    const { musicas } = cache.getQueryData<Repertorio>(chave) ?? lido;
    const musica = musicas.find((outra) => outra.id === id);
    const depois = musica && mudanca(musica);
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
}

/** Renames a classification in the list and in every song, or takes it out when `novo` is null. */
export async function trocarEmTudo(
  resources: MemberResources,
  ministerioId: string,
  { nome, novo }: { nome: string; novo: string | null },
  troca: TrocaEmCurso,
): Promise<Desfazer> {
  const velhos = [nome, ...troca.tentados.filter((tentado) => tentado !== novo)];
  const repertorio = await lerRepertorioAgora(resources, ministerioId);
  const { classificacoes } = repertorio;
  troca.lista ??= classificacoes;
  const lugar = lugarDe(troca.lista, nome);
  if (novo === null) {
    const nomes = velhos.reduce<string[]>(semNome, classificacoes);
    await gravarClassificacoes(resources, ministerioId, nomes);
  } else {
    if (!tem(troca.tentados, novo) && tem(semNome(classificacoes, nome), novo)) {
      throw new ApiError(409, 'Já existe uma classificação com esse nome.');
    }
    const nomes = renomear(classificacoes, velhos, novo, lugar);
    await gravarTentando(resources, ministerioId, { nomes, novo }, troca);
  }
  await mudarMusicas(
    resources,
    ministerioId,
    repertorio,
    (musica) => {
      // Again from before the first press, which may have taken the name out here.
      const inicio = comoAntes(musica, troca);
      return trocarClassificacao(inicio, velhos, novo) ?? musicaComoInput(inicio);
    },
    // The answer may be lost.
    (musica, depois) =>
      troca.musicas.set(musica.id, {
        antes: troca.musicas.get(musica.id)?.antes ?? musica,
        depois,
      }),
  );

  return async () => {
    const agora = await mudarLista(resources, ministerioId, (nomes) =>
      renomear(nomes, novo === null ? [] : [novo], nome, lugar),
    );
    await mudarMusicas(resources, ministerioId, agora, (musica) =>
      musicaComoInput(comoAntes(musica, troca)),
    );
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
