export { redirectSystemPath } from '@/session/app-root/system-path';
