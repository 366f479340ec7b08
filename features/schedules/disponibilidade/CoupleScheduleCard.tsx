/*
 * Draws a switch for the preference to serve only together with one's spouse, and writes its
 * changes. The preference comes from a live reading, and the switch shows that reading, not what
 * was pressed, so it moves when the change has been read back. An error notice is therefore
 * weighed against the reading before it is shown.
 */
import { useContext, useState } from 'react';
import { View } from 'react-native';
import { useAcao } from '@/design/feedback/acao';
import { Chave } from '@/design/form/Chave';
import { BlocoDeCartao, CabecalhoDeCartao, Cartao } from '@/design/kit/Cartao';
import { useChegarSemEmpurrar } from '@/design/list/a-vista';
import { useMinistryShell } from '@/features/ministry-shell/context';
import { useLeituraAoVivo } from '@/features/ministry-shell/leitura-ao-vivo';
import { servirJuntoOptions } from '@/features/schedules/disponibilidade/availability-data';
import { mudarServirJunto } from '@/features/schedules/disponibilidade/gravar-servir-junto';
import {
  mensagemDeServirJunto,
  servirJuntoTextos,
} from '@/features/schedules/disponibilidade/servir-junto';
import { comoFaixa, FaixaDeAviso } from '@/features/schedules/FaixaDeAviso';
import { MemberResourcesContext } from '@/session/member-resources';

/** Lets a married member serve only together with his or her spouse. Draws nothing for others. */
export function CoupleScheduleCard() {
  const { user } = useMinistryShell();
  const resources = useContext(MemberResourcesContext);
  const preferencia = useLeituraAoVivo(servirJuntoOptions)?.data;
  const { ocupado, aviso, executar } = useAcao(null, 'Não foi possível salvar. Tente de novo.');
  // What was last asked for; undefined until the first change, so it can't equal a preference that
  // has been read. Example: the member turns it on and the write reports an error. If the reading
  // then says true, the two agree and the notice turns into the success text; if it still says
  // false, the error stays.
  const [pedido, setPedido] = useState<boolean>();

  const textos = servirJuntoTextos(preferencia);
  const cartao = useChegarSemEmpurrar(textos !== null);
  // Must stay below the hooks: the preference may arrive after the first render, and React needs
  // the same hooks in the same order each time.
  if (!textos || !preferencia || !resources) return null;

  const mudar = (ativo: boolean) =>
    executar(() => {
      setPedido(ativo);
      return mudarServirJunto(resources, preferencia, ativo, user?.nome);
    });
  // Only the reply was lost: the switch shows it by now, and the notice must not deny it.
  const chegou = aviso?.tipo === 'erro' && preferencia.ativo === pedido;

  return (
    <View ref={cartao}>
      <Cartao>
        <CabecalhoDeCartao titulo={`⚭ ${textos.titulo}`} />
        <BlocoDeCartao style={{ gap: 12 }}>
          <Chave
            rotulo={textos.rotulo}
            ajuda={textos.apoio}
            valor={preferencia.ativo}
            aoMudar={mudar}
            desabilitado={ocupado}
          />
          <FaixaDeAviso
            aviso={
              chegou
                ? { kind: 'ok', text: mensagemDeServirJunto(preferencia, user?.nome) }
                : comoFaixa(aviso)
            }
          />
        </BlocoDeCartao>
      </Cartao>
    </View>
  );
}
