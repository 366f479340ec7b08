/*
 * Puts all the kit's samples on one page, inside a provider that sets the colour scheme for what
 * is below it. A window at least 800 wide gets one scrolling column per scheme; a narrower one
 * gets a single column and a switch between them. The columns are separate instances, so text
 * typed or options marked in one do not appear in the other.
 */
import { useState } from 'react';
import { useWindowDimensions, View } from 'react-native';
import { AlternarVista } from '@/design/kit/AlternarVista';
import { Avisos } from '@/design/kit-page/Avisos';
import { Botoes } from '@/design/kit-page/Botoes';
import { Calendario } from '@/design/kit-page/Calendario';
import { Cartoes } from '@/design/kit-page/Cartoes';
import { Escolhas } from '@/design/kit-page/Escolhas';
import { Folhas } from '@/design/kit-page/Folhas';
import { Formulario } from '@/design/kit-page/Formulario';
import { type ApiDoMembro, Foto } from '@/design/kit-page/Foto';
import { Listas } from '@/design/kit-page/Listas';
import { Marca } from '@/design/kit-page/Marca';
import { Numeros } from '@/design/kit-page/Numeros';
import { PecasBasicas } from '@/design/kit-page/PecasBasicas';
import { Tela } from '@/design/kit-page/Tela';
import { Screen, Title } from '@/design/screen';
import { type EsquemaDeCor, EsquemaDeCorContext } from '@/design/theme';

/**
 * Also sets the order of the columns, light on the left, and the options of the switch.
 */
const ESQUEMAS: { valor: EsquemaDeCor; rotulo: string }[] = [
  { valor: 'light', rotulo: 'Claro' },
  { valor: 'dark', rotulo: 'Escuro' },
];

/** All components in all their states. On a wide window both colour schemes stand side by side. */
export function PaginaDoKit({ api }: { api: ApiDoMembro }) {
  // Kept above the columns, so the choice outlives them and returns when a wide window shrinks.
  const [escolhido, setEscolhido] = useState<EsquemaDeCor>('light');
  // Follows the window as it is resized.
  const largo = useWindowDimensions().width >= 800;
  // The scheme is each column's key. Widening keeps the column already open and adds the other,
  // while switching scheme in a narrow window mounts a fresh column, so its samples start over.
  const mostrados = largo ? ESQUEMAS.map(({ valor }) => valor) : [escolhido];
  return (
    <View style={{ flex: 1, flexDirection: 'row' }}>
      {mostrados.map((esquema) => (
        <EsquemaDeCorContext.Provider key={esquema} value={esquema}>
          <Screen topInset>
            <Title>Kit</Title>
            {!largo && (
              <AlternarVista
                rotulo="Esquema de cor"
                opcoes={ESQUEMAS}
                valor={escolhido}
                aoMudar={setEscolhido}
              />
            )}
            <Marca />
            <Tela />
            <PecasBasicas />
            <Botoes />
            <Avisos />
            <Listas />
            <Escolhas />
            <Numeros />
            <Cartoes />
            <Folhas />
            <Calendario />
            <Formulario />
            <Foto api={api} />
          </Screen>
        </EsquemaDeCorContext.Provider>
      ))}
    </View>
  );
}
