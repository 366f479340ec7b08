/*
 * Draws the sheet in which a leader writes a verse and picks its day. The fields live in
 * useCampos; pressing the button checks them with validarVersiculo, and aoPublicar is called only
 * if conferir lets them through. The writing itself belongs to the parent, which hands in the
 * action that the form shares with it.
 */
import type { ComponentProps } from 'react';
import { dataComSemana, diaPorExtenso } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Folha } from '@/design/kit/Folha';
import type { CamposDoVersiculo } from '@/features/community/grupo/registros';
import { validarVersiculo } from '@/features/community/grupo/regras';
import { useChurchToday } from '@/session/use-church-today';

type NovoVersiculoProps = {
  /**
   * The parent decides whether the sheet is open and hears when it has finished closing.
   */
  folha: Pick<ComponentProps<typeof Folha>, 'aberta' | 'aoMudar' | 'aoTerminarDeFechar'>;
  /** The day that the form begins with. */
  dia: string;
  acao: Acao;
  /**
   * Gets the values as they were written: the validator trims only for its check.
   */
  aoPublicar: (campos: CamposDoVersiculo) => Promise<void>;
};

export function NovoVersiculo({ folha, dia, acao, aoPublicar }: NovoVersiculoProps) {
  const hoje = useChurchToday();
  // The day is filled in from the start, so publishing at once needs only a reference and a text.
  const { valores, deTexto, em, conferir } = useCampos<CamposDoVersiculo>(
    { referencia: '', data: dia, texto: '' },
    acao.largar,
  );
  const { data } = valores;
  // Follows the day in the field, not the one the form began with. If today is 2027-03-10, picking
  // 2027-03-11 turns the title and the button to scheduling, and going back to the 10th turns them
  // to publishing. An empty day sorts before today and counts as publishing.
  const agendar = data > hoje;
  return (
    <Folha
      {...folha}
      titulo={agendar ? 'Agendar versículo' : 'Versículo de hoje'}
      subtitulo="Aparece no app no dia escolhido."
    >
      <Formulario
        acao={acao}
        testID="versiculo-publicar"
        rotulo={agendar ? 'Agendar' : 'Publicar'}
        aoSalvar={() => conferir(validarVersiculo(valores)) && aoPublicar(valores)}
      >
        <CampoDeTexto
          rotulo="Referência"
          {...deTexto('referencia')}
          placeholder="Salmos 23:1"
          autoCapitalize="sentences"
        />
        <CampoDeDataOuHora
          rotulo="Dia"
          modo="date"
          {...em('data')}
          vazio="Escolher o dia"
          escrito={dataComSemana(data)}
          falado={diaPorExtenso(data)}
        />
        <CampoDeTexto
          rotulo="Texto"
          {...deTexto('texto')}
          placeholder="O Senhor é o meu pastor; nada me faltará."
          autoCapitalize="sentences"
          multiline
        />
      </Formulario>
    </Folha>
  );
}
