export { LegacyCommunityRedirect as default } from '@/session/shell/LegacyCommunityRedirect';
