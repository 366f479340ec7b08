import { randomUUID } from 'node:crypto';
import type { Checkin } from '@/local-church/registros/kids';
import type { Dispositivo } from '@/local-church/registros/pessoas';
import { seedEncontros, seedEventos, seedPresencas } from '@/local-church/seed/agenda';
import { seedContas } from '@/local-church/seed/contas';
import { seedLeituras, seedMensagens } from '@/local-church/seed/conversas';
import { seedEscalas, seedModelosDeRoteiro } from '@/local-church/seed/escalas';
import { seedArquivos } from '@/local-church/seed/imagens';
import {
  seedCriancas,
  seedImpressora,
  seedResponsaveis,
  seedSalas,
  seedTurmas,
} from '@/local-church/seed/kids';
import {
  seedAvisos,
  seedBanners,
  seedJornadas,
  seedMinisterios,
  seedVinculos,
} from '@/local-church/seed/ministerios';
import { seedConvites, seedPerfis, seedPessoas } from '@/local-church/seed/pessoas';
import { seedClassificacoes, seedMusicas, seedPastas } from '@/local-church/seed/repertorio';
import { createTable } from '@/local-church/table';
import { naIgreja } from '@/local-church/tempo';

/** What an open ministry hears at once. */
export type LiveEvent =
  | { tipo: 'escala' }
  | { tipo: 'culto'; escala_id: string }
  | { tipo: 'mensagem'; canal: string; mensagem: { id: string; criada_em: string } }
  | { tipo: 'mensagem_apagada'; canal: string; mensagem_id: string }
  | { tipo: 'conversa_limpa'; canal: string }
  | { tipo: 'oracao' };

type Listener = (event: LiveEvent) => void;

export type Church = ReturnType<typeof createChurch>;

/**
 * The church's whole state, in memory. A record exists once, under the wire's own field names;
 * the endpoints are views of it.
 */
export function createChurch({ now = () => new Date() }: { now?: () => Date } = {}) {
  const hoje = naIgreja(now()).dia;
  const versions: Record<string, number> = {};
  const listeners = new Map<string, Set<Listener>>();

  /** A write raises every name under which the phones watch these rows. */
  const table = <Row extends { id: string }>(rows: Row[], ...watchedAs: string[]) => {
    for (const name of watchedAs) versions[name] = 1;
    return createTable(rows, () => {
      for (const name of watchedAs) versions[name] = (versions[name] ?? 0) + 1;
    });
  };

  const perfis = seedPerfis();
  const mensagens = seedMensagens(now(), hoje);

  return {
    /** Every decision that depends on the time asks here. */
    now,
    /** Changes with each start, which tells the phones to read everything again. */
    instancia: randomUUID(),
    versions: (): Readonly<Record<string, number>> => versions,

    /** Tells every phone that has this ministry open. */
    publish(ministerioId: string, event: LiveEvent) {
      for (const listener of listeners.get(ministerioId) ?? []) listener(event);
    },
    subscribe(ministerioId: string, listener: Listener): () => void {
      const ofMinistry = listeners.get(ministerioId) ?? new Set();
      listeners.set(ministerioId, ofMinistry.add(listener));
      return () => ofMinistry.delete(listener);
    },

    /** Sign-in accounts by id. Taking one out ends the account. */
    contas: seedContas(),
    perfis: table(perfis, 'profiles', 'user_roles'),
    pessoas: table(seedPessoas(), 'pessoas'),
    convites: table(seedConvites()),
    dispositivos: table<Dispositivo>([]),

    ministerios: table(seedMinisterios(), 'ministerios'),
    vinculos: table(
      seedVinculos(hoje),
      'pessoa_ministerios',
      'ministerio_lideres',
      'ministerio_tesoureiros',
    ),
    avisos: table(seedAvisos(hoje), 'avisos'),
    banners: table(seedBanners(hoje), 'ministerio_banners'),
    jornadas: table(
      seedJornadas(),
      'trilhas_jornada',
      'progressos_jornada',
      'progresso_jornada_etapas',
    ),

    eventos: table(seedEventos(hoje), 'eventos'),
    encontros: table(seedEncontros(hoje), 'eventos_ministerio', 'eventos_ministerio_confirmadas'),
    escalas: table(seedEscalas(hoje), 'escalas'),
    presencas: table(seedPresencas(hoje), 'presencas_servico'),
    modelosDeRoteiro: table(seedModelosDeRoteiro()),

    musicas: table(seedMusicas(hoje), 'musicas', 'versoes_de_musica'),
    pastas: table(seedPastas(), 'pastas_de_musicas'),
    classificacoes: table(seedClassificacoes(), 'classificacoes_de_musica'),

    mensagens: table(mensagens),
    leituras: table(seedLeituras(mensagens, perfis)),

    criancas: table(seedCriancas(hoje), 'criancas'),
    responsaveis: table(seedResponsaveis(), 'crianca_responsaveis'),
    turmas: table(seedTurmas(), 'turmas'),
    salas: table(seedSalas(hoje), 'salas'),
    checkins: table<Checkin>([], 'checkins', 'sala_criancas'),
    impressora: table(seedImpressora(), 'impressora_config'),

    arquivos: table(seedArquivos()),
  };
}
