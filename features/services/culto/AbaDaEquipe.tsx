import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { contagem } from '@/core/domain/contagem';
import { corComOpacidade } from '@/design/colors';
import { Pencil, UserRoundPlus } from '@/design/icons';
import { Cartao } from '@/design/kit/Cartao';
import { Linha } from '@/design/kit/Linha';
import { nomeCurto } from '@/design/kit/nomes';
import { Vazio } from '@/design/kit/Vazio';
import { ListaLonga } from '@/design/list/ListaLonga';
import { useTextos } from '@/design/textos';
import { porEsquema, theme, useCores, useEsquemaDeCor } from '@/design/theme';
import { Carregando } from '@/features/management/Carregando';
import { ErroDeLeitura } from '@/features/management/ErroDeLeitura';
import { iconeDaFuncao } from '@/features/schedules/icone-da-funcao';
import type { EstadoNaEscala } from '@/features/schedules/linha-da-escala';
import type { LeituraDaEquipe } from '@/features/services/culto/AbaDeDetalhes';
import { AvatarDaEquipe } from '@/features/services/culto/AvatarDaEquipe';
import { ChipDeEscolha } from '@/features/services/culto/ChipDeEscolha';
import {
  ESTADO_NA_EQUIPE,
  type FuncaoDaEquipe,
  type MembroDaEquipe,
  type ParticipantesDaEscala,
  type VagaDaFuncao,
} from '@/features/services/culto/equipe';
import { SeloDoResumo } from '@/features/services/culto/SeloDoResumo';
import { textosDaLinha } from '@/features/services/textos-da-linha';

/** What the rows need to know of who looks at them. */
type Vista = {
  /** The member's own person. */
  euId: string | undefined;
  baseUrl: string;
  /** Why somebody asked for a substitute is for those who look for one. */
  mostrarMotivo: boolean;
  /** Leaders only. */
  aoEscalar?: () => void;
};

type AbaDaEquipeProps = Vista & {
  participantes: ParticipantesDaEscala;
  equipe: LeituraDaEquipe;
  vagas: readonly VagaDaFuncao[];
};

/** Who serves, by person or by role, and which places are still open. */
export function AbaDaEquipe({ participantes, equipe, vagas, ...vista }: AbaDaEquipeProps) {
  const [porFuncao, setPorFuncao] = useState(false);
  if (equipe.erro) {
    return (
      <ErroDeLeitura
        texto="Não foi possível carregar quem está na escala."
        aoTentar={equipe.aoTentar}
      />
    );
  }
  if (!equipe.pronta) return <Carregando texto="Carregando a equipe…" />;

  const { membros, funcoes } = participantes;
  if (membros.length === 0 && vagas.length === 0) {
    return (
      <Vazio titulo="Ninguém nesta escala ainda">
        Quando a liderança publicar a escala, a equipe aparece aqui.
      </Vazio>
    );
  }
  return (
    <>
      <View style={estilos.escolhas}>
        <ChipDeEscolha
          rotulo={`Pessoas · ${membros.length}`}
          ativo={!porFuncao}
          onPress={() => setPorFuncao(false)}
          testID="equipe-por-pessoa"
        />
        <ChipDeEscolha
          rotulo={`Funções · ${funcoes.length}`}
          ativo={porFuncao}
          onPress={() => setPorFuncao(true)}
          testID="equipe-por-funcao"
        />
        {vista.aoEscalar ? <Alterar onPress={vista.aoEscalar} /> : null}
      </View>
      <Resumo participantes={participantes} vagas={vagas} />
      {porFuncao ? (
        <PorFuncao funcoes={funcoes} vagas={vagas} vista={vista} />
      ) : (
        <Cartao>
          <ListaLonga
            itens={[...membros, ...vagas]}
            chave={(item) => ('pessoaId' in item ? item.pessoaId : `vaga ${item.funcao}`)}
            linha={(item, i) =>
              'pessoaId' in item ? (
                <LinhaDaPessoa membro={item} indice={i} vista={vista} />
              ) : (
                <LinhaDaVaga
                  vaga={item}
                  indice={i - membros.length}
                  primeira={i === 0}
                  aoEscalar={vista.aoEscalar}
                />
              )
            }
          />
        </Cartao>
      )}
    </>
  );
}

