/*
 * Draws one child of the family: face, name, class, and the buttons for the record and its photo.
 * It keeps no state of its own. The parent tells it through trocandoFoto how a photo change
 * stands, and hears of each press through the callbacks.
 */
import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import type { FilhoDaFamilia } from '@/core/data/familia';
import { BotaoPequeno } from '@/design/kit/BotaoPequeno';
import { Rosto } from '@/design/kit/Rosto';
import { useTextos } from '@/design/textos';
import { useCores } from '@/design/theme';

type BlocoDoFilhoProps = {
  filho: FilhoDaFamilia;
  baseUrl: string;
  /** Any child's photo is being changed; this one's, or another's. */
  trocandoFoto: 'esta' | 'outra' | undefined;
  aoEditar: () => void;
  aoTrocarFoto: () => void;
  aoRemoverFoto: () => void;
  /**
   * Shown last, whether or not the member may edit the child; FamiliaKids puts the outcome of an
   * action here.
   */
  children?: ReactNode;
};

export function BlocoDoFilho({
  filho,
  baseUrl,
  trocandoFoto,
  aoEditar,
  aoTrocarFoto,
  aoRemoverFoto,
  children,
}: BlocoDoFilhoProps) {
  const { linha } = useCores();
  const textos = useTextos();
  const { nome, foto } = filho;
  // With 'esta' this child's photo button shows the progress and removing is disabled; with
  // 'outra' both photo buttons are disabled. So a second photo change can't be started from any
  // block meanwhile, while "Editar" stays free.
  const ocupada = trocandoFoto === 'esta';
  const parada = trocandoFoto === 'outra';
  return (
    <View style={[estilos.bloco, { borderTopColor: linha }]}>
      <View style={estilos.crianca}>
        <Rosto nome={nome} foto={foto} baseUrl={baseUrl} />
        <View accessible style={estilos.textos}>
          <Text style={textos.forte}>{nome}</Text>
          <Text style={textos.textoSecundario}>{filho.turma_nome || 'Turma a definir'}</Text>
          {filho.revisao_pendente && (
            <Text style={textos.textoSecundario}>Em revisão pela equipe Kids</Text>
          )}
        </View>
      </View>
      {filho.pode_editar ? (
        <View style={estilos.acoes}>
          <BotaoPequeno label="Editar" rotuloAcessivel={`Editar ${nome}`} onPress={aoEditar} />
          <BotaoPequeno
            label={ocupada ? 'Salvando foto…' : foto ? 'Trocar foto' : 'Enviar foto'}
            rotuloAcessivel={
              ocupada ? undefined : `${foto ? 'Trocar foto' : 'Enviar foto'} de ${nome}`
            }
            ocupado={ocupada}
            disabled={parada}
            onPress={aoTrocarFoto}
          />
          {foto ? (
            <BotaoPequeno
              label="Remover foto"
              rotuloAcessivel={`Remover foto de ${nome}`}
              disabled={ocupada || parada}
              onPress={aoRemoverFoto}
            />
          ) : null}
        </View>
      ) : (
        <Text style={textos.ajudaDoCampo}>Peça à equipe Kids acesso para editar esta ficha.</Text>
      )}
      {children}
    </View>
  );
}

/**
 * The texts take the width the face leaves, so a long name wraps within the row. The buttons move
 * to a next line when three of them don't fit.
 */
const estilos = StyleSheet.create({
  bloco: { gap: 12, paddingTop: 14, borderTopWidth: StyleSheet.hairlineWidth },
  crianca: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  textos: { flex: 1, gap: 1 },
  acoes: { flexDirection: 'row', flexWrap: 'wrap', gap: 8 },
});
