import { finishFirstDownload } from './first-download';
import { FEW_SCRIPTS, start } from './run';
import { define, shopSettings } from './settings';

const settings = shopSettings();
if (!settings) {
  console.error('settings.json is missing: copy settings.example.json and fill in the values of your shop.');
  process.exit(1);
}

start('ng', ['build', define(settings)], FEW_SCRIPTS).on('exit', (code) => {
  if (code) process.exit(code);
  console.log(`First download: ${finishFirstDownload('dist')} kB compressed.`);
});
