/*
 * Shows one version of a song as a card whose head is always visible and whose fields are mounted
 * only while `aberta` is true. The draft belongs to the parent: each field sends its change up
 * through `aoMudar` and shows what comes back in `versao`. Only two passing matters are kept here,
 * whether the key sheet is open and whether removal is awaiting confirmation. Errors reach the
 * fields through `conferido`, which also lets the closed card warn that something inside needs
 * correcting.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { BotaoDeCampo } from '@/design/form/BotaoDeCampo';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import type { Conferido } from '@/design/form/campos';
import { ChevronDown, ChevronUp, Copy, Trash2 } from '@/design/icons';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Folha } from '@/design/kit/Folha';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';
import { BotaoComIcone } from '@/features/repertoire/editor/BotaoComIcone';
import type { LinkAchado } from '@/features/repertoire/editor/busca-online';
import { CampoDeLink, type SiteDoLink } from '@/features/repertoire/editor/CampoDeLink';
import { EscolhaDeClassificacoes } from '@/features/repertoire/editor/EscolhaDeClassificacoes';
import type { ErrosDaVersao } from '@/features/repertoire/editor/erros-da-musica';
import { ReferenciasExtras } from '@/features/repertoire/editor/ReferenciasExtras';
import type { RascunhoDaVersao } from '@/features/repertoire/rascunho';
import { SeletorDeTom } from '@/features/repertoire/SeletorDeTom';

/** What the online search has found for the links of a new song. */
export type Achados = { letra: LinkAchado; cifra: LinkAchado; audio: LinkAchado };

/**
 * `campo` serves as a key twice: into the version draft for the value and into `achados` for the
 * finds. `Achados` has no video, so that name is added by hand.
 */
type CampoComLink = { campo: keyof Achados | 'video'; rotulo: string; site?: SiteDoLink };

/**
 * The order here is the order on screen. An entry without `site`, such as the audio, passes
 * undefined on to `CampoDeLink`.
 */
const LINKS: readonly CampoComLink[] = [
  { campo: 'letra', rotulo: 'Letra', site: 'letras' },
  { campo: 'cifra', rotulo: 'Cifra', site: 'cifraclub' },
  { campo: 'audio', rotulo: 'Áudio' },
  { campo: 'video', rotulo: 'Vídeo (YouTube)', site: 'youtube' },
];

/**
 * The fields whose errors show up in the card's head. A field added to `ErrosDaVersao` has to be
 * listed here as well, or its error goes unnoticed while the card is closed.
 */
const CONFERIDOS: readonly (keyof ErrosDaVersao)[] = ['nome', 'tom', 'bpm', 'duracao'];

type VersaoDoFormularioProps = {
  versao: RascunhoDaVersao;
  /** Its place among the versions, from 1. */
  numero: number;
  /**
   * Handed on to every link field along with its site.
   */
  musica: { titulo: string; artista: string };
  /**
   * The choices on offer; the ones picked for this version are in `versao.classificacoes`.
   */
  classificacoes: readonly string[];
  /**
   * Looks up a field's error and the ref that marks its place. The result is spread into the text
   * fields, after their other props.
   */
  conferido: (campo: keyof ErrosDaVersao) => Conferido;
  /**
   * Partial, so a field without finds simply gets undefined.
   */
  achados?: Partial<Record<CampoComLink['campo'], LinkAchado>>;
  aberta: boolean;
  /** The only version of a song stays. */
  podeRemover: boolean;
  aoAlternar: () => void;
  /**
   * Gets only the fields that changed, so the caller must merge them into the draft. Texts are
   * cleaned first: typing "7a2" as BPM sends `{ bpm: '72' }`, and the duration keeps nothing but
   * digits and colons.
   */
  aoMudar: (mudanca: Partial<RascunhoDaVersao>) => void;
  /**
   * The position within `versao.referencias`, from 0.
   */
  aoTirarLink: (indice: number) => void;
  aoClonar: () => void;
  /**
   * Called only from the confirmation, not from the "Remover" button, which merely opens the
   * question.
   */
  aoRemover: () => void;
};

