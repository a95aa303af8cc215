#include "events/team/UnsentStars.h"

#include "engine/data/Preferences.h"

using engine::Preferences;

int UnsentStars::Count() const { return Preferences::GetInt(key_); }

void UnsentStars::Add(int stars) const {
  if (stars > 0) Preferences::SetInt(key_, Count() + stars);
}

int UnsentStars::TakeAll() const {
  const int stars = Count();
  if (stars > 0) Preferences::Delete(key_);
  return stars;
}
