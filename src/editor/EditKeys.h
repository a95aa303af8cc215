#pragma once

#include <boost/describe.hpp>
#include <map>

#include "engine/controls/Input.h"
#include "foundation/Host.h"
#include "puzzle/level/BoardEnums.h"
#include "utilities/Point.h"

class EditCtrl;

// What the keys do on the designer's table. While somebody types or an alert asks, they do nothing.
class EditKeys : public Component {
 public:
  void Tick() override;

 private:
  bool Acts(engine::Key key);
  void MoveEdge(engine::Key key, Direction edge, Point pan);

  std::map<engine::Key, float> held_;  // seconds until a key that is held acts again

  // Parts of the screen.
  Ref<EditCtrl> ctrl;
  BOOST_DESCRIBE_CLASS(EditKeys, (), (), (), (ctrl))
};
