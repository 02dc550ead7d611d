/** Screens that are still to come, and what they will hear. */
declare module '../common/windows' {
  interface Screens {
    'usedcar/views/estimate/add_estimate': {
      events: {
        /** The customer of an appraisal, chosen among those on record. */
        leadBack: {
          vCusId: string;
          vCusName: string;
          vCusTel: string;
          vCusType: string;
          vCusTypeName: string;
          vCerType: string;
          vCerTypeName: string;
          vCerNo: string;
        };
      };
    };
  }
}

export {};
