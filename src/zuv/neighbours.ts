/** Screens that are still to come, and what they will be opened with. */
declare module '../common/windows' {
  interface Screens {
    'launch_dealer/views/loan_calculator': { params: { cusID: string } };
  }
}

export {};
