import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { comFim, comVolta } from '@/design/feedback/com-volta';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Chave } from '@/design/form/Chave';
import { Trash2 } from '@/design/icons';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Rotulo } from '@/design/kit/Rotulo';
import { Vazio } from '@/design/kit/Vazio';
import { useCores } from '@/design/theme';
import { BuscaDePessoa } from '@/features/kids/gestao/criancas/BuscaDePessoa';
import {
  desligamento,
  edicao,
  ligacao,
  religacao,
} from '@/features/kids/gestao/criancas/gravar-vinculo';
import { rotuloDoParentesco } from '@/features/kids/gestao/criancas/regras';
import { LidoAgora } from '@/features/kids/gestao/LidoAgora';
import { useResponsaveis } from '@/features/kids/gestao/leituras';
import type {
  Crianca,
  PessoaParaVincular,
  VinculoDoResponsavel,
} from '@/features/kids/gestao/registros';
import type { Gestao } from '@/features/management/gestao';
import { useAoAparecer } from '@/session/use-ao-aparecer';

type ResponsaveisProps = { gestao: Gestao; crianca: Crianca; reler: () => Promise<void> };

/** Who sees the child in the app, checks it in and may take it out. */
export function Responsaveis({ gestao, crianca, reler }: ResponsaveisProps) {
  const { resources, ministerio } = gestao;
  const vinculos = useResponsaveis(ministerio.id, crianca.id);
  const acao = useAcao(reler, 'Não foi possível salvar. Verifique a conexão e tente de novo.');
  const [desligando, setDesligando] = useState<string>();
  const estilos = useEstilosDaGestao();
  // After an hour in a pocket it would say that somebody may take the child who no longer may.
  useAoAparecer(() => vinculos?.refetch({ cancelRefetch: false }));

  const ligar = ({ id, nome }: PessoaParaVincular) =>
    escrever(acao, ligacao(resources, crianca.id, id), (como) => {
      const texto = `${nome} agora faz o check-in de ${crianca.nome}.`;
      return como === 'novo' ? comVolta(texto, desligamento(resources, crianca.id, id)) : texto;
    });
  const desligar = (vinculo: VinculoDoResponsavel) => {
    const escrita = desligamento(resources, crianca.id, vinculo.pessoaId);
    return escrever(
      acao,
      comFim(escrita, () => setDesligando(undefined)),
      (como) => {
        const texto = `${vinculo.nome} deixou de ser responsável.`;
        return como === 'feito'
          ? comVolta(texto, religacao(resources, crianca.id, vinculo))
          : texto;
      },
    );
  };
  const permitir = ({ pessoaId, nome }: VinculoDoResponsavel, podeEditar: boolean) =>
    escrever(acao, edicao(resources, crianca.id, pessoaId, podeEditar), () =>
      podeEditar ? `${nome} pode editar a ficha em Família.` : `${nome} não edita mais a ficha.`,
    );

  return (
    <>
      <Rotulo role="heading" style={estilos.rotuloSecao}>
        Responsáveis no check-in
      </Rotulo>
      <Text style={estilos.textoSecundario}>
        Quem pode fazer o check-in desta criança pelo celular. Sem vínculo, o responsável não vê a
        criança ao escanear o QR da entrada.
      </Text>
      <CaixaDeAviso acao={acao} />
      <LidoAgora leitura={vinculos} carregando="Carregando responsáveis…">
        {(lista) =>
          lista.length === 0 ? (
            <Vazio titulo="Nenhum responsável vinculado ainda">
              Busque a pessoa abaixo para ligar à criança.
            </Vazio>
          ) : (
            <Cartao>
              {lista.map((vinculo, indice) => (
                <Responsavel
                  key={vinculo.pessoaId}
                  vinculo={vinculo}
                  primeiro={indice === 0}
                  ocupado={acao.ocupado}
                  perguntando={desligando === vinculo.pessoaId}
                  aoPerguntar={setDesligando}
                  aoDesligar={() => desligar(vinculo)}
                  aoPermitir={(podeEditar) => permitir(vinculo, podeEditar)}
                />
              ))}
            </Cartao>
          )
        }
      </LidoAgora>
      <BuscaDePessoa
        gestao={gestao}
        jaLigadas={new Set(vinculos?.data?.map(({ pessoaId }) => pessoaId))}
        ocupado={acao.ocupado}
        aoEscolher={ligar}
      />
    </>
  );
}

type ResponsavelProps = {
  vinculo: VinculoDoResponsavel;
  primeiro: boolean;
  ocupado: boolean;
  perguntando: boolean;
  /** With the person whom the question is about; nobody when it is taken back. */
  aoPerguntar: (pessoaId: string | undefined) => void;
  aoDesligar: () => void;
  aoPermitir: (podeEditar: boolean) => void;
};

function Responsavel({
  vinculo,
  primeiro,
  ocupado,
  perguntando,
  aoPerguntar,
  aoDesligar,
  aoPermitir,
}: ResponsavelProps) {
  const estilos = useEstilosDaGestao();
  const { linha, textoSecundario } = useCores();
  const { pessoaId, nome, telefone, parentesco, podeRetirar, podeEditar } = vinculo;
  const detalhes = [
    telefone,
    rotuloDoParentesco(parentesco),
    podeRetirar ? 'pode retirar' : 'não retira',
  ];
  return (
    <BlocoDeCartao style={[tela.bloco, !primeiro && { borderTopWidth: 1, borderTopColor: linha }]}>
      <View style={tela.quem}>
        <View accessible style={tela.textos}>
          <Text style={estilos.forte}>{nome}</Text>
          <Text style={estilos.textoSecundario}>{detalhes.filter(Boolean).join(' · ')}</Text>
        </View>
        <Pressable
          role="button"
          aria-label={`Desvincular ${nome}`}
          aria-disabled={ocupado}
          disabled={ocupado}
          onPress={() => aoPerguntar(pessoaId)}
          style={({ pressed }) => [tela.lixeira, (ocupado || pressed) && { opacity: 0.5 }]}
        >
          <Trash2 size={18} color={textoSecundario} />
        </Pressable>
      </View>
      <Chave
        rotulo="Pode editar em Família"
        rotuloAcessivel={`${nome} pode editar a ficha em Família`}
        valor={podeEditar}
        desabilitado={ocupado}
        aoMudar={aoPermitir}
      />
      {perguntando ? (
        <ConfirmarNaLinha
          pergunta={`Desvincular ${nome}? A pessoa deixa de ser responsável por esta criança, inclusive no check-in.`}
          confirmar="Desvincular"
          ocupado={ocupado}
          aoConfirmar={aoDesligar}
          aoCancelar={() => aoPerguntar(undefined)}
        />
      ) : null}
    </BlocoDeCartao>
  );
}

const tela = StyleSheet.create({
  bloco: { gap: 6 },
  quem: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  textos: { flex: 1, gap: 2 },
  lixeira: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
