/*
 * Decides what a member sees on the availability page: a loading text, a failed reading with a
 * retry, a word to those who serve nowhere, or the calendar with the marked days. The ministries
 * are asked for only when allowed is true, and the answer is then narrowed down with the profile,
 * so the rights alone don't open the page. The order of the tests matters: an empty list means
 * "serves nowhere" only after loading and failure have been ruled out.
 */
import { type ReactNode, useContext } from 'react';
import { View } from 'react-native';
import { ministryListOptions } from '@/core/data/ministries';
import { ROTA_DO_PERFIL, ROTA_DOS_MINISTERIOS } from '@/core/rotas';
import { mensagemDoErro } from '@/design/feedback/acao';
import { Carregando } from '@/design/feedback/Carregando';
import { HandHeart } from '@/design/icons';
import { LinkDeVoltar } from '@/design/kit/LinkDeVoltar';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { Screen, Title } from '@/design/screen';
import { useCores } from '@/design/theme';
import { canAccessAvailability } from '@/features/ministry-shell/access';
import { filterAllowedServiceMinistriesForAvailability } from '@/features/schedules/disponibilidade/indisponibilidade';
import { MinhaDisponibilidade } from '@/features/schedules/disponibilidade/MinhaDisponibilidade';
import { FalhaDaLeitura } from '@/features/schedules/FalhaDaLeitura';
import { MemberResourcesContext, useMemberQuery } from '@/session/member-resources';
import { useSession } from '@/session/session-provider';

type AvailabilityScreenProps = {
  /** Where the page was opened from. */
  from: 'perfil' | 'ministries';
  /** The member serves somewhere, as far as the rights alone tell. */
  allowed: boolean;
};

/** The member's own page of the days on which he or she can't serve. */
export function AvailabilityScreen({ from, allowed }: AvailabilityScreenProps) {
  const { session } = useSession();
  const resources = useContext(MemberResourcesContext);
  const lista = useMemberQuery(allowed ? ministryListOptions : undefined);
  const { textoSecundario } = useCores();
  // Null for every session that isn't approved; the filter and the access check below both have to
  // take that.
  const profile = session.kind === 'approved' ? session.profile : null;

  // Called as a plain function, not rendered as a component. A component defined in here would be
  // a new type at each render, and what it holds, such as the chosen month, would be lost each
  // time.
  const pagina = (conteudo: ReactNode, comCabecalho = true) => (
    <Screen>
      <LinkDeVoltar
        rotulo={from === 'perfil' ? 'Perfil' : 'Ministérios'}
        destino={from === 'perfil' ? ROTA_DO_PERFIL : ROTA_DOS_MINISTERIOS}
        testID="availability-back"
      />
      {comCabecalho ? (
        <View style={{ gap: 4 }}>
          <Rotulo>Para quem serve</Rotulo>
          <Title>Minha disponibilidade</Title>
        </View>
      ) : null}
      {conteudo}
    </Screen>
  );

  // Tests the data before the error: when a later reading fails but an earlier list is still
  // there, the page stays up with that list.
  if (resources && lista && !lista.data) {
    if (!lista.error) {
      return pagina(
        <Carregando texto="Carregando ministérios..." rotulo="Carregando disponibilidade" />,
      );
    }
    return pagina(
      <FalhaDaLeitura
        texto={mensagemDoErro(
          lista.error,
          'Não foi possível carregar seus ministérios de serviço.',
        )}
        aoTentar={() => lista.refetch()}
      />,
    );
  }

  // Without a query there is no list, so the filter gets an empty one and the member ends at the
  // notice below.
  const ministerios = filterAllowedServiceMinistriesForAvailability(lista?.data ?? [], profile);
  if (!resources || ministerios.length === 0 || !canAccessAvailability(profile, lista?.data)) {
    return pagina(
      <Vazio
        icone={<HandHeart size={26} color={textoSecundario} />}
        titulo="A disponibilidade é de quem serve"
      >
        Ela vale para os ministérios de serviço, como Obreiros e Kids. Quer servir? Fale com a
        liderança de um ministério.
      </Vazio>,
      false,
    );
  }
  return pagina(<MinhaDisponibilidade resources={resources} ministerios={ministerios} />);
}
