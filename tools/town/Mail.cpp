// The post office's name among the services, for `--trouble mail=refusal`: then it knows nobody.

#include "tools/town/Service.h"

namespace town {

extern const Service mail{.name = "mail"};

}  // namespace town
