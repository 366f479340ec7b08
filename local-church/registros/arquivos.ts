/** A stored file. The id is its name under `/api/arquivos/`. */
export type Arquivo = {
  id: string;
  tipo: string;
  /** Receipts open only through a link that the server issues. */
  comprovante: boolean;
  conteudo: () => Uint8Array<ArrayBuffer>;
};

/** Opens a receipt without a token, for a while. */
export type LinkDeComprovante = { id: string; arquivo_id: string; vale_ate: Date };
