#include "events/team/UnsentStars.h"

#include "engine/data/Preferences.h"

using engine::Preferences;

int UnsentStars::Count() const { return Preferences::GetInt(key_) - onTheirWay_; }

void UnsentStars::Add(int stars) const {
  const int all = Preferences::GetInt(key_) + stars;
  if (all > 0)
    Preferences::SetInt(key_, all);
  else
    Preferences::Delete(key_);
}

int UnsentStars::Send() {
  const int stars = Count();
  onTheirWay_ += stars;
  return stars;
}

void UnsentStars::EndSending(int stars, bool isTold) {
  onTheirWay_ -= stars;
  if (isTold) Drop(stars);
}
