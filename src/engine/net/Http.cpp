/*
 * Sends HTTP requests through one libcurl multi handle for each world and hands the replies to
 * their callbacks on the world's frames. Send checks a request, sets up its handle and gives it to
 * Transfers; from then on libcurl's callbacks fill the shared state, and Poll finishes what has
 * ended. The state belongs to the HttpCall objects: when the last of them goes, the transfer is
 * taken out without a reply. The rest reads addresses and tells which kind of network there is,
 * where a value set by hand goes before what the interfaces show.
 */
#include "engine/net/Http.h"

#include <curl/curl.h>
#include <ifaddrs.h>
#include <net/if.h>

#include <algorithm>
#include <chrono>
#include <cmath>
#include <cstring>
#include <mutex>

#include "engine/core/World.h"
#include "engine/data/Text.h"

namespace engine {

namespace {

constexpr long mostRedirects = 10;

// Empty means that the interfaces decide. Transfers look at this value alone: a network that is
// really missing shows there as an error of libcurl.
std::optional<Reachability> told;

}  // namespace

std::string HeaderOf(const HttpHeaders& headers, std::string_view name) {
  for (const auto& [known, value] : headers)
    if (IsSameWord(known, name)) return value;
  return {};
}

struct HttpCall::State {
  HttpRequest request;
  std::function<void(const HttpReply&)> onReply;
  HttpReply reply;
  bool done = false;
  int begun = 0;
  CURL* easy = nullptr;
  curl_slist* headers = nullptr;
  curl_mime* mime = nullptr;
  curl_off_t expected = 0, received = 0;
  std::size_t taken = 0;                   // headers and body
  std::optional<std::size_t> takenBefore;  // it was last sent

  // False for what is too much.
  bool Take(std::size_t size) { return (taken += size) <= Http::largestReply; }

  ~State() {
    curl_slist_free_all(headers);
    if (mime) curl_mime_free(mime);
    if (easy) curl_easy_cleanup(easy);
  }
};

namespace {

using State = HttpCall::State;

// The transfers of one world.
class Transfers : public Component {
 public:
  static Transfers& Current() {
    World& world = World::Current();
    if (const Ref<SceneObject> object = world.Find("+Http")) return *object->Get<Transfers>();
    SceneObject& object = world.Make("+Http");
    world.Keep(object);
    return object.Add<Transfers>();
  }

