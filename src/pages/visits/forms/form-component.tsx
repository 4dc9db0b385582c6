/*
 * Shows the open forms and passes each answer on to the page that holds the visit's answers. The
 * forms come from ActivityStore, and a changed question is drawn again through `Question`. An
 * answer goes through `answer` to `entriesFor`, which builds the entries for the units or the
 * location, and these are merged into the host's state. A question that wants a photo sets
 * `photographed`, which lays the camera over the hidden form until `closeCamera` resets it. The
 * page decides through `children` where all this is placed.
 */
import {
  memo,
  type ReactNode,
  useEffect,
  useLayoutEffect,
  useRef,
  useState,
  useSyncExternalStore,
} from "react";
import { Base_commonDeps } from "../../../app-core/common-deps.ts";
import { AppCore__error__ErrorBoundary } from "../../../app-core/error/error-boundary.tsx";
import { NothingToDo } from "../../../app-core/ui/nothing-to-do.tsx";
import { Util_isActiveBetween } from "../../../base/util/dates.ts";
import { type AnswerValue, Form_answerValue } from "../../../domain/visits/forms/answer-value.ts";
import { isSameQuestion } from "../../../domain/visits/forms/form-answers.ts";
import { Form_followPictures } from "../../../domain/visits/forms/photo-questions.ts";
import {
  Rpts_buildExhaustiveAnswers,
  type VisitAnswers,
} from "../../../domain/visits/unit-report/exhaustive-answers.ts";
import { ActivityStore } from "../../../domain/visits/visit-store.ts";
import { I18N_slug } from "../../../i18n/translate.ts";
import { useLayer } from "../../../shared/use-layer.ts";
import type { FormQuestion } from "../../../storage/rows/form.ts";
import type { UnitInstance } from "../../../storage/rows/unit-report.ts";
import { useRecoveredPhoto } from "../use-recovered-photo.ts";
import { answerWithPhoto, Form_ImageQuestionCamera } from "./image-question-camera.tsx";
import { Form_FormQuestion } from "./questions/form-question.tsx";
import "./form.css";

type Props = {
  /** The units that the forms are about, or null for a location. */
  units: readonly UnitInstance[] | null;
  activityId?: number;
  /** The question of a process flow that asks with these forms, and how often it was met before. */
  pfNodeId?: number;
  cycleId?: number;
  /** Gets what is answered, for the visit's answers: null takes an answer out of them. */
  exhaustiveAnswerUpdate: (change: (host: Host) => Host) => void;
  /** While the camera shows, the page has no tick, and its way back is `closeCamera`. */
  children: (view: ReactNode, isCameraShown: boolean, closeCamera: () => void) => ReactNode;
};

/**
 * A change returns `exhaustiveAnswers` alone, so a host with further state has to merge the result
 * itself.
 */
type Host = { exhaustiveAnswers: VisitAnswers };
type Asked = { formId: number; question: FormQuestion };

/**
 * Question 6 of form 5 becomes "5-6". The camera gets this name, and a recovered photo is matched
 * by it, so both sides must build it here.
 */
const elementOf = ({ formId, question }: Asked) => `${formId}-${question.id}`;

/**
 * Kept outside the component so that it stays the same function; React would subscribe anew at
 * each render otherwise.
 */
const followStore = (onChange: () => void) => {
  ActivityStore.addChangeListener(onChange);
  return () => ActivityStore.removeChangeListener(onChange);
};

