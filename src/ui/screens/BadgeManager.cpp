/*
 * Keeps a tree of path segments for each badge type and answers how many leaves lie below a path.
 * Changes stay in memory until Save writes the marked leaves to the preferences, as one text of
 * routes for each type and a list of the types; Load reads them back. Adding, finding and removing
 * all cut their paths with Segments, so a path that it refuses has no effect on the trees. Views
 * ask for their counts again when UpdateAllBadges calls them.
 */
#include "ui/screens/BadgeManager.h"

#include <algorithm>

#include "engine/data/Preferences.h"
#include "engine/data/Text.h"
#include "ui/screens/Badge.h"

using engine::Preferences;

namespace {

constexpr const char* savedKeys = "badgeSavedKeys";
// Stands between the routes and between the type numbers in stored texts, so no path may hold it.
// Save writes it as a literal "|", and the two must change together.
constexpr char separator = '|';

// Empty parts are kept: "a//b" cut at '/' gives "a", "" and "b", and an empty text gives one empty
// part. Segments needs this to refuse such paths.
std::vector<std::string> Split(std::string_view text, char at) {
  std::vector<std::string> parts;
  for (std::size_t from = 0;;) {
    const std::size_t to = text.find(at, from);
    parts.emplace_back(text.substr(from, to - from));
    if (to == std::string_view::npos) return parts;
    from = to + 1;
  }
}

std::string NumberOf(BadgeType type) { return std::to_string(static_cast<int>(type)); }
std::string PathKey(BadgeType type) { return "badgePath_" + NumberOf(type); }

// The parts of a path, or nothing when it is not one.
std::vector<std::string> Segments(const std::string& path) {
  if (path.find(separator) != std::string::npos) return {};
  std::vector<std::string> segments = Split(path, '/');
  const auto isBlank = [](const std::string& part) { return part.find_first_not_of(" \t\n") == std::string::npos; };
  if (std::ranges::any_of(segments, isBlank)) return {};
  return segments;
}

std::vector<BadgeType> SavedTypes() {
  std::vector<BadgeType> types;
  for (const std::string& part : Split(Preferences::GetText(savedKeys), separator))
    if (const auto type = engine::ParseInt(part)) types.push_back(static_cast<BadgeType>(*type));
  return types;
}

// Calls `leaf` with the path of each node without children, depth first.
template <class Node, class Act>
void ForEachLeaf(const Node& node, const std::string& path, const Act& leaf) {
  // The node that the walk starts from is itself a leaf when it has no children, so a path with
  // nothing below it counts 1.
  if (node.children.empty()) return leaf(node, path);
  for (const auto& [segment, child] : node.children)
    ForEachLeaf(*child, path.empty() ? segment : path + "/" + segment, leaf);
}

}  // namespace

BadgeManager::Node* BadgeManager::Node::Find(const std::string& segment) const {
  for (const auto& [name, child] : children)
    if (name == segment) return child.get();
  return nullptr;
}

// Null for an unknown type, a refused path or a missing segment. The node still belongs to the
// tree, and the pointer is void once it is removed.
BadgeManager::Node* BadgeManager::Find(BadgeType type, const std::string& path) const {
  const auto root = std::ranges::find_if(roots_, [&](const auto& one) { return one.first == type; });
  const std::vector<std::string> segments = Segments(path);
  if (root == roots_.end() || segments.empty()) return nullptr;
  Node* node = root->second.get();
  for (const std::string& segment : segments)
    if (!(node = node->Find(segment))) return nullptr;
  return node;
}

void BadgeManager::AddBadge(BadgeType type, const std::string& path, bool saveBadge, bool executeSave) {
  const std::vector<std::string> segments = Segments(path);
  if (!segments.empty()) {
    auto root = std::ranges::find_if(roots_, [&](const auto& one) { return one.first == type; });
    // The vector may move when it grows, so the iterator is taken anew from emplace. The nodes
    // themselves lie behind unique_ptr and stay where they are.
    if (root == roots_.end()) root = roots_.emplace(roots_.end(), type, std::make_unique<Node>());
    Node* node = root->second.get();
    for (const std::string& segment : segments) {
      Node* next = node->Find(segment);
      node = next ? next : node->children.emplace_back(segment, std::make_unique<Node>()).second.get();
    }
    // Only the last node takes the mark, and adding the same path again overwrites it. A leaf that
    // gets a child is no longer one: "a" and then "a/b" count 1 together.
    node->saveBadge = saveBadge;
  }
  if (executeSave) Save();
}

