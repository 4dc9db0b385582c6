/*
 * Lets a developer sign in against the remote server or one at a typed address, with an optional
 * override of the location mode. The address and the override are local state until one of the two
 * login buttons is pressed. Both end in loginSync; the local one first puts a made-up customer
 * with the typed address into the data store.
 */
import { useContext, useState } from "react";
import { RootContext } from "../../app-core/base-component.tsx";
import { TextField } from "../../app-core/controls/text-field.tsx";
import type { Env } from "../../base/env.ts";
import { DS_setData } from "../../base/store/data-store.ts";
import type { Customer } from "../../base/store/session-records.ts";
import { Auth_loginSync } from "../../domain/account/login-sync.ts";
import { envSchema } from "../../storage/local-storage/schemas.ts";
import { Stor_customerWrite, Stor_write } from "../../storage/local-storage/stored-values.ts";

type Override = Env["locationPreferenceOverride"];

/**
 * Here null is a real choice, meaning no override, and it is also the initial one.
 */
const overrides: [Override, string][] = [
  ["single", "Single - Manufacturing"],
  ["multiple", "Multiple - Field Merchandizing"],
  [null, "Use Server Preference"],
];

/** Only in a developer's build: which server to work with, and in which location mode. */
export function Auth_DevSelect() {
  const [address, setAddress] = useState("127.0.0.1");
  const [override, setOverride] = useState<Override>(null);
  const { operations } = useContext(RootContext);

  // Sets the override on the shared ENV before the login, so that it is already in place while
  // that runs. Storing ENV comes last: if the login rejects, this write is skipped.
  const loginSync = async () => {
    ENV.locationPreferenceOverride = override;
    await Auth_loginSync(operations.getBus!());
    Stor_write(envSchema, "env", ENV);
  };
  const loginLocally = async () => {
    const customer: Customer = { id: -1, name: "local", slug: "local", domainName: address };
    // Must precede loginSync, which is given no customer and so has to find this one in the data
    // store.
    DS_setData("LocalConnectionSelected", () => ({ customer }));
    await loginSync();
    // Reached once loginSync has resolved, so a rejected login skips this write as well.
    Stor_customerWrite(customer);
  };

  return (
    <div className="Auth_dev-select">
      <p className="Auth_dev-select-explaination">
        This is a development version of Quelby. If you're not a developer:
      </p>
      <button type="button" className="Auth_button Auth_remote-button" onClick={loginSync}>
        Continue with remote server
      </button>
      <p className="Auth_dev-select-explaination">Or if you're a developer and you want to:</p>
      <TextField
        className="Auth_ip-address"
        aria-label="IP address"
        value={address}
        onChange={setAddress}
        fullWidth
      />
      <button type="button" className="Auth_button Auth_local-button" onClick={loginLocally}>
        Continue with local server
      </button>
      <fieldset className="Auth_location-preference">
        <legend>Locations Preference:</legend>
        {overrides.map(([value, text]) => (
          <button
            type="button"
            key={text}
            className={value === override ? "selected" : undefined}
            aria-pressed={value === override}
            onClick={() => setOverride(value)}
          >
            {text}
          </button>
        ))}
      </fieldset>
    </div>
  );
}
