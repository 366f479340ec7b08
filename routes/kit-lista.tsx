export { KitListRoute as default } from '@/session/root/KitRoute';
