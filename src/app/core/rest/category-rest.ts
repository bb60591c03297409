import { inject, Injectable } from '@angular/core';
import { Observable } from 'rxjs';
import { quietly, reading } from '../http/endpoint';
import { HttpService } from '../http/http-service';

/** The category tree. `isSelected` asks for the one of the second storefront. */
@Injectable({ providedIn: 'root' })
export class CategoryRest {
  private readonly http = inject(HttpService);

  getRootCategories<T>(): Observable<T[]> {
    return this.http.get(reading`category/getRootCategories`);
  }

  showSubCategories<T>(categoryId: number, level: number, isSelected: boolean): Observable<T[]> {
    return this.http.get(reading`category/showSubCategories/${categoryId}/${level}`, { isSelected });
  }

  /** A flat list with parent ids. */
  showAllCategories<T>(categoryId: number, isSelected: boolean): Observable<T[]> {
    return this.http.get(reading`category/showAllCategories/${categoryId}`, { isSelected });
  }

  getAllCategories<T>(isSelected: boolean): Observable<T> {
    return this.http.get(quietly(reading`category/getAllCategories`), { isSelected });
  }
}
