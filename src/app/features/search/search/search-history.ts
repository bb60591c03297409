import { inject, Injectable } from '@angular/core';
import { StorageService } from '../../../core/storage/storage.service';

const MAX_STORED_KEYWORDS = 6;
const MAX_SHOWN_KEYWORDS = 5;

/** Keywords of the last searches on this phone, the newest first. */
@Injectable()
export class SearchHistory {
  private keywords: string[] = [];
  private readonly storage = inject(StorageService);

  get latest(): string[] {
    return this.keywords.slice(0, MAX_SHOWN_KEYWORDS);
  }

  async load(): Promise<void> {
    const stored = await this.storage.getSearchHistory();
    if (Array.isArray(stored)) this.keywords = stored;
  }

  /** Stores a keyword in front of the others, without duplicates. Keeps at most `MAX_STORED_KEYWORDS`. */
  async add(keyword: string): Promise<void> {
    // the first search may start before the page has loaded the history
    await this.load();
    this.store(
      [keyword, ...this.keywords.filter((storedKeyword) => storedKeyword !== keyword)].slice(0, MAX_STORED_KEYWORDS),
    );
  }

  clear(): void {
    this.store([]);
  }

  private store(keywords: string[]): void {
    this.keywords = keywords;
    this.storage.setSearchHistory(keywords);
  }
}
