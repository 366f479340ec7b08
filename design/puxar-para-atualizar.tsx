import { useState } from 'react';
import { RefreshControl } from 'react-native';
import { useCores } from '@/design/theme';

/** The `refreshControl` of a `Screen`; none without something to do. A failure only ends its spinner. */
export function usePuxarParaAtualizar(atualizar: (() => Promise<unknown>) | undefined) {
  const { primaria, superficie } = useCores();
  const [atualizando, setAtualizando] = useState(false);
  if (!atualizar) return undefined;
  const puxar = async () => {
    setAtualizando(true);
    await atualizar().catch(() => {});
    setAtualizando(false);
  };
  return (
    <RefreshControl
      refreshing={atualizando}
      onRefresh={puxar}
      colors={[primaria]}
      progressBackgroundColor={superficie}
    />
  );
}
