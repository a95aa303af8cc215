#pragma once

#include <concepts>
#include <cstdint>
#include <memory>
#include <optional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/data/Date.h"
#include "foundation/Host.h"

namespace Data {
struct UserRecord;
}

// What goes on beside the path of levels: a shop for some days, a race, the mission of a weekday. An event is one
// object that lives as long as the game, so that it hears of levels that are won before any lobby. All that is seen of
// it between levels follows from what it answers here; an event leaves out what it does not have.
class LiveEvent {
 public:
  using LivesLong = void;

  // By these names the game's files and those who count presses know it.
  struct Names {
    const char* event;   // "HiddenTreasure"
    const char* sign;    // its button in the lobby, and the drawing on that: "Btn_TreasureHuntBanner"
    const char* screen;  // that it opens; without it in the game, nobody sees the event
    // Where the first events keep that the player was shown their sign. Others need no such field.
    bool Data::UserRecord::* guideSeen = nullptr;
  };
  const Names names;

  explicit LiveEvent(Names names) : names(names) {}
  LiveEvent(const LiveEvent&) = delete;
  virtual ~LiveEvent() = default;

  // The classes that its templates name.
  static void RegisterClasses() {}

  // It does not stand as it did, for example because its server has answered. Whatever shows it draws itself anew.
  Event<> changed;

  // ---- how it stands ----

  // The lobby came into view, stands there still, or the event has ended. One that does not know how it goes on asks
  // its server; nobody waits for the answer.
  virtual void OnVisit() {}
  // UTC, by the server's clock.
  virtual std::optional<engine::Date> End() const { return {}; }
  // How its present season is called where presses are counted.
  virtual std::string Season() const { return {}; }
  // Those of its sign count too, not only those in its row.
  virtual bool CountsSign() const { return false; }

  enum class From { Sign, Row, Greeting };
  // Until all that it has brought is home.
  virtual Task<> Open(From from) = 0;

  // ---- its row on the events page ----

  struct Row {
    std::string title, description;
    bool isFull = false;      // there is something to take: golden, and above the others
    bool countsDown = false;  // to the event's end
    bool wasTaken = false;    // all that it had; for those who count presses
    const char* button = "Open";
  };
  virtual bool HasRow() const = 0;
  virtual Row GetRow() const = 0;
  // Before it has a row: after how many levels won there is such a thing, for whom the page tells what comes next.
  struct Opening {
    std::string title;
    int level = 0;
  };
  virtual Opening Opens() const { return {}; }

  // ---- its sign in the lobby, which also stands in the row ----

  struct Sign {
    std::optional<float> share = {};  // of what levels bring to it; fills the groove
    std::string text = {};            // in the groove. Without text and share, the time until the end
    std::string (*timeWords)(engine::TimeSpan left) = nullptr;  // others than those of a clock
    std::string found = {};                                     // the drawing of what levels bring
    std::string place = {};                                     // the player's, in a race
    std::string drawing = {};                                   // another than that of its name
    std::string front = {};  // a second one before it, where the template has room for that
    bool isFull = false;     // there is something to take: it glows, and sways now and then
    bool isLocked = false;
  };
  virtual bool HasSign() const { return HasRow(); }
  virtual Sign GetSign() const = 0;
  // The template of one that shows more than that.
  virtual const char* SignTemplate() const { return "EventSign"; }

  // What levels have brought that the lobby has still to show. The sign's share leaves it out until it has arrived.
  virtual int OnTheWay() const { return 0; }
  virtual void Arrive() {}

  // ---- what speaks of it ----

  // Opens by itself when the player comes to the lobby.
  virtual bool IsGreetingDue() const { return false; }
  // What a hand says that points at the sign, once in a player's life. Empty: it only points. Nothing: not now.
  virtual std::optional<std::string> Guide() const { return {}; }
  bool IsGuideSeen() const;
  void KeepGuideSeen() const;

  // ---- all of them, in the order in which they stand on the page ----

  using List = std::vector<std::unique_ptr<LiveEvent>>;
  static List& All();
  // By the name of its sign; nothing when there is none.
  static LiveEvent* OfSign(const std::string& sign);
  // LiveEvent::Get<StarRush>()
  template <std::derived_from<LiveEvent> T>
  static T& Get() {
    for (const auto& event : All())
      if (T* found = dynamic_cast<T*>(event.get())) return *found;
    throw std::out_of_range("no event of this kind has begun");
  }

 protected:
  // Lets `AskServer` run once the next event may have begun, for whoever is far enough; one question at a time.
  // Milliseconds since 1970, as the server last told; 0 as long as nothing is known. Also while goods are owed to him,
  // which each answer settles.
  Task<> AskForNext(std::int64_t end, std::int64_t nextStart, bool owesGoods);
  virtual Task<> AskServer() { co_return; }

 private:
  bool isAsking_ = false;
};
