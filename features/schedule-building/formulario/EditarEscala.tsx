/*
 * Reads one existing schedule and, in ministries with the 'repertorio' tab, also its songs and
 * order of service, then hands both to Formulario as the starting draft. The two reads run apart
 * from each other. The form waits for the first to succeed and for the second to end either way,
 * since a failure there can be retried inside the form.
 */
import { useState } from 'react';
import { readNow } from '@/core/data/data-cache';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { useLeituraAoAbrir } from '@/design/feedback/leitura-ao-abrir';
import type { Gestao } from '@/features/management/gestao';
import { escalaCompletaOptions } from '@/features/schedule-building/formulario/escala-completa';
import { Formulario } from '@/features/schedule-building/formulario/Formulario';
import { rascunhoDaEscala } from '@/features/schedule-building/formulario/rascunho';
import { comecarEdicao } from '@/features/services/gravar-culto';

type EditarEscalaProps = { gestao: Gestao; escalaId: string };

/** Opens the form on a schedule as the church has it at this moment. */
export function EditarEscala({ gestao, escalaId }: EditarEscalaProps) {
  const { resources, ministerio } = gestao;
  const { api, cache, scope } = resources;
  const comRepertorio = ministerio.abas.includes('repertorio');
  const {
    dados: escala,
    erro,
    tentar,
  } = useLeituraAoAbrir(() =>
    readNow(cache, escalaCompletaOptions(api, scope, ministerio.id, escalaId)),
  );
  // Only edicao.culto is kept; without 'repertorio' the flag is false and nothing below waits for
  // this read.
  const culto = useLeituraAoAbrir(async () => {
    const edicao = await comecarEdicao({ resources, ministerioId: ministerio.id, escalaId });
    return edicao.culto;
  }, comRepertorio);

  // From then on the form stays, also while its songs are read once more.
  const [aberta, setAberta] = useState(false);
  // culto.erro counts as arrived: participants and details can be edited while the songs are
  // missing.
  const chegaram = escala && (!comRepertorio || culto.dados || culto.erro);
  // Set during render, so React renders again at once; the !aberta test keeps that from looping.
  if (chegaram && !aberta) setAberta(true);

  if (erro) {
    return (
      <ErroDeLeitura
        texto="Não foi possível carregar a escala. Ela pode ter sido apagada."
        aoTentar={tentar}
      />
    );
  }
  if (!escala || !aberta) return <Carregando texto="Carregando a escala…" />;
  return (
    <Formulario
      gestao={gestao}
      tipo={escala.soDoMinisterio || !escala.eventoId ? 'ministerio' : 'culto'}
      inicial={rascunhoDaEscala(escala, culto.dados)}
      escala={escala}
      leitura={comRepertorio ? culto : undefined}
    />
  );
}
