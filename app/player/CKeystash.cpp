#include "app/player/CKeystash.h"

#include "app/player/PrefsSerializationManager.h"
#include "engine/data/Cipher.h"

#include <random>

// Each install has its own password. It lies beside the values, so that they are never parted: this
// keeps out curious hands, not somebody who takes the program apart.
static std::string Password() {
  static constexpr std::string_view kKey = "keystash_password";
  std::string password = Prefs::GetString(kKey);
  if (password.empty()) {
    std::random_device random;
    for (int i = 0; i < 8; ++i) password += ToText(random());
    Prefs::SetString(kKey, password);
  }
  return password;
}

void CKeystash::PrepareKey() {
  if (!Settings::unopened()) PrepareCipher(Password());
}

std::optional<std::string> CKeystash::Plain(std::string_view key) {
  const std::string stored = Prefs::GetString(key);
  return stored.empty() ? std::nullopt : Decrypt(stored, Password(), key);
}

void CKeystash::SetString(std::string_view key, std::string_view value) {
  // The same text looks different each time it is enciphered; what did not change is not written.
  if (Plain(key) != value) Prefs::SetString(key, Encrypt(value, Password(), key));
}

void CKeystash::Save() {
  PrefsSerializationManager::SaveKeystash();
}