  void Created() override {
    static std::once_flag once;
    std::call_once(once, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
    multi_ = curl_multi_init();
    // Each new connection costs milliseconds of a frame; those that stay open cost next to nothing.
    curl_multi_setopt(multi_, CURLMOPT_MAX_HOST_CONNECTIONS, long{Http::connectionsToHost});
    World::Current().arrives.Add(Ref<Transfers>(this), &Transfers::Poll);
  }
  void Destroyed() override {
    for (const Running& one : running_)
      if (one.easy) curl_multi_remove_handle(multi_, one.easy);
    curl_multi_cleanup(multi_);
  }

  void Start(const std::shared_ptr<State>& state) {
    state->begun = World::Current().clock.Frame();
    // The state is held weakly, or a dropped call would go on to its end. A request without a
    // handle just waits here for Poll to deliver its error.
    running_.push_back({state, state->easy});
    if (state->easy) curl_multi_add_handle(multi_, state->easy);
  }
  // Traffic takes real time, whatever the world's clock says.
  void GoOnFor(float seconds) {
    using namespace std::chrono;
    const auto end = steady_clock::now() + milliseconds(std::lround(seconds * 1000));
    int open = 0;
    // Only moves the traffic. Ended transfers stay queued in the multi handle until Poll reads
    // them, so no onReply runs in here.
    while (told != Reachability::None && curl_multi_perform(multi_, &open) == CURLM_OK && open > 0) {
      const auto left = duration_cast<milliseconds>(end - steady_clock::now()).count();
      if (left <= 0) return;
      curl_multi_poll(multi_, nullptr, 0, static_cast<int>(left), nullptr);
    }
  }
  // The call was dropped: nobody holds the state any more.
  void Drop(CURL* easy) {
    curl_multi_remove_handle(multi_, easy);
    // Searched by handle, as the weak pointer has already expired when the state's deleter calls
    // this.
    std::erase_if(running_, [easy](const Running& one) { return one.easy == easy; });
  }

 private:
  using RealTime = std::chrono::steady_clock;

  struct Running {
    std::weak_ptr<State> state;
    CURL* easy;  // none for a request that cannot be sent
    RealTime::time_point sent = RealTime::now();
    bool hasEnded = false;
  };

  // Without a network nothing leaves, and what is under way ends.
  void Poll() {
    if (running_.empty()) return;
    const bool isCut = told == Reachability::None;
    if (!isCut) World::Current().clock.IsLive() ? Move() : MoveInOneFrame();
    // Replies wait until the walk is over: a callback may send a new request, and Start would then
    // grow running_ under erase_if. These pointers also keep a state alive when its callback drops
    // the call.
    std::vector<std::shared_ptr<State>> ended;
    std::erase_if(running_, [&](const Running& one) {
      const auto state = one.state.lock();
      if (!one.hasEnded) {
        // A refused or cut request answers in a later frame than Send, when the caller already has
        // its HttpCall: sent in frame 5, it answers in frame 6 at the earliest.
        const bool isNew = state && state->begun == World::Current().clock.Frame();
        if (isNew || (one.easy && !isCut)) return false;
        if (one.easy) state->reply.error = "there is no network";
      }
      if (one.easy) curl_multi_remove_handle(multi_, one.easy);
      if (state) ended.push_back(state);
      return true;
    });
    for (const auto& state : ended) {
      // Comes before the callback, in which Reply would otherwise throw. It also tells the deleter
      // that there is nothing left to drop.
      state->done = true;
      if (!state->onReply) continue;
      // An exception stops here, or the remaining callbacks would be lost: their entries have
      // already left running_.
      try {
        state->onReply(state->reply);
      } catch (...) {
        LogCaught(std::source_location::current());
      }
    }
  }

  void Move() {
    int count = 0;
    curl_multi_perform(multi_, &count);
    while (const CURLMsg* message = curl_multi_info_read(multi_, &count)) {
      if (message->msg != CURLMSG_DONE) continue;
      const auto one = std::ranges::find(running_, message->easy_handle, &Running::easy);
      if (const auto state = one->state.lock()) Conclude(*state, message->data.result);
      // Only marked here: Poll takes the handle out, and by this mark it tells ended transfers
      // from those cut off.
      one->hasEnded = true;
    }
  }

  // A stepped frame takes no time, traffic does: the frame waits for each answer, and only a moment for late ones.
  void MoveInOneFrame() {
    static constexpr std::chrono::seconds patience{1};
    // Each transfer is waited for during one second from its sending. At 0.9 seconds it still
    // holds the frame; at 1.1 it only moves along with the others.
    const auto isExpected = [](const Running& one) {
      return one.easy && !one.hasEnded && RealTime::now() - one.sent < patience;
    };
    do {
      curl_multi_poll(multi_, nullptr, 0, 5, nullptr);
      Move();
    } while (std::ranges::any_of(running_, isExpected));
  }

  static void Conclude(State& state, CURLcode code) {
    long status = 0;
    curl_easy_getinfo(state.easy, CURLINFO_RESPONSE_CODE, &status);
    HttpReply& reply = state.reply;
    reply.status = static_cast<int>(status);
    // An answer such as 404 is a finished transfer for libcurl, so the status decides between
    // success and error. A failure other than a time-out counts as no connection, even too many
    // redirects or a reply that is too long.
    if (code == CURLE_OK)
      reply.outcome = status >= 400 ? HttpOutcome::HttpError : HttpOutcome::Success;
    else
      reply.outcome = code == CURLE_OPERATION_TIMEDOUT ? HttpOutcome::TimedOut : HttpOutcome::NoConnection;
    // When bytes are refused, libcurl reports only a general write error; the count tells the real
    // cause.
    if (code != CURLE_OK)
      reply.error = state.taken > Http::largestReply ? "the reply is too long" : curl_easy_strerror(code);
  }

  CURLM* multi_ = nullptr;
  std::vector<Running> running_;
};

// These two end the transfer with any other answer than the size.
std::size_t TakeBody(char* data, std::size_t size, std::size_t count, void* to) {
  State& state = *static_cast<State*>(to);
  if (!state.Take(size * count)) return 0;
  state.reply.body.append(data, size * count);
  return size * count;
}

std::size_t TakeHeader(char* data, std::size_t size, std::size_t count, void* to) {
  State& state = *static_cast<State*>(to);
  const std::string_view line(data, size * count);
  if (!state.Take(line.size())) return 0;
  if (line.starts_with("HTTP/")) state.reply.headers.clear();  // of the page that redirected here
  const std::size_t colon = line.find(':');
  // The status line and the empty line at the end have no colon: they are accepted but not kept.
  // "Age: 5" with its line end gives the value "5".
  if (colon == std::string_view::npos) return line.size();
  std::string_view value = line.substr(colon + 1);
  while (!value.empty() && std::isspace(static_cast<unsigned char>(value.front()))) value.remove_prefix(1);
  while (!value.empty() && std::isspace(static_cast<unsigned char>(value.back()))) value.remove_suffix(1);
  state.reply.headers.emplace_back(line.substr(0, colon), value);
  return line.size();
}

// When a connection from before breaks, the library would send the request again, though it may have been done: a
// server refuses what it has given already. Only a page that redirects lets a body go out once more.
int LeaveOnce(void* of, char*, char*, int, int) {
  State& state = *static_cast<State*>(of);
  // At first takenBefore is empty, so the request leaves and 0 is noted. Sent again after a broken
  // connection, taken is still 0, and it is stopped. After a redirect whose headers took 300
  // bytes, 300 differs from 0, and it may leave.
  if (state.takenBefore == state.taken) return CURL_PREREQFUNC_ABORT;
  state.takenBefore = state.taken;
  return CURL_PREREQFUNC_OK;
}

int TakeProgress(void* to, curl_off_t expected, curl_off_t received, curl_off_t, curl_off_t) {
  static_cast<State*>(to)->expected = expected;
  static_cast<State*>(to)->received = received;
  return 0;
}

std::string FormText(CURL* easy, const std::vector<HttpField>& form) {
  std::string text;
  const auto append = [&](const std::string& part) {
    // For a length of 0 libcurl measures the text itself, which works for an empty part because
    // data() ends in a zero. A field "a b" with the value "1&2" becomes a%20b=1%262.
    char* escaped = curl_easy_escape(easy, part.data(), static_cast<int>(part.size()));
    text += escaped;
    curl_free(escaped);
  };
  for (const HttpField& field : form) {
    if (!text.empty()) text += '&';
    append(field.name);
    text += '=';
    append(field.value);
  }
  return text;
}

void SetBody(State& state) {
  HttpRequest& request = state.request;
  const bool isMultipart = request.multipart || std::ranges::any_of(request.form, [](const HttpField& field) {
                             return !field.fileName.empty();
                           });
  if (isMultipart) {
    state.mime = curl_mime_init(state.easy);
    for (const HttpField& field : request.form) {
      curl_mimepart* part = curl_mime_addpart(state.mime);
      curl_mime_name(part, field.name.c_str());
      curl_mime_data(part, field.value.data(), field.value.size());
      if (!field.fileName.empty()) curl_mime_filename(part, field.fileName.c_str());
      if (!field.type.empty()) curl_mime_type(part, field.type.c_str());
    }
    curl_easy_setopt(state.easy, CURLOPT_MIMEPOST, state.mime);
    return;
  }
  if (!request.form.empty()) {
    request.body = FormText(state.easy, request.form);
    // SetHeaders reads this list, so it must run after SetBody.
    request.headers.emplace_back("Content-Type", "application/x-www-form-urlencoded");
  }
  if (request.body.empty() && request.method != "POST") return;
  curl_easy_setopt(state.easy, CURLOPT_POST, 1L);
  curl_easy_setopt(state.easy, CURLOPT_POSTFIELDSIZE_LARGE, static_cast<curl_off_t>(request.body.size()));
  // libcurl keeps this pointer without a copy: the body must stay unchanged in the state until the
  // transfer ends.
  curl_easy_setopt(state.easy, CURLOPT_POSTFIELDS, request.body.c_str());
}

void SetHeaders(State& state) {
  const auto& given = state.request.headers;
  for (const auto& [name, value] : given) {
    // An empty value needs the semicolon form, or the header is left out.
    const std::string line = value.empty() ? name + ";" : name + ": " + value;
    state.headers = curl_slist_append(state.headers, line.c_str());
  }
  // What the library would add by itself.
  for (const char* own : {"Accept", "Content-Type", "Expect", "User-Agent"}) {
    // For multipart libcurl writes this header itself, with the boundary between the parts; an
    // empty one here would remove it.
    if (state.mime && !std::strcmp(own, "Content-Type")) continue;
    if (std::ranges::none_of(given, [&](const auto& header) { return IsSameWord(header.first, own); }))
      state.headers = curl_slist_append(state.headers, (std::string(own) + ":").c_str());
  }
  curl_easy_setopt(state.easy, CURLOPT_HTTPHEADER, state.headers);
}

// Why a request cannot be sent; empty when it can.
std::string Fault(const HttpRequest& request) {
  const auto isUnsafe = [](const std::string& text) { return text.find_first_of("\r\n") != std::string::npos; };
  if (!request.url.starts_with("http://") && !request.url.starts_with("https://")) return "the address is malformed";
  if (request.url.find_first_of(" \r\n\t") != std::string::npos) return "the address is malformed";
  for (const auto& [name, value] : request.headers)
    if (name.empty() || isUnsafe(name) || isUnsafe(value)) return "a header holds a line break";
  return {};
}

}  // namespace

HttpCall Http::Send(HttpRequest request, std::function<void(const HttpReply&)> onReply) {
  auto& transfers = Transfers::Current();
  // libcurl holds the bare address of the state, so the transfer must be taken out before the
  // state is deleted. If the world has gone first, owner is empty, and Destroyed has already done
  // it.
  std::shared_ptr<State> state(new State, [owner = Ref<Transfers>(&transfers)](State* ended) {
    if (ended->easy && !ended->done && owner) owner->Drop(ended->easy);
    delete ended;
  });
  state->request = std::move(request);
  state->onReply = std::move(onReply);
  // With a fault no handle is made, yet the call starts all the same, and Poll delivers the error
  // like other replies.
  state->reply.error = Fault(state->request);
  if (state->reply.error.empty()) {
    CURL* easy = state->easy = curl_easy_init();
    curl_easy_setopt(easy, CURLOPT_URL, state->request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, "http,https");
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, mostRedirects);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    // Seconds become milliseconds, cut off: 2.5 gives 2500, and less than 0.001 gives 0, which
    // libcurl takes for no limit.
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(state->request.timeout * 1000));
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, state.get());
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, state.get());
    curl_easy_setopt(easy, CURLOPT_XFERINFOFUNCTION, TakeProgress);
    curl_easy_setopt(easy, CURLOPT_XFERINFODATA, state.get());
    curl_easy_setopt(easy, CURLOPT_NOPROGRESS, 0L);
    if (state->request.method == "POST") {
      curl_easy_setopt(easy, CURLOPT_PREREQFUNCTION, LeaveOnce);
      curl_easy_setopt(easy, CURLOPT_PREREQDATA, state.get());
    }
    SetBody(*state);
    // HEAD must go through NOBODY: with a custom word alone libcurl would wait for a body that
    // does not come.
    if (state->request.method == "HEAD")
      curl_easy_setopt(easy, CURLOPT_NOBODY, 1L);
    else if (state->request.method != "GET" && state->request.method != "POST")
      curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, state->request.method.c_str());
    SetHeaders(*state);
  }
  transfers.Start(state);
  return HttpCall(state);
}

