/*
 * Shows the controls for picking one value among a few. They are controlled: the value goes in,
 * aoMudar reports the new one, and the sample redraws with it. Options made only of text are
 * constants outside the component; those with icons are built inside, since an icon needs its
 * colour from the theme hook.
 */
import { useState } from 'react';
import { CalendarDays, List, Users } from '@/design/icons';
import { AlternarVista } from '@/design/kit/AlternarVista';
import { FiltrosEmPilula } from '@/design/kit/FiltrosEmPilula';
import { Segmentos } from '@/design/kit/Segmentos';
import { Amostra, Peca } from '@/design/kit-page/Amostra';
import { useCores } from '@/design/theme';

/**
 * The counts run from 0 to 1248, so both a zero and a wide number are seen beside a label.
 */
const VISTAS = [
  { valor: 'musicas', rotulo: 'Músicas', contagem: 1248 },
  { valor: 'pastas', rotulo: 'Pastas', contagem: 0 },
  { valor: 'artistas', rotulo: 'Artistas', contagem: 86 },
];

const VINCULOS = [
  { valor: 'voluntario', rotulo: 'Voluntário' },
  { valor: 'participante', rotulo: 'Participante dos encontros da comunidade' },
];

/**
 * The pills take the whole list. The “Período” sample takes slice(1), the four options from 'meus'
 * on.
 */
const PERIODOS = [
  { valor: 'todos', rotulo: 'Todos' },
  { valor: 'meus', rotulo: 'Só os meus' },
  { valor: 'cultos', rotulo: 'Cultos' },
  { valor: 'eventos', rotulo: 'Eventos da igreja' },
  { valor: 'ministerios', rotulo: 'Reuniões dos ministérios' },
];

export function Escolhas() {
  const { texto } = useCores();
  const [vista, setVista] = useState('musicas');
  const [aba, setAba] = useState('detalhes');
  // Starts undefined, so no option matches until one is picked. Picking moves only the first
  // “Vínculo” sample; the disabled one has its value fixed to 'voluntario'.
  const [vinculo, setVinculo] = useState<string>();
  const [modo, setModo] = useState('mes');
  const [filtro, setFiltro] = useState('todos');
  // Built at each render with the current texto. contagem takes a number or a ready text: 0 on one
  // tab, '12/14' on another.
  const abas = [
    { valor: 'detalhes', rotulo: 'Detalhes', icone: <CalendarDays size={16} color={texto} /> },
    {
      valor: 'musicas',
      rotulo: 'Músicas',
      icone: <List size={16} color={texto} />,
      contagem: 0,
    },
    {
      valor: 'equipe',
      rotulo: 'Equipe',
      icone: <Users size={16} color={texto} />,
      contagem: '12/14',
    },
  ];
  return (
    <>
      <Peca
        nome="Segmentos"
        quando="Para as abas de uma tela e para dois ou três valores que se excluem."
      >
        <Amostra estado="Com contagem">
          <Segmentos rotulo="Ver por" opcoes={VISTAS} valor={vista} aoMudar={setVista} />
        </Amostra>
        <Amostra estado="Com ícones">
          <Segmentos rotulo="Culto" opcoes={abas} valor={aba} aoMudar={setAba} />
        </Amostra>
        <Amostra estado="Um valor, ainda sem escolha">
          <Segmentos
            radios
            rotulo="Vínculo"
            opcoes={VINCULOS}
            valor={vinculo}
            aoMudar={setVinculo}
          />
        </Amostra>
        <Amostra estado="Desabilitado">
          <Segmentos
            radios
            disabled
            rotulo="Vínculo"
            opcoes={VINCULOS}
            valor="voluntario"
            aoMudar={setVinculo}
          />
        </Amostra>
      </Peca>
      <Peca nome="AlternarVista" quando="Para ver a mesma lista de outro jeito.">
        <AlternarVista
          rotulo="Vista da agenda"
          valor={modo}
          aoMudar={setModo}
          opcoes={[
            { valor: 'lista', rotulo: 'Lista', icone: <List size={14} color={texto} /> },
            { valor: 'mes', rotulo: 'Mês', icone: <CalendarDays size={14} color={texto} /> },
          ]}
        />
        <Amostra estado="Mais do que cabe">
          <AlternarVista
            rotulo="Período"
            valor={filtro}
            aoMudar={setFiltro}
            opcoes={PERIODOS.slice(1)}
          />
        </Amostra>
      </Peca>
      <Peca nome="FiltrosEmPilula" quando="Acima de uma lista, para mostrar só uma parte dela.">
        <FiltrosEmPilula
          rotulo="Filtrar a agenda"
          valor={filtro}
          aoMudar={setFiltro}
          opcoes={PERIODOS}
        />
      </Peca>
    </>
  );
}
