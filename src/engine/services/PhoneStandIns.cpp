/*
 * Plays a phone's notices, achievements and help desk on a desktop by showing cards. Planned
 * notices and the player's permission are not held in memory: the methods read the whole book from
 * its file and write it back after a change. Achievement calls put a notice on the cards and then
 * leave the work to GameStandIn.
 */
#include "engine/services/PhoneStandIns.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>

#include "engine/core/Guard.h"
#include "engine/core/World.h"
#include "engine/data/Date.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/device/Cards.h"

namespace engine {

// ---- notices ----

static constexpr const char* bookFile = "phone-notices.json";

namespace {
struct Book {
  Reminders::Permission allowed = Reminders::Permission::NotAsked;
  std::vector<Reminder> planned;
};
BOOST_DESCRIBE_STRUCT(Book, (), (allowed, planned))
}  // namespace

// When there is no text, the book is empty: nothing planned, permission NotAsked. Anything thrown
// on the way is logged and ends the same way.
static Book Read() try {
  const auto text = Files::Read(bookFile);
  return text ? FromJsonText<Book>(*text) : Book();
} catch (...) {
  LogCaught(std::source_location::current());
  return {};
}
static void Write(const Book& book) { Files::Write(bookFile, ToJsonText(book)); }

static std::string LineOf(const Reminder& reminder) {
  return fmt::format("{}  {}: {}", Date(reminder.at).Text("MM/dd HH:mm"), reminder.title, reminder.message);
}

void PhoneReminders::TellWhatHasRung() {
  Book book = Read();
  std::ranges::sort(book.planned, {}, &Reminder::at);
  // The time is taken once, so the lines shown and the notices erased are the same set.
  const auto isDue = [now = Date::Now().ticks](const Reminder& reminder) { return reminder.at <= now; };
  Card card{.headline = "While you were away", .buttons = {"OK"}};
  for (const Reminder& reminder : book.planned)
    if (isDue(reminder)) card.lines.push_back(LineOf(reminder));
  if (card.lines.empty()) return;
  std::erase_if(book.planned, isDue);
  // The book is written before the card shows, so that a notice is not told again at the next
  // start. Without permission the due ones are dropped unseen.
  Write(book);
  if (book.allowed == Permission::Allowed) Cards::Current().Show(std::move(card), [](CardEnd) {});
}

void PhoneReminders::PrintPlanned() const {
  Book book = Read();
  std::ranges::sort(book.planned, {}, &Reminder::at);
  for (const Reminder& reminder : book.planned) fmt::print("planned: {}\n", LineOf(reminder));
  std::fflush(stdout);
}

bool PhoneReminders::Register(const Reminder& reminder) {
  Book book = Read();
  // An id stands in the book once; planning it again replaces the older notice.
  std::erase_if(book.planned, [&](const Reminder& other) { return other.id == reminder.id; });
  book.planned.push_back(reminder);
  Write(book);
  return true;
}

bool PhoneReminders::Cancel(int id) {
  Book book = Read();
  const bool isThere = std::erase_if(book.planned, [id](const Reminder& other) { return other.id == id; }) > 0;
  if (isThere) Write(book);
  return isThere;
}

Reminders::Permission PhoneReminders::Allowed() const { return Read().allowed; }

static void Choose(std::string headline, std::function<void(bool)> onAnswer) {
  Card card{.headline = std::move(headline), .buttons = {"Allow", "Don't allow"}};
  Cards::Current().Show(std::move(card), [onAnswer](CardEnd end) {
    // The book is read again when the card closes, since notices may have been planned or
    // cancelled while it was open; writing an older copy would undo that.
    Book book = Read();
    // The cross leaves the earlier choice as it was: closed on Allowed it answers true, on
    // NotAsked or Refused false.
    if (end.button != CardEnd::cross)
      book.allowed = end.button == 0 ? Reminders::Permission::Allowed : Reminders::Permission::Refused;
    Write(book);
    onAnswer(book.allowed == Reminders::Permission::Allowed);
  });
}

void PhoneReminders::Ask(std::function<void(bool)> onAnswer) {
  Choose("May this game send you notices?", std::move(onAnswer));
}
void PhoneReminders::OpenSettings() {
  Choose("The phone's settings: notices of this game", [](bool) {});
}

// ---- achievements ----

void PhoneGames::SignIn(std::function<void(bool)> onAnswer) {
  // Set at once, while the answer follows from the base class in a posted call.
  Cards::Current().notice = "Welcome to the phone's place for games!";
  GameStandIn::SignIn(std::move(onAnswer));
}

void PhoneGames::ReportProgress(const std::string& achievement, double percent, std::function<void(bool)> onAnswer) {
  Cards::Current().notice = fmt::format("Achievement: {} ({} %)", achievement, percent);
  GameStandIn::ReportProgress(achievement, percent, std::move(onAnswer));
}

// ---- the help desk ----

void PhoneHelpDesk::ShowQuestions(const TextPairs& aboutPlayer) {
  Card card{.headline = "Here opens the help desk. It is told:", .buttons = {"Back to the game"}};
  for (const auto& [key, value] : aboutPlayer) card.lines.push_back(key + ": " + value);
  Cards::Current().Show(std::move(card), [](CardEnd) {});
}

}  // namespace engine
