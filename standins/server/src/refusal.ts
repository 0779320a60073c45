/** Something that a player asked for and does not get, in the words that they read. */
export class Refusal extends Error {
  readonly status: number;
  readonly code: string;
  /** Where the page can lead the player from here. */
  readonly nextAction?: "account_status";

  constructor(code: string, message: string, status = 400, nextAction?: "account_status") {
    super(message);
    this.code = code;
    this.status = status;
    this.nextAction = nextAction;
  }
}
