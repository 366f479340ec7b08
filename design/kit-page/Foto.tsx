/*
 * Tries out photo sending from the kit page, from the gallery or the camera. A press calls
 * `enviar`, which hands the client to `escolherEEnviarImagem` and stores either the resulting
 * path, shown as a picture and as text, or the error's message. Without a client the buttons are
 * disabled and the text asks the person to sign in.
 */
import { useState } from 'react';
import type { ApiClient } from '@/core/api/client';
import { API_BASE_URL } from '@/core/settings';
import { RostoDaCrianca } from '@/design/cards/RostoDaCrianca';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { Peca } from '@/design/kit-page/Amostra';
import { escolherEEnviarImagem } from '@/design/photo';
import { Copy } from '@/design/screen';

/** Only members may send photos. */
export type ApiDoMembro = Pick<ApiClient, 'post'> | null;

/**
 * Null for `api` means nobody who may send is signed in.
 */
export function Foto({ api }: { api: ApiDoMembro }) {
  // Null until a first photo has been sent.
  const [caminho, setCaminho] = useState<string | null>(null);
  const [aviso, setAviso] = useState('');

  // Clears the old message first, so an earlier failure does not stay beside a new attempt. A
  // result of null or undefined keeps the photo shown before; the updater form reads the path as
  // it is when the promise settles, not as it was at the press.
  const enviar = (origem: 'camera' | 'galeria') => {
    if (!api) return;
    setAviso('');
    escolherEEnviarImagem(api, origem).then(
      (enviado) => setCaminho((antes) => enviado ?? antes),
      (erro: Error) => setAviso(erro.message),
    );
  };
  return (
    <Peca
      nome="Foto"
      quando="Para enviar uma foto. Num formulário, useEnvioDeImagem: ela fica com o formulário que a pediu."
    >
      <RostoDaCrianca nome="Foto" foto={caminho} indice={0} baseUrl={API_BASE_URL} />
      <Copy>{api ? (caminho ?? 'Nenhuma foto enviada.') : 'Entre no app para enviar fotos.'}</Copy>
      <TextoDeErro texto={aviso} />
      <BotaoLargo disabled={!api} onPress={() => enviar('galeria')}>
        Escolher da galeria
      </BotaoLargo>
      <BotaoLargo secundaria disabled={!api} onPress={() => enviar('camera')}>
        Tirar uma foto
      </BotaoLargo>
    </Peca>
  );
}
