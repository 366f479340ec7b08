export type Papel =
  'admin' | 'lider_ministerio' | 'obreiro' | 'professor_kids' | 'membro' | 'visitante';

export type Nivel =
  | 'membro'
  | 'voluntario'
  | 'obreiro'
  | 'diacono'
  | 'presbitero'
  | 'evangelista'
  | 'pastor'
  | 'pastor_presidente';

export type Tema = 'claro' | 'escuro';

/** Somebody whom the church knows, with or without an account in the app. */
export type Pessoa = {
  id: string;
  /** Empty until the person has told it. */
  nome: string;
  /** On the church's roll. Visitors have a record too, so that their data has one home. */
  membro: boolean;
  nivel: Nivel | null;
  email: string | null;
  telefone: string | null;
  data_nascimento: string | null;
  sexo: 'M' | 'F' | null;
  endereco: string | null;
  foto: string | null;
  conjuge_id: string | null;
  /** Wants to be on a schedule only together with husband or wife. */
  serve_com_conjuge: boolean;
};

/** A person's place in the app. Its id is that of the sign-in account. */
export type Perfil = {
  id: string;
  pessoa_id: string;
  email: string;
  roles: Papel[];
  ativo: boolean;
  status_aprovacao: 'aprovado' | 'recusado' | 'pendente';
  /** Null until the sign-up has told what the person wants to be. */
  vinculo: 'membro' | 'membro_pendente' | 'visitante' | null;
  /** "pendente" offers the optional questionnaire. */
  onboarding_status: 'pendente' | 'concluido' | 'pulado' | 'dispensado';
  acessos_de_modulo: { liberados: string[]; bloqueados: string[] };
  tema: Tema | null;
};

/** The id is the token in the invitation's address. */
export type Convite = { id: string; email: string; pessoa_id: string; usado: boolean };

/** The id is the phone's push token, which belongs to the last account that brought it. */
export type Dispositivo = {
  id: string;
  perfil_id: string;
  plataforma: string;
  app_versao: string | null;
};
