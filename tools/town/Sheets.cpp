// A spreadsheet whose tabs are files that any such program opens: build/sheets/NAME.csv.

#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <filesystem>

#include "autoplay/sheets/GoogleData.h"
#include "engine/data/Files.h"
#include "engine/data/Text.h"
#include "tools/town/Service.h"

namespace town {

namespace {

using Cells = std::vector<std::string>;
using Grid = std::vector<Cells>;

// ---- the file ----

std::string Quoted(const std::string& cell) {
  // A plain cell goes out bare. One with a comma, quote or line break is wrapped and its quotes
  // doubled: say "hi" becomes "say ""hi""".
  if (cell.find_first_of(",\"\r\n") == cell.npos) return cell;
  return '"' + engine::Replaced(cell, "\"", "\"\"") + '"';
}

std::string CsvText(const Grid& grid) {
  std::string text;
  for (const Cells& row : grid) {
    for (std::size_t i = 0; i < row.size(); ++i) text += (i ? "," : "") + Quoted(row[i]);
    // The last row ends in a line break too, and a grid without rows gives an empty text, which
    // ReadCsv turns back into no rows.
    text += '\n';
  }
  return text;
}

Grid ReadCsv(std::string_view text) {
  Grid grid;
  bool isQuoted = false, beginsRow = true;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const char letter = text[i];
    // A row begins only when another letter follows, so the final line break adds none: "a,b" and
    // a line break give one row of two cells. A blank line becomes a row with one empty cell.
    if (std::exchange(beginsRow, false)) grid.push_back({""});
    if (letter == '"') {
      // Within quotes, two quotes in a row stand for one. The first is added and the second
      // skipped; a single one closes the quoted part.
      const bool isLetter = isQuoted && text.substr(i + 1).starts_with('"');
      if (isLetter)
        grid.back().back() += text[i++];
      else
        isQuoted = !isQuoted;
    } else if (isQuoted || (letter != ',' && letter != '\n')) {
      // Within quotes, commas and line breaks land here as plain letters.
      grid.back().back() += letter;
    } else if (letter == ',') {
      grid.back().emplace_back();
    } else {
      beginsRow = true;
    }
  }
  return grid;
}

// ---- the tab ----

struct Order {
  // The fields of the posted form, kept as a query so that Query finds them by name.
  const Request form;
  const std::string folder;

  std::string Text(std::string_view field) const { return form.Query(field); }
  int Number(std::string_view field) const {
    const auto number = engine::ParseInt(Text(field));
    // Refusing 0 and less keeps the subtractions in Cut and Paste from wrapping round to a huge
    // unsigned index.
    if (!number || *number < 1) throw std::invalid_argument(fmt::format("'{}' must be a number from 1", field));
    return *number;
  }
  std::string Path() const { return folder + "/" + engine::Files::PathPart(Text("sheetName")) + ".csv"; }

  bool HasTab() const { return engine::Files::Exists(Path()); }
  Grid Tab() const {
    const auto text = engine::Files::Read(Path());
    // A missing file is refused, while an empty one is a tab without rows.
    if (!text) throw std::invalid_argument("there is no sheet called '" + Text("sheetName") + "'");
    return ReadCsv(*text);
  }
  void Keep(const Grid& grid) const { engine::Files::Write(Path(), CsvText(grid)); }

