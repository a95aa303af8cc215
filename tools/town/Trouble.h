#pragma once

#include <string>
#include <string_view>

#include "engine/data/Date.h"
#include "tools/town/Server.h"

namespace town {

// How a service fails, or one kind of its requests, in the words of the command line:
//   503, 503:40       out of service, and back in 40 seconds by its own word
//   silence           no answer ever
//   half              it does what it is asked for, but the answer breaks off in its middle
//   late:2            each answer comes two seconds later
//   cut:5             each connection breaks after five seconds
//   refusal:deleted   another `result` than "success"; without a word "failure"
//   none              it works
class Trouble {
 public:
  // Throws std::invalid_argument for what is none of them.
  explicit Trouble(std::string_view words = "none");

  // Whether the service still does what it is asked for.
  bool LetsThrough() const { return kind_ != "503" && kind_ != "silence" && kind_ != "refusal"; }
  // What becomes of its answer.
  Reply Spoil(Reply reply, engine::Date now) const;

 private:
  std::string kind_, detail_;
};

}  // namespace town
