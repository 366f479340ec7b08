import { Minus, Plus } from '@/design/icons';
import { BotaoRedondo } from '@/design/kit/BotaoRedondo';
import { useCores } from '@/design/theme';
import { BPM_MAXIMO, BPM_MINIMO } from '@/features/music-tools/metronomo/andamento';

type BotaoDeBpmProps = {
  sentido: 1 | -1;
  /** Missing while another one is being typed: then no limit is known. */
  bpm?: number;
  aoSomar: (quanto: number) => void;
  tamanho?: number;
  aparencia?: 'contorno' | 'suave';
};

/** One beat a minute more or less; held down, ten. */
export function BotaoDeBpm({ sentido, bpm, aoSomar, tamanho, aparencia }: BotaoDeBpmProps) {
  const { texto } = useCores();
  const Icone = sentido > 0 ? Plus : Minus;
  const nome = sentido > 0 ? 'Mais' : 'Menos';
  return (
    <BotaoRedondo
      rotulo={`${nome} 1 BPM (segure para ${nome.toLowerCase()} 10)`}
      disabled={bpm === (sentido > 0 ? BPM_MAXIMO : BPM_MINIMO)}
      tamanho={tamanho}
      aparencia={aparencia}
      onPress={() => aoSomar(sentido)}
      onLongPress={() => aoSomar(10 * sentido)}
    >
      <Icone size={20} color={texto} />
    </BotaoRedondo>
  );
}
