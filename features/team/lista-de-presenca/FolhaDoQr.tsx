/*
 * Draws a sheet whose opening and closing belong to the caller, through the abertura it passes,
 * and puts in it the QR code read for one ministry. The reading is done by the inner component, so
 * its waiting and failure texts show inside the sheet while the title stays.
 */
import { CartaoDoQr } from '@/design/cards/CartaoDoQr';
import { Lida } from '@/design/feedback/Lida';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { qrDaPresencaOptions } from '@/features/team/lista-de-presenca/dados';
import { useLeitura } from '@/session/leitura';

type FolhaDoQrProps = { ministerioId: string; abertura: Abertura };

/** The code at the entrance, with which whoever serves opens the check-in. */
export const FolhaDoQr = ({ ministerioId, abertura }: FolhaDoQrProps) => (
  <Folha
    aberta={abertura.aberta}
    aoMudar={abertura.fechar}
    titulo="QR da entrada"
    subtitulo="Um só para todos os ministérios e todos os cultos: o app descobre o culto pelo horário."
  >
    <Codigo ministerioId={ministerioId} />
  </Folha>
);

function Codigo({ ministerioId }: { ministerioId: string }) {
  // These options never go stale and don't retry: a code once read is reused while it is cached,
  // and a refusal shows at once.
  const leitura = useLeitura(({ api, scope }) => qrDaPresencaOptions(api, scope, ministerioId));
  return (
    <Lida leitura={leitura} carregando="Gerando o QR…" falha="Não foi possível gerar o QR agora.">
      {(qr) => (
        <CartaoDoQr
          {...qr}
          ajuda="Mostre esta tela para quem chega escanear com a câmera do celular, ou imprima o QR pelo painel e deixe na entrada de quem serve."
        />
      )}
    </Lida>
  );
}
