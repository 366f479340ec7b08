import { useContext, useLayoutEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import type { FilhoDaFamilia } from '@/core/data/familia';
import { mensagemDoErro } from '@/design/feedback/acao';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';
import { Folha } from '@/design/kit/Folha';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import { BlocoDoFilho } from '@/features/home/perfil/BlocoDoFilho';
import { FichaDaFamilia } from '@/features/home/perfil/FichaDaFamilia';
import { atualizarFamilia } from '@/features/home/perfil/familia';
import {
  type FimDaTroca,
  mudarFotoDoFilho,
  type NovaFoto,
} from '@/features/home/perfil/foto-do-filho';
import type { OrigemDaFoto } from '@/platform/image-picker';
import { MemberResourcesContext, useNativeFamilia } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';

/** What became of the last action, told where it was begun: a family's card is longer than a screen. */
type Retorno = FimDaTroca & { filhoId: string | undefined };

/** The member's children, as the Kids ministry keeps them. */
export function FamiliaKids() {
  const resources = useContext(MemberResourcesContext);
  const leitura = useNativeFamilia();
  const textos = useTextos();
  /** Without a child: for a new one. */
  const ficha = useAbertura<{ filho?: FilhoDaFamilia }>();
  const foto = useAbertura<FilhoDaFamilia>();
  const [trocando, setTrocando] = useState('');
  const [retorno, setRetorno] = useState<Retorno>();
  const depois = useDepoisDeFechar();
  const fotoEmAndamento = useRef(false);

  /** Null once the card has gone: what an action finds out after that is for nobody. */
  const atuais = useRef<MemberResources>(null);
  useLayoutEffect(() => {
    atuais.current = resources;
    return () => {
      atuais.current = null;
    };
  }, [resources]);

  const familia = leitura?.data;
  const baseUrl = resources?.api.baseUrl ?? '';

  const abrirFicha = (filho?: FilhoDaFamilia) => {
    setRetorno(undefined);
    ficha.abrir({ filho });
  };

  const vale = () => resources !== null && atuais.current === resources;
  const terminarFicha = (texto: string) => {
    ficha.fechar();
    setRetorno({ texto, falhou: false, filhoId: ficha.com?.filho?.id });
  };

  const trocarFoto = async (filho: FilhoDaFamilia, nova: NovaFoto) => {
    if (!resources || fotoEmAndamento.current) return;
    fotoEmAndamento.current = true;
    setRetorno(undefined);
    setTrocando(filho.id);
    const novo = await mudarFotoDoFilho(resources.api, filho, nova, vale);
    if (novo && vale()) {
      setRetorno({ ...novo, filhoId: filho.id });
      await atualizarFamilia(resources.cache, resources.scope);
    }
    fotoEmAndamento.current = false;
    setTrocando('');
  };

  const escolherDepois = (origem: OrigemDaFoto) => () => {
    const { com: filho } = foto;
    if (filho) depois.marcar(() => trocarFoto(filho, origem));
    foto.fechar();
  };

  const retornoDe = (filho?: FilhoDaFamilia) => {
    if (!retorno || retorno.filhoId !== filho?.id) return null;
    const chegou = filho && retorno.seChegou?.(filho);
    return chegou ? <TextoDoRetorno texto={chegou} /> : <TextoDoRetorno {...retorno} />;
  };

  return (
    <View style={{ gap: 8 }}>
      <Rotulo role="heading">Família</Rotulo>
      <Cartao style={{ gap: 14, padding: 16 }}>
        {leitura?.isError ? (
          <>
            <TextoDeErro
              texto={mensagemDoErro(leitura.error, 'Não foi possível carregar a família.')}
            />
            <BotaoLargo secundaria onPress={() => leitura.refetch()}>
              Tentar novamente
            </BotaoLargo>
          </>
        ) : null}
        {familia ? (
          <>
            <BotaoLargo onPress={() => abrirFicha()}>Adicionar criança</BotaoLargo>
            {retornoDe()}
            {familia.filhos.length === 0 && (
              <Text style={textos.textoSecundario}>Nenhuma criança vinculada à sua família.</Text>
            )}
            {familia.filhos.map((filho) => (
              <BlocoDoFilho
                key={filho.id}
                filho={filho}
                baseUrl={baseUrl}
                trocandoFoto={trocando ? (trocando === filho.id ? 'esta' : 'outra') : undefined}
                aoEditar={() => abrirFicha(filho)}
                aoTrocarFoto={() => foto.abrir(filho)}
                aoRemoverFoto={() => trocarFoto(filho, 'remover')}
              >
                {retornoDe(filho)}
              </BlocoDoFilho>
            ))}
          </>
        ) : leitura?.isError ? null : (
          <Text style={textos.textoSecundario}>Carregando família…</Text>
        )}
      </Cartao>

      {ficha.com && familia && resources && (
        <FichaDaFamilia
          key={ficha.numero}
          aberta={ficha.aberta}
          resources={resources}
          familia={familia}
          filho={ficha.com.filho}
          aoFechar={ficha.fechar}
          aoSalvar={terminarFicha}
        />
      )}
      <Folha
        aberta={foto.aberta}
        aoMudar={foto.fechar}
        aoTerminarDeFechar={depois.seguir}
        titulo={foto.com?.foto ? 'Trocar foto' : 'Enviar foto'}
        subtitulo="A foto aparece na ficha e no check-in Kids."
      >
        <View style={{ gap: 10 }}>
          <BotaoLargo secundaria onPress={escolherDepois('galeria')}>
            Escolher da galeria
          </BotaoLargo>
          <BotaoLargo secundaria onPress={escolherDepois('camera')}>
            Tirar uma foto
          </BotaoLargo>
        </View>
      </Folha>
    </View>
  );
}

function TextoDoRetorno({ texto, falhou }: { texto: string; falhou?: boolean }) {
  const { textoSecundario } = useTextos();
  if (falhou) return <TextoDeErro texto={texto} />;
  return (
    <View accessible role="status" aria-live="polite">
      <Text style={textoSecundario}>{texto}</Text>
    </View>
  );
}
