export { KidsCheckinScreen as default } from '@/features/kids/checkin/KidsCheckinScreen';
