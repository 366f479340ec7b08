/*
 * Shows a ministry's leaders its team, with search, filters, a menu for one person and a button to
 * add somebody. EquipeScreen reads the people and the roles, and Lida holds the rest back until
 * the people are there. Equipe then owns the three sheets (menu, role editor, adding) and a single
 * `acao`, whose notice and busy state they share with the floating notice. A step chosen in the
 * menu is put aside, the menu closes, and the step runs when the closing has ended. What is typed
 * and filtered lives in ListaDaEquipe alone.
 */
import { router } from 'expo-router';
import { useState } from 'react';
import { Text, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { AvisoFlutuante } from '@/design/feedback/AvisoFlutuante';
import type { Acao } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { Plus } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoFlutuante, ESPACO_DO_BOTAO_FLUTUANTE } from '@/design/kit/BotaoFlutuante';
import { Cartao } from '@/design/kit/Cartao';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';
import { FiltrosEmPilula } from '@/design/kit/FiltrosEmPilula';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { type Gestao, useGestao } from '@/features/management/gestao';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { CamadaFlutuante, useFlutuante } from '@/features/ministry-shell/CamadaFlutuante';
import { FolhaDeAdicionar } from '@/features/team/equipe/AdicionarPessoa';
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import { EditorDeFuncoes } from '@/features/team/equipe/EditorDeFuncoes';
import { gestosDaPessoa, rotaDaPessoa } from '@/features/team/equipe/gestos';
import { LinhaDaPessoa } from '@/features/team/equipe/LinhaDaPessoa';
import {
  useAcaoDaEquipe,
  useEquipeDaGestao,
  useFuncoesDaGestao,
} from '@/features/team/equipe/leituras';
import { MenuDaPessoa } from '@/features/team/equipe/MenuDaPessoa';
import {
  contarFiltros,
  type FiltroDaEquipe,
  filtrarEquipe,
  ordenarEquipe,
} from '@/features/team/equipe/regras';
import { termosDaEquipe } from '@/features/team/equipe/termos';

/**
 * One array for as long as the roles aren't read. ListaDaEquipe compares with `===` to tell "not
 * read yet" from a ministry that has no roles, so a fresh `[]` in its place would break that test.
 */
const NENHUMA: readonly FuncaoDoMinisterio[] = [];

/** Everybody who belongs to a ministry, for its leaders. */
export function EquipeScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao } = useGestao(ministerioId);
  const equipe = useEquipeDaGestao(ministerioId);
  // Nobody waits for the roles: until they come, or if reading them fails without data, the people
  // are shown with NENHUMA.
  const funcoes = useFuncoesDaGestao(ministerioId);
  // `gestao` may still be undefined here, so termosDaEquipe has to give a title without a ministry
  // too.
  const { titulo } = termosDaEquipe(gestao?.ministerio);
  return (
    <CamadaFlutuante>
      <TelaDaGestao
        ministerioId={ministerioId}
        titulo={titulo}
        aoAtualizar={() => Promise.all([equipe?.refetch(), funcoes?.refetch()])}
      >
        {(aberta) => (
          <Lida
            leitura={equipe}
            falha={`Não foi possível carregar ${titulo.toLowerCase()}. Verifique a conexão.`}
          >
            {(pessoas) => (
              <Equipe gestao={aberta} pessoas={pessoas} funcoes={funcoes?.data ?? NENHUMA} />
            )}
          </Lida>
        )}
      </TelaDaGestao>
    </CamadaFlutuante>
  );
}

type EquipeProps = {
  gestao: Gestao;
  pessoas: readonly PessoaDaEquipe[];
  funcoes: readonly FuncaoDoMinisterio[];
};

/**
 * Mounted once the people and `gestao` are there, so its hooks needn't deal with a missing
 * ministry.
 */
