import type { FormEvent, ReactNode } from "react";
import { classNames } from "../../../app-core/class-names.ts";
import { RaisedButton } from "../../../app-core/controls/button.tsx";
import { I18N_pickCurrent } from "../../../i18n/inline-texts.ts";

export type SettingsPageProps = { onBack: () => void };

/** The first line of every page. It leads back: on a small screen nothing else does. */
export function PageTitle({ onBack, children }: SettingsPageProps & { children: ReactNode }) {
  return (
    <h2 className="page-title">
      <button type="button" onClick={() => onBack()}>
        <span className="icon icon-left" />
        {children}
      </button>
    </h2>
  );
}

export function PageContent({ className, children }: { className?: string; children: ReactNode }) {
  return <div className={classNames("page-content", className)}>{children}</div>;
}

type FormProps = { onSave: () => void; canSave?: boolean; children: ReactNode };

/** The body of a page whose fields are saved together. */
export function PageForm({ onSave, canSave = true, children }: FormProps) {
  const save = (event: FormEvent) => {
    event.preventDefault();
    onSave();
  };
  return (
    <form className="page-content" noValidate onSubmit={save}>
      {children}
      <div className="text-right">
        <RaisedButton primary type="submit" label={I18N_pickCurrent({ enGB: "Save" })} disabled={!canSave} />
      </div>
    </form>
  );
}
