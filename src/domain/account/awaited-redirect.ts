export { awaitsRedirect as Auth_awaitsRedirect } from "./sign-in/redirect-marks.ts";
