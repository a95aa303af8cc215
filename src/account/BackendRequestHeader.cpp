/*
 * Builds a request's headers as a list of pairs; the constructor fills in the usual ones, and
 * callers can replace them afterwards.
 */
#include "account/BackendRequestHeader.h"

#include <algorithm>

#include "account/VantorHelper.h"
#include "platform/Profile.h"

namespace vantor {

BackendRequestHeader::BackendRequestHeader(const std::string& accessToken) {
  SetHeader(CONTENT_TYPE, "application/json");
  SetHeader(USER_ID, VantorHelper::UserId().value_or(Profile::VID()));
  const std::string& token = accessToken.empty() ? VantorHelper::AccessToken() : accessToken;
  // With no token given and none in the session, the header is left out, not sent empty.
  if (!token.empty()) SetHeader(AUTHORIZATION, "Bearer " + token);
}

void BackendRequestHeader::SetHeader(const std::string& key, std::string value) {
  // Keys are compared letter for letter, so "userid" would be added beside "userId".
  const auto header = std::ranges::find(headers_, key, &engine::HttpHeaders::value_type::first);
  if (header == headers_.end())
    headers_.emplace_back(key, std::move(value));
  else
    header->second = std::move(value);
}

bool BackendRequestHeader::ContainsKey(const std::string& key) const {
  return std::ranges::count(headers_, key, &engine::HttpHeaders::value_type::first) > 0;
}

}  // namespace vantor
