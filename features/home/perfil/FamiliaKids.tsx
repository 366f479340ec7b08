import { useContext, useLayoutEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import type { FilhoDaFamilia } from '@/core/data/familia';
import { mensagemDoErro } from '@/design/feedback/acao';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { useDepoisDeFechar } from '@/design/kit/depois-de-fechar';
import { Folha } from '@/design/kit/Folha';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import { BlocoDoFilho } from '@/features/home/perfil/BlocoDoFilho';
import { FichaDaFamilia } from '@/features/home/perfil/FichaDaFamilia';
import {
  atualizarFamilia,
  cadastrarFilho,
  editarFilho,
  type NovaCrianca,
  novaCrianca,
} from '@/features/home/perfil/familia';
import type { FichaFilho } from '@/features/home/perfil/ficha-do-filho';
import { mudarFotoDoFilho, type NovaFoto } from '@/features/home/perfil/foto-do-filho';
import type { OrigemDaFoto } from '@/platform/image-picker';
import { MemberResourcesContext, useNativeFamilia } from '@/session/member-resources';
import type { MemberResources } from '@/session/member-watcher';

/** What became of the last action, told where it was begun: a family's card is longer than a screen. */
type Retorno = { texto: string; falhou: boolean; filhoId: string | undefined };

type Ficha = {
  /** Absent for a new child. */
  filho?: FilhoDaFamilia;
  nova: NovaCrianca;
  aberta: boolean;
  vez: number;
};

/** The member's children, as the Kids ministry keeps them. */
export function FamiliaKids() {
  const resources = useContext(MemberResourcesContext);
  const leitura = useNativeFamilia();
  const textos = useTextos();
  const [ficha, setFicha] = useState<Ficha>();
  const [fotoDe, setFotoDe] = useState<{ filho: FilhoDaFamilia; aberta: boolean }>();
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

  const abrirFicha = (filho?: FilhoDaFamilia) =>
    setFicha((antes) => ({
      filho,
      nova: novaCrianca(),
      aberta: true,
      vez: (antes?.vez ?? 0) + 1,
    }));
  const fecharFicha = () => setFicha((antes) => antes && { ...antes, aberta: false });

  const salvarFicha = async (valores: FichaFilho, filho: FilhoDaFamilia | undefined) => {
    if (!resources || !ficha) return;
    const vale = () => atuais.current === resources;
    setRetorno(undefined);
    const gravacao = filho
      ? editarFilho(resources.api, valores, filho).then(() => 'Dados atualizados.')
      : cadastrarFilho(resources, valores, familia?.filhos ?? [], ficha.nova).then((comoEscrito) =>
          comoEscrito ? 'Criança cadastrada.' : CADASTRADA_COMO_ANTES,
        );
    // After a failure too: an edit may be refused because the record has changed.
    await gravacao.catch(() => {});
    atualizarFamilia(resources.cache, resources.scope, vale);
    const texto = await gravacao;
    if (!vale()) return;
    fecharFicha();
    setRetorno({ texto, falhou: false, filhoId: filho?.id });
  };

  const trocarFoto = async (filho: FilhoDaFamilia, nova: NovaFoto) => {
    if (!resources || fotoEmAndamento.current) return;
    const vale = () => atuais.current === resources;
    fotoEmAndamento.current = true;
    setRetorno(undefined);
    setTrocando(filho.id);
    const novo = await mudarFotoDoFilho(resources.api, filho, nova, vale);
    if (novo && vale()) {
      setRetorno({ ...novo, filhoId: filho.id });
      await atualizarFamilia(resources.cache, resources.scope, vale);
    }
    fotoEmAndamento.current = false;
    setTrocando('');
  };

  const fecharFoto = () => setFotoDe((antes) => antes && { ...antes, aberta: false });
  const escolherDepois = (origem: OrigemDaFoto) => () => {
    if (fotoDe) depois.marcar(() => trocarFoto(fotoDe.filho, origem));
    fecharFoto();
  };

  const retornoDe = (filhoId?: string) =>
    retorno && retorno.filhoId === filhoId ? <TextoDoRetorno {...retorno} /> : null;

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
        ) : familia ? (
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
                aoTrocarFoto={() => setFotoDe({ filho, aberta: true })}
                aoRemoverFoto={() => trocarFoto(filho, 'remover')}
              >
                {retornoDe(filho.id)}
              </BlocoDoFilho>
            ))}
          </>
        ) : (
          <Text style={textos.textoSecundario}>Carregando família…</Text>
        )}
      </Cartao>

      {ficha && familia && (
        <FichaDaFamilia
          key={ficha.vez}
          aberta={ficha.aberta}
          familia={familia}
          filho={familia.filhos.find(({ id }) => id === ficha.filho?.id) ?? ficha.filho}
          aoFechar={fecharFicha}
          aoSalvar={salvarFicha}
        />
      )}
      <Folha
        aberta={fotoDe?.aberta === true}
        aoMudar={fecharFoto}
        aoTerminarDeFechar={depois.seguir}
        titulo={fotoDe?.filho.foto ? 'Trocar foto' : 'Enviar foto'}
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

function TextoDoRetorno({ texto, falhou }: Retorno) {
  const { textoSecundario } = useTextos();
  if (falhou) return <TextoDeErro texto={texto} />;
  return (
    <View accessible role="status" aria-live="polite">
      <Text style={textoSecundario}>{texto}</Text>
    </View>
  );
}

const CADASTRADA_COMO_ANTES =
  'A criança já estava cadastrada, como no primeiro envio. Peça à equipe Kids para corrigir a ficha.';
