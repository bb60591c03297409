import { bootstrapApplication } from '@angular/platform-browser';
import { guardTaps } from './app/core/taps';
import { BrowserOpener } from './app/core/util/browser-opener';
import { AppComponent } from './app/shell/app.component';
import { appConfig } from './app/shell/app.config';

// before anybody else hears a tap
guardTaps();
BrowserOpener.takeLinks();

bootstrapApplication(AppComponent, appConfig)
  .then(loadFurtherStyles)
  .catch((error) => console.error(error));

/** What only later screens look like doesn't hold up the first one. */
function loadFurtherStyles(): void {
  const link = document.createElement('link');
  Object.assign(link, { rel: 'stylesheet', href: 'desk.css' });
  document.head.append(link);
}
