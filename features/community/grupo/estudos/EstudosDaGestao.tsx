/*
 * Lists the studies of a ministry and lets them be created, deleted and marked as the current one.
 * The outer component owns the reading; the inner one draws the cards and the sheet for a new
 * study. Creating goes from the form through criar to lista.salvar, while the mark is written
 * straight from a card with escrever. Both ways use the same acao, so the notices land in one box
 * and a running write disables the buttons that set the mark.
 */
import { Text, View } from 'react-native';
import { type Acao, escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Chip } from '@/design/kit/Chip';
import { Folha } from '@/design/kit/Folha';
import type { Estudo } from '@/features/community/estudo';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { estudos } from '@/features/community/grupo/dados';
import {
  type CamposDoEstudo,
  escolhaDoAtual,
  novoEstudo,
} from '@/features/community/grupo/estudos/gravar-estudo';
import { resumoDoEstudo, validarEstudo } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';
import { useChurchToday } from '@/session/use-church-today';

/** The studies of a group; their lessons are written on the church's panel. */
export function EstudosDaGestao({ ministerioId }: { ministerioId: string }) {
  // Started outside the screen component, so that refreshing and drawing work on the same reading.
  const leitura = useLeituraDaGestao(ministerioId, estudos.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Estudos" aoAtualizar={leitura?.refetch}>
      {(gestao) => <Estudos gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

type EstudosProps = { gestao: Gestao; leitura: Leitura<Estudo[]> | undefined };

/**
 * The sheet is opened without a record here, so it serves new studies and no editing.
 */
function Estudos({ gestao: { resources, ministerio }, leitura }: EstudosProps) {
  const estilos = useEstilosDaGestao();
  const lista = useListaEditavel({
    ministerioId: ministerio.id,
    lista: leitura,
    reserva: 'Não foi possível mudar os estudos. Verifique a conexão e tente de novo.',
  });
  const { acao, folha } = lista;
  // Receives a title without outer spaces and a checked year from the form below.
  const criar = async (campos: CamposDoEstudo) => {
    // The envios come from the open sheet; once it is gone there is nothing to create with.
    if (!folha.com) return;
    // Pressing again on the same sheet hands over the same envios, which lets novoEstudo deal with
    // what an earlier press has sent rather than add a second study.
    const escrita = novoEstudo(resources, ministerio.id, campos, folha.com.envios);
    await lista.salvar(escrita, () => 'Estudo criado.');
  };

  // The current study gets a chip in place of the button, so the mark moves by choosing another
  // study. The whole list goes along to escolhaDoAtual, which has to find in it the study that has
  // the mark now. The key on the form gives a newly numbered sheet empty fields again.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        O estudo atual abre primeiro na aba Estudos. As lições e os materiais se acrescentam no
        painel.
      </Text>
      <BotaoLargo testID="estudo-novo" onPress={() => lista.abrir()}>
        Novo estudo
      </BotaoLargo>
      <CaixaDeAviso acao={acao} aviso={lista.avisoNaPagina} deFolha={Boolean(acao.aviso?.volta)} />
      <Lida
        leitura={leitura}
        vazio={{
          titulo: 'Nenhum estudo',
          texto: 'Crie o primeiro para ele aparecer na aba Estudos do grupo.',
        }}
      >
        {(todos) =>
          todos.map((estudo) => (
            <CartaoComApagar
              key={estudo.id}
              registro={estudo}
              exclusoes={lista}
              nome={`o estudo ${estudo.titulo}`}
              pergunta={`Apagar o estudo ${estudo.titulo}? Some da aba Estudos, com as lições. Não dá para desfazer.`}
              exclusao={estudos.exclusao(resources.api, estudo)}
              apagado="Estudo apagado."
              acoes={
                estudo.atual ? null : (
                  <BotaoPequeno
                    destaque
                    label="Marcar como atual"
                    rotuloAcessivel={`Marcar ${estudo.titulo} como atual`}
                    disabled={acao.ocupado}
                    onPress={() =>
                      escrever(
                        acao,
                        escolhaDoAtual(resources, todos, estudo),
                        () => `${estudo.titulo} é o estudo atual.`,
                      )
                    }
                  />
                )
              }
            >
              <View style={estilos.linhaEntre}>
                <View style={{ flex: 1 }}>
                  <Text style={estilos.forte}>{estudo.titulo}</Text>
                  <Text style={estilos.textoSecundario}>{resumoDoEstudo(estudo)}</Text>
                </View>
                {estudo.atual ? <Chip estado="confirmada">Atual</Chip> : null}
              </View>
            </CartaoComApagar>
          ))
        }
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        titulo="Novo estudo"
        subtitulo="Depois, acrescente as lições e os materiais no painel."
      >
        <NovoEstudo key={folha.numero} acao={acao} aoCriar={criar} />
      </Folha>
    </>
  );
}

type NovoEstudoProps = { acao: Acao; aoCriar: (estudo: CamposDoEstudo) => Promise<void> };

/**
 * Keeps its own field values until they pass the check; the parent sees nothing before that.
 */
function NovoEstudo({ acao, aoCriar }: NovoEstudoProps) {
  // The day of the church and not of the device, which can differ around New Year.
  const hoje = useChurchToday();
  // The year is text while it is typed. The first four characters of the day are its start value:
  // '2031-05-04' gives '2031'.
  const { valores, deTexto, mudar, conferir } = useCampos(
    { titulo: '', ano: hoje.slice(0, 4) },
    acao.largar,
  );
  // Both the errors and the year to send come from validarEstudo, so the text in the field is read
  // in one place.
  const criar = async () => {
    const { erros, ano } = validarEstudo(valores);
    // The test on ano also stops a missing year or a zero. Trimming makes ' Rute ' into 'Rute',
    // which counts later on: novoEstudo recognises a study by its exact title.
    if (conferir(erros) && ano) await aoCriar({ titulo: valores.titulo.trim(), ano });
  };
  // The onChangeText of the year stands after the spread so that it replaces the one from deTexto.
  // It drops what isn't a digit, '20a3' becoming '203', because a number pad doesn't keep other
  // characters from being pasted.
  return (
    <Formulario acao={acao} testID="estudo-criar" rotulo="Criar estudo" aoSalvar={criar}>
      <CampoDeTexto
        rotulo="Título"
        {...deTexto('titulo')}
        placeholder="O livro de Rute"
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Ano"
        {...deTexto('ano')}
        onChangeText={(texto) => mudar({ ano: texto.replace(/\D/g, '') })}
        keyboardType="number-pad"
        maxLength={4}
      />
    </Formulario>
  );
}
