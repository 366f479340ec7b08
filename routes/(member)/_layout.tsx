export { MemberLayout as default } from '@/frame/MemberLayout';
