/*
 * Shows a month's attendance for one ministry and lets its leaders correct it. The outer component
 * holds the month, its reading, the action in progress and the QR sheet; the inner one picks the
 * service on show and turns taps into marks. Each mark goes through marcacao to escrever, together
 * with the one acao that also disables the controls while busy and feeds the notice box. That acao
 * outlives a change of month or service, so both changes clear its notice themselves.
 */
import { useState } from 'react';
import { Text, View } from 'react-native';
import { diaComFeira, mesDeHoje, nomeDoMes } from '@/core/domain/datas';
import { somarMeses } from '@/core/domain/meses';
import { NavegacaoDoMes } from '@/design/calendar/NavegacaoDoMes';
import { type Acao, escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { QrCode } from '@/design/icons';
import { useAbertura } from '@/design/kit/abertura';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPilula } from '@/design/kit/BotaoPilula';
import { Cartao } from '@/design/kit/Cartao';
import { nomeCurto } from '@/design/kit/nomes';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import type { Gestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useCultoMostrado } from '@/features/team/lista-de-presenca/culto-mostrado';
import { FilaDeCultos } from '@/features/team/lista-de-presenca/FilaDeCultos';
import { FolhaDoQr } from '@/features/team/lista-de-presenca/FolhaDoQr';
import { marcacao } from '@/features/team/lista-de-presenca/gravar-marcas';
import { Legenda } from '@/features/team/lista-de-presenca/Legenda';
import { LinhaDaPresenca } from '@/features/team/lista-de-presenca/LinhaDaPresenca';
import { ESPERA_DA_PRESENCA, useListaDoMes } from '@/features/team/lista-de-presenca/leituras';
import {
  fraseDaPessoa,
  fraseDeTodosPresentes,
  type ListaDePresenca,
  NOME_DO_STATUS,
  pessoasDoCulto,
  podeMarcarTodos,
  type StatusDaPresenca,
  statusAoTocar,
  todosPresentes,
} from '@/features/team/lista-de-presenca/regras';
import { useChurchToday } from '@/session/use-church-today';

/** Who of a service ministry came to each service of a month, to be corrected by its leaders. */
export function PresencaScreen({ ministerioId }: { ministerioId: string }) {
  // Passed as a function, so today's month is worked out on the first render only; a month that
  // turns while the screen is open doesn't move the leader to another list.
  const [mes, setMes] = useState(mesDeHoje);
  const leitura = useListaDoMes(ministerioId, mes);
  // Held here and not in the month's content, because the month navigation has to know too when a
  // write is under way.
  const acao = useAcao(
    useReler(ministerioId),
    'Não foi possível corrigir agora. Verifique a conexão e tente de novo.',
  );
  // The sheet is drawn beside the list's reading, not inside it, so the QR can be opened while the
  // list is still loading or has failed.
  const qr = useAbertura();
  const estilos = useEstilosDaGestao();
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Lista do mês" aoAtualizar={leitura?.refetch}>
      {(gestao) => (
        <>
          <Text style={estilos.textoSecundario}>
            O check-in do time preenche sozinho. Falta e justificativa entram automáticas quando a
            janela fecha; toque numa letra para corrigir.
          </Text>
          <BotaoPilula Icone={QrCode} rotulo="QR da entrada" onPress={() => qr.abrir()} />
          <NavegacaoDoMes
            mes={mes}
            // What becomes of a mark is said beside its service.
            disabled={acao.ocupado}
            aoTrocarMes={(passo) => {
              // The notice speaks of a mark in the month being left, so it goes before the other
              // month shows.
              acao.setAviso(null);
              setMes(somarMeses(mes, passo));
            }}
          />
          <Lida leitura={leitura} {...ESPERA_DA_PRESENCA}>
            {(lista) => <Mes key={mes} gestao={gestao} mes={mes} lista={lista} acao={acao} />}
          </Lida>
          <FolhaDoQr ministerioId={ministerioId} abertura={qr} />
        </>
      )}
    </TelaDaGestao>
  );
}

type MesProps = { gestao: Gestao; mes: string; lista: ListaDePresenca; acao: Acao };

/**
 * Mounted with the month as its key, so a service chosen in one month is forgotten in the next,
 * and useCultoMostrado chooses afresh.
 */
