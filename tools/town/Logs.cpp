// Where support reads what a player's game has written down: names and sizes of the files are printed.

#include "engine/data/Codecs.h"
#include "tools/town/Service.h"

namespace town {

// Takes what lies between the first occurrence of before and the next after: from filename="a.zip"
// it gets a.zip. Without before it throws; without after it returns all the rest.
static std::string Between(std::string_view text, std::string_view before, std::string_view after) {
  const std::size_t from = text.find(before);
  if (from == text.npos) throw std::invalid_argument("a form without " + std::string(before));
  text.remove_prefix(from + before.size());
  return std::string(text.substr(0, text.find(after)));
}

// The form is cut up by its text marks: the packed bytes begin after the blank line and end where
// the next boundary starts. What does not unpack is answered with 400 and not saved; the size
// noted is the unpacked one.
static Reply TakeFile(Visit& visit) {
  const std::string& form = visit.request.body;
  const std::string name = Between(form, "filename=\"", "\""),
                    packed = Between(form, "application/zip\r\n\r\n", "\r\n--");
  const auto text = engine::Gunzip(packed);
  if (!text) return {.status = 400};
  visit.note = name + " with " + std::to_string(text->size()) + " bytes";
  visit.database.Run("insert into logs values (?, ?)", {name, *text});
  return {};
}

// Both settings and both paths lead to the same handler and table.
extern const Service logs{.name = "logs",
                          .settings = {"LogGatewayUrl", "LogGatewayTestUrl"},
                          .rows = {{"POST", "/log/lumiburstquest/v1/files/upload", TakeFile},
                                   {"POST", "/log/lumiburstquest/test/files/upload", TakeFile}},
                          .tables = {"create table if not exists logs (name, text)"}};

}  // namespace town
