/*
 * Renders the basic pieces of the kit: text styles, labels, cards with rows, empty states and
 * avatars. `PecasBasicas` stacks five parts that share nothing but the constants below and the
 * long sample texts. Most samples are fixed; the card part alone keeps state, to show that a touch
 * on a row arrives. Colours are read from the theme inside each part, so they follow the scheme
 * set around the page.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { CalendarDays, Check, ChevronRight } from '@/design/icons';
import { AvatarDeIniciais } from '@/design/kit/AvatarDeIniciais';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BlocoDeCartao, CabecalhoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Funcao } from '@/design/kit/Funcao';
import { Linha, ListaDeLinhas } from '@/design/kit/Linha';
import { iniciais, nomeCurto } from '@/design/kit/nomes';
import { PilulaDeTipo } from '@/design/kit/PilulaDeTipo';
import { Rosto } from '@/design/kit/Rosto';
import { Rotulo } from '@/design/kit/Rotulo';
import { SeloCancelado } from '@/design/kit/SeloCancelado';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { SectionLink, TituloDeSecao } from '@/design/kit/TituloDeSecao';
import { Vazio } from '@/design/kit/Vazio';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { IMAGEM_QUEBRADA, ROSTO, ROSTO_EM_TEXTO } from '@/design/kit-page/imagens';
import { NOME_LONGO, TEXTO_LONGO } from '@/design/kit-page/textos';
import { Copy } from '@/design/screen';
import { useTextos } from '@/design/textos';
import { coresDosMinisterios, useCores } from '@/design/theme';

/**
 * `as const` keeps 'row' and 'center' as literal types; widened to plain strings they would not
 * fit a React Native style.
 */
const EM_LINHA = { flexDirection: 'row', alignItems: 'center', gap: 12 } as const;
/**
 * Holds only numbers, so it needs no `as const`. It is given to a `Cartao` whose content has no
 * margin of its own.
 */
const MARGEM = { padding: 16, gap: 12 };
/**
 * Covers a short name, one with a particle, a very long one and none at all. The names serve as
 * keys in `Avatares`, so they must differ.
 */
const NOMES = ['Ana Souza', 'Bruno dos Anjos', NOME_LONGO, ''];

/**
 * The order here is the order on the page.
 */
export function PecasBasicas() {
  return (
    <>
      <Textos />
      <Etiquetas />
      <CartoesELinhas />
      <Vazios />
      <Avatares />
    </>
  );
}

/**
 * The first sample walks through whatever `useTextos` returns, printing each style's key in that
 * very style, so a style added there appears here without a change. The hook is called once per
 * render, outside the loop's callback, as hooks must be.
 */
function Textos() {
  return (
    <>
      <Peca
        nome="Textos"
        quando="Cada papel de texto tem o seu estilo: pegue de useTextos, sem inventar tamanho."
      >
        {Object.entries(useTextos()).map(([papel, estilo]) => (
          <Text key={papel} style={estilo}>
            {papel}: {NOME_LONGO}
          </Text>
        ))}
      </Peca>
      <Peca
        nome="Rotulo"
        quando="Só acima de um grupo de linhas. O título de uma parte da página é TituloDeSecao."
      >
        <Rotulo>Próximos cultos</Rotulo>
        <Rotulo numberOfLines={1}>{TEXTO_LONGO}</Rotulo>
      </Peca>
      <Peca
        nome="TituloDeSecao"
        quando="Acima de cada parte da página. SectionLink leva ao resto dela."
      >
        <TituloDeSecao titulo="Esta semana" />
        <TituloDeSecao
          titulo={NOME_LONGO}
          acao={<SectionLink label="Agenda" onPress={() => {}} />}
        />
      </Peca>
      <Peca
        nome="TextoDeErro"
        quando="Para o que deu errado e não é de um campo: cada campo mostra o próprio erro."
      >
        <TextoDeErro texto="Não foi possível salvar. Tente de novo." />
      </Peca>
    </>
  );
}