function Mes({ gestao: { resources, ministerio }, mes, lista, acao }: MesProps) {
  const hoje = useChurchToday();
  const estilos = useEstilosDaGestao();
  const { cultos, pessoas } = lista;
  // The hooks stay above the early returns below, since React needs them in the same order at each
  // render. The service is undefined when the month has none to show.
  const { culto, escolher } = useCultoMostrado(cultos, hoje);

  // Comes before the check for a service: with neither people nor services, the text speaks of the
  // team.
  if (pessoas.length === 0) {
    return (
      <Vazio titulo="Ninguém na equipe ainda">
        A presença aparece aqui quando houver pessoas no ministério.
      </Vazio>
    );
  }
  if (!culto) {
    return (
      <Vazio titulo={`Nenhum culto em ${nomeDoMes(mes)}`}>
        Os cultos vêm da Programação da igreja.
      </Vazio>
    );
  }

  // Where a mark is written, plus the list as this render shows it. The list lets the writing tell
  // a check-in that the leader has seen from one that arrived since.
  const aberto = { ministerioId: ministerio.id, mes, eventoId: culto.id, lista };
  const doCulto = pessoasDoCulto(pessoas, culto.id);
  // Empty when this service can't be marked as a whole, and also when nobody is left to mark; in
  // both cases the button for everybody isn't drawn.
  const faltando = podeMarcarTodos(culto, hoje) ? todosPresentes(pessoas, culto.id) : [];

  // Corrects one person. Unlike marcarTodos it doesn't ask for cedendo, since a touched letter is
  // meant for this very person.
  const tocar = (
    { pessoaId, nome, celula }: (typeof doCulto.pessoas)[number],
    tocado: StatusDaPresenca,
  ) => {
    // Without a status the mark is taken away instead of set, and the notice then says that the
    // person is back to what the schedule tells.
    const status = statusAoTocar(celula, tocado);
    const como = status ? NOME_DO_STATUS[status].toLowerCase() : 'voltou ao que a escala diz';
    escrever(
      acao,
      marcacao(resources, aberto, { [pessoaId]: status }),
      () => `${nomeCurto(nome)}: ${como}.`,
    );
  };
  const marcarTodos = () => {
    // One map from person to 'presente' goes into a single action, so the whole team gets one
    // notice instead of one for each person.
    const marcas = Object.fromEntries(
      faltando.map(({ pessoaId }) => [pessoaId, 'presente' as const]),
    );
    // With cedendo the marks give way: another leader's mark or a check-in that came meanwhile
    // stays as it is.
    escrever(acao, marcacao(resources, aberto, marcas, { cedendo: true }), ({ antes, agora }) => {
      // Counts only those whose status changed. If three were sent and two already had a mark from
      // elsewhere, agora equals antes for these two and the sentence speaks of one.
      const marcadas = Object.keys(agora).filter((quem) => agora[quem] !== antes[quem]);
      return `${fraseDeTodosPresentes(marcadas.length)}.`;
    });
  };

  return (
    <>
      <FilaDeCultos
        mes={mes}
        hoje={hoje}
        cultos={cultos}
        mostrado={culto.id}
        aoEscolher={(id) => {
          // The notice belongs to the service shown until now and would be misread beside the next
          // one.
          acao.setAviso(null);
          escolher(id);
        }}
      />
      <Cartao style={estilos.cartao}>
        <View>
          <Rotulo>{[diaComFeira(culto.dia), culto.horaInicio].filter(Boolean).join(' · ')}</Rotulo>
          <Text role="heading" style={estilos.subtituloFolha}>
            {culto.nome}
          </Text>
          <Text style={estilos.textoSecundario}>{fraseDaPessoa(doCulto.contagem)}</Text>
        </View>
        {faltando.length > 0 ? (
          <BotaoLargo disabled={acao.ocupado} onPress={marcarTodos}>
            Todos presentes
          </BotaoLargo>
        ) : null}
        <Legenda />
        <CaixaDeAviso acao={acao} />
      </Cartao>
      <Cartao>
        <ListaLonga
          semEstado
          itens={doCulto.pessoas}
          chave={({ pessoaId }) => pessoaId}
          linha={(pessoa, indice) => (
            <LinhaDaPresenca
              pessoa={pessoa}
              primeira={indice === 0}
              baseUrl={resources.api.baseUrl}
              ocupada={acao.ocupado}
              aoEscolher={(status) => tocar(pessoa, status)}
            />
          )}
        />
      </Cartao>
    </>
  );
}
