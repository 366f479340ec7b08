/*
 * Edits the fields of one notice, new or existing, and hands them up once they pass
 * `validarAviso`; it writes nothing itself. The choice of how long a notice stays is not a field
 * of its own but follows from `fimEm`: empty means for good, a day means until then. Both the
 * start and today's date steer the button's text and the earliest end that can be picked.
 */
import { View } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Formulario } from '@/design/form/Formulario';
import { Opcoes } from '@/design/form/Opcoes';
import { useAVista } from '@/design/list/a-vista';
import {
  MAX_MENSAGEM_DO_AVISO,
  MAX_TITULO_DO_AVISO,
  validarAviso,
} from '@/features/communication/publicar/avisos/regras';
import type { Aviso, CamposDoAviso } from '@/features/communication/registros';

type FormularioDoAvisoProps = {
  /** Missing for a new one. */
  aviso?: Aviso;
  hoje: string;
  acao: Acao;
  aoSalvar: (campos: CamposDoAviso) => Promise<void>;
};

/**
 * Choosing `sempre` empties `fimEm`. Choosing `ate` keeps a day already set, or else begins with
 * the first one possible: with today at 2025-03-10 and a start on 2025-03-15, that is 2025-03-15.
 */
const QUANTO_TEMPO = [
  { valor: 'sempre', rotulo: 'Fica sempre' },
  { valor: 'ate', rotulo: 'Até uma data' },
] as const;

export function FormularioDoAviso({ aviso, hoje, acao, aoSalvar }: FormularioDoAvisoProps) {
  // The start uses `||` because a notice without one has an empty text, which `??` would keep.
  // `AvisosDaGestao` gives the form a key from the sheet's number, so another number mounts it
  // anew with fresh values.
  const { valores, mudar, deTexto, em, conferir } = useCampos<CamposDoAviso>(
    () => ({
      titulo: aviso?.titulo ?? '',
      corpo: aviso?.corpo ?? '',
      ativo: aviso?.ativo ?? true,
      inicioEm: aviso?.inicioEm || hoje,
      fimEm: aviso?.fimEm ?? '',
    }),
    acao.largar,
  );
  const { corpo, inicioEm, fimEm } = valores;
  // Days are YYYY-MM-DD, so comparing texts compares dates. A start today is not scheduled;
  // tomorrow is.
  const agendado = inicioEm > hoje;
  // The last day opens below the choice that asks for it.
  const prazo = useAVista(fimEm !== '' && !aviso?.fimEm);
  // `aoSalvar` runs only if the check passes. The validation also gets the end day stored before,
  // beside the one now in the form.
  const salvar = () => conferir(validarAviso(valores, hoje, aviso?.fimEm)) && aoSalvar(valores);

  return (
    <Formulario
      acao={acao}
      testID="aviso-salvar"
      rotulo={aviso ? 'Salvar' : agendado ? 'Agendar aviso' : 'Publicar aviso'}
      aoSalvar={salvar}
    >
      <CampoDeTexto
        rotulo="Título"
        {...deTexto('titulo')}
        placeholder="O que aparece em destaque"
        maxLength={MAX_TITULO_DO_AVISO}
        autoCapitalize="sentences"
      />
      <CampoDeTexto
        rotulo="Mensagem"
        {...deTexto('corpo')}
        placeholder="Escreva como falaria com as pessoas"
        multiline
        maxLength={MAX_MENSAGEM_DO_AVISO}
        ajuda={`${corpo.length}/${MAX_MENSAGEM_DO_AVISO}`}
        autoCapitalize="sentences"
      />
      <CampoDeDataOuHora
        rotulo="Começa a aparecer"
        modo="date"
        {...em('inicioEm')}
        falado={diaPorExtenso(inicioEm)}
      />
      <View ref={prazo} style={{ gap: 16 }}>
        <Opcoes
          rotulo="Por quanto tempo"
          opcoes={QUANTO_TEMPO}
          valor={fimEm ? 'ate' : 'sempre'}
          aoMudar={(tempo) =>
            mudar({ fimEm: tempo === 'sempre' ? '' : fimEm || (agendado ? inicioEm : hoje) })
          }
        />
        {fimEm ? (
          <CampoDeDataOuHora
            rotulo="Deixa de aparecer depois de"
            modo="date"
            {...em('fimEm')}
            falado={diaPorExtenso(fimEm)}
            minimo={agendado ? inicioEm : hoje}
          />
        ) : null}
      </View>
    </Formulario>
  );
}
