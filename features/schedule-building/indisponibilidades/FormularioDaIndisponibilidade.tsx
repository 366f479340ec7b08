/*
 * Collects a new absence for one member of the team and records it. The fields live in one draft,
 * from which the preview of the affected schedules is also read, so the leader sees the effect
 * before saving. Saving checks the draft first, then writes it together with the schedules
 * foreseen by the preview, and tells the parent only when the write succeeded. The `envios` made
 * at the opening serve each attempt made in this form.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { type Acao, escrever } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDePessoa } from '@/design/form/CampoDePessoa';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import type { Gestao } from '@/features/management/gestao';
import type { PessoaDaEquipeDoMes } from '@/features/schedule-building/equipe-do-mes';
import { CampoDeQuando } from '@/features/schedule-building/indisponibilidades/CampoDeQuando';
import { registroDe } from '@/features/schedule-building/indisponibilidades/gravar-indisponibilidade';
import type { RegistroDeIndisponibilidade } from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  errosDaNova,
  MAX_MOTIVO,
  MAX_OBSERVACAO,
  MOTIVOS,
  mensagemDoRegistro,
  novaVazia,
  paraApi,
  preenchida,
  textoDaPrevia,
} from '@/features/schedule-building/indisponibilidades/rascunho';
import { usePrevia } from '@/features/schedule-building/indisponibilidades/use-previa';

const DA_EQUIPE = {
  maximo: 8,
  haMais: (quantos: number) => `+ ${quantos}. Busque pelo nome para achar.`,
  rotuloDaBusca: 'Buscar na equipe',
  semAchado: 'Ninguém com esse nome na equipe.',
  vazio: 'Ninguém na equipe ainda.',
};

type FormularioDaIndisponibilidadeProps = {
  gestao: Gestao;
  equipe: readonly PessoaDaEquipeDoMes[];
  hoje: string;
  /**
   * Made by the parent when the sheet opens and passed unchanged to each save, so a second attempt
   * works with the same one as the first.
   */
  envios: EnviosDoFormulario<RegistroDeIndisponibilidade>;
  acao: Acao;
  aoRegistrar: () => void;
};

/** A leader records for somebody of the team when he or she can't serve. Made anew at each opening. */
export function FormularioDaIndisponibilidade({
  gestao: { resources, ministerio },
  equipe,
  hoje,
  envios,
  acao,
  aoRegistrar,
}: FormularioDaIndisponibilidadeProps) {
  // Serves only as the key of the person field. A new number mounts that field afresh, which drops
  // the state it holds by itself and which the draft can't reach.
  const [limpezas, setLimpezas] = useState(0);
  const { valores, mudar, deTexto, em, conferido, conferir } = useCampos(
    () => novaVazia(),
    acao.largar,
  );
  const previa = usePrevia(resources, ministerio.id, valores);
  // Undefined until somebody is chosen, and also if the team read again no longer has that person.
  // The preview needs the name, so it stays hidden in both cases.
  const pessoa = equipe.find(({ pessoaId }) => pessoaId === valores.pessoaId);
  const motivo = em('motivo');

  const registrar = async () => {
    // A draft with errors ends here: nothing is sent, and the errors go to the fields.
    if (!conferir(errosDaNova(valores, hoje))) return;
    // What the leader has been shown goes along with the write. If the preview hasn't arrived, the
    // list is empty and saving isn't held up by it.
    const previstas = previa?.escalas ?? [];
    const escrita = registroDe(resources, ministerio.id, paraApi(valores), previstas, envios);
    // The message is built from the `saidas` that the write returns, not from the preview, so it
    // tells what was done and not what was expected.
    const registrou = await escrever(acao, escrita, ({ saidas }) =>
      mensagemDoRegistro(pessoa?.nome ?? '', valores, saidas),
    );
    // After a failure the form stays open with its values, ready for another attempt.
    if (registrou) aoRegistrar();
  };

  return (
    <Formulario acao={acao} rotulo="Registrar" salvando="Registrando…" aoSalvar={registrar}>
      <CampoDePessoa
        // What was being searched for goes too.
        key={limpezas}
        rotulo="Quem vai ficar indisponível?"
        pessoas={equipe}
        baseUrl={resources.scope.baseUrl}
        lista={DA_EQUIPE}
        oQueTroca={(nome) => `Trocar ${nome} por outra pessoa`}
        {...em('pessoaId')}
        aoMudar={(pessoaId) => {
          // Only giving up the person mounts the field anew; choosing one leaves it as it is. The
          // counter is raised from its previous value, so calls close together each count.
          if (!pessoaId) setLimpezas((antes) => antes + 1);
          mudar({ pessoaId });
        }}
      />
      <CampoDeQuando
        rascunho={valores}
        hoje={hoje}
        {...conferido('de')}
        aoMudar={({ tipo, de, ate, dia }) => mudar({ tipo, de, ate, dia })}
      />
      {previa && pessoa ? <Previa {...textoDaPrevia(pessoa.nome, previa)} /> : null}
      <CampoDeTexto
        rotulo="Por quê? (opcional)"
        placeholder="Ex.: viagem, férias, plantão"
        {...deTexto('motivo')}
        maxLength={MAX_MOTIVO}
      />
      <Opcoes
        botoes
        rotuloOculto
        rotulo="Motivos comuns"
        opcoes={MOTIVOS.map((valor) => ({ valor, rotulo: valor }))}
        valor={motivo.valor}
        aoMudar={(novo) => motivo.aoMudar(motivo.valor === novo ? '' : novo)}
      />
      <CampoDeTexto
        rotulo="Observação (opcional)"
        placeholder="Algum detalhe para a liderança"
        {...deTexto('obs')}
        multiline
        maxLength={MAX_OBSERVACAO}
      />
      {preenchida(valores) ? (
        <BotaoLargo
          secundaria
          disabled={acao.ocupado}
          onPress={() => {
            setLimpezas(limpezas + 1);
            // `mudar` merges what it gets into the draft, so a key left out would keep its old
            // value. `dia` is therefore cleared by name, and anything that `novaVazia` brings is
            // applied after it.
            mudar({ dia: undefined, ...novaVazia() });
          }}
        >
          Limpar
        </BotaoLargo>
      ) : null}
    </Formulario>
  );
}

/** What recording this will do, before it is done. */
function Previa({ titulo, detalhe, alerta }: ReturnType<typeof textoDaPrevia>) {
  const estilos = useEstilosDaGestao();
  // Read out as one element, and politely, so that a preview which changes while the leader fills
  // in the form is announced without cutting off other speech.
  return (
    <View
      accessible
      role="status"
      aria-live="polite"
      style={[estilos.aviso, alerta ? estilos.avisoErro : estilos.avisoOk, daPrevia.caixa]}
    >
      <Text style={estilos.textoDoAviso}>{titulo}</Text>
      {detalhe ? <Text style={estilos.textoSecundario}>{detalhe}</Text> : null}
    </View>
  );
}

const daPrevia = StyleSheet.create({
  caixa: { flexDirection: 'column', alignItems: 'flex-start', gap: 4, paddingVertical: 12 },
});
