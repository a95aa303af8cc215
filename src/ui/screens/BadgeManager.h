#pragma once

#include <boost/describe.hpp>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "foundation/Singleton.h"

class Badge;

// Kind and size find a badge's template: "RedDot_Small".
enum class BadgeType : int { GreenDot, RedDot };
BOOST_DESCRIBE_ENUM(BadgeType, GreenDot, RedDot)
enum class BadgeSize : int { Small, Medium, MediumWithExclamationMark };
BOOST_DESCRIBE_ENUM(BadgeSize, Small, Medium, MediumWithExclamationMark)

// Where something new waits: for each kind a tree of paths such as "dailymission/rewardable". A path counts the leaves
// below it. Leaves that are marked so outlive the program. Views are refreshed by UpdateAllBadges, not by each change.
class BadgeManager : public Singleton<BadgeManager> {
 public:
  void Initialize() { Load(); }
  void Load();
  void Save();

  // A path with an empty segment, or one that holds "|", adds nothing.
  void AddBadge(BadgeType type, const std::string& path, bool saveBadge = false, bool executeSave = false);
  // Removes a path with everything below it, and what it leaves empty above.
  void RemoveBadge(BadgeType type, const std::string& path, bool executeSave = false);
  // The same, but what stands above stays and counts as a leaf.
  void ClearAllBadge(BadgeType type, const std::string& path, bool executeSave = false);
  bool HasBadge(BadgeType type, const std::string& path) const;
  int GetLastNodesCount(BadgeType type, const std::string& path) const;

  // A red dot, which lasts as long as the program runs. False when it stood so already.
  bool SetDot(const std::string& path, bool isOn);
  // The same, and its views follow.
  void ShowDot(const std::string& path, bool isOn);

  void UpdateAllBadges();
  void AddToManagedBadgeList(Ref<Badge> badge) { managedBadges_.push_back(badge); }
  void RemoveFromManagedBadgeList(Ref<Badge> badge) { std::erase(managedBadges_, badge); }
  void Clear();

 private:
  struct Node {
    bool saveBadge = false;
    std::vector<std::pair<std::string, std::unique_ptr<Node>>> children;  // in the order in which they came

    Node* Find(const std::string& segment) const;
  };
  Node* Find(BadgeType type, const std::string& path) const;
  void Remove(BadgeType type, const std::string& path, bool emptiedToo, bool executeSave);

  std::vector<std::pair<BadgeType, std::unique_ptr<Node>>> roots_;
  std::vector<Ref<Badge>> managedBadges_;
};
