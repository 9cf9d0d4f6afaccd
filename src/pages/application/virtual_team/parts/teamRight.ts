/** The page that the role menu opens: its entry is the key of the rights in this area. */
export const entryPage = 'pages/application/virtual_team/virtual_team_home'
/** Whoever has it keeps the members and their groups. */
export const keepTeam = 'CDBH00033001'