function Alterar({ onPress }: { onPress: () => void }) {
  const { primaria } = useCores();
  const { botaoTextoRotulo } = useTextos();
  return (
    <Pressable
      role="button"
      aria-label="Alterar a escala no Escalar"
      testID="alterar-equipe"
      onPress={onPress}
      style={({ pressed }) => [estilos.alterar, pressed && { opacity: 0.75 }]}
    >
      <Pencil size={15} color={primaria} />
      <Text style={botaoTextoRotulo}>Alterar</Text>
    </Pressable>
  );
}

function Resumo({ participantes, vagas }: Pick<AbaDaEquipeProps, 'participantes' | 'vagas'>) {
  const { confirmados, pendentes, substitutos } = participantes;
  const abertas = vagas.reduce((soma, vaga) => soma + vaga.vagas, 0);
  const selos = [
    { n: confirmados, cor: 'ok', texto: contagem(confirmados, 'confirmado', 'confirmados') },
    { n: pendentes, cor: 'compromisso', texto: contagem(pendentes, 'pendente', 'pendentes') },
    {
      n: substitutos,
      cor: 'alerta',
      texto: contagem(substitutos, 'pediu substituto', 'pediram substituto'),
    },
    { n: abertas, cor: 'alerta', texto: contagem(abertas, 'vaga', 'vagas') },
  ] as const;
  return (
    <View style={estilos.selos}>
      {selos.map(({ n, cor, texto }) =>
        n > 0 ? <SeloDoResumo key={texto} cor={cor} texto={texto} /> : null,
      )}
    </View>
  );
}

type PessoaNaLista = { pessoaId: string; nome: string };

const tituloDe = ({ pessoaId, nome }: PessoaNaLista, { euId }: Vista) =>
  pessoaId === euId ? 'Você' : nomeCurto(nome) || nome;

type LinhaDaPessoaProps = { membro: MembroDaEquipe; indice: number; vista: Vista };

function LinhaDaPessoa({ membro, indice, vista }: LinhaDaPessoaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { textoSecundario } = useCores();
  const { nome, foto, estado, funcoes, motivo } = membro;
  const titulo = tituloDe(membro, vista);
  const Icone = funcoes[0] ? iconeDaFuncao(funcoes[0]) : null;
  return (
    <Linha
      primeira={indice === 0}
      testID={`pessoa-da-escala-${indice + 1}`}
      accessibilityLabel={[titulo, ESTADO_NA_EQUIPE[estado].rotulo, ...funcoes].join(', ')}
      style={estilos.linha}
      inicio={<AvatarDaEquipe nome={nome} foto={foto} estado={estado} baseUrl={vista.baseUrl} />}
      titulo={<Text style={estilos.titulo}>{titulo}</Text>}
      subtitulo={
        <>
          <Situacao estado={estado} detalhe={funcoes.join(' · ')} />
          {vista.mostrarMotivo && estado === 'substituto' && motivo ? (
            <Text style={[estilos.detalhe, { fontStyle: 'italic' }]}>{`“${motivo}”`}</Text>
          ) : null}
        </>
      }
      fim={Icone && <Icone size={20} color={textoSecundario} />}
    />
  );
}

/** How somebody answered, in the answer's colour, and for what. */
function Situacao({ estado, detalhe }: { estado: EstadoNaEscala; detalhe?: string }) {
  const estilos = porTema[useEsquemaDeCor()];
  const cores = useCores();
  const { rotulo, cor } = ESTADO_NA_EQUIPE[estado];
  return (
    <Text numberOfLines={2} style={estilos.detalhe}>
      <Text style={{ fontFamily: theme.fonts.semibold, color: cores[cor] }}>{rotulo}</Text>
      {detalhe ? ` · ${detalhe}` : null}
    </Text>
  );
}

type LinhaDaVagaProps = {
  vaga: VagaDaFuncao;
  indice: number;
  primeira: boolean;
  aoEscalar?: () => void;
};

