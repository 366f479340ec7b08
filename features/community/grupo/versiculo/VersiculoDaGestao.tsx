/*
 * Shows a ministry's leaders the verse that stands for today, lets them publish or schedule
 * another, and lists all of them with a button to delete each. One reading of the verses feeds
 * both the card and the list. Publishing and deleting both go through the same useListaEditavel,
 * whose action is shared by the sheet, the notice and the rows, so a write in progress disables
 * the delete buttons too. What is written comes from gravar-versiculo; this screen supplies the
 * fields, the day to begin with and the words for success.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { diaEMes, somarDias } from '@/core/domain/datas';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { ListaLonga } from '@/design/list/ListaLonga';
import { versiculos } from '@/features/community/grupo/dados';
import type { CamposDoVersiculo, VersiculoDoDia } from '@/features/community/grupo/registros';
import { marcaDoVersiculo, versiculoDeHoje } from '@/features/community/grupo/regras';
import {
  exclusaoDoVersiculo,
  publicacao,
} from '@/features/community/grupo/versiculo/gravar-versiculo';
import { NovoVersiculo } from '@/features/community/grupo/versiculo/NovoVersiculo';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { type Exclusoes, useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import type { Leitura } from '@/session/leitura';
import type { MemberResources } from '@/session/member-watcher';
import { useChurchToday } from '@/session/use-church-today';

/** The verse that a group reads each day. */
export function VersiculoDaGestao({ ministerioId }: { ministerioId: string }) {
  // Read out here, above the frame, because the frame needs its refetch for refreshing while the
  // content inside needs the data.
  const leitura = useLeituraDaGestao(ministerioId, versiculos.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Versículo" aoAtualizar={leitura?.refetch}>
      {(gestao) => <Versiculos gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

/**
 * The reading may be undefined, so whatever runs before Lida has to cope with that.
 */
type VersiculosProps = { gestao: Gestao; leitura: Leitura<VersiculoDoDia[]> | undefined };

/**
 * Holds the state of the page. The hooks and the choice of today's verse run before Lida decides
 * whether there is a list to draw, so they must also work with no data.
 */
function Versiculos({ gestao: { resources, ministerio }, leitura }: VersiculosProps) {
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  const lista = useListaEditavel({
    ministerioId: ministerio.id,
    lista: leitura,
    reserva: 'Não foi possível mudar o versículo. Verifique a conexão e tente de novo.',
  });
  const { acao, folha } = lista;
  // Before the list has arrived this picks from an empty one and finds nothing.
  const doDia = versiculoDeHoje(leitura?.data ?? [], hoje);
  // The verse on the card may be from an earlier day, so having one isn't enough. If today is the
  // 10th and the latest is from the 9th, the card shows that one while the button offers today's
  // and the form begins with the 10th. Once there is one for the 10th, both move on to the 11th.
  const jaTemHoje = doDia?.data === hoje;

  const publicar = async (campos: CamposDoVersiculo) => {
    // Without an open form there is no record of its sends, which the write below needs.
    if (!folha.com) return;
    // The sends belong to the form, not to the press: a second press hands over the same ones, so
    // the write can correct what the first has sent.
    const escrita = publicacao(resources, ministerio.id, campos, folha.com.envios);
    // The words are made from the fields of this press, which is the day that was sent even if the
    // form changes meanwhile.
    await lista.salvar(escrita, () =>
      campos.data === hoje
        ? 'Versículo publicado.'
        : `Versículo agendado para ${diaEMes(campos.data)}.`,
    );
  };

  // The card and its button stay when the list is empty; only the heading and the list go. The
  // sheet takes its key from folha.numero, so a new number mounts a fresh form, whose fields begin
  // empty and with the day worked out just then.
  return (
    <Lida leitura={leitura}>
      {(todos) => (
        <>
          <Cartao style={estilos.cartao}>
            <Rotulo>Hoje no app</Rotulo>
            {doDia ? (
              <View>
                <Text style={[estilos.texto, tela.citado]}>{`“${doDia.texto}”`}</Text>
                <Text style={estilos.textoSecundario}>{doDia.referencia}</Text>
              </View>
            ) : (
              <Text style={estilos.texto}>Nenhum versículo para hoje ainda.</Text>
            )}
            <BotaoLargo testID="versiculo-novo" onPress={() => lista.abrir()}>
              {jaTemHoje ? 'Agendar o de amanhã' : 'Publicar o de hoje'}
            </BotaoLargo>
          </Cartao>
          <CaixaDeAviso
            acao={acao}
            aviso={lista.avisoNaPagina}
            deFolha={Boolean(acao.aviso?.volta)}
          />
          {todos.length > 0 ? (
            <>
              <Rotulo role="heading">Agendados e anteriores</Rotulo>
              <Cartao>
                <ListaLonga
                  itens={todos}
                  chave={({ id }) => id}
                  linha={(versiculo, indice) => (
                    <LinhaDoVersiculo
                      versiculo={versiculo}
                      primeira={indice === 0}
                      hoje={hoje}
                      exclusoes={lista}
                      resources={resources}
                    />
                  )}
                />
              </Cartao>
            </>
          ) : null}
          <NovoVersiculo
            key={folha.numero}
            folha={lista.propriedadesDaFolha}
            dia={jaTemHoje ? somarDias(hoje, 1) : hoje}
            acao={acao}
            aoPublicar={publicar}
          />
        </>
      )}
    </Lida>
  );
}

type LinhaDoVersiculoProps = {
  versiculo: VersiculoDoDia;
  primeira: boolean;
  hoje: string;
  exclusoes: Exclusoes;
  resources: MemberResources;
};

/**
 * One verse and, while it is asked about, the question below it. The question takes the place of
 * the delete button, so a row never shows both.
 */
function LinhaDoVersiculo({
  versiculo,
  primeira,
  hoje,
  exclusoes: { acao, apagando, perguntar, apagar },
  resources,
}: LinhaDoVersiculoProps) {
  const { referencia, texto, data } = versiculo;
  // Reads "10/03 · hoje" for today's verse and just "08/03" for a past one, whose mark is empty.
  const quando = [diaEMes(data), marcaDoVersiculo(data, hoje)].filter(Boolean);
  // Kept by the list rather than the row, so the question is still open when a row that was
  // scrolled away is mounted again.
  const perguntando = apagando(versiculo);
  // The row may go while it asks, and come back: the page doesn't follow it then.
  const [tocada, setTocada] = useState(false);
  return (
    <>
      <Linha
        primeira={primeira}
        titulo={referencia}
        subtitulo={`${quando.join(' · ')} — “${texto}”`}
        fim={
          perguntando ? null : (
            <BotaoPequeno
              label="Apagar"
              rotuloAcessivel={`Apagar o versículo ${referencia}`}
              disabled={acao.ocupado}
              onPress={() => {
                // A row mounted anew begins with false here. An open question in an untouched row
                // is therefore one that has come back, and deVolta tells the confirmation so.
                setTocada(true);
                perguntar(versiculo, true);
              }}
            />
          )
        }
      />
      {perguntando ? (
        <BlocoDeCartao>
          <ConfirmarNaLinha
            pergunta={`Apagar o versículo ${referencia}?`}
            ocupado={acao.ocupado}
            deVolta={!tocada}
            aoConfirmar={() =>
              apagar(
                versiculo,
                exclusaoDoVersiculo(resources, versiculo),
                () => 'Versículo apagado.',
              )
            }
            aoCancelar={() => perguntar(versiculo, false)}
          />
        </BlocoDeCartao>
      ) : null}
    </>
  );
}

const tela = StyleSheet.create({ citado: { fontStyle: 'italic' } });
