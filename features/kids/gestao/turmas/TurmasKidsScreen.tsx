/*
 * Lists a ministry's classes and opens one sheet for both creating and editing them. TelaDaGestao
 * hands over the session's resources and the ministry; useListaEditavel then keeps what the sheet
 * is about in `folha.com`, and the title, the form and `salvar` all go by it. A saved form travels
 * from FormularioDaTurma to `salvar`, which picks the kind of write and leaves carrying it out to
 * the list's own `salvar`.
 */
import { Text } from 'react-native';
import { readOnceMore } from '@/core/data/data-cache';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { Pencil } from '@/design/icons';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { Linha } from '@/design/kit/Linha';
import { useCores } from '@/design/theme';
import { CorDaTurma } from '@/features/kids/gestao/CorDaTurma';
import { gestaoKidsKeys } from '@/features/kids/gestao/dados';
import { useCriancasContadas, useTurmasKids } from '@/features/kids/gestao/leituras';
import type { Turma } from '@/features/kids/gestao/registros';
import { FormularioDaTurma } from '@/features/kids/gestao/turmas/FormularioDaTurma';
import { edicaoDaTurma, novaTurma } from '@/features/kids/gestao/turmas/gravar-turma';
import { subtituloDaTurma } from '@/features/kids/gestao/turmas/regras';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useChurchToday } from '@/session/use-church-today';

/** The classes of the kids' ministry, by age. */
export const TurmasKidsScreen = ({ ministerioId }: { ministerioId: string }) => (
  <TelaDaGestao
    ministerioId={ministerioId}
    titulo="Turmas"
    exige="kids"
    aoAtualizar={useReler(ministerioId)}
  >
    {(gestao) => <Turmas gestao={gestao} />}
  </TelaDaGestao>
);

/**
 * A component of its own because its hooks need the ministry's id and the resources, which are
 * there only when TelaDaGestao calls its child function.
 */
function Turmas({ gestao: { resources, ministerio } }: { gestao: Gestao }) {
  const { cache, scope } = resources;
  const turmas = useTurmasKids(ministerio.id);
  const criancas = useCriancasContadas(ministerio.id);
  const { acao, folha, ...lista } = useListaEditavel({
    ministerioId: ministerio.id,
    lista: turmas,
    reserva: 'Não foi possível salvar a turma. Verifique a conexão.',
    // Reads just this ministry's classes again; the count of children has a reading of its own and
    // isn't asked for here.
    reler: () => readOnceMore(cache, gestaoKidsKeys.turmas(scope, ministerio.id)),
    avisoFica: true,
  });
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  const { textoSecundario } = useCores();

  const salvar = async (turma: Turma) => {
    // Without an open subject there is nothing to tell a new class from an edited one, so nothing
    // is written.
    if (!folha.com) return;
    const { edicao, envios } = folha.com;
    // `edicao` decides, not the Turma that arrives, since the form hands over a whole record in
    // both cases.
    if (edicao) {
      await lista.salvar(edicaoDaTurma(resources, edicao, turma), () => 'Turma atualizada.');
    } else {
      // The list may not have been read yet, so novaTurma must accept `undefined` for the known
      // classes. `envios` belongs to this opening of the sheet and goes along with it.
      const escrita = novaTurma(resources, turma, envios, turmas?.data);
      await lista.salvar(escrita, () => 'Turma criada.');
    }
  };

  // The sheet stands beside Lida, not inside it, so what is being typed doesn't depend on what
  // Lida shows in place of the list. Its `key` is the sheet's number: when that changes, React
  // drops the old form along with its values.
  return (
    <>
      <Text style={estilos.textoSecundario}>
        A turma define em que sala a criança entra no check-in, pela idade.
      </Text>
      <BotaoLargo onPress={() => lista.abrir()}>Nova turma</BotaoLargo>
      <CaixaDeAviso acao={acao} aviso={lista.avisoNaPagina} deFolha={lista.avisoDaFolha} />
      <Lida
        leitura={turmas}
        antiga="esconder"
        carregando="Carregando turmas…"
        vazio={{
          titulo: 'Nenhuma turma ainda',
          texto: 'Crie a primeira turma pelo botão acima.',
        }}
      >
        {(todas) => (
          <Cartao>
            {todas.map((turma, indice) => {
              // After a failed reading an earlier count may still be in `data`. It is held back,
              // so that an old number isn't shown as today's.
              const subtitulo = subtituloDaTurma(
                turma,
                criancas?.isError ? undefined : criancas?.data,
                hoje,
              );
              // The label replaces what a screen reader would gather from the row, so it has to
              // repeat the subtitle; the pencil alone wouldn't say that a tap edits.
              return (
                <Linha
                  key={turma.id}
                  primeira={indice === 0}
                  inicio={<CorDaTurma cor={turma.cor} tamanho={18} />}
                  titulo={turma.nome}
                  subtitulo={subtitulo}
                  fim={<Pencil size={16} color={textoSecundario} />}
                  accessibilityLabel={`Editar a turma ${turma.nome}. ${subtitulo}`}
                  onPress={() => lista.abrir(turma)}
                />
              );
            })}
          </Cartao>
        )}
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        titulo={folha.com?.registro ? 'Editar turma' : 'Nova turma'}
        subtitulo={folha.com?.registro?.nome ?? 'Faixa etária, sala e cor.'}
      >
        <FormularioDaTurma
          key={folha.numero}
          turma={folha.com?.registro}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}
