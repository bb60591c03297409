import { inject, Injectable } from '@angular/core';
import { StorageService } from '../../../core/storage/storage.service';

const KEPT = 6;
const SHOWN = 5;

/** What was searched for on this phone, the newest first. */
@Injectable()
export class SearchHistory {
  private keywords: string[] = [];
  private readonly storage = inject(StorageService);

  get latest(): string[] {
    return this.keywords.slice(0, SHOWN);
  }

  async read(): Promise<void> {
    const stored = await this.storage.getSearchHistory();
    if (Array.isArray(stored)) this.keywords = stored;
  }

  async add(keyword: string): Promise<void> {
    // whoever searches at once is quicker than the phone's store
    await this.read();
    this.keep([keyword, ...this.keywords.filter((known) => known !== keyword)].slice(0, KEPT));
  }

  clear(): void {
    this.keep([]);
  }

  private keep(keywords: string[]): void {
    this.keywords = keywords;
    this.storage.setSearchHistory(keywords);
  }
}
