import { COMMAND_PAYLOADS, EnvelopeSchema } from "@brindova/protocol/commands";
import { SnapshotSchema } from "@brindova/protocol/messages";
import { writeChecks } from "./write-checks";

/** The generated files of the protocol, with what they hold. */
export const GENERATED_CHECKS: Readonly<Record<string, () => string>> = {
  "snapshotCheck.generated.ts": () => writeChecks({ snapshot: SnapshotSchema }),
  "commandCheck.generated.ts": () => writeChecks({ envelope: EnvelopeSchema, ...COMMAND_PAYLOADS }),
};
