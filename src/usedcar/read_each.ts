/** Reads what a list names, where it tells too little by itself. Nothing when one of them can't be had. */
export async function readEach<Row, One>(
  rows: readonly Row[] | false | undefined,
  read: (row: Row) => Promise<One | false | undefined>,
): Promise<One[] | false | undefined> {
  if (!rows) return rows;
  const all = await Promise.all(rows.map(read));
  return all.includes(undefined) ? undefined : all.flatMap((one) => one || []);
}
