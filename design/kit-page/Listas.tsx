/*
 * Renders the list samples of the kit page: going back, opening a row, reordering, marking and
 * picking people. `Listas` only stacks the parts; each part that reacts to touch keeps its own
 * state, so trying one leaves the others as they were. Marking several and picking several both go
 * through `trocar`, while reordering has its own `mover`. The long name appears in every part to
 * show how narrow rows cope with it.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { Folder } from '@/design/icons';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { Cartao } from '@/design/kit/Cartao';
import { ChipDeEscolha, GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { EscolherDaLista, pessoaDaLista } from '@/design/kit/EscolherDaLista';
import { LinhaComBotoes } from '@/design/kit/LinhaComBotoes';
import { LinhaDeEditor } from '@/design/kit/LinhaDeEditor';
import { LinhaDeNavegacao } from '@/design/kit/LinhaDeNavegacao';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Marca } from '@/design/kit/Marca';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { ROSTO } from '@/design/kit-page/imagens';
import { NOME_LONGO } from '@/design/kit-page/textos';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';

/**
 * Adds the value at the end if it is missing and takes it out if it is there, in a new array. From
 * ['Ceia'], 'Natal' gives ['Ceia', 'Natal'], and 'Ceia' after that gives ['Natal']. The comma in
 * `<T,>` is needed in a .tsx file, where a plain `<T>` would be read as a JSX tag.
 */
const trocar = <T,>(lista: readonly T[], valor: T) =>
  lista.includes(valor) ? lista.filter((outro) => outro !== valor) : [...lista, valor];

/** The ways into a list, through it and out of it. */
export function Listas() {
  return (
    <>
      <Peca
        nome="LinkDeVoltar"
        quando="Em cima de cada tela que se abre sobre outra. O texto é o nome da tela a que ele leva. Dentro de uma folha, CabecaDaVista."
      >
        <LinkDeVoltar rotulo="Repertório" />
        <LinkDeVoltar rotulo={NOME_LONGO} />
      </Peca>
      <Navegar />
      <Ordenar />
      <Marcar />
      <Pessoas />
    </>
  );
}

/**
 * The rows lead nowhere and their arrows move nothing: a touch just leaves a word in `tocada`. The
 * names serve as keys, so they must differ within each card, and the `total` of 2 given to the
 * arrows has to match the two names listed.
 */
function Navegar() {
  const { primaria } = useCores();
  // Shared by all three samples here; the last pill shows it, so a touch on a row or an arrow can
  // be seen to have arrived.
  const [tocada, setTocada] = useState('nenhuma');
  return (
    <>
      <Peca nome="LinhaDeNavegacao" quando="Para uma linha que só leva a outro lugar.">
        <Cartao>
          {['Ceia', NOME_LONGO].map((nome, indice) => (
            <LinhaDeNavegacao
              key={nome}
              primeira={indice === 0}
              inicio={
                <Marca>
                  <Folder size={22} color={primaria} />
                </Marca>
              }
              titulo={nome}
              subtitulo="12 músicas"
              onPress={() => setTocada(nome)}
            />
          ))}
        </Cartao>
      </Peca>
      <Peca
        nome="LinhaComBotoes"
        quando="Para uma linha que abre alguma coisa e tem botões seus, como as setas de SetasDeOrdem."
      >
        <Cartao>
          {['Vocal', NOME_LONGO].map((nome, indice) => (
            <LinhaComBotoes
              key={nome}
              primeira={indice === 0}
              inicio={
                <Marca tamanho={40}>
                  <Folder size={18} color={primaria} />
                </Marca>
              }
              titulo={nome}
              subtitulo="2 por culto"
              rotuloAcessivel={`${nome}. Editar`}
              onPress={() => setTocada(nome)}
              fim={
                <SetasDeOrdem
                  nome={nome}
                  indice={indice}
                  total={2}
                  aoMover={(passo) => setTocada(passo < 0 ? 'subir' : 'descer')}
                />
              }
            />
          ))}
        </Cartao>
      </Peca>
      <Peca
        nome="BotaoPilula"
        quando="Embaixo do título da página, para o que se faz com ela toda."
      >
        <GradeDeChips>
          <BotaoPilula destaque rotulo="+ Músicas" onPress={() => setTocada('+ Músicas')} />
          <BotaoPilula selecionado rotulo="Organizar" onPress={() => setTocada('Organizar')} />
          <BotaoPilula rotulo={`Última: ${tocada}`} onPress={() => setTocada('esta')} />
        </GradeDeChips>
      </Peca>
    </>
  );
}

/**
 * Order lives in the array itself: `mover` writes a new one and the rows, keyed by their text,
 * follow it.
 */
