/*
 * Gives the sections of a summary their common look, a heading above the content, and the line
 * that the summary puts between them.
 */
import type { ReactNode } from "react";
import "./summary.css";

export function AppCore__report__SummarySection({ label, children }: { label: string; children: ReactNode }) {
  return (
    <section className="AppCore__report__SummarySection">
      <h2 className="AppCore__report__SummarySection__label">{label}</h2>
      {children}
    </section>
  );
}

export function AppCore__report__SummaryDivider() {
  return <hr className="AppCore__report__SummaryDivider" />;
}
