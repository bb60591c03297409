/** Answer of shipping what is ready: without `status`, `message` holds a code that says why not. */
export interface ReplacementResult {
  status: boolean;
  message?: string;
  /** With the code "ERROR_ORDER_SHIPIING_METHOD_NOT_EXIST": what the chooser of shipping methods starts with. */
  newDeliveryId?: number;
  invoiceCategory?: number;
}
