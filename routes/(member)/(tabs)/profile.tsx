export { Profile as default } from '@/features/home/perfil/Profile';
