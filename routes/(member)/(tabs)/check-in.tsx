export { CheckinTab as default } from '@/features/kids/CheckinTab';
