/*
 * Describes the six kinds of records that a group's leaders manage, one colecao for each: where it
 * is fetched, in which order, and how a row becomes a record. The screens and the writes both go
 * through these objects, so a change of path or mapping here reaches them together.
 */
import { comparar } from '@/core/domain/comparar';
import { estudoDaLinha } from '@/features/community/estudo';
import {
  bannerDaLinha,
  celulaDaLinha,
  pedidoDaLinha,
  testemunhoDaLinha,
  versiculoDaLinha,
} from '@/features/community/grupo/registros';
import { colecao } from '@/features/management/colecao';

export const banners = colecao({
  path: 'ministerio-banners',
  query: 'orderBy=ordem',
  daLinha: bannerDaLinha,
  // Lowest ordem first: 2 and 5 give -3, so 2 stays in front. The sort changes the given array
  // itself and returns it.
  ordenar: (lista) => lista.sort((a, b) => a.ordem - b.ordem),
  este: 'Este banner',
  tabelas: ['ministerio_banners'],
});
export const versiculos = colecao({
  path: 'versiculos-dia',
  query: 'orderBy=data&desc=true',
  daLinha: versiculoDaLinha,
  // The arguments are swapped to put the latest date first, in line with desc in the query.
  ordenar: (lista) => lista.sort((a, b) => comparar(b.data, a.data)),
  este: 'Este versículo',
  tabelas: ['versiculos_dia'],
});
export const estudos = colecao({
  path: 'estudos',
  query: 'orderBy=ano&desc=true',
  daLinha: estudoDaLinha,
  este: 'Este estudo',
  tabelas: ['estudos'],
});
/**
 * Names two tables, where the other collections here name one or none.
 */
export const celulas = colecao({
  path: 'celulas',
  query: 'orderBy=nome',
  daLinha: celulaDaLinha,
  este: 'Esta célula',
  tabelas: ['celulas', 'celula_zarovav'],
});
/**
 * Has no ordenar: the screen puts the requests in order itself, with ordenarPedidos.
 */
export const pedidosDeOracao = colecao({
  path: 'pedidos-oracao',
  query: 'orderBy=created_at&desc=true',
  daLinha: pedidoDaLinha,
  este: 'Este pedido',
});
export const testemunhos = colecao({
  path: 'testemunhos',
  query: 'orderBy=created_at&desc=true',
  daLinha: testemunhoDaLinha,
  este: 'Este testemunho',
});
