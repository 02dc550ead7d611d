import type { Vehicle } from './services';

/** Whose truck it is, as much of it as another customer may see. */
export function maskedOwner({ chassisNum = '', ownerName, ownerPhone }: Vehicle): string {
  return [
    chassisNum.length >= 8 ? chassisNum.slice(-4) : chassisNum,
    ' /',
    ownerName && ` ${ownerName.slice(0, -1)}* /`,
    ownerPhone && ` ${ownerPhone.replace(/(\d{3})\d{4}(\d{4})/, '$1****$2')}`,
  ].join('');
}

/** What the card tells when it is opened. */
export const details: [name: string, field: keyof Vehicle][] = [
  ['车型', 'carModelValue'],
  ['发动机厂家', 'engineTypeValue'],
  ['发动机型号', 'engineModelValue'],
  ['发动机马力', 'horsePowerValue'],
  ['后桥速比', 'aftPitSpeed'],
  ['动力类型', 'powerType'],
  ['变速箱厂家及型号', 'bsx'],
];
