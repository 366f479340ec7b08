/*
 * Offers the three kinds of schedule as a group of radio buttons. The choice is held by the
 * caller: a tap reports the option, and the mark moves when the new tipo comes back.
 */
import { View } from 'react-native';
import { Cartao } from '@/design/kit/Cartao';
import { Escolha } from '@/design/kit/Escolha';
import type { FiltrosDasEscalas } from '@/features/schedules/equipe/filtros-das-escalas';
import { valorDoTipo } from '@/features/schedules/equipe/filtros-em-palavras';

/**
 * Drawn in this order. The option 'ministerio' has to stay at the end, because the row that counts
 * as the last is recognised by that value and not by its position.
 */
const TIPOS = ['todas', 'cultos', 'ministerio'] as const;

type EscolhasDoTipoProps = {
  tipo: FiltrosDasEscalas['tipo'];
  aoEscolher: (tipo: FiltrosDasEscalas['tipo']) => void;
  ministerio: string;
};

/** Whether schedules of the church's services, of the ministry alone, or both. */
export function EscolhasDoTipo({ tipo, aoEscolher, ministerio }: EscolhasDoTipoProps) {
  return (
    <Cartao>
      <View role="radiogroup" aria-label="Tipo">
        {TIPOS.map((opcao) => (
          <Escolha
            key={opcao}
            radio
            texto={valorDoTipo(opcao, ministerio)}
            marcada={opcao === tipo}
            onPress={() => aoEscolher(opcao)}
            ultima={opcao === 'ministerio'}
          />
        ))}
      </View>
    </Cartao>
  );
}
