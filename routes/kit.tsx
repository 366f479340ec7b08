export { KitRoute as default } from '@/session/app-root/KitRoute';
