/*
 * Gives the open places of a ministry's services in one month to people of its team, and reports
 * the places that stay open. It first counts how often each person serves already and, if asked,
 * derives a ceiling. Then it fills one service after another with a search that may move a person
 * already seated to another place. `vezes` links the services: it grows after each one and decides
 * who is preferred, and who is full, in the next.
 */
import { parDe } from '@/local-church/casal';
import type { Church } from '@/local-church/church';
import { cultosDoMes, impedimentoNo } from '@/local-church/disponibilidade';
import { equipeDe, type Integrante } from '@/local-church/equipe';
import {
  escalaDoCulto,
  mesmaFuncao,
  passou,
  postosDe,
  vagasDe,
  vagasNo,
} from '@/local-church/escalas';
import { gravarEquipe, novaEscala } from '@/local-church/montar-escala';

/**
 * One open seat: a post with two vacancies becomes two of these.
 */
type Livre = { funcao: string; pessoa?: Integrante };

/**
 * Fills a ministry's month: the services to come that the team hasn't seen yet. What a leader
 * placed by hand stays, what an earlier run placed is placed anew. `dividir` lets nobody serve more
 * often than an even share, and leaves places open for it.
 */
export function montarMes(church: Church, ministerioId: string, mes: string, dividir: boolean) {
  const equipe = equipeDe(church, ministerioId);
  const escalas = cultosDoMes(church, mes)
    .filter(({ cancelado }) => !cancelado)
    .map((evento) => {
      const escala = escalaDoCulto(church, ministerioId, evento.id);
      const montar = !passou(church, evento) && escala?.status !== 'publicada';
      const postos = postosDe(church, ministerioId, escala);
      // A past or published service isn't refilled, so all its places stay and still count in
      // `vezes`. In the others only those placed by hand survive.
      const itens = (escala?.itens ?? []).filter((lugar) => !montar || lugar.manual);
      return { evento, escala, montar, postos, itens };
    });
  const aMontar = escalas.filter(({ montar }) => montar);

  /** In how many of the month's services each person serves. */
  const vezes = new Map(equipe.map(({ pessoa }) => [pessoa.id, 0]));
  const contar = (pessoaId: string) => vezes.set(pessoaId, (vezes.get(pessoaId) ?? 0) + 1);
  for (const { itens } of escalas) {
    // The set counts somebody with two roles in one service once.
    for (const pessoaId of new Set(itens.map((lugar) => lugar.pessoa_id))) contar(pessoaId);
  }
  const servem = equipe.filter(({ funcoes }) => funcoes.length > 0);
  const lugares =
    servem.reduce((soma, { pessoa }) => soma + (vezes.get(pessoa.id) ?? 0), 0) +
    aMontar.reduce((soma, { postos, itens }) => soma + vagasDe(postos, itens), 0);
  // With 10 places and 4 people the ceiling is 3. The inner `max` avoids dividing by zero when
  // nobody has a role, the outer one keeps the ceiling at 1 or more; null means that there is
  // none.
  const teto = dividir ? Math.max(1, Math.ceil(lugares / Math.max(1, servem.length))) : null;
  const cheio = ({ pessoa }: Integrante) => teto !== null && (vezes.get(pessoa.id) ?? 0) >= teto;

  const novos: { evento_id: string; funcao: string; pessoa_id: string }[] = [];
  const vagas: { evento_id: string; funcao: string; motivo: 'ninguem' | 'teto' }[] = [];
  let total = 0;

  for (const { evento, escala, postos, itens } of aMontar) {
    const livres: Livre[] = postos.flatMap((posto) =>
      Array.from({ length: vagasNo(posto, itens) }, () => ({ funcao: posto.funcao })),
    );
    const impedimento = impedimentoNo(church, ministerioId, evento);
    // Whoever has served least comes first, and ties keep the order of the team. The filters
    // return new arrays, so the sort leaves `servem` alone.
    const podem = servem
      .filter(({ pessoa }) => !itens.some((lugar) => lugar.pessoa_id === pessoa.id))
      .filter(({ pessoa }) => !impedimento(pessoa.id))
      .sort((a, b) => (vezes.get(a.pessoa.id) ?? 0) - (vezes.get(b.pessoa.id) ?? 0));
    const fazem = ({ funcao }: Livre) =>
      podem.filter(({ funcoes }) => funcoes.some((daPessoa) => mesmaFuncao(daPessoa, funcao)));
    const serve = (pessoaId: string) =>
      itens.some((lugar) => lugar.pessoa_id === pessoaId) ||
      livres.some(({ pessoa }) => pessoa?.pessoa.id === pessoaId);

    /** Who serves only with husband or wife comes with them or not at all. */
    const entra = (pessoa: Integrante, livre: Livre, caminho: Livre[]): boolean => {
      if (cheio(pessoa)) return false;
      const par = parDe(church, pessoa.pessoa.id);
      if (par && !serve(par.id)) {
        // The place that the search started from is still empty here. Without the check on
        // `caminho` the partner could be put there and then be overwritten.
        const outro = livres.find(
          (l) => !l.pessoa && !caminho.includes(l) && fazem(l).some((p) => p.pessoa.id === par.id),
        );
        const doPar = podem.find((p) => p.pessoa.id === par.id);
        // Refuses before anything is assigned, so a failed try leaves no half of a couple behind.
        if (!outro || !doPar || cheio(doPar)) return false;
        outro.pessoa = doPar;
      }
      livre.pessoa = pessoa;
      return true;
    };

    /** Those who serve already change places when that lets one more person in. */
    const preencher = (
      livre: Livre,
      caminho = [livre],
      tentadas = new Set<Integrante>(),
    ): boolean =>
      fazem(livre).some((pessoa) => {
        // Each person is tried once in a search, which keeps two people from displacing each other
        // forever.
        if (tentadas.has(pessoa)) return false;
        tentadas.add(pessoa);
        const atual = livres.find((l) => l.pessoa === pessoa);
        if (!atual) return entra(pessoa, livre, caminho);
        // Finds a successor for the person's present place before they move. If A holds Câmera and
        // only A can do the open Som, while B can do Câmera, B takes Câmera and A goes to Som.
        if (!preencher(atual, [...caminho, atual], tentadas)) return false;
        livre.pessoa = pessoa;
        return true;
      });

    // The roles that fewest people do go first: a couple needs a second place that is still open.
    const dificeis = [...livres].sort((a, b) => fazem(a).length - fazem(b).length);
    // A place may have been filled meanwhile as the partner's, hence the second look.
    for (const livre of dificeis) if (!livre.pessoa) preencher(livre);

    const escolhidos = livres.flatMap(({ funcao, pessoa }) =>
      pessoa ? [{ funcao, pessoa_id: pessoa.pessoa.id }] : [],
    );
    for (const livre of livres) {
      if (livre.pessoa) continue;
      // This flag hides the number of the same name. It is true when somebody with the role, not
      // serving here, is at the ceiling; otherwise the reason is 'ninguem', which can also mean a
      // person whose partner found no place.
      const teto = fazem(livre).some((pessoa) => !serve(pessoa.pessoa.id) && cheio(pessoa));
      vagas.push({
        evento_id: evento.id,
        funcao: livre.funcao,
        motivo: teto ? 'teto' : 'ninguem',
      });
    }
    for (const escolhido of escolhidos) {
      contar(escolhido.pessoa_id);
      novos.push({ evento_id: evento.id, ...escolhido });
    }
    total += postos.reduce((soma, { quantidade }) => soma + quantidade, 0);
    // A service without a schedule doesn't get an empty one. An existing schedule is written even
    // when nobody was chosen, so that what an earlier run placed goes away.
    if (!escala && escolhidos.length === 0) continue;
    gravarEquipe(church, escala ?? novaEscala(ministerioId, { evento_id: evento.id }), [
      ...itens,
      ...escolhidos.map((escolhido) => ({
        ...escolhido,
        confirmada: null,
        precisa_substituto: false,
        motivo_substituto: null,
        manual: false,
      })),
    ]);
  }
  return { preenchidos: total - vagas.length, total, teto, vagas, novos };
}
