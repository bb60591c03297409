import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { reading, withoutErrorToast } from '../http/endpoint';
import { HttpService } from '../http/http-service';
import { CategoryItem, CategoryTree } from '../records/category';

/** The category tree. `isSelected` loads that of the second storefront. */
@Injectable({ providedIn: 'root' })
export class CategoryRest {
  private readonly http = inject(HttpService);

  getRootCategories(): Observable<CategoryItem[]> {
    return this.http.get(reading`category/getRootCategories`);
  }

  showSubCategories(categoryId: number, level: number, isSelected: boolean): Observable<CategoryItem[]> {
    return this.http.get(reading`category/showSubCategories/${categoryId}/${level}`, { isSelected });
  }

  /** Returns a flat list with parent ids. */
  showAllCategories(categoryId: number, isSelected: boolean): Observable<CategoryItem[]> {
    return this.http.get(reading`category/showAllCategories/${categoryId}`, { isSelected });
  }

  getAllCategories(isSelected: boolean): Observable<CategoryTree | CategoryItem[][]> {
    return this.http.get(withoutErrorToast(reading`category/getAllCategories`), { isSelected });
  }
}
