/** Who pays for a dealer's vehicles until they are sold, as stock checks tell them apart. */
export type VehicleKind = '02' | '03' | '05';
export const vehicleKinds = {
  '02': { name: '监控车', queryType: '1', count: 'njk' },
  '03': { name: '买断车', queryType: '2', count: 'nmd' },
  '05': { name: '监管车', queryType: '3', count: 'njg' },
} as const;
export const kindTabs = (['02', '05', '03'] as const).map((key) => ({ key, name: vehicleKinds[key].name }));
