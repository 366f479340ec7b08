/*
 * Turns a failed reading of a service into the message that fits its HTTP status, with a retry
 * only where neither 404 nor 403 explains the failure.
 */
import { ApiError } from '@/core/api/errors';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Vazio } from '@/design/kit/Vazio';

/** Why there is no service to show, or to change. */
export function SemCulto({ erro, aoTentar }: { erro: Error; aoTentar: () => void }) {
  // Errors that are not an `ApiError` carry no status here; 0 sends them to the retry.
  const status = erro instanceof ApiError ? erro.status : 0;
  if (status === 404) {
    return (
      <Vazio titulo="Esta escala não existe mais">
        A liderança pode ter apagado. Volte para a escala do ministério.
      </Vazio>
    );
  }
  if (status === 403) return <Vazio titulo="Só a equipe deste ministério vê o culto" />;
  return (
    <ErroDeLeitura
      texto="Não foi possível carregar o culto. Verifique a conexão."
      aoTentar={aoTentar}
    />
  );
}
