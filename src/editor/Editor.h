#pragma once

// Makes the classes of the level editor known to the templates. Once, before the first template is made.
void RegisterEditor();

// Lays out the desk with the level that was open last, as soon as the program's first scene stands.
void StartEditor();