/** The forms that are open, to be filled in. */
export function Form_FormComponent({ children, ...props }: Props) {
  // With no form in the store, `forms` falls back to an empty list and the empty view is shown.
  const {
    forms = [],
    openedAt,
    missing,
  } = useSyncExternalStore(followStore, () => ActivityStore.get().form) ?? {};
  const [photographed, setPhotographed] = useState<Asked | null>(null);
  // `answer` is made once, at the first render. Through this ref it still sees the props of the
  // latest render, such as new units or another cycle.
  const latest = useRef(props);
  latest.current = props;
  // Stays the same, so that only questions that change are drawn again.
  const [answer] = useState(() => (asked: Asked, value: AnswerValue | null) => {
    // New entries are spread last, so they replace older ones under the same keys, and a null
    // overwrites an answer.
    const entries = entriesFor(latest.current, asked, value);
    latest.current.exhaustiveAnswerUpdate(({ exhaustiveAnswers }) => ({
      exhaustiveAnswers: { ...exhaustiveAnswers, ...entries },
    }));
  });

  useEffect(() => {
    Form_followPictures((answered) => {
      // Takes the question as the store has it now, not the one handed in, so that the answer fits
      // its present data. Questions that are in none of the open forms are passed over.
      for (const { id: formId, questions } of ActivityStore.get().form?.forms ?? []) {
        const question = questions.find((one) => isSameQuestion(one, answered));
        if (question) answer({ formId, question }, Form_answerValue(question));
      }
    });
  }, [answer]);

  const isCameraShown = photographed !== null;
  const closeCamera = () => setPhotographed(null);
  useLayer(isCameraShown, closeCamera);
  // The layout effect runs before the browser paints, so the element that opened the camera can
  // still be noted. On closing it gets the focus back, without scrolling, as the form has kept its
  // place.
  useLayoutEffect(() => {
    if (!isCameraShown) return;
    const before = document.activeElement as HTMLElement;
    return () => before.focus({ preventScroll: true }); // hidden, it has lost the focus
  }, [isCameraShown]);
  // False tells that the photo found no question in the open forms, or that it could not be saved.
  useRecoveredPhoto(async (element, address) => {
    const asked = forms
      .flatMap(({ id: formId, questions }) => questions.map((question) => ({ formId, question })))
      .find((one) => elementOf(one) === element);
    return !!asked && answerWithPhoto(asked.question, address);
  });

  // Forms without questions are left out, and if none remains, people are told that there is
  // nothing to do.
  const asking = forms.filter(({ questions }) => questions.length > 0);
  const view = (
    <>
      {asking.length === 0 ? (
        <NoForms />
      ) : (
        // Beneath the camera it stays in the page, so that the browser keeps how far it was scrolled.
        <div className="Form_FormComponent Base_scroll-y" hidden={isCameraShown}>
          {asking.map(({ id: formId, questions }) => (
            // Each form is an element of its own: radio buttons of others may have the same names.
            <form key={formId} className="form-container" onSubmit={(event) => event.preventDefault()}>
              {questions
                .filter(({ startDate, endDate }) => Util_isActiveBetween(startDate, endDate, openedAt))
                .map((question) => (
                  <Question
                    key={question.id}
                    {...{ formId, question, answer }}
                    isMissing={question === missing}
                    units={props.units}
                    photograph={setPhotographed}
                  />
                ))}
            </form>
          ))}
        </div>
      )}
      {photographed && (
        <Form_ImageQuestionCamera
          question={photographed.question}
          element={elementOf(photographed)}
          onComplete={closeCamera}
        />
      )}
    </>
  );
  return children(view, isCameraShown, closeCamera);
}

type QuestionProps = Asked & {
  isMissing: boolean;
  units: Props["units"];
  answer: (asked: Asked, value: AnswerValue | null) => void;
  photograph: (asked: Asked) => void;
};

/**
 * `memo` compares the props one by one. It saves work only as long as `answer` and `photograph`
 * stay the same functions and an unchanged question stays the same object; an inline callback for
 * either would draw each question again at every change.
 */
const Question = memo(function Question(props: QuestionProps) {
  const { formId, question, isMissing, units, answer, photograph } = props;
  const deps = Base_commonDeps();
  return (
    <AppCore__error__ErrorBoundary deps={deps} onError={deps.reportError} retryFor={question}>
      <Form_FormQuestion
        element={question}
        isMissing={isMissing}
        units={units}
        setActiveImageQuestion={() => photograph({ formId, question })}
        exhaustiveAnswerAdd={(value) => answer({ formId, question }, value)}
      />
    </AppCore__error__ErrorBoundary>
  );
});

/**
 * With null as the value the entries are built all the same, from an empty answer, only to learn
 * their keys. Each key is then set to null, so an answer is taken out under the keys by which it
 * was put in, for each unit alike.
 */
function entriesFor(
  { units, activityId, pfNodeId, cycleId }: Omit<Props, "children">,
  { formId, question }: Asked,
  value: AnswerValue | null,
): VisitAnswers {
  const entries = Rpts_buildExhaustiveAnswers({
    label: I18N_slug(question.label),
    value: value ?? { type: "string", value: undefined },
    activityId,
    pfNodeId,
    cycleId,
    formId,
    formQuestionId: question.id,
    subject: units
      ? { type: "units", units: units.map(({ unit, instanceId }) => ({ id: unit.id, instance: instanceId })) }
      : { type: "location" },
  });
  return value ? entries : Object.fromEntries(Object.keys(entries).map((key) => [key, null]));
}

function NoForms() {
  return (
    <div className="form-container">
      <div className="empty-list">
        <NothingToDo />
      </div>
    </div>
  );
}
