/*
 * Lists the people of one year's reading and narrows them by name. The search term lives in the
 * outer component, above the part that waits for the reading, so it survives a change of year.
 * Once there is data, the inner component folds the names, filters them and picks between two
 * empty messages and the long list.
 */
import { useState } from 'react';
import { semAcento } from '@/core/domain/sem-acento';
import { Lida } from '@/design/feedback/Lida';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { Cartao } from '@/design/kit/Cartao';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { falhaDaLeitura } from '@/features/finance/controles/leitura';
import { LinhaDaPessoa } from '@/features/finance/mensalidades/LinhaDaPessoa';
import type { MensalidadesDoAno } from '@/features/finance/registros';
import type { Leitura } from '@/session/leitura';

/** As many are found at a glance. */
const SEM_BUSCA = 8;

type ListaDePessoasProps = {
  leitura: Leitura<MensalidadesDoAno> | undefined;
  /** Of any year: they are the same people. */
  quantas: number;
  /**
   * Changes nothing but the wording when nobody is there.
   */
  servico: boolean;
  aoAbrir: (pessoaId: string) => void;
};

/** The ministry's people with their year, those in arrears first. */
export function ListaDePessoas({ leitura, quantas, servico, aoAbrir }: ListaDePessoasProps) {
  // Kept outside Lida, whose content comes and goes with the reading.
  const [busca, setBusca] = useState('');
  // Eight people get no search field, nine do.
  return (
    <>
      {quantas > SEM_BUSCA ? (
        <CampoDeBusca placeholder="Buscar pessoa" valor={busca} aoMudar={setBusca} />
      ) : null}
      <Lida leitura={leitura} carregando="Carregando as mensalidades…" falha={falhaDaLeitura}>
        {(dados) => <Achadas dados={dados} busca={busca} servico={servico} aoAbrir={aoAbrir} />}
      </Lida>
    </>
  );
}

type AchadasProps = Pick<ListaDePessoasProps, 'servico' | 'aoAbrir'> & {
  dados: MensalidadesDoAno;
  busca: string;
};

function Achadas({ dados: { pessoas, mesAtual }, busca, servico, aoAbrir }: AchadasProps) {
  // Folding is slow on the phone: once for each list, not for each letter typed.
  const dobradas = pessoas.map((pessoa) => ({ pessoa, nome: semAcento(pessoa.nome) }));
  // Term and names must go through the same folding, or an accent on one side alone would hide a
  // match.
  const termo = semAcento(busca);
  // Matches anywhere in the name, so "ana" also finds "mariana". Filtering keeps the order of the
  // reading, which decides who comes first.
  const achadas = dobradas.filter(({ nome }) => nome.includes(termo)).map(({ pessoa }) => pessoa);
  // Must be asked before the hits are counted: an empty list has no hits either, and would wrongly
  // tell the reader to check the name.
  if (pessoas.length === 0) {
    return (
      <Vazio titulo="Ninguém ainda">
        {servico
          ? 'Ninguém na equipe deste ministério ainda.'
          : 'Ninguém participa deste ministério ainda.'}
      </Vazio>
    );
  }
  if (achadas.length === 0) {
    return <Vazio titulo="Ninguém com esse nome">Confira o nome e tente de novo.</Vazio>;
  }
  // The first row goes by its place among the hits, so somebody fifth in the full list still loses
  // the line above when the search leaves them on top.
  return (
    <Cartao>
      <ListaLonga
        semEstado
        itens={achadas}
        chave={({ pessoaId }) => pessoaId}
        linha={(pessoa, indice) => (
          <LinhaDaPessoa
            pessoa={pessoa}
            mesAtual={mesAtual}
            primeira={indice === 0}
            aoAbrir={aoAbrir}
          />
        )}
      />
    </Cartao>
  );
}
