/** The row or card of the settings page that goes by the name, or the first that holds the setting folded away. */
export function settingPlace(name: string): HTMLElement | null {
  const wanted = name.trim().toLowerCase();
  const names = document.querySelectorAll<HTMLElement>('[data-setting-label], [data-setting-name], [data-card-title]');
  const found = [...names].find(
    ({ dataset, textContent }) => (dataset.settingName ?? textContent).trim().toLowerCase() === wanted,
  );
  return found?.closest<HTMLElement>('[data-setting-row], [data-setting-name], .card') ?? null;
}
