#pragma once

#include <boost/describe/class.hpp>
#include <string>

#include "engine/data/Json.h"

// What the spreadsheet's script answers to a command. It repeats the command's place; `value` is what was asked for.
struct GoogleData {
  std::string sheetId, sheetName;
  int col = 0, row = 0, width = 0, height = 0;
  std::string order;
  std::string result, msg;  // "error" and why, when the script has failed
  std::string value;

  // For logs: a line for each member.
  std::string ToString() const {
    std::string text = "GoogleData: \n";
    for (const auto& [name, member] : engine::ToJson(*this).AsObject()) text += name + ": " + member.AsText() + "\n";
    return text;
  }
};
BOOST_DESCRIBE_STRUCT(GoogleData, (), (sheetId, sheetName, col, row, width, height, order, result, msg, value))
