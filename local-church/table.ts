export type Table<Row extends { id: string }> = {
  get(id: string): Readonly<Row> | undefined;
  rows(): Readonly<Row>[];
  /** Creates the row, or replaces the one with its id. */
  put(row: Row): Readonly<Row>;
  change(id: string, fields: Partial<Row>): void;
  delete(id: string): void;
};

/** Rows leave only to be read: every write passes here and is told to `onWrite`. */
export function createTable<Row extends { id: string }>(
  seed: Row[],
  onWrite: () => void,
): Table<Row> {
  const rows = new Map(seed.map((row) => [row.id, row]));
  return {
    get: (id) => rows.get(id),
    rows: () => [...rows.values()],
    put(row) {
      rows.set(row.id, row);
      onWrite();
      return row;
    },
    change(id, fields) {
      const row = rows.get(id);
      if (!row) return;
      rows.set(id, { ...row, ...fields });
      onWrite();
    },
    delete(id) {
      if (rows.delete(id)) onWrite();
    },
  };
}
