/** The row or card of the settings page that goes by the name. */
export function settingPlace(name: string): HTMLElement | null {
  const wanted = name.trim().toLowerCase();
  const names = document.querySelectorAll<HTMLElement>('[data-setting-label], [data-card-title]');
  const found = [...names].find((element) => element.textContent?.trim().toLowerCase() === wanted);
  return found?.closest<HTMLElement>('[data-setting-row], .card') ?? null;
}
