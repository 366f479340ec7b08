import { useState } from 'react';
import { Text, View } from 'react-native';
import type { ItemDoRoteiro } from '@/core/data/services';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { useComecoDaVista } from '@/design/list/lugar-da-lista';
import { duracaoDoMomento, lerDuracao } from '@/features/services/horario';
import { novoIdDeMomento } from '@/features/services/roteiro';

type FormularioDoMomentoProps = {
  /** Missing for a new one. */
  item?: ItemDoRoteiro;
  aoVoltar: () => void;
  aoSalvar: (momento: ItemDoRoteiro) => void;
  aoTirar?: () => void;
};

export function FormularioDoMomento({
  item,
  aoVoltar,
  aoSalvar,
  aoTirar,
}: FormularioDoMomentoProps) {
  const [titulo, setTitulo] = useState(item?.titulo ?? '');
  const [responsavel, setResponsavel] = useState(item?.responsavel ?? '');
  const [duracao, setDuracao] = useState(
    item?.duracaoSegundos ? duracaoDoMomento(item.duracaoSegundos) : '',
  );
  const [erros, setErros] = useState<{ titulo?: string; duracao?: string }>({});
  const estilos = useEstilosDaGestao();
  const comeco = useComecoDaVista();
  usePassoDaFolha(aoVoltar);

  const salvar = () => {
    const lida = lerDuracao(duracao);
    const nome = titulo.trim();
    setErros({
      titulo: nome ? undefined : 'Dê um nome ao momento.',
      duracao: lida === 'invalida' ? 'Use minutos (5) ou minutos:segundos (4:30).' : undefined,
    });
    if (!nome || lida === 'invalida') return;
    aoSalvar({
      id: item?.id ?? novoIdDeMomento(),
      titulo: nome,
      responsavel: responsavel.trim() || undefined,
      duracaoSegundos: lida === 'vazia' ? undefined : lida,
      musicaId: item?.musicaId,
    });
  };

  return (
    <View style={estilos.folha}>
      <Text ref={comeco} role="heading" style={estilos.subtituloFolha}>
        {item ? 'Editar momento' : 'Novo momento'}
      </Text>
      <CampoDeTexto
        rotulo="Momento"
        testID="titulo-do-momento"
        value={titulo}
        onChangeText={(texto) => {
          setTitulo(texto);
          setErros({ ...erros, titulo: undefined });
        }}
        erro={erros.titulo}
        placeholder="Oração de abertura, Palavra, Avisos…"
        maxLength={80}
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Responsável (opcional)"
        value={responsavel}
        onChangeText={setResponsavel}
        placeholder="Quem conduz"
        maxLength={60}
        autoCapitalize="words"
      />
      <CampoDeTexto
        rotulo="Duração"
        testID="duracao-do-momento"
        value={duracao}
        onChangeText={(texto) => {
          setDuracao(texto);
          setErros({ ...erros, duracao: undefined });
        }}
        erro={erros.duracao}
        ajuda="Minutos (5) ou minutos:segundos (4:30). Sem duração, a conta usa 5 minutos."
        placeholder="5:00"
        keyboardType="numbers-and-punctuation"
        maxLength={6}
      />
      <BotaoLargo testID="salvar-momento" onPress={salvar}>
        {item ? 'Pronto' : 'Pôr no roteiro'}
      </BotaoLargo>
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
