#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/data/Date.h"
#include "spare/pools/PoolManager.h"

// Finds out how many copies of each item a run of the game needs: a recorder listens to the pools and writes what it
// counted beside the game's other files, with a summary that Pool::WarmUpByRecordAsync takes.
namespace ZDPool {

class IPoolRecorder : public IPoolEvent {
 public:
  virtual void WriteProfile() = 0;
};

// Keeps every change.
class PoolRecorder : public IPoolRecorder {
 public:
  void OnInstantiate(const std::string& itemName, InstantiateReason reason) override;
  void OnGetItem(const std::string& itemName) override;
  void OnAbandon(const std::string& itemName) override;
  void OnClearPool() override;
  void WriteProfile() override;

 private:
  struct Record {
    std::string itemName;
    int activeCount = 0, inactiveCount = 0;
    engine::Date date;
  };
  Record LastOf(const std::string& itemName) const;
  void Add(const std::string& itemName, int active, int inactive);

  std::vector<Record> records_;
};

// Keeps only the most and the least that were out at the same time.
class PoolSimpleRecorder : public IPoolRecorder {
 public:
  void OnInstantiate(const std::string&, InstantiateReason) override {}
  void OnGetItem(const std::string& itemName) override { Count(itemName, 1); }
  void OnAbandon(const std::string& itemName) override { Count(itemName, -1); }
  void OnClearPool() override {}
  void WriteProfile() override;

 private:
  struct Record {
    std::string itemName;
    int count = 0, max = 0, min = 0;
  };
  void Count(const std::string& itemName, int change);

  std::vector<Record> records_;
};

class PoolRecordManager {
 public:
  // From now on; the recorder that it gives writes when it is asked to.
  static std::shared_ptr<IPoolRecorder> Start(bool simple);

  // Never over an older file: the name takes today's date and, from the second on, a number.
  static void WriteRecord(const std::string& prefix, const std::string& content);
  static void WriteSummary(const std::vector<WarmUpInfo>& warmUpInfos);
  // Today's last one; throws when there is none.
  static std::vector<WarmUpInfo> ReadLatestSummary();
};

}  // namespace ZDPool
