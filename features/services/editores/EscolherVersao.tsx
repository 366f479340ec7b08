/*
 * Collects how one song is played at a service: version, key and an optional note. The draft is
 * the single state escolha, which comecarEscolha fills from the song and an existing entry;
 * trocarVersao changes it when another version is picked, and concluirEscolha turns it into the
 * entry for aoConfirmar. The button in the foot and the sheet's step share the same confirmar, and
 * nothing reaches the caller before it runs.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import type { Musica, Repertorio, Versao } from '@/core/data/repertoire';
import type { MusicaDoCulto } from '@/core/data/services';
import { mesmo } from '@/core/domain/juntar-mudancas';
import { formatarDuracao } from '@/core/domain/musical-keys';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { NoRodape } from '@/design/kit/NoRodape';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { Vazio } from '@/design/kit/Vazio';
import { useComecoDaVista } from '@/design/list/lugar-da-lista';
import { useTextos } from '@/design/textos';
import { porEsquema, useEsquemaDeCor } from '@/design/theme';
import { CapaDaMusica } from '@/features/repertoire/CapaDaMusica';
import { EscolherTom } from '@/features/services/editores/EscolherTom';
import {
  comecarEscolha,
  concluirEscolha,
  trocarVersao,
} from '@/features/services/editores/escolha-da-versao';
import { useTextosDaLinha } from '@/features/services/textos-da-linha';
import { comEspaco } from '@/platform/space-key';

type EscolherVersaoProps = {
  musicaId: string;
  repertorio?: Repertorio;
  /** The service's entry that is being changed; missing for a new one. */
  existente?: MusicaDoCulto;
  aoVoltar: () => void;
  aoConfirmar: (musica: MusicaDoCulto) => void;
};

/** Asks in which version and key a song is played at the service. */
export function EscolherVersao({
  musicaId,
  repertorio,
  existente,
  aoVoltar,
  aoConfirmar,
}: EscolherVersaoProps) {
  const musica = repertorio?.musicas.find(({ id }) => id === musicaId);
  // comecarEscolha fills the state on the first render alone, so a repertoire that is read again
  // later doesn't overwrite what has been picked since.
  const [escolha, setEscolha] = useState(() => comecarEscolha(musica, existente));
  const estilosDoTexto = useTextos();
  // Returns true even without a choice: there is then nothing to hand over, and so nothing to hold
  // the step back.
  const confirmar = (): boolean => {
    if (escolha) aoConfirmar(concluirEscolha(musicaId, escolha));
    return true;
  };
  // A new entry counts as changed from the start, even untouched, because it isn't in the service
  // yet. An existing one is compared with a fresh start from the same data, so a choice that was
  // changed and set back counts as unchanged.
  usePassoDaFolha(aoVoltar, {
    mudou: () => !existente || !mesmo(escolha, comecarEscolha(musica, existente)),
    concluir: confirmar,
  });

  // Past this point there is a song with at least one version, and a choice, which everything
  // below relies on. The hooks stand above it because React needs them to run in the same order on
  // each render.
  if (!musica?.versoes.length || !escolha) {
    return (
      <View style={estilos.vista}>
        <Vazio titulo="Esta música não está mais no repertório">Volte e escolha outra.</Vazio>
        <BotaoLargo secundaria onPress={aoVoltar}>
          Voltar
        </BotaoLargo>
      </View>
    );
  }

  // The choice holds the whole version, not just its id. A new key or note is spread over it and
  // leaves the rest alone; a new version goes through trocarVersao, which gets the old choice as
  // well.
  const { versao, tom, observacao } = escolha;
  return (
    <View style={estilos.vista}>
      <Cabeca musica={musica} versao={versao} />
      {musica.versoes.length > 1 ? (
        <View style={estilos.grupo}>
          <Text style={estilosDoTexto.rotuloDoCampo}>Versão</Text>
          <Cartao>
            <View role="radiogroup" aria-label="Versão">
              {musica.versoes.map((opcao, indice) => (
                <OpcaoDeVersao
                  key={opcao.id}
                  versao={opcao}
                  primeira={indice === 0}
                  escolhida={opcao.id === versao.id}
                  aoEscolher={() => setEscolha(trocarVersao(escolha, opcao))}
                />
              ))}
            </View>
          </Cartao>
        </View>
      ) : (
        <Text style={estilosDoTexto.textoSecundario}>
          {[versao.nome, detalheDaVersao(versao)].filter(Boolean).join(' · ')}
        </Text>
      )}
      <View style={estilos.grupo}>
        <Text style={estilosDoTexto.rotuloDoCampo}>Tom neste culto</Text>
        <EscolherTom
          valor={tom}
          tomDaVersao={versao.tom}
          aoMudar={(novo) => setEscolha({ ...escolha, tom: novo })}
        />
      </View>
      <CampoDeTexto
        rotulo="Observação (opcional)"
        multiline
        value={observacao}
        onChangeText={(texto) => setEscolha({ ...escolha, observacao: texto })}
        placeholder="Ex.: começar só com violão"
        maxLength={200}
        autoCapitalize="sentences"
      />
      {/* All keys stand above it: further down it would be out of sight for each song. */}
      <NoRodape>
        <BotaoLargo testID="confirmar-musica" onPress={confirmar}>
          {existente ? 'Pronto' : 'Pôr no culto'}
        </BotaoLargo>
      </NoRodape>
      <BotaoLargo secundaria onPress={aoVoltar}>
        Voltar
      </BotaoLargo>
    </View>
  );
}

