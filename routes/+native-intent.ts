export { redirectSystemPath } from '@/session/root/system-path';
