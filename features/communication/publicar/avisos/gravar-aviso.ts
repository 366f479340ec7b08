import { umRegistro } from '@/core/api/dto';
import { unreadableReply } from '@/core/api/errors';
import { criarConferindo, type EnviosDoFormulario } from '@/core/data/criar-conferindo';
import { amend } from '@/core/data/data-cache';
import { type Coisa, comVolta, type Edicao, mudanca, novaEdicao } from '@/core/data/mudanca';
import { juntarCampos, mesmo } from '@/core/domain/juntar-mudancas';
import { avisos } from '@/features/communication/avisos/dados';
import { normalizarPeriodo } from '@/features/communication/publicar/avisos/regras';
import { type Aviso, avisoDaLinha, type CamposDoAviso } from '@/features/communication/registros';
import type { MemberResources } from '@/session/member-watcher';

/** Its way back brings the notice as it last stood, with its id, its age and its author. */
export const exclusaoDoAviso = ({ api }: MemberResources, aviso: Aviso) =>
  avisos.exclusao(api, aviso, (volta) => avisos.criar(api, avisoDaLinha.linha(volta)));

/** `campos`: as `normalizarPeriodo` gives them. */
export const publicacaoDoAviso = (
  { api, scope }: MemberResources,
  ministerioId: string,
  campos: CamposDoAviso,
  envios: EnviosDoFormulario<Aviso>,
) => {
  const publicacao = criarConferindo({
    scope,
    pedido: ['aviso', ministerioId, campos],
    criar: async () => {
      const novo = avisoDaLinha.linha({ ministerioId, ...campos });
      const criado = avisoDaLinha(umRegistro(await avisos.criar(api, novo)));
      if (!criado.id) throw unreadableReply();
      return criado;
    },
    listar: () => avisos.ler(api, ministerioId),
    igual: (aviso) => mesmo(aviso, avisoDaLinha.com(aviso, campos)),
    formulario: {
      envios,
      corrigir: async (enviado) => {
        const corrigido = avisoDaLinha.com(enviado, campos);
        await avisos.trocar(api, enviado, avisoDaLinha.linha(corrigido));
        return corrigido;
      },
    },
    // Two leaders may announce the same thing at once.
    autoria: {
      de: ({ autorId, criadoEm }) => ({ quem: autorId, quando: criadoEm }),
      eu: async () => scope.userId,
      perguntar: () => ({
        texto: 'Já há um aviso igual a este. Publicar outro?',
        confirmar: 'Publicar outro',
      }),
    },
  });
  return comVolta(publicacao, (aviso) => avisos.umDeles(api, aviso));
};

const naIgreja = (
  { api, cache, scope }: MemberResources,
  aviso: Aviso,
  ver: (aviso: Aviso) => Aviso = (lido) => lido,
): Coisa<Aviso> => ({
  ler: async () => ver(await avisos.lerUm(api, aviso)),
  // It goes out whole, with what only the church has written into it.
  gravar: async (fica) => {
    await avisos.trocar(api, aviso, avisoDaLinha.linha(fica));
    // Its switch must not stand against what is said of it, where the list can't be read again.
    const { queryKey } = avisos.opcoes(api, scope, aviso.ministerioId);
    amend<Aviso[]>(cache, queryKey, (lista) =>
      lista.map((outro) => (outro.id === fica.id ? fica : outro)),
    );
  },
  juntar: juntarCampos,
});

export const edicaoDoAviso = (
  resources: MemberResources,
  edicao: Edicao<Aviso>,
  campos: CamposDoAviso,
  hoje: string,
) => {
  // A first day that has passed is none, whoever looks at it: to leave it out changes nothing.
  const ver = (aviso: Aviso) => normalizarPeriodo(aviso, hoje);
  const antes = ver(edicao.antes);
  const minha = ver(avisoDaLinha.com(antes, campos));
  return mudanca(naIgreja(resources, antes, ver), { ...edicao, antes }, minha);
};

/** Switches it on or off. */
export const interruptorDoAviso = (resources: MemberResources, aviso: Aviso, ativo: boolean) =>
  mudanca(naIgreja(resources, aviso), novaEdicao(aviso), { ...aviso, ativo });
