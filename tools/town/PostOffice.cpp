/*
 * Runs a small mail server on this machine, with as much SMTP as a client needs to log in and hand
 * over a mail, and passes each mail on as a Letter. One thread runs the io_context: Listen accepts
 * connections there and starts a Serve coroutine for each, which talks through Say and Hear. A
 * connection goes from plain text through STARTTLS to the login, and only then to mails. Both
 * callbacks run on that thread too, so while one of them works, no other connection moves.
 */
#include "tools/town/PostOffice.h"

#include <openssl/pem.h>
#include <openssl/ssl.h>
#include <openssl/x509v3.h>

#include <boost/asio/awaitable.hpp>
#include <boost/asio/co_spawn.hpp>
#include <boost/asio/detached.hpp>
#include <boost/asio/ip/tcp.hpp>
#include <boost/asio/read_until.hpp>
#include <boost/asio/ssl.hpp>
#include <boost/asio/use_awaitable.hpp>
#include <boost/asio/write.hpp>
#include <thread>

#include "engine/data/Codecs.h"
#include "engine/data/Text.h"

namespace town {

namespace asio = boost::asio;
using asio::use_awaitable;
using asio::ip::tcp;

// ---- the mail ----

// Words that are not plain stand there in pieces: "=?UTF-8?B?...?= =?UTF-8?B?...?=".
std::string Letter::Subject() const {
  static constexpr std::string_view title = "\r\nSubject: ", begin = "=?UTF-8?B?", end = "?=";
  const std::size_t from = text.find(title) + title.size();
  std::string_view line = std::string_view(text).substr(from, text.find("\r\n", from) - from);
  if (!line.starts_with(begin)) return std::string(line);
  std::string words;
  // Each round cuts off all up to the next piece's content: "=?UTF-8?B?SGk=?= =?UTF-8?B?IQ==?="
  // gives "Hi", then "!", and the blank between them is dropped. A piece that cannot be decoded
  // adds nothing.
  for (std::size_t next = 0; next != line.npos; next = line.find(begin)) {
    line.remove_prefix(next + begin.size());
    words += engine::FromBase64(line.substr(0, line.find(end))).value_or("");
  }
  return words;
}

int Letter::FileCount() const {
  int count = 0;
  for (std::size_t place = 0; (place = text.find("filename=\"", place)) != text.npos; ++place) ++count;
  return count;
}

// ---- the office ----

namespace {

using Key = std::unique_ptr<EVP_PKEY, void (*)(EVP_PKEY*)>;
using Paper = std::unique_ptr<X509, void (*)(X509*)>;

// Proves the name to whoever trusts this very paper.
Paper Certify(EVP_PKEY* key) {
  Paper paper(X509_new(), X509_free);
  // Versions count from 0, so this is X.509 version 3, which extensions need.
  X509_set_version(paper.get(), 2);
  X509_gmtime_adj(X509_getm_notBefore(paper.get()), -86400);
  X509_gmtime_adj(X509_getm_notAfter(paper.get()), 365 * 86400);
  X509_set_pubkey(paper.get(), key);
  X509_NAME* who = X509_get_subject_name(paper.get());
  X509_NAME_add_entry_by_txt(who, "CN", MBSTRING_ASC, reinterpret_cast<const unsigned char*>("the town"), -1, -1, 0);
  // Issuer and subject are the same: the paper is signed with its own key, so a client has to be
  // given this certificate to trust it.
  X509_set_issuer_name(paper.get(), who);
  X509_EXTENSION* name = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:mail.localhost");
  // The paper keeps a copy, so the extension is freed here. Signing has to come last, because the
  // signature covers all that was set before.
  X509_add_ext(paper.get(), name, -1);
  X509_EXTENSION_free(name);
  X509_sign(paper.get(), key, EVP_sha256());
  return paper;
}

std::string TextOf(X509* paper) {
  const std::unique_ptr<BIO, int (*)(BIO*)> out(BIO_new(BIO_s_mem()), BIO_free);
  PEM_write_bio_X509(out.get(), paper);
  char* text = nullptr;
  // The text still belongs to the BIO, so it is copied into the result before the BIO goes.
  const long size = BIO_get_mem_data(out.get(), &text);
  return {text, static_cast<std::size_t>(size)};
}

}  // namespace

struct PostOffice::State {
  std::function<bool(const std::string&, const std::string&)> knows;
  std::function<void(const Letter&)> take;
  asio::io_context context{1};
  asio::ssl::context proof{asio::ssl::context::tls_server};
  // Port 0 lets the system choose a free one. The acceptor listens as soon as State exists, so
  // Port can answer before the thread runs.
  tcp::acceptor acceptor{context, {asio::ip::address_v4::loopback(), 0}};
  std::string certificate;
  std::thread thread;

