import { useState } from 'react';
import { Text } from 'react-native';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { NOME_LONGO, TEXTO_LONGO } from '@/design/kit-page/textos';
import { theme, useCores } from '@/design/theme';
import { mostrarAviso, perguntar } from '@/platform/alerts';
import { TextInput } from '@/platform/text-input';

const PESSOAS = Array.from({ length: 40 }, (_, i) => `Pessoa ${i + 1}`);

type QualFolha = 'curta' | 'longa' | 'formulario' | null;

export function Folhas() {
  const { texto, textoSecundario, linha } = useCores();
  const [aberta, setAberta] = useState<QualFolha>(null);
  const [escolhida, setEscolhida] = useState<string | null>(null);
  const [pessoa, setPessoa] = useState<string | null>(null);
  const [fechadas, setFechadas] = useState(0);
  const [data, setData] = useState('');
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
        Folha longa com rodapé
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
        {PESSOAS.map((nome, i) => (
          <Linha
            key={nome}
            primeira={i === 0}
            titulo={nome}
            onPress={() => {
              setEscolhida(nome);
              fechar();
            }}
          />
        ))}
      </Folha>

      <Folha
        aberta={aberta === 'formulario'}
        aoMudar={fechar}
        aoTerminarDeFechar={contar}
        titulo="Nova reunião"
        testID="folha-com-formulario"
        rodape={<BotaoLargo onPress={fechar}>Salvar</BotaoLargo>}
      >
        <TextInput
          aria-label="Assunto"
          placeholder="Assunto"
          placeholderTextColor={textoSecundario}
          style={[
            paragrafo,
            { minHeight: 48, marginBottom: 16, paddingHorizontal: 14 },
            { borderWidth: 1, borderColor: linha, borderRadius: 12 },
          ]}
        />
        <CampoDeDataOuHora rotulo="Dia" modo="date" valor={data} aoMudar={setData} />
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
