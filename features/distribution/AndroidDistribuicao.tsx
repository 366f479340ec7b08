/*
 * Asks for a decision about updates at launch and whenever the app comes to the front, and covers
 * the app with a notice while that decision is anything but none. The decision's kind picks the
 * notice: one leads to the store, the other to the file's address. Where the handoff is switched
 * on, the current account is kept at hand so that a token can go along to the store.
 */
import { useEffect, useRef, useState } from 'react';
import { Modal } from 'react-native';
import { SESSION_HANDOFF } from '@/core/settings';
import { PlayStoreNotice, UpdateNotice } from '@/features/distribution/avisos';
import { GrantSync, handoffTokenOf } from '@/features/distribution/handoff/GrantSync';
import {
  appVariant,
  type DistribuicaoDecision,
  formatMegabytes,
  isSamePackage,
  playStoreUrls,
} from '@/features/distribution/regras';
import { criarVerificacao, ownPackage } from '@/features/distribution/verificacao';
import { onAppActivity } from '@/platform/app-activity';
import { buildExtra } from '@/platform/installation';
import { abrirEndereco, openStorePage } from '@/platform/open-url';
import { ownDialogOpened } from '@/platform/own-dialogs';
import type { ProviderAccount } from '@/session/provider/account';

/**
 * Tells members who have the app from a file when to fetch it anew, over every screen. The store's own
 * build draws and reads nothing of it.
 */
export const AndroidDistribuicao = () =>
  appVariant(buildExtra) === 'sideload' ? <SideloadDistribuicao /> : null;

type NaLoja = Extract<DistribuicaoDecision, { kind: 'play' }>;

/**
 * The way to the store must open with or without a token.
 */
async function abrirLoja(loja: NaLoja, conta: ProviderAccount | null) {
  // A token is fetched only if the store's app is a different package from this one.
  const comPassagem = SESSION_HANDOFF && !isSamePackage(loja.pacote, ownPackage);
  // A failure here costs only the token: it becomes undefined and the store page opens all the
  // same.
  const token = comPassagem ? await handoffTokenOf(conta).catch(() => undefined) : undefined;
  return openStorePage(playStoreUrls(loja, token));
}

function SideloadDistribuicao() {
  const [decisao, setDecisao] = useState<DistribuicaoDecision>({ kind: 'none' });
  // Made once in the state's initialiser, so verificar stays the same function and the effect
  // below doesn't start over at each drawing.
  const [{ verificar, porDeLado }] = useState(() => criarVerificacao(setDecisao));
  // A ref, because the account is needed only when the button is pressed and a change in it
  // needn't redraw anything.
  const conta = useRef<ProviderAccount>(null);

  useEffect(() => {
    verificar('launch');
    // The function returned here ends the listening when the component goes.
    return onAppActivity((atividade) => {
      if (atividade === 'active') verificar('foreground');
    });
  }, [verificar]);

  const aberto = decisao.kind !== 'none';
  // On Android a window of the app's own looks like another app in front.
  useEffect(() => (aberto ? ownDialogOpened() : undefined), [aberto]);

  // The two kinds of notice carry the same fact under different names. With no decision it is
  // false.
  const fixo = decisao.kind === 'play' ? decisao.obrigatorio : aberto && decisao.forced;
  // Undefined for a notice that must stay: the system's back button then does nothing, and the
  // notice gets no way to be dismissed.
  const dispensar = fixo ? undefined : () => void porDeLado(decisao);
  return (
    <>
      {SESSION_HANDOFF ? (
        <GrantSync
          onAccount={(atual) => {
            conta.current = atual;
          }}
        />
      ) : null}
      {aberto ? (
        <Modal
          visible
          animationType="fade"
          statusBarTranslucent
          navigationBarTranslucent
          onRequestClose={() => dispensar?.()}
        >
          {decisao.kind === 'play' ? (
            <PlayStoreNotice
              obrigatorio={decisao.obrigatorio}
              samePackage={isSamePackage(decisao.pacote, ownPackage)}
              onOpen={() => abrirLoja(decisao, conta.current)}
              onDismiss={dispensar}
            />
          ) : (
            <UpdateNotice
              forced={decisao.forced}
              versionName={decisao.versionName}
              size={formatMegabytes(decisao.tamanhoBytes)}
              onDownload={() => abrirEndereco(decisao.apkUrl)}
              onDismiss={dispensar}
            />
          )}
        </Modal>
      ) : null}
    </>
  );
}
