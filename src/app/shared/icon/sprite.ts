/** Copies all icons into the page, since some phones would load their file again for each icon. */
export async function loadIcons(): Promise<void> {
  const file = await fetch('assets/icons.svg').then((response) => response.text());
  const icons = document.createElement('div');
  icons.hidden = true;
  // with a prefix, since a name such as "menu" is also the id of another element
  icons.innerHTML = file.replaceAll('<symbol id="', '$&icon-');
  document.body.append(icons);
}
