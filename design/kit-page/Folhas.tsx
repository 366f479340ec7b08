import { useRef, useState } from 'react';
import { Text, type TextInput, View } from 'react-native';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { Vazio } from '@/design/kit/Vazio';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { NOME_LONGO, TEXTO_LONGO } from '@/design/kit-page/textos';
import { ListaLonga } from '@/design/list/ListaLonga';
import { theme, useCores } from '@/design/theme';
import { mostrarAviso, perguntar } from '@/platform/alerts';

const PESSOAS = Array.from({ length: 1000 }, (_, i) =>
  i % 7 === 3 ? `${NOME_LONGO} ${i + 1}` : `Pessoa ${i + 1}`,
);

type QualFolha = 'curta' | 'vazia' | 'longa' | 'semRodape' | 'formulario' | null;

export function Folhas() {
  const { texto } = useCores();
  const [aberta, setAberta] = useState<QualFolha>(null);
  const [escolhida, setEscolhida] = useState<string | null>(null);
  const [pessoa, setPessoa] = useState<string | null>(null);
  const [fechadas, setFechadas] = useState(0);
  const [assunto, setAssunto] = useState('');
  const [data, setData] = useState('');
  const campo = useRef<TextInput>(null);
  const fechar = () => setAberta(null);
  const contar = () => setFechadas((antes) => antes + 1);
  const paragrafo = { fontFamily: theme.fonts.regular, fontSize: 14, lineHeight: 21, color: texto };

  return (
    <Peca nome="Folha">
      <Text style={paragrafo}>Folhas que terminaram de fechar: {fechadas}</Text>
      <BotaoLargo secundaria onPress={() => setAberta('curta')}>
        Folha curta
      </BotaoLargo>
      <BotaoLargo secundaria onPress={() => setAberta('longa')}>
        Mil pessoas, com rodapé
      </BotaoLargo>
      <BotaoLargo secundaria onPress={() => setAberta('semRodape')}>
        Mil pessoas, sem rodapé
      </BotaoLargo>
      <BotaoLargo secundaria onPress={() => setAberta('vazia')}>
        Folha sem ninguém
      </BotaoLargo>
      <BotaoLargo secundaria onPress={() => setAberta('formulario')}>
        Folha com formulário
      </BotaoLargo>

      <Folha
        aberta={aberta === 'curta'}
        aoMudar={fechar}
        aoTerminarDeFechar={contar}
        titulo="Ana Souza"
        testID="folha-curta"
      >
        <Text style={paragrafo}>Sem subtítulo, com pouco texto.</Text>
      </Folha>

      <Folha
        aberta={aberta === 'longa'}
        aoMudar={fechar}
        aoTerminarDeFechar={() => {
          contar();
          setPessoa(escolhida);
          setEscolhida(null);
        }}
        titulo={NOME_LONGO}
        subtitulo={TEXTO_LONGO}
        testID="folha-longa"
        rodape={<BotaoLargo onPress={fechar}>Pronto</BotaoLargo>}
      >
        <Pessoas
          aoEscolher={(nome) => {
            setEscolhida(nome);
            fechar();
          }}
        />
      </Folha>

      <Folha
        aberta={aberta === 'semRodape'}
        aoMudar={fechar}
        aoTerminarDeFechar={contar}
        titulo="Quem vai?"
        testID="folha-sem-rodape"
      >
        <Pessoas aoEscolher={fechar} />
      </Folha>

      <Folha
        aberta={aberta === 'vazia'}
        aoMudar={fechar}
        aoTerminarDeFechar={contar}
        titulo="Quem vai?"
        testID="folha-vazia"
      >
        <Vazio titulo="Ninguém por aqui ainda">Quem confirmar presença aparece nesta lista.</Vazio>
      </Folha>

      <Folha
        aberta={aberta === 'formulario'}
        aoMudar={fechar}
        aoTerminarDeFechar={contar}
        titulo="Nova reunião"
        testID="folha-com-formulario"
        campoInicial={campo}
        rodape={<BotaoLargo onPress={fechar}>Salvar</BotaoLargo>}
      >
        <View style={{ gap: 16 }}>
          <CampoDeTexto ref={campo} rotulo="Assunto" value={assunto} onChangeText={setAssunto} />
          <CampoDeDataOuHora rotulo="Dia" modo="date" valor={data} aoMudar={setData} />
        </View>
      </Folha>

      <Amostra estado="Uma folha depois da outra">
        <Text style={paragrafo}>Escolha alguém na folha longa: a de baixo abre em seguida.</Text>
        <Folha
          aberta={pessoa !== null}
          aoMudar={() => setPessoa(null)}
          titulo={pessoa ?? ''}
          subtitulo="Aberta quando a outra fechou"
          testID="folha-seguinte"
        >
          <Text style={paragrafo}>{pessoa}</Text>
        </Folha>
      </Amostra>

      <Amostra estado="Avisos do sistema">
        <BotaoLargo secundaria onPress={() => mostrarAviso('Tudo certo', 'A escala foi salva.')}>
          Mostrar aviso
        </BotaoLargo>
        <Pergunta />
      </Amostra>
    </Peca>
  );
}

function Pessoas({ aoEscolher }: { aoEscolher: (nome: string) => void }) {
  return (
    <ListaLonga
      semEstado
      itens={PESSOAS}
      chave={(nome) => nome}
      linha={(nome, i) => (
        <Linha primeira={i === 0} titulo={nome} onPress={() => aoEscolher(nome)} />
      )}
    />
  );
}

function Pergunta() {
  const [resposta, setResposta] = useState('ainda não');
  const fazer = async () => {
    const sim = await perguntar({
      titulo: 'Apagar a reunião?',
      mensagem: 'Quem ia participar recebe um aviso.',
      confirmar: 'Apagar',
      cancelar: 'Cancelar',
      destrutivo: true,
    });
    setResposta(sim ? 'sim' : 'não');
  };
  return (
    <BotaoLargo secundaria onPress={fazer}>
      Perguntar (respondeu: {resposta})
    </BotaoLargo>
  );
}
