export { Agenda as default } from '@/features/home/Agenda';