void Http::GoOnFor(float seconds) { Transfers::Current().GoOnFor(seconds); }

bool HttpCall::IsDone() const { return state_ && state_->done; }

float HttpCall::Progress() const {
  if (!state_) return 0;
  if (state_->done) return 1;
  // Stays 0 while the length is unknown, then jumps to 1 at the end; 250 of 1000 bytes give 0.25.
  return state_->expected > 0 ? static_cast<float>(state_->received) / static_cast<float>(state_->expected) : 0;
}

std::int64_t HttpCall::Received() const { return state_ ? state_->received : 0; }

const HttpReply& HttpCall::Reply() const {
  if (!IsDone()) throw std::logic_error("the request has no reply yet");
  return state_->reply;
}

std::optional<Address> ReadAddress(const std::string& url) {
  const std::unique_ptr<CURLU, void (*)(CURLU*)> parts(curl_url(), curl_url_cleanup);
  if (curl_url_set(parts.get(), CURLUPART_URL, url.c_str(), 0) != CURLUE_OK) return std::nullopt;
  const auto part = [&](CURLUPart which) -> std::string {
    char* text = nullptr;
    if (curl_url_get(parts.get(), which, &text, CURLU_DEFAULT_PORT) != CURLUE_OK) return {};
    const std::unique_ptr<char, void (*)(void*)> end(text, curl_free);
    return text;
  };
  // A port left out comes from the scheme, such as 443 for https; where none is known, atoi makes
  // it 0. The path keeps its case.
  return Address{LowerCase(part(CURLUPART_SCHEME)), LowerCase(part(CURLUPART_HOST)),
                 std::atoi(part(CURLUPART_PORT).c_str()), part(CURLUPART_PATH)};
}

