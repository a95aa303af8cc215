#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/ui/TemplateData.h"

namespace engine::templates {

// Puts templates together: pieces, parameters, changes. The result says everything and refers to no other template.
class Expansion {
 public:
  // Every JSON file below these folders is a template by its name.
  explicit Expansion(const std::vector<std::string>& folders);

  Data Expand(const std::string& name);
  bool Has(const std::string& name) const { return paths_.contains(name); }
  const std::string& PathOf(const std::string& name) const { return paths_.at(name); }
  std::vector<std::string> Names() const;
  // Another file of that name, or nothing.
  std::string TwinOf(const std::string& name) const;

 private:
  const Data& File(const std::string& name, const Place& place);
  Data Use(const std::string& name, Data use, const Place& place);
  Data EditIn(Data& body, Data changes, int scope, Data& removed);
  void ExpandChildren(Data& object);
  static Data WithShared(const Data& each, Data child);
  static void Merge(Data& under, Data over);
  static void MergeClass(Data& under, Data over);

  std::map<std::string, std::string> paths_, twins_;
  std::map<std::string, Data> files_;
  int scopes_ = 0;
};

}  // namespace engine::templates
