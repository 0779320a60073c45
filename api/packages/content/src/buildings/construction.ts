/** What of a building site is read here. Amounts count items, times are milliseconds of work. */
export interface ConstructionSite {
  paid: { Vurozore: number; Vudadorov: number };
  paidStone?: number;
  /** Absent means that nothing more is needed than has been paid. */
  required?: { Vurozore: number; Shorestone: number; Vudadorov: number };
  workMs?: number;
  buildTimeMs?: number;
  /** Absent means finished. */
  complete?: boolean;
}

export interface ConstructionProgress {
  paidWood: number;
  paidStone: number;
  paidGlass: number;
  reqWood: number;
  reqStone: number;
  reqGlass: number;
  /** The work that the paid materials allow. */
  fundedWorkMs: number;
  buildTimeMs: number;
  workMs: number;
  remainingFundedWorkMs: number;
  percent: number;
  fundedPercent: number;
  materialsComplete: boolean;
  complete: boolean;
}

/** How far a site has come. It can be worked on as far as its share of the materials is paid. */
export function resolveConstructionProgress(site: ConstructionSite): ConstructionProgress {
  const { paid, paidStone = 0, required } = site;
  const amounts = {
    paidWood: paid.Vurozore,
    paidStone,
    paidGlass: paid.Vudadorov,
    reqWood: required?.Vurozore ?? paid.Vurozore,
    reqStone: required?.Shorestone ?? paidStone,
    reqGlass: required?.Vudadorov ?? paid.Vudadorov,
  };
  const buildTimeMs = Math.max(1, site.buildTimeMs ?? 1);
  if (site.complete !== false) {
    return {
      ...amounts,
      fundedWorkMs: buildTimeMs,
      buildTimeMs,
      workMs: buildTimeMs,
      remainingFundedWorkMs: 0,
      percent: 100,
      fundedPercent: 100,
      materialsComplete: true,
      complete: true,
    };
  }
  const needs = [
    [amounts.reqWood, amounts.paidWood],
    [amounts.reqStone, amounts.paidStone],
    [amounts.reqGlass, amounts.paidGlass],
  ];
  const total = needs.reduce((sum, [need]) => sum + need, 0);
  // Too much of one material makes up for none of another.
  const counted = needs.reduce((sum, [need, have]) => sum + Math.min(need, have), 0);
  const materialsComplete = needs.every(([need, have]) => have >= need);
  // The share comes first and is then multiplied: the last millisecond depends on it.
  const fundedShare = total <= 0 ? 1 : counted / total;
  const fundedWorkMs = materialsComplete ? buildTimeMs : Math.floor(fundedShare * buildTimeMs);
  const workMs = Math.min(buildTimeMs, Math.max(0, site.workMs ?? 0));
  const percentOf = (ms: number) => Math.min(100, Math.round((ms / buildTimeMs) * 100));
  return {
    ...amounts,
    fundedWorkMs,
    buildTimeMs,
    workMs,
    remainingFundedWorkMs: Math.max(0, fundedWorkMs - workMs),
    percent: percentOf(workMs),
    fundedPercent: percentOf(fundedWorkMs),
    materialsComplete,
    complete: false,
  };
}
