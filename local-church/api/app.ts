/*
 * Puts all the routers of the church's server together behind two gates. Hono runs what matches in
 * the order it was registered, so a router's place decides what a request must have passed: those
 * at the top answer without a token, the next needs a known account, and the rest need one that is
 * active and not refused. The first gate leaves the profile in the context, where the second gate
 * and the handlers read it. Refusals are thrown from anywhere and become JSON in the single error
 * handler at the end.
 */
import { Hono } from 'hono';
import { HTTPException } from 'hono/http-exception';
import { rotasDasAcoes } from '@/local-church/api/acoes';
import { rotasDaAgenda } from '@/local-church/api/agenda';
import { rotasDoAppInstalado } from '@/local-church/api/app-instalado';
import { rotasDosArquivosAbertos, rotasDosEnvios } from '@/local-church/api/arquivos';
import { rotasDosAvisos } from '@/local-church/api/avisos';
import { rotasDaBusca } from '@/local-church/api/busca';
import { rotasDoCadastro } from '@/local-church/api/cadastro';
import { rotasDoCaixa } from '@/local-church/api/caixa';
import { rotasDoCasal } from '@/local-church/api/casal';
import { rotasDaConta, rotasDeQualquerConta, rotasDoConvite } from '@/local-church/api/conta';
import { rotasDasContribuicoes } from '@/local-church/api/contribuicoes';
import { rotasDasConversas, rotasDasNaoLidas } from '@/local-church/api/conversas';
import { rotasDaConvivencia } from '@/local-church/api/convivencia';
import { rotasDosCultos } from '@/local-church/api/cultos';
import { rotasDaDisponibilidade } from '@/local-church/api/disponibilidade';
import { rotasDaDisponibilidadeDaEquipe } from '@/local-church/api/disponibilidade-da-equipe';
import { rotasDosDispositivos } from '@/local-church/api/dispositivos';
import { rotasDaDistribuicao } from '@/local-church/api/distribuicao';
import { rotasDosEncontros } from '@/local-church/api/encontros';
import { rotasDaEquipe } from '@/local-church/api/equipe';
import { rotasDaEscalaCompleta } from '@/local-church/api/escala-completa';
import { rotasDasEscalas } from '@/local-church/api/escalas';
import { rotasDosEstudos } from '@/local-church/api/estudos';
import { rotasDaFamilia } from '@/local-church/api/familia';
import { rotasDasFuncoes } from '@/local-church/api/funcoes';
import { rotasDaGestaoKids } from '@/local-church/api/gestao-kids';
import { rotasDasIndisponibilidades } from '@/local-church/api/indisponibilidades';
import { rotasDoInicio } from '@/local-church/api/inicio';
import { rotasDoKids } from '@/local-church/api/kids';
import { rotasDaListaDePresenca } from '@/local-church/api/lista-de-presenca';
import { rotasDasMensalidades } from '@/local-church/api/mensalidades';
import { rotasDasMetricas } from '@/local-church/api/metricas';
import { rotasDosMinisterios } from '@/local-church/api/ministerios';
import { rotasDaMontagem } from '@/local-church/api/montagem';
import { rotasDaChegada, rotasDaPassagem } from '@/local-church/api/passagem';
import { rotasDosPedidosParaServir } from '@/local-church/api/pedidos-para-servir';
import { rotasDaPresenca } from '@/local-church/api/presenca';
import { rotasDasPrestacoes } from '@/local-church/api/prestacoes';
import { rotasDoRepertorio } from '@/local-church/api/repertorio';
import { type Env, recusar } from '@/local-church/api/request';
import type { Church } from '@/local-church/church';
import { perfilDa } from '@/local-church/perfis';

/** Who stands behind a bearer token, as the sign-in provider knows it. */
export type Identify = (bearerToken: string) => { contaId: string; email: string } | null;

