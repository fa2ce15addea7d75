/*
 * Encrypt and Decrypt are mirror images over one packed layout, and both get their key from
 * KeyFor, which derives it from the password once and then serves it from a table shared by the
 * threads. PrepareCipher fills that table ahead of time by running Encrypt on a thread of its own.
 * The digests share one helper that turns raw bytes into hexadecimal. PublicKeyOf stands apart and
 * only takes a certificate to pieces.
 */
#include "engine/data/Cipher.h"

#include "engine/data/Text.h"

#include <array>
#include <map>
#include <memory>
#include <mutex>
#include <openssl/evp.h>
#include <openssl/hmac.h>
#include <openssl/rand.h>
#include <openssl/x509.h>
#include <stdexcept>
#include <thread>

namespace {

// Protected text: kForm, then base64 of nonce, enciphered text and tag (AES-256-GCM).
constexpr std::string_view kForm = "1:";
// This is the length GCM expects by default, so neither direction sets one on the context.
constexpr size_t kNonceSize = 12;
constexpr size_t kTagSize = 16;
// Fixed, because the key must be the same in the next run without anything stored beside it.
constexpr std::string_view kSalt = "word-games settings 1";
// The count goes into the key, as the salt does: with another one, texts stored earlier no longer
// open.
constexpr int kIterations = 50'000;

using Key = std::array<unsigned char, 32>;
using CipherContext = std::unique_ptr<EVP_CIPHER_CTX, decltype(&EVP_CIPHER_CTX_free)>;

const unsigned char* Bytes(std::string_view text) {
  return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* Bytes(std::string& text) {
  return reinterpret_cast<unsigned char*>(text.data());
}

Key KeyFor(std::string_view password) {
  static std::mutex mutex;
  // Never destroyed: a thread may be at work here when the program ends.
  static auto& keys = *new std::map<std::string, Key, std::less<>>;
  // Held during the derivation too, so a second caller with the same password waits for the first
  // and then finds the key in the table.
  const std::lock_guard lock(mutex);
  if (const auto known = keys.find(password); known != keys.end()) return known->second;
  Key key;
  if (!PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), Bytes(kSalt), int(kSalt.size()),
                         kIterations, EVP_sha256(), int(key.size()), key.data())) {
    throw std::runtime_error("No key could be derived");
  }
  keys.emplace(password, key);
  return key;
}

std::string Digest(std::string_view data, const EVP_MD* kind) {
  std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
  unsigned size = 0;
  EVP_Digest(data.data(), data.size(), digest.data(), &size, kind, nullptr);
  return ToHex({reinterpret_cast<const char*>(digest.data()), size});
}

}  // namespace

std::string Encrypt(std::string_view text, std::string_view password, std::string_view context) {
  // One buffer holds all three parts, so nothing is joined later. A text of 5 bytes takes 12 + 5 +
  // 16 = 33, which is 44 letters of base64 and 46 with the form in front.
  std::string packed(kNonceSize + text.size() + kTagSize, '\0');
  unsigned char* nonce = Bytes(packed);
  unsigned char* body = nonce + kNonceSize;
  unsigned char* tag = body + text.size();
  const Key key = KeyFor(password);
  const CipherContext cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int size = 0;
  // The order matters: the context goes in first, with no output buffer, which makes it
  // authenticated but not enciphered. In GCM the final call writes no bytes, but the tag can only
  // be fetched after it.
  const bool ok =
      RAND_bytes(nonce, kNonceSize) == 1 &&
      EVP_EncryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), nonce) &&
      EVP_EncryptUpdate(cipher.get(), nullptr, &size, Bytes(context), int(context.size())) &&
      EVP_EncryptUpdate(cipher.get(), body, &size, Bytes(text), int(text.size())) &&
      EVP_EncryptFinal_ex(cipher.get(), tag, &size) &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_GET_TAG, kTagSize, tag);
  if (!ok) throw std::runtime_error("A text could not be enciphered");
  return std::string(kForm) + ToBase64(packed);
}

std::optional<std::string> Decrypt(std::string_view protectedText, std::string_view password,
                                   std::string_view context) {
  if (!protectedText.starts_with(kForm)) return std::nullopt;
  const std::string_view code = protectedText.substr(kForm.size());
  std::optional<std::string> packed = FromBase64(code);
  // The size check also keeps the subtraction below from wrapping round. Exactly 28 bytes are
  // valid and give an empty text.
  if (!packed || packed->size() < kNonceSize + kTagSize) return std::nullopt;
  // The last letter has bits to spare: several texts stand for the same bytes, one is ours.
  if (ToBase64(*packed) != code) return std::nullopt;
  std::string text(packed->size() - kNonceSize - kTagSize, '\0');
  unsigned char* nonce = Bytes(*packed);
  unsigned char* body = nonce + kNonceSize;
  unsigned char* tag = body + text.size();
  const Key key = KeyFor(password);
  const CipherContext cipher(EVP_CIPHER_CTX_new(), EVP_CIPHER_CTX_free);
  int size = 0;
  // The text is already written before the tag is compared, which happens in the final call. Until
  // that succeeds the bytes are unproven, so they are returned only after the check of ok.
  const bool ok =
      EVP_DecryptInit_ex(cipher.get(), EVP_aes_256_gcm(), nullptr, key.data(), nonce) &&
      EVP_DecryptUpdate(cipher.get(), nullptr, &size, Bytes(context), int(context.size())) &&
      EVP_DecryptUpdate(cipher.get(), Bytes(text), &size, body, int(text.size())) &&
      EVP_CIPHER_CTX_ctrl(cipher.get(), EVP_CTRL_GCM_SET_TAG, kTagSize, tag) &&
      EVP_DecryptFinal_ex(cipher.get(), tag, &size) > 0;
  if (!ok) return std::nullopt;
  return text;
}

void PrepareCipher(const std::string& password) {
  // Enciphering makes the library load its cipher too.
  std::thread([password] { Encrypt({}, password); }).detach();
}

std::string Sha256(std::string_view data) {
  return Digest(data, EVP_sha256());
}
std::string Sha512(std::string_view data) {
  return Digest(data, EVP_sha512());
}
std::string Sha1(std::string_view data) {
  return Digest(data, EVP_sha1());
}
std::string Md5(std::string_view data) {
  return Digest(data, EVP_md5());
}

std::string HmacSha256(std::string_view data, std::string_view key) {
  std::array<unsigned char, EVP_MAX_MD_SIZE> digest;
  unsigned size = 0;
  HMAC(EVP_sha256(), key.data(), int(key.size()), Bytes(data), data.size(), digest.data(), &size);
  return ToHex({reinterpret_cast<const char*>(digest.data()), size});
}

std::optional<std::string> PublicKeyOf(std::string_view certificate) {
  // Reading moves this pointer past what was parsed, hence a variable of its own.
  const unsigned char* from = Bytes(certificate);
  X509* const read = d2i_X509(nullptr, &from, long(certificate.size()));
  if (!read) return std::nullopt;
  unsigned char* bytes = nullptr;
  // Given a null pointer, the library allocates the output itself, so it must be released with
  // OPENSSL_free. The inner key still belongs to the certificate, which is therefore freed last.
  const int size = i2d_X509_PUBKEY(X509_get_X509_PUBKEY(read), &bytes);
  std::optional<std::string> key;
  if (size > 0) key.emplace(reinterpret_cast<const char*>(bytes), size_t(size));
  OPENSSL_free(bytes);
  X509_free(read);
  return key;
}
