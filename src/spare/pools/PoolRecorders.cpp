/*
 * Turns pool events into tables and a warm-up summary. PoolRecorder appends a running total for
 * every event and finds the peaks when it writes; PoolSimpleRecorder updates one record per item
 * as it goes. Both write through PoolRecordManager, whose file names carry the day and a running
 * index. Start has to come before the pools make copies, because the counts begin at zero.
 */
#include "spare/pools/PoolRecorders.h"

#include <fmt/format.h>

#include <algorithm>
#include <ranges>

#include "engine/data/Files.h"
#include "engine/data/Json.h"
#include "foundation/Debugger.h"

using engine::Files;

namespace ZDPool {

// ---- every change ----

PoolRecorder::Record PoolRecorder::LastOf(const std::string& itemName) const {
  // Searched from the back, as the newest record holds the current totals; an unknown item yields
  // zeros and an empty name.
  const auto last = std::ranges::find(records_ | std::views::reverse, itemName, &Record::itemName);
  return last == records_.rend() ? Record() : *last;
}

void PoolRecorder::Add(const std::string& itemName, int active, int inactive) {
  const Record last = LastOf(itemName);
  // Totals, not changes: making a copy and then taking it gives 0 active and 1 inactive, then 1
  // and 0.
  records_.push_back({itemName, last.activeCount + active, last.inactiveCount + inactive, engine::Date::Now()});
}

void PoolRecorder::OnInstantiate(const std::string& itemName, InstantiateReason) { Add(itemName, 0, 1); }

void PoolRecorder::OnGetItem(const std::string& itemName) {
  Debugger::Assert(LastOf(itemName).inactiveCount > 0, "IsPrepared 상태의 아이템이 없습니다! " + itemName);
  Add(itemName, 1, -1);
}

void PoolRecorder::OnAbandon(const std::string& itemName) {
  const bool isKnown = !LastOf(itemName).itemName.empty();
  Add(itemName, isKnown ? -1 : 0, isKnown ? 1 : -1);
}

void PoolRecorder::OnClearPool() {
  // Names are gathered first, because adding to records_ while walking through it would invalidate
  // the loop.
  std::vector<std::string> names;
  for (const Record& record : records_)
    if (std::ranges::find(names, record.itemName) == names.end()) names.push_back(record.itemName);
  for (const std::string& name : names) records_.push_back({name, 0, 0, engine::Date::Now()});
}

void PoolRecorder::WriteProfile() {
  std::string text = "date,itemName,activeCount,inactiveCount\n";
  std::vector<WarmUpInfo> summary;
  for (const Record& record : records_) {
    text += fmt::format("{},{},{},{}\n", record.date.Text("hh:mm:ss"), record.itemName, record.activeCount,
                        record.inactiveCount);
    auto info = std::ranges::find(summary, record.itemName, &WarmUpInfo::itemName);
    if (info == summary.end()) info = summary.insert(summary.end(), {record.itemName, 0});
    // Active and inactive together are the copies that existed at that moment. Totals of 0+1, 1+1
    // and 2+0 give a count of 2.
    info->count = std::max(info->count, record.activeCount + record.inactiveCount);
  }
  PoolRecordManager::WriteRecord("pool_deep_profile", text);
  PoolRecordManager::WriteSummary(summary);
}

// ---- the extremes ----

void PoolSimpleRecorder::Count(const std::string& itemName, int change) {
  auto record = std::ranges::find(records_, itemName, &Record::itemName);
  if (record == records_.end()) record = records_.insert(records_.end(), {.itemName = itemName});
  record->count += change;
  // Both extremes start at 0. Two copies taken and three handed back leave max 2 and min -1; a
  // negative min means that copies were out before recording began.
  record->max = std::max(record->max, record->count);
  record->min = std::min(record->min, record->count);
}

void PoolSimpleRecorder::WriteProfile() {
  std::string text = "itemName,minTotal,maxTotal\n";
  std::vector<WarmUpInfo> summary;
  for (const Record& record : records_) {
    text += fmt::format("{},{},{}\n", record.itemName, record.min, record.max);
    // Items that were handed back but not taken have a max of 0 and need no warming up.
    if (record.max > 0) summary.push_back({record.itemName, record.max});
  }
  PoolRecordManager::WriteRecord("pool_simple_profile", text);
  PoolRecordManager::WriteSummary(summary);
}

// ---- files ----

static const std::string summaryPrefix = "pool_warmup_info";

static std::string PathOf(const std::string& prefix, int index) {
  const std::string day = engine::Date::Now().Text("yyyyMMdd");
  // Index 0 has no number in its name, index 2 ends in "_2".
  return index < 1 ? fmt::format("{}_{}.csv", prefix, day) : fmt::format("{}_{}_{}.csv", prefix, day, index);
}

static int FirstFree(const std::string& prefix) {
  // Stops at the first gap, so a deleted file's name is used again.
  int index = 0;
  while (Files::Exists(PathOf(prefix, index))) ++index;
  return index;
}

std::shared_ptr<IPoolRecorder> PoolRecordManager::Start(bool simple) {
  std::shared_ptr<IPoolRecorder> recorder;
  if (simple)
    recorder = std::make_shared<PoolSimpleRecorder>();
  else
    recorder = std::make_shared<PoolRecorder>();
  // The same recorder goes to the subjects, which feed it, and to the manager, where
  // Pool::GetRecorder finds it for writing.
  PoolManager::Instance()->subjects.Subscribe<IPoolEvent>(recorder);
  return PoolManager::Instance()->recorder = recorder;
}

void PoolRecordManager::WriteRecord(const std::string& prefix, const std::string& content) {
  Files::Write(PathOf(prefix, FirstFree(prefix)), content);
}

void PoolRecordManager::WriteSummary(const std::vector<WarmUpInfo>& warmUpInfos) {
  WriteRecord(summaryPrefix, engine::ToJsonText(warmUpInfos, {.indented = true}));
}

std::vector<WarmUpInfo> PoolRecordManager::ReadLatestSummary() {
  // The file before the first free name is the latest: with indices 0 to 2 present, next is 3 and
  // 2 is read. The name holds today's date, so yesterday's summaries are not found.
  const int next = FirstFree(summaryPrefix);
  Debugger::Assert(next > 0, "생성된 프로파일이 하나도 없습니다. 레코더를 먼저 실행해주세요.");
  return engine::FromJsonText<std::vector<WarmUpInfo>>(Files::Read(PathOf(summaryPrefix, next - 1)).value());
}

}  // namespace ZDPool
