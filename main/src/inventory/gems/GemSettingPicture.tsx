import {
  GEM_CUTS,
  GEM_FINISHES,
  GEM_MOTIFS,
  type GemCutId,
  type GemFinishId,
  type GemMotifId,
} from "@brindova/content/gem-settings";
import type { ReactNode } from "react";
import { useI18n } from "../../i18n";
import { nameOfItem } from "../../i18n/item-names";
import { told } from "../../i18n/told";

export interface GemLook {
  baseItemId: string;
  finish: GemFinishId;
  cut: GemCutId;
  motif: GemMotifId;
}

interface GemSettingPictureProps extends GemLook {
  /** In pixels. */
  size?: number;
}

/** A lantern or a spyglass with its stone, on a grid of 64. */
export function GemSettingPicture({ baseItemId, finish, cut, motif, size = 56 }: GemSettingPictureProps) {
  const { label, color, accent } = GEM_FINISHES[finish];
  const { t, locale } = useI18n();
  const described = t(
    "gems.described",
    {
      name: nameOfItem(t, baseItemId),
      gem: told(locale, label),
      cut: told(locale, GEM_CUTS[cut].label),
      motif: told(locale, GEM_MOTIFS[motif].label),
    },
    "{{name}} with {{gem}}, {{cut}} cut, {{motif}} motif",
  );
  return (
    <svg width={size} height={size} viewBox="0 0 64 64" role="img" aria-label={described}>
      <rect x="4" y="4" width="56" height="56" rx="12" fill="#102930" stroke="#427278" />
      {baseItemId.includes("LANTERN") ? LANTERN : SPYGLASS}
      {MOTIFS[motif]}
      <g fill={color} stroke={accent} strokeWidth="1.5" strokeLinejoin="round">
        {CUTS[cut]}
      </g>
      <circle cx="29" cy="28" r="2.2" fill="#fff" opacity="0.82" />
    </svg>
  );
}

const BRASS = { fill: "#b78f4f", stroke: "#5b411d" };
const FOOT = { fill: "#9a743b", stroke: "#5b411d" };
const DARK_GLASS = "#1a3b42";

const LANTERN = (
  <>
    <path d="M22 14h20l4 7H18z" {...BRASS} />
    <rect x="18" y="21" width="28" height="24" fill={DARK_GLASS} stroke={BRASS.fill} />
    <path d="M16 45h32l-4 7H20z" {...FOOT} />
  </>
);

const SPYGLASS = (
  <>
    <rect x="10" y="24" width="44" height="16" rx="3" {...BRASS} />
    <rect x="17" y="22" width="30" height="20" rx="3" fill={DARK_GLASS} stroke={BRASS.stroke} />
  </>
);

const line = { fill: "none", strokeWidth: 1.8, strokeLinecap: "round", strokeLinejoin: "round" } as const;

const MOTIFS: Readonly<Record<GemMotifId, ReactNode>> = {
  tide: <path d="M16 54q4-4 8 0t8 0 8 0 8 0" stroke="#8ad4c7" {...line} />,
  reef: <path d="M18 27l-4 5 4 5M46 27l4 5-4 5" stroke="#e4a972" {...line} />,
  starlight: <path d="M32 9v5M32 50v5M9 32h5M50 32h5" stroke="#e6f5f2" {...line} />,
};

const CUTS: Readonly<Record<GemCutId, ReactNode>> = {
  cabochon: <ellipse cx="32" cy="32" rx="9" ry="11" />,
  bezel: <path d="M27.4 21h9.2l6.4 6.4v9.2L36.6 43h-9.2L21 36.6v-9.2z" />,
  marquise: <path d="M32 19q15 13 0 26q-15-13 0-26z" />,
  compass: (
    <path d="M32 18l2.6 7.6 6.6-2.8-2.6 6.6L45 32l-6.4 2.6 2.6 6.6-6.6-2.8L32 46l-2.6-7.6-6.6 2.8 2.6-6.6L19 32l6.4-2.6-2.6-6.6 6.6 2.8z" />
  ),
};
