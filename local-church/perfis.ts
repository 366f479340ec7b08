import { randomUUID } from 'node:crypto';
import type { Church } from '@/local-church/church';
import type { Perfil } from '@/local-church/registros/pessoas';

type ContaDeEntrada = { contaId: string; email: string };

/** An account seen for the first time waits for approval, unless the church has invited it. */
export function perfilDa(church: Church, { contaId, email }: ContaDeEntrada): Perfil {
  const conhecido = church.perfis.get(contaId);
  if (conhecido) return conhecido;

  const convite = church.convites
    .rows()
    .find((c) => !c.usado && c.email.toLowerCase() === email.toLowerCase());
  if (convite) church.convites.change(convite.id, { usado: true });
  return church.perfis.put({
    id: contaId,
    pessoa_id: convite?.pessoa_id ?? novaPessoa(church, email),
    email,
    roles: [convite ? 'membro' : 'visitante'],
    ativo: true,
    status_aprovacao: convite ? 'aprovado' : 'pendente',
    vinculo: null,
    onboarding_status: 'dispensado',
    acessos_de_modulo: { liberados: [], bloqueados: [] },
    tema: null,
  });
}

/** A person's place in the app; many of the church's people have none. */
export const contaDe = (church: Church, pessoaId: string): Perfil | undefined =>
  church.perfis.rows().find((perfil) => perfil.pessoa_id === pessoaId);

const novaPessoa = (church: Church, email: string): string =>
  church.pessoas.put({
    id: randomUUID(),
    nome: '',
    membro: false,
    nivel: null,
    email,
    telefone: null,
    data_nascimento: null,
    sexo: null,
    endereco: null,
    foto: null,
    conjuge_id: null,
    serve_com_conjuge: false,
  }).id;

/**
 * Ends the sign-in account and everything that belongs to it. The church keeps the name, so that
 * past schedules, attendance and messages stay readable.
 */
export function excluirConta(church: Church, perfil: Perfil): void {
  const { pessoa_id } = perfil;
  for (const aparelho of church.dispositivos.rows()) {
    if (aparelho.perfil_id === perfil.id) church.dispositivos.delete(aparelho.id);
  }
  for (const vinculo of church.vinculos.rows()) {
    if (vinculo.pessoa_id === pessoa_id) church.vinculos.delete(vinculo.id);
  }
  for (const ausencias of [church.indisponibilidades, church.indisponibilidadesRemovidas]) {
    for (const ausencia of ausencias.rows()) {
      if (ausencia.pessoa_id === pessoa_id) ausencias.delete(ausencia.id);
    }
  }
  for (const guarda of church.responsaveis.rows()) {
    if (guarda.pessoa_id !== pessoa_id) continue;
    church.responsaveis.delete(guarda.id);
    const restam = church.responsaveis.rows().some((r) => r.crianca_id === guarda.crianca_id);
    if (!restam) church.criancas.change(guarda.crianca_id, { revisao_pendente: true });
  }
  church.pessoas.change(pessoa_id, { email: null, telefone: null, endereco: null, foto: null });
  church.perfis.delete(perfil.id);
  church.contas.delete(perfil.id);
}
