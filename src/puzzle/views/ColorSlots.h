#pragma once

#include <array>
#include <optional>
#include <vector>

#include "puzzle/views/BlockChild.h"

// What a brooch and a mushroom house have in common: a place for each of the first colours, one more than the life, and
// a thing in each. A brooch is done when all its gems are in, a house when all its bottles are out.
class ColorSlots : public BlockChild {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override;

  // False when the colour has no place here, or its place is done.
  bool SetColor(BlockColor color);
  bool IsFullColor() const;
  // The thing in that colour's place, or nothing.
  Ref<SceneObject> GetCrushObject(BlockColor color) const;
  // One of the colours whose place is not done; RED when all are.
  BlockColor GetRandomColor() const;

 protected:
  explicit ColorSlots(bool showsDone) : showsDone_(showsDone) {}

 private:
  std::optional<std::size_t> PlaceOf(BlockColor color) const;
  const std::vector<Ref<SceneObject>>& Things() const { return places_ == 4 ? four : five; }

  bool showsDone_;
  std::size_t places_ = 0;
  std::array<bool, 6> isDone_{};

  // Parts of the template: the things of a small one, with four places, and of a large one.
  std::vector<Ref<SceneObject>> four, five;

  BOOST_DESCRIBE_CLASS(ColorSlots, (), (), (), (four, five))
};

// A brooch takes a gem of each colour that pops beside it.
class BroochHandler : public ColorSlots {
 public:
  BroochHandler() : ColorSlots(true) {}
  BOOST_DESCRIBE_CLASS(BroochHandler, (ColorSlots), (), (), ())
};

// The bottles of a mushroom house go out as their colours pop beside it.
class MushroomHandler : public ColorSlots {
 public:
  MushroomHandler() : ColorSlots(false) {}
  BOOST_DESCRIBE_CLASS(MushroomHandler, (ColorSlots), (), (), ())
};
