#pragma once

// Makes the classes of the board's views known to the templates. Once, before the first template is made.
void RegisterViews();
