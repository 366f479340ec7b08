import type { UseQueryResult } from '@tanstack/react-query';
import { Text, View } from 'react-native';
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { DIAS_DA_SEMANA } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { EscolherDaLista, pessoaDaLista } from '@/design/kit/EscolherDaLista';
import { NoRodape } from '@/design/kit/NoRodape';
import { Rotulo } from '@/design/kit/Rotulo';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useTextos } from '@/design/textos';
import type { CamposDaCelula } from '@/features/community/grupo/dados';
import type { Celula } from '@/features/community/grupo/registros';
import { validarCelula } from '@/features/community/grupo/regras';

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
  pessoas: UseQueryResult<PessoaDaEquipe[]> | undefined;
  /** Whether this leader may see and choose who takes part. */
  comParticipantes: boolean;
  baseUrl: string;
  acao: Acao;
  aoSalvar: (campos: Partial<CamposDaCelula>) => void;
};

export function FormularioDaCelula({
  celula,
  pessoas,
  comParticipantes,
  baseUrl,
  acao,
  aoSalvar,
}: FormularioDaCelulaProps) {
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos<CamposDaCelula>(() => {
    if (!celula) return NOVA;
    const { id: _, ministerioId: __, ...campos } = celula;
    return campos;
  }, acao.largar);
  const { textoSecundario } = useTextos();
  const { liderUserId, participantes } = valores;
  const todas = pessoas?.data;
  const comConta = todas?.filter(({ userId }) => userId) ?? [];

  const salvar = () => {
    if (!conferir(validarCelula(valores))) return;
    const { participantes: quem, ...campos } = valores;
    // An empty list from who may not see them would take everybody out.
    aoSalvar(comParticipantes ? { ...campos, participantes: quem } : campos);
  };
  const alternar = (id: string) =>
    mudar({
      participantes: participantes.includes(id)
        ? participantes.filter((outra) => outra !== id)
        : [...participantes, id],
    });

  return (
    <View style={{ gap: 16 }}>
      <CampoDeTexto
        rotulo="Nome"
        {...deTexto('nome')}
        placeholder="Célula do Centro"
        autoCapitalize="sentences"
      />
      <CampoDeTexto rotulo="Bairro" {...deTexto('bairro')} autoCapitalize="words" />
      <CampoDeTexto rotulo="Endereço" {...deTexto('endereco')} autoCapitalize="words" />
      <Opcoes
        rotulo="Dia da semana"
        opcoes={DIAS}
        valor={valores.diaSemana}
        aoMudar={(diaSemana) => mudar({ diaSemana })}
      />
      <View ref={lugar('hora')}>
        <CampoDeDataOuHora
          rotulo="Hora"
          modo="time"
          valor={valores.hora}
          vazio="Escolher a hora"
          aoMudar={(hora) => mudar({ hora })}
          erro={erros.hora ?? undefined}
        />
      </View>
      <View ref={lugar('liderUserId')} style={{ gap: 10 }}>
        <Rotulo role="heading">Quem lidera</Rotulo>
        {!todas ? (
          <EsperaDaLeitura leitura={pessoas} carregando="Carregando as pessoas…" />
        ) : comConta.length === 0 ? (
          <Text style={textoSecundario}>
            Ninguém do ministério tem conta no app ainda para liderar a célula.
          </Text>
        ) : (
          <EscolherDaLista
            radio
            itens={comConta.map((pessoa) => ({
              ...pessoaDaLista(pessoa, baseUrl),
              id: pessoa.userId ?? '',
            }))}
            marcadas={[liderUserId]}
            aoEscolher={(id) => mudar({ liderUserId: id })}
            placeholder="Buscar pessoa"
          />
        )}
        <TextoDeErro texto={erros.liderUserId ?? undefined} />
      </View>
      {comParticipantes ? (
        <View style={{ gap: 10 }}>
          <Rotulo role="heading">
            {participantes.length > 0 ? `Participantes (${participantes.length})` : 'Participantes'}
          </Rotulo>
          {todas ? (
            <EscolherDaLista
              itens={todas.map((pessoa) => pessoaDaLista(pessoa, baseUrl))}
              marcadas={participantes}
              aoEscolher={alternar}
              placeholder="Buscar pessoa"
              vazio="O ministério ainda não tem participantes."
            />
          ) : (
            <EsperaDaLeitura leitura={pessoas} carregando="Carregando as pessoas…" />
          )}
        </View>
      ) : null}
      <NoRodape>
        {acao.aviso?.tipo === 'erro' ? <TextoDeErro texto={acao.aviso.texto} /> : null}
        <BotaoLargo testID="celula-salvar" disabled={acao.ocupado} onPress={salvar}>
          {celula ? 'Salvar célula' : 'Criar célula'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}
