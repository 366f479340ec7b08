export { AuthLayout as default } from '@/session/root/AuthLayout';
