/*
 * Lists the folders that match the search as navigation rows, in the order filtrarPastas returns
 * them. When there are none, the message depends on whether something was typed and, if not, on
 * whether the member may write.
 */
import type { Pasta } from '@/core/data/repertoire';
import { contagem } from '@/core/domain/contagem';
import { Folder } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { LinhaDeNavegacao } from '@/design/kit/LinhaDeNavegacao';
import { Marca } from '@/design/kit/Marca';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import { filtrarPastas } from '@/features/repertoire/pastas/pastas';

type VistaDasPastasProps = {
  pastas: readonly Pasta[];
  busca: string;
  podeEscrever: boolean;
  aoAbrir: (id: string) => void;
};

export function VistaDasPastas({ pastas, busca, podeEscrever, aoAbrir }: VistaDasPastasProps) {
  const { primaria } = useCores();
  const achadas = filtrarPastas(pastas, busca);
  // The subtitle joins the song count and the description, and filtering out empty parts means a
  // folder without a description shows the count with no " · " after it.
  if (achadas.length > 0) {
    return (
      <Cartao>
        {achadas.map(({ id, nome, descricao, itens }, indice) => (
          <LinhaDeNavegacao
            key={id}
            primeira={indice === 0}
            inicio={
              <Marca>
                <Folder size={22} color={primaria} />
              </Marca>
            }
            titulo={nome}
            subtitulo={[contagem(itens.length, 'música', 'músicas'), descricao]
              .filter(Boolean)
              .join(' · ')}
            onPress={() => aoAbrir(id)}
          />
        ))}
      </Cartao>
    );
  }
  // Reached only with no matches. A search made of spaces alone counts as none and falls through
  // to the message for an empty list.
  if (busca.trim() !== '') return <Vazio titulo="Nenhuma pasta com esse nome" />;
  return (
    <Vazio titulo="Nenhuma pasta ainda">
      {podeEscrever
        ? 'Pastas juntam músicas por tema ou ocasião: Santa Ceia, Natal, Batismo…'
        : 'Quando a liderança criar pastas, elas aparecem aqui.'}
    </Vazio>
  );
}
