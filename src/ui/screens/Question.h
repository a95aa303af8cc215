#pragma once

#include <concepts>
#include <functional>
#include <type_traits>
#include <utility>

#include "ui/screens/UIBase.h"

// How a screen is opened, and how its opener hears what came of it. A question names the screen, what it opens with and
// what it is answered with. It stands beside the screen, or in a lower room when that one asks it:
//
//   struct ReadyQuestion {
//     using Answer = ReadyChoice;         // left out where there is nothing to answer
//     const char* screen = "ReadyPopup";  // its row in the table of screens; another layout of the class is another
//     bool isTryAgain = false;
//   };
//   class ReadyPopup : public Screen<ReadyQuestion> { ... };
//
//   Ask(ReadyQuestion{.isTryAgain = true}, Ref(this), &LobbyMain::OnCloseReady);
//   const ReadyChoice choice = co_await Asked(ReadyQuestion{});  // in a routine or a task
//
// Every question is answered once: by the player, or with the answer's failure value (engine::FailureOf) when the
// screen closes without one, cannot be opened or is swept away. Only a second question for a screen that is open or
// about to open is a double tap: its handler is never called, and a routine that awaits it ends there.

// A screen opens at once, or when all that were queued before it have closed.
enum class Turn { Now, Queued };

struct NoAnswer {};

template <class Question>
struct AnswerOf {
  using Type = NoAnswer;
};
template <class Question>
  requires requires { typename Question::Answer; }
struct AnswerOf<Question> {
  using Type = typename Question::Answer;
};
template <class Question>
using AnswerTo = typename AnswerOf<Question>::Type;

// A screen that opens with a question and closes with its answer.
template <class Question>
class Screen : public UIBase {
 protected:
  using Answer = AnswerTo<Question>;

  // Sets the screen up. If it throws, the screen is not shown.
  virtual void OnOpen(const Question&) {}
  void Close(Answer answer = engine::FailureOf<Answer>::Value()) { CloseWith(std::move(answer)); }

 private:
  // A scene may open its main screen with nothing.
  void OnPreEnter(const UIParameter& parameter) final {
    OnOpen(parameter.has_value() ? Expect<Question>(parameter) : Question{});
  }
};

namespace questions {

// Opens the screen and calls `answered` once, with nothing for a failure. False for a double tap.
bool Open(const char* screen, UIParameter question, std::function<void(const UIParameter&)> answered, Turn turn);

template <class Answer>
Answer Read(const UIParameter& value) {
  const Answer* answer = std::any_cast<Answer>(&value);
  return answer ? *answer : engine::FailureOf<Answer>::Value();
}

// A handler that takes no answer goes on the same way after each.
template <class Answer, class Handler, class... Self>
void Tell(const Handler& handler, const UIParameter& value, Self&... self) {
  if constexpr (std::invocable<const Handler&, Self&..., Answer>)
    std::invoke(handler, self..., Read<Answer>(value));
  else
    std::invoke(handler, self...);
}

}  // namespace questions

template <class Question>
void Ask(Question question, Turn turn = Turn::Now) {
  questions::Open(question.screen, question, {}, turn);
}

template <class Question, class Handler>
void Ask(Question question, Handler handler, Turn turn = Turn::Now) {
  const auto answered = [handler](const UIParameter& value) { questions::Tell<AnswerTo<Question>>(handler, value); };
  questions::Open(question.screen, question, answered, turn);
}

// A method of a component, or a function of its own that belongs to one: it is not called once the component is gone.
template <class Question, class T, class Handler>
void Ask(Question question, Ref<T> asker, Handler handler, Turn turn = Turn::Now) {
  const auto answered = [asker, handler](const UIParameter& value) {
    if (!asker) return;
    if constexpr (std::is_member_function_pointer_v<Handler>)
      questions::Tell<AnswerTo<Question>>(handler, value, *asker);
    else
      questions::Tell<AnswerTo<Question>>(handler, value);
  };
  questions::Open(question.screen, question, answered, turn);
}

template <class Question>
class Asked {
 public:
  explicit Asked(Question question, Turn turn = Turn::Now)
      : isAsked_(questions::Open(
            question.screen, question,
            [given = given_](const UIParameter& value) { given.Give(questions::Read<Answer>(value)); }, turn)) {}

  bool await_ready() const { return !isAsked_; }
  template <class Promise>
  void await_suspend(std::coroutine_handle<Promise> caller) {
    wait_.await_suspend(caller);
  }
  AnswerTo<Question> await_resume() const {
    if (!isAsked_) throw engine::Cancelled{};
    wait_.await_resume();
    return given_.Value();
  }

 private:
  using Answer = AnswerTo<Question>;
  const Signal<Answer> given_;
  Unhurried<decltype(given_.Given())> wait_{given_.Given()};
  const bool isAsked_;
};
