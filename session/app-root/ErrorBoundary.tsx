import type { ErrorBoundaryProps } from 'expo-router';
import { useEffect } from 'react';
import { reportClientError, safeErrorName } from '@/core/api/client-error-reports';
import { Button, Copy, Screen, Title } from '@/design/screen';

export function ErrorBoundary({ error, retry }: ErrorBoundaryProps) {
  useEffect(() => {
    reportClientError({
      category: 'render_error',
      code: 'ROOT-RENDER-ERROR',
      stage: 'root_layout',
      errorName: safeErrorName(error),
    });
  }, [error]);
  return (
    <Screen topInset>
      <Title>Não foi possível abrir o app</Title>
      <Copy>
        Verifique a conexão e tente novamente. Se o problema continuar, entre em contato com a
        equipe responsável.
      </Copy>
      <Button label="Tentar novamente" onPress={retry} />
    </Screen>
  );
}
