/*
 * Covers an account from invitation and sign-up to onboarding, theme and deletion. The data lie in
 * two tables: church.pessoas holds what is known of the person, church.perfis the state of the
 * account, and pessoa_id leads from the second to the first. The routes are grouped by who may
 * need them: anybody signed in, an ordinary account, or somebody with no account yet. A null
 * vinculo marks an account whose sign-up has not been taken in, and setting it is what closes the
 * sign-up.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { dia, type Env, lerCorpo, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { aprovado, permissoesDe } from '@/local-church/direitos';
import { excluirConta } from '@/local-church/perfis';
import type { Perfil, Pessoa } from '@/local-church/registros/pessoas';

/**
 * Callers get a Pessoa without having to handle null, because a perfil whose record is gone is
 * refused here with 409.
 */
export function pessoaDe(church: Church, perfil: Perfil): Pessoa {
  return church.pessoas.get(perfil.pessoa_id) ?? recusar(409, 'Sua ficha não foi encontrada.');
}

/** What the church still has to ask a member for. */
const faltaNaFicha = (pessoa: Pessoa) => ({
  data_nascimento: pessoa.data_nascimento === null,
  sexo: pessoa.sexo === null,
});

/**
 * Only the phone may be left out, and its characters are limited in number but not in kind.
 */
const Cadastro = z.object({
  nome: texto('Informe seu nome completo.', 200),
  telefone: z.string().trim().max(40, 'Use até 40 caracteres no telefone.').optional(),
  tipo: z.enum(['membro', 'visitante'], 'Diga se você é membro ou visitante.'),
});

/**
 * What a person without access needs as well: the screens that say so, the way out, and the phone's
 * pending sign-up, which it sends until it has got through once.
 */
export const rotasDeQualquerConta = (church: Church) =>
  new Hono<Env>()
    .get('/atualizacoes', (c) =>
      c.json({ instancia: church.instancia, tabelas: church.versions() }),
    )

    .get('/me', (c) => {
      const perfil = c.get('perfil');
      const pessoa = pessoaDe(church, perfil);
      const permissoes = permissoesDe(church, perfil);
      // Only linked ministries are listed here, whereas permissoes_ministerios below carries every
      // permission, keyed by ministry.
      const ministerios = permissoes.filter((p) => p.vinculado).map((p) => p.ministerio_id);
      // A ministry that is not found counts as having no abas. One linked ministry with
      // 'modo_escuro' is enough to make tema_padrao 'escuro'; the person's own tema is sent
      // separately.
      const abasDe = (id: string) => church.ministerios.get(id)?.abas ?? [];
      const falta = faltaNaFicha(pessoa);
      return c.json({
        id: perfil.id,
        nome: pessoa.nome,
        email: perfil.email,
        foto: pessoa.foto,
        roles: perfil.roles,
        ministerios,
        ativo: perfil.ativo,
        pessoa_id: perfil.pessoa_id,
        status_aprovacao: perfil.status_aprovacao,
        dados_da_ficha: {
          pode_preencher: aprovado(perfil),
          pessoa_vinculada: true,
          membro: pessoa.membro,
          falta_data_nascimento: falta.data_nascimento,
          falta_sexo: falta.sexo,
        },
        onboarding_opcional: perfil.onboarding_status === 'pendente',
        onboarding_status: perfil.onboarding_status,
        vinculo: perfil.vinculo,
        nivel_eclesiastico: pessoa.nivel,
        permissoes_ministerios: Object.fromEntries(permissoes.map((p) => [p.ministerio_id, p])),
        acessos_de_modulo: perfil.acessos_de_modulo,
        tema: perfil.tema,
        tema_padrao: ministerios.some((id) => abasDe(id).includes('modo_escuro')) ? 'escuro' : null,
      });
    })

    .post('/cadastro', async (c) => {
      const perfil = c.get('perfil');
      const { nome, telefone, tipo } = await lerCorpo(c, Cadastro);
      // A sign-up sent again after it got through ends here with the same 204 as the first and
      // changes nothing. Without this, a late repeat could overwrite a vinculo set since.
      if (perfil.vinculo !== null) return c.body(null, 204);
      const pessoa = pessoaDe(church, perfil);
      // The two fields have opposite precedence: a name already on the record stays, while a phone
      // that was sent replaces the stored one unless it is empty.
      church.pessoas.change(pessoa.id, {
        nome: pessoa.nome || nome,
        telefone: telefone || pessoa.telefone,
      });
      const pedido = tipo === 'membro' ? 'membro_pendente' : 'visitante';
      // An approved perfil becomes 'membro' whatever tipo says. For the others 'membro' only leads
      // to 'membro_pendente', and 'visitante' is taken as it is.
      church.perfis.change(perfil.id, { vinculo: aprovado(perfil) ? 'membro' : pedido });
      return c.body(null, 204);
    })

    .post('/me/excluir-conta', (c) => {
      excluirConta(church, c.get('perfil'));
      return c.json({ status: 'concluida' });
    });

