import { Text } from 'react-native';
import { type EnviosDoFormulario, novosEnvios } from '@/core/data/criar-conferindo';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { comVolta } from '@/design/feedback/com-volta';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Pencil } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import { LidoAgora } from '@/features/kids/gestao/LidoAgora';
import { useCriancasKids, useTurmasKids } from '@/features/kids/gestao/leituras';
import { comoEram, soOMudado } from '@/features/kids/gestao/mudados';
import type { DadosDaTurma, Turma } from '@/features/kids/gestao/registros';
import { FormularioDaTurma } from '@/features/kids/gestao/turmas/FormularioDaTurma';
import { mudancaDaTurma, novaTurma } from '@/features/kids/gestao/turmas/gravar-turma';
import { subtituloDaTurma } from '@/features/kids/gestao/turmas/regras';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useChurchToday } from '@/session/use-church-today';

/** The classes of the kids' ministry, by age. */
export function TurmasKidsScreen({ ministerioId }: { ministerioId: string }) {
  const reler = useReler(ministerioId);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Turmas" exige="kids" aoAtualizar={reler}>
      {(gestao) => <Turmas gestao={gestao} reler={reler} />}
    </TelaDaGestao>
  );
}

type Aberta = { turma?: Turma; envios: EnviosDoFormulario<Turma> };

function Turmas({ gestao, reler }: { gestao: Gestao; reler: () => Promise<void> }) {
  const { resources, ministerio } = gestao;
  const turmas = useTurmasKids(ministerio.id);
  const criancas = useCriancasKids(ministerio.id);
  const acao = useAcao(reler, 'Não foi possível salvar a turma. Verifique a conexão.');
  const folha = useAbertura<Aberta>();
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();

  const abrir = (turma?: Turma) => {
    // A failure of the last sheet isn't this one's; an undo stays until something else is saved.
    if (acao.aviso?.tipo === 'erro') acao.setAviso(null);
    folha.abrir({ turma, envios: novosEnvios(turmas?.data) });
  };
  const salvar = async (dados: DadosDaTurma) => {
    if (!folha.com) return;
    const { turma, envios } = folha.com;
    const mudados = turma && soOMudado(turma, dados);
    if (mudados && Object.keys(mudados).length === 0) {
      acao.setAviso({ tipo: 'ok', texto: 'Turma atualizada.' });
      folha.fechar();
      return;
    }
    const salvou =
      turma && mudados
        ? await escrever(acao, mudancaDaTurma(resources, turma.id, mudados), () =>
            comVolta(
              'Turma atualizada.',
              mudancaDaTurma(resources, turma.id, comoEram(turma, mudados)),
            ),
          )
        : await escrever(
            acao,
            novaTurma(resources, dados, envios, turmas?.data),
            () => 'Turma criada.',
          );
    if (salvou) folha.fechar();
  };

  return (
    <>
      <Text style={estilos.textoSecundario}>
        A turma define em que sala a criança entra no check-in, pela idade.
      </Text>
      <BotaoLargo onPress={() => abrir()}>Nova turma</BotaoLargo>
      {folha.aberta ? null : <CaixaDeAviso acao={acao} />}
      <LidoAgora leitura={turmas} carregando="Carregando turmas…">
        {(lista) =>
          lista.length === 0 ? (
            <Vazio titulo="Nenhuma turma ainda">Crie a primeira turma pelo botão acima.</Vazio>
          ) : (
            <Cartao>
              {lista.map((turma, indice) => {
                const subtitulo = subtituloDaTurma(
                  turma,
                  criancas?.isError ? undefined : criancas?.data,
                  hoje,
                );
                return (
                  <Linha
                    key={turma.id}
                    primeira={indice === 0}
                    inicio={<CorDaTurma cor={turma.cor} tamanho={18} />}
                    titulo={turma.nome}
                    subtitulo={subtitulo}
                    fim={<Pencil size={16} color={textoSecundario} />}
                    accessibilityLabel={`Editar a turma ${turma.nome}. ${subtitulo}`}
                    onPress={() => abrir(turma)}
                  />
                );
              })}
            </Cartao>
          )
        }
      </LidoAgora>
      <Folha
        aberta={folha.aberta}
        aoMudar={folha.fechar}
        titulo={folha.com?.turma ? 'Editar turma' : 'Nova turma'}
        subtitulo={folha.com?.turma?.nome ?? 'Faixa etária, sala e cor.'}
      >
        <FormularioDaTurma
          key={folha.numero}
          turma={folha.com?.turma}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}
