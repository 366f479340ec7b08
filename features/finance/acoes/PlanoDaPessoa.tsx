/*
 * Shows a card for setting one participant's own total, instalment and first month, with the
 * action's figures standing in the fields left blank. The fields start as text from the person's
 * record; on saving they are checked, read as cents and passed, with the edit begun at mount, to
 * the shared write helper, which reports through `acao`. The instalment fields take part only when
 * the action has instalments.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { novaEdicao } from '@/core/data/mudanca';
import { mesDeHoje } from '@/core/domain/datas';
import { type Acao, escrever, semAviso } from '@/design/feedback/acao';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Cartao } from '@/design/kit/Cartao';
import { CampoDeValor } from '@/features/finance/controles/CampoDeValor';
import { SeletorDeMes } from '@/features/finance/controles/SeletorDeMes';
import { escritaDoPlano, planoProprioDe } from '@/features/finance/dados/gravar-acao';
import type { DetalheDaAcao, FichaNaAcao } from '@/features/finance/registros';
import { erroDoValor, lerReais, reaisDe } from '@/features/finance/regras/dinheiro';
import type { MemberResources } from '@/session/member-watcher';

type PlanoDaPessoaProps = {
  ficha: FichaNaAcao;
  resources: MemberResources;
  ministerioId: string;
  acaoDoMinisterio: DetalheDaAcao;
  acao: Acao;
};

/** What one participant has agreed on in place of the action's own. */
export function PlanoDaPessoa({
  ficha,
  resources,
  ministerioId,
  acaoDoMinisterio,
  acao,
}: PlanoDaPessoaProps) {
  const estilos = useEstilosDaGestao();
  const { id, valorPorParticipanteCentavos, parcelas, primeiraParcela } = acaoDoMinisterio;
  // The initialiser runs once, so the edit is built from the plan as it stood when the card
  // mounted. Later renders keep that same edit, even if `ficha` has been read again meanwhile.
  const [edicao] = useState(() => novaEdicao(planoProprioDe(ficha)));
  const { valores, deTexto, em, conferir } = useCampos(
    () => ({
      total: reaisDe(ficha.valorProprioCentavos),
      parcela: reaisDe(ficha.parcelaPropriaCentavos),
      // Until another month is chosen it goes by the action's.
      primeira: ficha.primeiraParcelaPropria,
    }),
    acao.largar,
  );
  const { total, parcela, primeira } = valores;
  // Without instalments the second field is not on screen, so an error in it would block saving
  // with nothing there to correct.
  const erros = {
    total: erroDoValor(total, false),
    parcela: parcelas ? erroDoValor(parcela, false) : undefined,
  };

  const salvar = async () => {
    if (!conferir(erros)) return;
    // The month counts as the person's own only if it differs from the action's at the time of
    // saving. With an action starting in 2027-05, choosing 2027-06 passes that month on, while
    // 2027-05 or no choice passes undefined.
    const plano = {
      valorCentavos: lerReais(total),
      parcelaCentavos: parcelas ? lerReais(parcela) : undefined,
      primeiraParcela: parcelas && primeira !== primeiraParcela ? primeira : undefined,
    };
    await escrever(
      acao,
      escritaDoPlano(resources, ministerioId, id, ficha, edicao, plano),
      () => `Plano de ${ficha.nome} salvo.`,
    );
  };

  // The instalment placeholder is rounded down to whole cents: 24000 over 3 gives 8000, 10000 over
  // 3 gives 3333. The month picker falls back to the action's month and then to the current one,
  // but only for display: neither fallback enters `primeira`.
  return (
    <Cartao style={estilos.cartao}>
      <Text role="heading" style={estilos.forte}>
        Plano desta pessoa
      </Text>
      <Text style={estilos.textoSecundario}>
        Deixe em branco para valer o da ação. O que ela já pagou enche o cronograma novo em ordem.
      </Text>
      <Formulario
        noLugar
        secundaria
        acao={semAviso(acao)}
        rotulo="Salvar o plano"
        salvando="Salvar o plano"
        disabled={acao.ocupado}
        aoSalvar={salvar}
      >
        <CampoDeValor
          {...deTexto('total')}
          rotulo="Total desta pessoa (R$)"
          placeholder={reaisDe(valorPorParticipanteCentavos)}
          erro={erros.total}
        />
        {parcelas ? (
          <>
            <CampoDeValor
              {...deTexto('parcela')}
              rotulo="Parcela desta pessoa (R$)"
              placeholder={
                valorPorParticipanteCentavos
                  ? reaisDe(Math.floor(valorPorParticipanteCentavos / parcelas))
                  : ''
              }
              erro={erros.parcela}
            />
            <SeletorDeMes
              rotulo="Primeira parcela"
              {...em('primeira')}
              valor={primeira ?? primeiraParcela ?? mesDeHoje()}
            />
          </>
        ) : null}
      </Formulario>
    </Cartao>
  );
}
