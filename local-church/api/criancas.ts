/*
 * Serves the kids' team's routes over two tables: the children's records, and the links between a
 * child and the registered people who answer for it. A body is parsed by a zod schema, then
 * checked against what the church has stored, and only then written. The checks count on recusar
 * not returning, so a refusal leaves the tables as they were. Links are addressed by the pair of
 * child and person, not by the link's own id.
 */
import { randomUUID } from 'node:crypto';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { acharPessoas } from '@/local-church/api/equipe';
import { fotoEnviada } from '@/local-church/api/familia';
import { dia, type Env, lerCorpo, recusar, texto } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { por } from '@/local-church/ordem';
import { type Crianca, FICHA_EM_BRANCO, type Responsavel } from '@/local-church/registros/kids';

/**
 * Optional free text. It is trimmed before it is measured, so the limit counts only what remains,
 * and a text of nothing but spaces is stored as null.
 */
const nota = (limite: number) =>
  z
    .string()
    .trim()
    .max(limite, `Use até ${limite} caracteres.`)
    .nullable()
    .transform((escrito) => escrito || null);

/**
 * The responsaveis here are plain names and phones on the record itself; links to registered
 * people are rows of church.responsaveis and have their own routes.
 */
const Ficha = z.object({
  nome: texto('Informe o nome da criança.', 200),
  apelido: nota(100),
  data_nascimento: dia,
  /** The photo that the record had comes back as its address. */
  foto: z.union([fotoEnviada, z.string().startsWith('/api/arquivos/')]).nullable(),
  sexo: z.enum(['F', 'M']).nullable(),
  responsaveis: z.array(z.object({ nome: z.string().trim(), telefone: z.string().trim() })),
  alergias: nota(500),
  observacoes_saude: nota(2000),
  observacoes: nota(2000),
  autoriza_imagem: z.boolean(),
  autoriza_terceiros: z.boolean(),
  pessoas_autorizadas: nota(500),
  turma_id: z.string().nullable(),
  revisao_pendente: z.boolean(),
  ativo: z.boolean(),
});
/**
 * For edits each key may be left out, and change then leaves that field as it was; sending null
 * clears a field that allows it.
 */
const Mudanca = Ficha.partial();
/**
 * Whatever else a new record leaves out is filled from FICHA_EM_BRANCO.
 */
const NovaCrianca = Mudanca.required({ nome: true, data_nascimento: true });

/**
 * Two ids are enough: parentesco and pode_retirar have defaults. zod drops unknown keys, so a
 * pode_editar sent here has no effect.
 */
const Ligacao = z.object({
  crianca_id: z.string(),
  pessoa_id: z.string(),
  parentesco: z.string().trim().default('responsavel'),
  pode_retirar: z.boolean().default(true),
});

/** The records of the church's children and who answers for them, as the kids' team keeps them. */
export function rotasDasCriancas(church: Church) {
  const crianca = (id: string): Crianca =>
    church.criancas.get(id) ?? recusar(404, 'Esta ficha não existe mais.');

  // Checks what the schemas can't know. In an edit both fields may be missing, and a missing field
  // passes; a null turma_id passes too and takes the child out of its class.
  function conferir({ turma_id, data_nascimento }: z.infer<typeof Mudanca>) {
    if (turma_id && !church.turmas.get(turma_id)) recusar(400, 'Esta turma não existe mais.');
    // Year-month-day texts compare in calendar order: if today is 2024-05-10, a birth on
    // 2024-05-10 passes and 2024-05-11 is refused.
    if ((data_nascimento ?? '') > church.agora().dia) {
      recusar(400, 'A data de nascimento não pode estar no futuro.');
    }
  }

  const ligacoesDe = (criancaId: string) =>
    church.responsaveis.rows().filter(({ crianca_id }) => crianca_id === criancaId);

  // The POST below refuses a second link for the same pair, so the first match is enough.
  const ligacao = (criancaId: string, pessoaId: string): Responsavel =>
    ligacoesDe(criancaId).find(({ pessoa_id }) => pessoa_id === pessoaId) ??
    recusar(404, 'Esta pessoa não é mais responsável pela criança.');

  // The link stores only the person's id. Name and phone are read from the person each time, so
  // they follow later corrections, and are null when the person is gone.
  function ligacaoNaRede({ pessoa_id, parentesco, pode_retirar, pode_editar }: Responsavel) {
    const pessoa = church.pessoas.get(pessoa_id);
    return {
      pessoa_id,
      pessoa_nome: pessoa?.nome ?? null,
      pessoa_telefone: pessoa?.telefone ?? null,
      parentesco,
      pode_retirar,
      pode_editar,
    };
  }

  return new Hono<Env>()
    .get('/criancas', (c) => c.json(church.criancas.rows().sort(por(({ nome }) => nome))))

    .post('/criancas', async (c) => {
      const ficha = await lerCorpo(c, NovaCrianca);
      conferir(ficha);
      return c.json(church.criancas.put({ ...FICHA_EM_BRANCO, ...ficha, id: randomUUID() }));
    })

    .patch('/criancas/:crianca', async (c) => {
      const { id } = crianca(c.req.param('crianca'));
      const mudanca = await lerCorpo(c, Mudanca);
      conferir(mudanca);
      church.criancas.change(id, mudanca);
      // Read again so that the answer carries the stored result of the change.
      return c.json(crianca(id));
    })

    .get('/crianca-responsaveis', (c) =>
      c.json(ligacoesDe(c.req.query('criancaId') ?? '').map(ligacaoNaRede)),
    )

    .get('/crianca-responsaveis/candidatas', (c) => c.json(acharPessoas(church, c.req.query('q'))))

    .post('/crianca-responsaveis', async (c) => {
      const nova = await lerCorpo(c, Ligacao);
      const { id: crianca_id } = crianca(nova.crianca_id);
      if (!church.pessoas.get(nova.pessoa_id)) recusar(404, 'Este cadastro não existe mais.');
      // Link ids are random, so this check is what keeps a person from being linked twice to the
      // same child.
      if (ligacoesDe(crianca_id).some(({ pessoa_id }) => pessoa_id === nova.pessoa_id)) {
        recusar(409, 'Esta pessoa já é responsável pela criança.');
      }
      return c.json(
        ligacaoNaRede(church.responsaveis.put({ ...nova, id: randomUUID(), pode_editar: false })),
      );
    })

    .put('/crianca-responsaveis/:crianca/:pessoa/edicao', async (c) => {
      const { id } = ligacao(c.req.param('crianca'), c.req.param('pessoa'));
      church.responsaveis.change(id, await lerCorpo(c, z.object({ pode_editar: z.boolean() })));
      return c.body(null, 204);
    })

    .delete('/crianca-responsaveis/:crianca/:pessoa', (c) => {
      church.responsaveis.delete(ligacao(c.req.param('crianca'), c.req.param('pessoa')).id);
      return c.body(null, 204);
    });
}
