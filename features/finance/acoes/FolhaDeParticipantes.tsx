/*
 * Chooses who takes part in an action and which of them pay a different value. The choice is a map
 * from a person's id to typed text: an entry means chosen, and an empty text means the standard
 * value. On each render the marks are joined with those who have already paid, and the list, the
 * count and the saving all use that joined map. Saving turns it into plans, with the ones from the
 * opening at hand, and closes the sheet only if aoSalvar resolves to true.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { Edicao } from '@/core/data/mudanca';
import { semAcento } from '@/core/domain/sem-acento';
import { type Acao, semAviso } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { Formulario } from '@/design/form/Formulario';
import { useTravado } from '@/design/form/travado';
import type { Abertura } from '@/design/kit/abertura';
import { Cartao } from '@/design/kit/Cartao';
import { Escolha } from '@/design/kit/Escolha';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { ListaLonga } from '@/design/list/ListaLonga';
import { textos } from '@/design/textos';
import { porEsquema, raios, useCores, useEsquemaDeCor } from '@/design/theme';
import { planoAtual } from '@/features/finance/dados/requisicoes';
import type { DetalheDaAcao, PlanoDoParticipante } from '@/features/finance/registros';
import { quantasParcelasCom } from '@/features/finance/regras/acoes';
import { erroDoValor, formatarReais, lerReais, reaisDe } from '@/features/finance/regras/dinheiro';
import {
  comQuemPagou,
  escolhidosDe,
  planosDe,
  quemPagou,
} from '@/features/finance/regras/participantes';
import { TextInput } from '@/platform/text-input';

/**
 * Its antes holds the plans the form starts from. The whole edit goes back to aoSalvar with the
 * new plans, so the saving knows what they were based on.
 */
export type ParticipantesAbertos = Edicao<readonly PlanoDoParticipante[]>;

type FolhaDeParticipantesProps = {
  folha: Abertura<ParticipantesAbertos>;
  acaoDoMinisterio: DetalheDaAcao;
  acao: Acao;
  /** Whether they were saved. Then the sheet closes. */
  aoSalvar: (
    planos: readonly PlanoDoParticipante[],
    aberta: ParticipantesAbertos,
  ) => Promise<boolean>;
};

/** Who takes part in an action, and who of them pays something else. */
export const FolhaDeParticipantes = ({ folha, ...formulario }: FolhaDeParticipantesProps) => (
  <Folha
    aberta={folha.aberta}
    aoMudar={folha.fechar}
    aoTerminarDeFechar={folha.saiu}
    titulo="Participantes"
    subtitulo={explicar(formulario.acaoDoMinisterio)}
  >
    {folha.com ? (
      <FormularioDosParticipantes
        {...formulario}
        key={folha.numero}
        aberta={folha.com}
        aoTerminar={folha.fechar}
      />
    ) : null}
  </Folha>
);

/** What one person pays each month, or in all. */
const valorPadrao = ({ valorPorParticipanteCentavos, parcelas }: DetalheDaAcao) =>
  valorPorParticipanteCentavos && parcelas
    ? Math.floor(valorPorParticipanteCentavos / parcelas)
    : valorPorParticipanteCentavos;

/**
 * The amount per month comes from valorPadrao, which rounds down to the cent: 100 reais in 3
 * instalments is 10000 / 3, cut to 3333, so 33,33 is shown and three of them are one cent short of
 * the total. Without a value, or with zero, no amount is named.
 */
function explicar(acao: DetalheDaAcao): string {
  const { nome, valorPorParticipanteCentavos, parcelas } = acao;
  const quem = `Quem vai ao ${nome}.`;
  if (!valorPorParticipanteCentavos) return `${quem} Cada um deve o valor da ação.`;
  const total = formatarReais(valorPorParticipanteCentavos);
  return parcelas
    ? `${quem} Cada um deve ${total} em ${parcelas} × ${formatarReais(valorPadrao(acao))}. Para alguém pagar outro valor por mês, ponha ao lado do nome.`
    : `${quem} Cada um deve ${total}, a não ser que você ponha outro valor.`;
}

