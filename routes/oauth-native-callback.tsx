export { OAuthNativeCallback as default } from '@/session/root/redirects';
