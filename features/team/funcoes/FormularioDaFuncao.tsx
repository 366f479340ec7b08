/*
 * Creates a role, or edits and deletes an existing one when `funcao` is given. The emoji picker
 * and the free text field write to the same `emoji` value, so each shows what the other has set.
 * Saving checks the name first and then hands trimmed fields to `aoSalvar`; the writes themselves
 * belong to the parent.
 */
import { useState } from 'react';
import type { EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import type { CamposDaFuncao, FuncaoDoMinisterio } from '@/features/team/equipe/dados';
import { EscolherEmoji } from '@/features/team/funcoes/EscolherEmoji';
import type { ExclusaoDaFuncao } from '@/features/team/funcoes/gravar-funcao';
import {
  erroDoNomeDaFuncao,
  LIMITE_DO_EMOJI,
  LIMITE_DO_NOME_DA_FUNCAO,
  perguntaParaApagarFuncao,
} from '@/features/team/funcoes/regras';

type FormularioDaFuncaoProps = {
  /** As it was when the form opened; missing for a new one. */
  funcao?: FuncaoDoMinisterio;
  envios: EnviosDoFormulario<FuncaoDoMinisterio>;
  funcoes: readonly FuncaoDoMinisterio[];
  /**
   * Shared by saving and deleting: while either is under way, `ocupado` holds back both.
   */
  acao: Acao;
  aoSalvar: (dados: CamposDaFuncao) => Promise<void>;
  /**
   * Called from a state initializer, so later renders don't ask for another. The object must stay
   * the same between tries, because it remembers who had the role before the deletion.
   */
  exclusaoDe: (funcao: FuncaoDoMinisterio) => ExclusaoDaFuncao;
  aoApagar: (funcao: FuncaoDoMinisterio, exclusao: ExclusaoDaFuncao) => Promise<void>;
};

export function FormularioDaFuncao({
  funcao,
  envios,
  funcoes,
  acao,
  aoSalvar,
  exclusaoDe,
  aoApagar,
}: FormularioDaFuncaoProps) {
  // A missing emoji starts as empty text, which the fields can show; `salvar` turns it back into
  // `undefined`.
  const { valores, mudar, deTexto, em, conferir } = useCampos(
    { nome: funcao?.nome ?? '', emoji: funcao?.emoji ?? '' },
    acao.largar,
  );
  // Pressed again after a lost reply, it is the same deletion.
  const [exclusao] = useState(() => funcao && exclusaoDe(funcao));

  // Until `envios.procura` is set, the whole list counts as taken names. After that only ids in
  // `envios.vistos` do, so a role that an earlier try created without its reply arriving doesn't
  // block the next try by its own name.
  const salvar = () => {
    // What this form has sent before may stand in the list by now, and is still wanted.
    const deOutras = funcoes.filter(
      ({ id }) => envios.procura === undefined || envios.vistos.has(id),
    );
    // Passing the role's own id lets it keep its name: Música may be saved as Musica, while a new
    // Musica is refused next to it.
    if (!conferir({ nome: erroDoNomeDaFuncao(valores.nome, deOutras, funcao?.id) })) return;
    // Spaces alone count as no emoji, since the trimmed text is empty and becomes `undefined`.
    return aoSalvar({ nome: valores.nome.trim(), emoji: valores.emoji.trim() || undefined });
  };

  return (
    <Formulario
      acao={acao}
      // It may be its deletion.
      disabled={acao.ocupado}
      rotulo={funcao ? 'Salvar' : 'Criar função'}
      aoSalvar={salvar}
    >
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        placeholder="Guitarra, bateria, mesa de som…"
        maxLength={LIMITE_DO_NOME_DA_FUNCAO}
        autoCapitalize="sentences"
      />
      <EscolherEmoji {...em('emoji')} />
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
      {funcao && exclusao ? (
        <ApagarComPergunta
          rotulo="Apagar função"
          pergunta={perguntaParaApagarFuncao(funcao)}
          ocupado={acao.ocupado}
          aoApagar={() => aoApagar(funcao, exclusao)}
        />
      ) : null}
    </Formulario>
  );
}
