/*
 * Looks up the words a service was told, and checks the members of a question against those of its
 * record.
 */
#include "tools/town/Service.h"

#include <algorithm>

#include "engine/data/Text.h"

namespace town {

std::string Visit::Told(const std::string& name, const std::string& otherwise) const {
  const auto found = told.find(name);
  return found == told.end() ? otherwise : found->second;
}
// Nothing told reads as an empty text here.
std::optional<int> Visit::ToldNumber(const std::string& name) const { return engine::ParseInt(Told(name)); }

void RefuseUnknownMembers(const engine::Json& question, const engine::Json& known) {
  if (question.IsObject() && known.IsObject())
    for (const auto& [name, value] : question.AsObject()) {
      const engine::Json* member = known.Find(name);
      // The first unknown member ends the check, named with its line.
      if (!member) throw engine::JsonMappingError(value.Line(), name, "nobody knows this member");
      RefuseUnknownMembers(value, *member);
    }
  // Lists are compared only as far as both reach.
  if (question.IsList() && known.IsList())
    for (std::size_t i = 0; i < std::min(question.AsList().size(), known.AsList().size()); ++i)
      RefuseUnknownMembers(question.At(i), known.At(i));
}

}  // namespace town
