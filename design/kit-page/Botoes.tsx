/*
 * Renders the kit's buttons, one section for each kind, with plain, busy, disabled and overlong
 * looks among them. Where a press has a visible result, the section keeps a small state of its
 * own, so a press in one does not touch the others. The remaining buttons get an empty handler or
 * none. Icons go in two ways: as a ready element coloured here from the theme, or as a component
 * whose colour is left to the button.
 */
import { useState } from 'react';
import { View } from 'react-native';
import {
  CalendarDays,
  ChevronLeft,
  ChevronRight,
  List,
  Pencil,
  Plus,
  Search,
} from '@/design/icons';
import { BotaoDaBarra } from '@/design/kit/BotaoDaBarra';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoFlutuante } from '@/design/kit/BotaoFlutuante';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { Peca } from '@/design/kit-page/Amostra';
import { TEXTO_LONGO } from '@/design/kit-page/textos';
import { useCores } from '@/design/theme';

/**
 * as const keeps 'row' and 'wrap' as literal types; as plain strings they would not fit a View's
 * style. Wrapping lets the samples go on below when the screen is narrow.
 */
const EM_LINHA = { flexDirection: 'row', flexWrap: 'wrap', gap: 8 } as const;

export function Botoes() {
  return (
    <>
      <Largos />
      <Pequenos />
      <Redondos />
      <Flutuante />
      <DaBarra />
      <DeTexto />
    </>
  );
}

/**
 * The icon is a child here, so the caller picks its colour: sobrePrimaria on the main button,
 * texto on the secondary one. Swapped, each icon would have the colour meant for the other
 * background.
 */
function Largos() {
  const { sobrePrimaria, texto } = useCores();
  // Shows that presses arrive: three on the first button read “Tocado 3 vezes”, and Zerar goes
  // back to 0.
  const [toques, setToques] = useState(0);
  return (
    <Peca
      nome="BotaoLargo"
      quando="O botão principal, um só em cada tela ou folha. “Adicionar” fica acima da lista."
    >
      <BotaoLargo onPress={() => setToques(toques + 1)}>Tocado {toques} vezes</BotaoLargo>
      <BotaoLargo secundaria onPress={() => setToques(0)}>
        Zerar
      </BotaoLargo>
      <BotaoLargo>
        <CalendarDays size={18} color={sobrePrimaria} />
        Com ícone
      </BotaoLargo>
      <BotaoLargo secundaria>
        <CalendarDays size={18} color={texto} />
        Com ícone
      </BotaoLargo>
      <BotaoLargo ocupado>Salvando…</BotaoLargo>
      <BotaoLargo secundaria ocupado>
        Salvando…
      </BotaoLargo>
      <BotaoLargo disabled>Desabilitado</BotaoLargo>
      <BotaoLargo secundaria disabled>
        Desabilitado
      </BotaoLargo>
      <BotaoLargo>{TEXTO_LONGO}</BotaoLargo>
    </Peca>
  );
}

/**
 * The short “Ok” beside longer labels shows how small the button gets. The long text stands
 * outside the rows, so it has the width of the section to itself.
 */
function Pequenos() {
  const { texto } = useCores();
  return (
    <Peca
      nome="BotaoPequeno"
      quando="Em linhas, cartões e avisos; com o lápis, à direita do título, para mudar o que está ali."
    >
      <View style={EM_LINHA}>
        <BotaoPequeno label="Cancelar" />
        <BotaoPequeno label="Editar" icone={<Pencil size={14} color={texto} />} />
        <BotaoPequeno label="Salvar" destaque />
        <BotaoPequeno label="Apagar" perigo />
        <BotaoPequeno label="Ok" />
      </View>
      <View style={EM_LINHA}>
        <BotaoPequeno label="Desabilitado" disabled />
        <BotaoPequeno label="Salvando…" destaque ocupado />
        <BotaoPequeno label="Apagando…" perigo ocupado />
      </View>
      <BotaoPequeno label={TEXTO_LONGO} />
    </Peca>
  );
}

