#pragma once

// Makes the list of episodes known to the templates.
void RegisterEpisodes();
