export { MinistriesTabRoute as default } from '@/frame/MinistriesTabRoute';
