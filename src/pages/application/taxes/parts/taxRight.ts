/** The right to write payments and to keep the lists of kinds and companies. */
export const manageTaxes = 'CDBH00024001'
/** The page that the role menu opens: its entry holds the rights of the area. */
export const entryPage = 'pages/application/taxes/taxes_home'
