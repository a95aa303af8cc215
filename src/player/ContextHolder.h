#pragma once

#include <cstddef>
#include <functional>
#include <string>
#include <string_view>
#include <vector>

// Something of the player's that is stored under a key of its own.
class ContextHolderBase {
 public:
  // After each save, with the text that was stored.
  std::function<void(const std::string&)> OnSaveContext;

  virtual ~ContextHolderBase() = default;

  // The data root brings the keys along; without one nothing is ever read back.
  virtual const std::string& GetKey() const = 0;

  // Replaces the record by what is stored. False when nothing is: the record is then a fresh one.
  virtual bool LoadContext() = 0;
  // Stores the record. One that nobody has read or set stays as it is stored.
  virtual void SaveContext(bool ignoreOnSaveContext = false) = 0;
};

// Pairs a key with one record, which is read when it is first asked for.
template <class T>
class ContextHolder : public ContextHolderBase {
 public:
  T& record();

  // The record while somebody changes it. What it has become is stored when he lets go: at the end of the statement, or
  // of the block that holds it.
  //   Root::Data().options.Change()->bgm = false;
  class Hand {
   public:
    explicit Hand(ContextHolder& holder) : holder_(holder), record_(holder.record()) {}
    Hand(const Hand&) = delete;
    ~Hand();
    T* operator->() const { return &record_; }
    T& operator*() const { return record_; }

   private:
    ContextHolder& holder_;
    T& record_;
  };
  [[nodiscard]] Hand Change() { return Hand(*this); }

  void SetRecord(T record);

  bool LoadContext() override;
  // False for an empty text, which gives a fresh record. Throws for what is no JSON; the record then stays.
  bool LoadContextFromJson(std::string_view json);
  // Compact, every member in order.
  std::string ContextToJson();
  void SaveContext(bool ignoreOnSaveContext = false) override;

 private:
  bool Read(std::string_view json, bool skipsBad);

  bool isHeld_ = false;
  T record_;
};
