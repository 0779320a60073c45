/*
 * Wraps a form's fields with a cancel and a submit button and turns the submit event into one call
 * of `send`. The form that uses it picks what it needs from the FormData, and the owner of `busy`
 * decides when the fields open again.
 */
import type { FormEvent, ReactNode } from "react";
import { useI18n } from "../../i18n";
import { HudButton } from "../../ui/HudButton";

interface ProfileFormProps {
  busy: boolean;
  submit: string;
  look?: "primary" | "danger";
  /** There is nothing to send yet. */
  incomplete?: boolean;
  /**
   * Sits inside the same fieldset as the fields, so cancelling is blocked too while a request
   * runs.
   */
  cancel(): void;
  send(fields: FormData): void;
  children: ReactNode;
}

/** The frame of the profile's forms. Nothing in it can be touched while it is being sent. */
export function ProfileForm({
  busy,
  submit,
  look = "primary",
  incomplete = false,
  cancel,
  send,
  children,
}: ProfileFormProps) {
  const { t } = useI18n();
  const submitForm = (event: FormEvent<HTMLFormElement>) => {
    // Without this the browser would post the form itself and leave the page.
    event.preventDefault();
    // FormData leaves out disabled controls, so the fields have to be read now, before `busy`
    // disables the fieldset. The check also covers a submit event that did not come from the
    // button.
    if (!busy && !incomplete) send(new FormData(event.currentTarget));
  };
  return (
    <form method="post" onSubmit={submitForm}>
      <fieldset className="profile-form" disabled={busy}>
        {children}
        <div className="profile-form-end">
          <HudButton onPress={cancel}>{t("common.cancel", {}, "Cancel")}</HudButton>
          <button
            type="submit"
            className={`hud-button hud-button--${look}`}
            disabled={incomplete}
            data-hud-activation=""
          >
            {submit}
          </button>
        </div>
      </fieldset>
    </form>
  );
}
