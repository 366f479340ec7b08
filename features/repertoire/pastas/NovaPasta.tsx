/*
 * Offers the form for a new folder and creates it in the current ministry. What is typed is laid
 * over a blank folder, goes through `criacaoDaPasta`, and the new id is then given to the caller
 * so that it can show the folder.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import { novosEnvios } from '@/core/data/criar-conferindo';
import { type Pasta, pastaDoDto } from '@/core/data/repertoire';
import { escrever } from '@/design/feedback/acao';
import { useTextos } from '@/design/textos';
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
  const textos = useTextos();
  const acao = useAcaoDoRepertorio(ministerio.id);
  // Made once and kept through all renders, since it belongs to this form. A fresh one on each
  // render would lose what it holds about earlier sends.
  const [envios] = useState(() => novosEnvios<Pasta>());
  const criar = (dados: DadosDaPasta) => {
    const lugar = { resources, ministerioId: ministerio.id };
    // The blank folder supplies the fields that the form doesn't ask for. Its id is taken off
    // because a folder to be saved has none yet.
    const { id: _, ...nova } = pastaDoDto.com(pastaDoDto({}), dados);
    return escrever(acao, criacaoDaPasta(lugar, nova, envios), (pasta) => {
      aoCriar(pasta.id);
      return `${pasta.nome} criada.`;
    });
  };

  return (
    <>
      <Text role="heading" style={textos.titulo}>
        Nova pasta
      </Text>
      <Text style={textos.textoSecundario}>
        Junte músicas por tema ou ocasião: Santa Ceia, Natal, Batismo, Ofertório…
      </Text>
      <FormularioDaPasta rotulo="Criar pasta" acao={acao} aoSalvar={criar} />
    </>
  );
}
