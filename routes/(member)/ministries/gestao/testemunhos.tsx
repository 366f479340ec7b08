/*
 * Gives TestemunhosDaGestao to RotaDaGestao, which receives the testimonies view as its Tela.
 */
import { TestemunhosDaGestao } from '@/features/community/grupo/mural/TestemunhosDaGestao';
import { RotaDaGestao } from '@/features/management/RotaDaGestao';

export default function TestemunhosRoute() {
  return <RotaDaGestao Tela={TestemunhosDaGestao} />;
}
