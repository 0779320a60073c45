import { Fragment } from "react";

/**
 * One line of several things, some of which are English in every language. Each keeps its own order, and they follow each
 * other as the page runs.
 */
export function Pieces({ of: pieces }: { of: readonly (string | 0 | false | undefined)[] }) {
  return (
    <span className="pieces">
      {pieces.filter(Boolean).map((piece, index) => (
        <Fragment key={index}>
          {index > 0 && " · "}
          <bdi>{piece}</bdi>
        </Fragment>
      ))}
    </span>
  );
}
