/*
 * Lists the cells of a ministry and lets them be created, edited and deleted. The outer component
 * starts the reading of the cells and hands it both to the screen's refresh and to the inner
 * component, which draws a card per cell and a single sheet with the form. The button for a new
 * cell and the edit button on a card open that same sheet; what the form sends back goes through
 * salvar, which picks the write. Cards, notices and form share one acao, so a running write also
 * disables the edit buttons.
 */
import { Text, View } from 'react-native';
import { teamRosterQueryOptions } from '@/core/data/equipe';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Folha } from '@/design/kit/Folha';
import { CartaoComApagar } from '@/features/community/grupo/CartaoComApagar';
import { FormularioDaCelula } from '@/features/community/grupo/celulas/FormularioDaCelula';
import { edicaoDaCelula, novaCelula } from '@/features/community/grupo/celulas/gravar-celula';
import { celulas } from '@/features/community/grupo/dados';
import type { CamposDaCelula, Celula } from '@/features/community/grupo/registros';
import { quandoEOnde, rotuloDeParticipantes } from '@/features/community/grupo/regras';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao } from '@/features/management/leitura';
import { useListaEditavel } from '@/features/management/lista-editavel';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { type Leitura, useLeitura } from '@/session/leitura';

/** Where and when a group meets in small. */
export function CelulasDaGestao({ ministerioId }: { ministerioId: string }) {
  // Read here and not in the inner component, because the screen's refresh needs its refetch as
  // well. The reading can be undefined, hence the optional chaining.
  const leitura = useLeituraDaGestao(ministerioId, celulas.opcoes);
  return (
    <TelaDaGestao ministerioId={ministerioId} titulo="Células" aoAtualizar={leitura?.refetch}>
      {(gestao) => <Celulas gestao={gestao} leitura={leitura} />}
    </TelaDaGestao>
  );
}

type CelulasProps = { gestao: Gestao; leitura: Leitura<Celula[]> | undefined };

function Celulas({ gestao, leitura }: CelulasProps) {
  const { resources, ministerio, permissoes, admin } = gestao;
  // An admin passes without the permission. The flag rules both the count on the card and the
  // picker in the form, so the two can't disagree.
  const comParticipantes = permissoes.listaParticipantes || admin;
  // Needed even where comParticipantes is false: the leader's name on a card and the choice of a
  // leader in the form come from this roster too.
  const pessoas = useLeitura(({ api, scope }) =>
    teamRosterQueryOptions(api, scope, ministerio.id, true),
  );
  const estilos = useEstilosDaGestao();
  const lista = useListaEditavel({
    ministerioId: ministerio.id,
    lista: leitura,
    reserva: 'Não foi possível mudar as células. Verifique a conexão e tente de novo.',
  });
  const { acao, folha } = lista;

  // Called by the form with its checked fields. Both branches end in lista.salvar, which gets the
  // write and the words for its success.
  const salvar = async (campos: CamposDaCelula) => {
    // Without an open sheet there is neither an edit nor envios to write with, so nothing is sent.
    if (!folha.com) return;
    const { edicao, envios } = folha.com;
    if (edicao) {
      await lista.salvar(edicaoDaCelula(resources, edicao, campos), () => 'Célula salva.');
    } else {
      // The envios belong to the open sheet and not to this call, so a second press on the same
      // sheet brings along what the first one has sent.
      const escrita = novaCelula(resources, ministerio.id, campos, envios);
      await lista.salvar(escrita, () => 'Célula criada.');
    }
  };
  // Matches on the account id, not on the person's own id. The first check keeps somebody without
  // an account from matching a cell whose leader is equally missing. The dash shows while the
  // roster isn't there yet, and for a leader who isn't in it.
  const lider = ({ liderUserId }: Celula) =>
    pessoas?.data?.find(({ userId }) => userId && userId === liderUserId)?.nome ?? '—';

  // The key on the form matters: its fields take their start values when it mounts, so a new
  // folha.numero is what makes it start over with the cell now opened. Without it, the fields of
  // one cell could stay on show for the next.
  return (
    <>
      <BotaoLargo testID="celula-nova" onPress={() => lista.abrir()}>
        Nova célula
      </BotaoLargo>
      <CaixaDeAviso acao={acao} aviso={lista.avisoNaPagina} deFolha={lista.avisoDaFolha} />
      <Lida
        leitura={leitura}
        vazio={{
          titulo: 'Nenhuma célula',
          texto: 'Crie uma para o grupo saber onde e quando se reúne.',
        }}
      >
        {(todas) =>
          todas.map((celula) => (
            <CartaoComApagar
              key={celula.id}
              registro={celula}
              exclusoes={lista}
              nome={`a célula ${celula.nome}`}
              pergunta={`Apagar a célula ${celula.nome}? Ela sai da lista do grupo, com os participantes. Não dá para desfazer.`}
              exclusao={celulas.exclusao(resources.api, celula)}
              apagado="Célula apagada."
              acoes={
                <BotaoPequeno
                  label="Editar"
                  rotuloAcessivel={`Editar a célula ${celula.nome}`}
                  disabled={acao.ocupado}
                  onPress={() => lista.abrir(celula)}
                />
              }
            >
              <View>
                <Text style={estilos.forte}>{celula.nome}</Text>
                <Text style={estilos.textoSecundario}>{quandoEOnde(celula)}</Text>
                <Text style={estilos.textoSecundario}>
                  {[
                    `Líder: ${lider(celula)}`,
                    comParticipantes && rotuloDeParticipantes(celula.participantes.length),
                  ]
                    .filter(Boolean)
                    .join(' · ')}
                </Text>
              </View>
            </CartaoComApagar>
          ))
        }
      </Lida>
      <Folha
        {...lista.propriedadesDaFolha}
        titulo={folha.com?.registro ? 'Editar célula' : 'Nova célula'}
      >
        <FormularioDaCelula
          key={folha.numero}
          celula={folha.com?.registro}
          pessoas={pessoas}
          comParticipantes={comParticipantes}
          baseUrl={resources.api.baseUrl}
          acao={acao}
          aoSalvar={salvar}
        />
      </Folha>
    </>
  );
}
