import { useState } from 'react';
import { Text } from 'react-native';
import { novosEnvios } from '@/core/data/criar-conferindo';
import type { Pasta } from '@/core/data/repertoire';
import { escrever } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import type { Gestao } from '@/features/management/gestao';
import { useAcaoDoRepertorio } from '@/features/repertoire/leituras';
import {
  type DadosDaPasta,
  FormularioDaPasta,
} from '@/features/repertoire/pastas/FormularioDaPasta';
import { criacaoDaPasta } from '@/features/repertoire/pastas/gravar-pasta';

type NovaPastaProps = { gestao: Gestao; aoCriar: (id: string) => void };

export function NovaPasta({ gestao, aoCriar }: NovaPastaProps) {
  const { resources, ministerio } = gestao;
  const estilos = useEstilosDaGestao();
  const acao = useAcaoDoRepertorio(ministerio.id);
  const { ocupado, aviso, largar } = acao;
  const [envios] = useState(() => novosEnvios<Pasta>());
  const criar = (dados: DadosDaPasta) => {
    const lugar = { resources, ministerioId: ministerio.id };
    return escrever(acao, criacaoDaPasta(lugar, { ...dados, itens: [] }, envios), (pasta) => {
      aoCriar(pasta.id);
      return `${pasta.nome} criada.`;
    });
  };

  return (
    <>
      <Text role="heading" style={estilos.titulo}>
        Nova pasta
      </Text>
      <Text style={estilos.textoSecundario}>
        Junte músicas por tema ou ocasião: Santa Ceia, Natal, Batismo, Ofertório…
      </Text>
      <FormularioDaPasta rotulo="Criar pasta" ocupado={ocupado} aoMudar={largar} aoSalvar={criar}>
        <CaixaDeAviso aviso={aviso} />
      </FormularioDaPasta>
    </>
  );
}
