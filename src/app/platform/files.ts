import { Directory, Filesystem } from '@capacitor/filesystem';

/** Writes Base64 data into the cache folder, which the phone may empty, and answers the file's address. */
export async function cacheFile(name: string, base64: string): Promise<string> {
  const { uri } = await Filesystem.writeFile({ path: name, data: base64, directory: Directory.Cache });
  return uri;
}

/** Where a file of this name lies, or would lie, in the cache folder. */
export async function cacheAddress(name: string): Promise<string> {
  const { uri } = await Filesystem.getUri({ path: name, directory: Directory.Cache });
  return uri;
}

/** Copies a file of the cache folder to where it stays. */
export async function keepFile(name: string): Promise<void> {
  await Filesystem.copy({ from: name, directory: Directory.Cache, to: name, toDirectory: Directory.Data });
}
