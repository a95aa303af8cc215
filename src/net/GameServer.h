#pragma once

#include <flatbuffers/flatbuffers.h>

#include <cstdint>
#include <string>
#include <vector>

#include "net/WebRequestHelper.h"

// How all game servers are spoken to: a table goes there, a table comes back, both enciphered.
//   flatbuffers::FlatBufferBuilder builder;
//   const auto reply = co_await GameServer::Ask<GradeResp>(url, builder, CreateGradeReq(builder, …));
//   if (reply) Take(reply->Grade());
namespace GameServer {

// The table that a server answered, or how the request ended without one.
template <class Table>
struct Reply {
  WebRequestError error;
  std::vector<std::uint8_t> bytes = {};  // checked; none after a failure

  explicit operator bool() const { return !bytes.empty(); }
  const Table* operator->() const { return flatbuffers::GetRoot<Table>(bytes.data()); }

  static Reply Failure() { return {WebAnswer<std::string>::Failure().error}; }
};

// The text in which the bytes of a table travel, and back. What is no such text, or was enciphered with another key,
// gives none and a warning.
std::string Seal(const flatbuffers::FlatBufferBuilder& table);
std::vector<std::uint8_t> Unseal(const std::string& text);
void WarnOfBrokenTable();

// Opens an answer. Whatever is wrong with it reads as a network error: no member is read before the whole table has
// been found in order.
template <class Table>
Reply<Table> Open(const WebAnswer<std::string>& answer) {
  if (!answer.error.text.empty()) return {answer.error};
  std::vector<std::uint8_t> bytes = Unseal(answer.data);
  if (!bytes.empty() && flatbuffers::Verifier(bytes.data(), bytes.size()).VerifyBuffer<Table>(nullptr))
    return {answer.error, std::move(bytes)};
  if (!bytes.empty()) WarnOfBrokenTable();
  return {WebRequestError::Network("the reply cannot be read")};
}

template <class Table>
Task<Reply<Table>> Send(std::string url, std::string text) {
  constexpr float timeout = 15;
  co_return Open<Table>(co_await WebRequestHelper::Post(std::move(url), std::move(text), timeout));
}
// The builder's buffer is finished with the request.
template <class Table, class Request>
Task<Reply<Table>> Ask(std::string url, flatbuffers::FlatBufferBuilder& builder, flatbuffers::Offset<Request> request) {
  builder.Finish(request);
  return Send<Table>(std::move(url), Seal(builder));
}

}  // namespace GameServer
