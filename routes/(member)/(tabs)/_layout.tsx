export { MemberTabs as default } from '@/session/shell/MemberTabs';
