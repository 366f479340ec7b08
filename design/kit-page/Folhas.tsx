/*
 * Shows sheets in use: short, empty, long with and without a footer, followed by another sheet,
 * and holding a form. One value says which of the plain sheets is open, so opening one cannot
 * leave another open. What must wait for the end of the closing hangs on aoTerminarDeFechar and
 * not on the tap: the count of closed sheets, and the sheet that opens next with the chosen name.
 * The form has its own opening and values, apart from that state.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { NoRodape } from '@/design/kit/NoRodape';
import { Vazio } from '@/design/kit/Vazio';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { NOME_LONGO, TEXTO_LONGO } from '@/design/kit-page/textos';
import { ListaLonga } from '@/design/list/ListaLonga';
import { theme, useCores } from '@/design/theme';
import { mostrarAviso, perguntar } from '@/platform/alerts';

/**
 * The number makes each name unique, which the list needs because the name is its key. Every
 * seventh person gets the long name, starting at i = 3: that one is NOME_LONGO with 4, and i = 4
 * gives “Pessoa 5”. Long names are thus met all along the list.
 */
const PESSOAS = Array.from({ length: 1000 }, (_, i) =>
  i % 7 === 3 ? `${NOME_LONGO} ${i + 1}` : `Pessoa ${i + 1}`,
);

/**
 * null means that none of them is open.
 */
type QualFolha = 'curta' | 'vazia' | 'longa' | 'semRodape' | null;

export function Folhas() {
  const { texto } = useCores();
  const [aberta, setAberta] = useState<QualFolha>(null);
  // Holds the name from the tap until the long sheet has closed; pessoa then takes it over and
  // opens the next sheet. Setting pessoa on the tap would open the second sheet while the first is
  // still closing.
  const [escolhida, setEscolhida] = useState<string | null>(null);
  const [pessoa, setPessoa] = useState<string | null>(null);
  const [fechadas, setFechadas] = useState(0);
  const fechar = () => setAberta(null);
  // Adds to the previous value and not to the one in the closure, so a callback kept from an older
  // render still counts right.
  const contar = () => setFechadas((antes) => antes + 1);
  const paragrafo = { fontFamily: theme.fonts.regular, fontSize: 14, lineHeight: 21, color: texto };

  return (
    <Peca
      nome="Folha"
      quando="Para um detalhe, uma pergunta ou um formulário. useAbertura abre e fecha; o botão fica no rodapé assim que o conteúdo pode passar da tela."
    >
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
      <ComFormulario />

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
          // Still null when the sheet was closed without a choice, say with “Pronto”, and then the
          // next sheet stays shut.
          setPessoa(escolhida);
          // Uses the choice up. Otherwise, after picking “Pessoa 1”, opening the long sheet again
          // and pressing “Pronto” would bring the next sheet back with that name.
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

function ComFormulario() {
  // numero is the key of the form: when it changes, React drops the old Reuniao and mounts one
  // with empty fields, so what was typed before does not come back.
  const folha = useAbertura();
  return (
    <>
      <BotaoLargo secundaria onPress={() => folha.abrir()}>
        Folha com formulário
      </BotaoLargo>
      <Folha
        aberta={folha.aberta}
        aoMudar={folha.fechar}
        titulo="Nova reunião"
        testID="folha-com-formulario"
      >
        <Reuniao key={folha.numero} aoSalvar={folha.fechar} />
      </Folha>
    </>
  );
}

/** The model of a form: its values, what is wrong with them, and the button that stays in view. */
function Reuniao({ aoSalvar }: { aoSalvar: () => void }) {
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos({ assunto: '', dia: '' });
  const salvar = () => {
    // Each field hands over its message, or undefined when it is right. An assunto of three spaces
    // trims to nothing and gets the message. The sheet closes only if conferir accepts the result.
    const certo = conferir({
      assunto: valores.assunto.trim() ? undefined : 'Diga do que é a reunião.',
      dia: valores.dia ? undefined : 'Escolha o dia.',
    });
    if (certo) aoSalvar();
  };
  // deTexto wires the text field in one go, while the date field gets its value, error and change
  // by hand; a null error becomes undefined on the way.
  return (
    <View style={{ gap: 16 }}>
      <CampoDeTexto rotulo="Assunto" {...deTexto('assunto')} />
      <View ref={lugar('dia')}>
        <CampoDeDataOuHora
          rotulo="Dia"
          modo="date"
          valor={valores.dia}
          erro={erros.dia ?? undefined}
          aoMudar={(dia) => mudar({ dia })}
        />
      </View>
      <NoRodape>
        <BotaoLargo onPress={salvar}>Salvar</BotaoLargo>
      </NoRodape>
    </View>
  );
}

/**
 * Used by both long sheets. The one without a footer passes fechar, which ignores the name, so a
 * tap there just closes it.
 */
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
  // The label keeps the previous answer until the question is settled. From “ainda não” it goes to
  // “sim” or “não”, and a later answer replaces the earlier one.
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
