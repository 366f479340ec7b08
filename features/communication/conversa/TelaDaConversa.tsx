/*
 * Decides whether a channel can be opened, and opens it. TelaDaConversa waits for the ministry,
 * looks for the channel's row in the current list and then in the archive, and ends in a loading
 * screen, a notice or ConversaAberta. useLinha serves both lists and reads one again when it lacks
 * the row and dates from before the screen opened. ConversaAberta works out the title, the side
 * and the channel from that row and leaves the rest to PainelDaConversa.
 */
import { useEffect, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { SafeAreaView } from 'react-native-safe-area-context';
import { arquivadasOptions, canaisOptions } from '@/core/data/conversa/conversation-reads';
import type { Canal } from '@/core/data/conversa/conversations';
import { linhaDoCanal } from '@/core/data/conversa/eventos-da-conversa';
import { canalValido } from '@/core/data/conversa/open-channel';
import { CANAL_GERAL, ROTA_DOS_MINISTERIOS, rotaDoMinisterio } from '@/core/rotas';
import { voltar } from '@/design/abrir-rota';
import { corSegura } from '@/design/colors';
import { Carregando } from '@/design/feedback/Carregando';
import { ChevronLeft } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Screen } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { ConversaIndisponivel } from '@/features/communication/conversa/ConversaIndisponivel';
import { dataDaEscala } from '@/features/communication/conversa/dias';
import {
  canalDaVista,
  destinoDaMensagem,
  rotulosDaVista,
  type VistaDaConversa,
} from '@/features/communication/conversa/linhas';
import { PainelDaConversa } from '@/features/communication/conversa/PainelDaConversa';
import { SeletorDaVista } from '@/features/communication/conversa/SeletorDaVista';
import { SemMinisterio } from '@/features/communication/conversa/SemMinisterio';
import { lembrarVista } from '@/features/communication/conversa/vista-lembrada';
import { type Gestao, useGestao, useMinisterios } from '@/features/management/gestao';
import { type Leitura, useLeitura } from '@/session/leitura';

type TelaDaConversaProps = { ministerioId: string; canal: string };

/** One conversation of a ministry, from whatever led to it. */
export function TelaDaConversa({ ministerioId, canal }: TelaDaConversaProps) {
  const { gestao, carregando, tentarDeNovo } = useGestao(ministerioId);
  const canais = useLeitura(({ api, scope }) => canaisOptions(api, scope, ministerioId));
  const atual = useLinha(canais, canal);
  // The day after its service a channel moves to the archive.
  const talvezArquivada = canais?.data !== undefined && !atual.linha && canal !== CANAL_GERAL;
  // The archive is asked for only when the current list is there and lacks the channel. The
  // general one is excepted, so opening it doesn't cost this second reading.
  const arquivadas = useLeitura(
    talvezArquivada && (({ api, scope }) => arquivadasOptions(api, scope, ministerioId)),
  );
  const arquivada = useLinha(arquivadas, canal);
  // The current list wins when both have the channel.
  const linha = atual.linha ?? arquivada.linha;

  // Stands below all the hooks, since leaving earlier would change how many run from one render to
  // the next.
  if (!gestao) return <SemMinisterio carregando={carregando} tentarDeNovo={tentarDeNovo} />;
  const { permissoes, ministerio } = gestao;
  // Until the first list is there, the conversation doesn't wait for it.
  const procurando =
    !linha && canais?.data !== undefined && (atual.procurando || arquivada.procurando);
  // A list that couldn't be read refuses nobody.
  const emNenhumaLista = !linha && !procurando && canais?.isSuccess === true;
  // Being in no list refuses only those without podeEscrever; whoever has it goes on and opens the
  // channel without a row.
  if (
    !permissoes.areaDoMembro ||
    !canalValido(canal) ||
    (emNenhumaLista && !permissoes.podeEscrever)
  ) {
    return (
      <Screen>
        <LinkDeVoltar
          rotulo={ministerio.nome}
          destino={rotaDoMinisterio(ministerioId, { aba: 'conversa' })}
        />
        <ConversaIndisponivel />
      </Screen>
    );
  }
  // Comes after the refusal, so a channel that isn't valid doesn't wait for any list.
  if (procurando) {
    return (
      <Screen>
        <Carregando />
      </Screen>
    );
  }
  // Archived means that the row was found in the archive alone. A channel without any row isn't,
  // so its field to write in stays.
  return (
    <ConversaAberta
      gestao={gestao}
      canal={canal}
      linha={linha}
      arquivada={!atual.linha && arquivada.linha !== undefined}
    />
  );
}

/**
 * The row of a channel. Whoever was put on a schedule a moment ago has none in a list from before that: only
 * one that was read since the screen opened says that there is none.
 */