const sexo = z.enum(['M', 'F'], 'Escolha masculino ou feminino.');

/**
 * A skipped question must still be sent, as null; a missing key is refused. The phone's pattern
 * counts characters, not digits: 8 to 39 of them after an optional plus sign.
 */
const Questionario = z.object({
  /** Null, as everywhere here: the question was skipped. */
  membro: z.boolean().nullable(),
  nome_completo: texto('Informe um nome.', 200).nullable(),
  data_nascimento: dia.nullable(),
  telefone: z
    .string()
    .regex(/^\s*\+?[\d() .-]{8,39}$/, 'Informe um telefone válido.')
    .nullable(),
  sexo: sexo.nullable(),
});

/**
 * Either field may be absent but neither may be null, so this route can fill a gap and not clear a
 * value.
 */
const DadosObrigatorios = z.object({ data_nascimento: dia.optional(), sexo: sexo.optional() });

export function rotasDaConta(church: Church) {
  // Null and undefined pass, as does today. The days are compared as text.
  const naoNoFuturo = (nascimento: string | null | undefined) => {
    if (nascimento && nascimento > church.agora().dia) {
      recusar(400, 'A data de nascimento não pode estar no futuro.');
    }
  };

  return new Hono<Env>()
    .get('/me/onboarding', (c) => {
      const perfil = c.get('perfil');
      const { membro, nome, data_nascimento, telefone, sexo } = pessoaDe(church, perfil);
      const status = perfil.onboarding_status;
      return c.json({ status, membro, nome_completo: nome, data_nascimento, telefone, sexo });
    })

    .put('/me/onboarding', async (c) => {
      const perfil = c.get('perfil');
      const respostas = await lerCorpo(c, Questionario);
      // Only a membro of true demands both answers; false and null let them be skipped.
      if (respostas.membro && !(respostas.data_nascimento && respostas.sexo)) {
        recusar(400, 'Membro precisa informar a data de nascimento e o sexo.');
      }
      naoNoFuturo(respostas.data_nascimento);
      const pessoa = pessoaDe(church, perfil);
      // A skipped answer keeps what the record already holds. The answer to membro is not written:
      // it only steers the check above.
      church.pessoas.change(pessoa.id, {
        nome: respostas.nome_completo ?? pessoa.nome,
        data_nascimento: respostas.data_nascimento ?? pessoa.data_nascimento,
        telefone: respostas.telefone ?? pessoa.telefone,
        sexo: respostas.sexo ?? pessoa.sexo,
      });
      church.perfis.change(perfil.id, { onboarding_status: 'concluido' });
      return c.body(null, 204);
    })

    .post('/me/onboarding/pular', (c) => {
      // No answer is stored. Since /me calls onboarding optional only while it is 'pendente', this
      // also ends that state.
      church.perfis.change(c.get('perfil').id, { onboarding_status: 'pulado' });
      return c.body(null, 204);
    })

    .put('/me/dados-obrigatorios', async (c) => {
      const perfil = c.get('perfil');
      const dados = await lerCorpo(c, DadosObrigatorios);
      naoNoFuturo(dados.data_nascimento);
      const pessoa = pessoaDe(church, perfil);
      const falta = faltaNaFicha(pessoa);
      // The route is open only to an approved member whose record still lacks at least one of the
      // two fields.
      if (!aprovado(perfil) || !pessoa.membro || !(falta.data_nascimento || falta.sexo)) {
        recusar(403, 'Sua ficha não tem dados a completar.');
      }
      // The office may have filled a field while the form was open. If sexo is no longer null and
      // the phone sends it, the whole request is refused, so the office's value is not
      // overwritten.
      if ((dados.data_nascimento && !falta.data_nascimento) || (dados.sexo && !falta.sexo)) {
        recusar(409, 'Sua ficha foi alterada pela secretaria. Atualize os dados.');
      }
      church.pessoas.change(pessoa.id, dados);
      return c.body(null, 204);
    })

    .put('/me/tema', async (c) => {
      const { tema } = await lerCorpo(c, z.object({ tema: z.enum(['claro', 'escuro']) }));
      church.perfis.change(c.get('perfil').id, { tema });
      return c.body(null, 204);
    });
}

/** Before anybody has signed in. */
export const rotasDoConvite = (church: Church) =>
  new Hono().get('/convite/:token', (c) => {
    const convite = church.convites.get(c.req.param('token'));
    // A used invitation and an unknown one get the same answer.
    if (!convite || convite.usado) return recusar(404, 'Este convite não vale mais.');
    return c.json({
      email: convite.email,
      pessoa_nome: church.pessoas.get(convite.pessoa_id)?.nome ?? null,
    });
  });
