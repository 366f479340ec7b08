import { SinoDeNovidades } from '@/features/home/SinoDeNovidades';
import { MemberLayout } from '@/session/shell/MemberLayout';

export default function Layout() {
  return <MemberLayout sino={<SinoDeNovidades sobreFaixa />} />;
}
