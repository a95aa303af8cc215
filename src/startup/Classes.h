#pragma once

// Makes every class that a template can name known to them, room by room. Once, before the first template is made.
void RegisterClasses();