/**
 * Empty parts leave no separator behind: key G and 72 BPM give "Tom G · 72 BPM", and a length is
 * added if formatarDuracao returns one. With nothing to tell the result is an empty string, which
 * the places that use it leave out.
 */
const detalheDaVersao = ({ tom, bpm, duracaoSegundos }: Versao): string =>
  [tom && `Tom ${tom}`, bpm ? `${bpm} BPM` : '', formatarDuracao(duracaoSegundos)]
    .filter(Boolean)
    .join(' · ');

/**
 * The version is needed besides the song for the cover alone, which is drawn anew when another
 * version is picked.
 */
function Cabeca({ musica, versao }: { musica: Musica; versao: Versao }) {
  const textos = useTextos();
  const comeco = useComecoDaVista();
  return (
    <View style={estilos.cabeca}>
      <CapaDaMusica musica={musica} versao={versao} tamanho={56} />
      <View style={estilos.nomes}>
        <Text ref={comeco} role="heading" style={textos.subtituloFolha}>
          {musica.titulo}
        </Text>
        {musica.artista ? <Text style={textos.textoSecundario}>{musica.artista}</Text> : null}
      </View>
    </View>
  );
}

type OpcaoDeVersaoProps = {
  versao: Versao;
  primeira: boolean;
  escolhida: boolean;
  aoEscolher: () => void;
};

/**
 * The same handler goes in twice, as onPress and through comEspaco for the space key, so that a
 * radio can also be picked from a keyboard.
 */
function OpcaoDeVersao({ versao, primeira, escolhida, aoEscolher }: OpcaoDeVersaoProps) {
  const linha = porTema[useEsquemaDeCor()];
  const textos = useTextosDaLinha();
  const detalhe = detalheDaVersao(versao);
  return (
    <Pressable
      role="radio"
      aria-checked={escolhida}
      aria-label={[versao.nome, detalhe].filter(Boolean).join(', ')}
      onPress={aoEscolher}
      {...comEspaco(aoEscolher)}
      style={({ pressed }) => [
        linha.opcao,
        !primeira && linha.separada,
        pressed && linha.pressionada,
      ]}
    >
      <View style={[linha.marca, escolhida && linha.marcada]}>
        {escolhida ? <View style={linha.miolo} /> : null}
      </View>
      <View style={textos.coluna}>
        <Text style={textos.titulo}>{versao.nome}</Text>
        {detalhe ? <Text style={textos.detalhe}>{detalhe}</Text> : null}
      </View>
    </Pressable>
  );
}

const estilos = StyleSheet.create({
  vista: { gap: 18 },
  grupo: { gap: 10 },
  cabeca: { flexDirection: 'row', alignItems: 'center', gap: 14 },
  nomes: { flexGrow: 1, flexShrink: 1, flexBasis: 0, gap: 2 },
});

/**
 * The dot sits centred in its ring: a width of 22 less two borders of 1.5 leaves 19, and the dot
 * of 12 keeps 3.5 free on each side. Both radii are half the width, so they have to change with
 * it.
 */
const porTema = porEsquema(({ cores }) =>
  StyleSheet.create({
    opcao: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingVertical: 10,
      paddingHorizontal: 14,
    },
    separada: { borderTopWidth: 1, borderTopColor: cores.linha },
    pressionada: { backgroundColor: cores.superficie2 },
    marca: {
      width: 22,
      height: 22,
      borderRadius: 11,
      borderWidth: 1.5,
      borderColor: cores.textoSecundario,
      alignItems: 'center',
      justifyContent: 'center',
    },
    marcada: { borderColor: cores.selecao },
    miolo: { width: 12, height: 12, borderRadius: 6, backgroundColor: cores.selecao },
  }),
);
