/*
 * Carries log lines from whichever thread writes them to rows of a list in the scene. The listener
 * only copies a line into a queue behind a mutex; Tick takes the whole queue and makes the rows,
 * so logging threads touch no scene object.
 */
#include "editor/LogConsole.h"

#include "engine/controls/ScrollView.h"
#include "engine/draw/Text.h"
#include "engine/ui/Templates.h"

static constexpr std::size_t mostLines = 100;

void LogConsole::Created() {
  listener_ = engine::Log::AddListener([arrived = arrived_](const engine::Log::Line& line) {
    // The lambda holds the shared queue and not the console, so a call that outlives the console
    // still finds its mutex.
    const std::lock_guard lock(arrived->mutex);
    arrived->lines.push_back({line.kind, std::string(line.text)});
    if (arrived->lines.size() > mostLines) arrived->lines.pop_front();
  });
}

void LogConsole::Destroyed() { engine::Log::RemoveListener(listener_); }

void LogConsole::Tick() {
  std::unique_lock lock(arrived_->mutex);
  if (arrived_->lines.empty()) return;
  const std::deque<Line> lines = std::exchange(arrived_->lines, {});
  // Unlocked before rows are made, so threads that log meanwhile need not wait for the scene.
  lock.unlock();
  for (const Line& line : lines) {
    Add(line);
    if (line.kind == engine::LogKind::Error && opensAtErrors && !IsOpen()) Open();
  }
  if (const auto scroll = list->GetAround<engine::ScrollView>()) scroll->SetNormalizedPosition({0, 0});
}

void LogConsole::Add(const Line& line) {
  if (list->Children().size() >= mostLines) World::Current().Destroy(*list->Children().front());
  const Ref<engine::Text> text = engine::Templates::Copy(*row, list)->Find("Words")->Get<engine::Text>();
  if (line.kind != engine::LogKind::Information)
    text->style.color = line.kind == engine::LogKind::Error ? Color::Hex(0xFF8A7A) : Color::Hex(0xFFD95A);
  text->SetText(line.text);
}
