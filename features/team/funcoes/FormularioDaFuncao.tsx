import { useState } from 'react';
import { View } from 'react-native';
import type { EnviosDoFormulario } from '@/core/data/criar-conferindo';
import type { MemberScope } from '@/core/data/member-keys';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import { type Acao, escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { comVolta } from '@/design/feedback/com-volta';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { NoRodape } from '@/design/kit/NoRodape';
import type { FuncaoDoMinisterio, Onde } from '@/features/team/equipe/dados';
import { EscolherEmoji } from '@/features/team/funcoes/EscolherEmoji';
import {
  exclusaoDaFuncao,
  mudancaDaFuncao,
  novaFuncao,
  recriarFuncao,
} from '@/features/team/funcoes/mudar-funcoes';
import {
  erroDoNomeDaFuncao,
  LIMITE_DO_EMOJI,
  LIMITE_DO_NOME_DA_FUNCAO,
  perguntaParaApagarFuncao,
} from '@/features/team/funcoes/regras';

type FormularioDaFuncaoProps = {
  onde: Onde;
  scope: MemberScope;
  /** As it was when the form opened; missing for a new one. */
  funcao?: FuncaoDoMinisterio;
  envios: EnviosDoFormulario<FuncaoDoMinisterio>;
  funcoes: readonly FuncaoDoMinisterio[];
  acao: Acao;
  aoTerminar: () => void;
};

export function FormularioDaFuncao({
  onde,
  scope,
  funcao,
  envios,
  funcoes,
  acao,
  aoTerminar,
}: FormularioDaFuncaoProps) {
  const { aviso } = acao;
  const estilos = useEstilosDaGestao();
  const { valores, mudar, deTexto, conferir } = useCampos(
    { nome: funcao?.nome ?? '', emoji: funcao?.emoji ?? '' },
    acao.largar,
  );

  const salvar = async () => {
    // What this form has sent before may stand in the list by now, and is still wanted.
    const deOutras = funcoes.filter(
      ({ id }) => envios.procura === undefined || envios.vistos.has(id),
    );
    if (!conferir({ nome: erroDoNomeDaFuncao(valores.nome, deOutras, funcao?.id) })) return;
    const nome = valores.nome.trim();
    const dados = { nome, emoji: valores.emoji.trim() || undefined };
    const salvou = funcao
      ? await escrever(acao, mudancaDaFuncao(onde, funcao.id, funcao, dados), () =>
          comVolta(`${nome} salva.`, mudancaDaFuncao(onde, funcao.id, dados, funcao)),
        )
      : await escrever(acao, novaFuncao(onde, scope, dados, envios), (criada) =>
          comVolta(`${criada.nome} criada.`, exclusaoDaFuncao(onde, criada.id)),
        );
    if (salvou) aoTerminar();
  };

  return (
    <View style={estilos.folha}>
      {/* What went well closes the sheet, and is told on the page. */}
      <CaixaDeAviso acao={acao} aviso={aviso?.tipo === 'ok' ? null : aviso} />
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        placeholder="Guitarra, bateria, mesa de som…"
        maxLength={LIMITE_DO_NOME_DA_FUNCAO}
        autoCapitalize="sentences"
      />
      <EscolherEmoji valor={valores.emoji} aoMudar={(emoji) => mudar({ emoji })} />
      <CampoDeTexto
        rotulo="Outro emoji"
        {...deTexto('emoji')}
        placeholder="🎸"
        maxLength={LIMITE_DO_EMOJI}
        autoCapitalize="none"
      />
      {valores.emoji ? (
        <BotaoPequeno
          label="Sem emoji"
          onPress={() => mudar({ emoji: '' })}
          style={{ alignSelf: 'flex-start' }}
        />
      ) : null}
      {funcao ? <Apagar onde={onde} funcao={funcao} acao={acao} aoTerminar={aoTerminar} /> : null}
      <NoRodape>
        <BotaoLargo disabled={acao.ocupado} onPress={salvar}>
          {funcao ? 'Salvar' : 'Criar função'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}

type ApagarProps = Pick<FormularioDaFuncaoProps, 'onde' | 'acao' | 'aoTerminar'> & {
  funcao: FuncaoDoMinisterio;
};

function Apagar({ onde, funcao, acao, aoTerminar }: ApagarProps) {
  const [exclusao] = useState(() => exclusaoDaFuncao(onde, funcao.id));
  const apagar = async () => {
    const apagou = await escrever(acao, exclusao, (tinham) =>
      comVolta(`${funcao.nome} apagada.`, recriarFuncao(onde, funcao, tinham)),
    );
    if (apagou) aoTerminar();
  };
  return (
    <ApagarComPergunta
      rotulo="Apagar função"
      pergunta={perguntaParaApagarFuncao(funcao)}
      ocupado={acao.ocupado}
      aoApagar={apagar}
    />
  );
}
