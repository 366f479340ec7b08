import { View } from 'react-native';
import { diaPorExtenso } from '@/core/domain/datas';
import type { Acao } from '@/design/feedback/acao';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { useCampos } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { NoRodape } from '@/design/kit/NoRodape';
import { TextoDeErro } from '@/design/kit/TextoDeErro';
import { useAVista } from '@/design/list/a-vista';
import {
  type Aviso,
  type CamposDoAviso,
  camposDoAviso,
} from '@/features/communication/publicar/avisos/dados';
import {
  MAX_MENSAGEM_DO_AVISO,
  MAX_TITULO_DO_AVISO,
  validarAviso,
} from '@/features/communication/publicar/avisos/regras';

type FormularioDoAvisoProps = {
  /** Missing for a new one. */
  aviso?: Aviso;
  hoje: string;
  acao: Acao;
  aoSalvar: (campos: CamposDoAviso) => void;
};

const QUANTO_TEMPO = [
  { valor: 'sempre', rotulo: 'Fica sempre' },
  { valor: 'ate', rotulo: 'Até uma data' },
] as const;

export function FormularioDoAviso({ aviso, hoje, acao, aoSalvar }: FormularioDoAvisoProps) {
  const { valores, erros, mudar, deTexto, lugar, conferir } = useCampos<CamposDoAviso>(() => {
    const campos = aviso ?? { titulo: '', corpo: '', ativo: true, inicioEm: '', fimEm: '' };
    return { ...camposDoAviso(campos), inicioEm: campos.inicioEm || hoje };
  }, acao.largar);
  const { corpo, inicioEm, fimEm } = valores;
  const agendado = inicioEm > hoje;
  // The last day opens below the choice that asks for it.
  const prazo = useAVista(fimEm !== '' && !aviso?.fimEm);
  const salvar = () => {
    if (conferir(validarAviso(valores, hoje, aviso?.fimEm))) aoSalvar(valores);
  };

  return (
    <View style={{ gap: 16 }}>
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
        valor={inicioEm}
        falado={diaPorExtenso(inicioEm)}
        aoMudar={(dia) => mudar({ inicioEm: dia })}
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
          <View ref={lugar('fimEm')}>
            <CampoDeDataOuHora
              rotulo="Deixa de aparecer depois de"
              modo="date"
              valor={fimEm}
              falado={diaPorExtenso(fimEm)}
              minimo={agendado ? inicioEm : hoje}
              aoMudar={(dia) => mudar({ fimEm: dia })}
              erro={erros.fimEm ?? undefined}
            />
          </View>
        ) : null}
      </View>
      <NoRodape>
        {acao.aviso?.tipo === 'erro' ? <TextoDeErro texto={acao.aviso.texto} /> : null}
        <BotaoLargo testID="aviso-salvar" disabled={acao.ocupado} onPress={salvar}>
          {aviso ? 'Salvar' : agendado ? 'Agendar aviso' : 'Publicar aviso'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}
