import type { MemberScope } from '@/core/data/member-keys';

/** Whoever a test's data belong to. */
export const scope: MemberScope = {
  baseUrl: 'https://igreja.example',
  sessionId: 's',
  userId: 'u',
  access: 'member',
};
