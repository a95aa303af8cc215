#pragma once

#include <boost/describe.hpp>
#include <string>
#include <vector>

#include "foundation/Host.h"
#include "ui/screens/BadgeManager.h"

namespace engine {
class Text;
}

// The dot on a button or icon that counts what waits behind it.
class Badge : public Component {
 public:
  Ref<SceneObject> badgeNode;  // the dot; made from a template when it is first needed
  Ref<engine::Text> numText;
  BadgeType type = BadgeType::RedDot;
  BadgeSize size = BadgeSize::Small;
  bool isShownCount = false;
  std::vector<std::string> paths;

  void SetBadgePath(BadgeType newType, BadgeSize newSize, bool isCountShown, std::vector<std::string> newPaths);
  void Clear();
  int GetCount() const;
  void UpdateBadge();

  void Created() override;
  void Destroyed() override;

 private:
  Task<> LoadNode();
  void Show(int count);

  bool isLoading_ = false;
  BOOST_DESCRIBE_CLASS(Badge, (), (type, size, isShownCount, paths), (), ())
};
