/** The menu entry of this page is the key of the rights in the whole area. */
export const entryPage = 'pages/application/crm/client/client'
export const writeProjects = 'CDBH00013001'
