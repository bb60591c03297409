import { Directory, Filesystem } from '@capacitor/filesystem';

/** The app's cache folder, which the phone may empty. In a browser, the plugin has its own storage. */
export const cacheFolder = {
  /** Returns the URI of the file. */
  async write(name: string, base64: string): Promise<string> {
    const { uri } = await Filesystem.writeFile({ path: name, data: base64, directory: Directory.Cache });
    return uri;
  },

  /** Returns the URI for a file of this name, even if it doesn't exist. */
  async uriOf(name: string): Promise<string> {
    const { uri } = await Filesystem.getUri({ path: name, directory: Directory.Cache });
    return uri;
  },

  async copyToDataFolder(name: string): Promise<void> {
    await Filesystem.copy({ from: name, directory: Directory.Cache, to: name, toDirectory: Directory.Data });
  },
};
