#pragma once

#include <optional>
#include <string>

#include "engine/draw/Particles.h"
#include "engine/draw/Text.h"
#include "engine/ui/Classes.h"
#include "engine/ui/LayoutBox.h"

namespace engine {

struct PictureProperties {
  const Sprite* sprite = nullptr;
  float amount = 1;
  Color color;
  bool isMirrored = false, glows = false;
  float goesOn = 0;
};
struct WordProperties {
  std::string text;
  bool isKey = false;  // of words that are found for it
  TextStyle style;
  int lines = 0;
};

// What the properties of one object in a template say: its place, its picture, words or particles, and how it takes
// touches.
struct ObjectProperties {
  // Throws TemplateError for a property that does not exist or does not fit.
  ObjectProperties(const templates::Data& object, bool isOfWorld, const templates::Finder& finder);
  // To an object that was just made.
  void Apply(SceneObject& object) const;

  bool isOfWorld;
  LayoutRules rules;
  Vec3 at, scale{1, 1, 1};
  Vec2 pivot{0.5f, 0.5f};
  float angle = 0, alpha = 1;
  int order = 0, layer = 0;
  std::optional<bool> hits;
  bool crops = false, isGroup = false, isControl = false, hasClips = false;
  std::optional<PictureProperties> picture;
  std::optional<WordProperties> words;
  std::optional<Color> color;
  std::optional<ParticleRecipe> particles;
  bool particlesPlay = false;

  PictureProperties& Picture() { return picture ? *picture : picture.emplace(); }
  WordProperties& Words() { return words ? *words : words.emplace(); }

 private:
  void ReadParticles(const templates::Data& object, const templates::Finder& finder);
  void ApplyPlace(SceneObject& object) const;
  void ApplyTo(Graphic& graphic, bool takesHits) const;
};

}  // namespace engine
