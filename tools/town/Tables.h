#pragma once

#include <flatbuffers/flatbuffers.h>

#include <stdexcept>

#include "tools/town/Service.h"

// Rows whose question and answer are enciphered tables, as the game's own servers speak:
//   {"POST", "/getUserGrade", Table<GetGrade>}
//   static flatbuffers::Offset<GradeResp> GetGrade(Visit& visit, const GradeReq& question, TableBuilder& answer)
namespace town {

using TableBuilder = flatbuffers::FlatBufferBuilder;

// With the key of the game's settings. Throws for what is no such text.
std::vector<std::uint8_t> OpenTable(const Visit& visit);
std::string SealTable(const Visit& visit, const TableBuilder& table);

template <class Answer, class Question>
Reply AnswerWithTable(flatbuffers::Offset<Answer> (*function)(Visit&, const Question&, TableBuilder&), Visit& visit) {
  const std::vector<std::uint8_t> bytes = OpenTable(visit);
  if (!flatbuffers::Verifier(bytes.data(), bytes.size()).VerifyBuffer<Question>(nullptr))
    throw std::invalid_argument("the question is a broken table");
  TableBuilder answer;
  answer.Finish(function(visit, *flatbuffers::GetRoot<Question>(bytes.data()), answer));
  return {.body = SealTable(visit, answer)};
}
template <auto function>
Reply Table(Visit& visit) {
  return AnswerWithTable(function, visit);
}

}  // namespace town
