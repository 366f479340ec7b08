/*
 * Lists the people with an exception to the monthly fee, lets one be removed after a question in
 * its row, and holds the form that adds another. Both writes go through the one acao that the
 * sheet shares, and each first calls aoGravar, by which the parent learns that the next notice
 * belongs here. The list comes from dados and is not changed by hand after a write; local state
 * holds just the open question and the form's fields.
 */
import { useEffect, useRef, useState } from 'react';
import { Text, View } from 'react-native';
import { novosEnvios, verAntesDeEnviar } from '@/core/data/criar-conferindo';
import { type Acao, type AvisoDaAcao, escrever, semAviso } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { LeituraAntiga } from '@/design/feedback/Lida';
import { CampoDePessoa } from '@/design/form/CampoDePessoa';
import { Chave } from '@/design/form/Chave';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rotulo } from '@/design/kit/Rotulo';
import { useAVista } from '@/design/list/a-vista';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { SeletorDeMes } from '@/features/finance/controles/SeletorDeMes';
import { escritaDaExcecao, escritaDeTirarExcecao } from '@/features/finance/dados/gravar-excecao';
import type { Excecao, MensalidadesDoAno, TipoDeExcecao } from '@/features/finance/registros';
import { erroDoValor, lerReais } from '@/features/finance/regras/dinheiro';
import { descreverExcecao } from '@/features/finance/regras/mensalidades';
import type { Gestao } from '@/features/management/gestao';
import type { Leitura } from '@/session/leitura';

type ExcecoesProps = {
  gestao: Gestao;
  dados: MensalidadesDoAno;
  leitura: Leitura<MensalidadesDoAno> | undefined;
  acao: Acao;
  /** What became of the last change here. */
  aviso: AvisoDaAcao | null;
  /**
   * Called ahead of each write, not after it: the parent has to know where the notice goes before
   * there is one.
   */
  aoGravar: () => void;
};

/** Who pays nothing, or another price. */
export function Excecoes(props: ExcecoesProps) {
  const { gestao, dados, leitura, acao, aviso, aoGravar } = props;
  const { resources, ministerio } = gestao;
  const estilos = useEstilosDaGestao();
  // The id of the exception that is being asked about. One value for the whole list, so asking
  // about another row withdraws the first question.
  const [tirando, setTirando] = useState<string>();
  // Where the next exception begins, too.
  const lugarDoAviso = useAVista(aviso);

  // Runs once the question in the row has been confirmed. If the write fails the question stays
  // open, so that it can be confirmed again.
  const tirar = async (excecao: Excecao) => {
    aoGravar();
    const tirou = await escrever(
      acao,
      escritaDeTirarExcecao(resources, ministerio.id, excecao),
      () => `Exceção de ${nomeDe(excecao)} removida.`,
    );
    // Looks at the question that is open now, not at the one from before the wait. If A's removal
    // ends while B is being asked about, B does not equal A and its question stays.
    if (tirou) setTirando((agora) => (agora === excecao.id ? undefined : agora));
  };

  return (
    <>
      <Rotulo style={estilos.rotuloSecao}>Exceções</Rotulo>
      <LeituraAntiga leitura={leitura} />
      {dados.excecoes.length === 0 ? (
        <Text style={estilos.textoSecundario}>Ninguém isento nem com outro valor.</Text>
      ) : (
        <Cartao>
          {dados.excecoes.map((excecao, indice) => {
            // The capital is for the title, where the name stands first. Inside sentences nomeDe
            // gives the same fallback in small letters.
            const { id, pessoaNome = 'Alguém' } = excecao;
            const confirmando = tirando === id;
            return (
              <View key={id}>
                <Linha
                  primeira={indice === 0}
                  titulo={pessoaNome}
                  subtitulo={descreverExcecao(excecao)}
                  fim={
                    confirmando ? undefined : (
                      <BotaoPequeno
                        label="Tirar"
                        rotuloAcessivel={`Tirar a exceção de ${nomeDe(excecao)}`}
                        onPress={() => setTirando(id)}
                      />
                    )
                  }
                />
                {confirmando ? (
                  <BlocoDeCartao style={{ paddingTop: 0 }}>
                    <ConfirmarNaLinha
                      pergunta={`Tirar a exceção de ${nomeDe(excecao)}? A mensalidade volta à regra do ministério.`}
                      confirmar="Tirar"
                      ocupado={acao.ocupado}
                      aoConfirmar={() => tirar(excecao)}
                      aoCancelar={() => setTirando(undefined)}
                    />
                  </BlocoDeCartao>
                ) : null}
              </View>
            );
          })}
        </Cartao>
      )}
      <View ref={lugarDoAviso}>
        <CaixaDeAviso acao={acao} aviso={aviso} />
      </View>
      <NovaExcecao {...props} />
    </>
  );
}

