/*
 * Puts a small round badge on the lower right of a person's face, with an icon and a colour that
 * both follow from the answer. The whole drawing is hidden from screen readers, so a row that uses
 * it has to put the answer in its own label.
 */
import type { LucideIcon } from 'lucide-react-native';
import { StyleSheet, View } from 'react-native';
import { Clock, RefreshCw, ThumbsUp } from '@/design/icons';
import { Rosto } from '@/design/kit/Rosto';
import { useCores } from '@/design/theme';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';
import { ESTADO_NA_EQUIPE } from '@/features/services/culto/equipe';

/**
 * Typed as a full Record, so a new state does not compile until it has an icon here.
 */
export const ICONE_DA_SITUACAO: Readonly<Record<EstadoNaEscala, LucideIcon>> = {
  confirmada: ThumbsUp,
  aguardando: Clock,
  substituto: RefreshCw,
};

type AvatarDaEquipeProps = {
  nome: string;
  foto?: string;
  estado: EstadoNaEscala;
  baseUrl: string;
  tamanho?: number;
};

/** A person on a schedule and how he or she answered. The row beside it says both in words. */
export function AvatarDaEquipe({ estado, tamanho = 42, ...rosto }: AvatarDaEquipeProps) {
  const cores = useCores();
  const Icone = ICONE_DA_SITUACAO[estado];
  const selo = {
    backgroundColor: cores[ESTADO_NA_EQUIPE[estado].cor],
    borderColor: cores.superficie,
  };
  return (
    <View aria-hidden style={{ flexShrink: 0, width: tamanho, height: tamanho }}>
      <Rosto {...rosto} tamanho={tamanho} />
      <View style={[estilos.selo, selo]}>
        <Icone size={10} strokeWidth={2.6} color={cores.superficie} />
      </View>
    </View>
  );
}

/**
 * The negative offsets push the badge past the avatar's box; a parent that clips its content would
 * cut it.
 */
const estilos = StyleSheet.create({
  selo: {
    position: 'absolute',
    right: -4,
    bottom: -3,
    width: 20,
    height: 20,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 10,
    borderWidth: 2,
  },
});
