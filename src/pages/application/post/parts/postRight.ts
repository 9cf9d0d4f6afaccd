/** The right to add, change and delete positions. */
export const managePositions = 'CDBH00025001'
/** The page that the role menu opens: its entry holds the rights of the area. */
export const entryPage = 'pages/application/post/post_home'
