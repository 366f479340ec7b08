import { requireOptionalNativeModule } from 'expo';

export type GrantState = { owner: string | null; updatedAt: number };

/** The phone's part of handing a session over. An app without it is the normal case. */
export type OrvuAndroidHandoff = {
  /** What the store has handed to this installation. */
  getInstallReferrer(): Promise<string | null>;
  /** Asks the other installation for a token. */
  queryHandoffProvider(): Promise<unknown>;
  handoffGrantState(): Promise<GrantState | null>;
  setHandoffGrant(
    grant: string | null,
    origin: string | null,
    owner: string | null,
  ): Promise<unknown>;
};

export const loadHandoffModule = () =>
  requireOptionalNativeModule<OrvuAndroidHandoff>('OrvuAndroidHandoff');
