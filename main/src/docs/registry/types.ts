import type { CategoryId } from "../categories";

export type DeliveryStage = "Complete" | "Partial" | "Coming";

export interface GuideRequirement {
  id: string;
  status: "active";
  title: string;
}

export interface GuideWorkItem {
  id: string;
  kind: "improvements" | "bugs" | "parity";
  status: "verified" | "fixed" | "proposed" | "superseded";
  title: string;
}

export interface GuideDocument {
  id: string;
  path: string;
  status: "accurate" | "historical";
  title: string;
}

export interface GuideProof {
  /** Runs this one test file. */
  command: string;
  id: string;
  last_result: "passed" | "failed" | "blocked";
  status: "active" | "quarantined";
  title: string;
}

/** A feature of the game: what players read about it, and what its makers know of it. */
export interface GuideFeature {
  category: CategoryId;
  content_tables: readonly string[];
  delivery_stage: DeliveryStage;
  documents: readonly GuideDocument[];
  id: string;
  owner: string;
  player_guide: string;
  proofs: readonly GuideProof[];
  requirements: readonly GuideRequirement[];
  review_date: string;
  review_verification: string;
  slug: string;
  source_paths: readonly string[];
  status: "active" | "planned";
  summary: string;
  technical_contract: string;
  title: string;
  updated_at: string;
  work_items: readonly GuideWorkItem[];
}

/** What people write about a feature. The rest of its record follows from the repository. */
export interface FeatureText
  extends Pick<
    GuideFeature,
    | "content_tables"
    | "delivery_stage"
    | "id"
    | "player_guide"
    | "slug"
    | "summary"
    | "technical_contract"
    | "title"
  > {
  /** What players shall be able to rely on, by id. */
  requirements: Readonly<Record<`REQ-${string}`, string>>;
  /** What stands and is tested. */
  done?: Readonly<Record<`IMP-${string}`, string>>;
  /** What is still to be built. */
  open?: Readonly<Record<`IMP-${string}`, string>>;
}
