import { Component, type ReactNode } from "react";

/** A screen that fails again so soon does not work. */
const AGAIN_MS = 10_000;

interface FreshStartState {
  fault: { error: unknown } | null;
  /** The screens have started anew a moment ago. */
  isSpent: boolean;
}

/**
 * Screens that fail once start anew in their place, instead of staying away until the page is loaded again. When they
 * fail again at once, as without a connection, whatever stands around them deals with it.
 */
export class FreshStart extends Component<{ children: ReactNode }, FreshStartState> {
  override state: FreshStartState = { fault: null, isSpent: false };
  #trusted: ReturnType<typeof setTimeout> | undefined;

  static getDerivedStateFromError(error: unknown): Partial<FreshStartState> {
    return { fault: { error } };
  }

  override componentDidCatch() {
    this.setState({ fault: null, isSpent: true });
    clearTimeout(this.#trusted);
    this.#trusted = setTimeout(() => this.setState({ isSpent: false }), AGAIN_MS);
  }

  override componentWillUnmount() {
    clearTimeout(this.#trusted);
  }

  override render() {
    const { fault, isSpent } = this.state;
    if (fault && isSpent) throw fault.error;
    return fault ? null : this.props.children;
  }
}
