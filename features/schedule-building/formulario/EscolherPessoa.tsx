/*
 * Lists the ministry's team with a search box and reports the id of the person pressed. The search
 * text is the only state here; the filtered list is worked out again on each render. Someone
 * already in the schedule, or unable to serve, stays visible with the reason but can't be pressed,
 * so a leader sees why a name is not on offer.
 */
import { useState } from 'react';
import { View } from 'react-native';
import type { VoluntarioDoMes } from '@/core/data/schedule-months';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { UserRoundPlus } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { Rosto } from '@/design/kit/Rosto';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useCores } from '@/design/theme';
import { equipeFiltrada } from '@/features/schedule-building/formulario/participantes';

type EscolherPessoaProps = {
  /**
   * pessoaId is the key of the rows, so a person may appear only once.
   */
  equipe: readonly VoluntarioDoMes[];
  /** Ids of those who are in the schedule already. */
  naEscala: ReadonlySet<string>;
  /** Who can't serve that day, with the reason. */
  impedimentos: Readonly<Record<string, string>>;
  baseUrl: string;
  /**
   * Called only for people without a reason against them; this component doesn't add them to
   * naEscala itself.
   */
  aoEscolher: (pessoaId: string) => void;
};

/** The ministry's team, of which one is added to the schedule. */
export function EscolherPessoa({
  equipe,
  naEscala,
  impedimentos,
  baseUrl,
  aoEscolher,
}: EscolherPessoaProps) {
  const { folha } = useEstilosDaGestao();
  const { primaria } = useCores();
  const [busca, setBusca] = useState('');
  // When nothing is found, the trimmed search decides the message: text means no match, while
  // blanks alone count as no search and show the empty team.
  const achadas = equipeFiltrada(equipe, busca);
  return (
    <View style={folha}>
      <CampoDeBusca
        testID="buscar-na-equipe"
        rotulo="Buscar na equipe"
        placeholder="Buscar por nome ou função"
        valor={busca}
        aoMudar={setBusca}
      />
      {achadas.length === 0 ? (
        busca.trim() ? (
          <Vazio titulo="Ninguém com esse nome">Tente outro nome.</Vazio>
        ) : (
          <Vazio titulo="A equipe está vazia">Adicione voluntários na Gestão do ministério.</Vazio>
        )
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={achadas}
            chave={({ pessoaId }) => pessoaId}
            linha={({ pessoaId, nome, foto, funcoes }, indice) => {
              // Being in the schedule comes first: someone who is in it and also has an impediment
              // of "Viagem" reads "Já está nesta escala". Someone only impeded reads "Não pode:
              // Viagem", and anyone else gets no reason. The same value removes the icon and the
              // press and dims the row, so these can't disagree.
              const motivo = naEscala.has(pessoaId)
                ? 'Já está nesta escala'
                : impedimentos[pessoaId] && `Não pode: ${impedimentos[pessoaId]}`;
              // Without a reason the roles are shown: ['Voz', 'Violão'] gives "Voz · Violão". An
              // empty array joins to an empty string, which is falsy, so the last text takes over.
              const subtitulo = motivo || funcoes.join(' · ') || 'Sem função cadastrada';
              return (
                <Linha
                  primeira={indice === 0}
                  testID={`participante-${pessoaId}`}
                  accessibilityLabel={`${nome}. ${subtitulo}`}
                  inicio={
                    <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={36} fontSize={13} />
                  }
                  titulo={nome}
                  subtitulo={subtitulo}
                  fim={motivo ? undefined : <UserRoundPlus size={18} color={primaria} />}
                  onPress={motivo ? undefined : () => aoEscolher(pessoaId)}
                  style={motivo ? { opacity: 0.5 } : undefined}
                />
              );
            }}
          />
        </Cartao>
      )}
    </View>
  );
}