/** As many are found at a glance. */
const SEM_BUSCA = 8;

type FormularioDosParticipantesProps = Omit<FolhaDeParticipantesProps, 'folha'> & {
  aberta: ParticipantesAbertos;
  aoTerminar: () => void;
};

function FormularioDosParticipantes({
  aberta,
  acaoDoMinisterio,
  acao,
  aoSalvar,
  aoTerminar,
}: FormularioDosParticipantesProps) {
  const estilos = useEstilosDaGestao();
  const { linha } = useCores();
  const { membros, parcelas } = acaoDoMinisterio;
  // Goes to escolhidosDe and to planosDe alike: the text must be turned back into a plan under the
  // same reading, by month or in all, in which it was made.
  const emParcelas = parcelas !== undefined;
  const [busca, setBusca] = useState('');
  // Filled once, from the plans at the opening. A newer version of the action doesn't overwrite
  // what has been marked since.
  const [marcados, setMarcados] = useState(() => escolhidosDe(aberta.antes, emParcelas));
  const pagaram = quemPagou(acaoDoMinisterio);
  const agora = escolhidosDe(planoAtual(acaoDoMinisterio), emParcelas);
  // Worked out anew on each render from the current action, so a payment that arrives while the
  // sheet is open counts without resetting the marks. Everything below must use this map, not
  // marcados, which may lack somebody who has paid.
  const escolhidos = comQuemPagou(marcados, pagaram, agora);
  // Folding is slow on the phone: once for each list, not for each letter typed.
  const dobrados = membros.map((membro) => ({ membro, nome: semAcento(membro.nome) }));
  const termo = semAcento(busca);
  // Both sides are folded the same way, so "Jose" finds "José". An empty search finds everybody,
  // as every string includes an empty one.
  const achados = dobrados.filter(({ nome }) => nome.includes(termo)).map(({ membro }) => membro);
  // Looks at everybody chosen, not only at those found by the search: a bad value hidden by it
  // still holds back the saving, and the form's message explains why. An empty text is no error
  // here.
  const comErro = [...escolhidos.values()].some((texto) => erroDoValor(texto, false));

  // Marking and typing a value both go through here, so that acao.largar runs on each change of
  // the choice. Searching doesn't, since it changes nothing that is saved.
  const mudar = (novos: Map<string, string>) => {
    acao.largar();
    setMarcados(novos);
  };
  const marcar = (pessoaId: string) => {
    // A copy, because React wouldn't notice a change made inside the map it already holds. The
    // delete answers whether the person was there: if so, the mark is now gone; if not, the person
    // is added with an empty text. Unmarking and marking again therefore loses a value typed
    // before.
    const novos = new Map(escolhidos);
    if (!novos.delete(pessoaId)) novos.set(pessoaId, '');
    mudar(novos);
  };
  const salvar = async () => {
    if (await aoSalvar(planosDe(escolhidos, aberta.antes, emParcelas), aberta)) aoTerminar();
  };

  return (
    <Formulario
      // What went wrong before mustn't hide why the button rests now.
      acao={comErro ? semAviso(acao) : acao}
      rotulo="Salvar participantes"
      disabled={comErro}
      erro={comErro ? 'Algum valor diferente está fora do formato 125,00.' : undefined}
      aoSalvar={salvar}
    >
      {membros.length > SEM_BUSCA ? (
        <CampoDeBusca placeholder="Buscar pelo nome" valor={busca} aoMudar={setBusca} />
      ) : null}
      <Text style={estilos.textoSecundario}>
        {`${escolhidos.size} de ${membros.length} escolhidos`}
      </Text>
      <Cartao>
        {achados.length === 0 ? <Linha primeira titulo="Ninguém com esse nome." /> : null}
        <ListaLonga
          itens={achados}
          chave={({ pessoaId }) => pessoaId}
          linha={({ pessoaId, nome }, indice) => {
            // Undefined means not chosen, while an empty text means chosen at the standard value.
            // Hence the comparisons with undefined below: a plain truth test would show the second
            // as unmarked and hide the field.
            const texto = escolhidos.get(pessoaId);
            // Somebody who has paid can't be unmarked, but the value beside the name can still be
            // changed. The number of months is worked out from that person's total and the typed
            // value, and only where the action has instalments.
            return (
              <View style={indice > 0 && { borderTopWidth: 1, borderTopColor: linha }}>
                <Escolha
                  ultima
                  texto={nome}
                  detalhe={pagaram.has(pessoaId) ? 'já pagou' : undefined}
                  marcada={texto !== undefined}
                  desabilitada={pagaram.has(pessoaId)}
                  onPress={() => marcar(pessoaId)}
                />
                {texto === undefined ? null : (
                  <ValorDiferente
                    nome={nome}
                    texto={texto}
                    padrao={valorPadrao(acaoDoMinisterio)}
                    porMes={
                      parcelas &&
                      quantasParcelasCom(
                        totalDe(pessoaId, acaoDoMinisterio),
                        lerReais(texto),
                        parcelas,
                      )
                    }
                    aoMudar={(valor) => mudar(new Map(escolhidos).set(pessoaId, valor))}
                  />
                )}
              </View>
            );
          }}
        />
      </Cartao>
    </Formulario>
  );
}

