import { useState } from 'react';
import { CampoDeBusca } from '@/design/form/CampoDeBusca';
import { CampoDeDataOuHora } from '@/design/form/CampoDeDataOuHora';
import { CampoDeTexto } from '@/design/form/CampoDeTexto';
import { Chave } from '@/design/form/Chave';
import { NativeBirthDateField } from '@/design/form/NativeBirthDateField';
import { Opcoes } from '@/design/form/Opcoes';
import { Peca } from '@/design/kit-page/Amostra';
import { TEXTO_LONGO } from '@/design/kit-page/textos';

const DIAS = [
  { valor: 0, rotulo: 'D', rotuloAcessivel: 'domingo' },
  { valor: 1, rotulo: 'S', rotuloAcessivel: 'segunda-feira' },
  { valor: 2, rotulo: 'T', rotuloAcessivel: 'terça-feira' },
  { valor: 3, rotulo: 'Q', rotuloAcessivel: 'quarta-feira' },
  { valor: 4, rotulo: 'Q', rotuloAcessivel: 'quinta-feira' },
  { valor: 5, rotulo: 'S', rotuloAcessivel: 'sexta-feira' },
  { valor: 6, rotulo: 'S', rotuloAcessivel: 'sábado' },
];

const PUBLICOS = [
  { valor: 'todos', rotulo: 'Toda a equipe' },
  { valor: 'lideres', rotulo: 'Só a liderança' },
  { valor: 'escalados', rotulo: 'Quem está escalado no próximo culto de domingo à noite' },
];

export function Formulario() {
  const [dia, setDia] = useState('2025-03-09');
  const [nascimento, setNascimento] = useState('');
  const [hora, setHora] = useState('');
  const [publico, setPublico] = useState('todos');
  const [dias, setDias] = useState([1, 3]);
  const [ligada, setLigada] = useState(true);
  const trocarDia = (valor: number) =>
    setDias(dias.includes(valor) ? dias.filter((outro) => outro !== valor) : [...dias, valor]);
  return (
    <>
      <Digitados />
      <Peca nome="CampoDeDataOuHora">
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
      <Peca nome="NativeBirthDateField">
        <NativeBirthDateField value={nascimento} maxIso="2025-03-20" onChange={setNascimento} />
      </Peca>
      <Peca nome="Opcoes">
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
      <Peca nome="Chave">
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

function Digitados() {
  const [nome, setNome] = useState('');
  const [recado, setRecado] = useState(TEXTO_LONGO);
  const [busca, setBusca] = useState('');
  return (
    <>
      <Peca nome="CampoDeTexto">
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
      <Peca nome="CampoDeBusca">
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