/**
 * Shows the small labels in every state the samples name, plus one with an icon and one with a
 * text far too long for it. The cover variant of `SeloCancelado` sits on a fixed dark background
 * that stands in for a picture, so it looks the same in both colour schemes.
 */
function Etiquetas() {
  // An icon does not inherit a text colour, so the check mark is given its own from the theme.
  const { tintaSelecao } = useCores();
  return (
    <>
      <Peca
        nome="Chip"
        quando="Diz em que pé está uma linha ou um cartão. Para tocar e marcar, ChipDeEscolha."
      >
        <Cartao style={MARGEM}>
          <Chip>Neutro</Chip>
          <Chip estado="aguardando">Aguardando</Chip>
          <Chip estado="confirmada">Confirmada</Chip>
          <Chip estado="substituto">Pediu substituto</Chip>
          <Chip estado="agora">Agora</Chip>
          <Chip icone={<Check size={12} color={tintaSelecao} />}>Com ícone</Chip>
          <Chip estado="aguardando">{TEXTO_LONGO}</Chip>
        </Cartao>
      </Peca>
      <Peca nome="SeloCancelado" quando="No cartão e na folha do que foi cancelado.">
        <SeloCancelado />
        <View style={{ padding: 16, borderRadius: 12, backgroundColor: '#002225' }}>
          <SeloCancelado sobreCapa />
        </View>
      </Peca>
      <Peca nome="PilulaDeTipo" quando="Diz se um ministério é de serviço ou de comunidade.">
        <PilulaDeTipo servico />
        <PilulaDeTipo servico={false} />
      </Peca>
      <Peca nome="Funcao" quando="O que alguém faz numa escala.">
        <Cartao style={MARGEM}>
          <Funcao emoji="🎸" nome="Guitarra" />
          <Funcao nome="Recepção" />
          <Funcao emoji="🎤" nome={TEXTO_LONGO} />
        </Cartao>
      </Peca>
    </>
  );
}

/**
 * Compares four ways to fill a card: header with rows, a long header alone, a block with margin
 * above full-width rows, and a card with its own margin. The same kind of row appears in three of
 * them, so differences in its edges can be compared.
 */
function CartoesELinhas() {
  const cores = useCores();
  // Written by the touchable rows of three samples but shown in just one, the 'Toque para abrir'
  // row of the first card. Touching 'No bloco' further down makes that row read 'Última aberta: do
  // bloco'.
  const [aberta, setAberta] = useState('nenhuma');
  // One element used in several rows. That works because a React element is only a description,
  // and each place it appears in gets its own instance.
  const seta = <ChevronRight size={18} color={cores.textoSecundario} />;
  // A plain function and not a component: it is called during render and returns the avatar
  // element directly.
  const avatar = (nome: string) => <AvatarDeIniciais iniciais={iniciais(nome)} />;
  return (
    <Peca
      nome="Cartao"
      quando="Para linhas, que vão de ponta a ponta, e para tudo o que fica junto."
    >
      <Amostra estado="Com cabeçalho e linhas">
        <Cartao>
          <CabecalhoDeCartao titulo="Equipe de domingo" acao={<Chip>3 pessoas</Chip>} />
          <ListaDeLinhas>
            <Linha
              primeira
              titulo="Ana Souza"
              subtitulo="Voz"
              inicio={avatar('Ana Souza')}
              fim={<Chip estado="confirmada">Confirmada</Chip>}
            />
            <Linha
              titulo={NOME_LONGO}
              subtitulo={TEXTO_LONGO}
              inicio={avatar(NOME_LONGO)}
              fim={<Chip estado="aguardando">Aguardando resposta da liderança</Chip>}
            />
            <Linha titulo="Só o título" />
            <Linha
              titulo="Toque para abrir"
              subtitulo={`Última aberta: ${aberta}`}
              fim={seta}
              onPress={() => setAberta('esta')}
            />
          </ListaDeLinhas>
        </Cartao>
      </Amostra>
      <Amostra estado="Cabeçalho longo">
        <Cartao>
          <CabecalhoDeCartao titulo={NOME_LONGO} acao={<Chip>Ação</Chip>} />
        </Cartao>
      </Amostra>
      <Amostra estado="Bloco com margem, acima de linhas de ponta a ponta">
        <Cartao>
          <BlocoDeCartao>
            <Copy>{TEXTO_LONGO}</Copy>
            <Linha primeira titulo="No bloco" fim={seta} onPress={() => setAberta('do bloco')} />
          </BlocoDeCartao>
          <Linha titulo="De ponta a ponta" fim={seta} onPress={() => setAberta('de baixo')} />
        </Cartao>
      </Amostra>
      <Amostra estado="Com margem própria">
        <Cartao style={MARGEM}>
          <Copy>{TEXTO_LONGO}</Copy>
          <Linha titulo="Linha alinhada ao texto" fim={seta} onPress={() => setAberta('outra')} />
        </Cartao>
      </Amostra>
    </Peca>
  );
}

