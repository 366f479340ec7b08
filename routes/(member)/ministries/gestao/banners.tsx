/*
 * Shows a group's banners by handing their screen to the common management route.
 */
import { BannersDaGestao } from '@/features/community/grupo/banners/BannersDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function BannersRoute() {
  return <RotaDaGestao Tela={BannersDaGestao} />;
}
