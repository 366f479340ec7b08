/*
 * Draws the fields of a cell, for a new one as well as for one that exists, and passes them on
 * when they hold up. The values live in useCampos, which starts from the given cell or from NOVA;
 * the fields read and change them there. Pressing save runs validarCelula, and conferir decides on
 * its result whether aoSalvar is called. One reading of the roster feeds both pickers, but the
 * leader is kept by account id and the participants by the id of the list entry.
 */
import { Text, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { DIAS_DA_SEMANA } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { Lida } from '@/design/feedback/Lida';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import { EscolherDaLista, pessoaDaLista } from '@/design/kit/EscolherDaLista';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import type { CamposDaCelula, Celula } from '@/features/community/grupo/registros';
import { validarCelula } from '@/features/community/grupo/regras';
import type { Leitura } from '@/session/leitura';

/**
 * The value of a day is its place in DIAS_DA_SEMANA, the number that diaSemana holds, so the order
 * of that list counts: place 3 is the Wednesday of NOVA. Three letters are shown, and the whole
 * name is kept as the accessible label.
 */
const DIAS = DIAS_DA_SEMANA.map((nome, valor) => ({
  valor,
  rotulo: nome.slice(0, 3),
  rotuloAcessivel: nome,
}));

/** Wednesday evening. */
const NOVA: CamposDaCelula = {
  nome: '',
  bairro: '',
  endereco: '',
  diaSemana: 3,
  hora: '19:30',
  liderUserId: '',
  participantes: [],
};

type FormularioDaCelulaProps = {
  /** Missing for a new one. */
  celula?: Celula;
  /**
   * Undefined or still loading is fine: Lida stands between the reading and both pickers, and the
   * other fields work without it.
   */
  pessoas: Leitura<PessoaDaEquipe[]> | undefined;
  /** Whether this leader may see and choose who takes part. */
  comParticipantes: boolean;
  baseUrl: string;
  acao: Acao;
  aoSalvar: (campos: CamposDaCelula) => Promise<void>;
};

export function FormularioDaCelula({
  celula,
  pessoas,
  comParticipantes,
  baseUrl,
  acao,
  aoSalvar,
}: FormularioDaCelulaProps) {
  // The function gives the start values, so a cell that changes later in the props doesn't by
  // itself replace what has been typed.
  const { valores, erros, mudar, deTexto, em, lugar, conferir } = useCampos<CamposDaCelula>(() => {
    // NOVA is shared by each new form, so its participantes array must not be changed in place;
    // alternar builds a new array for that reason.
    if (!celula) return NOVA;
    // The two ids are taken off because they aren't fields of the form: whoever saves knows which
    // cell and ministry it is.
    const { id: _, ministerioId: __, ...campos } = celula;
    return campos;
  }, acao.largar);
  const { textoSecundario } = useTextos();
  const { liderUserId, participantes } = valores;
  // Adds or removes one participant. With ['a', 'b'], choosing 'b' leaves ['a'], and choosing 'c'
  // gives ['a', 'b', 'c'].
  const alternar = (id: string) =>
    mudar({
      participantes: participantes.includes(id)
        ? participantes.filter((outra) => outra !== id)
        : [...participantes, id],
    });

  // If conferir turns the values down, the && stops there and nothing is saved. The section of the
  // leader shows its own error text, since its picker takes none.
  return (
    <Formulario
      acao={acao}
      testID="celula-salvar"
      rotulo={celula ? 'Salvar célula' : 'Criar célula'}
      aoSalvar={() => conferir(validarCelula(valores)) && aoSalvar(valores)}
    >
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        placeholder="Célula do Centro"
        autoCapitalize="sentences"
      />
      <CampoDeTexto rotulo="Bairro" {...deTexto('bairro')} autoCapitalize="words" />
      <CampoDeTexto rotulo="Endereço" {...deTexto('endereco')} autoCapitalize="words" />
      <Opcoes rotulo="Dia da semana" opcoes={DIAS} {...em('diaSemana')} />
      <CampoDeDataOuHora rotulo="Hora" modo="time" {...em('hora')} vazio="Escolher a hora" />
      <View ref={lugar('liderUserId')} style={{ gap: 10 }}>
        <Rotulo role="heading">Quem lidera</Rotulo>
        <Lida leitura={pessoas} carregando="Carregando as pessoas…">
          {(todas) => {
            // Who has no account can't lead, and the empty array makes flatMap drop them. The id
            // must come after the spread: it replaces that of the list entry with the account id,
            // which is what liderUserId is compared with and set to.
            const comConta = todas.flatMap((pessoa) =>
              pessoa.userId ? { ...pessoaDaLista(pessoa, baseUrl), id: pessoa.userId } : [],
            );
            // Tested on the filtered list, because a ministry can have people and still nobody
            // with an account.
            return comConta.length === 0 ? (
              <Text style={textoSecundario}>
                Ninguém do ministério tem conta no app ainda para liderar a célula.
              </Text>
            ) : (
              <EscolherDaLista
                radio
                itens={comConta}
                marcadas={[liderUserId]}
                aoEscolher={(id) => mudar({ liderUserId: id })}
                placeholder="Buscar pessoa"
              />
            );
          }}
        </Lida>
        <TextoDeErro texto={erros.liderUserId ?? undefined} />
      </View>
      {comParticipantes ? (
        <View style={{ gap: 10 }}>
          <Rotulo role="heading">
            {participantes.length > 0 ? `Participantes (${participantes.length})` : 'Participantes'}
          </Rotulo>
          <Lida leitura={pessoas} carregando="Carregando as pessoas…">
            {(todas) => (
              <EscolherDaLista
                itens={todas.map((pessoa) => pessoaDaLista(pessoa, baseUrl))}
                marcadas={participantes}
                aoEscolher={alternar}
                placeholder="Buscar pessoa"
                vazio="O ministério ainda não tem participantes."
              />
            )}
          </Lida>
        </View>
      ) : null}
    </Formulario>
  );
}
