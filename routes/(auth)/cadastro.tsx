export { Signup as default } from '@/session/auth/Signup';
