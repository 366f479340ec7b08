/*
 * Decides what a leader may do with a person and carries it out. podeSobre gives the rights that
 * the menu goes by; gestosDaPessoa gives the actions, which don't check those rights again. The
 * changes are built by novoPapel or saida and run by `escrever`, which is also given the words for
 * the notice. The wording can depend on what was found while writing, so it is made in a callback
 * that gets the state before, the state after and the way back.
 */
import type { PessoaDaEquipe } from '@/core/data/equipe';
import { dando } from '@/core/data/escrita';
import { type Edicao, VOLTOU } from '@/core/data/mudanca';
import { rotaDaGestao } from '@/core/rotas';
import { type Acao, escrever } from '@/design/feedback/acao';
import { primeiroNome } from '@/design/kit/nomes';
import type { Gestao } from '@/features/management/gestao';
import type { VinculoNaEquipe } from '@/features/team/equipe/dados';
import { novoPapel, saida } from '@/features/team/equipe/gravar-pessoa';
import {
  linkDoWhatsApp,
  notaAoNomearLider,
  ROTULO_DO_VINCULO,
} from '@/features/team/equipe/regras';
import { termosDaEquipe } from '@/features/team/equipe/termos';
import { abrirEndereco } from '@/platform/open-url';

/**
 * In one place because both the row and the menu lead to the profile.
 */
export const rotaDaPessoa = (ministerioId: string, pessoa: string) =>
  rotaDaGestao('pessoa', ministerioId, { pessoa });

export type DireitosSobre = {
  /** Administers the ministry, and can't shut the door on himself. */
  preso: boolean;
  lideranca: boolean;
  tesouraria: boolean;
  tirar: boolean;
  whatsapp: boolean;
};

/** What this leader may do with somebody of the team. */
export function podeSobre(
  { user, admin }: Pick<Gestao, 'user' | 'admin'>,
  pessoa: PessoaDaEquipe,
): DireitosSobre {
  // Treasury and administration hang on an account. Somebody without one can still be taken out of
  // the team.
  const temConta = pessoa.userId !== undefined;
  // A leader who looks at their own row gets `preso`: no change of administration and no removal,
  // though the treasury stays open to them. With `admin` the same row isn't locked, nor is that of
  // another leader.
  const preso = temConta && pessoa.userId === user.id && pessoa.lidera && !admin;
  return {
    preso,
    lideranca: temConta && !preso,
    tesouraria: temConta,
    tirar: !preso,
    whatsapp: linkDoWhatsApp(pessoa) !== null,
  };
}

export type GestosDaPessoa = ReturnType<typeof gestosDaPessoa>;

/** What leaders do with somebody of the team, each with its notice and its way back. */
export function gestosDaPessoa({ resources, ministerio }: Gestao, acao: Acao) {
  // Where the changes are written: the shared resources, narrowed to this ministry.
  const onde = { ...resources, ministerioId: ministerio.id };
  return {
    /** `edicao`: made when the marks were begun. */
    salvarFuncoes: (edicao: Edicao<PessoaDaEquipe>, funcaoIds: string[]) =>
      escrever(acao, novoPapel(onde, edicao.antes, { funcaoIds }, edicao), ({ agora }) => {
        // Counted in the person as saved, not in `funcaoIds`, since another leader's change may
        // have been kept too. Who ticked one role can rightly read "(2)".
        const { length } = agora.funcaoIds;
        const nome = primeiroNome(agora.nome);
        return length === 0
          ? `${nome} ficou sem função.`
          : `Funções de ${nome} salvas (${length}).`;
      }),

    // Choosing the bond the person has already writes nothing and gives false.
    mudarVinculo: async (pessoa: PessoaDaEquipe, tipoVinculo: VinculoNaEquipe) =>
      tipoVinculo !== pessoa.tipoVinculo &&
      escrever(acao, novoPapel(onde, pessoa, { tipoVinculo }), ({ antes, volta }) => ({
        texto: `${primeiroNome(pessoa.nome)} agora é ${ROTULO_DO_VINCULO[tipoVinculo].toLowerCase()}.`,
        // The church knows no way back to none.
        volta: antes.tipoVinculo && volta,
      })),

    alternarTesouraria: (pessoa: PessoaDaEquipe) => {
      // The opposite of what the screen shows, fixed before the writing starts. The words are
      // chosen from the same value, so they match what was asked for.
      const tesoureiro = !pessoa.tesoureiro;
      const oQue = tesoureiro ? 'agora cuida do caixa' : 'deixou a tesouraria';
      return escrever(
        acao,
        novoPapel(onde, pessoa, { tesoureiro }),
        () => `${primeiroNome(pessoa.nome)} ${oQue}.`,
      );
    },

    alternarLideranca: (pessoa: PessoaDaEquipe) => {
      const lidera = !pessoa.lidera;
      const nome = primeiroNome(pessoa.nome);
      const oQue = lidera ? 'agora administra' : 'deixou de administrar';
      const texto = `${nome} ${oQue} ${ministerio.nome}.`;
      return escrever(acao, novoPapel(onde, pessoa, { lidera }), ({ antes, volta }) => {
        // Naming an administrator can bring more with it, which the note tells. It is asked of the
        // person as they were before, and only if there is a way back.
        const nota = lidera && volta ? notaAoNomearLider(antes) : null;
        // Also the path for everybody who stops being an administrator: plain words, and the way
        // back as it came.
        if (!volta || !nota) return { texto, volta };
        // Taking the naming back ends the administration but leaves post and bond, so the usual
        // VOLTOU would promise too much. Only that reply is replaced; others, such as one about
        // somebody else's change, pass through as they are.
        const ficou = `${nome} não administra mais. O cargo e o vínculo de voluntário ficaram.`;
        return {
          texto: `${texto} ${nota}`,
          volta: dando(volta, (dito) => (dito === VOLTOU ? ficou : dito)),
        };
      });
    },

    tirar: (pessoa: PessoaDaEquipe) =>
      escrever(
        acao,
        saida(onde, pessoa),
        () => `${primeiroNome(pessoa.nome)} saiu ${termosDaEquipe(ministerio).de}.`,
      ),

    abrirWhatsApp: async (pessoa: PessoaDaEquipe) => {
      const link = linkDoWhatsApp(pessoa);
      // Two cases end in the notice below: there is no link for this person, or there is one and
      // it didn't open. A link that opens says nothing.
      if (link && (await abrirEndereco(link))) return;
      acao.avisarQuandoLivre({
        tipo: 'erro',
        texto: 'Não foi possível abrir o WhatsApp. Confira se ele está instalado.',
      });
    },
  };
}
