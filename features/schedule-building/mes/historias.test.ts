import { createMobileApi } from '@/core/api/mobile-api';
import { createDataCache, readNow } from '@/core/data/data-cache';
import { type Escrita, Pergunta } from '@/core/data/escrita';
import { VOLTOU, type Volta } from '@/core/data/mudanca';
import { type MesDeEscalas, mesDeEscalasOptions } from '@/core/data/schedule-months';
import { scope } from '@/core/data/test-scope';
import { quemPode } from '@/features/schedule-building/mes/candidatos';
import { criarMontagem } from '@/features/schedule-building/mes/montagem';
import {
  apagarEscala,
  colocar,
  type MudancaDoMes,
  montarMes,
  publicarCulto,
  publicarMes,
  tirar,
} from '@/features/schedule-building/mes/mudancas';
import { blocosDoCulto } from '@/features/schedule-building/mes/postos';
import { abrirIgreja } from '@/local-church/test-api';
import { DEMORA_MS, historias, type Sorte } from '@/local-church/test-historias';
import type { HttpTransport } from '@/platform/http';

/*
 * Two leaders build the same month on bad lines, and take back what they have done at any later time. A seed
 * decides who does what. Whatever happens, an undo takes back what its own press has done and nothing else,
 * and says "voltou como estava" only where it is true. Whoever was asked first, as the change may be the other
 * one's, knows what she does.
 *
 * An undo that arrives late, or in the same moment as another change of its service, is left out: it sends the
 * service whole, and only the church could tell.
 */

const PASSOS = 12;

const LOUVOR = 'min-louvor';
const MES = '2026-03';
/** Published, with everybody in it; a draft; without a schedule. */
const CULTOS = ['culto-2026-03-15', 'oracao-2026-03-18', 'oracao-2026-03-25'];
/** So few that the leaders get in each other's way. */
const EQUIPE = ['tiago', 'lucas', 'lia', 'caio', 'davi', 'ana'].map((quem) => `pessoa-${quem}`);

const LINHAS = [
  'boa',
  'boa',
  'boa',
  'sem volta',
  'sem volta',
  'recusa',
  'sem ida',
  'atrasada',
] as const;

const igreja = abrirIgreja();
const { escalas, escalasApagadas, eventos } = igreja.church;
for (const { id, tipo, data } of eventos.rows()) {
  if (tipo !== 'culto' || !data.startsWith(MES)) continue;
  if (CULTOS.includes(id)) eventos.change(id, { cancelado: false });
  else eventos.delete(id);
}
const cultosDeAntes = eventos.rows().filter(({ id }) => CULTOS.includes(id));
const escalasDeAntes = escalas
  .rows()
  .filter(({ quando }) => CULTOS.includes(quando.evento_id ?? ''));

/** What everybody does in each service, and which of them the team sees. */
function comoEsta(): ReadonlyMap<string, string> {
  const tudo = new Map<string, string>();
  for (const { ministerio_id, quando, status, itens } of escalas.rows()) {
    if (ministerio_id !== LOUVOR || !quando.evento_id) continue;
    const dia = quando.evento_id.slice(-2);
    if (status === 'publicada') tudo.set(`dia ${dia}`, status);
    for (const { pessoa_id, funcao } of itens) {
      const chave = `${pessoa_id.slice(7)} no dia ${dia}`;
      tudo.set(chave, [...(tudo.get(chave)?.split(' e ') ?? []), funcao].sort().join(' e '));
    }
  }
  return tudo;
}

type Troca = { o: string; de?: string; para?: string; desfeita?: boolean };

const trocas = (antes: ReadonlyMap<string, string>, depois: ReadonlyMap<string, string>): Troca[] =>
  [...new Set([...antes.keys(), ...depois.keys()])]
    .map((o) => ({ o, de: antes.get(o), para: depois.get(o) }))
    .filter(({ de, para }) => de !== para);

const dizer = ({ o, de = 'nada', para = 'nada' }: Troca) => `${o}: ${de} → ${para}`;

type Feita = { texto: string; volta?: Volta };

type Gesto = {
  nome: string;
  escrita: Escrita<Feita>;
  deNovo: () => Promise<void>;
  /** A whole month shows by itself that it was filled or published, whatever else has become of it since. */
  doMes: boolean;
  /** What it has changed at the church. */
  fez: Troca[];
  /** There once the leader has read that it is done. */
  volta?: Volta;
  /** She was asked whether to take back what may be the other one's. */
  perguntado?: boolean;
};

