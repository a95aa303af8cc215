/*
 * Enciphers small texts with AES-256-GCM under a key kept in a file of its own, and gives them out
 * as Base64. Both directions get their cipher from Begin, which fetches the key and makes one at
 * first need. Deciphering gives nothing when the text, its seal or the key does not fit.
 */
#include "engine/data/Secrets.h"

#include <openssl/evp.h>

#include <memory>
#include <stdexcept>

#include "engine/data/Codecs.h"
#include "engine/data/KeptFile.h"

namespace engine {

static constexpr std::string_view keyFile = "secret.key";
static constexpr std::size_t keySize = 32, nonceSize = 12, sealSize = 16;

static KeptFile KeyFile() { return {keyFile, keySize, FileReaders::Owner}; }

static std::string ReadKey() {
  if (const auto stored = KeyFile().Read()) return *stored;
  // A file that gives no key is moved to a unique name, not overwritten. What was enciphered under
  // another key gives nothing from now on.
  if (Files::Exists(keyFile)) Files::Move(keyFile, std::string(keyFile) + "." + NewGuid());
  const std::string key = SecureBytes(keySize);
  KeyFile().Write(key);
  return key;
}

// Read once, since many small things are enciphered.
static const std::string& Key() {
  static std::string key, home;
  // Another folder has another key, so a change of folder reads again. home is set last: if
  // ReadKey throws, the next call tries once more.
  if (home != Files::Folder()) {
    key = ReadKey();
    home = Files::Folder();
  }
  return key;
}

// OpenSSL wants unsigned bytes. The const is cast away for inputs too, which it only reads;
// outputs must be strings of the full size already.
static unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<unsigned char*>(const_cast<char*>(text.data()));
}

using Context = std::unique_ptr<EVP_CIPHER_CTX, void (*)(EVP_CIPHER_CTX*)>;
static Context Begin(std::string_view nonce, bool isEnciphering) {
  Context context(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  // Twelve bytes are the nonce length that GCM expects unless told otherwise.
  if (!EVP_CipherInit_ex(context.get(), EVP_aes_256_gcm(), nullptr, Bytes(Key()), Bytes(nonce), isEnciphering))
    throw std::runtime_error("the cipher failed");
  return context;
}

// The nonce, the seal that tells of any change, the enciphered bytes.
std::string Secrets::Encipher(std::string_view secret) {
  // A new one each time: GCM must not see a nonce twice under one key. So equal secrets give
  // different texts.
  const std::string nonce = SecureBytes(nonceSize);
  const Context context = Begin(nonce, true);
  std::string seal(sealSize, '\0'), enciphered(secret.size(), '\0');
  int size = 0, rest = 0;
  // GCM's output is as long as its input, and the seal exists only after the final step. Five
  // bytes become 12 + 16 + 5 = 33, which is 44 characters of Base64.
  if (!EVP_CipherUpdate(context.get(), Bytes(enciphered), &size, Bytes(secret), static_cast<int>(secret.size())) ||
      !EVP_CipherFinal_ex(context.get(), Bytes(enciphered) + size, &rest) ||
      !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_GET_TAG, sealSize, seal.data()))
    throw std::runtime_error("the cipher failed");
  return Base64(nonce + seal + enciphered);
}

std::optional<std::string> Secrets::Decipher(std::string_view stored) {
  const auto bytes = FromBase64(stored);
  // Exactly 28 bytes are an empty secret, fewer are none. The key file is asked for before Begin,
  // which could otherwise make a new key that fits nothing.
  if (!bytes || bytes->size() < nonceSize + sealSize || !KeyFile().Exists()) return std::nullopt;
  const std::string nonce = bytes->substr(0, nonceSize);
  std::string seal = bytes->substr(nonceSize, sealSize);
  const std::string enciphered = bytes->substr(nonceSize + sealSize);
  const Context context = Begin(nonce, false);
  std::string secret(enciphered.size(), '\0');
  int size = 0, rest = 0;
  // The seal must be set before the final step, which compares it. Until that succeeds the
  // deciphered bytes are unproven, so they are not returned.
  if (!EVP_CipherUpdate(context.get(), Bytes(secret), &size, Bytes(enciphered), static_cast<int>(enciphered.size())) ||
      !EVP_CIPHER_CTX_ctrl(context.get(), EVP_CTRL_GCM_SET_TAG, sealSize, seal.data()) ||
      EVP_CipherFinal_ex(context.get(), Bytes(secret) + size, &rest) <= 0)
    return std::nullopt;
  return secret;
}

}  // namespace engine
