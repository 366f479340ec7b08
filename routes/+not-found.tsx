export { UnknownAddress as default } from '@/session/root/redirects';
