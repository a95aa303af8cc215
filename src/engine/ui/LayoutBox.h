#pragma once

#include <cstdint>
#include <optional>
#include <vector>

#include "engine/core/Scene.h"

namespace engine {

enum class Flow : std::uint8_t { None, Row, Column, Grid };
enum class Side : std::uint8_t { Low, Middle, High };  // left or top, middle, right or bottom

// What a template says of an object's place in its parent, and how it lines up its own children.
struct LayoutRules {
  // Distances inward from the parent's sides, and a size of its own.
  std::optional<float> left, right, top, bottom, width, height;
  std::optional<float> most;  // as high as its content until it is so high
  Vec2 pad;
  float grow = 0;
  bool isFree = false;  // takes no part in its parent's row or column
  Flow flow = Flow::None;
  float gap = 0;
  Side alignX = Side::Middle, alignY = Side::Middle;
};

// Lets an object of a screen be laid out. Sizes that code gives its rectangle later count like those of the template.
// One whose anchors code sets leaves the layout and keeps to them.
class LayoutBox : public Component {
 public:
  LayoutRules rules;

  void Joined() override;
  void Left() override;

 private:
  friend class Layout;
  // How large it wanted to be in a room of that width.
  struct Answer {
    std::uint32_t run = 0;
    float room = 0;
    Vec2 size;
  };

  Vec2 given_;  // the size that the last layout gave
  Answer answers_[2];
};

// Brings all rectangles below the canvases into their places. It runs with each frame in which something changed its
// size, and on demand.
class Layout {
 public:
  // Lays out every canvas of the present world, from now on.
  static void Begin();
  static void Run();
  // One object and what is below it, within its present parent.
  static void Run(SceneObject& root);

  // The size that an object would like, `room` wide at most.
  static Vec2 Wish(const SceneObject& object, float room);

 private:
  static void RunBelow(const std::vector<SceneObject*>& objects);
  static void Catch(SceneObject& object);
  static void Inside(SceneObject& object);
  static void LineUp(SceneObject& object);
  static void Wrap(SceneObject& object);
  static void Put(SceneObject& object, Vec2 corner, Vec2 size);
  static void PutFreely(SceneObject& object, const Box& room);
};

}  // namespace engine
