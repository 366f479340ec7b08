export { MinistrySlugRoute as default } from '@/frame/MinistrySlugRoute';
