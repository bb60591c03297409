import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { readEndpoint, withoutErrorToast } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { CategoryItem, CategoryTree } from '../records/category';

@Injectable({ providedIn: 'root' })
export class CategoryRest {
  private readonly http = inject(HttpService);

  getRootCategories(): Observable<CategoryItem[]> {
    return this.http.get(readEndpoint`category/getRootCategories`);
  }

  /** Returns the direct subcategories. `level` is always 0. `isSelected`: for the second storefront. */
  showSubCategories(categoryId: number, level: number, isSelected: boolean): Observable<CategoryItem[]> {
    return this.http.get(readEndpoint`category/showSubCategories/${categoryId}/${level}`, { isSelected });
  }

  /** Returns all categories below a category in a flat list. `isSelected`: for the second storefront. */
  showAllCategories(categoryId: number, isSelected: boolean): Observable<CategoryItem[]> {
    return this.http.get(readEndpoint`category/showAllCategories/${categoryId}`, { isSelected });
  }

  /** Returns all categories, by root category or in one list for each level. `isSelected`: for the second storefront. */
  getAllCategories(isSelected: boolean): Observable<CategoryTree | CategoryItem[][]> {
    return this.http.get(withoutErrorToast(readEndpoint`category/getAllCategories`), { isSelected });
  }
}
