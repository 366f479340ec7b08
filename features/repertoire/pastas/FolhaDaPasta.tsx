/*
 * Lets a folder be renamed or deleted in one sheet. It holds no state of its own: the caller
 * decides whether the sheet is open, which folder it shows and what saving and deleting do. The
 * notice and the delete control read the same busy flag, so both follow one running action.
 */
import { View } from 'react-native';
import type { Pasta } from '@/core/data/repertoire';
import { ApagarComPergunta } from '@/design/feedback/ApagarComPergunta';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Folha } from '@/design/kit/Folha';
import {
  type DadosDaPasta,
  FormularioDaPasta,
} from '@/features/repertoire/pastas/FormularioDaPasta';

type FolhaDaPastaProps = {
  aberta: boolean;
  /**
   * Handed to the sheet as `aoMudar`, so whatever change the sheet reports is treated as a request
   * to close.
   */
  aoFechar: () => void;
  pasta: Pasta;
  acao: Acao;
  aoSalvar: (dados: DadosDaPasta, aoAbrir: DadosDaPasta) => void;
  aoApagar: () => void;
};

/** Renames a folder, or deletes it. */
export function FolhaDaPasta({
  aberta,
  aoFechar,
  pasta,
  acao: { ocupado, aviso, desfazer, largar },
  aoSalvar,
  aoApagar,
}: FolhaDaPastaProps) {
  const estilos = useEstilosDaGestao();
  return (
    <Folha aberta={aberta} aoMudar={aoFechar} titulo="Editar pasta">
      <View style={estilos.folha}>
        <CaixaDeAviso acao={{ aviso, ocupado, desfazer }} />
        <FormularioDaPasta
          pasta={pasta}
          rotulo="Salvar"
          ocupado={ocupado}
          aoMudar={largar}
          aoSalvar={aoSalvar}
        />
        <ApagarComPergunta
          rotulo="Apagar pasta"
          pergunta={`Apagar a pasta ${pasta.nome}? As músicas continuam no repertório.`}
          ocupado={ocupado}
          aoApagar={aoApagar}
        />
      </View>
    </Folha>
  );
}
