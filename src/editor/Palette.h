#pragma once

#include <string>
#include <vector>

#include "editor/Brush.h"
#include "foundation/Host.h"

// The brushes that lie on the shelf, and the one in the designer's hand. It stays there while levels change and are
// tried.
class Palette {
 public:
  struct Kind {
    std::string name;
    Brush brush;
    int least = 0, most = 0;  // the hits that it can have, where there is a choice
    bool keepsColor = false;  // it takes the colour of the block brush before it
    bool beginsGroup = false;
    bool HasHits() const { return most > least; }
  };
  static const std::vector<Kind>& Kinds();

  Palette();

  static Palette& Current() { return World::Current().Own<Palette>(); }

  // Another brush, or the same one with other hits, another colour or along whole lines.
  Event<> changed;

  void Take(std::size_t kind);
  std::size_t InHand() const { return inHand_; }
  // As it paints now; of any other kind, as it would if it were taken.
  Brush BrushOf(std::size_t kind) const;
  Brush Now() const;

  // One hit more or less of the brush in hand, as far as its kind goes.
  void ChangeHits(int by);
  int Hits() const { return HitsOf(Now()); }
  static int HitsOf(const Brush& brush);

  bool TakesLines() const { return takesLines_; }
  void SetTakesLines(bool takes);

  // What a finger stands for: the mouse's left button paints, the right one erases, the wheel zooms.
  enum class Finger { Paints, Erases, Zooms };
  Finger finger = Finger::Paints;

 private:
  std::size_t inHand_ = 0;
  std::vector<int> hits_;  // by kind
  int color_ = 0;          // of the block brush that was taken last
  bool takesLines_ = false;
};
