/*
 * Shows a sheet where filters are tried out on a draft before the list takes them over. The draft
 * lives in `Filtros`, starts from the filters in force and changes with each tap, and the main
 * button shows how many songs it would leave. Only that button hands the draft to the caller and
 * closes the sheet; closing it otherwise leaves the list as it was.
 */
import { type ReactNode, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import type { Abertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { ChipDeEscolha, GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { Folha } from '@/design/kit/Folha';
import { NoRodape } from '@/design/kit/NoRodape';
import { useTextos } from '@/design/textos';
import {
  type FiltrosDoRepertorio,
  quantosFiltros,
  SEM_FILTROS,
  TIPOS_DE_REFERENCIA,
} from '@/features/repertoire/filtros';
import { SeletorDeTom } from '@/features/repertoire/SeletorDeTom';

type FolhaDeFiltrosProps = FiltrosProps & { folha: Abertura };

/**
 * The opening's number is the key of `Filtros`: a new number mounts it afresh, so an abandoned
 * draft gives way to the filters in force.
 */
export function FolhaDeFiltros({ folha, aoAplicar, ...filtros }: FolhaDeFiltrosProps) {
  return (
    <Folha
      aberta={folha.aberta}
      aoMudar={folha.fechar}
      titulo="Filtros"
      subtitulo="Mostra as músicas com alguma versão que atenda a tudo o que estiver marcado."
      apresentacao="pageSheet"
      testID="folha-de-filtros"
    >
      <Filtros
        key={folha.numero}
        {...filtros}
        aoAplicar={(escolhidos) => {
          aoAplicar(escolhidos);
          folha.fechar();
        }}
      />
    </Folha>
  );
}

type FiltrosProps = {
  /** Those in force. */
  filtros: FiltrosDoRepertorio;
  /**
   * With an empty list the whole section is left out.
   */
  classificacoes: readonly string[];
  /**
   * Gets the complete set of filters, not just what changed.
   */
  aoAplicar: (filtros: FiltrosDoRepertorio) => void;
  /** How many songs the list would show. */
  contar: (filtros: FiltrosDoRepertorio) => number;
};

/**
 * Gives a new list and leaves the old one untouched, since that one is held in state. From ['a',
 * 'b'], toggling 'a' gives ['b'], and toggling it again gives ['b', 'a'].
 */
const alternar = <T,>(lista: readonly T[], item: T): T[] =>
  lista.includes(item) ? lista.filter((outro) => outro !== item) : [...lista, item];

/**
 * Clearing empties the draft alone, so the list stays filtered until the main button is pressed.
 * The clear button shows only while the draft holds a filter.
 */
function Filtros({ filtros, classificacoes, aoAplicar, contar }: FiltrosProps) {
  const { textoSecundario } = useTextos();
  // The prop counts only at mounting; a later change of `filtros` does not reach a draft already
  // begun.
  const [emCurso, setEmCurso] = useState(filtros);
  // Replaces the fields given and keeps the others, so choosing a key leaves the marked
  // classifications alone.
  const mudar = (mudanca: Partial<FiltrosDoRepertorio>) => setEmCurso({ ...emCurso, ...mudanca });
  return (
    <View style={estilos.secoes}>
      <Secao titulo="Tom">
        <SeletorDeTom
          permitirNenhum
          rotuloNenhum="Qualquer tom"
          valor={emCurso.tom}
          aoEscolher={(tom) => mudar({ tom })}
        />
      </Secao>
      {classificacoes.length > 0 ? (
        <Secao titulo="Classificações">
          <GradeDeChips>
            {classificacoes.map((nome) => (
              <ChipDeEscolha
                key={nome}
                rotulo={nome}
                marcado={emCurso.classificacoes.includes(nome)}
                aoTocar={() => mudar({ classificacoes: alternar(emCurso.classificacoes, nome) })}
              />
            ))}
          </GradeDeChips>
        </Secao>
      ) : null}
      <Secao titulo="Tem na versão">
        <GradeDeChips>
          {TIPOS_DE_REFERENCIA.map(({ id, rotulo }) => (
            <ChipDeEscolha
              key={id}
              rotulo={rotulo}
              rotuloAcessivel={`Só com ${rotulo.toLowerCase()}`}
              marcado={emCurso.referencias.includes(id)}
              aoTocar={() => mudar({ referencias: alternar(emCurso.referencias, id) })}
            />
          ))}
        </GradeDeChips>
      </Secao>
      <Text style={[textoSecundario, estilos.nota]}>C# e Db contam como o mesmo tom.</Text>
      <NoRodape>
        <View style={estilos.botoes}>
          <BotaoLargo testID="aplicar-filtros" onPress={() => aoAplicar(emCurso)}>
            {`Mostrar ${contagem(contar(emCurso), 'música', 'músicas')}`}
          </BotaoLargo>
          {quantosFiltros(emCurso) > 0 ? (
            <BotaoLargo secundaria onPress={() => setEmCurso(SEM_FILTROS)}>
              Limpar filtros
            </BotaoLargo>
          ) : null}
        </View>
      </NoRodape>
    </View>
  );
}

/**
 * The title has the heading role, so a screen reader can jump from section to section.
 */
function Secao({ titulo, children }: { titulo: string; children: ReactNode }) {
  const { forte } = useTextos();
  return (
    <View style={estilos.secao}>
      <Text role="heading" style={forte}>
        {titulo}
      </Text>
      {children}
    </View>
  );
}

const estilos = StyleSheet.create({
  secoes: { gap: 22 },
  secao: { gap: 10 },
  nota: { textAlign: 'center' },
  botoes: { gap: 10 },
});
