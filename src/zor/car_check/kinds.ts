/** A dealer's monitored, bought-out and supervised vehicles. Each kind has a stock check of its own. */
export type VehicleKind = '02' | '03' | '05';
/** `count`: the field of the service's answer that tells how many vehicles of this kind there are. */
export const vehicleKinds = {
  '02': { name: '监控车', queryType: '1', count: 'njk' },
  '03': { name: '买断车', queryType: '2', count: 'nmd' },
  '05': { name: '监管车', queryType: '3', count: 'njg' },
} as const;
/** @outside For past checks and their photos. The tabs of a running check have another order. */
export const kindTabs = (['02', '05', '03'] as const).map((key) => ({ key, name: vehicleKinds[key].name }));
