/*
 * Lets parents list, register and edit their own children. Registering works out the age, picks a
 * class by it and links the parent and, if there is one, the spouse to the child. Editing demands
 * the revisao that came with the list, so a form opened before someone else's change cannot
 * overwrite it. Children are looked up through the caller's guardianships, not in the whole
 * register.
 */
import { randomUUID } from 'node:crypto';
import type { Context } from 'hono';
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { pessoaDe } from '@/local-church/api/conta';
import { dia, type Env, lerCorpo, recusar, texto } from '@/local-church/api/request';
import { conjugeDe } from '@/local-church/casal';
import type { Church } from '@/local-church/church';
import { filhosDe, nomeDaTurma } from '@/local-church/kids';
import { type Crianca, FICHA_EM_BRANCO } from '@/local-church/registros/kids';

const ate = (limite: number) => z.string().trim().max(limite, `Use até ${limite} caracteres.`);
const nota = ate(500);
const notaLonga = ate(2000);

const Novo = z.object({
  nome: texto('Informe o nome da criança.', 200),
  data_nascimento: dia,
  sexo: z.enum(['M', 'F'], 'Escolha masculino ou feminino.'),
  alergias: nota,
  observacoes_saude: notaLonga,
  observacoes: notaLonga,
  autoriza_imagem: z.boolean(),
  autoriza_terceiros: z.boolean(),
  pessoas_autorizadas: nota.nullable(),
});

/**
 * Name, birth date, sex and the rules for pick-up are not part of it, and Zod drops unknown keys,
 * so an edit cannot change them. revisao may have any type here; a wrong one fails the later
 * comparison with a 409.
 */
const Edicao = z.object({
  apelido: nota,
  alergias: nota,
  observacoes_saude: notaLonga,
  observacoes: notaLonga,
  autoriza_imagem: z.boolean(),
  revisao: z.unknown(),
});

/** Two megabytes as text. */
const MAIOR_FOTO = 2_796_204;
const FOTO_RECUSADA = 'Escolha uma foto JPEG, PNG ou WebP de até 2 MB.';
/**
 * Counts only the characters after the comma. Base64 writes 3 bytes as 4 characters, so 2,097,152
 * bytes take 699,051 groups, or 2,796,204 characters.
 */
export const fotoEnviada = z
  .string()
  .regex(/^data:image\/(jpeg|png|webp);base64,[A-Za-z0-9+/]+=*$/, FOTO_RECUSADA)
  .refine((foto) => foto.length - foto.indexOf(',') - 1 <= MAIOR_FOTO, FOTO_RECUSADA);
const Foto = z.object({ foto: fotoEnviada.nullable() });

/**
 * Compares month and day as text, which needs zero-padded YYYY-MM-DD. Born 2015-08-20, a child is
 * 2024 - 2015 - 1 = 8 on 2024-08-19 and 9 a day later.
 */
const anosEntre = (nascimento: string, hoje: string) =>
  Number(hoje.slice(0, 4)) -
  Number(nascimento.slice(0, 4)) -
  (hoje.slice(5) < nascimento.slice(5) ? 1 : 0);

/**
 * Keyed by the record object itself, not by its id. This relies on the store handing out the same
 * object until an edit and a new one after it. The tokens live in memory, so after a restart an
 * open form gets a 409 and must be loaded again.
 */
const revisoes = new WeakMap<Crianca, string>();

/** Changes with every edit, whoever made it, and although it brings back what stood there before. */
const revisaoDa = (crianca: Crianca) => {
  const revisao = revisoes.get(crianca) ?? randomUUID();
  revisoes.set(crianca, revisao);
  return revisao;
};