function useLinha(canais: Leitura<Canal[]> | undefined, canal: string) {
  const linha = linhaDoCanal(canais?.data, canal);
  // A list that wasn't asked for is undefined and doesn't count as searching. One from the cache
  // without the row does, until a reading made since the mount has ended, well or badly.
  const procurando = canais !== undefined && !linha && !canais.isFetchedAfterMount;
  const reler = canais?.refetch;
  useEffect(() => {
    // With cancelRefetch off, a reading already on its way is joined and not started over. Its end
    // turns procurando false, so this doesn't go round in circles.
    if (procurando) reler?.({ cancelRefetch: false });
  }, [procurando, reler]);
  return { linha, procurando };
}

type ConversaAbertaProps = {
  gestao: Gestao;
  canal: string;
  /** Leaders also open a channel that stands in no list. */
  linha: Canal | undefined;
  /**
   * Makes the panel read-only and adds a word to the subtitle.
   */
  arquivada: boolean;
};

function ConversaAberta({ gestao, canal, linha, arquivada }: ConversaAbertaProps) {
  const { ministerio, permissoes } = gestao;
  const cores = useCores();
  const textos = useTextos();
  const ministerios = useMinisterios()?.data;
  // Undefined until the member picks a side; from then on the pick wins over the channel the
  // screen was opened with.
  const [escolhida, setEscolhida] = useState<VistaDaConversa>();

  const { conjunta } = linha ?? {};
  // With a row, the joint side is open when the row's joint channel is the one asked for; a row
  // without conjunta gives the ministry's side. Without a row the prefix has to tell, so 'culto:x'
  // gives 'conjunta'.
  const aberta = linha ? conjunta?.canal === canal : canal.startsWith('culto:');
  const vista = escolhida ?? (aberta ? 'conjunta' : 'ministerio');
  const cor = corSegura(ministerio.cor, cores.primaria);
  const geral = canal === CANAL_GERAL;
  const titulo = geral ? 'Geral' : (linha?.titulo ?? 'Conversa da escala');
  // Missing parts are false or empty and drop out before the join: an archived row without a date
  // gives "Louvor · arquivada", with no separator left over.
  const subtitulo = geral
    ? [ministerio.nome, 'todo mundo do ministério']
    : [ministerio.nome, dataDaEscala(linha?.data), arquivada && 'arquivada'];

  // Picking a side only changes the canal handed to the same panel; the route stays as it was.
  // Without conjunta the placeholder is undefined, and the panel uses its own.
  return (
    <SafeAreaView edges={['left', 'right']} style={estilos.tela}>
      <PainelDaConversa
        modo="tela"
        ministerioId={ministerio.id}
        canal={linha && conjunta ? canalDaVista(linha, vista) : canal}
        cor={cor}
        podeModerar={permissoes.podeEscrever}
        somenteLeitura={arquivada}
        placeholder={conjunta && destinoDaMensagem(vista, ministerio.nome, conjunta.ministerios)}
        coresDosMinisterios={
          conjunta && Object.fromEntries((ministerios ?? []).map((m) => [m.id, m.cor]))
        }
        cabecalho={
          <>
            <View style={estilos.cabecalho}>
              <BotaoRedondo
                rotulo="Voltar"
                hitSlop={8}
                onPress={() => voltar(ROTA_DOS_MINISTERIOS)}
                style={estilos.voltar}
              >
                <ChevronLeft size={24} color={cores.texto} />
              </BotaoRedondo>
              <View style={estilos.titulos}>
                <Text role="heading" numberOfLines={1} style={textos.forte}>
                  {titulo}
                </Text>
                <Text numberOfLines={1} style={textos.ajudaDoCampo}>
                  {subtitulo.filter(Boolean).join(' · ')}
                </Text>
              </View>
            </View>
            {linha && conjunta ? (
              <SeletorDaVista
                vista={vista}
                rotulos={rotulosDaVista(ministerio.nome, conjunta.ministerios)}
                naoLidas={{ conjunta: conjunta.naoLidas, ministerio: linha.naoLidas }}
                cor={cor}
                aoEscolher={(nova) => {
                  // This state moves the panel at once but goes away with the screen, so the
                  // choice is also handed to lembrarVista.
                  setEscolhida(nova);
                  lembrarVista(nova);
                }}
              />
            ) : null}
          </>
        }
      />
    </SafeAreaView>
  );
}

const estilos = StyleSheet.create({
  tela: { flex: 1 },
  cabecalho: { flexDirection: 'row', alignItems: 'center', gap: 4 },
  voltar: { marginLeft: -8 },
  titulos: { flex: 1 },
});
