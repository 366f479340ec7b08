import { type ReactNode, useContext, useState } from 'react';
import { View } from 'react-native';
import type { Culto, MusicaDoCulto } from '@/core/data/services';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { Carregando } from '@/design/feedback/Carregando';
import { useLeituraAoAbrir } from '@/design/feedback/leitura-ao-abrir';
import type { Abertura } from '@/design/kit/abertura';
import { Folha } from '@/design/kit/Folha';
import { PassosDaFolhaContext } from '@/design/kit/passos-da-folha';
import { Vazio } from '@/design/kit/Vazio';
import { lerRepertorioRecente } from '@/features/repertoire/ler-repertorio';
import { ComRepertorio, type LeituraDoRepertorio } from '@/features/services/ComRepertorio';
import { AlterarMusicas } from '@/features/services/editores/AlterarMusicas';
import { EditarRoteiro } from '@/features/services/editores/EditarRoteiro';
import {
  type CultoAberto,
  comecarEdicao,
  type EdicaoDoCulto,
  type SalvarCulto,
} from '@/features/services/gravar-culto';
import { horaEMinutos } from '@/features/services/horario';
import { type DescreverMusica, resolverMusica } from '@/features/services/musicas-do-culto';
import { roteiroDasMusicas } from '@/features/services/roteiro';
import { SemCulto } from '@/features/services/SemCulto';

export type FolhaDoCulto = 'musicas' | 'roteiro';

type FolhasDoCultoProps = {
  aberto: CultoAberto;
  /** Ends when the repertoire has what there is of a service's songs. */
  conhecerMusicas: (culto: Culto) => Promise<void>;
  salvar: SalvarCulto;
  folha: Abertura<FolhaDoCulto>;
  /** Which service it is, in one line. */
  nome: string;
  musicas: readonly MusicaDoCulto[];
  repertorio: LeituraDoRepertorio;
  horaInicio?: string;
  descreverMusica: DescreverMusica;
};

/** The two sheets in which a service is changed. */
export function FolhasDoCulto({
  aberto,
  conhecerMusicas,
  salvar: { acao, salvarMusicas, salvarRoteiro },
  folha,
  nome,
  musicas,
  repertorio,
  horaInicio,
  descreverMusica,
}: FolhasDoCultoProps) {
  const { ocupado } = acao;
  const buscar = (musica: MusicaDoCulto) => resolverMusica(musica, repertorio?.data);
  // Nobody may know whether it has arrived, so also the list as it was before can be saved.
  const falhou = acao.aviso?.tipo === 'erro';
  const [comTonsDeAgora, setComTonsDeAgora] = useState(0);
  const comecar = async () => {
    lerRepertorioRecente(aberto.resources, aberto.ministerioId)
      // What the phone remembers is better than nothing.
      .catch(() => {})
      .then(() => setComTonsDeAgora(folha.numero));
    const edicao = await comecarEdicao(aberto);
    // The songs can be put in order without their names; the moments keep the names they begin with.
    if (folha.com === 'roteiro') await conhecerMusicas(edicao.culto);
    return edicao;
  };
  const corpo = (editor: Editor) => (
    <View key={folha.numero} style={{ gap: 14 }}>
      <CaixaDeAviso aviso={falhou ? acao.aviso : null} />
      <CultoDeAgora comecar={comecar} ocupado={ocupado} aoFechar={folha.fechar}>
        {editor}
      </CultoDeAgora>
    </View>
  );
  return (
    <>
      <Folha
        aberta={folha.aberta && folha.com === 'musicas'}
        aoMudar={folha.fechar}
        titulo="Músicas do culto"
        subtitulo={nome}
        testID="folha-das-musicas"
      >
        {corpo((edicao, fecharQuando) => (
          <AlterarMusicas
            inicial={edicao.culto.musicas}
            repertorio={repertorio?.data}
            carregandoRepertorio={repertorio?.isPending === true}
            conferindoTons={comTonsDeAgora !== folha.numero}
            ocupado={ocupado}
            salvarDeNovo={falhou}
            aoMudar={acao.largar}
            aoSalvar={(novas) => fecharQuando(salvarMusicas(edicao, novas))}
          />
        ))}
      </Folha>
      <Folha
        aberta={folha.aberta && folha.com === 'roteiro'}
        aoMudar={folha.fechar}
        titulo="Roteiro do culto"
        subtitulo={
          horaInicio
            ? `Começa às ${horaEMinutos(horaInicio) ?? '—'}. A hora de cada momento sai da duração dos anteriores.`
            : 'A duração de cada momento soma o tempo do culto.'
        }
        testID="folha-do-roteiro"
      >
        {corpo((edicao, fecharQuando) => {
          const { culto } = edicao;
          const jaSalvo = culto.roteiro.length > 0;
          return (
            <ComRepertorio
              leitura={repertorio}
              // Saved without their names and lengths, the songs' moments would stay so for good.
              falta={!jaSalvo && culto.musicas.length > 0 && !repertorio?.data}
              soCom
            >
              <EditarRoteiro
                ministerioId={aberto.ministerioId}
                inicial={jaSalvo ? culto.roteiro : roteiroDasMusicas(culto.musicas, buscar)}
                jaSalvo={jaSalvo}
                musicasDoCulto={repertorio?.data ? musicas : []}
                buscar={buscar}
                horaInicio={horaInicio}
                descreverMusica={descreverMusica}
                ocupado={ocupado}
                salvarDeNovo={falhou}
                aoMudar={acao.largar}
                aoSalvar={(itens) => fecharQuando(salvarRoteiro(edicao, itens))}
              />
            </ComRepertorio>
          );
        })}
      </Folha>
    </>
  );
}

type Editor = (
  edicao: EdicaoDoCulto,
  fecharQuando: (salvou: Promise<boolean>) => Promise<void>,
) => ReactNode;

type CultoDeAgoraProps = {
  comecar: () => Promise<EdicaoDoCulto>;
  /** A save of the sheet before this one still runs: what it changes must show here. */
  ocupado: boolean;
  aoFechar: () => void;
  children: Editor;
};

function CultoDeAgora({ comecar, ocupado, aoFechar, children }: CultoDeAgoraProps) {
  const passos = useContext(PassosDaFolhaContext);
  const fecharQuando = async (salvou: Promise<boolean>) => {
    // A save may turn out well late, over a moment or a song that is being filled in since.
    if ((await salvou) && !passos?.mudou()) aoFechar();
  };
  const { dados: edicao, erro, tentar } = useLeituraAoAbrir(comecar, !ocupado);
  if (erro) return <SemCulto erro={erro} aoTentar={tentar} />;
  if (!edicao) return <Carregando texto="Carregando o culto…" />;
  // The right may have been taken away since the page was read.
  if (!edicao.culto.podeEditar) {
    return <Vazio titulo="Esta parte é de quem cuida deste ministério" />;
  }
  return children(edicao, fecharQuando);
}
