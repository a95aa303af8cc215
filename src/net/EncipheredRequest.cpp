/*
 * Asks a service by an address that ends in an enciphered query, and deciphers what it answers.
 * Get joins the pairs to one text, has Encipher turn it into the last value of the address and
 * waits up to three seconds. A failed request is logged and gives an empty text.
 */
#include "net/EncipheredRequest.h"

#include "config/Configuration.h"
#include "engine/data/Codecs.h"
#include "foundation/TSNLogger.h"
#include "net/WebRequestHelper.h"

// One text is key and start vector, as the services expect it.
static std::string Key() { return Configuration::Get<std::string>("RequestKey", {}); }

std::string EncipheredRequest::Encipher(const std::string& query) {
  // Base64 may contain "+", "/" and "=", which have a meaning of their own in an address, so the
  // escaping comes last.
  return engine::FormEscape(engine::Base64(engine::AesEncipher(query, Key(), Key())));
}

// The services count letters, not bytes: behind the usual fill may stand zeros.
static std::string Decipher(const std::string& text) {
  const std::string bytes = engine::FromBase64(text).value_or("");
  std::string plain = engine::AesDecipher(bytes, Key(), Key(), engine::CipherPadding::Zeros).value_or("");
  // For nothing but zeros the search gives npos, and npos + 1 wraps to 0, which empties the text.
  plain.resize(plain.find_last_not_of('\0') + 1);
  // The last byte tells the length of the fill: "hello" in a block of 16 is followed by eleven
  // bytes of value 11, and those are cut off.
  const std::size_t fill = plain.empty() ? 0 : static_cast<unsigned char>(plain.back());
  if (fill == 0 || fill > 16 || fill > plain.size()) throw std::invalid_argument("the answer is spoilt");
  plain.resize(plain.size() - fill);
  return plain;
}

Task<std::string> EncipheredRequest::Get(std::string url, Query query) {
  constexpr float timeOut = 3;
  std::string text;
  for (const auto& [name, value] : query) text += (text.empty() ? "" : "&") + name + "=" + value;
  const auto [error, answer] = co_await WebRequestHelper::Get(url + Encipher(text), timeOut);
  if (error.IsSuccess()) co_return Decipher(answer);
  TSNLogger::Log("EncipheredRequest: " + error.text);
  co_return std::string();
}
