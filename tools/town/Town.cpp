/*
 * Plays a set of web services and a mail host on one machine, each found by the first label of its
 * host name. A request goes from Answer to Ask, which runs the first fitting row of the service in
 * a transaction; the trouble set for that service then alters the reply, and one line records it.
 * The server and the post office call back into the town, so one mutex guards the clock, troubles,
 * told words, memories and lines. Public methods and callbacks take it; Time, TroubleOf, Enter,
 * Ask and Write expect it to be held.
 */
#include "tools/town/Town.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <chrono>
#include <filesystem>
#include <stdexcept>

#include "editor/MailSettings.h"
#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "engine/data/Resources.h"
#include "tools/town/Service.h"

namespace town {

using engine::Date;

// A const at namespace scope stays private to its source unless it is declared extern, so the
// definitions carry that word too.
extern const Service accounts, caps, center, chat, clock, cloud, common, country, events, functions, gifts, hunt,
    league, logs, mail, plays, promotion, purchases, ranks, records, sheets, shop, social, teamevents, teams, updates,
    values;
// A service declared above but left out here gets no tables, beats or settings, and requests to
// its host end in 404. The order is also that of the tables, the beats and the help.
static constexpr std::array services = {&accounts, &caps,   &center,     &chat,      &clock,   &cloud,   &common,
                                        &country,  &events, &functions,  &gifts,     &hunt,    &league,  &logs,
                                        &mail,     &plays,  &promotion,  &purchases, &ranks,   &records, &sheets,
                                        &shop,     &social, &teamevents, &teams,     &updates, &values};

static const Service& Find(std::string_view name) {
  const auto found = std::ranges::find(services, name, &Service::name);
  if (found == services.end()) throw std::invalid_argument(fmt::format("there is no service '{}'", name));
  return **found;
}

static Date MachineNow() {
  using namespace std::chrono;
  return Date::FromUnixMilliseconds(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count());
}

static constexpr const char *moduleFile = "dozavozar.configuration", *libraryFile = "tsbs.configuration";
static engine::Json Settings(const std::string& name) {
  return engine::Json::Parse(engine::Resources::Load<engine::TextAsset>(name)->text);
}

// The statements run each time a town opens, so they must bear repeating on a file that already
// has the tables.
static Database Furnished(Database database) {
  for (const Service* service : services)
    for (const std::string& table : service->tables) database.Run(table);
  return database;
}

// Members are built in the order of the header, not of this list: the server and the post office
// come last, so that their callbacks find the mutex, clock and furnished database ready, and they
// are the first to go.
Town::Town(const std::string& database)
    : settings_(Settings(moduleFile)),
      database_(Furnished(Database(database))),
      server_([this] { return Now(); }, [this](const Request& request) { return Answer(request); }, [this] { Beat(); }),
      postOffice_(
          [this](const std::string& account, const std::string& password) { return KnowsSender(account, password); },
          [this](const Letter& letter) { Take(letter); }) {}

std::string Town::Root(std::string_view service) const {
  return fmt::format("http://{}.localhost:{}", Find(service).name, server_.Port());
}

// ---- settings ----

// Who may hand in mails here.
static constexpr const char *designer = "designer@mail.localhost", *password = "blue tulips";

// An address of a server library stands in its section, in each environment.
static void Lead(engine::Json& modules, engine::Json& libraries, const std::string& setting, const std::string& root) {
  // "remoteconfig.url" becomes `url` in the section `remoteconfig` of every environment under
  // `configs`; "StoreUpdateUrl" has no dot and is set at the top of the modules.
  const auto dot = setting.find('.');
  if (dot == setting.npos) return void(modules[setting] = root);
  for (auto& [environment, sections] : libraries["configs"].AsObject())
    sections[setting.substr(0, dot)][setting.substr(dot + 1)] = root;
}

void Town::WriteSettings(const std::string& folder) const {
  // Changes copies only, so visits, which are given settings_, go on seeing the addresses from the
  // assets.
  engine::Json modules = settings_, libraries = Settings(libraryFile);
  for (const Service* service : services)
    for (const std::string& setting : service->settings) Lead(modules, libraries, setting, Root(service->name));
  const std::string path = std::filesystem::absolute(folder).string() + "/";
  engine::Files::Write(path + moduleFile + ".json", modules.Text({.indented = true}));
  engine::Files::Write(path + libraryFile + ".json", libraries.Text({.indented = true}));
  const MailSettings mail{designer, password, "studio@mail.localhost", "mail.localhost", postOffice_.Port()};
  engine::Files::Write(path + "mail.json", engine::ToJsonText(mail));
  engine::Files::Write(path + "mail.pem", postOffice_.Certificate());
}

// ---- what it is told ----

Date Town::Time() const { return steps_ ? *steps_ : MachineNow() + ahead_; }

// Code that already holds the mutex must call Time instead, since a std::mutex cannot be locked
// twice by one thread.
Date Town::Now() const {
  const std::scoped_lock lock(mutex_);
  return Time();
}
void Town::SetTime(Date now) {
  const std::scoped_lock lock(mutex_);
  // Set to 15:00 when the machine says 12:00, the clock is three hours ahead and reads 15:10 ten
  // minutes later. A clock that was stepped stays stepped and stands at 15:00 until the next step.
  ahead_ = now - MachineNow();
  if (steps_) steps_ = now;
}
void Town::Step(double seconds) {
  {
    // The lock ends with this block, before Settle, because the server's callbacks need the same
    // mutex.
    const std::scoped_lock lock(mutex_);
    steps_ = Time().AddSeconds(seconds);
  }
  server_.Settle();  // or a test's seconds pass before a busy machine lets it speak
}

void Town::MakeTrouble(const std::string& place, const Trouble& trouble) {
  const std::scoped_lock lock(mutex_);
  if (place == "all")
    troubles_.clear();
  else
    Find(place.substr(0, place.find('/')));
  // "none" is stored like any other trouble: after all=503, clock=none keeps the clock alone
  // working, as TroubleOf looks for the service before "all".
  troubles_[place] = trouble;
}

const Trouble& Town::TroubleOf(const std::string& service, const std::string& path) const {
  static const Trouble none;
  // The slash stays in the compared ending: "gifts/ReceiveMultipleItems" fits a path ending in
  // "/ReceiveMultipleItems", but not one ending in "/NotReceiveMultipleItems". An empty path fits
  // none of these, so beats and mails heed only troubles of a whole service.
  for (const auto& [place, trouble] : troubles_)
    if (place.starts_with(service + "/") && path.ends_with(place.substr(service.size()))) return trouble;
  for (const std::string& place : {service, std::string("all")})
    if (const auto found = troubles_.find(place); found != troubles_.end()) return found->second;
  return none;
}

void Town::Tell(const std::string& service, const std::string& name, const std::string& value) {
  const auto means = [&](const Word& word) { return word.IsAny() || word.Name() == name; };
  if (std::ranges::none_of(Find(service).words, means))
    throw std::invalid_argument(fmt::format("'{}' does not listen to '{}'", service, name));
  const std::scoped_lock lock(mutex_);
  told_[service][name] = value;
}

std::string Town::Words() {
  std::string lines;
  for (const Service* service : services)
    for (const Word& word : service->words)
      lines += fmt::format("  {:<40} {}\n", fmt::format("{}.{}", service->name, word.example), word.meaning);
  return lines;
}

std::vector<std::string> Town::Lines() const {
  const std::scoped_lock lock(mutex_);
  return lines_;
}

// ---- requests ----

Reply Town::Answer(const Request& request) {
  const std::scoped_lock lock(mutex_);
  // "clock.localhost:41234" gives "clock". A host without a dot is taken whole, port and all, and
  // so finds no service.
  const std::string name = request.host.substr(0, request.host.find('.'));
  std::string note;
  Reply reply{.status = 404};
  if (const auto service = std::ranges::find(services, name, &Service::name); service != services.end()) {
    const Trouble& trouble = TroubleOf(name, request.path);
    // When nothing is let through, the service does no work and the 404 is only a blank for Spoil,
    // which replaces it or marks it as never to be answered.
    if (trouble.LetsThrough()) reply = Ask(**service, request, note);
    reply = trouble.Spoil(std::move(reply), Time());
  }
  const bool isSilent = reply.way == Reply::Way::Never;
  Write(fmt::format("{} {} {} {}{}{}", name, request.method, request.path,
                    isSilent ? "no answer" : std::to_string(reply.status), note.empty() ? "" : " ", note));
  return reply;
}

// Calls print with the mutex held, so print must not call Now, Lines or anything else here that
// locks.
void Town::Write(const std::string& line) {
  lines_.push_back(line);
  if (print) print(line);
}

// The time is read once, so a whole visit sees one moment. The first visit of a service makes its
// empty entries in told_ and memories_.
Visit Town::Enter(const Service& service, const Request& request) {
  const std::string name(service.name);
  return {request, database_, told_[name], settings_, Time(), memories_[name]};
}

void Town::Beat() {
  const std::scoped_lock lock(mutex_);
  for (const Service* service : services) {
    if (!service->beat || !TroubleOf(std::string(service->name), "").LetsThrough()) continue;
    // Caught inside the loop, so that one failing beat does not cost the later services theirs.
    try {
      const Request none;
      Visit visit = Enter(*service, none);
      service->beat(visit);
      if (!visit.note.empty()) Write(fmt::format("{} {}", service->name, visit.note));
    } catch (const std::exception& error) {
      Write(fmt::format("{} {}", service->name, error.what()));
    }
  }
}

Reply Town::Ask(const Service& service, const Request& request, std::string& note) try {
  // HEAD is answered by the row for GET, while the request itself, and so the log, keeps HEAD.
  const std::string_view method = request.method == "HEAD" ? "GET" : std::string_view(request.method);
  for (const Row& row : service.rows) {
    // The first fitting row wins, so a "*" row must stand after the particular paths of its
    // method.
    if (row.method != method || (row.path != request.path && row.path != "*")) continue;
    Database::Transaction transaction(database_);
    Visit visit = Enter(service, request);
    Reply reply = row.answer(visit);
    // Reached only when the row has answered; one that throws leaves without Keep and becomes a
    // 400 with its message as body and note.
    transaction.Keep();
    note = visit.note;
    return reply;
  }
  note = "nobody knows this request";
  return {.status = 404};
} catch (const std::exception& error) {
  note = error.what();
  return {.status = 400, .body = error.what()};
}

// ---- mails ----

bool Town::KnowsSender(const std::string& account, const std::string& given) {
  const std::scoped_lock lock(mutex_);
  // A trouble on "mail" or "all" that lets nothing through refuses even the right sender.
  const bool isKnown = account == designer && given == password && TroubleOf("mail", "").LetsThrough();
  if (!isKnown) Write("mail from " + account + " refused");
  return isKnown;
}

void Town::Take(const Letter& letter) {
  const std::scoped_lock lock(mutex_);
  Write(fmt::format("mail from {}: {} with {} files", letter.account, letter.Subject(), letter.FileCount()));
}

}  // namespace town
