/*
 * Turns one person into a row of the team's list: face, name with tags, a line of text below, and
 * a round button for the menu. The words of the second line are worked out by linhaDaPessoa from
 * the person and the roles; here they are only laid out and coloured. Pressing the row and
 * pressing the button are separate ways out, both given by the list.
 */
import { StyleSheet, Text, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { EllipsisVertical } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { LinhaComBotoes } from '@/design/kit/LinhaComBotoes';
import { estilosDaLinha } from '@/design/kit/linha-de-lista';
import { Rosto } from '@/design/kit/Rosto';
import { useTextos } from '@/design/textos';
import { useCores, useEsquemaDeCor } from '@/design/theme';
import type { FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import { Etiqueta } from '@/features/team/equipe/Etiqueta';
import { linhaDaPessoa } from '@/features/team/equipe/regras';

type LinhaDaPessoaProps = {
  pessoa: PessoaDaEquipe;
  funcoes: readonly FuncaoDoMinisterio[];
  servico: boolean;
  baseUrl: string;
  primeira: boolean;
  aoAbrir: () => void;
  aoAbrirMenu: () => void;
};

/** Somebody of the team, as the leaders' list has them. */
export function LinhaDaPessoa({
  pessoa,
  funcoes,
  servico,
  baseUrl,
  primeira,
  aoAbrir,
  aoAbrirMenu,
}: LinhaDaPessoaProps) {
  const linha = estilosDaLinha[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  const { botaoTextoRotulo } = useTextos();
  const { nome, foto, lidera, tesoureiro } = pessoa;
  // `falta` marks a text that says something is missing, and gives the second line the colour of a
  // button's text in place of the quiet one.
  const { texto, falta } = linhaDaPessoa(pessoa, funcoes, servico);
  // For screen readers, who get the tags as words. An administrator without the treasury gives
  // ['administrador'], read as "Ana. administrador. " and then the second line. With neither, the
  // join is empty and the filter on the label drops it, so no stray full stop is read.
  const papeis = [lidera && 'administrador', tesoureiro && 'cuida do caixa'].filter(Boolean);
  return (
    <LinhaComBotoes
      primeira={primeira}
      inicio={<Rosto nome={nome} foto={foto} baseUrl={baseUrl} />}
      titulo={
        <View style={estilos.nome}>
          <Text numberOfLines={1} style={[linha.titulo, estilos.texto]}>
            {nome}
          </Text>
          {lidera ? <Etiqueta forte texto="Admin" /> : null}
          {tesoureiro ? <Etiqueta texto="Caixa" /> : null}
        </View>
      }
      subtitulo={
        <Text
          numberOfLines={1}
          style={[linha.subtitulo, falta && { color: botaoTextoRotulo.color }]}
        >
          {texto}
        </Text>
      }
      rotuloAcessivel={[nome, papeis.join(', '), texto].filter(Boolean).join('. ')}
      onPress={aoAbrir}
      fim={
        <BotaoRedondo rotulo={`Opções de ${nome}`} onPress={aoAbrirMenu}>
          <EllipsisVertical size={20} color={textoSecundario} />
        </BotaoRedondo>
      }
    />
  );
}

const estilos = StyleSheet.create({
  // Beside a long name the tags would leave three letters of it.
  nome: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 6, rowGap: 2 },
  texto: { flexShrink: 1 },
});
