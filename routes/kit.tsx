export { KitRoute as default } from '@/session/root/KitRoute';
