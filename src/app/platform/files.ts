import { Directory, Filesystem } from '@capacitor/filesystem';

/** The cache folder, which the phone may empty; a browser keeps one of its own. */
export const cacheFolder = {
  /** Writes a file from its Base64 text and answers its address. */
  async write(name: string, base64: string): Promise<string> {
    const { uri } = await Filesystem.writeFile({ path: name, data: base64, directory: Directory.Cache });
    return uri;
  },

  /** Where a file of this name lies, or would lie. */
  async uriOf(name: string): Promise<string> {
    const { uri } = await Filesystem.getUri({ path: name, directory: Directory.Cache });
    return uri;
  },

  /** Copies a file to where it stays. */
  async copyToDataFolder(name: string): Promise<void> {
    await Filesystem.copy({ from: name, directory: Directory.Cache, to: name, toDirectory: Directory.Data });
  },
};
