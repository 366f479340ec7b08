import { type ComponentProps, type Ref, useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { collator } from '@/core/domain/collator';
import { CampoRotulado } from '@/design/form/CampoRotulado';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { EscolherDaLista } from '@/design/kit/EscolherDaLista';
import { Rosto } from '@/design/kit/Rosto';
import { AVista } from '@/design/list/a-vista';
import { useTextos } from '@/design/textos';

type Pessoa = { readonly pessoaId: string; readonly nome: string; readonly foto?: string };

type CampoDePessoaProps<P extends Pessoa> = {
  rotulo: string;
  pessoas: readonly P[];
  /** A `pessoaId`; empty while nobody is chosen. */
  valor: string;
  /** The one that is shown as chosen counts: nobody else may be sent. */
  aoMudar: (pessoaId: string) => void;
  /** Tells something of each one, such as what he or she owes. */
  detalhe?: (pessoa: P) => string | undefined;
  /** With it each one shows the photo that the church has: two people may share a name. */
  baseUrl?: string;
  /** How the list is, where it has words of its own. */
  lista?: Partial<
    Pick<
      ComponentProps<typeof EscolherDaLista>,
      'maximo' | 'haMais' | 'rotuloDaBusca' | 'semAchado' | 'vazio'
    >
  >;
  /** What "Trocar" does, as it is read out. */
  oQueTroca?: (nome: string) => string;
  erro?: string;
  ref?: Ref<View>;
};

/** In a form, where more goes on below. */
const MOSTRADAS = 40;

const trocar = (nome: string) => `Trocar ${nome}`;

/** One of the ministry's people, by name. */
export function CampoDePessoa<P extends Pessoa>({
  rotulo,
  pessoas,
  valor,
  aoMudar,
  detalhe,
  baseUrl,
  lista,
  oQueTroca = trocar,
  erro,
  ref,
}: CampoDePessoaProps<P>) {
  const textos = useTextos();
  /** Chosen here: the list, which may be longer than the screen, makes room for one row far above. */
  const [escolhida, setEscolhida] = useState('');
  /** Stands there again after "Trocar", for another one of that name. */
  const busca = useState('');
  const rosto = ({ nome, foto }: P) =>
    baseUrl === undefined ? null : <Rosto nome={nome} foto={foto} baseUrl={baseUrl} tamanho={36} />;
  const pessoa = pessoas.find(({ pessoaId }) => pessoaId === valor);
  const texto = pessoa && detalhe?.(pessoa);
  const porNome = () => [...pessoas].sort((a, b) => collator.compare(a.nome, b.nome));
  return (
    <AVista novidade={pessoa && escolhida}>
      <CampoRotulado ref={ref} rotulo={rotulo}>
        {pessoa ? (
          <View style={estilos.escolhida}>
            {rosto(pessoa)}
            <View style={estilos.textos}>
              <Text style={textos.forte}>{pessoa.nome}</Text>
              {texto ? <Text style={textos.textoSecundario}>{texto}</Text> : null}
            </View>
            <BotaoPequeno
              label="Trocar"
              rotuloAcessivel={oQueTroca(pessoa.nome)}
              onPress={() => aoMudar('')}
            />
          </View>
        ) : (
          <EscolherDaLista
            radio
            itens={porNome().map((uma) => ({
              id: uma.pessoaId,
              texto: uma.nome,
              detalhe: detalhe?.(uma),
              inicio: rosto(uma),
              rotuloAcessivel: `Escolher ${uma.nome}`,
            }))}
            marcadas={[]}
            aoEscolher={(pessoaId) => {
              setEscolhida(pessoaId);
              aoMudar(pessoaId);
            }}
            placeholder="Buscar pelo nome"
            rotuloDaBusca={null}
            busca={busca}
            maximo={MOSTRADAS}
            haMais={(quantos) => `E mais ${quantos}. Busque pelo nome.`}
            semAchado="Ninguém com esse nome."
            vazio="Ninguém com esse nome."
            {...lista}
            erro={erro}
          />
        )}
      </CampoRotulado>
    </AVista>
  );
}

const estilos = StyleSheet.create({
  escolhida: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', gap: 12 },
  textos: { flexGrow: 1, flexShrink: 1, flexBasis: 160 },
});
