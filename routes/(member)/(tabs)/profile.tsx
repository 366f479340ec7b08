export { Profile as default } from '@/features/home/Profile';
