/*
 * Lets a leader tick the roles that one person has in a ministry, and saves them as a whole list.
 * The sheet holds a form that is keyed by the opening's number, so each opening starts again from
 * the person it was opened with. Ticks live in the form's own state until the save, and the sheet
 * closes only when the save reports success.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { novaEdicao } from '@/core/data/mudanca';
import { contagem } from '@/core/domain/contagem';
import type { Acao } from '@/design/feedback/acao';
import { Formulario } from '@/design/form/Formulario';
import { Music } from '@/design/icons';
import type { Abertura } from '@/design/kit/abertura';
import { Cartao } from '@/design/kit/Cartao';
import { Escolha } from '@/design/kit/Escolha';
import { Folha } from '@/design/kit/Folha';
import { primeiroNome } from '@/design/kit/nomes';
import { raios, useCores } from '@/design/theme';
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import type { GestosDaPessoa } from '@/features/team/equipe/gestos';
import { alternarFuncao, quantosFazem } from '@/features/team/equipe/regras';

type EditorDeFuncoesProps = {
  /** Opened with the person as the list had them then. */
  abertura: Abertura<PessoaDaEquipe>;
  /**
   * The ministry's roles as they are now. It may lose some while the sheet is open, and ticks for
   * those are left out.
   */
  funcoes: readonly FuncaoDoMinisterio[];
  acao: Acao;
  aoSalvar: GestosDaPessoa['salvarFuncoes'];
};

/** All that somebody does in the ministry, to be ticked. */
export const EditorDeFuncoes = ({ abertura, ...marcas }: EditorDeFuncoesProps) => (
  <Folha
    aberta={abertura.aberta}
    aoMudar={abertura.fechar}
    aoTerminarDeFechar={abertura.saiu}
    titulo={`Funções de ${primeiroNome(abertura.com?.nome)}`}
    subtitulo="Marque tudo o que a pessoa faz no ministério."
  >
    {abertura.com ? (
      <Marcas
        key={abertura.numero}
        pessoa={abertura.com}
        aoTerminar={abertura.fechar}
        {...marcas}
      />
    ) : null}
  </Folha>
);

type MarcasProps = Omit<EditorDeFuncoesProps, 'abertura'> & {
  pessoa: PessoaDaEquipe;
  /**
   * Called after a successful save only; otherwise the form stays, with its ticks.
   */
  aoTerminar: () => void;
};

function Marcas({ pessoa, funcoes, acao, aoSalvar, aoTerminar }: MarcasProps) {
  const { funcaoIds } = pessoa;
  // Made once for each mount, so that every try at saving from the same opening hands over the
  // same edit.
  const [edicao] = useState(() => novaEdicao(pessoa));
  // May still hold the id of a role that is gone. What is counted, shown and sent is `marcadas`,
  // which leaves such ids out.
  const [marcas, setMarcas] = useState(funcaoIds);
  // Another leader may delete a role meanwhile.
  const marcadas = marcas.filter((id) => funcoes.some((funcao) => funcao.id === id));
  // What failed may have arrived, and then the first marks are a change too.
  const [enviou, setEnviou] = useState(false);
  // Compares the two as sets, whatever the order: from [a, b], the ticks [b, a] are no change,
  // while [a, c] has the same length but c is new. If b is deleted meanwhile, [a] is shorter and
  // counts as a change too.
  const mudou =
    marcadas.length !== funcaoIds.length || marcadas.some((id) => !funcaoIds.includes(id));
  const salvar = async () => {
    // Set before the wait, so that after a failure the button stays usable even when the ticks are
    // back to the first ones.
    setEnviou(true);
    if (await aoSalvar(edicao, marcadas)) aoTerminar();
  };
  return (
    <Formulario
      acao={acao}
      rotulo={
        marcadas.length === 0
          ? 'Salvar sem função'
          : `Salvar ${contagem(marcadas.length, 'função', 'funções')}`
      }
      disabled={!mudou && !enviou}
      aoSalvar={salvar}
    >
      <Cartao>
        {funcoes.map((funcao, indice) => {
          const marcada = marcadas.includes(funcao.id);
          return (
            <Escolha
              key={funcao.id}
              inicio={<Quadrado emoji={funcao.emoji} marcada={marcada} />}
              texto={funcao.nome}
              detalhe={quantosFazem(funcao)}
              marcada={marcada}
              ultima={indice === funcoes.length - 1}
              onPress={() => {
                acao.largar();
                // Works from the latest state and not from this render's, so two quick taps both
                // count.
                setMarcas((antes) => alternarFuncao(antes, funcao.id));
              }}
            />
          );
        })}
      </Cartao>
    </Formulario>
  );
}

/**
 * Decoration at the start of a row, hidden from screen readers because the row has the role's name
 * as text. A role with no emoji, or an empty one, gets the music icon, and only that icon changes
 * its colour with the tick.
 */
function Quadrado({ emoji, marcada }: { emoji?: string; marcada: boolean }) {
  const { superficie, superficie2, tintaSelecao, textoSecundario } = useCores();
  return (
    <View
      aria-hidden
      style={[estilos.quadrado, { backgroundColor: marcada ? superficie : superficie2 }]}
    >
      {emoji ? (
        <Text allowFontScaling={false} style={estilos.emoji}>
          {emoji}
        </Text>
      ) : (
        <Music size={18} color={marcada ? tintaSelecao : textoSecundario} />
      )}
    </View>
  );
}

const estilos = StyleSheet.create({
  quadrado: {
    width: 38,
    height: 38,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: raios.controle,
  },
  emoji: { fontSize: 18 },
});
