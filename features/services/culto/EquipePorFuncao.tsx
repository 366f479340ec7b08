/*
 * Lists the team by role, with one card for each role and a last card for the places still open.
 * The view settings pass through untouched to the rows, which name the viewer and offer the action
 * on an open place. A role's card counts its confirmed people itself, from the same list that it
 * draws.
 */
import { StyleSheet, Text, View } from 'react-native';
import { Cartao } from '@/design/kit/Cartao';
import { useCores } from '@/design/theme';
import { iconeDaFuncao } from '@/features/schedules/icone-da-funcao';
import type { FuncaoDaEquipe, VagaDaFuncao } from '@/features/services/culto/equipe';
import {
  LinhaDaVaga,
  LinhaNaFuncao,
  type VistaDaEquipe,
} from '@/features/services/culto/LinhasDaEquipe';
import { useTextosDaLinha } from '@/features/services/textos-da-linha';

type EquipePorFuncaoProps = {
  funcoes: readonly FuncaoDaEquipe[];
  vagas: readonly VagaDaFuncao[];
  vista: VistaDaEquipe;
};

/** Who has which role, and the places that are still open. */
export function EquipePorFuncao({ funcoes, vagas, vista }: EquipePorFuncaoProps) {
  // The role's name is the key in both lists, so each list must hold a role at most once. The card
  // of open places is left out when there are none.
  return (
    <>
      {funcoes.map((funcao) => (
        <CartaoDaFuncao key={funcao.funcao} funcao={funcao} vista={vista} />
      ))}
      {vagas.length > 0 ? (
        <Cartao>
          {vagas.map((vaga, i) => (
            <LinhaDaVaga
              key={vaga.funcao}
              vaga={vaga}
              indice={i}
              primeira={i === 0}
              aoEscalar={vista.aoEscalar}
            />
          ))}
        </Cartao>
      ) : null}
    </>
  );
}

function CartaoDaFuncao({ funcao, vista }: { funcao: FuncaoDaEquipe; vista: VistaDaEquipe }) {
  const textos = useTextosDaLinha();
  const { texto } = useCores();
  const { funcao: nome, pessoas } = funcao;
  const Icone = iconeDaFuncao(nome);
  // Only confirmed answers count; people waiting or asking for a substitute stay in the total. Two
  // confirmed of three shows 2/3, and the heading reads it aloud in words.
  const confirmados = pessoas.filter(({ estado }) => estado === 'confirmada').length;
  return (
    <Cartao>
      <View
        accessible
        role="heading"
        aria-label={`${nome}, ${confirmados} de ${pessoas.length} confirmados`}
        style={estilos.cabeca}
      >
        <Icone size={18} color={texto} />
        <Text style={[textos.titulo, { flex: 1 }]}>{nome}</Text>
        <Text style={textos.numero}>{`${confirmados}/${pessoas.length}`}</Text>
      </View>
      {pessoas.map((pessoa, i) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the same person may hold a role twice.
        <LinhaNaFuncao key={i} pessoa={pessoa} vista={vista} />
      ))}
    </Cartao>
  );
}

const estilos = StyleSheet.create({
  cabeca: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 10,
    minHeight: 48,
    paddingVertical: 10,
    paddingHorizontal: 16,
  },
});
