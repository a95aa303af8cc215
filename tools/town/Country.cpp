// Where the player is.

#include "tools/town/Service.h"

namespace town {

// Answers with a JSON object of one member: country is DE if the town was told country=DE, and NO
// if it was told nothing.
static Reply TellCountry(Visit& visit) {
  const engine::Json::Members place = {{"country", visit.Told("country", "NO")}};
  return {.body = engine::Json(place).Text()};
}

extern const Service country{.name = "country",
                             .settings = {"CountryServiceUrl"},
                             .words = {{"country=DE", "where the player is"}},
                             .rows = {{"GET", "/", TellCountry}}};

}  // namespace town
