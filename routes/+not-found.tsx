export { UnknownAddress as default } from '@/session/app-root/redirects';
