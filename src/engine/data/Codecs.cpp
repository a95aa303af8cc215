#include "engine/data/Codecs.h"

#include <fmt/format.h>
#include <openssl/evp.h>
#include <openssl/rand.h>
#include <zlib.h>

#include <algorithm>
#include <array>
#include <memory>
#include <stdexcept>

namespace engine {

namespace {

constexpr int plainWindow = -15;           // no header, no check sum
constexpr int gzipWindow = 15 + 16;        // a gzip header and a CRC
constexpr std::size_t largest = 1u << 28;  // what an unpacked text may grow to

Bytef* In(std::string_view bytes) { return reinterpret_cast<Bytef*>(const_cast<char*>(bytes.data())); }

std::string Pack(std::string_view bytes, int window) {
  z_stream stream{};
  if (deflateInit2(&stream, Z_DEFAULT_COMPRESSION, Z_DEFLATED, window, 8, Z_DEFAULT_STRATEGY) != Z_OK)
    throw std::bad_alloc();
  const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, deflateEnd);
  std::string packed(deflateBound(&stream, bytes.size()), '\0');
  stream.next_in = In(bytes);
  stream.avail_in = static_cast<uInt>(bytes.size());
  stream.next_out = In(packed);
  stream.avail_out = static_cast<uInt>(packed.size());
  if (deflate(&stream, Z_FINISH) != Z_STREAM_END) throw std::runtime_error("the bytes could not be packed");
  packed.resize(stream.total_out);
  return packed;
}

std::optional<std::string> Unpack(std::string_view packed, int window) {
  z_stream stream{};
  if (inflateInit2(&stream, window) != Z_OK) throw std::bad_alloc();
  const std::unique_ptr<z_stream, int (*)(z_stream*)> end(&stream, inflateEnd);
  stream.next_in = In(packed);
  stream.avail_in = static_cast<uInt>(packed.size());
  std::string bytes;
  std::array<char, 16384> part;
  int state = Z_OK;
  while (state == Z_OK && bytes.size() < largest) {
    stream.next_out = In({part.data(), part.size()});
    stream.avail_out = part.size();
    state = inflate(&stream, Z_NO_FLUSH);
    bytes.append(part.data(), part.size() - stream.avail_out);
  }
  if (state != Z_STREAM_END) return std::nullopt;
  return bytes;
}

std::string Digest(std::string_view bytes, const EVP_MD* kind) {
  std::string digest(EVP_MAX_MD_SIZE, '\0');
  unsigned size = 0;
  if (!EVP_Digest(bytes.data(), bytes.size(), In(digest), &size, kind, nullptr))
    throw std::runtime_error("the digest failed");
  digest.resize(size);
  return digest;
}

enum class Direction { Decipher, Encipher };

std::optional<std::string> Aes(std::string_view bytes, std::string_view key, std::string_view vector, bool isPadded,
                               Direction direction) {
  const EVP_CIPHER* cipher = key.size() == 16   ? EVP_aes_128_cbc()
                             : key.size() == 24 ? EVP_aes_192_cbc()
                             : key.size() == 32 ? EVP_aes_256_cbc()
                                                : nullptr;
  if (!cipher || vector.size() != 16)
    throw std::invalid_argument("a cipher needs a key of 16, 24 or 32 bytes and a start vector of 16");
  const std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)> context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  EVP_CipherInit_ex(context.get(), cipher, nullptr, In(key), In(vector), direction == Direction::Encipher);
  EVP_CIPHER_CTX_set_padding(context.get(), isPadded);
  std::string out(bytes.size() + 16, '\0');
  int size = 0, rest = 0;
  if (!EVP_CipherUpdate(context.get(), In(out), &size, In(bytes), static_cast<int>(bytes.size())) ||
      !EVP_CipherFinal_ex(context.get(), In(out) + size, &rest))
    return std::nullopt;
  out.resize(static_cast<std::size_t>(size + rest));
  return out;
}

constexpr std::string_view digits64 = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

constexpr std::array<signed char, 256> Values64() {
  std::array<signed char, 256> values{};
  values.fill(-1);
  for (std::size_t i = 0; i < digits64.size(); ++i)
    values[static_cast<unsigned char>(digits64[i])] = static_cast<signed char>(i);
  return values;
}

bool IsLetterOrDigit(char c) { return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z'); }

int HexValue(char c) {
  const char small = static_cast<char>(c | 32);
  return c >= '0' && c <= '9' ? c - '0' : small >= 'a' && small <= 'f' ? small - 'a' + 10 : -1;
}

}  // namespace

std::string Gzip(std::string_view bytes) { return Pack(bytes, gzipWindow); }
std::optional<std::string> Gunzip(std::string_view packed) { return Unpack(packed, gzipWindow); }
std::string Deflate(std::string_view bytes) { return Pack(bytes, plainWindow); }
std::optional<std::string> Inflate(std::string_view packed) { return Unpack(packed, plainWindow); }

std::string Md5(std::string_view bytes) { return Digest(bytes, EVP_md5()); }
std::string Sha256(std::string_view bytes) { return Digest(bytes, EVP_sha256()); }

