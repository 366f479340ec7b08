export { MinistriesTabRoute as default } from '@/features/ministry-shell/MinistriesTabRoute';
