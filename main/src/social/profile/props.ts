import type { BootstrapResponse, PlayerEntity } from "@brindova/protocol/messages";
import type { DevicePreferences } from "../../harbour/shell/devicePreferences";
import type { SocialSettingsHandle } from "../settings/useSocialSettings";

type Account = BootstrapResponse["account"];

export interface AccountProfileProps {
  account: Account;
  liveCharacter: PlayerEntity | undefined;
  device: DevicePreferences;
  setDevice(name: keyof DevicePreferences, on: boolean): void;
  contact: SocialSettingsHandle;
  onBindingsChange(): void;
  onChange(change: Partial<Account>): void;
  /** Signs out; with a password, deletes the account, and fails when the server refuses. */
  onEndSession(password?: string): Promise<void>;
  onClose(): void;
}
