import { useIsFocused } from 'expo-router/react-navigation';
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
import { useLeitura } from '@/session/leitura';

/** Call these inside `TelaDaGestao`: nobody else may ask for the children of the church. */

/** For the screen in front: what it says of who may fetch a child must hold also while it stands open. */
export function useCriancasKids(ministerioId: string) {
  const subscribed = useIsFocused();
  return useLeitura(({ api, scope }) => ({
    ...criancasKidsOptions(api, scope, ministerioId),
    subscribed,
  }));
}

/** To count them. Each reading brings all their photos, so it follows no change. */
export const useCriancasContadas = (ministerioId: string) =>
  useLeitura(({ api, scope }) => {
    const { meta: _, ...opcoes } = criancasKidsOptions(api, scope, ministerioId);
    return opcoes;
  });

export const useTurmasKids = (ministerioId: string) =>
  useLeitura(({ api, scope }) => turmasKidsOptions(api, scope, ministerioId));

export const useSalasKids = (ministerioId: string) =>
  useLeitura(({ api, scope }) => salasKidsOptions(api, scope, ministerioId));

/** Nothing is read while the room isn't `aberta`. */
export function usePresencaDaSala(ministerioId: string, salaId: string, aberta = true) {
  const subscribed = useIsFocused();
  return useLeitura(
    aberta &&
      (({ api, scope }) => ({
        ...presencaDaSalaOptions(api, scope, ministerioId, salaId),
        subscribed,
      })),
  );
}

export const useResponsaveis = (ministerioId: string, criancaId: string) =>
  useLeitura(({ api, scope }) => responsaveisDaCriancaOptions(api, scope, ministerioId, criancaId));

export const useImpressora = (ministerioId: string) =>
  useLeitura(({ api, scope }) => impressoraKidsOptions(api, scope, ministerioId));

export const useQrCodeDaEntrada = (ministerioId: string) =>
  useLeitura(({ api, scope }) => qrCodeDaEntradaOptions(api, scope, ministerioId));

/** Every event of the church's agenda can hold rooms. */
export function useCultos() {
  const agenda = useLeitura(({ api, scope }) => churchAgendaOptions(api, scope));
  return { agenda, cultos: agenda?.data?.map((evento) => cultoDoEvento(evento)) };
}