std::string HostOf(const std::string& url) {
  const std::optional<Address> address = ReadAddress(url);
  return address ? address->host : "";
}

// ---- reachability ----

void SetReachability(std::optional<Reachability> reachability) { told = reachability; }

static Reachability LookAtInterfaces() {
  ifaddrs* all = nullptr;
  if (getifaddrs(&all) != 0) return Reachability::None;
  Reachability found = Reachability::None;
  for (const ifaddrs* one = all; one; one = one->ifa_next) {
    const unsigned need = IFF_UP | IFF_RUNNING;
    if (!one->ifa_addr || (one->ifa_flags & need) != need || one->ifa_flags & IFF_LOOPBACK) continue;
    if (one->ifa_addr->sa_family != AF_INET && one->ifa_addr->sa_family != AF_INET6) continue;
    const bool isMobile = std::string_view(one->ifa_name).starts_with("ww");
    // The order of the interfaces does not matter: Local replaces Mobile, while Mobile replaces
    // only None.
    if (!isMobile) found = Reachability::Local;
    if (isMobile && found == Reachability::None) found = Reachability::Mobile;
  }
  freeifaddrs(all);
  return found;
}

Reachability CurrentReachability() {
  struct Seen {
    Reachability reachability = Reachability::None;
    double until = 0;
  };
  if (told) return *told;
  Seen& seen = World::Current().Own<Seen>();
  // Looks again at most once a second of real time: an answer from 12.3 holds until 13.3. As until
  // begins at 0, the first call looks.
  if (const double now = World::Current().clock.Real(); now >= seen.until) seen = {LookAtInterfaces(), now + 1};
  return seen.reachability;
}

}  // namespace engine
