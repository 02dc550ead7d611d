/** Screens that are still to come, and what they will hear. */
declare module '../common/windows' {
  interface Screens {
    'usedcar/views/publish/publish_car_list': {
      events: {
        /** A listing was changed, or its photos were. */
        refreshPage: { newFlag?: string } | undefined;
      };
    };
  }
}

export {};
