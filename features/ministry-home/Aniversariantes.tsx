/*
 * Shows whose birthday falls in the current month as a sideways row of faces. The hook does the
 * reading and the section only draws, so the page can leave the section out while the hook gives
 * undefined, and still show it with its own text when there is nobody. Both have to get the same
 * `hoje`, or the month in the heading wouldn't be the one that was read.
 */
import { StyleSheet, Text, View } from 'react-native';
import { MESES } from '@/core/domain/datas';
import { Rosto } from '@/design/kit/Rosto';
import { textos } from '@/design/textos';
import { porEsquema, theme, useEsquemaDeCor } from '@/design/theme';
import { FaixaHorizontal } from '@/features/ministry-home/FaixaHorizontal';
import { Secao } from '@/features/ministry-home/Secao';
import type { MinistryPermissions } from '@/features/ministry-shell/context';
import {
  type AniversarianteDaEquipe,
  type AniversarianteNoCartao,
  aniversariantesDaEquipeQueryOptions,
  aniversariantesNoCartao,
} from '@/features/team/aniversariantes';
import { useLeitura } from '@/session/leitura';

/**
 * Needs a date written as year-month-day: characters 5 and 6 of `2031-03-09` are `03`, which gives
 * 3. Months count from 1 here, so the heading takes 1 off to find the name in `MESES`.
 */
const mesDe = (hoje: string) => Number(hoje.slice(5, 7));

/** This month's, for those who may see who is in the team. */
export function useAniversariantes(
  { ministerioId, listaParticipantes }: MinistryPermissions,
  hoje: string,
): readonly AniversarianteDaEquipe[] | undefined {
  // Without the right, `false` goes in place of the query and nothing is asked. The caller can't
  // tell that from a reading without data yet: both are undefined.
  return useLeitura(
    listaParticipantes &&
      (({ api, scope }) =>
        aniversariantesDaEquipeQueryOptions(api, scope, ministerioId, mesDe(hoje), true)),
  )?.data;
}

type AniversariantesProps = {
  lista: readonly AniversarianteDaEquipe[];
  hoje: string;
  baseUrl: string;
};

/** Whose birthday it is this month in the ministry's team. */
export function Aniversariantes({ lista, hoje, baseUrl }: AniversariantesProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // The empty text depends on what this returns, not on the length of `lista`.
  const pessoas = aniversariantesNoCartao(lista, hoje);
  return (
    <Secao titulo={`Aniversariantes de ${MESES[mesDe(hoje) - 1]}`}>
      {pessoas.length === 0 ? (
        <Text style={estilos.ninguem}>Ninguém da equipe faz aniversário este mês</Text>
      ) : (
        <FaixaHorizontal>
          {pessoas.map((pessoa) => (
            <Aniversariante key={pessoa.pessoaId} pessoa={pessoa} baseUrl={baseUrl} />
          ))}
        </FaixaHorizontal>
      )}
    </Secao>
  );
}

type AniversarianteProps = { pessoa: AniversarianteNoCartao; baseUrl: string };

function Aniversariante({ pessoa, baseUrl }: AniversarianteProps) {
  const estilos = porTema[useEsquemaDeCor()];
  // This `hoje` says whether the birthday is today; it isn't the date that goes by the same name
  // in the section above.
  const { nome, foto, primeiroNome, quando, dia, hoje } = pessoa;
  // Read out as one element. The label has the full name, as the visible text is only the first
  // one and may be cut.
  return (
    <View
      accessible
      role="img"
      aria-label={`${nome}, ${hoje ? 'faz aniversário hoje' : `dia ${dia}`}`}
      style={estilos.pessoa}
    >
      <View style={[estilos.anel, hoje && estilos.anelDeHoje]}>
        <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={56} />
      </View>
      <Text numberOfLines={1} style={estilos.nome}>
        {primeiroNome}
      </Text>
      <Text style={[estilos.quando, hoje && estilos.eHoje]}>{hoje ? 'hoje 🎉' : quando}</Text>
    </View>
  );
}

/**
 * The ring is there for everybody and merely transparent on other days, so today's face keeps the
 * same size and place. Its radius is half of the whole: a face of 56, twice 3 of padding and twice
 * 2 of border make 66, hence 33.
 */
const porTema = porEsquema(({ cores, esquema }) => {
  const { textoSecundario, botaoTextoRotulo } = textos[esquema];
  return StyleSheet.create({
    ninguem: textoSecundario,
    pessoa: { alignItems: 'center', minWidth: 72, maxWidth: 110 },
    anel: { padding: 3, borderWidth: 2, borderColor: 'transparent', borderRadius: 33 },
    anelDeHoje: { borderColor: cores.primaria },
    nome: {
      marginTop: 4,
      maxWidth: '100%',
      fontFamily: theme.fonts.medium,
      fontSize: 13,
      lineHeight: 18,
      color: cores.texto,
    },
    quando: {
      fontFamily: theme.fonts.regular,
      fontSize: 12,
      lineHeight: 17,
      color: cores.textoSecundario,
    },
    eHoje: { fontFamily: theme.fonts.semibold, color: botaoTextoRotulo.color },
  });
});
