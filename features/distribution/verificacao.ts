import { churchToday } from '@/core/domain/church-time';
import { ehRegistro } from '@/core/domain/registro';
import { API_BASE_URL } from '@/core/settings';
import {
  fetchDistribuicao,
  readDismissals,
  writeDismissals,
} from '@/features/distribution/distribuicao';
import {
  type Distribuicao,
  type DistribuicaoDecision,
  decide,
  shouldCheck,
} from '@/features/distribution/regras';
import { buildExtra } from '@/platform/installation';

const { versionCode, androidPackage } = ehRegistro(buildExtra) ? buildExtra : {};

const installedVersionCode = Number.isSafeInteger(versionCode) ? Number(versionCode) : undefined;

export const ownPackage = typeof androidPackage === 'string' ? androidPackage : undefined;

/** Looks what the church has published, and tells which notice is due. */
export function criarVerificacao(mostrar: (decisao: DistribuicaoDecision) => void) {
  /** A read that failed leaves the last good one in force. */
  let documento: Distribuicao | null = null;
  let ultima: number | undefined;

  async function decidir() {
    const dismissals = await readDismissals();
    mostrar(
      decide({
        variant: 'sideload',
        platform: 'android',
        installedVersionCode,
        distribuicao: documento,
        today: churchToday(),
        dismissals,
      }),
    );
  }

  return {
    async verificar(motivo: 'launch' | 'foreground') {
      const agora = Date.now();
      if (!shouldCheck(ultima, agora, motivo)) return;
      // Before the read, so that coming back meanwhile starts no second one.
      ultima = agora;
      documento = (await fetchDistribuicao(API_BASE_URL)) ?? documento;
      await decidir();
    },
    async porDeLado({ kind }: DistribuicaoDecision) {
      const hoje = churchToday();
      await writeDismissals(
        kind === 'play'
          ? { playDay: hoje }
          : { updateDay: hoje, updateVersionCode: documento?.sideload?.versionCode ?? null },
      );
      await decidir();
    },
  };
}
