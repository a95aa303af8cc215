#pragma once

// Makes the team's screens known to templates.
void RegisterTeam();