/**
 * For the middle of a sentence, as in the question, the notice and the accessible label.
 */
const nomeDe = ({ pessoaNome }: Excecao) => pessoaNome ?? 'alguém';

const TIPOS: readonly { valor: TipoDeExcecao; rotulo: string }[] = [
  { valor: 'isento', rotulo: 'Isento' },
  { valor: 'valor', rotulo: 'Outro valor' },
];

/**
 * Price and last month keep what was entered while their fields are hidden. Whether they count is
 * decided by tipo and temFim when the form is checked and sent.
 */
type Digitado = {
  pessoaId: string;
  tipo: TipoDeExcecao;
  valor: string;
  deMes: string;
  temFim: boolean;
  ateMes: string;
};

function NovaExcecao({ gestao, dados, acao, aoGravar }: ExcecoesProps) {
  const { resources, ministerio } = gestao;
  const { mesAtual, pessoas, excecoes } = dados;
  const estilos = useEstilosDaGestao();
  // Made once per mounted form and not on each draw, since the check before sending and the write
  // itself must be handed the same object, also on a second try.
  const [envios] = useState(() => novosEnvios<Excecao>());
  const { valores, erros, mudar, deTexto, em, conferir } = useCampos<Digitado>(
    {
      pessoaId: '',
      tipo: 'isento',
      valor: '',
      deMes: mesAtual,
      temFim: false,
      ateMes: mesAtual,
    },
    acao.largar,
  );
  const { pessoaId, tipo, valor, deMes, temFim, ateMes } = valores;
  // The newest values, for adicionar to look at after its wait. Its own valores are those of the
  // draw in which it was started and do not change under it.
  const digitado = useRef(valores);
  useEffect(() => {
    digitado.current = valores;
  }, [valores]);
  // Looked up on each draw. Should the chosen person drop out of a newer list, this becomes
  // undefined and the form asks for a person again.
  const pessoa = pessoas.find((uma) => uma.pessoaId === pessoaId);
  const comValor = tipo === 'valor';

  // After a success person and price are emptied, but kind and months stay, ready for a similar
  // exception. That happens only if the values are still the very object that was sent.
  const adicionar = async () => {
    // Fields that don't count are not checked, so a bad price left behind under Isento blocks
    // nothing. Months are compared as text, which works because the year comes first: 2024-03 is
    // less than 2024-05. The same month at both ends passes and makes an exception of one month.
    const certo = conferir({
      pessoaId: pessoa ? undefined : 'Escolha a pessoa.',
      valor: comValor ? erroDoValor(valor) : undefined,
      ateMes: temFim && ateMes < deMes ? 'O mês final não pode vir antes do inicial.' : undefined,
    });
    // Without a person the check has already failed; the second test is there for the type.
    if (!certo || !pessoa) return;
    aoGravar();
    // Hands over the exceptions as they are known now, and must come before the write that is
    // built with the same envios.
    verAntesDeEnviar(envios, excecoes);
    const criou = await escrever(
      acao,
      escritaDaExcecao(
        resources,
        ministerio.id,
        {
          pessoaId: pessoa.pessoaId,
          tipo,
          valorCentavos: comValor ? lerReais(valor) : undefined,
          deMes,
          ateMes: temFim ? ateMes : undefined,
        },
        envios,
      ),
      () => 'Exceção salva.',
    );
    // Whoever has gone on to the next exception meanwhile keeps it.
    if (criou && digitado.current === valores) mudar({ pessoaId: '', valor: '' });
  };

  // The form gets acao without its notice, because the box above the form already shows it.
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={estilos.forte}>
        Nova exceção
      </Text>
      <Formulario
        noLugar
        secundaria
        acao={semAviso(acao)}
        rotulo="Adicionar exceção"
        salvando="Adicionar exceção"
        disabled={acao.ocupado}
        aoSalvar={adicionar}
      >
        <CampoDePessoa rotulo="Pessoa" pessoas={pessoas} {...em('pessoaId')} />
        <Opcoes botoes rotulo="Tipo de exceção" opcoes={TIPOS} {...em('tipo')} />
        {comValor ? (
          <CampoDeValor
            {...deTexto('valor')}
            rotulo="Valor por mês para esta pessoa (R$)"
            erro={erros.valor ?? erroDoValor(valor, false)}
          />
        ) : null}
        <SeletorDeMes rotulo="A partir de" {...em('deMes')} />
        <Chave rotulo="Tem mês final" {...em('temFim')} />
        {temFim ? <SeletorDeMes rotulo="Até" {...em('ateMes')} /> : null}
        <Text style={estilos.textoSecundario}>
          {`${ministerio.servico ? 'Só quem é da equipe' : 'Só quem participa do ministério'} pode ter exceção.`}
        </Text>
      </Formulario>
    </Cartao>
  );
}
