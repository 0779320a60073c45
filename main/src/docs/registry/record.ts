/*
 * Builds the full record of one feature by merging its written text with the generated evidence
 * filed under the same id. recordOf first looks up the source paths and proof ids, then turns
 * those ids into proofs, because the owner and the verification sentences are both derived from
 * these lists. The written maps of requirements and work become lists of objects that carry their
 * ids. Nothing is stored between calls, so the result depends on the arguments and the imported
 * tables.
 */
import type { CategoryId } from "../categories";
import { EVIDENCE, PROOFS, REVIEW_DATE } from "./evidence.generated";
import type { FeatureText, GuideDocument, GuideFeature, GuideProof, GuideWorkItem } from "./types";

const DOCUMENTS: readonly GuideDocument[] = [
  { id: "DOC-0001", path: "ARCHITECTURE.md", status: "accurate", title: "Architecture" },
];

/** Joins what is written about a feature with what the last review found in the repository. */
export function recordOf(category: CategoryId, text: FeatureText): GuideFeature {
  // The maps done and open are taken out of the text here, so that rest does not carry them into
  // the record beside work_items. Their empty defaults let a text omit either one.
  const { requirements, done = {}, open = {}, ...rest } = text;
  // A feature without evidence still gets a record: with empty lists its owner becomes "shared"
  // and it has no proofs.
  const { paths, proofs: proofIds } = EVIDENCE[text.id] ?? { paths: [], proofs: [] };
  const proofs = proofIds.map(proofOf);
  return {
    ...rest,
    category,
    documents: DOCUMENTS,
    owner: ownerOf(paths),
    proofs,
    requirements: Object.entries(requirements).map(([id, title]) => ({ id, status: "active", title })),
    review_date: REVIEW_DATE,
    review_verification: verificationOf(paths, proofs),
    source_paths: paths,
    status: text.delivery_stage === "Coming" ? "planned" : "active",
    updated_at: REVIEW_DATE,
    work_items: [...workItems(done, "verified"), ...workItems(open, "proposed")],
  };
}

function proofOf(id: string): GuideProof {
  // Each proof id in the evidence needs an entry in PROOFS, since destructuring undefined throws
  // and no record would be built.
  const [path, title, passed] = PROOFS[id];
  return {
    command: `npx vitest run --project unit ${path}`,
    id,
    last_result: passed ? "passed" : "failed",
    status: "active",
    title,
  };
}

/**
 * The map a title was written in decides its status: recordOf passes "verified" for done and
 * "proposed" for open, and puts the done items first.
 */
const workItems = (titles: Readonly<Record<string, string>>, status: GuideWorkItem["status"]) =>
  Object.entries(titles).map(([id, title]): GuideWorkItem => ({ id, kind: "improvements", status, title }));

/** Who answers for a feature: those who keep the page, those who keep the shared packages, or both. */
function ownerOf(paths: readonly string[]): string {
  const inPage = paths.some((path) => path.startsWith("main/"));
  const inPackages = paths.some((path) => path.startsWith("api/"));
  // Paths under both main/ and api/ give "main,api", and main/ without api/ gives "client".
  // Everything else is "shared", which includes paths under api/ alone and an empty list.
  if (inPage) return inPackages ? "main,api" : "client";
  return "shared";
}

function verificationOf(paths: readonly string[], proofs: readonly GuideProof[]): string {
  // With three proofs of which two passed, the second sentence begins "Of 3 test files that speak
  // of them, 2 passed".
  const passed = proofs.filter((proof) => proof.last_result === "passed").length;
  return [
    `Every name in the technical contract was found in the code, in ${counted(paths.length, "source file")}.`,
    `Of ${counted(proofs.length, "test file")} that speak of them, ${passed} passed when they last ran.`,
  ].join(" ");
}

/**
 * Only a count of exactly 1 stays singular, so 0 gives "0 source files". The noun must form its
 * plural with a plain s.
 */
const counted = (count: number, noun: string) => `${count} ${noun}${count === 1 ? "" : "s"}`;
