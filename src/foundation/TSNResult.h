/*
 * Carries the outcome of an operation as a value: a type, a message and, in the general template,
 * data. A typed result turns into the void form by itself, while the way back must be spelled out
 * because it leaves Data default-made.
 */
#pragma once

#include <string>
#include <utility>

enum class TSNResultType : int { Success, Fail };

// How an operation went, with a message and, unless T is void, what it found.
template <class T = void>
struct TSNResult;

template <>
struct TSNResult<void> {
  TSNResultType ResultType = TSNResultType::Success;
  std::string Message;

  bool HasError() const { return ResultType != TSNResultType::Success; }
  static TSNResult Failure() { return {TSNResultType::Fail, {}}; }
};

template <class T>
struct TSNResult {
  TSNResultType ResultType = TSNResultType::Success;
  std::string Message;
  T Data{};

  TSNResult(TSNResultType type, std::string message, T data)
      : ResultType(type), Message(std::move(message)), Data(std::move(data)) {}
  // Implicit, so that a function can return its bare data as a success.
  TSNResult(T data) : Data(std::move(data)) {}
  explicit TSNResult(TSNResult<> result) : ResultType(result.ResultType), Message(std::move(result.Message)) {}
  operator TSNResult<>() const { return {ResultType, Message}; }

  bool HasError() const { return ResultType != TSNResultType::Success; }
  // Type and message are carried over, so a failure stays a failure whatever data comes with it.
  template <class New>
  TSNResult<New> ChangeType(New data) const {
    return {ResultType, Message, std::move(data)};
  }
  static TSNResult Failure() { return TSNResult(TSNResult<>::Failure()); }
};

// Whether something went well, and if not, why.
struct ErrorReason {
  // Unlike TSNResult, a default one counts as failed.
  bool isOk = false;
  std::string reason;

  static ErrorReason Ok() { return {true, {}}; }
};
