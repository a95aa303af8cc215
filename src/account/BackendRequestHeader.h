#pragma once

#include <string>

#include "engine/net/Http.h"

namespace vantor {

// What every JSON service of the studio learns of a request: whose it is, and by which right.
//   WebRequestHelper::Post(url, json, 15, BackendRequestHeader().Headers())
class BackendRequestHeader {
 public:
  static constexpr const char* CONTENT_TYPE = "Content-Type";
  static constexpr const char* CONTENT_ENCODING = "Content-Encoding";
  static constexpr const char* USER_ID = "userId";
  static constexpr const char* AUTHORIZATION = "Authorization";

  // Without an access token that of the session counts. Before there is an account, the device stands for it.
  explicit BackendRequestHeader(const std::string& accessToken = {});

  const engine::HttpHeaders& Headers() const { return headers_; }
  // Adds it, or gives it another value.
  void SetHeader(const std::string& key, std::string value);
  bool ContainsKey(const std::string& key) const;

 private:
  engine::HttpHeaders headers_;
};

}  // namespace vantor
using vantor::BackendRequestHeader;
