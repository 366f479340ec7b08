/*
 * Holds the rows for a schedule's team: a person with all roles, a person under one role, and an
 * open place. They share the naming rule in tituloDe and the wording of an answer in Situacao, so
 * a person reads the same in either listing. VistaDaEquipe carries what depends on the viewer,
 * such as who is "Você" and whether reasons are shown.
 */
import { StyleSheet, Text, View } from 'react-native';
import { corComOpacidade } from '@/design/colors';
import { UserRoundPlus } from '@/design/icons';
import { Linha } from '@/design/kit/Linha';
import { nomeCurto } from '@/design/kit/nomes';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { iconeDaFuncao } from '@/features/schedules/icone-da-funcao';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';
import { AvatarDaEquipe } from '@/features/services/culto/AvatarDaEquipe';
import {
  ESTADO_NA_EQUIPE,
  type FuncaoDaEquipe,
  type MembroDaEquipe,
  type VagaDaFuncao,
} from '@/features/services/culto/equipe';
import { textosDaLinha } from '@/features/services/textos-da-linha';

/** What the rows need to know of who looks at them. */
export type VistaDaEquipe = {
  /** The member's own person. */
  euId: string | undefined;
  baseUrl: string;
  /** Why somebody asked for a substitute is for those who look for one. */
  mostrarMotivo: boolean;
  /** Leaders only. */
  aoEscalar?: () => void;
};

/**
 * Taken from the role's own list, so it follows changes there. LinhaDaPessoa passes a
 * MembroDaEquipe to tituloDe as well, so both types need pessoaId and nome.
 */
type PessoaNaFuncao = FuncaoDaEquipe['pessoas'][number];

/**
 * The viewer becomes "Você"; others get the short name, or the full one if shortening leaves an
 * empty string.
 */
const tituloDe = ({ pessoaId, nome }: PessoaNaFuncao, { euId }: VistaDaEquipe) =>
  pessoaId === euId ? 'Você' : nomeCurto(nome) || nome;

type LinhaDaPessoaProps = { membro: MembroDaEquipe; indice: number; vista: VistaDaEquipe };

/** One person, over all roles. */
export function LinhaDaPessoa({ membro, indice, vista }: LinhaDaPessoaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  const { nome, foto, estado, funcoes, motivo } = membro;
  const titulo = tituloDe(membro, vista);
  // Only the first role gives the icon, though the subtitle lists them all. Somebody without roles
  // has no icon.
  const Icone = funcoes[0] ? iconeDaFuncao(funcoes[0]) : null;
  // The index counts from 0 and the test id from 1, so the first row is pessoa-da-escala-1. The
  // reason needs three things at once: a viewer allowed to see it, a request for a substitute, and
  // a text that is not empty.
  return (
    <Linha
      primeira={indice === 0}
      testID={`pessoa-da-escala-${indice + 1}`}
      accessibilityLabel={[titulo, ESTADO_NA_EQUIPE[estado].rotulo, ...funcoes].join(', ')}
      style={estilos.linha}
      inicio={<AvatarDaEquipe nome={nome} foto={foto} estado={estado} baseUrl={vista.baseUrl} />}
      titulo={<Text style={estilos.titulo}>{titulo}</Text>}
      subtitulo={
        <>
          <Situacao estado={estado} detalhe={funcoes.join(' · ')} />
          {vista.mostrarMotivo && estado === 'substituto' && motivo ? (
            <Text style={[estilos.detalhe, { fontStyle: 'italic' }]}>{`“${motivo}”`}</Text>
          ) : null}
        </>
      }
      fim={Icone && <Icone size={20} color={textoSecundario} />}
    />
  );
}

type LinhaNaFuncaoProps = { pessoa: PessoaNaFuncao; vista: VistaDaEquipe };

/** One person under the role that he or she has. */
export function LinhaNaFuncao({ pessoa, vista }: LinhaNaFuncaoProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { nome, foto, estado } = pessoa;
  const titulo = tituloDe(pessoa, vista);
  // The role is not repeated in the row or its label, because the card's heading already names it.
  return (
    <Linha
      accessibilityLabel={`${titulo}: ${ESTADO_NA_EQUIPE[estado].rotulo}`}
      inicio={
        <AvatarDaEquipe
          nome={nome}
          foto={foto}
          estado={estado}
          baseUrl={vista.baseUrl}
          tamanho={36}
        />
      }
      titulo={<Text style={estilos.titulo}>{titulo}</Text>}
      subtitulo={<Situacao estado={estado} />}
    />
  );
}

/** How somebody answered, in the answer's colour, and for what. */
function Situacao({ estado, detalhe }: { estado: EstadoNaEscala; detalhe?: string }) {
  const estilos = porTema[useEsquemaDeCor()];
  const cores = useCores();
  // cor is the name of a palette entry, not a colour, so it is looked up in the current theme.
  const { rotulo, cor } = ESTADO_NA_EQUIPE[estado];
  return (
    <Text numberOfLines={2} style={estilos.detalhe}>
      <Text style={{ fontFamily: theme.fonts.semibold, color: cores[cor] }}>{rotulo}</Text>
      {detalhe ? ` · ${detalhe}` : null}
    </Text>
  );
}

type LinhaDaVagaProps = {
  vaga: VagaDaFuncao;
  indice: number;
  primeira: boolean;
  /**
   * Without it the row cannot be pressed, and both the label and the subtitle drop their
   * invitation to tap.
   */
  aoEscalar?: () => void;
};

export function LinhaDaVaga({ vaga, indice, primeira, aoEscalar }: LinhaDaVagaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { alerta } = useCores();
  const { funcao, vagas } = vaga;
  // One place gives "Vaga aberta", three give "3 vagas abertas".
  const titulo = vagas === 1 ? 'Vaga aberta' : `${vagas} vagas abertas`;
  return (
    <Linha
      primeira={primeira}
      testID={`vaga-${indice + 1}`}
      accessibilityLabel={`${titulo} de ${funcao}${aoEscalar ? ', toque para escalar' : ''}`}
      onPress={aoEscalar}
      style={estilos.linha}
      inicio={
        <View style={estilos.vaga}>
          <UserRoundPlus size={19} color={alerta} />
        </View>
      }
      titulo={<Text style={[estilos.titulo, { color: alerta }]}>{titulo}</Text>}
      subtitulo={
        <Text style={estilos.detalhe}>{aoEscalar ? `${funcao} · toque para escalar` : funcao}</Text>
      }
    />
  );
}

/**
 * The circle of an open place is 42 wide, the default size of AvatarDaEquipe, so its title lines
 * up with those of people drawn at that size. Change the two together, and keep the radius at half
 * the width.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    ...textosDaLinha[esquema],
    linha: { minHeight: 64 },
    vaga: {
      width: 42,
      height: 42,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 21,
      backgroundColor: corComOpacidade(cores.alerta, 0.12),
    },
  }),
);