async function umaHistoria({ acaso, um }: Sorte, contar: (passo: string) => void) {
  for (const tabela of [escalas, escalasApagadas]) {
    for (const { id } of tabela.rows()) tabela.delete(id);
  }
  for (const escala of escalasDeAntes) escalas.put(escala);
  for (const culto of cultosDeAntes) eventos.put(culto);

  /** Told at the end of the step: the app takes what fails within a request for a bad line. */
  const faltas: string[] = [];
  const atrasados: (() => Promise<unknown>)[] = [];
  /** What people have done in a service by somebody's wish. */
  const queridos = new Set<string>();
  const lembrar = () => {
    for (const [o, para] of comoEsta()) queridos.add(dizer({ o, para }));
  };
  lembrar();

  function lider(nome: string, conta: string) {
    let linha: (typeof LINHAS)[number] = 'boa';
    let semLeitura = false;
    let cortada = false;
    /** The last press, and whether it is being taken back. */
    let gesto: Gesto | undefined;
    let desfazendo = false;

    async function chegar(
      pedir: () => Promise<Response>,
      { fez, perguntado }: Gesto,
      desfaz: boolean,
    ) {
      const antes = comoEsta();
      const resposta = await pedir();
      const mudou = trocas(antes, comoEsta());
      contar(`    igreja: ${mudou.map(dizer).join('; ') || 'fica como está'}`);
      if (!desfaz) {
        fez.push(...mudou);
        lembrar();
      } else {
        for (const troca of mudou) {
          const { o, de, para } = troca;
          if (para?.includes(' e ') && !queridos.has(dizer({ o, para }))) {
            faltas.push(`${nome} pôs alguém em dois postos: ${dizer(troca)}`);
          }
          const minha = fez.find((uma) => uma.o === o && uma.de === para && uma.para === de);
          if (minha) minha.desfeita = true;
          else if (!perguntado) faltas.push(`${nome} desfez o que não fez: ${dizer(troca)}`);
        }
      }
      return resposta;
    }
    const semResposta = () => {
      throw new Error('fetch failed');
    };
    const fetchImpl: HttpTransport = async (url, { method = 'GET', headers, body }) => {
      const pedir = async () =>
        igreja.api.request(url.replace(scope.baseUrl, ''), { method, headers, body });
      if (method === 'GET' || !gesto) return cortada ? semResposta() : pedir();
      const [este, desfaz, como] = [gesto, desfazendo, linha];
      linha = 'boa';
      cortada = como !== 'boa' && semLeitura;
      if (como !== 'boa') contar(`    (linha: ${como}${cortada ? ', e depois nada' : ''})`);
      if (como === 'recusa') return new Response('{}', { status: 503 });
      if (como === 'atrasada' && !desfaz) atrasados.push(() => chegar(pedir, este, desfaz));
      if (como === 'atrasada' || como === 'sem ida') return semResposta();
      const resposta = await chegar(pedir, este, desfaz);
      return como === 'sem volta' ? semResposta() : resposta;
    };
    const { api, dispose } = createMobileApi({
      baseUrl: scope.baseUrl,
      getToken: async () => conta,
      fetchImpl,
    });
    const cache = createDataCache();
    const opcoes = mesDeEscalasOptions(api, scope, LOUVOR, MES);
    const aberto = { resources: { api, cache, scope }, ministerioId: LOUVOR, mes: MES };
    const montagem = criarMontagem();

    async function tentar<T>(gravar: () => Promise<T>): Promise<T | undefined> {
      linha = um(LINHAS);
      semLeitura = acaso() < 0.5;
      try {
        return await gravar();
      } catch (falha) {
        contar(`    “${falha instanceof Error ? falha.message : falha}”`);
        if (!(falha instanceof Pergunta) || !gesto || acaso() < 0.5) return undefined;
        contar('    Sim.');
        gesto.perguntado = true;
        falha.seguir();
        return tentar(gravar);
      } finally {
        await montagem.reler(aberto);
        cortada = false;
      }
    }

    async function mudar<R>(oQue: string, mudanca: MudancaDoMes<R>) {
      contar(`${nome} ${oQue}`);
      const escrita = montagem.mudar(aberto, mudanca);
      const este: Gesto = {
        nome: oQue,
        escrita,
        deNovo: () => mudar(oQue, mudanca),
        doMes: oQue.endsWith('o mês'),
        fez: [],
      };
      gesto = este;
      leu(este, await tentar(escrita.gravar));
    }
    function leu(este: Gesto, feita: Feita | undefined) {
      if (feita) contar(`    “${feita.texto}”`);
      este.volta = feita?.volta;
    }

    /** The screen looks for what has failed. */
    async function procurar(este: Gesto) {
      contar(`${nome}: a linha voltou`);
      const achada = await este.escrita.procurar();
      leu(este, achada);
      const agora = comoEsta();
      const esta =
        este.fez.some(({ para }) => para) && este.fez.every(({ o, para }) => agora.get(o) === para);
      if (esta && !achada && !este.doMes) {
        faltas.push(`${nome} não soube que ${este.nome}`);
      }
    }

    async function desfazer(este: Gesto, volta: Volta) {
      contar(`${nome} desfaz: ${este.nome}`);
      desfazendo = true;
      const texto = await tentar(volta.gravar);
      desfazendo = false;
      if (!texto) return;
      contar(`    “${texto}”`);
      gesto = undefined;
      if (texto !== VOLTOU || este.perguntado) return;
      const agora = comoEsta();
      for (const troca of este.fez) {
        if (!troca.desfeita && agora.get(troca.o) !== troca.de) {
          faltas.push(`${nome} leu que voltou, e não voltou: ${dizer(troca)}`);
        }
      }
    }

    /** What the screen shows may be old. */
    async function apertar() {
      const naTela = acaso() < 0.5 ? cache.getQueryData<MesDeEscalas>(opcoes.queryKey) : undefined;
      const { cultos, equipe } = naTela ?? (await readNow(cache, opcoes));
      const culto = um(cultos);
      if (!culto) return;
      const { escalaId, itens, status, data } = culto;
      const por = () => {
        const bloco = um(blocosDoCulto(culto));
        const quem = quemPode(
          culto,
          bloco,
          equipe.filter(({ pessoaId }) => EQUIPE.includes(pessoaId)),
        );
        const { pessoa } = um(quem.podem) ?? {};
        return (
          pessoa &&
          mudar(`põe ${pessoa.nome} em ${bloco.chave}, ${data}`, colocar(culto, bloco, pessoa))
        );
      };
      const deixar = () => {
        const item = um(itens.filter(({ pessoaId }) => EQUIPE.includes(pessoaId)));
        return (
          item && mudar(`tira ${item.pessoaId} de ${item.funcao}, ${data}`, tirar(culto, item))
        );
      };
      const doCulto = () => {
        if (!escalaId || itens.length === 0) return undefined;
        return status === 'rascunho' && acaso() < 0.5
          ? mudar(`publica ${data}`, publicarCulto(culto, escalaId))
          : mudar(`apaga ${data}`, apagarEscala(culto, escalaId));
      };
      const doMes = () =>
        acaso() < 0.5
          ? mudar('monta o mês', montarMes(MES, acaso() < 0.5))
          : mudar('publica o mês', publicarMes(MES, cultos));
      await um([por, por, por, por, deixar, deixar, deixar, doCulto, doMes])();
    }

    return {
      dispose: () => {
        dispose();
        cache.clear();
      },
      async agir() {
        const vez = acaso();
        if (!gesto || vez < 0.4) await apertar();
        else if (gesto.volta) await desfazer(gesto, gesto.volta);
        else if (vez < 0.7) await gesto.deNovo();
        else await procurar(gesto);
      },
    };
  }

  const lideres = [lider('Davi', 'davi'), lider('Marta', 'marta')];
  try {
    for (let passo = 0; passo < PASSOS; passo += 1) {
      if (acaso() < 0.2) {
        const chegar = atrasados.shift();
        if (chegar) contar('Um pedido atrasado chega');
        await chegar?.();
      }
      if (acaso() < 0.05) {
        const culto = um(CULTOS);
        const muda = um([{ data: '2026-03-27' }, { cancelado: true }]);
        contar(`A secretaria muda ${culto}: ${Object.values(muda)}`);
        eventos.change(culto, muda);
      }
      await um(lideres).agir();
      if (faltas.length > 0) throw new Error(faltas.join('\n'));
    }
  } finally {
    for (const { dispose } of lideres) dispose();
  }
}

test(
  'an undo takes back what its own press has done, and never the other leader’s work',
  () => historias(350, umaHistoria),
  DEMORA_MS,
);
