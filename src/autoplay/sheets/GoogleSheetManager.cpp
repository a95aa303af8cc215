/*
 * Turns each operation on a spreadsheet into a form posted to one web script, and the script's
 * JSON reply into a TSNResult. Run puts the order and the document's id in front of the fields and
 * hands the form to Post. Ask goes the same way, then lets Read convert the text in `value` into
 * the type wanted, while operations that go through Run alone return the whole GoogleData. A
 * failed request or an answer marked "error" travels up as a Fail result with its message.
 */
#include "autoplay/sheets/GoogleSheetManager.h"

#include "engine/data/Text.h"
#include "engine/net/Http.h"
#include "foundation/TSNLogger.h"
#include "net/ServiceAddress.h"

using engine::HttpField;

using Cells = GoogleSheetManager::Cells;
using Grid = GoogleSheetManager::Grid;
template <class T>
using Answer = GoogleSheetManager::Answer<T>;

// ---- the exchange ----

// A script that fails answers with a page for people, in which its reason stands between tags.
static std::string GetErrorMsg(const std::string& page) {
  static constexpr std::string_view sign = "Exception: ";
  const std::size_t from = page.find(sign);
  if (from == page.npos) return page;
  const std::string reason = page.substr(from + sign.size());
  // Cuts at the next tag: "Exception: No tab<br>" gives "No tab". Without a "<", find returns npos
  // and substr keeps all the rest.
  return engine::Trimmed(reason.substr(0, reason.find('<')));
}

template <class T>
static TSNResult<T> Failed(std::string why) {
  // The data are a default T that only fills the place, so look at HasError before using them.
  return {TSNResultType::Fail, std::move(why), {}};
}

// A script may take minutes, so nothing ends the wait but the connection.
static Answer<GoogleData> Post(std::vector<HttpField> form) {
  TSNLogger::Log("sending request...");
  const engine::HttpCall call =
      engine::Http::Send({.method = "POST", .url = ServiceAddress("SheetScriptUrl"), .form = std::move(form)});
  co_await call.Ended();
  const engine::HttpReply& reply = call.Reply();
  if (!reply.IsSuccess()) {
    // Where the exchange left no error text, the status number stands in for it, as in "status
    // 404".
    const std::string why = reply.error.empty() ? "status " + std::to_string(reply.status) : reply.error;
    TSNLogger::LogWarning("the spreadsheet's script: " + why);
    co_return Failed<GoogleData>(why);
  }
  TSNLogger::Log("done: True");
  if (GoogleSheetManager::logResponse) TSNLogger::Log("respond: " + reply.body);
  if (reply.body.empty()) co_return Failed<GoogleData>("there is no answer");
  GoogleData data;
  try {
    engine::ReadJsonText(reply.body, data);
  } catch (const engine::JsonError& error) {
    TSNLogger::LogError(engine::FormatText("json deserialize error: {0}, respond text={1}", error.what(), reply.body));
    // A body that cannot be read becomes an ordinary answer marked "error", so the check below
    // covers it together with errors that the script reports in JSON. Assigning a whole new object
    // also drops whatever was filled in before the exception.
    data = {.result = "error", .msg = GetErrorMsg(reply.body)};
  }
  const bool hasFailed = data.result == "error";
  co_return TSNResult(hasFailed ? TSNResultType::Fail : TSNResultType::Success, data.msg, data);
}

// Takes the task by value, so that the coroutine's own frame holds it during the wait.
template <class T>
static Answer<T> Read(Answer<GoogleData> reply) {
  const TSNResult<GoogleData> data = co_await reply;
  if (data.HasError()) co_return Failed<T>(data.Message);
  const std::string& value = data.Data.value;
  // An empty value counts as a failure, so commands that may rightly answer with nothing must go
  // through Run.
  if (value.empty()) {
    TSNLogger::Log("result.value == null");
    co_return Failed<T>("there is no value");
  }
  // Numbers and bool are converted from a Json built from the string; other types parse the string
  // itself as JSON, such as ["a","b"] for Cells.
  if constexpr (std::is_arithmetic_v<T>) {
    T number;
    engine::FromJson(engine::Json(value), number);
    co_return number;
  } else {
    co_return engine::FromJsonText<T>(value);
  }
}

// This is no coroutine: the form is complete before Post receives it, so order and fields, often
// temporaries of the caller, need not outlive this call.
Answer<GoogleData> GoogleSheetManager::Run(const std::string& order, const Fields& fields) const {
  std::vector<HttpField> form = {{.name = "order", .value = order}, {.name = "sheetId", .value = sheetId_}};
  for (const auto& [name, value] : fields) form.push_back({.name = name, .value = value});
  return Post(std::move(form));
}
// Also no coroutine, for the same reason: Run has used order and fields up by the time Read gets
// the task.
template <class T>
Answer<T> GoogleSheetManager::Ask(const std::string& order, const Fields& fields) const {
  return Read<T>(Run(order, fields));
}

