import { type Ref, useContext, useRef } from 'react';
import { type TextInput, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { semAcento } from '@/core/domain/sem-acento';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { juntarRefs } from '@/design/juntar-refs';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import {
  erroDaClassificacao,
  MAXIMO_DA_CLASSIFICACAO,
} from '@/features/repertoire/gestao/classificacoes';
import {
  criarClassificacao,
  novaTroca,
  procurarClassificacao,
  trocarEmTudo,
} from '@/features/repertoire/gestao/mudar-classificacoes';
import { MemberResourcesContext } from '@/session/member-resources';

type FormularioDaClassificacaoProps = {
  ministerioId: string;
  /** The classification to change; missing for a new one. */
  nome?: string;
  /** How many songs carry it. */
  uso: number;
  classificacoes: readonly string[];
  acao: Acao;
  aoTerminar: () => void;
  /** For the sheet, which puts the cursor there. */
  campo: Ref<TextInput>;
};

const emMusicas = (n: number) => contagem(n, 'música', 'músicas');

export function FormularioDaClassificacao({
  ministerioId,
  nome,
  uso,
  classificacoes,
  acao,
  aoTerminar,
  campo,
}: FormularioDaClassificacaoProps) {
  const resources = useContext(MemberResourcesContext);
  const estilos = useEstilosDaGestao();
  const { valores, deTexto, lugar, conferir } = useCampos({ nome: nome ?? '' }, acao.largar);
  const troca = useRef(novaTroca());

  const salvar = async () => {
    const { tentados } = troca.current;
    // A name that this form has sent before may stand in the list by now, and is still wanted.
    const deOutras = classificacoes.filter(
      (outra) => !tentados.some((tentado) => semAcento(tentado) === semAcento(outra)),
    );
    const certo = conferir({ nome: erroDaClassificacao(valores.nome, deOutras, nome) });
    const novo = valores.nome.trim();
    if (!certo || !resources || (novo === nome && tentados.length === 0)) return;
    if (nome === undefined) {
      const texto = `${novo} criada.`;
      const deQue = [resources, ministerioId, novo, troca.current] as const;
      const criou = await acao.executar(
        async () => ({ texto, desfazer: await criarClassificacao(...deQue) }),
        async () => {
          const desfazer = await procurarClassificacao(...deQue);
          return desfazer ? { texto, desfazer } : false;
        },
      );
      if (criou) aoTerminar();
      return;
    }
    const salvou = await acao.executar(async () => {
      const desfazer = await trocarEmTudo(resources, ministerioId, { nome, novo }, troca.current);
      const mudadas = troca.current.musicas.size;
      const onde = mudadas > 0 ? `, em ${emMusicas(mudadas)}` : '';
      return { texto: `${nome} agora é ${novo}${onde}.`, desfazer };
    });
    if (salvou) aoTerminar();
  };

  const apagar = async (apagada: string) => {
    if (!resources) return;
    const apagou = await acao.executar(async () => {
      const fim = { nome: apagada, novo: null };
      const desfazer = await trocarEmTudo(resources, ministerioId, fim, troca.current);
      const mudadas = troca.current.musicas.size;
      const deOnde = mudadas > 0 ? ` e tirada de ${emMusicas(mudadas)}` : '';
      return { texto: `${apagada} apagada${deOnde}.`, desfazer };
    });
    if (apagou) aoTerminar();
  };

  return (
    <View style={estilos.folha}>
      <CaixaDeAviso acao={acao} />
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        ref={juntarRefs(lugar('nome'), campo)}
        placeholder="Adoração"
        maxLength={MAXIMO_DA_CLASSIFICACAO}
        autoCapitalize="sentences"
      />
      <BotaoLargo disabled={acao.ocupado} onPress={salvar}>
        {nome === undefined ? 'Criar classificação' : 'Salvar'}
      </BotaoLargo>
      {/* Many songs may have to be written, one after another. */}
      {acao.ocupado && <Carregando texto="Salvando…" />}
      {nome !== undefined && (
        <ApagarComPergunta
          rotulo="Apagar classificação"
          pergunta={`Apagar ${nome}?${uso > 0 ? ` Ela sai de ${emMusicas(uso)}.` : ''}`}
          ocupado={acao.ocupado}
          aoApagar={() => apagar(nome)}
        />
      )}
    </View>
  );
}
