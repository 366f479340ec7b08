export { Agenda as default } from '@/features/home/agenda/Agenda';
