/** The dictionaries whose names are guessed. If a name is wrong, the row that needs its list can't be filled in. */
export const guessed = {
  /** @unconfirmed dictionary of an owner's documents; "99" is the one without a number */
  documents: 'USCCertificateType',
  /** @unconfirmed dictionary of the kinds of customers */
  customerKinds: 'USCCusClass',
  /** @unconfirmed dictionary of the emission standards, in appraisals and in the search of the market */
  emissions: 'USCLetNorm',
  /** @unconfirmed dictionary of the colours of trucks */
  colours: 'USCColor',
  /** @unconfirmed dictionary of the conditions of trucks; each code is the share of the price that is left */
  conditions: 'USCCarState',
  /** @unconfirmed dictionary of the levels of follow-ups */
  levels: 'USCFollowUpLevel',
  /** @unconfirmed dictionary of the reasons why a customer was lost */
  defeats: 'USCDefeatReason',
  /** @unconfirmed dictionary of the ages of trucks, in the search of the market */
  ages: 'AgeRequest',
} as const;
