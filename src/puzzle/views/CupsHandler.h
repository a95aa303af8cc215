#pragma once

#include <vector>

#include "puzzle/views/BlockChild.h"

namespace engine {
class Image;
}  // namespace engine

// A large piece that holds several things of one kind, one for each hit that it takes.
class CupsHandler : public BlockChild {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override;
  // The thing that the next hit takes.
  Ref<SceneObject> GetLast() const;

 protected:
  // Part of the template, the last to go first.
  std::vector<Ref<engine::Image>> cups;

  BOOST_DESCRIBE_CLASS(CupsHandler, (), (), (cups), ())

 private:
  int life_ = 0;
};

class AcornHandler : public CupsHandler {
  BOOST_DESCRIBE_CLASS(AcornHandler, (CupsHandler), (), (), ())
};

// Its cups wear the colour that breaks them.
class ColorSilvercupHandler : public CupsHandler {
 public:
  void SetData(const BlockInfo& info, bool isFirst) override;

  BOOST_DESCRIBE_CLASS(ColorSilvercupHandler, (CupsHandler), (), (), ())
};
