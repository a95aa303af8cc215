#pragma once

#include <concepts>
#include <functional>
#include <memory>
#include <optional>
#include <type_traits>
#include <utility>

#include "engine/core/Coroutine.h"

namespace engine {

// The part of it that is the same for all work.
RaisingTask<> DoBeside(std::function<void()> work);

// Does beside the main thread what would hold up a frame, such as reading a long text or writing a file. The work
// touches nothing but what it holds itself. Pieces of it run one after the other in the order in which they were given;
// a world that ends finishes them first. What one throws reaches whoever awaits it. On a stepped clock each piece
// takes one frame, however long it is.
//   const Board board = co_await Beside([text = std::move(text)] { return FromJsonText<Board>(text); });
template <std::invocable Work>
RaisingTask<std::invoke_result_t<Work>> Beside(Work work) {
  using Result = std::invoke_result_t<Work>;
  if constexpr (std::is_void_v<Result>) {
    co_await DoBeside(std::move(work));
  } else {
    const auto result = std::make_shared<std::optional<Result>>();
    co_await DoBeside([work = std::move(work), result]() mutable { result->emplace(work()); });
    co_return std::move(**result);
  }
}

}  // namespace engine
