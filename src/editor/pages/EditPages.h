#pragma once

// Makes the classes of the level editor's pages known to the templates.
void RegisterEditPages();

// Puts them at the sides of the designer's table.
void OpenEditPages();
