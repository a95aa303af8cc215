#pragma once

#include <boost/describe.hpp>

#include "foundation/Host.h"

class LiveEvent;
namespace engine {
class Image;
class Text;
}  // namespace engine

// An event that still sleeps below the rows of the events page: what it is, and with which level it wakes.
class EventToCome : public Component {
 public:
  void Show(const LiveEvent& event);

 private:
  Ref<engine::Image> drawing, front;
  Ref<engine::Text> title, level;
  BOOST_DESCRIBE_CLASS(EventToCome, (), (), (), (drawing, front, title, level))
};
