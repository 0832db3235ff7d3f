/** Window event on which the page root opens the setup wizard again. */
export const RUN_SETUP_EVENT = 'kestrune:run-setup';

export function runSetupAgain(): void {
  window.dispatchEvent(new Event(RUN_SETUP_EVENT));
}
