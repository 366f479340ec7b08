/*
 * Shows a schedule's team once it has been read, with a switch between a list of people and a
 * grouping by role. The parent supplies the people, the open places and the state of the reading;
 * the only state held here is which view is chosen. Whatever else arrives in `vista` goes on to
 * the rows, and its `aoEscalar` also decides whether the button for changing the team appears.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { Carregando } from '@/design/feedback/Carregando';
import { ErroDeLeitura } from '@/design/feedback/ErroDeLeitura';
import { Pencil } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import type { LeituraDaEquipe } from '@/features/services/culto/AbaDeDetalhes';
import { ChipDeEscolha } from '@/features/services/culto/ChipDeEscolha';
import { EquipePorFuncao } from '@/features/services/culto/EquipePorFuncao';
import type { ParticipantesDaEscala, VagaDaFuncao } from '@/features/services/culto/equipe';
import {
  LinhaDaPessoa,
  LinhaDaVaga,
  type VistaDaEquipe,
} from '@/features/services/culto/LinhasDaEquipe';
import { SeloDoResumo } from '@/features/services/culto/SeloDoResumo';

type AbaDaEquipeProps = VistaDaEquipe & {
  participantes: ParticipantesDaEscala;
  /**
   * Says whether `participantes` can be relied on yet; an empty team means "nobody" only once this
   * is ready.
   */
  equipe: LeituraDaEquipe;
  /**
   * One entry per role, each with its own number of open places.
   */
  vagas: readonly VagaDaFuncao[];
};

/** Who serves, by person or by role, and which places are still open. */
export function AbaDaEquipe({ participantes, equipe, vagas, ...vista }: AbaDaEquipeProps) {
  // Stands before the early returns, as hooks must, so the chosen view also survives a failed
  // reading and its retry.
  const [porFuncao, setPorFuncao] = useState(false);
  // Checked before `pronta`, so that a failed reading offers a retry instead of a spinner.
  if (equipe.erro) {
    return (
      <ErroDeLeitura
        texto="Não foi possível carregar quem está na escala."
        aoTentar={equipe.aoTentar}
      />
    );
  }
  if (!equipe.pronta) return <Carregando texto="Carregando a equipe…" />;

  const { membros, funcoes } = participantes;
  // Open places alone are enough to show the list: a schedule with nobody on it may still have
  // roles to fill.
  if (membros.length === 0 && vagas.length === 0) {
    return (
      <Vazio titulo="Ninguém nesta escala ainda">
        Quando a liderança publicar a escala, a equipe aparece aqui.
      </Vazio>
    );
  }
  // People and open places share one list, people first, and `pessoaId` tells them apart. With
  // three people, the item at index 3 is place 0, hence the subtraction. A place is the first row
  // only when there are no people. The "vaga" prefix keeps a role's key from being equal to a
  // person's id.
  return (
    <>
      <View style={estilos.escolhas}>
        <ChipDeEscolha
          rotulo={`Pessoas · ${membros.length}`}
          ativo={!porFuncao}
          onPress={() => setPorFuncao(false)}
          testID="equipe-por-pessoa"
        />
        <ChipDeEscolha
          rotulo={`Funções · ${funcoes.length}`}
          ativo={porFuncao}
          onPress={() => setPorFuncao(true)}
          testID="equipe-por-funcao"
        />
        {vista.aoEscalar ? <Alterar onPress={vista.aoEscalar} /> : null}
      </View>
      <Resumo participantes={participantes} vagas={vagas} />
      {porFuncao ? (
        <EquipePorFuncao funcoes={funcoes} vagas={vagas} vista={vista} />
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={[...membros, ...vagas]}
            chave={(item) => ('pessoaId' in item ? item.pessoaId : `vaga ${item.funcao}`)}
            linha={(item, i) =>
              'pessoaId' in item ? (
                <LinhaDaPessoa membro={item} indice={i} vista={vista} />
              ) : (
                <LinhaDaVaga
                  vaga={item}
                  indice={i - membros.length}
                  primeira={i === 0}
                  aoEscalar={vista.aoEscalar}
                />
              )
            }
          />
        </Cartao>
      )}
    </>
  );
}

function Alterar({ onPress }: { onPress: () => void }) {
  const { primaria } = useCores();
  const { botaoTextoRotulo } = useTextos();
  return (
    <Pressable
      role="button"
      aria-label="Alterar a escala no Escalar"
      testID="alterar-equipe"
      onPress={onPress}
      style={({ pressed }) => [estilos.alterar, pressed && { opacity: 0.75 }]}
    >
      <Pencil size={15} color={primaria} />
      <Text style={botaoTextoRotulo}>Alterar</Text>
    </Pressable>
  );
}

/**
 * Counts that are zero get no badge, so a fully confirmed team without open places shows a single
 * one.
 */
function Resumo({ participantes, vagas }: Pick<AbaDaEquipeProps, 'participantes' | 'vagas'>) {
  const { confirmados, pendentes, substitutos } = participantes;
  // Adds up places, not roles: two for Vocal and one for Som make 3, although the list has two
  // entries.
  const abertas = vagas.reduce((soma, vaga) => soma + vaga.vagas, 0);
  // `as const` keeps the colours as literal names instead of widening them to `string`. The texts
  // serve as keys below, which works because each count has its own wording.
  const selos = [
    { n: confirmados, cor: 'ok', texto: contagem(confirmados, 'confirmado', 'confirmados') },
    { n: pendentes, cor: 'compromisso', texto: contagem(pendentes, 'pendente', 'pendentes') },
    {
      n: substitutos,
      cor: 'alerta',
      texto: contagem(substitutos, 'pediu substituto', 'pediram substituto'),
    },
    { n: abertas, cor: 'alerta', texto: contagem(abertas, 'vaga', 'vagas') },
  ] as const;
  return (
    <View style={estilos.selos}>
      {selos.map(({ n, cor, texto }) =>
        n > 0 ? <SeloDoResumo key={texto} cor={cor} texto={texto} /> : null,
      )}
    </View>
  );
}

/**
 * The automatic left margin pushes the change button to the far end of its row, also when the
 * chips wrap.
 */
const estilos = StyleSheet.create({
  escolhas: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  alterar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    marginLeft: 'auto',
    paddingHorizontal: 4,
  },
  selos: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
