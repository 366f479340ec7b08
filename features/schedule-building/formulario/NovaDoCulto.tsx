import { router } from 'expo-router';
import { useEffect, useState } from 'react';
import { ALWAYS_OLD } from '@/core/data/data-cache';
import { type CultoDoMes, mesDeEscalasOptions } from '@/core/data/schedule-months';
import { civilDate } from '@/core/domain/church-time';
import { somarMeses } from '@/core/domain/meses';
import { rotaDoFormularioDaEscala } from '@/core/rotas';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Vazio } from '@/design/kit/Vazio';
import type { Gestao } from '@/features/management/gestao';
import { Formulario } from '@/features/schedule-building/formulario/Formulario';
import { rascunhoDoCulto } from '@/features/schedule-building/formulario/rascunho';
import { useLeitura } from '@/session/leitura';
import { useChurchToday } from '@/session/use-church-today';

/** A service may have moved on since somebody chose it. */
const MESES_A_PROCURAR = 3;

type NovaDoCultoProps = {
  gestao: Gestao;
  eventoId: string;
  /** YYYY-MM, where the service was when it was chosen. */
  mes?: string;
};

/** Finds a service of the church's agenda, and opens the form for its schedule. */
export function NovaDoCulto({ gestao, eventoId, mes = '' }: NovaDoCultoProps) {
  const ministerioId = gestao.ministerio.id;
  const atual = useChurchToday().slice(0, 7);
  const [primeiro] = useState(civilDate(`${mes}-01`) ? mes : atual);
  const [passados, setPassados] = useState(0);
  // The form keeps the service that it was opened for, wherever that goes.
  const [culto, setCulto] = useState<CultoDoMes>();

  const procurado = somarMeses(primeiro, passados);
  const leitura = useLeitura(
    !culto &&
      passados < MESES_A_PROCURAR &&
      (({ api, scope }) => ({
        ...mesDeEscalasOptions(api, scope, ministerioId, procurado),
        staleTime: ALWAYS_OLD,
      })),
  );
  // A month that the phone remembers may lack the schedule that somebody has made since.
  const lido = leitura?.isSuccess && leitura.isFetchedAfterMount ? leitura.data : undefined;
  const achado = lido?.cultos.find((um) => um.eventoId === eventoId && !um.cancelado);
  const escalaId = achado?.escalaId;
  if (!culto && achado && !escalaId) setCulto(achado);
  if (!culto && lido && !achado && passados < MESES_A_PROCURAR) setPassados(passados + 1);

  useEffect(() => {
    if (escalaId) router.replace(rotaDoFormularioDaEscala(ministerioId, { escalaId }));
  }, [ministerioId, escalaId]);

  if (culto) {
    return (
      <Formulario gestao={gestao} tipo="culto" inicial={rascunhoDoCulto(culto)} culto={culto} />
    );
  }
  if (passados === MESES_A_PROCURAR) {
    return (
      <Vazio titulo="Culto não encontrado">
        Ele pode ter sido cancelado ou mudado de dia. Volte e escolha de novo.
      </Vazio>
    );
  }
  if (leitura?.isError && !leitura.isFetching) {
    return (
      <ErroDeLeitura
        texto="Não foi possível carregar os cultos. Verifique a conexão."
        aoTentar={() => leitura.refetch()}
      />
    );
  }
  return <Carregando texto="Carregando o culto…" />;
}
