/*
 * Passes every read and write by key straight to the one settings store and keeps no copy, so
 * other code that uses the store sees the same values. The fallback goes along with the read, and
 * nothing is written when it is used.
 */
#include "app/player/Prefs.h"

#include "engine/play/Settings.h"

int Prefs::GetInt(std::string_view key, int fallback) {
  return static_cast<int>(Settings::store().GetInt(key, fallback));
}
void Prefs::SetInt(std::string_view key, int value) {
  Settings::store().SetInt(key, value);
}
float Prefs::GetFloat(std::string_view key, float fallback) {
  // A float holds about seven digits: a stored 16777217 comes back as 16777216.
  return static_cast<float>(Settings::store().GetFraction(key, fallback));
}
void Prefs::SetFloat(std::string_view key, float value) {
  Settings::store().SetFraction(key, value);
}
std::string Prefs::GetString(std::string_view key, std::string_view fallback) {
  return Settings::store().GetText(key, fallback);
}
void Prefs::SetString(std::string_view key, std::string_view value) {
  Settings::store().SetText(key, value);
}
Json Prefs::GetJson(std::string_view key) {
  return Settings::store().GetJson(key);
}
bool Prefs::HasKey(std::string_view key) {
  return Settings::store().Has(key);
}
void Prefs::DeleteKey(std::string_view key) {
  Settings::store().Remove(key);
}
