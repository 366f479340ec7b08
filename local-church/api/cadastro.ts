/*
 * Lets the person who is signed in read and rewrite their own contact data and photo. No route
 * takes a person's id: each starts from the perfil in the context and reaches the record through
 * pessoaDe. Every write answers with the record read anew after the change, so the client can show
 * what is now stored.
 */
import { Hono } from 'hono';
import { z } from 'zod/v4';
import { guardarEnvio, limiteDoEnvio } from '@/local-church/api/arquivos';
import { pessoaDe } from '@/local-church/api/conta';
import { dia, type Env, lerCorpo, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import type { Perfil } from '@/local-church/registros/pessoas';

/** The office sometimes has nothing but the address with which somebody signed up. */
const serveDeNome = (nome: string) => nome.trim() !== '' && !nome.includes('@');

/**
 * The literal '' lets an emptied field past the rule for the text, and the transform turns it into
 * null. An address of blanks gets there too: it is trimmed to '' and then becomes null.
 */
const ouNada = (texto: z.ZodString) =>
  z
    .union([z.literal(''), texto])
    .nullable()
    .transform((valor) => valor || null);

/** The whole record: what is null is cleared, but for the name, which is then left alone. */
const Cadastro = z.object({
  nome: z.string().trim().max(200).refine(serveDeNome, 'Informe seu nome completo.').nullable(),
  email: ouNada(
    z
      .string()
      .trim()
      .regex(/^[^@\s]+@[^@\s]+\.[^@\s]+$/, 'Confira o e-mail.'),
  ),
  telefone: ouNada(
    z.string().refine((telefone) => {
      // Only the digits are counted, so "(00) 0000-0000" has 10 and passes, while the text is
      // stored with its punctuation.
      const digitos = telefone.replace(/\D/g, '').length;
      return digitos >= 8 && digitos <= 15;
    }, 'Confira o telefone.'),
  ),
  data_nascimento: dia.nullable(),
  endereco: ouNada(z.string().trim().max(300, 'Use até 300 caracteres.')),
});

/** A member's own contact data, as the office keeps them. */
export function rotasDoCadastro(church: Church) {
  function cadastro(perfil: Perfil) {
    const pessoa = pessoaDe(church, perfil);
    return {
      tem_cadastro: true,
      nome: pessoa.nome,
      precisa_de_nome: !serveDeNome(pessoa.nome),
      email_de_login: perfil.email,
      email: pessoa.email,
      telefone: pessoa.telefone,
      data_nascimento: pessoa.data_nascimento,
      endereco: pessoa.endereco,
      foto: pessoa.foto,
    };
  }

  return new Hono<Env>()
    .get('/me/cadastro', (c) => c.json(cadastro(c.get('perfil'))))

    .put('/me/cadastro', async (c) => {
      const perfil = c.get('perfil');
      const { nome, ...contato } = await lerCorpo(c, Cadastro);
      // Days are compared as text. A null day becomes '', which sorts before any day and so
      // passes; today passes as well.
      if ((contato.data_nascimento ?? '') > church.agora().dia) {
        recusar(400, 'A data de nascimento não pode estar no futuro.');
      }
      const pessoa = pessoaDe(church, perfil);
      // A stored name that serves wins over the one sent. Only a blank one, or one with an @,
      // gives way, and it stays if null was sent.
      church.pessoas.change(pessoa.id, {
        ...contato,
        nome: serveDeNome(pessoa.nome) ? pessoa.nome : (nome ?? pessoa.nome),
      });
      return c.json(cadastro(perfil));
    })

    .put('/me/foto', limiteDoEnvio, async (c) => {
      const perfil = c.get('perfil');
      // The upload is awaited before the record is touched, so a failed one leaves the earlier
      // photo in place.
      const foto = await guardarEnvio(church, c, { soFoto: true });
      church.pessoas.change(pessoaDe(church, perfil).id, { foto });
      return c.json(cadastro(perfil));
    })

    .delete('/me/foto', (c) => {
      const perfil = c.get('perfil');
      church.pessoas.change(pessoaDe(church, perfil).id, { foto: null });
      return c.json(cadastro(perfil));
    });
}