function LinhaDaVaga({ vaga, indice, primeira, aoEscalar }: LinhaDaVagaProps) {
  const estilos = porTema[useEsquemaDeCor()];
  const { alerta } = useCores();
  const { funcao, vagas } = vaga;
  const titulo = vagas === 1 ? 'Vaga aberta' : `${vagas} vagas abertas`;
  return (
    <Linha
      primeira={primeira}
      testID={`vaga-${indice + 1}`}
      accessibilityLabel={`${titulo} de ${funcao}${aoEscalar ? ', toque para escalar' : ''}`}
      onPress={aoEscalar}
      style={estilos.linha}
      inicio={
        <View style={estilos.vaga}>
          <UserRoundPlus size={19} color={alerta} />
        </View>
      }
      titulo={<Text style={[estilos.titulo, { color: alerta }]}>{titulo}</Text>}
      subtitulo={
        <Text style={estilos.detalhe}>{aoEscalar ? `${funcao} · toque para escalar` : funcao}</Text>
      }
    />
  );
}

type PorFuncaoProps = {
  funcoes: readonly FuncaoDaEquipe[];
  vagas: readonly VagaDaFuncao[];
  vista: Vista;
};

function PorFuncao({ funcoes, vagas, vista }: PorFuncaoProps) {
  return (
    <>
      {funcoes.map((funcao) => (
        <CartaoDaFuncao key={funcao.funcao} funcao={funcao} vista={vista} />
      ))}
      {vagas.length > 0 ? (
        <Cartao>
          {vagas.map((vaga, i) => (
            <LinhaDaVaga
              key={vaga.funcao}
              vaga={vaga}
              indice={i}
              primeira={i === 0}
              aoEscalar={vista.aoEscalar}
            />
          ))}
        </Cartao>
      ) : null}
    </>
  );
}

function CartaoDaFuncao({ funcao, vista }: { funcao: FuncaoDaEquipe; vista: Vista }) {
  const estilos = porTema[useEsquemaDeCor()];
  const { texto } = useCores();
  const { funcao: nome, pessoas } = funcao;
  const Icone = iconeDaFuncao(nome);
  const confirmados = pessoas.filter(({ estado }) => estado === 'confirmada').length;
  return (
    <Cartao>
      <View
        accessible
        role="heading"
        aria-label={`${nome}, ${confirmados} de ${pessoas.length} confirmados`}
        style={estilos.cabeca}
      >
        <Icone size={18} color={texto} />
        <Text style={[estilos.titulo, { flex: 1 }]}>{nome}</Text>
        <Text style={estilos.numero}>{`${confirmados}/${pessoas.length}`}</Text>
      </View>
      {pessoas.map((pessoa, i) => {
        const titulo = tituloDe(pessoa, vista);
        return (
          <Linha
            // biome-ignore lint/suspicious/noArrayIndexKey: the same person may hold a role twice.
            key={i}
            accessibilityLabel={`${titulo}: ${ESTADO_NA_EQUIPE[pessoa.estado].rotulo}`}
            inicio={
              <AvatarDaEquipe
                nome={pessoa.nome}
                foto={pessoa.foto}
                estado={pessoa.estado}
                baseUrl={vista.baseUrl}
                tamanho={36}
              />
            }
            titulo={<Text style={estilos.titulo}>{titulo}</Text>}
            subtitulo={<Situacao estado={pessoa.estado} />}
          />
        );
      })}
    </Cartao>
  );
}

const estilos = StyleSheet.create({
  escolhas: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 8 },
  alterar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 6,
    minHeight: 44,
    marginLeft: 'auto',
    paddingHorizontal: 4,
  },
  selos: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});

const porTema = porEsquema(({ cores, esquema }) =>
  StyleSheet.create({
    ...textosDaLinha[esquema],
    linha: { minHeight: 64 },
    vaga: {
      width: 42,
      height: 42,
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: 21,
      backgroundColor: corComOpacidade(cores.alerta, 0.12),
    },
    cabeca: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 10,
      minHeight: 48,
      paddingVertical: 10,
      paddingHorizontal: 16,
    },
  }),
);
