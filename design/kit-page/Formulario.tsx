/*
 * Renders the form samples of the kit page, from typed text and search to dates, choices and
 * switches. Values live in local state and go nowhere else: a field gets its value from a state
 * variable or a fixed text, and reports a change through the matching setter. Typed fields keep
 * their state in `Digitados`, so a keystroke there redraws that part and not the pickers. Samples
 * for the error and disabled looks have fixed values but share setters with the live ones, so a
 * change they report shows up in the live field.
 */
import { useState } from 'react';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { Chave } from '@/design/form/Chave';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { Opcoes } from '@/design/form/Opcoes';
import { Peca } from '@/design/kit-page/Amostra';
import { TEXTO_LONGO } from '@/design/kit-page/textos';

/**
 * Values run from 0 for Sunday to 6 for Saturday, the numbering of JavaScript's `getDay`. The
 * letters repeat (Q twice, S three times), so a day is told apart by `valor`, and by
 * `rotuloAcessivel` when spoken.
 */
const DIAS = [
  { valor: 0, rotulo: 'D', rotuloAcessivel: 'domingo' },
  { valor: 1, rotulo: 'S', rotuloAcessivel: 'segunda-feira' },
  { valor: 2, rotulo: 'T', rotuloAcessivel: 'terça-feira' },
  { valor: 3, rotulo: 'Q', rotuloAcessivel: 'quarta-feira' },
  { valor: 4, rotulo: 'Q', rotuloAcessivel: 'quinta-feira' },
  { valor: 5, rotulo: 'S', rotuloAcessivel: 'sexta-feira' },
  { valor: 6, rotulo: 'S', rotuloAcessivel: 'sábado' },
];

/**
 * Order matters: the error sample takes the first two with `slice(0, 2)`, which leaves out both
 * the long label and the disabled option.
 */
const PUBLICOS = [
  { valor: 'todos', rotulo: 'Toda a equipe' },
  { valor: 'lideres', rotulo: 'Só a liderança' },
  { valor: 'escalados', rotulo: 'Quem está escalado no próximo culto de domingo à noite' },
  { valor: 'igreja', rotulo: 'A igreja toda', desabilitada: true },
];

/**
 * Dates are passed as year-month-day text and hours as `19:30`. They are fixed rather than taken
 * from today, so the page opens with the same content on whatever day it is viewed.
 */
