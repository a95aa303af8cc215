#pragma once

// Makes the popups before, during and after a level known to the templates.
void RegisterPlayPopups();
