/*
 * Shows the question of when somebody is away, as a switch between a stretch of days and a fixed
 * weekday, with only the inputs of the kind in force below it. It keeps no state: the draft comes
 * in by props, and each change goes out as a whole new draft through `aoMudar`. Changes of the
 * start and the end pass through `mudarInicio` and `mudarFim`, which keep the draft's rules, while
 * the kind and the weekday are replaced directly.
 */
import { StyleSheet, View } from 'react-native';
import { DIAS3, diaDaSemanaPorExtenso } from '@/core/domain/datas';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import type { Conferido } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { AlternarVista } from '@/design/kit/AlternarVista';
import {
  mudarFim,
  mudarInicio,
  type RascunhoDaIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/rascunho';

type CampoDeQuandoProps = Conferido & {
  rascunho: RascunhoDaIndisponibilidade;
  /**
   * The earliest start that can be picked, and the earliest end as long as there is no start.
   */
  hoje: string;
  /** Gets the kind, the days and the weekday, as they are to be. */
  aoMudar: (novo: RascunhoDaIndisponibilidade) => void;
};

/**
 * Spoken for an empty date. The end uses it only until a start exists, since from then on an empty
 * end reads as the same day.
 */
const SEM_DATA = 'Nenhuma data escolhida';

/**
 * `as const` keeps each `valor` a literal, so that the switch hands back a kind the draft accepts
 * and not just a string.
 */
const TIPOS = [
  { valor: 'periodo', rotulo: 'Alguns dias' },
  { valor: 'fixa', rotulo: 'Toda semana' },
] as const;

/** Some days, or one weekday every week. */
export function CampoDeQuando({ rascunho, hoje, ref, erro, aoMudar }: CampoDeQuandoProps) {
  const { tipo, de, ate, dia } = rascunho;
  const ajudaDoPeriodo = de
    ? 'Se for um dia só, deixe o fim como está.'
    : 'Escolha o primeiro dia em que a pessoa fica indisponível.';
  // The error shows in one place only: under the whole field for a period, but under the weekday
  // options for a fixed one, so here it is left out with the help.
  const doPeriodo = tipo === 'periodo' ? { ajuda: ajudaDoPeriodo, erro } : undefined;
  // Switching the kind spreads the old draft, so the dates already chosen are still there when the
  // leader switches back.
  return (
    <CampoRotulado ref={ref} rotulo="Quando?" {...doPeriodo}>
      <AlternarVista
        rotulo="Tipo de indisponibilidade"
        opcoes={TIPOS}
        valor={tipo}
        aoMudar={(novo) => aoMudar({ ...rascunho, tipo: novo })}
      />
      {tipo === 'fixa' ? (
        <Opcoes
          rotuloOculto
          rotulo="Dia da semana"
          opcoes={DIAS3.map((rotulo, valor) => ({
            valor,
            rotulo,
            rotuloAcessivel: `Toda ${diaDaSemanaPorExtenso(valor)}`,
          }))}
          valor={dia}
          aoMudar={(novo) => aoMudar({ ...rascunho, dia: novo })}
          ajuda="Para compromisso fixo, como aula ou plantão."
          erro={erro}
        />
      ) : (
        <View style={estilos.dias}>
          <View style={estilos.dia}>
            <CampoDeDataOuHora
              rotulo="Início"
              modo="date"
              valor={de}
              minimo={hoje}
              comErro={erro !== undefined}
              vazioFalado={SEM_DATA}
              aoMudar={(novo) => aoMudar(mudarInicio(rascunho, novo))}
            />
          </View>
          <View style={estilos.dia}>
            <CampoDeDataOuHora
              rotulo="Fim"
              modo="date"
              valor={ate}
              vazio={de ? 'Mesmo dia' : 'Escolher'}
              vazioFalado={de ? undefined : SEM_DATA}
              minimo={de || hoje}
              desabilitado={!de}
              aoMudar={(novo) => aoMudar(mudarFim(rascunho, novo))}
            />
          </View>
        </View>
      )}
    </CampoRotulado>
  );
}

const estilos = StyleSheet.create({
  // One above the other where large letters need the room.
  dias: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  dia: { flexGrow: 1, flexBasis: 130 },
});
