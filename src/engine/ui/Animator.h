#pragma once

#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Scene.h"

namespace engine {

struct Clip;
struct Clips;

// Plays the clips that its object's template lists: states and animations of places, sizes, colours, pictures and
// activity of the object and what is below it. Game time.
class Animator : public Component {
 public:
  // From the beginning, or from a share of its length. Gives the length in seconds; a name without a clip is named in
  // the log and changes nothing.
  float Play(std::string_view clip, float normalizedTime = 0);
  bool Has(std::string_view clip) const;
  void Stop() { playing_ = -1; }

  const std::string& Current() const;
  // Of the clip that plays or played last; readable right after Play.
  float Length() const;
  // How often it has run through: 0.5 is the middle, 1 the end, more in a loop.
  float NormalizedTime() const;
  bool IsPlaying() const { return playing_ >= 0; }
  // The end of a clip that does not loop.
  Event<const std::string&> ended;

  // A clip says `when` it plays: while that flag is set, with a return to the first clip, or once for a trigger.
  void SetFlag(std::string_view name, bool value);
  void SetTrigger(std::string_view name);

  void Enabled() override;
  void Tick() override;

 private:
  friend class RecipeWriter;
  void PlayFirst();
  void Show(float from, float to);
  void GoRound(const Clip& clip);

  std::shared_ptr<const Clips> clips_;
  std::vector<Ref<SceneObject>> targets_;
  std::vector<std::function<void()>> calls_;
  int playing_ = -1, last_ = -1, first_ = -1;
  float time_ = 0;
  bool rests_ = false;  // at the end of a loop's round
};

}  // namespace engine
