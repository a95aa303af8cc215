#pragma once

// Makes this room's classes known to the templates. Once, before the first template is made.
void RegisterScreens();

// Reads the table of screens and makes the first scene's canvas their place. Once, when that scene stands.
void StartScreens();
