import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { collator } from '@/core/domain/collator';
import type { Acao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { useErros } from '@/design/form/campos';
import { Opcoes } from '@/design/form/Opcoes';
import { BotaoLargo } from '@/design/kit/BotaoLargo';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { EscolherDaLista, pessoaDaLista } from '@/design/kit/EscolherDaLista';
import { NoRodape } from '@/design/kit/NoRodape';
import { Rosto } from '@/design/kit/Rosto';
import type { Gestao } from '@/features/management/gestao';
import type { PessoaDaEquipeDoMes } from '@/features/schedule-building/equipe-do-mes';
import { CampoDeQuando } from '@/features/schedule-building/indisponibilidades/CampoDeQuando';
import type {
  EscalaAtingida,
  RegistroDeIndisponibilidade,
} from '@/features/schedule-building/indisponibilidades/mes-de-indisponibilidades';
import {
  desfazerRegistro,
  procurarRegistro,
  registrar,
} from '@/features/schedule-building/indisponibilidades/mudar-indisponibilidades';
import {
  type ErrosDaNova,
  errosDaNova,
  MAX_MOTIVO,
  MAX_OBSERVACAO,
  MOTIVOS,
  mensagemDoRegistro,
  novaVazia,
  paraApi,
  preenchida,
  type RascunhoDaIndisponibilidade,
  textoDaPrevia,
} from '@/features/schedule-building/indisponibilidades/rascunho';
import { usePrevia } from '@/features/schedule-building/indisponibilidades/use-previa';

const MAX_CANDIDATOS = 8;

type FormularioDaIndisponibilidadeProps = {
  gestao: Gestao;
  equipe: readonly PessoaDaEquipeDoMes[];
  hoje: string;
  envios: EnviosDoFormulario<RegistroDeIndisponibilidade>;
  acao: Acao;
  aoRegistrar: () => void;
};

/** A leader records for somebody of the team when he or she can't serve. Made anew at each opening. */
export function FormularioDaIndisponibilidade({
  gestao: { resources, ministerio },
  equipe,
  hoje,
  envios,
  acao,
  aoRegistrar,
}: FormularioDaIndisponibilidadeProps) {
  const estilos = useEstilosDaGestao();
  const [rascunho, setRascunho] = useState(novaVazia);
  const [limpezas, setLimpezas] = useState(0);
  const { erros, lugar, conferido, conferir, esquecer } = useErros<ErrosDaNova>();
  const previa = usePrevia(resources, ministerio.id, rascunho);
  const pessoa = equipe.find(({ pessoaId }) => pessoaId === rascunho.pessoaId);
  const { ocupado } = acao;

  /** `campo`: what it answers to; what that complained of goes. */
  const mudar = (novo: RascunhoDaIndisponibilidade, ...campo: (keyof ErrosDaNova)[]) => {
    acao.largar();
    esquecer(campo);
    setRascunho(novo);
  };

  const registrarAgora = async () => {
    if (!conferir(errosDaNova(rascunho, hoje))) return;
    const nova = paraApi(rascunho);
    const previstas: readonly EscalaAtingida[] = previa?.escalas ?? [];
    const dizer = (registro: RegistroDeIndisponibilidade, saidas = previstas) => ({
      texto: mensagemDoRegistro(pessoa?.nome ?? '', rascunho, saidas),
      desfazer: () => desfazerRegistro(resources, ministerio.id, registro),
    });
    const registrou = await acao.executar(
      async () => {
        const feita = await registrar(resources, ministerio.id, nova, previstas, envios);
        return dizer(feita.registro, feita.saidas);
      },
      async () => {
        const registro = await procurarRegistro(resources, ministerio.id, nova);
        return registro ? dizer(registro) : false;
      },
    );
    if (registrou) aoRegistrar();
  };

  return (
    <View style={estilos.folha}>
      <View ref={lugar('pessoa')}>
        <CampoRotulado rotulo="Quem vai ficar indisponível?">
          {pessoa ? (
            <Escolhida
              pessoa={pessoa}
              baseUrl={resources.scope.baseUrl}
              ocupado={ocupado}
              aoTrocar={() => mudar({ ...rascunho, pessoaId: '' })}
            />
          ) : (
            <EscolherDaLista
              // What was being searched for goes too.
              key={limpezas}
              radio
              itens={[...equipe]
                .sort((a, b) => collator.compare(a.nome, b.nome))
                .map(({ pessoaId: id, nome, foto }) => ({
                  ...pessoaDaLista({ id, nome, foto }, resources.scope.baseUrl),
                  rotuloAcessivel: `Escolher ${nome}`,
                }))}
              marcadas={[]}
              maximo={MAX_CANDIDATOS}
              rotuloDaBusca="Buscar na equipe"
              placeholder="Buscar pelo nome"
              semAchado="Ninguém com esse nome na equipe."
              vazio="Ninguém na equipe ainda."
              erro={erros.pessoa ?? undefined}
              aoEscolher={(pessoaId) => mudar({ ...rascunho, pessoaId }, 'pessoa')}
            />
          )}
        </CampoRotulado>
      </View>
      <View ref={lugar('quando')}>
        <CampoDeQuando
          rascunho={rascunho}
          hoje={hoje}
          erro={erros.quando ?? undefined}
          ocupado={ocupado}
          aoMudar={(novo) => mudar(novo, 'quando')}
        />
      </View>
      {previa && pessoa ? <Previa {...textoDaPrevia(pessoa.nome, previa)} /> : null}
      <CampoDeTexto
        rotulo="Por quê? (opcional)"
        placeholder="Ex.: viagem, férias, plantão"
        {...conferido('motivo')}
        value={rascunho.motivo}
        onChangeText={(motivo) => mudar({ ...rascunho, motivo }, 'motivo')}
        maxLength={MAX_MOTIVO}
        editable={!ocupado}
      />
      <Opcoes
        botoes
        rotuloOculto
        rotulo="Motivos comuns"
        opcoes={MOTIVOS.map((valor) => ({ valor, rotulo: valor }))}
        valor={rascunho.motivo}
        aoMudar={(motivo) =>
          mudar({ ...rascunho, motivo: rascunho.motivo === motivo ? '' : motivo }, 'motivo')
        }
      />
      <CampoDeTexto
        rotulo="Observação (opcional)"
        placeholder="Algum detalhe para a liderança"
        {...conferido('obs')}
        value={rascunho.obs}
        onChangeText={(obs) => mudar({ ...rascunho, obs }, 'obs')}
        multiline
        maxLength={MAX_OBSERVACAO}
        editable={!ocupado}
      />
      {acao.aviso?.tipo === 'erro' ? <CaixaDeAviso aviso={acao.aviso} /> : null}
      {preenchida(rascunho) ? (
        <BotaoLargo
          secundaria
          disabled={ocupado}
          onPress={() => {
            setLimpezas(limpezas + 1);
            mudar(novaVazia(), 'pessoa', 'quando', 'motivo', 'obs');
          }}
        >
          Limpar
        </BotaoLargo>
      ) : null}
      <NoRodape>
        <BotaoLargo ocupado={ocupado} onPress={registrarAgora}>
          {ocupado ? 'Registrando…' : 'Registrar'}
        </BotaoLargo>
      </NoRodape>
    </View>
  );
}

type EscolhidaProps = {
  pessoa: PessoaDaEquipeDoMes;
  baseUrl: string;
  ocupado: boolean;
  aoTrocar: () => void;
};

function Escolhida({ pessoa: { nome, foto }, baseUrl, ocupado, aoTrocar }: EscolhidaProps) {
  const { forte } = useEstilosDaGestao();
  return (
    <View style={estilosDoFormulario.escolhida}>
      <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={36} />
      <Text style={[forte, estilosDoFormulario.nome]}>{nome}</Text>
      <BotaoPequeno
        label="Trocar"
        rotuloAcessivel={`Trocar ${nome} por outra pessoa`}
        disabled={ocupado}
        onPress={aoTrocar}
      />
    </View>
  );
}

/** What recording this will do, before it is done. */
function Previa({ titulo, detalhe, alerta }: ReturnType<typeof textoDaPrevia>) {
  const estilos = useEstilosDaGestao();
  return (
    <View
      accessible
      role="status"
      aria-live="polite"
      style={[
        estilos.aviso,
        alerta ? estilos.avisoErro : estilos.avisoOk,
        estilosDoFormulario.previa,
      ]}
    >
      <Text style={estilos.textoDoAviso}>{titulo}</Text>
      {detalhe ? <Text style={estilos.textoSecundario}>{detalhe}</Text> : null}
    </View>
  );
}

const estilosDoFormulario = StyleSheet.create({
  escolhida: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  nome: { flex: 1 },
  previa: { flexDirection: 'column', alignItems: 'flex-start', gap: 4, paddingVertical: 12 },
});
