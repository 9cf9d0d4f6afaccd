/** The page that the role menu opens: its entry holds the rights of the area. */
export const entryPage = 'pages/finance/CollectionPay/CollectionPayHome'
export const addReceivables = 'CDBH00019001'
/** The right to change and to delete. */
export const changeReceivables = 'CDBH00019002'