  State() {
    const Key key(EVP_EC_gen("P-256"), EVP_PKEY_free);
    const Paper paper = Certify(key.get());
    certificate = TextOf(paper.get());
    // The context takes references of its own to certificate and key, so both may be released at
    // the end of this constructor.
    SSL_CTX_use_certificate(proof.native_handle(), paper.get());
    SSL_CTX_use_PrivateKey(proof.native_handle(), key.get());
  }

  asio::awaitable<void> Listen() {
    while (true) asio::co_spawn(context, Serve(co_await acceptor.async_accept(use_awaitable)), asio::detached);
  }

  // Takes the words by value, so that they live in the coroutine until the write is done.
  template <class Line>
  static asio::awaitable<void> Say(Line& line, std::string words) {
    words += "\r\n";
    co_await asio::async_write(line, asio::buffer(words), use_awaitable);
  }
  // Up to that end, without it.
  template <class Line>
  static asio::awaitable<std::string> Hear(Line& line, std::string& heard, std::string end = "\r\n") {
    // May read beyond the end mark; what is left stays in heard for the next call. From
    // "QUIT\r\nEH" it returns "QUIT" and keeps "EH", so one connection must go on using the same
    // string.
    const std::size_t size = co_await asio::async_read_until(line, asio::dynamic_buffer(heard), end, use_awaitable);
    const std::string words = heard.substr(0, size - end.size());
    heard.erase(0, size);
    co_return words;
  }

  // Ends with the connection, by an exception that nobody needs.
  asio::awaitable<void> Serve(tcp::socket socket) {
    asio::ssl::stream<tcp::socket> line(std::move(socket), proof);
    tcp::socket& open = line.next_layer();
    std::string heard;
    co_await Say(open, "220 mail.localhost");
    for (std::string words; words != "STARTTLS";) {
      words = co_await Hear(open, heard);
      const bool isGreeting = words.starts_with("EHLO");
      co_await Say(open, words == "STARTTLS" ? "220 now" : isGreeting ? "250 STARTTLS" : "530 not before STARTTLS");
    }
    heard.clear();  // nothing that was said in the open counts
    co_await line.async_handshake(asio::ssl::stream_base::server, use_awaitable);

    Letter letter;
    bool isKnown = false;
    while (true) {
      // Login is matched as a whole line: a client has to send "AUTH PLAIN" alone and wait for 334
      // before it sends the names.
      const std::string words = co_await Hear(line, heard), verb = words.substr(0, 4);
      if (verb == "EHLO") {
        co_await Say(line, "250 AUTH PLAIN");
      } else if (words == "AUTH PLAIN") {
        co_await Say(line, "334 ");
        // "\0account\0password"
        const std::string names = engine::FromBase64(co_await Hear(line, heard)).value_or("") + '\0';
        letter.account = names.c_str() + 1;
        // For "\0ada\0pw" the account is "ada" and the password starts at 3 + 2 = 5. The added
        // '\0' and the bound keep short or undecodable input inside the string: both then come out
        // empty or cut short.
        letter.password = names.substr(std::min(letter.account.size() + 2, names.size() - 1)).c_str();
        isKnown = knows(letter.account, letter.password);
        co_await Say(line, isKnown ? "235 welcome" : "535 wrong account or password");
      } else if (verb == "QUIT") {
        co_return co_await Say(line, "221 bye");
      } else if (!isKnown) {
        co_await Say(line, "530 who are you?");
      } else if (verb == "DATA") {
        co_await Say(line, "354 go on");
        // The break in front lets Subject find its title even in the first line of the mail.
        letter.text = "\r\n" + co_await Hear(line, heard, "\r\n.\r\n");
        // Comes before the reply, so a client that reads "250 taken" knows that the callback has
        // returned.
        take(letter);
        co_await Say(line, "250 taken");
      } else {
        co_await Say(line, verb == "MAIL" || verb == "RCPT" ? "250 fine" : "500 what?");
      }
    }
  }
};

PostOffice::PostOffice(std::function<bool(const std::string&, const std::string&)> knows,
                       std::function<void(const Letter&)> take)
    : state_(std::make_unique<State>()) {
  state_->knows = std::move(knows);
  state_->take = std::move(take);
  // Listen is queued before the thread starts, as run would return at once without work; the
  // callbacks are set earlier still, since the thread reads them.
  asio::co_spawn(state_->context, state_->Listen(), asio::detached);
  state_->thread = std::thread([this] { state_->context.run(); });
}

PostOffice::~PostOffice() {
  // Stops without waiting for open connections. The join has to finish before State is destroyed,
  // so the office must not be destroyed from within its own callbacks.
  state_->context.stop();
  state_->thread.join();
}

int PostOffice::Port() const { return state_->acceptor.local_endpoint().port(); }
const std::string& PostOffice::Certificate() const { return state_->certificate; }

}  // namespace town
