import { useState } from 'react';
import { Text } from 'react-native';
import { ministryShellKeys } from '@/core/data/ministries';
import { useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { EsperaDaLeitura } from '@/design/feedback/EsperaDaLeitura';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Chave } from '@/design/form/Chave';
import { Cartao } from '@/design/kit/Cartao';
import { Rotulo } from '@/design/kit/Rotulo';
import {
  abasOptions,
  lerAbas,
  type ModuloId,
  mudarModulo,
  opcoesDeModulo,
} from '@/features/community/modulos';
import { temDireito, useGestao } from '@/features/management/gestao';
import { useReler } from '@/features/management/leitura';
import { TelaDaGestao } from '@/features/management/TelaDaGestao';
import { useConsulta, useOpcoes } from '@/session/leitura';

/** Switches the optional parts of a ministry. */
export function ModulosScreen({ ministerioId }: { ministerioId: string }) {
  const { gestao } = useGestao(ministerioId);
  const { result, observer } = useConsulta(
    useOpcoes(temDireito(gestao) && ((resources) => abasOptions(resources, ministerioId))),
  );
  // The list of ministries too: the member's own tabs come from it.
  const reler = useReler(
    ministerioId,
    gestao ? [ministryShellKeys.list(gestao.resources.scope)] : [],
  );
  const { ocupado, aviso, executar, desfazer } = useAcao(
    reler,
    'Não foi possível salvar agora. Verifique a conexão e tente de novo.',
  );
  const [ultimo, setUltimo] = useState<ModuloId | null>(null);
  const estilos = useEstilosDaGestao();
  const abas = result?.data?.abas;

  return (
    <TelaDaGestao
      ministerioId={ministerioId}
      titulo="Módulos"
      descricao="Partes extras que o ministério pode usar no app"
      aoAtualizar={observer?.refetch}
    >
      {({ resources, ministerio }) => {
        if (!abas) return <EsperaDaLeitura leitura={result} />;
        return (
          <>
            <Text style={estilos.textoSecundario}>
              Cada módulo vale para o ministério inteiro. Quem participa vê a mudança na próxima vez
              que abrir o ministério.
            </Text>
            {opcoesDeModulo(ministerio.servico).map((modulo) => {
              const { id, rotulo } = modulo;
              const ligado = abas.includes(id);
              const mudar = (liga: boolean) => {
                const texto = `${rotulo} ${liga ? 'ligado' : 'desligado'}.`;
                return executar(
                  async () => {
                    setUltimo(id);
                    return {
                      texto,
                      desfazer: await mudarModulo(resources, ministerioId, id, liga),
                    };
                  },
                  async () => {
                    const agora = await lerAbas(resources.api, ministerioId);
                    if (agora.abas.includes(id) !== liga) return false;
                    const desfazer = async () => {
                      await mudarModulo(resources, ministerioId, id, !liga);
                    };
                    return { texto, desfazer };
                  },
                );
              };
              return (
                <Cartao key={id} style={estilos.cartao}>
                  <Rotulo>{ligado ? 'Ligado' : 'Desligado'}</Rotulo>
                  <Chave
                    rotulo={rotulo}
                    ajuda={ligado ? modulo.desligado : modulo.ligado}
                    valor={ligado}
                    aoMudar={mudar}
                    desabilitado={ocupado}
                  />
                  {ultimo === id ? <CaixaDeAviso acao={{ aviso, ocupado, desfazer }} /> : null}
                </Cartao>
              );
            })}
          </>
        );
      }}
    </TelaDaGestao>
  );
}
