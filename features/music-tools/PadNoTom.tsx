type PadNoTomProps = {
  tom: string;
  /** The pad then follows this service from song to song. */
  escalaId?: string;
};

/** Starts the pad in a song's key. Draws nothing until the app has a pad. */
export function PadNoTom(_: PadNoTomProps) {
  return null;
}
