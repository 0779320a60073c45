/**
 * How far the builder has ever brought the first, the second … building of a kind, in percent. What is taken down gives
 * all its materials back: only work that goes further than before is paid.
 */
export type PaidBuilding = Readonly<Record<string, number>>;

/** `standing` counts the finished buildings of the kind, without this one. Nothing when this was paid before. */
export function payForBuilding(
  known: PaidBuilding,
  { templateId, standing, percent }: { templateId: string; standing: number; percent: number },
): PaidBuilding | undefined {
  const key = `${templateId} ${standing + 1}`;
  return percent > (known[key] ?? 0) ? { ...known, [key]: percent } : undefined;
}
