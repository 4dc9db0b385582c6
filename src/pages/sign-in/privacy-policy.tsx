/*
 * Renders the privacy policy as one article from structured text. The language picks a title and,
 * separately, one of two policy bodies; the sections of that body are then walked in order, and
 * Part turns each piece into a paragraph, a subheading or a list. The contact section comes last
 * and joins the policy's own words with the support address and website from the settings. There
 * is no state, so the same props give the same article.
 */
import { Fragment } from "react";
import type { CommonDeps } from "../../app-core/common-deps.ts";
import { settings } from "../../base/settings.ts";
import { I18N_pick } from "../../i18n/inline-texts.ts";
import { chinesePolicy } from "./privacy-policy/chinese.ts";
import { englishPolicy } from "./privacy-policy/english.ts";
import type { PolicyPart } from "./privacy-policy/policy-text.ts";
import "./privacy-policy.css";

/**
 * There are titles in twelve languages but bodies in two. A German reader therefore sees
 * "Datenschutz" above a body that is not in German.
 */
const titles = {
  enGB: "Privacy Policy",
  deDE: "Datenschutz",
  ptBR: "Política de Privacidade",
  ptPT: "Política de Privacidade",
  frFR: "Politique de confidentialité",
  esES: "Política de privacidad",
  itIT: "Informativa sulla privacy",
  zhCN: "隐私政策",
  ruRU: "Политика конфиденциальности",
  srSP: "Politika privatnosti",
  elGR: "Πολιτική Απορρήτου",
  uk: "Політика конфіденційності",
};

/** The whole policy, as the consent prompt and the settings show it. */
export function Plat_PrivacyPolicy(props: { deps: Pick<CommonDeps, "language"> }) {
  const { language } = props.deps;
  const policy = I18N_pick(language, { enGB: englishPolicy, zhCN: chinesePolicy });
  // Compares the chosen object itself, not the language setting, so it is right for whichever body
  // I18N_pick returned. Copying a policy before this line would break the comparison.
  const isChinese = policy === chinesePolicy;
  // The Chinese version has all its headings on one level.
  const Subheading = isChinese ? "h3" : "h4";
  const { supportEmail, supportWebsite } = settings;

  // The lang attribute sits on the body and not on the article, because the title above it may be
  // in another language. Screen readers choose their pronunciation by it. The keys are the texts
  // themselves, so paragraphs of the introduction, headings, parts within a section and items
  // within a list must not repeat.
  return (
    <article className="Plat_PrivacyPolicy">
      <header className="Plat_PrivacyPolicy_header">
        <quelby-icon icon-name="quelby-logo-simple" />
        <h1>{I18N_pick(language, titles)}</h1>
      </header>
      <div
        className={`Plat_PrivacyPolicy_body ${isChinese ? "centered" : ""}`}
        lang={isChinese ? "zh-CN" : "en-GB"}
      >
        <h2>{policy.title}</h2>
        <p className="Plat_PrivacyPolicy_update">{policy.lastUpdate}</p>
        {policy.introduction.map((paragraph) => (
          <p key={paragraph}>{paragraph}</p>
        ))}
        {policy.sections.map(({ heading, parts }) => (
          <section key={heading}>
            <h3>{heading}</h3>
            {parts.map((part) => (
              <Part key={JSON.stringify(part)} part={part} Subheading={Subheading} />
            ))}
          </section>
        ))}
        <section>
          <h3>{policy.contact.heading}</h3>
          <p>{policy.contact.text}</p>
          <p>
            <a href={`mailto:${supportEmail}`}>{supportEmail}</a>
          </p>
          <p>
            <a href={supportWebsite} target="_blank" rel="noopener noreferrer">
              {supportWebsite}
            </a>
          </p>
        </section>
      </div>
    </article>
  );
}

function Part({ part, Subheading }: { part: PolicyPart; Subheading: "h3" | "h4" }) {
  // Strings have to be dealt with first: the "in" test below throws a TypeError on a string.
  if (typeof part === "string") return <p>{part}</p>;
  // A subheading may come without text, when several parts follow that belong to it. The empty
  // paragraph is then left out.
  if ("subheading" in part) {
    return (
      <Fragment>
        <Subheading>{part.subheading}</Subheading>
        {part.text && <p>{part.text}</p>}
      </Fragment>
    );
  }
  // What is left is a list. Without the numbered flag it gets bullets.
  const List = part.numbered ? "ol" : "ul";
  return (
    <List>
      {part.list.map((item) => (
        <li key={item}>{item}</li>
      ))}
    </List>
  );
}
