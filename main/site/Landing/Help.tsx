/*
 * Renders the questions as disclosures that open one by one, and ends with one that holds the
 * feedback form. A question may have a fixed wording or one that depends on the gates, and may
 * carry a badge.
 */
import type { ReactNode } from "react";
import { FeedbackForm } from "../FeedbackForm";
import type { SiteRelease } from "../releaseRecord";
import { SiteStatusBadge } from "../SiteIcon";
import { isComplete } from "./FeatureList";
import type { Gates } from "./gates";
import { QUESTIONS, type Question } from "./questions";

interface HelpProps {
  gates: Gates;
  release: SiteRelease | null;
}

/**
 * With a release of versionCode 12 the form reports "Release 12", and without a release "Browser".
 */
export function Help({ gates, release }: HelpProps) {
  return (
    <section className="site-section site-paper help" aria-labelledby="help-heading">
      <div className="help-head">
        <p className="site-eyebrow">Good to know</p>
        <h2 id="help-heading">Questions and answers</h2>
        <p className="site-lead">The short answers. The Game Guide has the long ones.</p>
      </div>
      <div className="help-questions">
        {QUESTIONS.map((entry, index) => (
          <Answer key={entry.id ?? index} id={entry.id} question={questionText(entry, gates)}>
            <StatusOf entry={entry} gates={gates} />
            {entry.answer(gates)}
          </Answer>
        ))}
        <Answer id="feedback-help" question="How do I share feedback or get help?">
          <FeedbackForm build={release ? `Release ${release.versionCode}` : "Browser"} />
        </Answer>
      </div>
    </section>
  );
}

/**
 * The children are rendered while the disclosure is closed too, so closing it doesn't lose a
 * half-written report.
 */
function Answer({ id, question, children }: { id?: string; question: string; children: ReactNode }) {
  return (
    <details id={id} className="site-disclosure">
      <summary>{question}</summary>
      {children}
    </details>
  );
}

const questionText = ({ question }: Question, gates: Gates): string =>
  typeof question === "string" ? question : question(gates);

function StatusOf({ entry: { complete, badgeLabel }, gates }: { entry: Question; gates: Gates }) {
  // Compared with undefined on purpose: false is a real state, and still gets its badge.
  if (complete === undefined) return null;
  return <SiteStatusBadge complete={isComplete({ complete }, gates)} label={badgeLabel?.(gates)} />;
}
