/*
 * Folds and unfolds a section; listeners of opened run before the content shows, so they can fill
 * it first.
 */
#include "editor/pages/FoldSection.h"

void FoldSection::OnFold() {
  const bool isOpen = !content->IsActiveItself();
  if (isOpen) opened();
  content->SetActive(isOpen);
  Show();
}

void FoldSection::Show() {
  const bool isOpen = content->IsActiveItself();
  label->SetText((isOpen ? "Fold " : "Expand ") + name);
  arrow->SetAngle(isOpen ? 0 : 90);
}
