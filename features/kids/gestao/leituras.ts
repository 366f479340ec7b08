import { churchAgendaOptions } from '@/core/data/agenda';
import {
  criancasKidsOptions,
  impressoraKidsOptions,
  presencaDaSalaOptions,
  qrCodeDaEntradaOptions,
  responsaveisDaCriancaOptions,
  salasKidsOptions,
  turmasKidsOptions,
} from '@/features/kids/gestao/dados';
import { cultoDoEvento } from '@/features/kids/gestao/registros';
import { useConsulta, useOpcoes } from '@/session/leitura';

/** Call these inside `TelaDaGestao`: nobody else may ask for the children of the church. */

export const useCriancasKids = (ministerioId: string) =>
  useConsulta(useOpcoes(({ api, scope }) => criancasKidsOptions(api, scope, ministerioId))).result;

export const useTurmasKids = (ministerioId: string) =>
  useConsulta(useOpcoes(({ api, scope }) => turmasKidsOptions(api, scope, ministerioId))).result;

export const useSalasKids = (ministerioId: string) =>
  useConsulta(useOpcoes(({ api, scope }) => salasKidsOptions(api, scope, ministerioId))).result;

export const usePresencaDaSala = (ministerioId: string, salaId: string) =>
  useConsulta(
    useOpcoes(({ api, scope }) => presencaDaSalaOptions(api, scope, ministerioId, salaId)),
  );

export const useResponsaveis = (ministerioId: string, criancaId: string) =>
  useConsulta(
    useOpcoes(({ api, scope }) =>
      responsaveisDaCriancaOptions(api, scope, ministerioId, criancaId),
    ),
  ).result;

export const useImpressora = (ministerioId: string) =>
  useConsulta(useOpcoes(({ api, scope }) => impressoraKidsOptions(api, scope, ministerioId)))
    .result;

export const useQrCodeDaEntrada = (ministerioId: string) =>
  useConsulta(useOpcoes(({ api, scope }) => qrCodeDaEntradaOptions(api, scope, ministerioId)))
    .result;

/** Every event of the church's agenda can hold rooms. */
export function useCultos() {
  const { result } = useConsulta(useOpcoes(({ api, scope }) => churchAgendaOptions(api, scope)));
  return { result, cultos: result?.data?.map(cultoDoEvento) };
}
