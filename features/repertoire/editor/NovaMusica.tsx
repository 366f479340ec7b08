/*
 * Leads from the search to the form through a single state, `passo`. Choosing a hit or filling in
 * by hand builds a draft and shows the form; searching again replaces that step, so its starting
 * draft and finds are let go.
 */
import { useState } from 'react';
import { BuscaDaMusica } from '@/features/repertoire/editor/BuscaDaMusica';
import { FormularioDaMusica } from '@/features/repertoire/editor/FormularioDaMusica';
import type { Achados } from '@/features/repertoire/editor/VersaoDoFormulario';
import {
  type RascunhoDaMusica,
  rascunhoDaBusca,
  rascunhoDaMusica,
} from '@/features/repertoire/rascunho';

/**
 * The draft exists only in the form step, so the compiler demands a check of `tipo` before it is
 * read.
 */
type Passo =
  | { tipo: 'busca' }
  | { tipo: 'formulario'; inicial: RascunhoDaMusica; achados?: Achados; chave: number };

type NovaMusicaProps = { ministerioId: string; catalogo: readonly string[] };

/** A new song: looked for online first, then filled in. */
export function NovaMusica({ ministerioId, catalogo }: NovaMusicaProps) {
  const [passo, setPasso] = useState<Passo>({ tipo: 'busca' });
  // The time becomes the form's React key, so a new start mounts a fresh form.
  const preencher = (inicial: RascunhoDaMusica, achados?: Achados) =>
    setPasso({ tipo: 'formulario', inicial, achados, chave: Date.now() });

  if (passo.tipo === 'busca') {
    return (
      <BuscaDaMusica
        ministerioId={ministerioId}
        aoEscolher={(achada) => {
          const { faixa, letra, cifra } = achada;
          // The chosen recording's own link counts as found for certain, hence no options to pick
          // from.
          const audio = { url: faixa.link, opcoes: [] };
          preencher(rascunhoDaBusca(achada), { letra, cifra, audio });
        }}
        aoPreencherAMao={() => preencher(rascunhoDaMusica())}
      />
    );
  }
  return (
    <FormularioDaMusica
      key={passo.chave}
      ministerioId={ministerioId}
      inicial={passo.inicial}
      achados={passo.achados}
      catalogo={catalogo}
      aoBuscarDeNovo={() => setPasso({ tipo: 'busca' })}
    />
  );
}