function Equipe({ gestao, pessoas, funcoes }: EquipeProps) {
  const { ministerio } = gestao;
  // One `acao` for the whole screen. Whoever opens or closes something clears its notice first, or
  // the words about one person would turn up beside the next.
  const acao = useAcaoDaEquipe(ministerio.id);
  const gestos = gestosDaPessoa(gestao, acao);
  const menu = useAbertura<PessoaDaEquipe>();
  const editor = useAbertura<PessoaDaEquipe>();
  const adicionar = useAbertura();
  // Two sheets are never open at once.
  const depois = useDepoisDeFechar();

  // Looked up again at each render, so the menu shows what a change has just made of the person.
  // It is undefined before the first opening, and also once the person has left the team.
  const doMenu = pessoas.find(({ id }) => id === menu.com?.id);
  const fecharMenu = () => {
    // The floating notice is held back while the menu is open. Left uncleared, what the menu has
    // already shown would pop up again below as soon as it closes.
    acao.setAviso(null);
    menu.fechar();
  };
  // Makes the handler for a menu item that leads elsewhere. The step is marked before the menu
  // closes, since `depois.seguir` runs it at the end of the closing. It keeps the person as they
  // were at the press, so a later change of `doMenu` doesn't matter. With the person gone from the
  // team, the menu just closes.
  const seguirDoMenu = (passo: (pessoa: PessoaDaEquipe) => void) => () => {
    if (doMenu) depois.marcar(() => passo(doMenu));
    fecharMenu();
  };

  // Handed up to CamadaFlutuante rather than drawn in place, so the button and the notice don't
  // scroll away with the list. That is why EquipeScreen has to put the layer around this
  // component.
  useFlutuante(
    <Flutuantes
      acao={acao}
      semAviso={menu.aberta || editor.naTela || adicionar.aberta}
      aoAdicionar={() => {
        acao.setAviso(null);
        adicionar.abrir();
      }}
    />,
  );

  return (
    <>
      {pessoas.length === 0 ? (
        <Vazio titulo={termosDaEquipe(ministerio).vazio}>
          Toque em Adicionar para trazer a primeira pessoa.
        </Vazio>
      ) : (
        <ListaDaEquipe
          gestao={gestao}
          pessoas={pessoas}
          funcoes={funcoes}
          aoAbrirMenu={(pessoa) => {
            // The menu shows the same `acao`, so a notice left from the last person would greet
            // this one.
            acao.setAviso(null);
            menu.abrir(pessoa);
          }}
        />
      )}
      <View style={{ height: ESPACO_DO_BOTAO_FLUTUANTE }} />
      <MenuDaPessoa
        abertura={menu}
        atual={doMenu}
        gestao={gestao}
        funcoes={funcoes}
        acao={acao}
        gestos={gestos}
        aoFechar={fecharMenu}
        aoTerminarDeFechar={depois.seguir}
        aoVerPerfil={seguirDoMenu(({ id }) => router.navigate(rotaDaPessoa(ministerio.id, id)))}
        aoEditarFuncoes={seguirDoMenu(editor.abrir)}
      />
      <EditorDeFuncoes
        abertura={editor}
        funcoes={funcoes}
        acao={acao}
        aoSalvar={gestos.salvarFuncoes}
      />
      <FolhaDeAdicionar abertura={adicionar} gestao={gestao} equipe={pessoas} acao={acao} />
    </>
  );
}

type FlutuantesProps = { acao: Acao; semAviso: boolean; aoAdicionar: () => void };

/**
 * Hides the notice by passing a copy of `acao` with `aviso` null. The real one keeps it, and the
 * open sheet, which has the same `acao`, can still show it.
 */
const Flutuantes = ({ acao, semAviso, aoAdicionar }: FlutuantesProps) => (
  <>
    <AvisoFlutuante
      acao={{ ...acao, aviso: semAviso ? null : acao.aviso }}
      acima={ESPACO_DO_BOTAO_FLUTUANTE}
    />
    <BotaoFlutuante
      Icone={Plus}
      texto="Adicionar"
      rotulo="Adicionar pessoa"
      onPress={aoAdicionar}
    />
  </>
);

type ListaDaEquipeProps = EquipeProps & { aoAbrirMenu: (pessoa: PessoaDaEquipe) => void };

/**
 * Draws the search field, the filters and the rows. It is mounted only while the team has people,
 * so the search and the filter start anew after the team has been empty.
 */
function ListaDaEquipe({ gestao, pessoas, funcoes, aoAbrirMenu }: ListaDaEquipeProps) {
  const { resources, ministerio } = gestao;
  const estilos = useEstilosDaGestao();
  const [busca, setBusca] = useState('');
  const [filtro, setFiltro] = useState<FiltroDaEquipe>('todos');
  const { em } = termosDaEquipe(ministerio);
  const equipe = ordenarEquipe(pessoas);
  // Who serves has a role: the filters have their place at once, and nobody moves under a finger.
  const esperando = funcoes === NENHUMA && ministerio.servico;
  const conta = contarFiltros(equipe, funcoes);
  // Works on the ordered list, with search and filter applied together. Nothing is stored: a
  // change in `pessoas` shows at the next render.
  const achadas = filtrarEquipe(equipe, busca, filtro, funcoes);
  return (
    <>
      <CampoDeBusca
        valor={busca}
        aoMudar={setBusca}
        placeholder={`Buscar ${em}`}
        rotulo={`Buscar ${em}`}
      />
      {funcoes.length > 0 || esperando ? (
        <FiltrosEmPilula
          rotulo="Quem mostrar"
          valor={filtro}
          aoMudar={setFiltro}
          opcoes={[
            { valor: 'todos', rotulo: `Todos ${conta.todos}` },
            { valor: 'lideres', rotulo: `Administradores ${conta.lideres}` },
            ...(conta.semFuncao > 0 && !esperando
              ? [{ valor: 'semFuncao' as const, rotulo: `Sem função ${conta.semFuncao}` }]
              : []),
          ]}
        />
      ) : null}
      {achadas.length === 0 ? (
        <View accessible role="status" aria-live="polite">
          <Text style={estilos.textoSecundario}>Ninguém {em} com esse nome.</Text>
        </View>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={achadas}
            chave={({ id }) => id}
            linha={(pessoa, indice) => (
              <LinhaDaPessoa
                pessoa={pessoa}
                funcoes={funcoes}
                servico={ministerio.servico}
                baseUrl={resources.api.baseUrl}
                primeira={indice === 0}
                aoAbrir={() => router.navigate(rotaDaPessoa(ministerio.id, pessoa.id))}
                aoAbrirMenu={() => aoAbrirMenu(pessoa)}
              />
            )}
          />
        </Cartao>
      )}
    </>
  );
}
