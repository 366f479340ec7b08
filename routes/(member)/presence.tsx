export { PresenceCheckinScreen as default } from '@/features/team/presenca/PresenceCheckinScreen';
