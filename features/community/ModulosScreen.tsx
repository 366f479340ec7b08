/*
 * Shows one switch for each optional part of a ministry and saves a change as soon as a switch is
 * moved. The read supplies the tabs that are on, each switch derives its position from them, and a
 * write goes through one action shared by all the cards. After a write the reread brings the new
 * tabs, so no card keeps a copy of its own.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { ministryShellKeys } from '@/core/data/ministries';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { Chave } from '@/design/form/Chave';
import { Cartao } from '@/design/kit/Cartao';
import { Rotulo } from '@/design/kit/Rotulo';
import {
  abasOptions,
  type ModuloId,
  mudancaDoModulo,
  opcoesDeModulo,
} from '@/features/community/modulos';
import type { Gestao } from '@/features/management/gestao';
import { useLeituraDaGestao, useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';

/** Switches the optional parts of a ministry. */
export function ModulosScreen({ ministerioId }: { ministerioId: string }) {
  const leitura = useLeituraDaGestao(ministerioId, abasOptions);
  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Módulos"
      descricao="Partes extras que o ministério pode usar no app"
      aoAtualizar={leitura?.refetch}
    >
      {(gestao) => (
        <Lida leitura={leitura}>{({ abas }) => <Modulos gestao={gestao} abas={abas} />}</Lida>
      )}
    </TelaDaGestao>
  );
}

type ModulosProps = { gestao: Gestao; abas: readonly string[] };

function Modulos({ gestao: { resources, ministerio }, abas }: ModulosProps) {
  const estilos = useEstilosDaGestao();
  const acao = useAcao(
    // The list of ministries too: the member's own tabs come from it.
    useReler(ministerio.id, [ministryShellKeys.list(resources.scope)]),
    'Não foi possível salvar agora. Verifique a conexão e tente de novo.',
  );
  // The action is shared, so its notice needs an owner: only the card of the last switch moved
  // shows it, and no card does before the first move.
  const [ultimo, setUltimo] = useState<ModuloId>();
  return (
    <>
      <Text style={estilos.textoSecundario}>
        Cada módulo vale para o ministério inteiro. Quem participa vê a mudança na próxima vez que
        abrir o ministério.
      </Text>
      {opcoesDeModulo(ministerio.servico).map(({ id, rotulo, ...ajuda }) => {
        // The position comes from what was read. A failed write therefore needs no rollback here:
        // `abas` is unchanged and the switch still shows the stored state.
        const ligado = abas.includes(id);
        const mudar = (liga: boolean) => {
          // Set before writing, so that the outcome, good or bad, appears in the card that was
          // touched.
          setUltimo(id);
          return escrever(
            acao,
            mudancaDoModulo(resources, ministerio.id, abas, id, liga),
            () => `${rotulo} ${liga ? 'ligado' : 'desligado'}.`,
          );
        };
        // While a write is running all the switches are disabled, since the next change is worked
        // out from the `abas` of this render.
        return (
          <Cartao key={id} style={estilos.cartao}>
            <Rotulo>{ligado ? 'Ligado' : 'Desligado'}</Rotulo>
            <Chave
              rotulo={rotulo}
              ajuda={ligado ? ajuda.desligado : ajuda.ligado}
              valor={ligado}
              aoMudar={mudar}
              desabilitado={acao.ocupado}
            />
            {ultimo === id ? <CaixaDeAviso acao={acao} /> : null}
          </Cartao>
        );
      })}
    </>
  );
}
