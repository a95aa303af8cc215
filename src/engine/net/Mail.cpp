/*
 * Sends one mail over SMTP with libcurl's multi interface, a little in each frame. `SendMail`
 * checks the addresses and the network, then keeps a `Delivery` in its coroutine and calls `Move`
 * once a frame until that gives an outcome. The constructor of `Delivery` sets up the whole
 * transfer, and its members hold what curl merely points to until the end.
 */
#include "engine/net/Mail.h"

#include <curl/curl.h>

#include <algorithm>
#include <array>
#include <cstdlib>
#include <memory>
#include <optional>

#include "engine/core/World.h"
#include "engine/data/Codecs.h"
#include "engine/data/Date.h"
#include "engine/net/Http.h"

namespace engine {

namespace {

bool IsPlain(std::string_view text) {
  return std::ranges::all_of(text, [](char letter) { return letter >= ' ' && letter <= '~'; });
}

// Headers are plain; other words stand in them in pieces of their own, none of which ends within a letter.
std::string HeaderText(std::string_view text) {
  if (IsPlain(text)) return std::string(text);
  // 45 bytes make 60 letters of Base64, and 12 more around them give 72, within the 75 that a
  // piece may have.
  constexpr std::size_t longest = 45;
  std::string words;
  while (!text.empty()) {
    // Steps back while the next piece would begin inside a letter: with 44 plain letters and a
    // two-byte "é", 45 falls between its bytes, so the cut moves to 44.
    std::size_t size = std::min(longest, text.size());
    while (size < text.size() && size > 1 && (text[size] & 0xC0) == 0x80) --size;
    words += (words.empty() ? "=?UTF-8?B?" : " =?UTF-8?B?") + Base64(text.substr(0, size)) + "?=";
    text.remove_prefix(size);
  }
  return words;
}

// A mail on its way.
class Delivery {
 public:
  Delivery(const MailServer& server, const Mail& mail) {
    // Port 465 is enciphered from the first byte. On others the talk begins plain and
    // `CURLUSESSL_ALL` demands the change to TLS, or the transfer fails before the password is
    // sent.
    const std::string scheme = server.port == 465 ? "smtps://" : "smtp://";
    Set(CURLOPT_URL, (scheme + server.host + ":" + std::to_string(server.port)).c_str());
    Set(CURLOPT_PROTOCOLS_STR, "smtp,smtps");
    Set(CURLOPT_USE_SSL, long{CURLUSESSL_ALL});
    // Certificates that this machine trusts for the while; the library would look at its own list alone.
    if (const char* trusted = std::getenv("SSL_CERT_FILE")) Set(CURLOPT_CAINFO, trusted);
    Set(CURLOPT_NOSIGNAL, 1L);
    Set(CURLOPT_CONNECTTIMEOUT, patience);
    Set(CURLOPT_SERVER_RESPONSE_TIMEOUT, patience);
    // Less than one byte a second for `patience` seconds ends the transfer, so a large mail may
    // take longer as long as it moves.
    Set(CURLOPT_LOW_SPEED_LIMIT, 1L);
    Set(CURLOPT_LOW_SPEED_TIME, patience);
    Set(CURLOPT_ERRORBUFFER, reason_.data());
    Set(CURLOPT_USERNAME, server.account.c_str());
    Set(CURLOPT_PASSWORD, server.password.c_str());
    Set(CURLOPT_MAIL_FROM, mail.from.c_str());
    // Curl copies the texts it is given as options but not the lists, so these stay members.
    to_.reset(curl_slist_append(nullptr, mail.to.c_str()));
    Set(CURLOPT_MAIL_RCPT, to_.get());
    for (const std::string& line :
         {"Date: " + Date::UtcNow().Text("ddd, dd MMM yyyy HH:mm:ss '+0000'"), "From: " + mail.from, "To: " + mail.to,
          "Subject: " + HeaderText(mail.subject),
          "Message-ID: <" + NewGuid() + mail.from.substr(std::min(mail.from.find('@'), mail.from.size())) + ">"})
      headers_.reset(curl_slist_append(headers_.release(), line.c_str()));
    Set(CURLOPT_HTTPHEADER, headers_.get());
    Add(mail.text, "text/plain; charset=utf-8");
    for (const Mail::File& file : mail.files)
      curl_mime_filename(Add(file.content, "application/octet-stream"), HeaderText(file.name).c_str());
    Set(CURLOPT_MIMEPOST, content_.get());
    curl_multi_add_handle(line_.get(), easy_.get());
  }
  // Curl wants a transfer taken off its multi handle before either is cleaned up, so this comes
  // ahead of the members' own ends.
  ~Delivery() { curl_multi_remove_handle(line_.get(), easy_.get()); }
  Delivery(const Delivery&) = delete;

  // Gives how it ended, once it has.
  std::optional<MailOutcome> Move() {
    // A stepped frame takes no time, traffic does.
    if (!World::Current().clock.IsLive()) curl_multi_poll(line_.get(), nullptr, 0, 20, nullptr);
    int open = 0;
    curl_multi_perform(line_.get(), &open);
    // Null while the transfer runs. There is one transfer, so the first message is its end.
    const CURLMsg* end = curl_multi_info_read(line_.get(), &open);
    if (!end) return std::nullopt;
    const CURLcode code = end->data.result;
    return MailOutcome{code == CURLE_OK, code == CURLE_OK ? ""
                                         : reason_[0]     ? reason_.data()
                                                          : curl_easy_strerror(code)};
  }

 private:
  template <auto free>
  struct Free {
    void operator()(auto* one) const { free(one); }
  };
  template <class T, auto free>
  using Held = std::unique_ptr<T, Free<free>>;
  static constexpr long patience = 30;  // seconds

  // `curl_easy_setopt` takes its value untyped and reads numbers as `long`, so callers must pass
  // just that, as in `1L`.
  void Set(CURLoption option, auto value) { curl_easy_setopt(easy_.get(), option, value); }
  curl_mimepart* Add(const std::string& content, const char* type) {
    curl_mimepart* part = curl_mime_addpart(content_.get());
    curl_mime_data(part, content.data(), content.size());
    curl_mime_type(part, type);
    curl_mime_encoder(part, "base64");
    return part;
  }

  std::array<char, CURL_ERROR_SIZE> reason_{};
  Held<CURLM, curl_multi_cleanup> line_{curl_multi_init()};
  Held<CURL, curl_easy_cleanup> easy_{curl_easy_init()};
  // Made from `easy_`, so it has to be declared after it.
  Held<curl_mime, curl_mime_free> content_{curl_mime_init(easy_.get())};
  Held<curl_slist, curl_slist_free_all> to_, headers_;
};

}  // namespace

Task<MailOutcome> SendMail(MailServer server, Mail mail) {
  for (const std::string& address : {mail.from, mail.to})
    if (address.find('@') == address.npos || !IsPlain(address) || address.find_first_of(" <>") != address.npos)
      co_return MailOutcome{.error = "an address is malformed"};
  if (CurrentReachability() == Reachability::None) co_return MailOutcome{.error = "there is no network"};
  Delivery delivery(server, mail);
  std::optional<MailOutcome> outcome;
  while (!(outcome = delivery.Move())) co_await NextFrame();
  co_return *outcome;
}

}  // namespace engine
