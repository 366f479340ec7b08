/*
 * Shows the simple card, the entrance of blocks and the placeholder of a tab that is still
 * loading. It keeps no state, and its buttons do nothing when pressed. The three blocks get the
 * orders 0, 1 and 2, while their text counts from 1.
 */
import { Peca } from '@/design/kit-page/Amostra';
import { NOME_LONGO, TEXTO_LONGO } from '@/design/kit-page/textos';
import { FadeIn, TabSkeleton } from '@/design/motion';
import { Button, Card, Copy, Title } from '@/design/screen';

/**
 * One shared handler for the sample buttons, which are there for their looks.
 */
const nada = () => {};

/** What the screens themselves are made of. */
export function Tela() {
  // The last button has `ocupado` set for good, so the busy look stays in view and does not depend
  // on a request.
  return (
    <>
      <Peca
        nome="Card"
        quando="Para uma página simples, de título, texto e botões. Com linhas ou cabeçalho, Cartao."
      >
        <Card>
          <Title>{NOME_LONGO}</Title>
          <Copy>{TEXTO_LONGO}</Copy>
          <Button label="Continuar" onPress={nada} />
          <Button label="Agora não" secondary onPress={nada} />
          <Button label="Salvando…" ocupado onPress={nada} />
        </Card>
      </Peca>
      <Peca nome="FadeIn" quando="Em volta de cada bloco que entra numa página que já está de pé.">
        {[0, 1, 2].map((order) => (
          <FadeIn key={order} order={order}>
            <Card>
              <Copy>Bloco {order + 1}</Copy>
            </Card>
          </FadeIn>
        ))}
      </Peca>
      <Peca
        nome="TabSkeleton"
        quando="Enquanto uma aba lê pela primeira vez. Em todo o resto, Carregando."
      >
        <TabSkeleton label="Carregando a agenda" />
      </Peca>
    </>
  );
}
