import { View } from 'react-native';
import { ChipDeEscolha, GradeDeChips } from '@/design/kit/ChipDeEscolha';
import { GradeDeTons } from '@/features/repertoire/GradeDeTons';

type SeletorDeTomProps = {
  valor?: string;
  aoEscolher: (tom: string | undefined) => void;
  /** Offers no key at all; the chosen one pressed again means the same. */
  permitirNenhum?: boolean;
  rotuloNenhum?: string;
};

/** A song's key, in the spelling of the list. */
export function SeletorDeTom({
  valor,
  aoEscolher,
  permitirNenhum = false,
  rotuloNenhum = 'Sem tom',
}: SeletorDeTomProps) {
  return (
    <View style={{ gap: 14 }}>
      <GradeDeTons
        escolhido={(tom) => tom === valor}
        aoEscolher={(tom) => aoEscolher(permitirNenhum && tom === valor ? undefined : tom)}
      />
      {permitirNenhum && (
        <GradeDeChips>
          <ChipDeEscolha
            tipo="radio"
            rotulo={rotuloNenhum}
            marcado={!valor}
            aoTocar={() => aoEscolher(undefined)}
          />
        </GradeDeChips>
      )}
    </View>
  );
}
