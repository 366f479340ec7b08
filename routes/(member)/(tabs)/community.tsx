export { LegacyCommunityRedirect as default } from '@/frame/LegacyCommunityRedirect';
