import { createContext, type ReactNode } from 'react';

/** What the member area's frame shows of the features above it. */
export type FramePieces = { sino: ReactNode };

export const FramePiecesContext = createContext<FramePieces>({ sino: null });
