export { Welcome as default } from '@/session/auth/Welcome';