/** What somebody owes in all. */
function totalDe(
  pessoaId: string,
  { listaDeParticipantes, valorPorParticipanteCentavos = 0 }: DetalheDaAcao,
): number {
  const participante = listaDeParticipantes.find((um) => um.pessoaId === pessoaId);
  // A total of one's own wins over the action's. Somebody only just marked isn't in the list yet
  // and so gets the action's value, or 0 if it has none.
  return participante?.valorProprio ? participante.deveCentavos : valorPorParticipanteCentavos;
}

type ValorDiferenteProps = {
  nome: string;
  texto: string;
  padrao: number | undefined;
  /** For how many months; missing where nobody pays in instalments. */
  porMes: number | undefined;
  aoMudar: (texto: string) => void;
};

function ValorDiferente({ nome, texto, padrao, porMes, aoMudar }: ValorDiferenteProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  // This field is a bare TextInput, so it has to ask for the lock itself and refuse typing while
  // it holds.
  const travado = useTravado();
  // The standard value is only a placeholder: it shows while the text is empty and is never
  // written into it. Without a number of months, or with 0, the ending with "/mês" is left out.
  return (
    <View style={estilos.valor}>
      <Text style={estilos.unidade}>R$</Text>
      <TextInput
        aria-label={`Valor diferente para ${nome}`}
        value={texto}
        editable={!travado}
        onChangeText={aoMudar}
        placeholder={reaisDe(padrao)}
        placeholderTextColor={textoSecundario}
        keyboardType="decimal-pad"
        maxLength={14}
        style={[estilos.entrada, Boolean(erroDoValor(texto, false)) && estilos.comErro]}
      />
      {porMes ? <Text style={estilos.unidade}>{`/mês · ${porMes}×`}</Text> : null}
    </View>
  );
}

/**
 * comErro changes just the border's colour, so it has to follow entrada in the list of styles,
 * where the later one wins.
 */
const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    valor: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: 8,
      paddingLeft: 32,
      paddingRight: 16,
      paddingBottom: 12,
    },
    unidade: textos[esquema].textoSecundario,
    entrada: {
      ...textos[esquema].entrada,
      flexShrink: 1,
      width: 116,
      minHeight: 44,
      paddingVertical: 8,
      paddingHorizontal: 12,
      borderWidth: 1,
      borderColor: cores.linha,
      borderRadius: raios.controle,
      backgroundColor: cores.superficie,
    },
    comErro: { borderColor: cores.destrutivo },
  }),
);
