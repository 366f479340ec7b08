import { Defs, Ellipse, RadialGradient, Stop } from 'react-native-svg';

type BrilhoProps = {
  /** Unique on the whole page: the browser looks gradients up by it. */
  id: string;
  cor: string;
  opacidade: number;
  /** Centre and radii, in percent of the drawing's width and height. */
  centro: readonly [number, number];
  raios: readonly [number, number];
};

/** A glow that fades to nothing at its rim. */
export function Brilho({ id, cor, opacidade, centro, raios }: BrilhoProps) {
  return (
    <>
      <Defs>
        <RadialGradient id={id} cx="50%" cy="50%" r="50%">
          <Stop offset="0" stopColor={cor} stopOpacity={opacidade} />
          <Stop offset="1" stopColor={cor} stopOpacity={0} />
        </RadialGradient>
      </Defs>
      <Ellipse
        cx={`${centro[0]}%`}
        cy={`${centro[1]}%`}
        rx={`${raios[0]}%`}
        ry={`${raios[1]}%`}
        fill={`url(#${id})`}
      />
    </>
  );
}