/**
 * Covers the kinds of content `Vazio` has to take. The first has text with a number in the middle,
 * which JSX passes as three children (text, 1, text) and not as one string; the second has a
 * button as its child and an icon; the third has no children.
 */
function Vazios() {
  const { textoSecundario } = useCores();
  return (
    <Peca nome="Vazio" quando="Quando não há nada para mostrar: diz por quê, e o que fazer.">
      <Vazio titulo="Nenhuma escala">
        Quando a liderança montar a escala, ela aparece aqui. Falta {1} culto.
      </Vazio>
      <Vazio icone={<CalendarDays size={24} color={textoSecundario} />} titulo="Sem cultos no mês">
        <BotaoLargo secundaria style={{ marginTop: 8 }}>
          Ver o mês seguinte
        </BotaoLargo>
      </Vazio>
      <Vazio titulo="Só o título" />
    </Peca>
  );
}

/**
 * Pairs avatars made from initials with `Rosto`, which takes a photo as well. In the first sample
 * an empty short name falls back to 'Sem nome', so the line never lacks a text. The two avatars
 * below it have given initials and sizes, one of them with a colour text that names no colour. The
 * faces cover a web address, an image written out as text, an address with no image behind it, no
 * photo, and no name.
 */
function Avatares() {
  return (
    <>
      <Peca nome="AvatarDeIniciais" quando="Para quem não tem foto. Quando pode haver uma, Rosto.">
        {NOMES.map((nome) => (
          <View key={nome} style={EM_LINHA}>
            <AvatarDeIniciais iniciais={iniciais(nome)} />
            <Copy>{nomeCurto(nome) || 'Sem nome'}</Copy>
          </View>
        ))}
        <View style={EM_LINHA}>
          <AvatarDeIniciais
            iniciais="MS"
            cor={coresDosMinisterios.kids}
            tamanho={44}
            fontSize={16}
          />
          <AvatarDeIniciais iniciais="MS" cor="sem cor" tamanho={64} fontSize={23} />
        </View>
      </Peca>
      <Peca nome="Rosto" quando="Para uma pessoa: a foto que a igreja tem dela, ou as iniciais.">
        <View style={EM_LINHA}>
          <Rosto nome="Ana Souza" foto={ROSTO} baseUrl="" />
          <Rosto nome="Ana Souza" foto={ROSTO_EM_TEXTO} baseUrl="" tamanho={88} />
          <Rosto nome="Foto quebrada" foto={IMAGEM_QUEBRADA} baseUrl="" />
          <Rosto nome={NOME_LONGO} baseUrl="" tamanho={28} />
          <Rosto nome="" baseUrl="" cor={coresDosMinisterios.kids} />
        </View>
      </Peca>
    </>
  );
}
