export type Table<Row extends { id: string }> = {
  get(id: string): Readonly<Row> | undefined;
  rows(): Readonly<Row>[];
  /** Creates the row, or replaces the one with its id. */
  put(row: Row): Readonly<Row>;
  change(id: string, fields: Partial<Row>): void;
  delete(id: string): void;
};

/** A new row has nothing before, a deleted one nothing after. */
export type OnWrite<Row> = (before: Row | undefined, after: Row | undefined) => void;

/** Rows leave only to be read: every write passes here and is told to `onWrite`. */
export function createTable<Row extends { id: string }>(
  seed: Row[],
  onWrite: OnWrite<Row>,
): Table<Row> {
  const rows = new Map(seed.map((row) => [row.id, row]));
  const put = (row: Row) => {
    const before = rows.get(row.id);
    rows.set(row.id, row);
    onWrite(before, row);
    return row;
  };
  return {
    get: (id) => rows.get(id),
    rows: () => [...rows.values()],
    put,
    change(id, fields) {
      const row = rows.get(id);
      if (row) put({ ...row, ...fields });
    },
    delete(id) {
      const row = rows.get(id);
      if (rows.delete(id)) onWrite(row, undefined);
    },
  };
}
