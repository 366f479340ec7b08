import { Peca } from '@/design/kit-page/Amostra';
import { NOME_LONGO, TEXTO_LONGO } from '@/design/kit-page/textos';
import { FadeIn, TabSkeleton } from '@/design/motion';
import { Button, Card, Copy, Title } from '@/design/screen';

const nada = () => {};

/** What the screens themselves are made of. */
export function Tela() {
  return (
    <>
      <Peca nome="Card">
        <Card>
          <Title>{NOME_LONGO}</Title>
          <Copy>{TEXTO_LONGO}</Copy>
          <Button label="Continuar" onPress={nada} />
          <Button label="Agora não" secondary onPress={nada} />
          <Button label="Salvando…" ocupado onPress={nada} />
        </Card>
      </Peca>
      <Peca nome="FadeIn">
        {[0, 1, 2].map((order) => (
          <FadeIn key={order} order={order}>
            <Card>
              <Copy>Bloco {order + 1}</Copy>
            </Card>
          </FadeIn>
        ))}
      </Peca>
      <Peca nome="TabSkeleton">
        <TabSkeleton label="Carregando a agenda" />
      </Peca>
    </>
  );
}
