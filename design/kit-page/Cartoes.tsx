/*
 * Shows the cards for ministries, events and children, fed with sample data. A few base events are
 * declared once and spread into variants, so a sample changes just the fields it is about. The
 * same events come up in two places: as cards for the start of the app, and as agenda cards that
 * open one shared detail. Long names, broken images and absent fields are mixed in, so the edge
 * cases stand beside the usual ones.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { ItemDaAgenda } from '@/core/data/agenda';
import { AtalhoDaDisponibilidade } from '@/design/cards/AtalhoDaDisponibilidade';
import { CartaoDeEvento } from '@/design/cards/CartaoDeEvento';
import { CartaoDeMinisterio } from '@/design/cards/CartaoDeMinisterio';
import { EventCard } from '@/design/cards/EventCard';
import { EventDetail } from '@/design/cards/EventDetail';
import { RostoDaCrianca, type tamanhosDoRosto } from '@/design/cards/RostoDaCrianca';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { CAPA, IMAGEM_QUEBRADA, ROSTO, ROSTO_EM_TEXTO } from '@/design/kit-page/imagens';
import { NOME_LONGO, TEXTO_LONGO } from '@/design/kit-page/textos';
import { Copy } from '@/design/screen';
import { coresDosMinisterios } from '@/design/theme';

/**
 * Read once, when the module loads, so importing it already needs a browser window.
 */
const base = window.location.origin;

export function Cartoes() {
  return (
    <>
      <Ministerios />
      <Peca
        nome="AtalhoDaDisponibilidade"
        quando="Onde um voluntário procura os dias em que não pode servir."
      >
        <AtalhoDaDisponibilidade />
      </Peca>
      <Eventos />
      <EventosDaAgenda />
      <Rostos />
    </>
  );
}

function Ministerios() {
  // One counter for the whole list: whichever card is pressed, the text below it goes up by one.
  const [toques, setToques] = useState(0);
  const tocar = () => setToques(toques + 1);
  const { louvor, kids, obreiros, midia } = coresDosMinisterios;
  // The entries mix the optional fields: one has a logo and no icon, another has both with a logo
  // that does not load, and others have no modulos. id is the React key, so it must be unique.
  const cartoes = [
    {
      id: 'min-louvor',
      nome: 'Louvor',
      servico: true,
      cor: louvor,
      icone: 'Music',
      modulos: ['repertorio', 'conversa'],
    },
    { id: 'min-kids', nome: 'Kids', servico: true, cor: kids, icone: 'Baby' },
    { id: 'com-logo', nome: 'Mídia, com logo', servico: true, cor: midia, logo: ROSTO },
    {
      id: 'quebrado',
      nome: 'Logo que não carrega',
      servico: false,
      cor: obreiros,
      icone: 'Heart',
      logo: IMAGEM_QUEBRADA,
      modulos: ['conversa'],
    },
    { id: 'longo', nome: NOME_LONGO, servico: false, cor: 'sem cor', icone: 'music' },
  ];
  return (
    <Peca nome="CartaoDeMinisterio" quando="Para cada ministério, onde se escolhe um.">
      {cartoes.map((ministerio) => (
        <CartaoDeMinisterio
          key={ministerio.id}
          ministerio={ministerio}
          baseUrl={base}
          onPress={tocar}
        />
      ))}
      <Copy>Tocados {toques} vezes</Copy>
    </Peca>
  );
}

/**
 * The base of comCapa and of several samples below, so a change here reaches them too.
 */
const culto: ItemDaAgenda = {
  id: 'igreja:1',
  data: '2025-03-09',
  origem: 'igreja',
  titulo: 'Culto da família',
  hora: '19:00',
  horaFim: '21:00',
  local: 'Templo',
  tipo: 'culto',
};

/**
 * The spread comes first so that the fields after it win. What is not named stays as in culto:
 * data is still '2025-03-09' and origem 'igreja'. The id has to be replaced, because the agenda
 * list uses it as the key and shows this event together with culto.
 */
const comCapa: ItemDaAgenda = {
  ...culto,
  id: 'igreja:2',
  titulo: 'Retiro de jovens',
  hora: '09:30',
  horaFim: '10:35',
  local: 'Sítio Boa Esperança',
  tipo: 'evento',
  capa: CAPA,
  link: 'https://retiro.example/',
  descricao: TEXTO_LONGO,
};

/**
 * Has a start and no horaFim. The ministry's name is left out too: CartaoDeEvento gets the
 * ministry as a prop of its own, and the agenda list adds ministerioNome.
 */
const doMinisterio: ItemDaAgenda = {
  id: 'ministerio:3',
  data: '2025-03-12',
  origem: 'ministerio',
  titulo: 'Ensaio geral',
  hora: '20:00',
  local: 'Sala 2',
  mapsUrl: 'https://mapas.example/?q=templo',
  ministerioCor: coresDosMinisterios.louvor,
};

const louvor = { nome: 'Louvor', cor: coresDosMinisterios.louvor };
const guitarra = { funcao: '🎸 Guitarra', confirmada: true };
/**
 * The unconfirmed counterpart of guitarra. Its type is also the type of sirvo in the agenda list,
 * so a field added here is required there.
 */