function Ordenar() {
  const { texto } = useTextos();
  // The texts must be distinct, since both the row keys and the filter in `mover` go by text and
  // not by position.
  const [itens, setItens] = useState(['Abertura', 'Louvor', 'Oferta', NOME_LONGO]);
  // The step must stay inside the list. With `indice` 0 and `passo` -1 the slice bounds turn
  // negative and count from the end, so the item would land third of four instead of staying
  // first.
  const mover = (indice: number, passo: -1 | 1) => {
    // The default covers an index past the end, where the slice is empty, and keeps the type a
    // plain string.
    const [movido = ''] = itens.slice(indice, indice + 1);
    // Taking the item out first makes `indice + passo` its final position in what remains, for
    // both directions.
    const outros = itens.filter((item) => item !== movido);
    // Moving 'Louvor' (index 1) down: the others are 'Abertura', 'Oferta' and the long name; the
    // first two go before it and the long name after, so it ends at index 2. Moving it up puts
    // none before it, and it ends at index 0.
    setItens([...outros.slice(0, indice + passo), movido, ...outros.slice(indice + passo)]);
  };
  return (
    <Peca nome="LinhaDeEditor" quando="Para pôr uma lista em ordem, com as setas de SetasDeOrdem.">
      <Cartao>
        {itens.map((item, indice) => (
          <LinhaDeEditor
            key={item}
            primeira={indice === 0}
            fim={
              <SetasDeOrdem
                nome={item}
                indice={indice}
                total={itens.length}
                aoMover={(passo) => mover(indice, passo)}
              />
            }
          >
            <Text style={[texto, { flexShrink: 1 }]}>{item}</Text>
          </LinhaDeEditor>
        ))}
      </Cartao>
    </Peca>
  );
}

/**
 * The marks are kept as names, so a chip's name is its key, its label and its value at once.
 */
function Marcar() {
  // Holds the names in the order they were touched; the chips keep their own fixed order and only
  // ask whether their name is in it.
  const [marcadas, setMarcadas] = useState<readonly string[]>(['Ceia']);
  return (
    <Peca
      nome="ChipDeEscolha"
      quando="Para marcar algumas de muitas palavras curtas, como nos filtros. Num formulário, Opcoes."
    >
      <GradeDeChips>
        {['Ceia', 'Natal', 'Adoração', 'Congregacional', NOME_LONGO].map((nome) => (
          <ChipDeEscolha
            key={nome}
            rotulo={nome}
            marcado={marcadas.includes(nome)}
            aoTocar={() => setMarcadas(trocar(marcadas, nome))}
          />
        ))}
      </GradeDeChips>
    </Peca>
  );
}

/**
 * Nine entries, the number from which the sample's text says the search appears; taking one out
 * would change what is shown. 'Ana Souza' is there twice on purpose of the ids below: equal names
 * must still be two people.
 */
const PESSOAS = [
  'Ana Souza',
  'Ana Souza',
  'Bruno dos Anjos',
  NOME_LONGO,
  'Davi',
  'Eva',
  'Ísis',
  'Joel',
  'Lia',
];

/**
 * Shows the same people in three pickers: one for several, and two for a single choice that share
 * their answer.
 */
function Pessoas() {
  // Opens with the first 'Ana Souza' marked, whose id is '0'.
  const [equipe, setEquipe] = useState<readonly string[]>(['0']);
  // Undefined until someone is chosen, which the pickers receive as an empty list. Both
  // single-choice samples read and write it. Choosing Eva, id '5', in the last one leaves the
  // short list without a mark, since that one holds only ids '0' to '3'.
  const [lider, setLider] = useState<string>();
  // The position becomes the id, so reordering `PESSOAS` changes whom '0' stands for. The two
  // equal names differ in detail ('Voz' and 'Recepção'), and only the second has a photo. The
  // short list later disables index 2, Bruno, on copies of these items, so he can still be chosen
  // in the other pickers.
  const itens = PESSOAS.map((nome, indice) =>
    pessoaDaLista(
      {
        id: String(indice),
        nome,
        foto: indice === 1 ? ROSTO : null,
        detalhe: indice < 2 ? ['Voz', 'Recepção'][indice] : undefined,
      },
      '',
    ),
  );
  return (
    <Peca
      nome="EscolherDaLista"
      quando="Para escolher pessoas, músicas ou qualquer coisa pelo nome. A busca aparece a partir de nove."
    >
      <Amostra estado="Várias">
        <View style={{ gap: 12 }}>
          <EscolherDaLista
            placeholder="Buscar pessoa"
            itens={itens}
            marcadas={equipe}
            aoEscolher={(id) => setEquipe(trocar(equipe, id))}
          />
        </View>
      </Amostra>
      <Amostra estado="Uma só, e uma que não pode">
        <EscolherDaLista
          radio
          placeholder="Buscar pessoa"
          itens={itens.slice(0, 4).map((item, indice) => ({ ...item, desabilitada: indice === 2 }))}
          marcadas={lider ? [lider] : []}
          aoEscolher={setLider}
        />
      </Amostra>
      <Amostra estado="No meio de um formulário">
        <View style={{ gap: 12 }}>
          <EscolherDaLista
            radio
            maximo={3}
            placeholder="Buscar pelo nome"
            itens={itens}
            marcadas={lider ? [lider] : []}
            aoEscolher={setLider}
          />
        </View>
      </Amostra>
    </Peca>
  );
}
