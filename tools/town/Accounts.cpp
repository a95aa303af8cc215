// Guest accounts, kept from one run to the next.

#include "account/AccountRecords.h"
#include "engine/data/Codecs.h"
#include "tools/town/Service.h"

namespace town {

static Reply SayThatItIsThere(Visit&) { return {}; }

static CreateIdResponse CreateId(Visit& visit) {
  CreateIdResponse account;
  account.result = "success";
  account.userId = visit.note = "u" + engine::NewGuid().substr(0, 8);
  account.password = engine::NewGuid();
  account.accessToken = engine::NewGuid();
  visit.database.Run("insert into accounts values (?, ?, ?)", {account.userId, account.password, account.accessToken});
  return account;
}

static LoginResponse Login(Visit& visit, const LoginParam& account) {
  LoginResponse response;
  visit.note = account.userId;
  if (visit.database.Run("select 1 from accounts where id = ? and password = ?", {account.userId, account.password})
          .empty()) {
    response.result = "failure";
    response.reason = "there is no such account";
    return response;
  }
  response.result = "success";
  response.accessToken = engine::NewGuid();
  visit.database.Run("update accounts set token = ? where id = ?", {response.accessToken, account.userId});
  return response;
}

extern const Service accounts{.name = "accounts",
                              .settings = {"vantor.loginUrl"},
                              .rows = {{"GET", "/", SayThatItIsThere},
                                       {"POST", "/auth/CreateId", Json<CreateId>},
                                       {"POST", "/auth/Login", Json<Login>}},
                              .tables = "create table if not exists accounts (id primary key, password, token)"};

}  // namespace town
