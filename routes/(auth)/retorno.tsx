export { ReturnEntry as default } from '@/session/root/redirects';
