import { finishBuild } from './first-download';
import { start } from './run';
import { define, shopSettings } from './settings';

const settings = shopSettings();
if (!settings) {
  console.error('settings.json is missing: copy settings.example.json and fill in the values of your shop.');
  process.exit(1);
}

start('ng', ['build', define(settings)]).on('exit', async (code) => {
  if (code) process.exit(code);
  console.log(`First download: ${await finishBuild('dist')} kB compressed.`);
});