std::string HexText(std::string_view bytes) {
  std::string text;
  text.reserve(2 * bytes.size());
  for (const char byte : bytes) fmt::format_to(std::back_inserter(text), "{:02x}", static_cast<unsigned char>(byte));
  return text;
}

static std::string CheckOf(std::string_view text) { return "#" + HexText(Sha256(text)).substr(0, 16); }

std::string WithCheck(std::string_view text) { return std::string(text) + CheckOf(text); }

std::optional<std::string> Checked(std::string_view stored) {
  const std::size_t checkSize = CheckOf("").size();
  if (stored.size() < checkSize) return std::nullopt;
  const std::string_view text = stored.substr(0, stored.size() - checkSize);
  return stored.substr(text.size()) == CheckOf(text) ? std::optional(std::string(text)) : std::nullopt;
}

std::string AesEncipher(std::string_view plain, std::string_view key, std::string_view vector, CipherPadding padding) {
  std::string bytes(plain);
  if (padding == CipherPadding::Zeros) bytes.resize((bytes.size() + 15) / 16 * 16, '\0');
  return Aes(bytes, key, vector, padding == CipherPadding::Pkcs7, Direction::Encipher).value();
}

std::optional<std::string> AesDecipher(std::string_view enciphered, std::string_view key, std::string_view vector,
                                       CipherPadding padding) {
  return Aes(enciphered, key, vector, padding == CipherPadding::Pkcs7, Direction::Decipher);
}

std::string Base64(std::string_view bytes) {
  std::string text;
  text.reserve((bytes.size() + 2) / 3 * 4);
  for (std::size_t i = 0; i < bytes.size(); i += 3) {
    const std::size_t count = std::min<std::size_t>(3, bytes.size() - i);
    unsigned group = 0;
    for (std::size_t k = 0; k < 3; ++k) group = group << 8 | (k < count ? static_cast<unsigned char>(bytes[i + k]) : 0);
    for (std::size_t k = 0; k < 4; ++k) text += k <= count ? digits64[group >> (18 - 6 * k) & 63] : '=';
  }
  return text;
}

std::optional<std::string> FromBase64(std::string_view text, Base64Reading reading) {
  static constexpr auto values = Values64();
  std::string bytes;
  unsigned group = 0;
  int count = 0, fill = 0;
  for (const char c : text) {
    if (reading == Base64Reading::SkipWhiteSpace && (c == ' ' || c == '\t' || c == '\r' || c == '\n')) continue;
    const int value = values[static_cast<unsigned char>(c)];
    if (c == '=' && count >= 2)
      ++fill;
    else if (value < 0 || fill > 0)
      return std::nullopt;
    group = group << 6 | static_cast<unsigned>(std::max(value, 0));
    if (++count < 4) continue;
    for (int k = 0; k < 3 - fill; ++k) bytes += static_cast<char>(group >> (16 - 8 * k) & 255);
    group = 0;
    count = 0;
  }
  if (count != 0) return std::nullopt;
  return bytes;
}

static std::string Escape(std::string_view text, std::string_view kept, bool isForm) {
  std::string escaped;
  for (const char c : text) {
    const auto byte = static_cast<unsigned char>(c);
    if (IsLetterOrDigit(c) || kept.find(c) != kept.npos)
      escaped += c;
    else if (isForm && c == ' ')
      escaped += '+';
    else
      escaped += isForm ? fmt::format("%{:02x}", byte) : fmt::format("%{:02X}", byte);
  }
  return escaped;
}

std::string UrlEscape(std::string_view text) { return Escape(text, "-._~", false); }
std::string FormEscape(std::string_view text) { return Escape(text, "-._!*()", true); }

std::string UrlUnescape(std::string_view text, bool plusIsSpace) {
  std::string plain;
  for (std::size_t i = 0; i < text.size(); ++i) {
    const bool isEscape =
        text[i] == '%' && i + 2 < text.size() && HexValue(text[i + 1]) >= 0 && HexValue(text[i + 2]) >= 0;
    if (isEscape) {
      plain += static_cast<char>(HexValue(text[i + 1]) * 16 + HexValue(text[i + 2]));
      i += 2;
    } else {
      plain += plusIsSpace && text[i] == '+' ? ' ' : text[i];
    }
  }
  return plain;
}

std::string SecureBytes(std::size_t count) {
  std::string bytes(count, '\0');
  if (RAND_bytes(In(bytes), static_cast<int>(count)) != 1) throw std::runtime_error("the system gives no secure bytes");
  return bytes;
}

std::string NewGuid() {
  std::string bytes = SecureBytes(16);
  bytes[6] = static_cast<char>((bytes[6] & 0x0F) | 0x40);  // version 4
  bytes[8] = static_cast<char>((bytes[8] & 0x3F) | 0x80);  // its variant
  std::string guid = HexText(bytes);
  for (const std::size_t place : {20, 16, 12, 8}) guid.insert(place, 1, '-');
  return guid;
}

}  // namespace engine
