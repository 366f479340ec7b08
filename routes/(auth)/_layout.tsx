export { AuthLayout as default } from '@/session/app-root/AuthLayout';
