/*
 * Lists a study's materials and opens one when its download button is pressed. Each address is
 * resolved against baseUrl while the list is drawn, so a row knows beforehand whether it has
 * anything to open. One flag, shared by the whole list, tells whether the last attempt failed.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { AudioLines, Download, FileText } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Marca } from '@/design/kit/Marca';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import type { MaterialDoEstudo } from '@/features/community/estudo';
import { resolveStudyMaterialUrl } from '@/features/community/estudos/dados';
import { abrirEndereco } from '@/platform/open-url';

type MateriaisDoEstudoProps = { materiais: readonly MaterialDoEstudo[]; baseUrl: string };

export function MateriaisDoEstudo({ materiais, baseUrl }: MateriaisDoEstudoProps) {
  const { primaria } = useCores();
  const textos = useEstilosDaGestao();
  const [falhou, setFalhou] = useState(false);
  // An earlier error is cleared before the attempt, so it does not stand there while the new one
  // runs. abrirEndereco answers whether it worked, and the flag holds the opposite.
  const abrir = async (url: string) => {
    setFalhou(false);
    setFalhou(!(await abrirEndereco(url)));
  };
  return (
    <View style={estilos.secao}>
      <Rotulo role="heading">Materiais</Rotulo>
      {materiais.length === 0 ? (
        <Vazio titulo="Sem materiais publicados" />
      ) : (
        <Cartao>
          {materiais.map(({ id, tipo, nome, tamanho, url }, lugar) => {
            // When no address comes out of this, the row keeps its name and size but shows a text
            // in place of the button.
            const endereco = resolveStudyMaterialUrl(url, baseUrl);
            // The comparison is exact: whatever is not "pdf" in small letters gets the sound icon.
            const Icone = tipo === 'pdf' ? FileText : AudioLines;
            // Empty parts are dropped before joining: "pdf" with "2 MB" reads "PDF · 2 MB", and
            // without a size just "PDF", with no loose dot.
            return (
              <Linha
                key={id}
                primeira={lugar === 0}
                inicio={
                  <Marca tamanho={40}>
                    <Icone size={20} color={primaria} />
                  </Marca>
                }
                titulo={nome}
                subtitulo={[tipo.toUpperCase(), tamanho].filter(Boolean).join(' · ')}
                fim={
                  endereco ? (
                    <Pressable
                      role="link"
                      testID={`study-material-download-${id}`}
                      aria-label={`Baixar ${nome}`}
                      onPress={() => abrir(endereco)}
                      style={({ pressed }) => [estilos.baixar, pressed && estilos.pressionado]}
                    >
                      <Download size={20} color={primaria} />
                    </Pressable>
                  ) : (
                    <Text style={textos.textoSecundario}>Endereço inválido</Text>
                  )
                }
              />
            );
          })}
        </Cartao>
      )}
      {falhou ? <TextoDeErro texto="Não foi possível abrir o material. Tente novamente." /> : null}
    </View>
  );
}

const estilos = StyleSheet.create({
  secao: { gap: 10 },
  baixar: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
  pressionado: { opacity: 0.6 },
});
