import type { Escrita } from '@/core/data/escrita';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import type { Aviso } from '@/features/communication/registros';
import { AcoesComApagar } from '@/features/management/AcoesComApagar';
import type { Exclusoes } from '@/features/management/lista-editavel';

type AcoesDoAvisoProps = {
  aviso: Aviso;
  /** The list's. */
  exclusoes: Exclusoes;
  /** What a deletion does, and what else would do. */
  consequencia: string;
  exclusao: Escrita<unknown>;
  aoEditar: () => void;
};

/** What a leader can do with a notice, where the members read it and where all of them are kept. */
export function AcoesDoAviso({
  aviso,
  exclusoes,
  consequencia,
  exclusao,
  aoEditar,
}: AcoesDoAvisoProps) {
  const nome = `o aviso ${aviso.titulo || 'sem título'}`;
  return (
    <AcoesComApagar
      registro={aviso}
      exclusoes={exclusoes}
      nome={nome}
      pergunta={`Apagar ${nome}? ${consequencia}`}
      exclusao={exclusao}
      apagado="Aviso apagado."
      acoes={
        <BotaoPequeno
          label="Editar"
          rotuloAcessivel={`Editar ${nome}`}
          disabled={exclusoes.acao.ocupado}
          onPress={aoEditar}
        />
      }
    />
  );
}