/** The children as their parents keep them. */
export function rotasDaFamilia(church: Church) {
  // A function, so that each request sees the current day.
  const hoje = () => church.agora().dia;

  function filhoEditavel(c: Context<Env>): Crianca {
    // Another family's child gives the same 404 as one that does not exist. The 403 is for a
    // guardian of this child who may not edit.
    const filho =
      filhosDe(church, c.get('perfil').pessoa_id).find(
        ({ crianca }) => crianca.id === c.req.param('crianca'),
      ) ?? recusar(404, 'Esta ficha não existe mais.');
    if (!filho.guarda.pode_editar) recusar(403, 'Só o responsável principal edita esta ficha.');
    return filho.crianca;
  }

  return new Hono<Env>()
    .get('/me/filhos', (c) =>
      c.json({
        hoje: hoje(),
        turmas: church.turmas
          .rows()
          .map(({ nome, faixa_min, faixa_max }) => ({ nome, faixa_min, faixa_max })),
        filhos: filhosDe(church, c.get('perfil').pessoa_id).map(({ crianca, guarda }) => ({
          id: crianca.id,
          nome: crianca.nome,
          apelido: crianca.apelido,
          data_nascimento: crianca.data_nascimento,
          sexo: crianca.sexo,
          alergias: crianca.alergias,
          observacoes_saude: crianca.observacoes_saude,
          observacoes: crianca.observacoes,
          autoriza_imagem: crianca.autoriza_imagem,
          foto: crianca.foto,
          turma_nome: nomeDaTurma(church, crianca),
          revisao_pendente: crianca.revisao_pendente,
          pode_editar: guarda.pode_editar,
          revisao: revisaoDa(crianca),
        })),
      }),
    )

    .post('/me/filhos', async (c) => {
      const { pessoa_id } = c.get('perfil');
      const dados = await lerCorpo(c, Novo);
      const idade = anosEntre(dados.data_nascimento, hoje());
      // The date needs its own test, because a future birth gives a low age: on 2024-05-10,
      // 2024-12-01 yields -1, which is not 18 or more.
      if (dados.data_nascimento > hoje() || idade >= 18) {
        recusar(400, 'Confira a data de nascimento: o cadastro é para menores de 18 anos.');
      }
      if (dados.autoriza_terceiros && !dados.pessoas_autorizadas) {
        recusar(400, 'Informe as pessoas autorizadas para a retirada.');
      }
      // Both ends of the range count, and the first class that fits wins. If none does, turma_id
      // stays null.
      const turma = church.turmas
        .rows()
        .find(({ faixa_min, faixa_max }) => faixa_min <= idade && idade <= faixa_max);
      const { nome, telefone } = pessoaDe(church, c.get('perfil'));
      // The fields set last override the blank form and the parent's data.
      const { id } = church.criancas.put({
        ...FICHA_EM_BRANCO,
        ...dados,
        id: randomUUID(),
        responsaveis: telefone ? [{ nome, telefone }] : [],
        turma_id: turma?.id ?? null,
        revisao_pendente: true,
      });
      const eu = church.pessoas.get(pessoa_id);
      // Both may pick the child up, but only the one who registers may edit. The spouse may be
      // missing, hence the skip.
      for (const responsavel of [eu, eu && conjugeDe(church, eu)]) {
        if (!responsavel) continue;
        church.responsaveis.put({
          id: randomUUID(),
          crianca_id: id,
          pessoa_id: responsavel.id,
          parentesco: responsavel.sexo === 'M' ? 'pai' : 'mae',
          pode_retirar: true,
          pode_editar: responsavel === eu,
        });
      }
      return c.body(null, 204);
    })

    .patch('/me/filhos/:crianca', async (c) => {
      const { revisao, ...dados } = await lerCorpo(c, Edicao);
      // Fetched after the body has arrived, so nothing can change the record between the
      // comparison and the write.
      const crianca = filhoEditavel(c);
      if (revisao !== revisaoDa(crianca)) {
        recusar(409, 'Esta ficha mudou enquanto você editava. Confira os dados e salve de novo.');
      }
      church.criancas.change(crianca.id, dados);
      return c.body(null, 204);
    })

    .put('/me/filhos/:crianca/foto', async (c) => {
      // The photo stays the text that it came as.
      const { foto } = await lerCorpo(c, Foto);
      // A null photo removes the picture. No revisao is asked for here.
      church.criancas.change(filhoEditavel(c).id, { foto });
      return c.body(null, 204);
    });
}
