/*
 * Gives the player teammates who greet, answer, help, ask for lives and decide on requests.
 * Nothing is done at once: events in the chat and in the teams put plans with a due time into the
 * database, and RunPlans later takes those that are due and passes them to Do. An ask or a chatter
 * plans its own successor through LetMatesMeet, as long as somebody listens. Unless the town is
 * told a word for the mates they are asleep, and then no plan is carried out.
 */
#include "tools/town/Mates.h"

#include <algorithm>
#include <array>

#include "engine/data/Text.h"
#include "tools/town/Chat.h"
#include "tools/town/People.h"
#include "tools/town/Teams.h"

namespace town {

namespace {

// The size is written out, so with fewer texts the array would end in empty ones, and Pick could
// choose them.
constexpr std::array<std::string_view, 12> greetings = {"Hello and welcome!",
                                                        "Nice to have you here",
                                                        "Hi! Make yourself at home",
                                                        "Welcome to the bench",
                                                        "Oh, a new face. Hello!",
                                                        "Good evening :)",
                                                        "Welcome! We are a quiet bunch",
                                                        "Hey, good to see you",
                                                        "Hi there, tea or cocoa?",
                                                        "Welcome, there is always a seat",
                                                        "Hello from the other end of the bench",
                                                        "Hi! Lovely name"};
constexpr std::array<std::string_view, 30> remarks = {"Same here",
                                                      "Ha, true",
                                                      "I like that",
                                                      "It was raining here all day",
                                                      "My cat just walked over the screen",
                                                      "Good night from me soon",
                                                      "The cages took me a while today",
                                                      "Fireworks are the best part",
                                                      "I always save my pop item and forget it",
                                                      "One more level and then bed",
                                                      "That made me smile",
                                                      "Take your time",
                                                      "Which level are you at?",
                                                      "The hedgehog got me again",
                                                      "Nice one",
                                                      "I play on the train home",
                                                      "Somebody left a light on in the garden",
                                                      "Oh, I know that one",
                                                      "Corners first, that helps me",
                                                      "I had soup and three stars today",
                                                      "You are not alone with that",
                                                      "My daughter finished it for me",
                                                      "Slowly does it",
                                                      "What a day. This is better",
                                                      "No hurry here",
                                                      "The new flowers look good",
                                                      "I just sit here and watch the fireflies",
                                                      "Yes!",
                                                      "Sleep well, everybody",
                                                      "Well done"};

// The same number finds the same one in every town.
template <class List>
const auto& Pick(const List& list, std::int64_t number) {
  // For number 1 and twelve greetings this is 7919 % 12 = 11, the last of them. The list must not
  // be empty, as the size is the divisor, and the number must not be negative. The result refers
  // into the list, which has to outlive it.
  return list[static_cast<std::size_t>(number * 7919 % 1'000'003) % list.size()];
}

// The number is the row's key and also the source of all choices made for the plan. The person is
// the one it is about: who joined, spoke or asked. It is empty for ask, chatter and apply.
struct Plan {
  std::int64_t number;
  std::string team, person, kind;
};

}  // namespace

static std::string Stamp(engine::Date date) { return std::to_string(date.UnixMilliseconds()); }

// The time is passed as text; the cast makes it a number, so that RunPlans compares by value and
// not letter by letter.
static void Intend(Visit& visit, double seconds, const std::string& team, const std::string& person,
                   const std::string& kind) {
  visit.database.Run("insert into plans (due, team, person, kind) values (cast(? as integer), ?, ?, ?)",
                     {Stamp(visit.now.AddSeconds(seconds)), team, person, kind});
}
// Guards against piling up: several callers plan a kind only if the team has none of it waiting.
static bool IsIntended(Visit& visit, const std::string& team, const std::string& kind) {
  return !visit.database.Run("select number from plans where team = ? and kind = ?", {team, kind}).empty();
}

// Besides "asleep" the word may be a number, the seconds between two lines of chatter. Any other
// word wakes the mates without chatter.
static std::string WordOf(const Visit& visit) { return visit.Told("mates", "asleep"); }

// The team's members without real players. It may be empty, which callers have to check before
// they use Pick.
static std::vector<std::string> MatesIn(Visit& visit, const std::string& team) {
  std::vector<std::string> mates = MembersOf(visit, team);
  std::erase_if(mates, [&](const std::string& id) { return FindMate(visit, id).isPlayer; });
  return mates;
}

// Only normal lines count, not requests or notices. Empty if nobody has said anything yet.
static std::string LastToSpeak(Visit& visit, const std::string& team) {
  const auto found = visit.database.Run(
      "select person from chats where team = ? and type = ? order by number desc limit 1", {team, ChatCodes::Normal});
  return found.empty() ? "" : found[0][0];
}

// ---- what makes them do something ----

void LetMatesHear(Visit& visit, const ChatLogData& line) {
  // Lines of the mates themselves set nothing in motion, or they would go on answering each other.
  if (!FindMate(visit, line.userId).isPlayer) return;
  const bool isNew = line.subType == ChatCodes::Join || line.subType == ChatCodes::AcceptJoin;
  if (line.type == ChatCodes::System && isNew) Intend(visit, 3, line.teamId, line.userId, "greet");
  // With an answer already waiting no second one is planned, so three quick lines of the player
  // get one reply.
  if (line.type == ChatCodes::Normal && !IsIntended(visit, line.teamId, "answer"))
    Intend(visit, 4, line.teamId, line.userId, "answer");
  // Three plans, as each one ends with the first mate who can help. A request can thus receive up
  // to three lives from here, spread over 45 seconds.
  if (line.type == ChatCodes::HeartRequest)
    for (const int seconds : {8, 22, 45}) Intend(visit, seconds, line.teamId, line.userId, "help");
}

// May be called again and again: the old talk is made up only while there are no normal lines, and
// ask and chatter are planned only if none is waiting.
void LetMatesMeet(Visit& visit, const std::string& team) {
  if (WordOf(visit) == "asleep") return;
  if (LastToSpeak(visit, team).empty()) Talk(visit, team, 6);
  if (!IsIntended(visit, team, "ask")) Intend(visit, 180, team, "", "ask");
  // A word that is not a number yields no seconds and therefore no chatter.
  if (const auto seconds = engine::ParseInt(WordOf(visit)); seconds && !IsIntended(visit, team, "chatter"))
    Intend(visit, *seconds, team, "", "chatter");
}

// In a team with a real player the decision is left to him; elsewhere a mate decides after ten
// seconds.
void AnswerRequest(Visit& visit, const std::string& team, const std::string& person) {
  const std::vector<std::string> members = MembersOf(visit, team);
  const bool isOwn = std::ranges::any_of(members, [&](const std::string& id) { return FindMate(visit, id).isPlayer; });
  if (!isOwn) Intend(visit, 10, team, person, "decide");
}

// At most one applicant per team is on the way, due in a minute.
void WantToJoin(Visit& visit, const std::string& team) {
  if (!IsIntended(visit, team, "apply")) Intend(visit, 60, team, "", "apply");
}

// ---- what they do ----

static void SaySomething(Visit& visit, const std::string& team, const std::string& mate, std::string_view words,
                         const char* type = ChatCodes::Normal) {
  Say(visit, {.teamId = team,
              .type = type,
              .userId = mate,
              .userName = FindMate(visit, mate).name,
              .context = std::string(words)});
}

static void Decide(Visit& visit, const Plan& plan, const std::string& mate) {
  const bool isWelcome = Welcomes(plan.team);
  if (!isWelcome) Refuse(visit, plan.team, plan.person);
  // Accept returns the reason of a failure, so empty means that it worked. It is not tried if the
  // team does not welcome people.
  const bool isAccepted = isWelcome && Accept(visit, plan.team, plan.person).empty();
  // The request leaves the chat whatever the decision was; the lines about the new member follow
  // only after success.
  DeleteLinesOf(visit, plan.team, plan.person, ChatCodes::JoinRequest);
  if (!isAccepted) return;
  const std::string name = FindMate(visit, plan.person).name;
  SayOf(visit, plan.team, plan.person, ChatCodes::AcceptJoin,
        name + " was accepted to the team by " + FindMate(visit, mate).name + "!");
  SayOf(visit, plan.team, mate, ChatCodes::Join, name + " joined the team!");
}

// Starts at a place that depends on the plan's number and goes round the people until it meets one
// without a team. That one tries to join, and the search ends even if he fails. If all have teams,
// nothing happens.
static void Apply(Visit& visit, const Plan& plan) {
  for (std::size_t i = 0; i < People().size(); ++i) {
    const std::string& person = People()[(static_cast<std::size_t>(plan.number) * 101 + i) % People().size()].id;
    if (!TeamOf(visit, person).empty()) continue;
    if (Join(visit, plan.team, person).empty())
      SaySomething(visit, plan.team, person, FindMate(visit, person).name + " wants to join the team!",
                   ChatCodes::JoinRequest);
    return;
  }
}

static void Do(Visit& visit, const Plan& plan) {
  // Comes before the look at the mates, because the applicant is from outside and a team without
  // mates can have one too.
  if (plan.kind == "apply") return Apply(visit, plan);
  const std::vector<std::string> mates = MatesIn(visit, plan.team);
  if (mates.empty()) return;
  const std::string& mate = Pick(mates, plan.number);
  if (plan.kind == "greet") SaySomething(visit, plan.team, mate, Pick(greetings, plan.number));
  if (plan.kind == "decide") Decide(visit, plan, mates.front());
  // Every third number stays silent: plan 6 says nothing, plan 7 may. If a mate has spoken since
  // the player, the answer is dropped as well.
  if (plan.kind == "answer" && plan.number % 3 != 0 && FindMate(visit, LastToSpeak(visit, plan.team)).isPlayer)
    SaySomething(visit, plan.team, mate, Pick(remarks, plan.number));
  // Begins with a different mate depending on the number and goes round until one succeeds, so
  // that it is not always the first who helps.
  if (plan.kind == "help")
    for (std::size_t i = 0; i < mates.size(); ++i)
      if (Help(visit, plan.team, plan.person, mates[(static_cast<std::size_t>(plan.number) + i) % mates.size()]))
        return;
  // Nobody chats on with an empty bench.
  if ((plan.kind != "ask" && plan.kind != "chatter") || !IsListening(visit, plan.team)) return;
  if (plan.kind == "ask")
    SaySomething(visit, plan.team, mate, FindMate(visit, mate).name + " asking for lives!", ChatCodes::HeartRequest);
  else
    SaySomething(visit, plan.team, mate, Pick(remarks, plan.number));
  // Plans the next round. This works because RunPlans has already deleted the present row;
  // otherwise IsIntended would still find it. If nobody was listening, this line is not reached
  // and the chain ends until LetMatesMeet is called again.
  LetMatesMeet(visit, plan.team);
}

// While the mates are asleep, plans stay in the table and fall due together once they are woken.
void RunPlans(Visit& visit) {
  if (WordOf(visit) == "asleep") return;
  const std::string due = "select number, team, person, kind from plans where due <= cast(? as integer) order by due";
  // A first look without a transaction, since usually there may be nothing to do. The query is
  // repeated inside, as the rows seen here could be gone by then.
  if (visit.database.Run(due, {Stamp(visit.now)}).empty()) return;
  // Another town on the same database may be as quick.
  Database::Transaction transaction(visit.database);
  for (const Database::Row& row : visit.database.Run(due, {Stamp(visit.now)})) {
    // Deleted before it is carried out, so that Do can plan the same kind anew for this team.
    visit.database.Run("delete from plans where number = ?", {row[0]});
    Do(visit, {std::atoll(row[0].c_str()), row[1], row[2], row[3]});
  }
  // Reached only if no plan has thrown; the deletions and what the mates did belong together.
  transaction.Keep();
}

// Makes up a talk that seems to have taken place already. With six lines they are dated 42, 35 and
// so on down to 7 minutes ago, oldest first, so the order of saving fits the times.
void Talk(Visit& visit, const std::string& team, int lines) {
  const std::vector<std::string> mates = MatesIn(visit, team);
  const engine::Date now = visit.now;
  for (int i = 0; i < lines && !mates.empty(); ++i) {
    // The visit's clock is turned back for each line, counted from the saved time and not from the
    // last step.
    visit.now = now.AddMinutes(7 * (i - lines));
    SaySomething(visit, team, Pick(mates, i), Pick(remarks, i + 5));
  }
  // Without this, whatever follows in the same visit would be dated in the past.
  visit.now = now;
}

}  // namespace town
