/*
 * Makes up the townspeople from a fixed seed and computes how far each has come at a given time.
 * Nothing about their progress is stored: LevelsWon turns the clock into days of play, adds the
 * person's head start and wraps at his goal, and Stars follows from LevelsWon. The order of the
 * random draws is part of the data, so one draw more or less changes everybody who is made after
 * it.
 */
#include "tools/town/People.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/core/Random.h"

namespace town {

static constexpr int count = 3000;

static constexpr std::array countries = {"US", "DE", "KR", "JP", "FR", "GB", "BR", "IN", "ES", "IT", "TR", "PL"};
static constexpr std::array names = {
    "Ada",     "Amir",  "Anouk",  "Aoi",    "Bela",  "Bruno", "Carla",  "Cem",    "Chloe", "Dario", "Dora",  "Ebba",
    "Elif",    "Emil",  "Enzo",   "Esther", "Farid", "Fiona", "Flora",  "Gael",   "Greta", "Hana",  "Hugo",  "Ida",
    "Ines",    "Ivan",  "Jana",   "Jonas",  "Juno",  "Kaito", "Kasia",  "Kiran",  "Lana",  "Leo",   "Lila",  "Luca",
    "Mara",    "Mateo", "Mei",    "Milo",   "Mina",  "Nadia", "Nils",   "Noor",   "Olga",  "Oscar", "Paula", "Pedro",
    "Pia",     "Quinn", "Rafael", "Rosa",   "Ruben", "Sana",  "Selma",  "Seojun", "Tariq", "Tessa", "Theo",  "Tilda",
    "Umberto", "Vera",  "Viktor", "Wanda",  "Yara",  "Yuna",  "Zeynep", "Zoe",    "Minh",  "Jiwoo", "Sofia", "Oskar"};
static constexpr std::array flowers = {"Aster", "Basil", "Clover", "Dahlia", "Fern",    "Iris",  "Ivy",
                                       "Lilac", "Maple", "Poppy",  "Sage",   "Thistle", "Tulip", "Willow"};

// Some give their name, some a number with it, and some what grows in their garden.
static std::string MakeName(engine::Random& random) {
  const std::string name = names[static_cast<std::size_t>(random.Range(0, static_cast<int>(names.size())))];
  const std::string flower = flowers[static_cast<std::size_t>(random.Range(0, static_cast<int>(flowers.size())))];
  // Cases 4 and 5 fall to the default, so about a third keep the plain name.
  switch (random.Range(0, 6)) {
    case 0: return fmt::format("{}{}", name, random.Range(2, 100));
    case 1: return flower + " " + name;
    case 2: return fmt::format("{}'s {}", name, flower);
    case 3: return fmt::format("{} {}.", name, static_cast<char>('A' + random.Range(0, 26)));
    default: return name;
  }
}

static std::vector<Person> MakePeople() {
  engine::Random random(1);
  std::vector<Person> people;
  for (int number = 0; number < count; ++number) {
    // Squared, so that slow people are more common than fast ones: a haste of 0.5 gives 0.475
    // levels a day, while 1 would give 1.6.
    const double haste = random.Value();
    Person person{.number = number,
                  .id = fmt::format("p{:04}", number),
                  .name = MakeName(random),
                  .country = countries[static_cast<std::size_t>(random.Range(0, static_cast<int>(countries.size())))],
                  .pace = 0.1 + 1.5 * haste * haste,
                  .goal = random.Range(40, 200),
                  .skill = 1.8 + 1.2 * random.Value()};
    // Spreads people evenly over their way to the goal on the first day: with goal 100, pace 0.5
    // and a draw of 0.5 he starts 100 days early, thus at level 50.
    person.starts = random.Value() * person.goal / person.pace;
    if (random.Range(0, 8) == 0)
      person.gold = random.Range(0, 3), person.silver = random.Range(0, 4), person.bronze = random.Range(1, 5);
    people.push_back(std::move(person));
  }
  return people;
}

const std::vector<Person>& People() {
  static const std::vector<Person> people = MakePeople();
  return people;
}

// Four fifths of a day's play lie between 17 and 23 o'clock.
double DaysOfPlay(engine::Date now) {
  const double days = (now - engine::Date(2026, 1, 1)).TotalDays(), whole = std::floor(days),
               hour = (days - whole) * 24;
  // At 20 o'clock this adds 0.2 * 20 / 24 + 0.8 * 0.5, about 0.57 of a day. At midnight both parts
  // reach their full 0.2 and 0.8, so the count runs on into the next day without a jump.
  return whole + 0.2 * hour / 24 + 0.8 * std::clamp((hour - 17) / 6, 0.0, 1.0);
}

int Person::LevelsWon(engine::Date now) const {
  // The lower bound of 0 keeps a time long before the first day from giving negative levels; fmod
  // starts him again at 0 when he reaches his goal.
  const double won = std::fmod(std::max(DaysOfPlay(now) + starts, 0.0) * pace, goal);
  return static_cast<int>(won);
}

int Person::Stars(engine::Date now) const { return static_cast<int>(LevelsWon(now) * skill); }

}  // namespace town
