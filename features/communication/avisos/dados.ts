import { comparar } from '@/core/domain/comparar';
import { avisoDaLinha } from '@/features/communication/registros';
import { colecao } from '@/features/management/colecao';

/** Also those that are switched off, have ended or are still to come. */
export const avisos = colecao({
  path: 'avisos',
  query: 'orderBy=criado_em&desc=true',
  daLinha: avisoDaLinha,
  ordenar: (lista) => lista.sort((a, b) => comparar(b.criadoEm, a.criadoEm)),
  este: 'Este aviso',
  tabelas: ['avisos'],
});
