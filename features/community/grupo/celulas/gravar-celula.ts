/*
 * Builds the two writes for a cell: one that creates it and one that changes it. Neither is sent
 * here; the caller gets something to run, as the screen does through lista.salvar. Both lay the
 * form's fields over a whole cell with celulaDaLinha.com and send differences, not whole rows,
 * when a cell already exists.
 */
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Coisa, type Edicao, mudanca } from '@/core/data/mudanca';
import { juntarCampos, juntarListas, mesmo } from '@/core/domain/juntar-mudancas';
import { celulas } from '@/features/community/grupo/dados';
import {
  type CamposDaCelula,
  type Celula,
  celulaDaLinha,
} from '@/features/community/grupo/registros';
import type { MemberResources } from '@/session/member-watcher';

export const novaCelula = (
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: CamposDaCelula,
  envios: EnviosDoFormulario<Celula>,
) => {
  const linha = celulaDaLinha.linha({ ministerioId, ...campos });
  // Serves twice: to recognise a cell that is already there, and to work out what it should
  // become.
  const corrigida = (celula: Celula) => celulaDaLinha.com(celula, campos);
  return criarConferindo<Celula, unknown>({
    scope,
    pedido: ['celula', ministerioId, campos],
    criar: () => celulas.criar(api, linha),
    listar: () => celulas.ler(api, ministerioId),
    // A cell counts as this one when laying the form's fields over it changes nothing. One at
    // '20:00' isn't the same as a form that says '19:30'.
    igual: (celula) => mesmo(celula, corrigida(celula)),
    formulario: {
      envios,
      // Brings a cell that was sent before in line with the form as it is now, instead of creating
      // a second one.
      corrigir: async (celula) => {
        const corrigido = corrigida(celula);
        await celulas.mudar(api, celula, celulaDaLinha.diferenca(corrigido, celula));
        return corrigido;
      },
    },
  });
};

/**
 * Participants are bare id strings, so each one is its own key when lists are joined.
 */
const PESSOAS = { id: (pessoa: string) => pessoa };

/** Another leader may be at the same cell: of the participants, those who came and went count. */
export const edicaoDaCelula = (
  { api }: MemberResources,
  edicao: Edicao<Celula>,
  campos: CamposDaCelula,
) => {
  const { antes } = edicao;
  const naIgreja: Coisa<Celula> = {
    ler: () => celulas.lerUm(api, antes),
    // Just what differs between the two is sent, so an hour that somebody else has changed isn't
    // written back.
    gravar: (fica, era) => celulas.mudar(api, antes, celulaDaLinha.diferenca(fica, era)),
    juntar: (mudancas) =>
      juntarCampos(mudancas, { participantes: (listas) => juntarListas(listas, PESSOAS) }),
  };
  // The goal is a whole cell, the old one with the new fields on it, so that it can be compared
  // with what is read.
  return mudanca(naIgreja, edicao, celulaDaLinha.com(antes, campos));
};
