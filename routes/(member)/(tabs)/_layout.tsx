export { MemberTabs as default } from '@/frame/MemberTabs';
