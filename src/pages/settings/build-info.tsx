/*
 * Lists a few environment values and the contents of three small files fetched when the page
 * mounts. Each file has its own promise state, so its row waits or fails without the others. `get`
 * is a parameter so that a test can answer in place of the network.
 */
import type { ReactNode } from "react";
import { Base_commonDeps } from "../../app-core/common-deps.ts";
import { PromiseState_useOnMount } from "../../app-core/ui/promise-state.tsx";
import { settings } from "../../base/settings.ts";
import { Shared_assetBase } from "../../base/util/elements.ts";
import { PageContent, PageTitle, type SettingsPageProps } from "./parts/page.tsx";

/** Which build runs, for the maker's own staff. */
export function Sett_BuildInfo({ onBack, get = fetch }: SettingsPageProps & { get?: typeof fetch }) {
  // These calls are hooks, so they must run in the same order on every render and never under a
  // condition.
  const commit = useAppFile("COMMIT", get);
  const name = useAppFile("BUILD_NAME", get);
  const id = useAppFile("BUILD_ID", get);
  return (
    <>
      <PageTitle onBack={onBack}>Build Info</PageTitle>
      <PageContent className="Sett_BuildInfo">
        <Row label="Is Production">{String(ENV.isProduction)}</Row>
        <Row label="Skip privacy policy prompt">{String(ENV.skipPrivacyPolicyPrompt)}</Row>
        <Row label="Default Language">{ENV.defaultLanguage}</Row>
        <Row label="Commit">{commit.render((text) => linkToCommit(text))}</Row>
        <Row label="Build Name">{name.render((text) => text)}</Row>
        <Row label="Build Id">{id.render((text) => text)}</Row>
      </PageContent>
    </>
  );
}

function Row({ label, children }: { label: string; children: ReactNode }) {
  return (
    <div className="Sett_BuildInfo_info-row">
      <div className="Sett_BuildInfo_label">{label}</div>
      <div className="Sett_BuildInfo_value">{children}</div>
    </div>
  );
}

function linkToCommit(commit: string) {
  return (
    <a href={`${settings.sourceRepositoryUrl}/-/commit/${commit}`} target="_blank" rel="noopener noreferrer">
      {commit.slice(0, 10)}
    </a>
  );
}

/** What the build has written beside the page. */
function useAppFile(name: string, get: typeof fetch) {
  return PromiseState_useOnMount(Base_commonDeps(), async () => {
    // No slash is added between the two, so the asset base has to end with its own.
    const answer = await get(Shared_assetBase() + name);
    // `fetch` resolves for a 404 as well; without this check the text of an error page would
    // appear as the value.
    if (!answer.ok) throw new Error(`${name} is missing: ${answer.status}`);
    // A line break at the end of the file would otherwise get into the commit's address.
    return (await answer.text()).trim();
  });
}
