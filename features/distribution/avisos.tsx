/*
 * Holds the Portuguese wording of two notices and hands it to Notice, which draws the page. Flags
 * choose between a friendly invitation and a text for members who can't go on without acting.
 * Neither flag touches the dismiss button: it appears whenever the caller passes onDismiss, so a
 * caller that means to force the step has to leave that out.
 */
import { Notice } from '@/features/distribution/Notice';

type AcaoDoAviso = () => Promise<unknown>;

type PlayStoreNoticeProps = {
  obrigatorio: boolean;
  /** The store installs over this very app. */
  samePackage: boolean;
  onOpen: AcaoDoAviso;
  onDismiss?: () => void;
};

/** The app has come to the store, which updates it from now on. */
export function PlayStoreNotice({
  obrigatorio,
  samePackage,
  onOpen,
  onDismiss,
}: PlayStoreNoticeProps) {
  // The package picks the whole set of texts, while obrigatorio changes the intro alone. With
  // samePackage false and obrigatorio true, the page shows the title and steps of OUTRO_APP with
  // its obrigatorio text.
  const aviso = samePackage ? MESMO_APP : OUTRO_APP;
  return (
    <Notice
      title={aviso.titulo}
      intro={obrigatorio ? aviso.obrigatorio : aviso.convite}
      steps={aviso.passos}
      footer={aviso.rodape}
      primary="Abrir a Play Store"
      onPrimary={onOpen}
      onDismiss={onDismiss}
    />
  );
}

const MESMO_APP = {
  titulo: 'O app ORVU Zarovav chegou na Play Store',
  convite:
    'Agora as atualizações do app chegam pela Play Store. Leva só um minuto, e você continua com a sua conta, sem digitar senha.',
  obrigatorio:
    'Esta versão não recebe mais atualizações por aqui. Para continuar usando, atualize o app pela Play Store. Você continua com a sua conta, sem digitar senha.',
  passos: [
    'Toque em “Abrir a Play Store”.',
    'Na página do ORVU Zarovav, toque em “Atualizar”. Se aparecer “Instalar”, toque em “Instalar”.',
    'Pronto: é o mesmo app, com os seus dados. As próximas atualizações chegam sozinhas pela Play Store.',
  ],
  rodape: 'Não precisa desinstalar nada.',
};

/**
 * Needs the same keys as MESMO_APP, since the component reads either one; rodape is therefore
 * present but undefined, and Notice then draws no footer. Uninstalling comes last, after the
 * member has seen that the login works in the other app.
 */
const OUTRO_APP = {
  titulo: 'O app oficial da ORVU chegou na Play Store',
  convite:
    'Agora o app da igreja é atualizado pela Play Store. Leva só um minuto e você entra com a mesma conta, sem digitar senha.',
  obrigatorio:
    'Este app temporário não recebe mais atualizações. Para continuar usando, instale o app oficial pela Play Store. Você entra com a mesma conta, sem digitar senha.',
  passos: [
    'Toque em “Abrir a Play Store”.',
    'Toque em “Instalar”. Se o app antigo da igreja ainda estiver no celular, toque em “Atualizar”.',
    'Abra o app oficial. Você já entra com a sua conta.',
    'Depois de conferir que entrou, você pode desinstalar este app temporário.',
  ],
  rodape: undefined,
};

type UpdateNoticeProps = {
  /** The installed version doesn't work any more. */
  forced: boolean;
  /**
   * Goes into the sentence as it comes, as size does: "2.1.0" and "12 MB" give "A versão 2.1.0 (12
   * MB) já está disponível."
   */
  versionName: string;
  /** "12 MB" */
  size: string;
  onDownload: AcaoDoAviso;
  onDismiss?: () => void;
};

/** There is a newer file of the app. */
export function UpdateNotice({
  forced,
  versionName,
  size,
  onDownload,
  onDismiss,
}: UpdateNoticeProps) {
  return (
    <Notice
      title={forced ? 'Atualize o app ORVU para continuar' : 'Nova versão do app ORVU'}
      intro={
        forced
          ? `Esta versão não funciona mais. Baixe a versão ${versionName} (${size}) para continuar usando o app.`
          : `A versão ${versionName} (${size}) já está disponível.`
      }
      steps={PASSOS_DA_ATUALIZACAO}
      footer="Seus dados e o seu login continuam no app depois da atualização."
      primary="Baixar atualização"
      onPrimary={onDownload}
      onDismiss={onDismiss}
    />
  );
}

/**
 * The first step quotes the label of the primary button, so the two have to change together.
 */
const PASSOS_DA_ATUALIZACAO = [
  'Toque em “Baixar atualização”.',
  'Quando o download terminar, toque no arquivo baixado (orvu-….apk).',
  'Toque em “Atualizar”. Se o Android pedir, permita instalar apps desta fonte.',
];