void BadgeManager::Remove(BadgeType type, const std::string& path, bool emptiedToo, bool executeSave) {
  if (Find(type, path)) {
    // Climbs as long as it leaves empty nodes behind. If "a/b/c" stands alone, c goes, then b,
    // then a; if "a/d" is there too, it stops after b, for a still has a child.
    for (std::string lost = path;;) {
      const std::size_t slash = lost.rfind('/');
      const std::string above = slash == std::string::npos ? std::string() : lost.substr(0, slash);
      const auto root = std::ranges::find_if(roots_, [&](const auto& one) { return one.first == type; });
      Node* parent = above.empty() ? root->second.get() : Find(type, above);
      // Without a slash the position is npos, and npos + 1 wraps to 0, so the whole path is the
      // name to erase.
      std::erase_if(parent->children, [&](const auto& child) { return child.first == lost.substr(slash + 1); });
      if (!emptiedToo || above.empty() || !parent->children.empty()) break;
      lost = above;
    }
  }
  if (executeSave) Save();
}

void BadgeManager::RemoveBadge(BadgeType type, const std::string& path, bool executeSave) {
  Remove(type, path, true, executeSave);
}

void BadgeManager::ClearAllBadge(BadgeType type, const std::string& path, bool executeSave) {
  Remove(type, path, false, executeSave);
}

bool BadgeManager::HasBadge(BadgeType type, const std::string& path) const { return Find(type, path) != nullptr; }

int BadgeManager::GetLastNodesCount(BadgeType type, const std::string& path) const {
  int count = 0;
  if (const Node* node = Find(type, path)) ForEachLeaf(*node, {}, [&](const Node&, const std::string&) { ++count; });
  return count;
}

void BadgeManager::Load() {
  // What was never saved is lost here, the dots of SetDot included. The routes read below are
  // marked again, so that the next Save keeps them.
  for (auto& [type, root] : roots_) root->children.clear();
  for (const BadgeType type : SavedTypes())
    for (const std::string& route : Split(Preferences::GetText(PathKey(type)), separator)) AddBadge(type, route, true);
}

void BadgeManager::Save() {
  // Each type that still has a marked leaf is struck from this list; the stored routes of those
  // that remain are deleted at the end.
  std::vector<BadgeType> before = SavedTypes();
  std::string types;
  for (const auto& [type, root] : roots_) {
    std::string routes;
    if (!root->children.empty())
      ForEachLeaf(*root, {}, [&](const Node& leaf, const std::string& route) {
        if (leaf.saveBadge) routes += (routes.empty() ? "" : "|") + route;
      });
    if (routes.empty()) continue;
    Preferences::SetText(PathKey(type), routes);
    types += (types.empty() ? "" : "|") + NumberOf(type);
    std::erase(before, type);
  }
  if (!types.empty()) Preferences::SetText(savedKeys, types);
  for (const BadgeType gone : before) Preferences::Delete(PathKey(gone));
}

bool BadgeManager::SetDot(const std::string& path, bool isOn) {
  // A path that only leads to deeper leaves counts as on: with "a/b" present, turning "a" on
  // changes nothing, and turning it off removes "a/b" as well.
  if (HasBadge(BadgeType::RedDot, path) == isOn) return false;
  isOn ? AddBadge(BadgeType::RedDot, path) : RemoveBadge(BadgeType::RedDot, path);
  return true;
}
void BadgeManager::ShowDot(const std::string& path, bool isOn) {
  if (SetDot(path, isOn)) UpdateAllBadges();
}

void BadgeManager::UpdateAllBadges() {
  // Goes through a copy, because a badge that is made or destroyed during an update changes the
  // list itself.
  for (const Ref<Badge>& badge : std::vector(managedBadges_))
    if (badge) badge->UpdateBadge();
}

void BadgeManager::Clear() {
  // Only memory is emptied. A Save right after this would delete the stored routes, since no tree
  // is left to claim them.
  roots_.clear();
  managedBadges_.clear();
}
