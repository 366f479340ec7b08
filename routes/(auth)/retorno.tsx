export { ReturnEntry as default } from '@/session/app-root/redirects';