/**
 * sobreFaixa is for a button on the coloured band, so that sample gets a backdrop in faixaMeio;
 * without it the button would be seen against the page's background. The second one sits straight
 * on the page.
 */
function DaBarra() {
  const { faixaMeio } = useCores();
  const nada = () => {};
  return (
    <Peca nome="BotaoDaBarra" quando="Só nas barras de cima.">
      <View style={EM_LINHA}>
        <View style={{ padding: 8, backgroundColor: faixaMeio }}>
          <BotaoDaBarra sobreFaixa rotulo="Buscar na faixa" Icone={Search} onPress={nada} />
        </View>
        <BotaoDaBarra rotulo="Buscar fora da faixa" Icone={Search} onPress={nada} />
      </View>
    </Peca>
  );
}

/**
 * Icone is optional: only the first sample has one, and the rest show the label without it.
 */
function DeTexto() {
  const nada = () => {};
  return (
    <Peca nome="BotaoDeTexto" quando="O que se pode fazer além do botão principal.">
      <BotaoDeTexto rotulo="Editar" Icone={Pencil} onPress={nada} />
      <BotaoDeTexto rotulo="Apagar" perigo onPress={nada} />
      <BotaoDeTexto rotulo="Desabilitado" disabled onPress={nada} />
      <BotaoDeTexto rotulo={TEXTO_LONGO} onPress={nada} />
    </Peca>
  );
}

/**
 * The box of height 84 keeps room for the button in the section. texto is what is seen and follows
 * the count, from “Adicionar (1)” to “Adicionar (2)” on the first press; rotulo stays the same, so
 * the name of the action does not change with the number.
 */
function Flutuante() {
  const [pessoas, setPessoas] = useState(1);
  return (
    <Peca
      nome="BotaoFlutuante"
      quando="“Adicionar”, numa lista tão longa que o botão em cima dela se perde de vista."
    >
      <View style={{ height: 84 }}>
        <BotaoFlutuante
          Icone={Plus}
          texto={`Adicionar (${pessoas})`}
          rotulo="Adicionar pessoa"
          onPress={() => setPessoas(pessoas + 1)}
        />
      </View>
    </Peca>
  );
}

function Redondos() {
  const { texto, sobrePrimaria } = useCores();
  // A month from 1 to 12. The handlers do not check the range; the disabled arrows keep it. From
  // 3, two presses on “Anterior” give 1 and turn that arrow off, and “Próximo” goes off at 12.
  // Another way to change mes would need its own limit.
  const [mes, setMes] = useState(3);
  return (
    <Peca nome="BotaoRedondo" quando="Um ícone que qualquer um entende: setas, ✕, busca.">
      <View style={EM_LINHA}>
        <BotaoRedondo rotulo="Anterior" disabled={mes === 1} onPress={() => setMes(mes - 1)}>
          <ChevronLeft size={20} color={texto} />
        </BotaoRedondo>
        <BotaoRedondo rotulo="Próximo" disabled={mes === 12} onPress={() => setMes(mes + 1)}>
          <ChevronRight size={20} color={texto} />
        </BotaoRedondo>
        <BotaoRedondo rotulo="Buscar" aparencia="contorno">
          <Search size={20} color={texto} />
        </BotaoRedondo>
        <BotaoRedondo rotulo="Ver em lista" aparencia="suave">
          <List size={20} color={texto} />
        </BotaoRedondo>
        <BotaoRedondo rotulo="Ver o mês" aparencia="primaria" tamanho={48}>
          <CalendarDays size={22} color={sobrePrimaria} />
        </BotaoRedondo>
        <BotaoRedondo rotulo="Desabilitado" aparencia="primaria" disabled>
          <CalendarDays size={20} color={sobrePrimaria} />
        </BotaoRedondo>
      </View>
    </Peca>
  );
}
