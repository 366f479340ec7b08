/*
 * Edits one moment, or makes a new one, and hands it over only when its fields pass the check. The
 * fields are plain text kept by useCampos; salvar reads them, then either reports what is wrong or
 * calls aoSalvar with a finished moment. The button and the sheet's step both run salvar, and its
 * result tells the step whether that worked.
 */
import { Text, View } from 'react-native';
import type { ItemDoRoteiro } from '@/core/data/services';
import { mesmo } from '@/core/domain/juntar-mudancas';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { NoRodape } from '@/design/kit/NoRodape';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { useComecoDaVista } from '@/design/list/lugar-da-lista';
import { duracaoDoMomento, lerDuracao } from '@/features/services/horario';
import { novoIdDeMomento } from '@/features/services/roteiro';

type FormularioDoMomentoProps = {
  /** Missing for a new one. */
  item?: ItemDoRoteiro;
  /** Its button stands in the foot of the page or sheet around it. */
  noRodape: boolean;
  aoVoltar: () => void;
  aoSalvar: (momento: ItemDoRoteiro) => void;
  /**
   * Missing for a moment that isn't in the list yet; the button to remove it then doesn't appear.
   */
  aoTirar?: () => void;
};

export function FormularioDoMomento({
  item,
  noRodape,
  aoVoltar,
  aoSalvar,
  aoTirar,
}: FormularioDoMomentoProps) {
  // A missing length, or one of 0, begins as an empty field. mudou compares the fields with this
  // object, so it has to hold text in the same form as they do.
  const inicial = {
    titulo: item?.titulo ?? '',
    responsavel: item?.responsavel ?? '',
    duracao: item?.duracaoSegundos ? duracaoDoMomento(item.duracaoSegundos) : '',
  };
  const { valores, deTexto, conferir } = useCampos(inicial);
  const estilos = useEstilosDaGestao();
  const comeco = useComecoDaVista();

  /** Whether it could be handed over. */
  const salvar = (): boolean => {
    // Gives seconds or one of two words: "4:30" is 270, an empty field is 'vazia', and text that
    // can't be read is 'invalida'.
    const lida = lerDuracao(valores.duracao);
    const titulo = valores.titulo.trim();
    // Both fields are checked in one call, so that both messages can show at once. A title of
    // spaces alone is empty after trim and fails.
    const certo = conferir({
      titulo: titulo ? undefined : 'Dê um nome ao momento.',
      duracao: lida === 'invalida' ? 'Use minutos (5) ou minutos:segundos (4:30).' : undefined,
    });
    // The second test also tells TypeScript that lida is no longer 'invalida', without which it
    // couldn't go into duracaoSegundos.
    if (!certo || lida === 'invalida') return false;
    // An existing moment keeps its id, by which the list finds it, and its musicaId, which has no
    // field here and would otherwise be lost on each edit.
    aoSalvar({
      id: item?.id ?? novoIdDeMomento(),
      titulo,
      responsavel: valores.responsavel.trim() || undefined,
      duracaoSegundos: lida === 'vazia' ? undefined : lida,
      musicaId: item?.musicaId,
    });
    return true;
  };
  usePassoDaFolha(aoVoltar, { mudou: () => !mesmo(valores, inicial), concluir: salvar });

  const botao = (
    <BotaoLargo testID="salvar-momento" onPress={salvar}>
      {item ? 'Pronto' : 'Pôr no roteiro'}
    </BotaoLargo>
  );
  return (
    <View style={estilos.folha}>
      <Text ref={comeco} role="heading" style={estilos.subtituloFolha}>
        {item ? 'Editar momento' : 'Novo momento'}
      </Text>
      <CampoDeTexto
        rotulo="Momento"
        testID="titulo-do-momento"
        {...deTexto('titulo')}
        placeholder="Oração de abertura, Palavra, Avisos…"
        maxLength={80}
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Responsável (opcional)"
        {...deTexto('responsavel')}
        placeholder="Quem conduz"
        maxLength={60}
        autoCapitalize="words"
      />
      <CampoDeTexto
        rotulo="Duração"
        testID="duracao-do-momento"
        {...deTexto('duracao')}
        ajuda="Minutos (5) ou minutos:segundos (4:30). Sem duração, a conta usa 5 minutos."
        placeholder="5:00"
        keyboardType="numbers-and-punctuation"
        maxLength={6}
      />
      {noRodape ? <NoRodape>{botao}</NoRodape> : botao}
      <BotaoLargo secundaria onPress={aoVoltar}>
        Voltar
      </BotaoLargo>
      {aoTirar ? (
        <BotaoDeTexto
          perigo
          rotulo="Tirar do roteiro"
          onPress={aoTirar}
          style={{ alignSelf: 'center' }}
        />
      ) : null}
    </View>
  );
}
