/*
 * Shows who is linked to a child for the check-in, and lets the team link, unlink and permit
 * editing. The links are a reading apart from the child's record, so this part has its own acao,
 * which reads only them again. All three writes run through that acao, and while one is under way
 * the rows and the search are told so by the same ocupado. Unlinking takes two steps: the bin only
 * marks whom the question is about, and the answer to it starts the write.
 */
import { useState } from 'react';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { readOnceMore } from '@/core/data/data-cache';
import { comFim } from '@/core/data/escrita';
import { escrever, useAcao } from '@/design/feedback/acao';
import { CaixaDeAviso } from '@/design/feedback/CaixaDeAviso';
import { ConfirmarNaLinha } from '@/design/feedback/ConfirmarNaLinha';
import { useEstilosDaGestao } from '@/design/feedback/estilos';
import { Lida } from '@/design/feedback/Lida';
import { BuscaDePessoa } from '@/design/form/BuscaDePessoa';
import { Chave } from '@/design/form/Chave';
import { Trash2 } from '@/design/icons';
import { BlocoDeCartao, Cartao } from '@/design/kit/Cartao';
import { Rotulo } from '@/design/kit/Rotulo';
import { useCores } from '@/design/theme';
import {
  desligamento,
  ligacao,
  permissaoDeEditar,
} from '@/features/kids/gestao/criancas/gravar-vinculo';
import { rotuloDoParentesco } from '@/features/kids/gestao/criancas/regras';
import { buscarPessoasParaVincular, gestaoKidsKeys } from '@/features/kids/gestao/dados';
import { useResponsaveis } from '@/features/kids/gestao/leituras';
import type {
  Crianca,
  PessoaParaVincular,
  VinculoDoResponsavel,
} from '@/features/kids/gestao/registros';
import type { Gestao } from '@/features/management/gestao';

type ResponsaveisProps = { gestao: Gestao; crianca: Crianca; naFrenteDesde: number };

/** Who sees the child in the app, checks it in and may take it out. */
export function Responsaveis({ gestao, crianca, naFrenteDesde }: ResponsaveisProps) {
  const { resources, ministerio } = gestao;
  const { api, cache, scope } = resources;
  // Its ids also tell the search who is linked already. Before the first reading there are none,
  // and a Set made from undefined is simply empty.
  const vinculos = useResponsaveis(ministerio.id, crianca.id);
  // Names the key of this one child in this ministry, so the links of other children aren't read
  // again.
  const acao = useAcao(
    () => readOnceMore(cache, gestaoKidsKeys.responsaveis(scope, ministerio.id, crianca.id)),
    'Não foi possível salvar. Verifique a conexão e tente de novo.',
  );
  // The person whose row is asking. One id for the whole list means that at most one question is
  // open, and pressing the bin of another row moves it there.
  const [desligando, setDesligando] = useState<string>();
  const estilos = useEstilosDaGestao();

  // Hands back what escrever promises, so the search that calls it can wait for the result of the
  // link.
  const ligar = (pessoa: PessoaParaVincular) =>
    escrever(
      acao,
      ligacao(resources, crianca.id, pessoa),
      () => `${pessoa.nome} agora faz o check-in de ${crianca.nome}.`,
    );
  // The question isn't taken away by the press but by the function given to comFim, which goes
  // with the write. Until then the row keeps asking, with its buttons told that a write is
  // running.
  const desligar = (vinculo: VinculoDoResponsavel) =>
    escrever(
      acao,
      comFim(desligamento(resources, crianca.id, vinculo), () => setDesligando(undefined)),
      () => `${vinculo.nome} deixou de ser responsável.`,
    );
  // Here pode is the value wished for, not the present one, and both the write and the message go
  // by it.
  const permitir = (vinculo: VinculoDoResponsavel, pode: boolean) =>
    escrever(acao, permissaoDeEditar(resources, crianca.id, vinculo, pode), () =>
      pode
        ? `${vinculo.nome} pode editar a ficha em Família.`
        : `${vinculo.nome} não edita mais a ficha.`,
    );

  // The notice stands above the list and not in a row, because after an unlinking the row that it
  // speaks of may be gone.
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
      <Lida
        leitura={vinculos}
        antiga="esconder"
        naFrenteDesde={naFrenteDesde}
        carregando="Carregando responsáveis…"
        vazio={{
          titulo: 'Nenhum responsável vinculado ainda',
          texto: 'Busque a pessoa abaixo para ligar à criança.',
        }}
      >
        {(lista) => (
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
                aoPermitir={(pode) => permitir(vinculo, pode)}
              />
            ))}
          </Cartao>
        )}
      </Lida>
      {/* What is typed here stays while the list above is read again. */}
      <BuscaDePessoa
        rotulo="Vincular responsável"
        placeholder="Buscar pessoa pelo nome…"
        procurar={(nome, signal) => buscarPessoasParaVincular(api, nome, signal)}
        jaEstao={new Set(vinculos?.data?.map(({ pessoaId }) => pessoaId))}
        anterioresFicam
        baseUrl={api.baseUrl}
        oQueFaz={({ nome }) => `Vincular ${nome}`}
        aoEscolher={ligar}
        ocupado={acao.ocupado}
        ninguem="Nenhuma pessoa encontrada. O responsável precisa ter cadastro em Pessoas."
        falha="Não foi possível buscar. Verifique a conexão."
      />
    </>
  );
}

/**
 * A row has no state of its own. Whether it is asking and whether it is busy both come from above,
 * so the rows can't contradict each other.
 */
type ResponsavelProps = {
  vinculo: VinculoDoResponsavel;
  primeiro: boolean;
  ocupado: boolean;
  /**
   * Worked out by comparing the marked id with the one of this row.
   */
  perguntando: boolean;
  /** With the person whom the question is about; nobody when it is taken back. */
  aoPerguntar: (pessoaId: string | undefined) => void;
  /**
   * Called when the question is confirmed, not by the bin, which goes through aoPerguntar.
   */
  aoDesligar: () => void;
  /**
   * Gets the new position of the switch. The switch itself draws podeEditar from the link, so it
   * shows what was read and not what was merely asked for.
   */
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
  // Phone and kinship may be missing and are filtered out before the join. The last part has a
  // text for either case, so the line is never blank: without a phone and a kinship it still reads
  // "não retira" or "pode retirar".
  const detalhes = [
    telefone,
    rotuloDoParentesco(parentesco),
    podeRetirar ? 'pode retirar' : 'não retira',
  ];
  // Each row after the first draws the line above itself, so none is left hanging at either end of
  // the card. The name and its details form one accessible element and are read out together,
  // apart from the bin, whose label names the person because the icon alone doesn't say whom it
  // would unlink.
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

/**
 * The bin's icon is 18 wide, but the area that takes the press is 44 by 44, large enough for a
 * finger.
 */
const tela = StyleSheet.create({
  bloco: { gap: 6 },
  quem: { flexDirection: 'row', alignItems: 'center', gap: 12 },
  textos: { flex: 1, gap: 2 },
  lixeira: { width: 44, height: 44, alignItems: 'center', justifyContent: 'center' },
});