export function Formulario() {
  // Lies after the field's `minimo` of 2025-03-01, so the sample opens on a day inside its range.
  // The "Com erro" field also writes here while its own value stays empty.
  const [dia, setDia] = useState('2025-03-09');
  // Empty text stands for "nothing chosen yet", here and in `hora`, so both fields open in their
  // unfilled look.
  const [nascimento, setNascimento] = useState('');
  const [hora, setHora] = useState('');
  const [prazo, setPrazo] = useState('2025-03-30');
  // Has to equal the `valor` of an entry in `PUBLICOS` for an option to show as chosen; the error
  // sample passes null to have none.
  const [publico, setPublico] = useState('todos');
  // Opens with Monday and Wednesday marked, to show more than one choice at once.
  const [dias, setDias] = useState([1, 3]);
  // Drives two switches that mirror each other. The second shows `!ligada` and negates what it
  // reports: with `ligada` true it is off, and turning it on reports true, which stores false and
  // turns the first one off.
  const [ligada, setLigada] = useState(true);
  // `Opcoes` reports just the day touched, so the new list is built here. From [1, 3], touching 3
  // gives [1] and touching 0 gives [1, 3, 0]: days stay in the order of touch, not of the week. A
  // new array is made each time, since React skips a state update that hands back the same one.
  const trocarDia = (valor: number) =>
    setDias(dias.includes(valor) ? dias.filter((outro) => outro !== valor) : [...dias, valor]);
  return (
    <>
      <Digitados />
      <Peca nome="CampoDeDataOuHora" quando="Para um dia ou uma hora num formulário.">
        <CampoDeDataOuHora
          rotulo="Dia"
          modo="date"
          valor={dia}
          aoMudar={setDia}
          minimo="2025-03-01"
          testID="campo-do-dia"
        />
        <CampoDeDataOuHora rotulo="Hora" modo="time" valor={hora} aoMudar={setHora} />
        <CampoDeDataOuHora
          opcional
          rotulo="Até quando"
          modo="date"
          vazio="Sem prazo"
          valor={prazo}
          aoMudar={setPrazo}
        />
        <CampoDeDataOuHora
          rotulo="Com erro"
          modo="date"
          valor=""
          aoMudar={setDia}
          erro="Escolha a data."
        />
        <CampoDeDataOuHora
          rotulo="Desabilitado"
          modo="time"
          valor="19:30"
          aoMudar={setHora}
          desabilitado
        />
      </Peca>
      <Peca nome="NativeBirthDateField" quando="Para a data de nascimento.">
        <NativeBirthDateField value={nascimento} maxIso="2025-03-20" onChange={setNascimento} />
      </Peca>
      <Peca
        nome="Opcoes"
        quando="Para escolher uma ou várias de poucas opções num formulário. De muitas, EscolherDaLista."
      >
        <Opcoes
          rotulo="Quem vê"
          opcoes={PUBLICOS}
          valor={publico}
          aoMudar={setPublico}
          ajuda="Dá para mudar depois."
        />
        <Opcoes rotulo="Dias da semana" multipla opcoes={DIAS} valor={dias} aoMudar={trocarDia} />
        <Opcoes
          rotulo="Com erro"
          opcoes={PUBLICOS.slice(0, 2)}
          valor={null}
          aoMudar={setPublico}
          ajuda="O erro fica no lugar da ajuda."
          erro="Escolha uma opção."
        />
      </Peca>
      <Peca nome="Chave" quando="Para ligar e desligar o que vale na hora.">
        <Chave rotulo="Pedir confirmação" ajuda={TEXTO_LONGO} valor={ligada} aoMudar={setLigada} />
        <Chave rotulo="O contrário" valor={!ligada} aoMudar={(valor) => setLigada(!valor)} />
        <Chave
          rotulo="Desabilitada"
          ajuda="Só a liderança muda."
          valor
          aoMudar={setLigada}
          desabilitado
        />
      </Peca>
    </>
  );
}

/**
 * Holds the samples that are typed into, apart from `Formulario`, which renders it first.
 */
function Digitados() {
  // Shared by the normal field and the one with an error, so typing in either fills both. The
  // error text is fixed and stays whatever is typed.
  const [nome, setNome] = useState('');
  // Starts with the long text so that the multiline field shows several lines at once.
  const [recado, setRecado] = useState(TEXTO_LONGO);
  // Both search fields write here, but only the first shows it; the second keeps its long text to
  // show how an overfull field looks.
  const [busca, setBusca] = useState('');
  return (
    <>
      <Peca
        nome="CampoDeTexto"
        quando="Para tudo o que se digita. Num formulário, com useCampos: o erro aparece embaixo, e o cursor vai para o primeiro campo errado."
      >
        <CampoDeTexto
          rotulo="Nome da escala"
          placeholder="Ensaio geral"
          ajuda="Aparece para toda a equipe."
          value={nome}
          onChangeText={setNome}
        />
        <CampoDeTexto
          rotulo="Com erro"
          value={nome}
          onChangeText={setNome}
          ajuda="O erro fica no lugar da ajuda."
          erro="Escreva um nome."
        />
        <CampoDeTexto rotulo="Recado" multiline value={recado} onChangeText={setRecado} />
        <CampoDeTexto rotulo="Desabilitado" value="ana@orvu.test" editable={false} />
      </Peca>
      <Peca
        nome="CampoDeBusca"
        quando="Para achar pelo nome numa lista. Se quem procura é o servidor, com useBuscaAoDigitar."
      >
        <CampoDeBusca
          placeholder="Buscar música, artista ou álbum"
          valor={busca}
          aoMudar={setBusca}
        />
        <CampoDeBusca placeholder="Buscar pasta" valor={TEXTO_LONGO} aoMudar={setBusca} />
      </Peca>
    </>
  );
}
