/*
 * Offers what a leader can do with one person of the team, in a sheet. MenuDaPessoa keeps the
 * frame: title, notice and closing. Itens lists the actions that podeSobre allows and passes the
 * presses on to `gestos`, or to the screen when another page or sheet has to follow. The sheet
 * stays open after a change, so its outcome and the way back are shown right there through `acao`.
 */
import { View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import {
  MessageCircle,
  Music,
  ShieldCheck,
  UserRound,
  UserRoundMinus,
  Wallet,
} from '@/design/icons';
import type { Abertura } from '@/design/kit/abertura';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { LinhaDeNavegacao } from '@/design/kit/LinhaDeNavegacao';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import { type GestosDaPessoa, podeSobre } from '@/features/team/equipe/gestos';
import { usePergunta } from '@/features/team/equipe/pergunta';
import { funcoesDaPessoa, perguntaParaTirar } from '@/features/team/equipe/regras';
import { termosDaEquipe } from '@/features/team/equipe/termos';

type MenuDaPessoaProps = {
  gestao: Gestao;
  /** Opened with the person as the list had them then. */
  abertura: Abertura<PessoaDaEquipe>;
  /** As the list has them now. Who is no longer there stays in the menu, with the way back. */
  atual: PessoaDaEquipe | undefined;
  /**
   * An empty list takes the item for editing roles away, be it that the ministry has none or that
   * they aren't read yet.
   */
  funcoes: readonly FuncaoDoMinisterio[];
  acao: Acao;
  gestos: GestosDaPessoa;
  aoFechar: () => void;
  /**
   * Has to be called once the sheet is really gone, as the step chosen in the menu waits for it.
   */
  aoTerminarDeFechar: () => void;
  aoVerPerfil: () => void;
  aoEditarFuncoes: () => void;
};

/** What can be done with somebody of the team. */
export function MenuDaPessoa({
  abertura,
  atual,
  aoFechar,
  aoTerminarDeFechar,
  ...itens
}: MenuDaPessoaProps) {
  // Both are needed for the frame as well, so they are read from `itens` without being taken out
  // of it.
  const { gestao, acao } = itens;
  const estilos = useEstilosDaGestao();
  return (
    <Folha
      aberta={abertura.aberta}
      aoMudar={aoFechar}
      aoTerminarDeFechar={aoTerminarDeFechar}
      titulo={(atual ?? abertura.com)?.nome ?? ''}
      subtitulo={atual ? undefined : `Não está mais ${termosDaEquipe(gestao.ministerio).em}.`}
    >
      <View style={estilos.folha}>
        <CaixaDeAviso acao={acao} />
        {atual ? <Itens key={abertura.numero} {...itens} pessoa={atual} /> : null}
      </View>
    </Folha>
  );
}

/**
 * What is left of the menu's props once the frame has used its own, with `pessoa` now certain. The
 * frame mounts Itens only with a person who is in the team.
 */
type ItensProps = Omit<
  MenuDaPessoaProps,
  'abertura' | 'atual' | 'aoFechar' | 'aoTerminarDeFechar'
> & { pessoa: PessoaDaEquipe };

/**
 * Mounted under `abertura.numero` as its key: a new number throws the old state away, so a
 * question left open about one person isn't still being asked about the next.
 */
function Itens({
  gestao,
  pessoa,
  funcoes,
  acao,
  gestos,
  aoVerPerfil,
  aoEditarFuncoes,
}: ItensProps) {
  const { textoSecundario } = useCores();
  const { textoApagar } = useTextos();
  // While the question is asked, the item for removal leaves the card and ConfirmarNaLinha stands
  // below it. The first press therefore only asks; `gestos.tirar` runs from the confirmation.
  const { perguntando, perguntar } = usePergunta(acao);
  // Taken from the person as the list has them now, so the items follow a change made in this very
  // menu.
  const pode = podeSobre(gestao, pessoa);
  // Stops a second change while one is being written. Profile, roles and WhatsApp stay open to a
  // press, as they write nothing themselves.
  const { ocupado } = acao;
  // Used for the item and for the button that confirms, so both carry the same words.
  const tirar = `Tirar ${termosDaEquipe(gestao.ministerio).de}`;
  const icone = { size: 20, color: textoSecundario };
  return (
    <>
      <Cartao>
        <Item
          primeira
          inicio={<UserRound {...icone} />}
          titulo="Ver perfil"
          subtitulo="Escalas, funções e permissões"
          onPress={aoVerPerfil}
        />
        {funcoes.length > 0 ? (
          <Item
            inicio={<Music {...icone} />}
            titulo="Editar funções"
            subtitulo={
              funcoesDaPessoa(pessoa, funcoes)
                .map(({ nome }) => nome)
                .join(', ') || 'Nenhuma ainda'
            }
            onPress={aoEditarFuncoes}
          />
        ) : null}
        {pode.whatsapp ? (
          <Item
            inicio={<MessageCircle {...icone} />}
            titulo="Conversar no WhatsApp"
            subtitulo="Abre a conversa no app do WhatsApp"
            onPress={() => gestos.abrirWhatsApp(pessoa)}
          />
        ) : null}
        {pode.lideranca ? (
          <Item
            inicio={<ShieldCheck {...icone} />}
            titulo={pessoa.lidera ? 'Tirar da administração' : 'Tornar administrador'}
            subtitulo="Administrador monta escalas, publica avisos e mexe na Gestão"
            disabled={ocupado}
            onPress={() => gestos.alternarLideranca(pessoa)}
          />
        ) : null}
        {pode.tesouraria ? (
          <Item
            inicio={<Wallet {...icone} />}
            titulo={pessoa.tesoureiro ? 'Tirar da tesouraria' : 'Tornar tesoureiro'}
            subtitulo="Quem cuida do caixa vê o Financeiro do ministério"
            disabled={ocupado}
            onPress={() => gestos.alternarTesouraria(pessoa)}
          />
        ) : null}
        {pode.tirar && !perguntando ? (
          <Item
            perigo
            inicio={<UserRoundMinus size={20} color={textoApagar.color} />}
            titulo={tirar}
            subtitulo="Pede confirmação e dá para desfazer"
            disabled={ocupado}
            onPress={() => perguntar(true)}
          />
        ) : null}
      </Cartao>
      {pode.tirar && perguntando ? (
        <ConfirmarNaLinha
          pergunta={perguntaParaTirar(pessoa, gestao.ministerio)}
          confirmar={tirar}
          ocupado={ocupado}
          aoConfirmar={() => gestos.tirar(pessoa)}
          aoCancelar={() => perguntar(false)}
        />
      ) : null}
    </>
  );
}

/**
 * Makes `subtitulo` required, because the accessible label is built from it.
 */
type ItemProps = Parameters<typeof LinhaDeNavegacao>[0] & { subtitulo: string };

/**
 * The label is put after the spread and so replaces one that was passed in. "Ver perfil" is read
 * as "Ver perfil. Escalas, funções e permissões".
 */
const Item = (item: ItemProps) => (
  <LinhaDeNavegacao {...item} rotuloAcessivel={`${item.titulo}. ${item.subtitulo}`} />
);
