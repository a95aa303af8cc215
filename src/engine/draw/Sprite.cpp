#include "engine/draw/Sprite.h"

#include <deque>
#include <fstream>
#include <sstream>
#include <stdexcept>
#include <unordered_map>

namespace engine {

namespace {

struct Index {
  std::deque<Sprite> sprites;  // they never move
  std::unordered_map<std::string_view, const Sprite*> byName;
  std::vector<Sprites::Page> pages;
};

Index& Known() {
  static Index& index = *new Index;
  return index;
}

}  // namespace

// One line for each page, then one for each drawing, tabs between their parts.
void Sprites::Open(const std::string& folder) {
  std::ifstream file(folder + "/index");
  if (!file) throw std::runtime_error(folder + "/index: the drawings' index cannot be read");
  Index& index = Known();
  index = {};
  std::string line, kind;
  while (std::getline(file, line)) {
    const std::size_t tab = line.find('\t');
    kind = line.substr(0, tab);
    std::istringstream parts(line.substr(tab + 1));
    if (kind == "page") {
      Page page;
      std::getline(parts, page.file, '\t');
      parts >> page.width >> page.height;
      page.file = folder + "/" + page.file;
      index.pages.push_back(page);
      continue;
    }
    Sprite& sprite = index.sprites.emplace_back();
    sprite.atlas = kind;
    std::getline(parts, sprite.name, '\t');
    Edges &slice = sprite.slice, &face = sprite.face;
    Box& place = sprite.place;
    parts >> sprite.size.x >> sprite.size.y >> slice.left >> slice.top >> slice.right >> slice.bottom >> face.left >>
        face.top >> face.right >> face.bottom >> sprite.page >> place.x >> place.y >> place.width >> place.height;
    if (!parts) throw std::runtime_error(folder + "/index: '" + sprite.name + "' is damaged");
  }
  for (const Sprite& sprite : index.sprites) index.byName.emplace(sprite.name, &sprite);
}

const Sprite* Sprites::Find(std::string_view name) {
  const auto found = Known().byName.find(name);
  return found == Known().byName.end() ? nullptr : found->second;
}

const Sprite* Sprites::Find(std::string_view atlas, std::string_view name) {
  const Sprite* sprite = Find(name);
  return sprite && sprite->atlas == atlas ? sprite : nullptr;
}

std::vector<const Sprite*> Sprites::All() {
  std::vector<const Sprite*> all;
  for (const Sprite& sprite : Known().sprites) all.push_back(&sprite);
  return all;
}

const std::vector<Sprites::Page>& Sprites::Pages() { return Known().pages; }

}  // namespace engine
