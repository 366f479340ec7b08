export { OAuthNativeCallback as default } from '@/session/app-root/redirects';
