/*
 * Shows a report's two totals and, below them, its ranked songs or an empty notice. The report
 * knows songs and versions only by id, so each ranking entry is first joined with the song list;
 * the joined entries feed the rows. Pressing a row opens that song in the ranked version.
 */
import { router } from 'expo-router';
import { StyleSheet, Text, View } from 'react-native';
import type { Musica, Relatorio } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { isoToBrDate } from '@/core/domain/datas';
import { rotaDaMusica } from '@/core/rotas';
import { Cartao } from '@/design/kit/Cartao';
import { GradeDeNumeros, Numero } from '@/design/kit/Numero';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { LinhaDaMusica } from '@/features/repertoire/LinhaDaMusica';

type RankingDasMusicasProps = {
  ministerioId: string;
  /**
   * The ranking is shown in the order in which it comes: nothing here sorts it.
   */
  relatorio: Relatorio;
  musicas: readonly Musica[];
};

/** What a period's schedules had for songs. Songs that have left the repertoire are only counted. */
export function RankingDasMusicas({ ministerioId, relatorio, musicas }: RankingDasMusicasProps) {
  const { escalas, musicasDistintas } = relatorio;
  const textos = useTextos();
  const porId = new Map(musicas.map((musica) => [musica.id, musica]));
  // An empty array drops an entry whose song isn't in `musicas`. Places are numbered after that,
  // so they close up: with the second of three gone, the third shows as #2. The totals above come
  // straight from the report and stay as they are.
  const posicoes = relatorio.ranking.flatMap((posicao) => {
    const musica = porId.get(posicao.musicaId);
    // May be undefined while the song is still there: the row stays, and its key and route go on
    // using the `versaoId` of the report.
    const versao = musica?.versoes.find(({ id }) => id === posicao.versaoId);
    return musica ? [{ ...posicao, musica, versao }] : [];
  });
  return (
    <>
      <GradeDeNumeros>
        <Cartao style={estilos.numero}>
          <Numero valor={escalas} rotulo={escalas === 1 ? 'escala' : 'escalas'} />
        </Cartao>
        <Cartao style={estilos.numero}>
          <Numero
            valor={musicasDistintas}
            rotulo={musicasDistintas === 1 ? 'música diferente' : 'músicas diferentes'}
          />
        </Cartao>
      </GradeDeNumeros>
      {posicoes.length === 0 ? (
        <Vazio titulo="Nenhuma música nas escalas do período">
          As músicas entram aqui quando a liderança monta o louvor de cada culto.
        </Vazio>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={posicoes}
            chave={({ musicaId, versaoId }) => `${musicaId} ${versaoId}`}
            linha={({ musica, versao, musicaId, versaoId, vezes, ultimaData }, indice) => {
              // Falls back to the raw text when the conversion gives nothing. The row shows the
              // first five characters, "05/01" of "05/01/2025", while the spoken text has the
              // whole date.
              const ultima = isoToBrDate(ultimaData) || ultimaData;
              return (
                <LinhaDaMusica
                  musica={musica}
                  versao={versao}
                  primeira={indice === 0}
                  prefixo={`#${indice + 1}`}
                  fimEmbaixo
                  fim={
                    <View style={estilos.fim}>
                      <Text style={textos.rotuloDoCampo}>{`${vezes}x`}</Text>
                      <Text style={textos.ajudaDoCampo}>{ultima.slice(0, 5)}</Text>
                    </View>
                  }
                  fimFalado={`${contagem(vezes, 'vez', 'vezes')}, a última em ${ultima}`}
                  onPress={() =>
                    router.navigate(
                      rotaDaMusica({
                        ministerio: ministerioId,
                        musica: musicaId,
                        versao: versaoId,
                      }),
                    )
                  }
                />
              );
            }}
          />
        </Cartao>
      )}
    </>
  );
}

/**
 * Both number cards share `numero`: each starts from 130 and grows or shrinks at the same rate.
 */
const estilos = StyleSheet.create({
  numero: { flexDirection: 'row', flexGrow: 1, flexShrink: 1, flexBasis: 130, padding: 14 },
  fim: { alignItems: 'flex-end' },
});
