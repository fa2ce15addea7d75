#include "app/player/CKeystash.h"

#include "app/player/Prefs.h"
#include "app/player/PrefsSerializationManager.h"
#include "app/support/KVQDateTime.h"
#include "engine/data/Cipher.h"
#include "engine/data/Json.h"
#include "engine/play/Settings.h"

#include <optional>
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

static std::optional<std::string> Read(std::string_view key) {
  const std::string stored = Prefs::GetString(key);
  return stored.empty() ? std::nullopt : Decrypt(stored, Password(), key);
}

std::optional<std::string> CKeystash::Plain(std::string_view key) {
  return Read(key);
}

template <class T>
static T Get(std::string_view key, T fallback) {
  if (const auto text = Read(key)) FromText(*text, fallback);
  return fallback;
}

std::string CKeystash::GetString(std::string_view key, std::string_view fallback) {
  return Read(key).value_or(std::string(fallback));
}

Json CKeystash::GetJson(std::string_view key) {
  return Json::Parse(GetString(key)).value_or(Json());
}
void CKeystash::SetJson(std::string_view key, const Json& value) {
  SetString(key, value.Write());
}
DateTime CKeystash::GetTime(std::string_view key) {
  return GetTime(key, DateTime::Earliest());
}
DateTime CKeystash::GetTime(std::string_view key, DateTime fallback) {
  return KVQDateTime::ParseInvariant(GetString(key), fallback);
}
void CKeystash::SetTime(std::string_view key, DateTime time) {
  SetString(key, KVQDateTime::SerializeInvariant(time));
}

void CKeystash::SetString(std::string_view key, std::string_view value) {
  // The same text looks different each time it is enciphered; what did not change is not written.
  if (Read(key) != value) Prefs::SetString(key, Encrypt(value, Password(), key));
}

int CKeystash::GetInt(std::string_view key, int fallback) {
  return Get(key, fallback);
}
void CKeystash::SetInt(std::string_view key, int value) {
  SetString(key, ToText(value));
}
int64_t CKeystash::GetLong(std::string_view key, int64_t fallback) {
  return Get(key, fallback);
}
void CKeystash::SetLong(std::string_view key, int64_t value) {
  SetString(key, ToText(value));
}
float CKeystash::GetFloat(std::string_view key, float fallback) {
  return Get(key, fallback);
}
void CKeystash::SetFloat(std::string_view key, float value) {
  SetString(key, ToText(value));
}

bool CKeystash::GetBool(std::string_view key, bool fallback) {
  return GetInt(key, fallback) == 1;
}
void CKeystash::SetBool(std::string_view key, bool value) {
  SetInt(key, value);
}

double CKeystash::GetDouble(std::string_view key, double fallback) {
  FromText(Prefs::GetString(key), fallback);
  return fallback;
}
void CKeystash::SetDouble(std::string_view key, double value) {
  Prefs::SetString(key, ToText(value));
}

bool CKeystash::HasKey(std::string_view key) {
  return Prefs::HasKey(key);
}
void CKeystash::DeleteKey(std::string_view key) {
  Prefs::DeleteKey(key);
}
void CKeystash::DeleteAll() {
  Settings::store().Clear();
}
void CKeystash::Save() {
  PrefsSerializationManager::SaveKeystash();
}
