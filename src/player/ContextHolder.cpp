/*
 * Keeps a player's record in memory between its stored JSON text and the code that uses it. The
 * first call of record() loads it, Read parses it, and SaveContext writes it back; a Hand does
 * that last step when it is destroyed.
 */
#include "player/ContextHolder.h"

#include <algorithm>
#include <boost/core/demangle.hpp>

#include "engine/data/Json.h"
#include "engine/data/Preferences.h"
#include "foundation/RecordAside.h"
#include "foundation/TSNLogger.h"
#include "player/JsonFileSystem.h"
#include "player/PlayerRecords.h"

template <class T>
T& ContextHolder<T>::record() {
  if (!isHeld_) LoadContext();
  return record_;
}

template <class T>
void ContextHolder<T>::SetRecord(T record) {
  record_ = std::move(record);
  isHeld_ = true;
}

// A text that does not fit is set aside, since the next save takes its place. What fits of it counts all the same.
template <class T>
bool ContextHolder<T>::LoadContext() {
  const std::string& key = GetKey();
  if (key.empty()) {
    TSNLogger::LogWarning("ContextHolder key is null for Type : " + boost::core::demangle(typeid(T).name()));
    SetRecord({});
    return true;
  }
  const std::string text = JsonFileSystem::LoadContext(key);
  try {
    // Strict first: a misfit throws, and the text is set aside before the second pass skips what
    // is bad.
    return Read(text, false);
  } catch (const engine::JsonError& error) {
    TSNLogger::LogWarning("The record '" + key + "' does not fit: " + engine::KindAndPlaceOf(error));
    SetRecordAside(key);
  }
  try {
    return Read(text, true);
  } catch (const engine::JsonError&) {
    // Counts as held from now on, so the next access does not load again.
    SetRecord({});
    return false;
  }
}

template <class T>
ContextHolder<T>::Hand::~Hand() {
  // An exception that left a destructor would end the program.
  try {
    holder_.SaveContext();
  } catch (...) {
    engine::LogCaught(std::source_location::current());
  }
}

template <class T>
bool ContextHolder<T>::LoadContextFromJson(std::string_view json) {
  return Read(json, true);
}

template <class T>
bool ContextHolder<T>::Read(std::string_view json, bool skipsBad) {
  // Parsed into a local, so that a throw leaves the held record as it was.
  T record;
  if (!json.empty()) engine::ReadJsonText(json, record, {.skipBad = skipsBad});
  SetRecord(std::move(record));
  return !json.empty();
}

template <class T>
std::string ContextHolder<T>::ContextToJson() {
  return engine::ToJsonText(record());
}

template <class T>
void ContextHolder<T>::SaveContext(bool ignoreOnSaveContext) {
  // Without this, ContextToJson would load the record just to store it again.
  if (!isHeld_) return;
  const std::string text = ContextToJson();
  JsonFileSystem::SaveContext(GetKey(), text);
  if (!ignoreOnSaveContext && OnSaveContext) OnSaveContext(text);
}

// The member bodies are visible only here, so each new record type needs its own line.
template class ContextHolder<Data::UserRecord>;
template class ContextHolder<Data::OptionsRecord>;
template class ContextHolder<Data::TutorialRecord>;
template class ContextHolder<Data::GameDataRecord>;
template class ContextHolder<Data::LevelRecord>;
