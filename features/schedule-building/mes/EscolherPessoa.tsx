/*
 * Shows the step of the sheet in which a leader picks a person for one place. quemPode splits the
 * team into those who can take it, with labels, and those who can't, with a reason. Only the first
 * group can be tapped; a tap hands the person to `aoEscolher` and nothing is saved here. The
 * second group stays folded until asked for. The only state is whether it is unfolded.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { CultoDoMes, VoluntarioDoMes } from '@/core/data/schedule-months';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { ChevronLeft, ChevronRight } from '@/design/icons';
import { BotaoDeTexto } from '@/design/kit/BotaoDeTexto';
import { Cartao } from '@/design/kit/Cartao';
import { Chip } from '@/design/kit/Chip';
import { Linha } from '@/design/kit/Linha';
import { usePassoDaFolha } from '@/design/kit/passos-da-folha';
import { Rosto } from '@/design/kit/Rosto';
import { Vazio } from '@/design/kit/Vazio';
import { useAVista } from '@/design/list/a-vista';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useComecoDaVista } from '@/design/list/lugar-da-lista';
import { useCores } from '@/design/theme';
import {
  avisoDeCasal,
  type EtiquetaDoCandidato,
  quemPode,
} from '@/features/schedule-building/mes/candidatos';
import { type BlocoDoCulto, rotuloDoBloco } from '@/features/schedule-building/mes/postos';

/**
 * From a label's tone to the chip's look; a label without a tone gets no look from here.
 */
const ESTADO = { ok: 'confirmada', casal: 'agora' } as const;

type EscolherPessoaProps = {
  culto: CultoDoMes;
  /**
   * Holds an `item` when somebody already stands in the place; the title then speaks of a swap
   * instead of a choice.
   */
  bloco: BlocoDoCulto;
  /**
   * The whole team, not only those who are free, since those who can't serve are listed too, with
   * the reason.
   */
  equipe: readonly VoluntarioDoMes[];
  baseUrl: string;
  aoVoltar: () => void;
  aoEscolher: (pessoa: VoluntarioDoMes) => void;
};

/** Who may fill a place, the best ones first. */
export function EscolherPessoa({
  culto,
  bloco,
  equipe,
  baseUrl,
  aoVoltar,
  aoEscolher,
}: EscolherPessoaProps) {
  const estilosDaGestao = useEstilosDaGestao();
  const { textoSecundario } = useCores();
  const [comImpedidos, setComImpedidos] = useState(false);
  // The ref goes on a View that is there even while the list is folded, so it already has an
  // element when the list opens inside it.
  const impedidos = useAVista(comImpedidos);
  const comeco = useComecoDaVista(ALTURA_DO_VOLTAR);
  // Gets the same callback as the button at the top, so both ways back end in the same place.
  usePassoDaFolha(aoVoltar);

  // Worked out anew at each render from the service, the place and the team, so the two lists
  // follow a change in any of them.
  const { podem, naoPodem } = quemPode(culto, bloco, equipe);
  // Stands above the list because it concerns the place as a whole; the box is left out when there
  // is nothing to say.
  const casal = avisoDeCasal(culto, bloco, equipe);
  const rotulo = rotuloDoBloco(bloco);
  // Shared by both lists, so that faces have the same size in each.
  const rosto = ({ nome, foto }: VoluntarioDoMes) => (
    <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={36} />
  );
  // The two groups are drawn independently: with nobody free, the empty notice shows and those who
  // can't can still be unfolded. The folding button carries the count, "1 não pode neste dia" or
  // "3 não podem neste dia", and is absent at zero. Rows of the second group have no `onPress`,
  // which is what keeps a person who can't serve from being chosen.
  return (
    <View style={estilosDaGestao.folha}>
      <View>
        <BotaoDeTexto
          Icone={ChevronLeft}
          rotulo="Postos"
          rotuloAcessivel="Voltar aos postos"
          onPress={aoVoltar}
        />
        <Text ref={comeco} role="heading" style={estilosDaGestao.subtituloFolha}>
          {bloco.item ? `Trocar em ${rotulo}` : `Escolher para ${rotulo}`}
        </Text>
      </View>
      {casal ? (
        <View style={[estilosDaGestao.aviso, estilosDaGestao.avisoOk]}>
          <Text style={[estilosDaGestao.textoDoAviso, estilos.casal]}>{casal}</Text>
        </View>
      ) : null}
      {podem.length === 0 ? (
        <Vazio titulo="Ninguém livre para este posto">
          Quem é voluntário da equipe e pode neste dia aparece aqui.
        </Vazio>
      ) : (
        <Cartao>
          <ListaLonga
            semEstado
            itens={podem}
            chave={({ pessoa }) => pessoa.pessoaId}
            linha={({ pessoa, etiquetas }, indice) => (
              <Linha
                primeira={indice === 0}
                testID={`candidato-${pessoa.pessoaId}`}
                accessibilityLabel={`Escolher ${pessoa.nome}`}
                onPress={() => aoEscolher(pessoa)}
                inicio={rosto(pessoa)}
                titulo={<Text style={estilosDaGestao.forte}>{pessoa.nome}</Text>}
                subtitulo={
                  <>
                    <Text style={estilosDaGestao.ajudaDoCampo}>
                      {pessoa.escalasNoMes === 0
                        ? 'Ainda não serve neste mês'
                        : `Serve ${pessoa.escalasNoMes}× neste mês`}
                    </Text>
                    <Etiquetas etiquetas={etiquetas} />
                  </>
                }
                fim={<ChevronRight size={18} color={textoSecundario} />}
              />
            )}
          />
        </Cartao>
      )}
      {naoPodem.length > 0 ? (
        <>
          <BotaoDeTexto
            rotulo={
              comImpedidos
                ? 'Esconder quem não pode'
                : `${naoPodem.length} ${naoPodem.length === 1 ? 'não pode' : 'não podem'} neste dia`
            }
            aberto={comImpedidos}
            onPress={() => setComImpedidos(!comImpedidos)}
          />
          <View ref={impedidos}>
            {comImpedidos ? (
              <Cartao>
                <ListaLonga
                  semEstado
                  itens={naoPodem}
                  chave={({ pessoa }) => pessoa.pessoaId}
                  linha={({ pessoa, motivo }, indice) => (
                    <Linha
                      primeira={indice === 0}
                      inicio={rosto(pessoa)}
                      titulo={pessoa.nome}
                      subtitulo={motivo}
                    />
                  )}
                />
              </Cartao>
            ) : null}
          </View>
        </>
      ) : null}
    </View>
  );
}

/**
 * The text serves as the key, so the labels of one person must differ from each other.
 */
function Etiquetas({ etiquetas }: { etiquetas: readonly EtiquetaDoCandidato[] }) {
  // Without this, a person with no labels would still get an empty View with its top margin.
  if (etiquetas.length === 0) return null;
  return (
    <View style={estilos.etiquetas}>
      {etiquetas.map(({ tom, texto }) => (
        <Chip key={texto} emVariasLinhas estado={tom && ESTADO[tom]}>
          {texto}
        </Chip>
      ))}
    </View>
  );
}

/** The way back stands above the title and is to be seen with it. */
const ALTURA_DO_VOLTAR = 44;

/**
 * Labels that don't fit beside each other wrap onto the next line.
 */
const estilos = StyleSheet.create({
  casal: { flexShrink: 1, paddingVertical: 10 },
  etiquetas: { flexDirection: 'row', flexWrap: 'wrap', gap: 6, marginTop: 4 },
});
