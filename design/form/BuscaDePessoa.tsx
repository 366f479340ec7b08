import type { Ref } from 'react';
import { Text, type TextInput, View } from 'react-native';
import { mensagemDoErro } from '@/design/feedback/acao';
import { Carregando } from '@/design/feedback/Carregando';
import { useBuscaAoDigitar } from '@/design/form/busca-ao-digitar';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { UserRoundPlus } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rosto } from '@/design/kit/Rosto';
import { useAVista } from '@/design/list/a-vista';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';

type Pessoa = { readonly id: string; readonly nome: string; readonly foto?: string };

type BuscaDePessoaProps<P extends Pessoa> = {
  rotulo: string;
  placeholder: string;
  /** Stands there all the time; else what is said of the first letters goes once they are there. */
  ajuda?: string;
  /** Says that the church is being asked. */
  buscando?: string;
  /** Asks the church for people of that name. */
  procurar: (texto: string, signal: AbortSignal) => Promise<P[]>;
  /** How long the typing must rest before that. */
  pausaMs?: number;
  /** Who is there already. */
  jaEstao: ReadonlySet<string>;
  /** Who was found before can still be chosen until the church has answered for the next words. */
  anterioresFicam?: boolean;
  /** Only so many show. */
  maximo?: number;
  baseUrl: string;
  /** What a press does, as it is read out: "Vincular Ana". */
  oQueFaz: (pessoa: P) => string;
  /** False where it couldn't be done: the name stays, for another press. */
  aoEscolher: (pessoa: P) => Promise<boolean>;
  ocupado: boolean;
  ninguem: string;
  /** What a failure says; a text only where the server gave none for it. */
  falha: string | ((erro: unknown) => string);
  ref?: Ref<TextInput>;
};

/** Fewer letters find half the church. */
const LETRAS = 2;

/** Finds somebody among all whom the church knows; one press on the name, and once it is done the field is free again. */
export function BuscaDePessoa<P extends Pessoa>({
  rotulo,
  placeholder,
  ajuda,
  buscando = 'Buscando…',
  procurar,
  pausaMs = 300,
  jaEstao,
  anterioresFicam = false,
  maximo,
  baseUrl,
  oQueFaz,
  aoEscolher,
  ocupado,
  ninguem,
  falha,
  ref,
}: BuscaDePessoaProps<P>) {
  const basta = (palavras: string) => palavras.trim().length >= LETRAS;
  const { texto, buscar, encerrar, estado, achados, tentarDeNovo } = useBuscaAoDigitar({
    procurar: (palavras, signal) => procurar(palavras.trim(), signal),
    basta,
    pausaMs,
  });
  const textos = useTextos();
  const cores = useCores();
  // What was found for other words must not be pressed by mistake.
  const resposta = basta(texto) && 'para' in estado && estado.para === texto ? estado : undefined;
  const respondidas = resposta?.tipo === 'pronto' ? resposta.resultados : undefined;
  const achadas = respondidas ?? (anterioresFicam && basta(texto) ? achados : []);
  const pessoas = achadas.filter(({ id }) => !jaEstao.has(id)).slice(0, maximo);
  const oQueFalhou = (erro: unknown) =>
    typeof falha === 'function' ? falha(erro) : mensagemDoErro(erro, falha);
  // They come in below the field, where the keyboard would lie over them.
  const resultados = useAVista(pessoas.length > 0 && achadas);

  return (
    <>
      <CampoDeTexto
        ref={ref}
        rotulo={rotulo}
        value={texto}
        onChangeText={buscar}
        onSubmitEditing={tentarDeNovo}
        placeholder={placeholder}
        autoCapitalize="words"
        autoCorrect={false}
        returnKeyType="search"
        ajuda={ajuda ?? (basta(texto) ? undefined : 'Digite ao menos 2 letras.')}
        erro={resposta?.tipo === 'erro' ? oQueFalhou(resposta.erro) : undefined}
      />
      {basta(texto) && !resposta ? <Carregando texto={buscando} /> : null}
      {/* While somebody is being taken in, the list may have her before the field is empty. */}
      {respondidas && pessoas.length === 0 && !ocupado ? (
        <View accessible role="status" aria-live="polite">
          <Text style={textos.textoSecundario}>{ninguem}</Text>
        </View>
      ) : null}
      {pessoas.length > 0 ? (
        <View ref={resultados}>
          <Cartao>
            {pessoas.map((pessoa, indice) => (
              <Linha
                key={pessoa.id}
                primeira={indice === 0}
                // Two people may share a name.
                inicio={
                  <Rosto nome={pessoa.nome} foto={pessoa.foto} baseUrl={baseUrl} tamanho={32} />
                }
                titulo={pessoa.nome}
                fim={<UserRoundPlus size={18} color={cores.textoSecundario} />}
                accessibilityLabel={oQueFaz(pessoa)}
                onPress={async () => {
                  if (!ocupado && (await aoEscolher(pessoa))) encerrar(texto);
                }}
                style={ocupado && { opacity: 0.45 }}
              />
            ))}
          </Cartao>
        </View>
      ) : null}
    </>
  );
}
