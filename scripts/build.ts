import { finishBuild } from './first-download';
import { startPackageBin } from './run';
import { defineOption, readShopSettings } from './settings';

const settings = readShopSettings();
if (!settings) {
  console.error('settings.json is missing: copy settings.example.json and fill in the values of your shop.');
  process.exit(1);
}

startPackageBin('ng', ['build', defineOption(settings)]).on('exit', async (code) => {
  if (code) process.exit(code);
  console.log(`First download: ${await finishBuild('dist')} kB compressed.`);
});
