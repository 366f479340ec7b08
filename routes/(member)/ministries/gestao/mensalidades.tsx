export { SecaoSemTelaRoute as default } from '@/features/ministry-home/SecaoSemTelaRoute';
