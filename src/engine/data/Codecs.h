#pragma once

#include <optional>
#include <string>
#include <string_view>

// Bytes stand in std::string. What reads foreign input gives nothing when that is damaged.
namespace engine {

std::string Gzip(std::string_view bytes);
std::optional<std::string> Gunzip(std::string_view packed);
// Without header and check sum.
std::string Deflate(std::string_view bytes);
std::optional<std::string> Inflate(std::string_view packed);

std::string Md5(std::string_view bytes);
std::string Sha256(std::string_view bytes);
std::string HexText(std::string_view bytes);  // lower case

// A text with a check at its end that tells of any change, and back: nothing for what has none or was changed.
std::string WithCheck(std::string_view text);
std::optional<std::string> Checked(std::string_view stored);

// AES in CBC mode. A key of 16, 24 or 32 bytes, a start vector of 16; others throw. Zero fill adds nothing to whole
// blocks and stays in the deciphered text.
enum class CipherPadding { Pkcs7, Zeros };
std::string AesEncipher(std::string_view plain, std::string_view key, std::string_view vector,
                        CipherPadding padding = CipherPadding::Pkcs7);
std::optional<std::string> AesDecipher(std::string_view enciphered, std::string_view key, std::string_view vector,
                                       CipherPadding padding = CipherPadding::Pkcs7);

std::string Base64(std::string_view bytes);
enum class Base64Reading { Strict, SkipWhiteSpace };
std::optional<std::string> FromBase64(std::string_view text, Base64Reading reading = Base64Reading::Strict);

// Everything but letters, digits and "-._~", with upper-case digits.
std::string UrlEscape(std::string_view text);
// As forms are sent: "+" for a space, lower-case digits; "-._!*()" stay.
std::string FormEscape(std::string_view text);
std::string UrlUnescape(std::string_view text, bool plusIsSpace = false);

// From the system's secure source, never from a seed.
std::string SecureBytes(std::size_t count);
// "0f8fad5b-d9cb-469f-a165-70867728950e"
std::string NewGuid();

}  // namespace engine