using Field = std::pair<std::string, std::string>;

static Field Number(std::string name, int value) { return {std::move(name), std::to_string(value)}; }

// The fields shared by commands that start at a cell; `more` adds what differs. At("A", 3, 1,
// {Number("width", 2)}) gives sheetName=A, row=3, col=1, width=2.
static std::vector<Field> At(const std::string& sheetName, int row, int col, std::initializer_list<Field> more = {}) {
  std::vector<Field> fields = {{"sheetName", sheetName}, Number("row", row), Number("col", col)};
  fields.insert(fields.end(), more);
  return fields;
}

// ---- tabs ----

Answer<Cells> GoogleSheetManager::GetSheetNames() const { return Ask<Cells>("getSheetNames"); }
Answer<bool> GoogleSheetManager::HasSheet(const std::string& sheetName) const {
  return Ask<bool>("hasSheet", {{"sheetName", sheetName}});
}
Answer<GoogleData> GoogleSheetManager::CreateSheet(const std::string& sheetName) const {
  return Run("createSheet", {{"sheetName", sheetName}});
}
Answer<GoogleData> GoogleSheetManager::CreateSheetIfNotExist(const std::string& sheetName) const {
  return Run("createSheetIfNotExist", {{"sheetName", sheetName}});
}
Answer<GoogleData> GoogleSheetManager::DeleteSheetIfExist(const std::string& sheetName) const {
  return Run("deleteSheetIfExist", {{"sheetName", sheetName}});
}

// ---- cells ----

Answer<int> GoogleSheetManager::GetLastRow(const std::string& sheetName) const {
  return Ask<int>("getLastRow", {{"sheetName", sheetName}});
}
// A failure passes through unchanged, with its message. Otherwise the next row is given: 0 from an
// empty tab becomes 1.
static Answer<int> Behind(Answer<int> last) {
  const TSNResult<int> row = co_await last;
  co_return row.HasError() ? row : row.Data + 1;
}
// The row is free as of the script's answer; a command under way beside this one may fill it
// before the caller writes.
Answer<int> GoogleSheetManager::GetFirstEmptyRow(const std::string& sheetName) const {
  return Behind(GetLastRow(sheetName));
}
Answer<Grid> GoogleSheetManager::GetDataRange(const std::string& sheetName) const {
  return Ask<Grid>("getDataRange", {{"sheetName", sheetName}});
}
// Mind the order of the numbers: row comes before column, but width before height.
Answer<Grid> GoogleSheetManager::GetRange(const std::string& sheetName, int row, int col, int width, int height) const {
  return Ask<Grid>("getRange", At(sheetName, row, col, {Number("width", width), Number("height", height)}));
}
Answer<Cells> GoogleSheetManager::GetRow(const std::string& sheetName, int row, int col, int width) const {
  return Ask<Cells>("getRow", At(sheetName, row, col, {Number("width", width)}));
}
Answer<Cells> GoogleSheetManager::GetColumn(const std::string& sheetName, int row, int col, int height) const {
  return Ask<Cells>("getCol", At(sheetName, row, col, {Number("height", height)}));
}
// Goes through Run and not Ask, so an empty cell is no failure here; its content is in `value` of
// the data.
Answer<GoogleData> GoogleSheetManager::GetValue(const std::string& sheetName, int row, int col) const {
  return Run("getValue", At(sheetName, row, col));
}

// The whole grid travels as one JSON text, a list of rows such as [["a","b"],["c","d"]].
Answer<GoogleData> GoogleSheetManager::SetRange(const std::string& sheetName, int row, int col,
                                                const Grid& values) const {
  return Run("setRange", At(sheetName, row, col, {{"value", engine::ToJsonText(values)}}));
}
// Sends a flat list, ["a","b"], where SetRange sends a list of lists.
Answer<GoogleData> GoogleSheetManager::SetRow(const std::string& sheetName, int row, int col,
                                              const Cells& values) const {
  return Run("setRow", At(sheetName, row, col, {{"value", engine::ToJsonText(values)}}));
}
Answer<GoogleData> GoogleSheetManager::SetColumn(const std::string& sheetName, int row, int col,
                                                 const Cells& values) const {
  return Run("setCol", At(sheetName, row, col, {{"value", engine::ToJsonText(values)}}));
}
// The text goes out as it is, without the JSON quotes that the list commands add.
Answer<GoogleData> GoogleSheetManager::SetValue(const std::string& sheetName, int row, int col,
                                                const std::string& value) const {
  return Run("setValue", At(sheetName, row, col, {{"value", value}}));
}
// The colour takes the field `value`, which holds the content in the other writing commands.
Answer<GoogleData> GoogleSheetManager::SetColor(const std::string& sheetName, int row, int col, int width, int height,
                                                const std::string& color) const {
  return Run("setColor", At(sheetName, row, col, {Number("width", width), Number("height", height), {"value", color}}));
}
