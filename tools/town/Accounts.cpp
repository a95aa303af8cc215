// Guest accounts, kept from one run to the next, and the outside accounts that they are linked with.

#include "account/AccountRecords.h"
#include "account/SocialRecords.h"
#include "engine/data/Codecs.h"
#include "tools/town/Service.h"

namespace town {

static Reply SayThatItIsThere(Visit&) { return {}; }

template <class Response = TSBSResponse>
static Response Refuse(std::string reason, std::string result = "failure") {
  Response response;
  response.result = std::move(result);
  response.reason = std::move(reason);
  return response;
}
template <class Response = TSBSResponse>
static Response Accept() {
  return Refuse<Response>({}, "success");
}

// ---- guests ----

static CreateIdResponse CreateId(Visit& visit) {
  auto account = Accept<CreateIdResponse>();
  account.userId = visit.note = "u" + engine::NewGuid().substr(0, 8);
  account.password = engine::NewGuid();
  account.accessToken = engine::NewGuid();
  visit.database.Run("insert into accounts (id, password) values (?, ?)", {account.userId, account.password});
  visit.database.Run("insert into sessions values (?, ?)", {account.accessToken, account.userId});
  return account;
}

// A deleted account keeps its name and has no password any more. Whoever logs in on a second device stays logged in on
// the first.
static LoginResponse Login(Visit& visit, const LoginParam& account) {
  visit.note = account.userId;
  const auto found = visit.database.Run("select password from accounts where id = ?", {account.userId});
  if (found.empty()) return Refuse<LoginResponse>("there is no such account");
  if (found[0][0].empty()) return Refuse<LoginResponse>("the account was deleted", "deleted");
  if (found[0][0] != account.password) return Refuse<LoginResponse>("the password is wrong");
  auto response = Accept<LoginResponse>();
  response.accessToken = engine::NewGuid();
  visit.database.Run("insert into sessions values (?, ?)", {response.accessToken, account.userId});
  if (const std::string ban = visit.Told("ban"); !ban.empty())
    response.ban_infos.push_back({ban, visit.now.Text("yyyy-MM-dd'T'HH:mm:ss'Z'"), std::nullopt});
  return response;
}

// ---- whoever has logged in ----

std::string AccountOf(Visit& visit) {
  const std::string right = visit.request.Header("Authorization");
  if (!right.starts_with("Bearer ")) return {};
  const auto found = visit.database.Run("select account from sessions where token = ?", {right.substr(7)});
  return visit.note = found.empty() ? "" : found[0][0];
}

static TSBSResponse Delete(Visit& visit, const std::string& userId) {
  visit.database.Run("update accounts set password = '' where id = ?", {userId});
  visit.database.Run("delete from sessions where account = ?", {userId});
  visit.database.Run("delete from links where account = ?", {userId});
  visit.database.Run("delete from copies where account = ?", {userId});
  return Accept();
}

static GetSocialIdResponse FindLinked(Visit& visit, const std::string&, const GetSocialIdParam& social) {
  const auto found =
      visit.database.Run("select id, password from accounts join links on id = account where type = ? and social = ?",
                         {social.socialType, social.socialId});
  if (found.empty()) return Refuse<GetSocialIdResponse>("it is linked with no account", "not found");
  auto response = Accept<GetSocialIdResponse>();
  response.userId = found[0][0];
  response.password = found[0][1];
  return response;
}

static TSBSResponse Link(Visit& visit, const std::string& userId, const LinkSocialIdParam& social) {
  const auto linked = visit.database.Run("select account from links where type = ? and social = ?",
                                         {social.socialType, social.socialId});
  if (!linked.empty() && linked[0][0] != social.previousId) return Refuse("it is linked with another account");
  visit.database.Run("replace into links values (?, ?, ?)", {social.socialType, social.socialId, userId});
  return Accept();
}

static TSBSResponse Unlink(Visit& visit, const std::string& userId, const UnlinkSocialIdParam& social) {
  visit.database.Run("delete from links where type = ? and social = ? and account = ?",
                     {social.socialType, social.socialId, userId});
  return Accept();
}

extern const Service accounts{.name = "accounts",
                              .settings = {"vantor.loginUrl"},
                              .words = {{"ban=LOGIN_BAN", "whoever logs in is banned"}},
                              .rows = {{"GET", "/", SayThatItIsThere},
                                       {"POST", "/auth/CreateId", Json<CreateId>},
                                       {"POST", "/auth/Login", Json<Login>},
                                       {"POST", "/DeleteId", AccountJson<Delete>}},
                              .tables = {"create table if not exists accounts (id primary key, password)",
                                         "create table if not exists sessions (token primary key, account)"}};

extern const Service social{
    .name = "social",
    .settings = {"vantor.socialUrl"},
    .rows = {{"POST", "/GetSocialId", AccountJson<FindLinked>},
             {"POST", "/LinkSocialId", AccountJson<Link>},
             {"POST", "/UnlinkSocialId", AccountJson<Unlink>}},
    .tables = {"create table if not exists links (type, social, account, primary key (type, social))"}};

}  // namespace town
