/*
 * A mailbox row that shows one letter; a click hands over the row itself, from which the receiver
 * reads the letter's id and the icon.
 */
#pragma once

#include <functional>
#include <string>

#include "foundation/Host.h"

namespace Data {
struct PostSystem;
}
namespace engine {
class Text;
}

// A letter with a life, in the mailbox.
class LifeMessageListItem : public Component {
 public:
  void SetData(const Data::PostSystem& letter);
  const std::string& LetterId() const { return letterId_; }
  Ref<SceneObject> LifeIcon() const { return lifeIcon; }
  // Must be set before the first click, since calling an empty std::function throws.
  std::function<void(const LifeMessageListItem&)> onClickCallback;
  void OnClickGet() { onClickCallback(*this); }

 private:
  std::string letterId_;

  Ref<engine::Text> message, description;
  Ref<SceneObject> lifeIcon;
  BOOST_DESCRIBE_CLASS(LifeMessageListItem, (), (OnClickGet), (), (message, description, lifeIcon))
};
