/*
 * Shows the roles of one ministry and lets them be created, edited, reordered and deleted.
 * `FuncoesScreen` starts the read and passes it on only for a ministry with `servico`. `Funcoes`
 * joins it to `useListaEditavel`, whose `folha.com` says whether the form has something to work
 * on. Saving and deleting go through `lista.salvar`, moves through `escrever`, and the page's
 * buttons for adding and moving wait while the shared `acao` is busy.
 */
import { StyleSheet, Text } from 'react-native';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { SetasDeOrdem } from '@/design/kit/BotaoDeSeta';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { LinhaComBotoes } from '@/design/kit/LinhaComBotoes';
import { Marca } from '@/design/kit/Marca';
import { Vazio } from '@/design/kit/Vazio';
import { theme, useCores } from '@/design/theme';
import type { Gestao } from '@/features/management/gestao';
import { useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { CamposDaFuncao, FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import { useFuncoesDaGestao, useRelerEquipe } from '@/features/team/equipe/leituras';
import { FormularioDaFuncao } from '@/features/team/funcoes/FormularioDaFuncao';
import {
  edicaoDaFuncao,
  exclusaoDaFuncao,
  mudancaDeLugarDaFuncao,
  novaFuncao,
} from '@/features/team/funcoes/gravar-funcao';
import { marcaDaFuncao, resumoDaFuncao } from '@/features/team/funcoes/regras';
import type { Leitura } from '@/session/leitura';

/** What people do when a ministry serves: each role is a post on its schedules. */
export function FuncoesScreen({ ministerioId }: { ministerioId: string }) {
  // Read above the check on `servico`, because the surrounding screen needs its `refetch` and
  // `Funcoes` needs its data. It may be undefined, so both have to cope with that.
  const leitura = useFuncoesDaGestao(ministerioId);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Funções" aoAtualizar={leitura?.refetch}>
      {(gestao) =>
        gestao.ministerio.servico ? (
          <Funcoes gestao={gestao} leitura={leitura} />
        ) : (
          <Vazio titulo="Só ministérios de serviço têm funções" />
        )
      }
    </TelaDaGestao>
  );
}

type FuncoesProps = { gestao: Gestao; leitura: Leitura<FuncaoDoMinisterio[]> | undefined };

function Funcoes({ gestao: { resources, ministerio }, leitura }: FuncoesProps) {
  const estilos = useEstilosDaGestao();
  const { acao, folha, ...lista } = useListaEditavel({
    ministerioId: ministerio.id,
    lista: leitura,
    reler: useRelerEquipe(ministerio.id),
    reserva: 'Não foi possível salvar a função. Verifique a conexão e tente de novo.',
  });
  // What the writes need besides their own data: the session's resources and the ministry they
  // belong to.
  const onde = { ...resources, ministerioId: ministerio.id };
  // The fallback serves the form's name check, which finds no clash while there is no data. `Lida`
  // gets `leitura` itself, not this empty list.
  const funcoes = leitura?.data ?? [];
  // Undefined for a new role as well as for a closed sheet; `folha.com` tells the two apart.
  const editada = folha.com?.registro;

  // Serves both uses of the form; whether `folha.com` carries an `edicao` decides between changing
  // a role and creating one.
  const salvar = async (dados: CamposDaFuncao) => {
    if (!folha.com) return;
    const { edicao, envios } = folha.com;
    // `edicao` holds the role as it was before the changes, and the write merges them with what
    // the church has by then. If only the emoji was changed here, a name given meanwhile by
    // another leader stays.
    if (edicao) {
      await lista.salvar(edicaoDaFuncao(onde, edicao, dados), () => `${dados.nome} salva.`);
    } else {
      // Takes the name from the role that the write answers with. `envios` goes along so that a
      // repeated try can recognise what this form has already sent.
      const dizer = ({ agora }: { agora: FuncaoDoMinisterio }) => `${agora.nome} criada.`;
      await lista.salvar(novaFuncao(onde, dados, envios), dizer);
    }
  };

  // An arrow passes -1 for up or 1 for down, and the move starts from `todas`, the order on the
  // screen at that moment. The form is keyed by `folha.numero`: when that number changes, React
  // mounts a new form, with fresh fields and a fresh deletion. Without it, the deletion prepared
  // for one role could stay in state while another is shown.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        O que se faz em {ministerio.nome}. Cada função vira um posto no quadro da escala.
      </Text>
      <BotaoLargo disabled={acao.ocupado} onPress={() => lista.abrir()}>
        Nova função
      </BotaoLargo>
      <CaixaDeAviso acao={acao} aviso={lista.avisoNaPagina} deFolha={lista.avisoDaFolha} />
      <Lida
        leitura={leitura}
        falha="Não foi possível carregar as funções. Verifique a conexão."
        vazio={{
          titulo: 'Nenhuma função ainda',
          texto: 'Comece pelo que a equipe faz todo domingo.',
        }}
      >
        {(todas) => (
          <Cartao>
            {todas.map((funcao, indice) => (
              <LinhaComBotoes
                key={funcao.id}
                primeira={indice === 0}
                inicio={<MarcaDaFuncao funcao={funcao} />}
                titulo={funcao.nome}
                subtitulo={resumoDaFuncao(funcao)}
                rotuloAcessivel={`${funcao.nome}, ${resumoDaFuncao(funcao)}. Editar`}
                onPress={() => lista.abrir(funcao)}
                fim={
                  <SetasDeOrdem
                    nome={funcao.nome}
                    indice={indice}
                    total={todas.length}
                    disabled={acao.ocupado}
                    aoMover={(passo) =>
                      escrever(
                        acao,
                        mudancaDeLugarDaFuncao(onde, todas, funcao, passo),
                        () => `${funcao.nome} ${passo < 0 ? 'subiu' : 'desceu'}.`,
                      )
                    }
                  />
                }
              />
            ))}
          </Cartao>
        )}
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        aoMudar={() => {
          // The page and the sheet share `acao`, so a notice left over from the sheet is cleared
          // before closing.
          acao.setAviso(null);
          lista.fechar();
        }}
        titulo={editada ? `Editar ${editada.nome}` : 'Nova função'}
        subtitulo="Uma pessoa pode ter quantas funções precisar — quem toca violão também canta."
      >
        {folha.com ? (
          <FormularioDaFuncao
            key={folha.numero}
            funcao={editada}
            envios={folha.com.envios}
            funcoes={funcoes}
            acao={acao}
            aoSalvar={salvar}
            exclusaoDe={(funcao) => exclusaoDaFuncao(onde, funcao)}
            aoApagar={(funcao, exclusao) => lista.salvar(exclusao, () => `${funcao.nome} apagada.`)}
          />
        ) : null}
      </Folha>
    </>
  );
}

/**
 * Shows the emoji or, without one, the first letter of the name in upper case. Font scaling is off
 * because the badge has a fixed size and larger text could outgrow it.
 */
function MarcaDaFuncao({ funcao }: { funcao: FuncaoDoMinisterio }) {
  const { texto } = useCores();
  return (
    <Marca tamanho={40}>
      <Text allowFontScaling={false} style={[tela.marca, { color: texto }]}>
        {marcaDaFuncao(funcao)}
      </Text>
    </Marca>
  );
}

/**
 * The font and size are the same in every colour scheme; the text colour depends on it and is
 * added at render.
 */
const tela = StyleSheet.create({ marca: { fontFamily: theme.fonts.semibold, fontSize: 18 } });
