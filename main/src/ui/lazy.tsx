import { type ComponentType, type FunctionComponent, lazy as lazyOnce } from "react";

/** Tried again at once, what fails would be asked for without end. */
const AGAIN_MS = 1000;

/**
 * Like React's own, for a screen whose code is fetched when the player opens it. What did not come without a connection is
 * asked for again when the screen is next opened; React would remember the failure until the page is loaded again, as
 * Chromium does.
 */
export function lazy<Props extends object>(
  load: () => Promise<{ default: ComponentType<Props> }>,
): FunctionComponent<Props> {
  const fetched = () =>
    lazyOnce(() =>
      load().catch((error: unknown) => {
        setTimeout(() => {
          Screen = fetched();
        }, AGAIN_MS);
        throw error;
      }),
    );
  let Screen: ComponentType<Props> = fetched();
  return (props) => <Screen {...props} />;
}
