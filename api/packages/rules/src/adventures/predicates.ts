/** A yes-or-no function of the choices: `FALSE`, `TRUE`, or the id of a question with an answer for each option. */
export type Predicate = number;

export const FALSE: Predicate = 0;
export const TRUE: Predicate = 1;

interface Question {
  /** Which choice it asks for. */
  variable: number;
  /** One predicate per option. */
  children: readonly Predicate[];
}

type Operation = "and" | "or";

/**
 * Functions of all combinations of choices, without going through the combinations: a reduced decision diagram in
 * which equal functions share one id.
 */
export class RoutePredicates {
  readonly #options: readonly (readonly string[])[];
  readonly #questions: Question[] = [];
  readonly #known = new Map<string, Predicate>();
  readonly #negated = new Map<Predicate, Predicate>([
    [FALSE, TRUE],
    [TRUE, FALSE],
  ]);
  readonly #combined = new Map<string, Predicate>();

  /** The options of every choice; a choice is known by its place in this list. */
  constructor(options: readonly (readonly string[])[]) {
    this.#options = options;
  }

  /** Holds when this choice takes this route. */
  route(variable: number, toNodeId: string): Predicate {
    const children = this.#options[variable].map((option) => (option === toNodeId ? TRUE : FALSE));
    return this.#make(variable, children);
  }

  not(predicate: Predicate): Predicate {
    const known = this.#negated.get(predicate);
    if (known !== undefined) return known;
    const { variable, children } = this.#question(predicate);
    const negated = this.#make(
      variable,
      children.map((child) => this.not(child)),
    );
    this.#negated.set(predicate, negated).set(negated, predicate);
    return negated;
  }

  all(predicates: readonly Predicate[]): Predicate {
    return predicates.reduce((whole, next) => this.#combine("and", whole, next), TRUE);
  }

  any(predicates: readonly Predicate[]): Predicate {
    return predicates.reduce((whole, next) => this.#combine("or", whole, next), FALSE);
  }

  /** Choices that make the predicate come out as wanted; those that do not matter are left out. */
  witness(predicate: Predicate, wantTrue: boolean): Map<number, string> {
    const unwanted = wantTrue ? FALSE : TRUE;
    const choices = new Map<number, string>();
    let at = predicate;
    while (at !== FALSE && at !== TRUE) {
      const { variable, children } = this.#question(at);
      const option = children.findIndex((child) => child !== unwanted);
      choices.set(variable, this.#options[variable][option]);
      at = children[option];
    }
    return choices;
  }

  #question(predicate: Predicate): Question {
    return this.#questions[predicate - 2];
  }

  #make(variable: number, children: readonly Predicate[]): Predicate {
    if (children.every((child) => child === children[0])) return children[0];
    const key = `${variable}:${children}`;
    const known = this.#known.get(key);
    if (known !== undefined) return known;
    const made = this.#questions.push({ variable, children }) + 1;
    this.#known.set(key, made);
    return made;
  }

  #combine(operation: Operation, a: Predicate, b: Predicate): Predicate {
    const [neutral, absorbing] = operation === "and" ? [TRUE, FALSE] : [FALSE, TRUE];
    if (a === b || b === neutral) return a;
    if (a === neutral) return b;
    if (a === absorbing || b === absorbing) return absorbing;
    const key = a < b ? `${operation} ${a} ${b}` : `${operation} ${b} ${a}`;
    const known = this.#combined.get(key);
    if (known !== undefined) return known;
    const [left, right] = [this.#question(a), this.#question(b)];
    const variable = Math.min(left.variable, right.variable);
    const childOf = (whole: Predicate, question: Question, option: number) =>
      question.variable === variable ? question.children[option] : whole;
    const children = this.#options[variable].map((_, option) =>
      this.#combine(operation, childOf(a, left, option), childOf(b, right, option)),
    );
    const combined = this.#make(variable, children);
    this.#combined.set(key, combined);
    return combined;
  }
}