const voz = { funcao: 'Voz', confirmada: false };

/**
 * The variants keep the id of the event they are spread from. That works here because the cards
 * are written out one by one, not mapped with the id as key.
 */
function Eventos() {
  return (
    <Peca nome="CartaoDeEvento" quando="Para um culto ou evento no início do app.">
      <Amostra estado="Culto">
        <CartaoDeEvento evento={culto} baseUrl={base} sirvo={voz} />
      </Amostra>
      <Amostra estado="Do ministério">
        <CartaoDeEvento evento={doMinisterio} ministerio={louvor} sirvo={guitarra} baseUrl={base} />
      </Amostra>
      <Amostra estado="Com capa">
        <CartaoDeEvento evento={comCapa} baseUrl={base} sirvo={guitarra} />
      </Amostra>
      <Amostra estado="Cancelados">
        <CartaoDeEvento evento={{ ...culto, cancelado: true }} baseUrl={base} />
        <CartaoDeEvento evento={{ ...comCapa, cancelado: true }} baseUrl={base} />
      </Amostra>
      <Amostra estado="Capa que não carrega">
        <CartaoDeEvento evento={{ ...comCapa, capa: IMAGEM_QUEBRADA }} baseUrl={base} />
      </Amostra>
      <Amostra estado="Só com título">
        <CartaoDeEvento
          evento={{ id: 'igreja:4', data: '2025-03-15', origem: 'igreja', titulo: 'Bazar' }}
          baseUrl={base}
          mostrarDia={false}
        />
      </Amostra>
      <Amostra estado="Longos">
        <CartaoDeEvento
          evento={{ ...culto, titulo: NOME_LONGO, local: NOME_LONGO, link: '/app/agenda' }}
          baseUrl={base}
          sirvo={{ funcao: `🎤 ${NOME_LONGO}`, confirmada: false }}
        />
        <CartaoDeEvento
          evento={{ ...comCapa, titulo: NOME_LONGO, local: NOME_LONGO }}
          baseUrl={base}
          sirvo={{ funcao: `🎤 ${NOME_LONGO}`, confirmada: true }}
        />
      </Amostra>
    </Peca>
  );
}

/**
 * The ids must differ because they are the keys below, hence 'igreja:5' and 'igreja:6' for the
 * copies of comCapa, itself 'igreja:2'. The ministry's name goes into the event, as EventCard is
 * given no separate ministry. In the last entry hora is set to undefined after the spread, which
 * clears the '09:30' it would inherit, while horaFim stays '10:35'.
 */
const naAgenda: { evento: ItemDaAgenda; sirvo?: typeof voz }[] = [
  { evento: culto, sirvo: voz },
  { evento: { ...doMinisterio, ministerioNome: 'Louvor' } },
  { evento: comCapa, sirvo: guitarra },
  { evento: { ...comCapa, id: 'igreja:5', cancelado: true, capa: IMAGEM_QUEBRADA } },
  {
    evento: { ...comCapa, id: 'igreja:6', titulo: NOME_LONGO, local: NOME_LONGO, hora: undefined },
    sirvo: { funcao: `🎤 ${NOME_LONGO}`, confirmada: true },
  },
];

function EventosDaAgenda() {
  // undefined means no detail is open. The single EventDetail after the list serves each card: a
  // press stores that event, and closing clears it.
  const [aberto, setAberto] = useState<ItemDaAgenda>();
  return (
    <Peca nome="EventCard" quando="Para um culto ou evento na agenda.">
      {naAgenda.map(({ evento, sirvo }) => (
        <EventCard
          key={evento.id}
          event={evento}
          serving={sirvo}
          baseUrl={base}
          deviceZone="Asia/Tokyo"
          open={() => setAberto(evento)}
        />
      ))}
      <EventDetail event={aberto} close={() => setAberto(undefined)} baseUrl={base} />
    </Peca>
  );
}

/**
 * nome is the React key within a row, so two children must not share one. The photos differ in
 * kind, with a broken one, none at all and a plain file name among them.
 */
const FAMILIA = [
  { nome: 'Davi', foto: ROSTO },
  { nome: 'Clara', foto: ROSTO_EM_TEXTO },
  { nome: 'Ísis', foto: IMAGEM_QUEBRADA },
  { nome: 'rebeca', foto: undefined },
  { nome: '', foto: 'foto.png' },
];

/**
 * Draws the family once for each size. indice is the place in the list, 0 to 4, so a child has the
 * same one in each row. satisfies checks the size names against the keys of tamanhosDoRosto and
 * keeps them as literals, so a renamed size fails to compile.
 */
function Rostos() {
  return (
    <Peca nome="RostoDaCrianca" quando="Para uma criança: cada uma tem a sua cor.">
      {(['grande', 'medio', 'pequeno'] satisfies (keyof typeof tamanhosDoRosto)[]).map(
        (tamanho) => (
          <View key={tamanho} style={{ flexDirection: 'row', gap: 12 }}>
            {FAMILIA.map((crianca, indice) => (
              <RostoDaCrianca
                key={crianca.nome}
                {...crianca}
                indice={indice}
                baseUrl={base}
                tamanho={tamanho}
              />
            ))}
          </View>
        ),
      )}
    </Peca>
  );
}