/** The church's server, under /api. What is registered first needs less. */
export function createApi(church: Church, identify: Identify): Hono<Env> {
  const api = new Hono<Env>().basePath('/api');

  // These answer before the gates below are reached, so they can't count on a profile in the
  // context. A router moved from here to below the gates starts to demand a token.
  api.route('/', rotasDoConvite(church));
  api.route('/', rotasDosArquivosAbertos(church));
  api.route('/', rotasDoAppInstalado);
  api.route('/', rotasDaDistribuicao(church));
  api.route('/', rotasDaChegada(church));

  // First gate: turns the bearer token into a profile. An address that none of the routers above
  // knows also ends up here, so without a token it gets a 401 and not a 404.
  api.use(async (c, next) => {
    // A missing header or another scheme gives no match, and the empty array then leaves token
    // undefined.
    const [, token] = /^Bearer (.+)$/.exec(c.req.header('Authorization') ?? '') ?? [];
    const conta = token ? identify(token) : null;
    // The refusal sits in the argument, so it is thrown before perfilDa runs, and perfilDa only
    // gets a real account.
    c.set('perfil', perfilDa(church, conta ?? recusar(401, 'Sua sessão expirou. Entre de novo.')));
    // Answers past this point depend on who is asking, so no cache may keep them. The open files
    // above are not touched and set their own header.
    c.header('Cache-Control', 'no-store');
    await next();
  });
  // Placed between the gates so that an inactive or refused account can still reach it.
  api.route('/', rotasDeQualquerConta(church));

  // Second gate. Only a refused registration is stopped here; any other status_aprovacao goes
  // through, so routers that need more have to check it themselves.
  api.use(async (c, next) => {
    const { ativo, status_aprovacao } = c.get('perfil');
    if (!ativo) recusar(403, 'Sua conta está inativa. Fale com a secretaria.');
    if (status_aprovacao === 'recusado') recusar(403, 'Seu cadastro não foi aprovado.');
    await next();
  });
  api.route('/', rotasDaConta(church));
  api.route('/', rotasDoCadastro(church));
  api.route('/', rotasDaFamilia(church));
  api.route('/', rotasDosDispositivos(church));
  api.route('/', rotasDaPassagem(church));
  api.route('/', rotasDoInicio(church));
  api.route('/', rotasDaAgenda(church));
  api.route('/', rotasDosEncontros(church));
  api.route('/', rotasDoKids(church));
  api.route('/', rotasDaGestaoKids(church));
  api.route('/', rotasDaPresenca(church));
  api.route('/', rotasDosEnvios(church));
  api.route('/', rotasDasNaoLidas(church));
  api.route('/', rotasDosMinisterios(church));
  api.route('/', rotasDaDisponibilidade(church));
  api.route('/', rotasDoCasal(church));
  api.route('/', rotasDosAvisos(church));
  api.route('/', rotasDosEstudos(church));
  api.route('/', rotasDaConvivencia(church));
  api.route('/', rotasDosPedidosParaServir(church));
  // The routers below share the ministry's prefix, and their own paths are relative to it:
  // '/:acao' in the actions router answers at /api/ministerios/:ministerio/financeiro/acoes/:acao.
  api.route('/ministerios/:ministerio', rotasDaEquipe(church));
  api.route('/ministerios/:ministerio', rotasDasFuncoes(church));
  api.route('/ministerios/:ministerio', rotasDaListaDePresenca(church));
  api.route('/ministerios/:ministerio/financeiro', rotasDoCaixa(church));
  api.route('/ministerios/:ministerio/financeiro', rotasDasContribuicoes(church));
  api.route('/ministerios/:ministerio/financeiro/mensalidades', rotasDasMensalidades(church));
  api.route('/ministerios/:ministerio/financeiro/acoes', rotasDasAcoes(church));
  api.route('/ministerios/:ministerio/financeiro/prestacao', rotasDasPrestacoes(church));
  api.route('/ministerios/:ministerio', rotasDasEscalas(church));
  api.route('/ministerios/:ministerio', rotasDaMontagem(church));
  api.route('/ministerios/:ministerio', rotasDasMetricas(church));
  api.route('/ministerios/:ministerio', rotasDaDisponibilidadeDaEquipe(church));
  api.route('/ministerios/:ministerio', rotasDasIndisponibilidades(church));
  api.route('/ministerios/:ministerio', rotasDaEscalaCompleta(church));
  api.route('/ministerios/:ministerio', rotasDosCultos(church));
  // Goes before the repertoire router, so a general path there can't take the search addresses
  // first.
  api.route('/ministerios/:ministerio/repertorio/busca', rotasDaBusca(church));
  api.route('/ministerios/:ministerio/repertorio', rotasDoRepertorio(church));
  api.route('/ministerios/:ministerio/conversas', rotasDasConversas(church));
  // Has to stay last, since it matches everything. Anything registered after it would never be
  // reached.
  api.all('*', () => recusar(404, 'O servidor da igreja não conhece este endereço.'));

  api.onError((error, c) => {
    // What recusar throws carries its own status and a message meant for the person using the app,
    // so both go out as they are.
    if (error instanceof HTTPException) return c.json({ detail: error.message }, error.status);
    // Any other error is unexpected: the details go to the server's log, and the app gets only a
    // general message.
    console.error(error);
    return c.json({ detail: 'O servidor da igreja falhou. Tente de novo.' }, 500);
  });
  return api;
}