  // As many cells as were asked for, empty ones where the tab ends.
  Grid Cut(int width, int height) const {
    const Grid tab = Tab();
    // All cells start out empty, so the loops need to copy only what the tab has. With height 3
    // from row 2 of a tab of 3 rows, two rows are filled and the third stays empty.
    Grid part(height, Cells(width));
    // Callers count rows and columns from 1, the grid from 0: row 3 is index 2.
    const std::size_t top = Number("row") - 1, left = Number("col") - 1;
    for (std::size_t row = top; row < std::min(tab.size(), top + height); ++row)
      for (std::size_t col = left; col < std::min(tab[row].size(), left + width); ++col)
        part[row - top][col - left] = tab[row][col];
    return part;
  }
  void Paste(const Grid& part) const {
    Grid tab = Tab();
    const std::size_t top = Number("row") - 1, left = Number("col") - 1;
    // The tab only ever grows here; rows below the pasted part stay as they are.
    if (tab.size() < top + part.size()) tab.resize(top + part.size());
    for (std::size_t row = 0; row < part.size(); ++row) {
      Cells& cells = tab[top + row];
      // Gaps are filled with empty cells: pasting one cell at column 4 into a row of one cell
      // makes it 4 long. The copy below relies on this room.
      if (cells.size() < left + part[row].size()) cells.resize(left + part[row].size());
      std::ranges::copy(part[row], cells.begin() + static_cast<std::ptrdiff_t>(left));
    }
    // The whole file is written anew, also for a single cell.
    Keep(tab);
  }
};

// Each cell becomes a row of its own, so that Paste writes downwards: a, b turns into {a}, {b}.
Grid InColumn(const Cells& cells) {
  Grid column;
  for (const std::string& cell : cells) column.push_back({cell});
  return column;
}

// ---- the commands ----

template <class T>
T Values(const Order& order) {
  // The field holds JSON, whose shape the caller picks by type: a list of lists for setRange, a
  // plain list for setRow and setCol.
  return engine::FromJsonText<T>(order.Text("value"));
}

std::string Create(const Order& order) {
  // This guards a tab that has content from being emptied. createSheetIfNotExist asks HasTab
  // itself and so does not run into it.
  if (order.HasTab()) throw std::invalid_argument("there is a sheet called '" + order.Text("sheetName") + "' already");
  order.Keep({});
  return {};
}

std::string Names(const Order& order) {
  Cells names;
  // Other files in the folder are passed over, and the 4 letters of the ending are cut off:
  // "prices.csv" is listed as "prices".
  for (const engine::Files::Entry& entry : engine::Files::List(order.folder))
    if (entry.name.ends_with(".csv")) names.push_back(entry.name.substr(0, entry.name.size() - 4));
  return engine::ToJsonText(names);
}

struct Command {
  std::string_view name;
  std::string (*run)(const Order& order);  // gives the answer's value
};
// Run searches this by exact name, so a new command needs only an entry here. The lambdas must
// capture nothing, or they would not convert to the plain function pointer.
constexpr std::array commands = {
    Command{"getSheetNames", Names},
    Command{"hasSheet", [](const Order& order) { return std::string(order.HasTab() ? "true" : "false"); }},
    Command{"createSheet", Create},
    Command{"createSheetIfNotExist", [](const Order& order) { return order.HasTab() ? "" : Create(order); }},
    Command{"deleteSheetIfExist",
            [](const Order& order) { return engine::Files::Delete(order.Path()), std::string(); }},
    Command{"getLastRow", [](const Order& order) { return std::to_string(order.Tab().size()); }},
    Command{"getDataRange", [](const Order& order) { return engine::ToJsonText(order.Tab()); }},
    Command{"getRange",
            [](const Order& order) {
              // Zero or negative sizes are refused by Number before any cell is read.
              return engine::ToJsonText(order.Cut(order.Number("width"), order.Number("height")));
            }},
    Command{"getRow", [](const Order& order) { return engine::ToJsonText(order.Cut(order.Number("width"), 1)[0]); }},
    Command{"getCol",
            [](const Order& order) {
              Cells column;
              // A width of 1 gives each row exactly one cell, so row[0] exists even past the end
              // of the tab.
              for (const Cells& row : order.Cut(1, order.Number("height"))) column.push_back(row[0]);
              return engine::ToJsonText(column);
            }},
    Command{"getValue", [](const Order& order) { return order.Cut(1, 1)[0][0]; }},
    Command{"setRange", [](const Order& order) { return order.Paste(Values<Grid>(order)), std::string(); }},
    Command{"setRow", [](const Order& order) { return order.Paste({Values<Cells>(order)}), std::string(); }},
    Command{"setCol", [](const Order& order) { return order.Paste(InColumn(Values<Cells>(order))), std::string(); }},
    Command{"setValue", [](const Order& order) { return order.Paste({{order.Text("value")}}), std::string(); }},
    // These files have no colours.
    Command{"setColor", [](const Order& order) { return order.Tab(), std::string(); }},
};

// What goes wrong is told as such scripts do it: by a page for people.
Reply Run(Visit& visit) {
  const Order order{{.query = ReadQuery(visit.request.body)},
                    std::filesystem::absolute(visit.Told("folder", "build/sheets"))};
  const std::string name = order.Text("order");
  // The note is set before the command runs, so a refused order is named too.
  visit.note = name;
  try {
    // The throws of Order and of the commands all end in the catch below, which answers with the
    // default status 200. A caller must tell failure by the page in place of JSON.
    const auto command = std::ranges::find(commands, name, &Command::name);
    if (command == commands.end()) throw std::invalid_argument("there is no command '" + name + "'");
    const GoogleData answer{
        .sheetName = order.Text("sheetName"), .order = name, .result = "success", .value = command->run(order)};
    // Orders for no particular tab, such as getSheetNames, have no path to print.
    if (!answer.sheetName.empty()) visit.note += " " + order.Path();
    return {.body = engine::ToJsonText(answer)};
  } catch (const std::exception& error) {
    visit.note += fmt::format(" refused: {}", error.what());
    return {.body = fmt::format("<html><body><div>Exception: {}</div></body></html>", error.what())};
  }
}

}  // namespace

// The document's id is anything but empty.
extern const Service sheets{.name = "sheets",
                            .settings = {"SheetScriptUrl", "SheetDocumentId"},
                            .words = {{"folder=build/sheets", "where the spreadsheets lie"}},
                            .rows = {{"POST", "*", Run}}};

}  // namespace town
