export { KitListRoute as default } from '@/session/app-root/KitRoute';
