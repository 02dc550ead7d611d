import type { Row } from './services';

export interface Model {
  code: string;
  name: string;
  STD?: Row;
  AAK?: Row;
}
/** A model's two counts come one after the other, in either order, or alone. "0" is no model. */
export function modelsOf(rows: readonly Row[]): Model[] {
  const models: Model[] = [];
  for (const row of rows) {
    const code = row.ATTENTIONMODELS ?? '';
    if (code === '0') continue;
    const measure = row.DATATYPE === 'AAK' ? 'AAK' : 'STD';
    const last = models.at(-1);
    if (last?.code === code && !last[measure]) last[measure] = row;
    else models.push({ code, name: row.ATTENTIONMODELSNAME ?? '', [measure]: row });
  }
  return models;
}
