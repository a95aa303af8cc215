#pragma once

// Tells whoever cannot take part how it goes. Another layout is another event.
struct TeamEventGuideQuestion {
  const char* screen = "CorletChestTutorialPopup";
};
