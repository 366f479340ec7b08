/*
 * Reads the couple's preference live and shows it as a switch with its notice below. A change goes
 * through `mudarServirJunto`, and what that returns becomes the notice.
 */
import { useState } from 'react';
import { Chave } from '@/design/form/Chave';
import { BlocoDeCartao, CabecalhoDeCartao, Cartao } from '@/design/kit/Cartao';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { FaixaDeAviso } from '@/features/schedules/FaixaDeAviso';
import { mudarServirJunto } from '@/features/schedules/mudar-servir-junto';
import type { AvisoDaResposta } from '@/features/schedules/respostas';
import { SERVIR_JUNTO_TABLES, servirJuntoOptions } from '@/features/schedules/schedule-data';
import { servirJuntoTextos } from '@/features/schedules/servir-junto';

/** Lets a married member serve only together with his or her spouse. Draws nothing for others. */
export function CoupleScheduleCard() {
  const { user, api, cache, scope } = useMinistryShell();
  // Hooks must run on each render, so this one is called even while the shell isn't ready, with
  // undefined in place of the options.
  const preferencia = useLeituraAoVivo(
    api && cache && scope ? servirJuntoOptions(api, scope) : undefined,
    SERVIR_JUNTO_TABLES,
  )?.data;
  const [ocupado, setOcupado] = useState(false);
  const [aviso, setAviso] = useState<AvisoDaResposta | null>(null);

  const textos = servirJuntoTextos(preferencia);
  // Comes after all hooks. Below it the values are known to be present, which `mudar` relies on.
  if (!textos || !preferencia || !api || !cache || !scope) return null;

  // The old notice goes first, and the switch stays disabled during the wait. It shows
  // `preferencia.ativo`, so it moves only once the preference that was read changes.
  const mudar = async (ativo: boolean) => {
    setOcupado(true);
    setAviso(null);
    setAviso(await mudarServirJunto({ api, cache, scope }, preferencia, ativo, user?.nome));
    setOcupado(false);
  };

  return (
    <Cartao>
      <CabecalhoDeCartao titulo={`⚭ ${textos.titulo}`} />
      <BlocoDeCartao style={{ gap: 12 }}>
        <Chave
          rotulo={textos.rotulo}
          ajuda={textos.apoio}
          valor={preferencia.ativo}
          aoMudar={mudar}
          desabilitado={ocupado}
        />
        <FaixaDeAviso aviso={aviso} />
      </BlocoDeCartao>
    </Cartao>
  );
}
