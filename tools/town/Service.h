#pragma once

#include <algorithm>
#include <any>
#include <map>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/Date.h"
#include "engine/data/Json.h"
#include "tools/town/Database.h"
#include "tools/town/Server.h"

namespace town {

// A request that is being answered, and what the answer may draw on.
struct Visit {
  const Request& request;
  Database& database;
  // What the service was told to go by: `--tell values.StoreUpdate=…`
  const std::map<std::string, std::string>& told;
  const engine::Json& settings;  // of the game's modules
  engine::Date now;              // UTC, by the town's clock
  std::any& memory;              // the service's own for as long as this town is open, such as its open lines
  // For the line that the town prints: who or what it was about, never a password or a token.
  std::string note = {};

  // One of those words, and what counts where none was said.
  std::string Told(const std::string& name, const std::string& otherwise = {}) const;
  std::optional<int> ToldNumber(const std::string& name) const;
};

// One request that a service knows. HEAD is answered as GET; the path "*" stands for any.
struct Row {
  std::string_view method, path;
  Reply (*answer)(Visit& visit);
};

// What a service can be told to go by, an example and what it does: {"bears=155", "what a new customer of the shop
// has"}. An example in capitals stands for any name: {"ITEM=3", …}.
struct Word {
  std::string_view example, meaning;

  std::string_view Name() const { return example.substr(0, example.find('=')); }
  bool IsAny() const {
    return std::ranges::all_of(Name(), [](char letter) { return letter >= 'A' && letter <= 'Z'; });
  }
};

struct Service {
  std::string_view name;  // its host is NAME.localhost
  // The game's settings that lead to it: "TimeServiceUrl" of the modules, "vantor.loginUrl" of a server library.
  std::vector<std::string> settings;
  std::vector<Word> words = {};  // for `--tell`, and its help
  std::vector<Row> rows;
  std::vector<std::string> tables = {};  // the statements that make what it remembers
  // Some hundred times a second, without a request, while it works: hears and speaks on open lines, and looks for what
  // has changed by itself or in another town on the same file.
  void (*beat)(Visit& visit) = nullptr;
};

// Whose access token the request brings along; nobody's if it is no good.
std::string AccountOf(Visit& visit);

// ---- rows whose question and answer are records of the game ----

// Throws for a member that nobody knows. `known` is what was understood of the question.
void RefuseUnknownMembers(const engine::Json& question, const engine::Json& known);

// As strict servers do, it refuses what its record does not have.
template <class Question>
Question ReadQuestion(const Visit& visit) {
  const engine::Json text = engine::Json::Parse(visit.request.body);
  Question question{};
  engine::FromJson(text, question);
  RefuseUnknownMembers(text, engine::ToJson(question));
  return question;
}

template <class Answer, class... Question>
Reply AnswerWithRecord(Answer (*function)(Visit&, const Question&...), Visit& visit) {
  return {.body = engine::ToJsonText(function(visit, ReadQuestion<Question>(visit)...))};
}
//   {"POST", "/auth/Login", Json<Login>}    static LoginResponse Login(Visit& visit, const LoginParam& account)
// Where the question says nothing, the function takes the visit alone.
template <auto function>
Reply Json(Visit& visit) {
  return AnswerWithRecord(function, visit);
}

// The same in the name of the account whose access token the request brings along. Their answers begin with a `result`.
template <class Answer, class... Question>
Reply AnswerAccount(Answer (*function)(Visit&, const std::string& account, const Question&...), Visit& visit) {
  const std::string account = AccountOf(visit);
  Answer answer;
  if (account.empty())
    answer.result = "failure", answer.reason = "Invalid authentication credentials";
  else
    answer = function(visit, account, ReadQuestion<Question>(visit)...);
  return {.body = engine::ToJsonText(answer)};
}
template <auto function>
Reply AccountJson(Visit& visit) {
  return AnswerAccount(function, visit);
}

}  // namespace town
