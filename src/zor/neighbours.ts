/** Screens that are still to come. */
declare module '../common/windows' {
  interface Screens {
    'zor/views/tracking_delivery/tracking_delivery_location': { params: { vVin: string } };
  }
}

export {};
