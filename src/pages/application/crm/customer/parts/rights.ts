/** The menu entry of this page is the key of the rights in the whole area. */
export const entryPage = 'pages/application/crm/customer/customer'
export const writeCustomers = 'CDBH00012001'
/** Folders and models. */
export const keepClasses = 'CDBH00012002'