/** One version in the song's form: a line that says what it is, and its fields once it is open. */
export function VersaoDoFormulario({
  versao,
  numero,
  musica,
  classificacoes,
  conferido,
  achados,
  aberta,
  podeRemover,
  aoAlternar,
  aoMudar,
  aoTirarLink,
  aoClonar,
  aoRemover,
}: VersaoDoFormularioProps) {
  const textos = useTextos();
  const { textoSecundario } = useCores();
  // This flag and the next live outside the collapsible block, so closing the card doesn't reset
  // them.
  const [escolhendoTom, setEscolhendoTom] = useState(false);
  const [removendo, setRemovendo] = useState(false);
  const { nome, tom, bpm, duracao } = versao;
  // Worked out whether or not the card is open, since the closed card doesn't mount the fields
  // that would show their own errors.
  const errada = CONFERIDOS.some((campo) => conferido(campo).erro);
  // The key is chosen with a button rather than typed, so its ref and error can't be spread as for
  // the text fields: the ref goes to the surrounding View, the error to the label and the button.
  const { ref: lugarDoTom, erro: erroDoTom } = conferido('tom');
  const Seta = aberta ? ChevronUp : ChevronDown;
  // Empty parts are dropped before joining: key "D", BPM "72" and no duration or classifications
  // read "Tom D · 72 BPM". The first part always has text, so an empty version still says "Sem
  // tom".
  const resumo = [
    tom ? `Tom ${tom}` : 'Sem tom',
    bpm && `${bpm} BPM`,
    duracao,
    versao.classificacoes.join(', '),
  ];
  return (
    <Cartao>
      <Pressable
        role="button"
        aria-expanded={aberta}
        aria-label={`Versão ${numero}: ${nome || 'sem nome'}. ${aberta ? 'Recolher' : 'Editar'}`}
        onPress={aoAlternar}
        style={({ pressed }) => [estilos.cabeca, pressed && estilos.pressionada]}
      >
        <View style={estilos.textos}>
          <Text numberOfLines={1} style={textos.forte}>
            {nome || 'Versão sem nome'}
          </Text>
          <Text style={textos.textoSecundario}>{resumo.filter(Boolean).join(' · ')}</Text>
        </View>
        {errada && <Text style={textos.erroDoCampo}>Corrigir</Text>}
        <Seta size={20} color={textoSecundario} />
      </Pressable>
      {aberta && (
        <BlocoDeCartao style={estilos.campos}>
          <CampoDeTexto
            rotulo="Nome da versão"
            value={nome}
            onChangeText={(novo) => aoMudar({ nome: novo })}
            placeholder="Original, Tom alterado, Acústica…"
            autoCapitalize="sentences"
            {...conferido('nome')}
          />
          <View ref={lugarDoTom}>
            <CampoRotulado ditoPeloCampo rotulo="Tom" erro={erroDoTom}>
              <BotaoDeCampo
                rotulo={tom ? `Tom ${tom}. Trocar` : 'Escolher o tom'}
                mostrado={tom || 'Escolher o tom'}
                falado=""
                vazio={!tom}
                icone={ChevronDown}
                aberto={escolhendoTom}
                comErro={erroDoTom !== undefined}
                onPress={() => setEscolhendoTom(true)}
              />
            </CampoRotulado>
          </View>
          <View style={estilos.ladoALado}>
            <View style={estilos.metade}>
              <CampoDeTexto
                rotulo="BPM"
                value={bpm}
                onChangeText={(novo) => aoMudar({ bpm: novo.replace(/\D/g, '') })}
                placeholder="72"
                keyboardType="number-pad"
                maxLength={3}
                {...conferido('bpm')}
              />
            </View>
            <View style={estilos.metade}>
              <CampoDeTexto
                rotulo="Duração"
                value={duracao}
                onChangeText={(novo) => aoMudar({ duracao: novo.replace(/[^\d:]/g, '') })}
                placeholder="4:30"
                keyboardType="numbers-and-punctuation"
                maxLength={6}
                {...conferido('duracao')}
              />
            </View>
          </View>
          <EscolhaDeClassificacoes
            opcoes={classificacoes}
            marcadas={versao.classificacoes}
            aoMudar={(nomes) => aoMudar({ classificacoes: nomes })}
          />
          <Text role="heading" style={textos.forte}>
            Links
          </Text>
          {LINKS.map(({ campo, rotulo, site }) => (
            <CampoDeLink
              key={campo}
              rotulo={rotulo}
              valor={versao[campo]}
              aoMudar={(link) => aoMudar({ [campo]: link })}
              site={site}
              musica={musica}
              achado={achados?.[campo]}
            />
          ))}
          <ReferenciasExtras
            versao={versao}
            aoMudar={(referencias) => aoMudar({ referencias })}
            aoRemover={aoTirarLink}
          />
          <CampoDeTexto
            rotulo="Observações da versão"
            value={versao.observacao}
            onChangeText={(observacao) => aoMudar({ observacao })}
            autoCapitalize="sentences"
            multiline
          />
          <View style={estilos.acoes}>
            <BotaoComIcone rotulo="Clonar" Icone={Copy} onPress={aoClonar} />
            {podeRemover && (
              <BotaoComIcone
                perigo
                rotulo="Remover"
                Icone={Trash2}
                onPress={() => setRemovendo(true)}
              />
            )}
          </View>
          {removendo && podeRemover && (
            <ConfirmarNaLinha
              pergunta={`Remover a versão ${nome || 'sem nome'}? Ela só sai de vez quando você salvar.`}
              confirmar="Remover"
              ocupado={false}
              aoConfirmar={aoRemover}
              aoCancelar={() => setRemovendo(false)}
            />
          )}
          <Folha
            aberta={escolhendoTom}
            aoMudar={setEscolhendoTom}
            titulo="Tom"
            subtitulo={`Versão ${nome || 'sem nome'}`}
          >
            <SeletorDeTom
              permitirNenhum
              valor={tom}
              aoEscolher={(escolhido = '') => {
                // The draft keeps the key as text, so a choice of none, arriving as undefined,
                // becomes '' through the default above. The sheet is then closed from here, as
                // part of the choice.
                aoMudar({ tom: escolhido });
                setEscolhendoTom(false);
              }}
            />
          </Folha>
        </BlocoDeCartao>
      )}
    </Cartao>
  );
}

/**
 * Each `metade` starts from a basis of 120, so BPM and duration share a line from 120 + 12 + 120 =
 * 252 units of width; in anything narrower the second wraps below and both grow to full width.
 */
const estilos = StyleSheet.create({
  cabeca: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 64,
    paddingVertical: 12,
    paddingHorizontal: 16,
  },
  pressionada: { opacity: 0.75 },
  textos: { flexGrow: 1, flexShrink: 1, flexBasis: 0, minWidth: 0, gap: 2 },
  campos: { paddingTop: 4, gap: 16 },
  ladoALado: { flexDirection: 'row', flexWrap: 'wrap', gap: 12 },
  metade: { flexGrow: 1, flexShrink: 1, flexBasis: 120 },
  acoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
