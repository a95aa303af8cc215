// Where the player is.

#include "tools/town/Service.h"

namespace town {

static Reply TellCountry(Visit& visit) {
  const auto country = visit.told.find("country");
  const engine::Json::Members place = {{"country", country == visit.told.end() ? "NO" : country->second}};
  return {.body = engine::Json(place).Text()};
}

extern const Service country{.name = "country",
                             .settings = {"CountryServiceUrl"},
                             .words = {{"country=DE", "where the player is"}},
                             .rows = {{"GET", "/", TellCountry}}};

}  // namespace town
