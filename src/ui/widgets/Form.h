#pragma once

#include <boost/describe.hpp>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "ui/widgets/FormLine.h"
#include "ui/widgets/FormRecord.h"

// Shows a described record and lets it be edited: numbers, switches and texts, records within it as groups, lists with
// their length. A table says what the types do not, and the order:
//
//   const Form::Table rows{
//       {"mapMove", {.label = "MapMoveType", .names = NamesOf<MapMove>()}},
//       {"missionInfo.blockLife", {.label = "BlockLife", .when = IsBrooch}},
//       {"blockInfo", {.hidden = true}},
//   };
//   form->Show(level, rows);
//
// Members that it does not name follow below, unless it hides "*".
class Form : public Component {
 public:
  // Asks the record that a member belongs to.
  using Condition = std::function<bool(const engine::Json& record)>;
  // A member has this value.
  static Condition Is(std::string member, int value);
  static Condition Both(Condition one, Condition other);
  static Condition Either(Condition one, Condition other);

  struct Row {
    std::string label = {};  // otherwise the member's name
    FormNames names = {};    // of its numbers
    std::function<FormBounds()> slider = {};
    FormBounds bounds = {};
    Condition when = {};                  // an edit that takes a row away clears its number
    std::vector<std::string> parts = {};  // of a list that keeps its length: what its elements are called
    std::string entry = {};               // what the elements of any other are called: "Spawn {}"
    int longest = 999;                    // so many of them at most
    bool isOpen = false;                  // a group shows at first what is in it
    bool hidden = false;
  };
  // By the way to a member, without the numbers of elements. One that stands here twice has a row for each.
  using Table = std::vector<std::pair<std::string, Row>>;

  // A record that stays where it is.
  template <class T>
  void Show(T& record, Table table = {}) {
    Show<T>([&record]() -> const T& { return record; }, [&record](T changed) { record = std::move(changed); },
            std::move(table));
  }
  // One that changes only through its owner.
  template <class T>
  void Show(std::function<const T&()> read, std::function<void(T)> write, Table table = {}) {
    Begin(std::make_unique<FormRecordOf<T>>(std::move(read), std::move(write)), std::move(table));
  }
  // Bounds and conditions may have changed. It sees by itself that the record has.
  void Refresh();

  void Enabled() override;
  void Tick() override;

 private:
  // A row that is to be seen, and what shows it.
  struct Place {
    FormPath path;
    const Row* row;
    const char* piece;  // the template
    std::string label;
    engine::Json value;
    Ref<FormLine> line = {};
  };

  void Begin(std::unique_ptr<FormRecord> record, Table table);
  engine::Json Read();

  void CollectMembers(const engine::Json& record, const FormPath& path);
  void Collect(const engine::Json& value, const FormPath& path, const Row& row);
  void CollectList(const engine::Json& list, const FormPath& path, const Row& row);
  void AddPlace(const char* piece, const FormPath& path, const Row& row, std::string label, engine::Json value);
  bool IsOpen(const FormPath& path, const Row& row) const;

  void GiveLines(std::vector<Place> before);
  Ref<FormLine> MakeLine(const char* piece);
  void Arrange();

  const Place* PlaceOf(const Ref<FormLine>& line) const;
  void Edit(const Place& place, const engine::Json& value);
  void ClearWhatWent(engine::Json before, engine::Json& record, const std::string& around) const;
  void Fold(const Place& place);
  void Lengthen(const Place& list);
  void Remove(const FormPath& entry);

  std::unique_ptr<FormRecord> record_;
  Table table_;
  std::map<FormPath, bool> folds_;  // those that the player touched
  std::vector<Place> places_;
  std::vector<std::pair<const char*, Ref<FormLine>>> spare_;
  float width_ = 0;
  BOOST_DESCRIBE_CLASS(Form, (), (), (), ())
};

// The names of an enumeration's values.
template <class E>
FormNames NamesOf() {
  FormNames names;
  boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>(
      [&](auto described) { names.emplace_back(described.name, static_cast<int>(described.value)); });
  return names;
}
