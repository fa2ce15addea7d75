/*
 * Keeps a whole list in one text setting, in one of three forms: packed behind a base64 header
 * whose first byte tells the type, as a JSON list, or as numbers with commas. Each reader
 * understands only its own form, so a key must be read as it was written. Damaged packed lists are
 * logged and come back empty.
 */
#include "app/player/KeystashX.h"

#include "engine/data/Log.h"

#include <algorithm>

// ---- packed lists ----

static constexpr char kInts = 1, kTexts = 3;  // the first byte of the header

static void LogCorrupt(std::string_view key) {
  Log::Error("Corrupt preference file for ", key);
}

// What follows the first byte; nothing when that names another type.
static std::string Unpack(std::string_view packed, char type, std::string_view key) {
  const std::string bytes = FromBase64(packed).value_or("");
  if (bytes.empty()) {
    LogCorrupt(key);
  } else if (bytes.front() != type) {
    Log::Error(key, type == kTexts ? " is not a string array" : " is not an int array");
  } else {
    return bytes.substr(1);
  }
  return {};
}

std::vector<std::string> KeystashX::GetStringArray(std::string_view key) {
  if (!Prefs::HasKey(key)) return {};
  const std::string stored = Prefs::GetString(key);
  size_t at = stored.find('|');
  std::vector<std::string> values;
  for (const char length : Unpack(stored.substr(0, at), kTexts, key)) {
    // A plain char may be signed, and lengths above 127 would turn negative.
    const auto size = static_cast<unsigned char>(length);
    // Without a '|' `at` is npos and at + 1 would wrap to 0, so that is tested first.
    if (at >= stored.size() || at + 1 + size > stored.size()) {
      LogCorrupt(key);
      return {};
    }
    values.push_back(stored.substr(at + 1, size));
    // `at` stays one before the next text: at first on the '|', then on the last character taken.
    at += size;
  }
  return values;
}

bool KeystashX::SetStringArray(std::string_view key, const std::vector<std::string>& values) {
  std::string header(1, kTexts);
  for (const std::string& value : values) {
    // A length has one byte in the header. Nothing is written on failure, so the old list stays.
    if (value.size() > 255) {
      Log::Error("Strings cannot be longer than 255 characters when setting ", key);
      return false;
    }
    header += static_cast<char>(value.size());
  }
  // {"ab", "c"} has the header bytes 3, 2, 1 and becomes "AwIB|abc". Base64 has no '|', so the
  // first one ends the header even if texts contain more.
  Prefs::SetString(key, ToBase64(header) + "|" + Join(values, ""));
  return true;
}

std::vector<int> KeystashX::GetIntArray(std::string_view key, int fallback, int fallbackLength) {
  // The fallback is for a missing key only; a damaged list doesn't get it.
  if (!Prefs::HasKey(key))
    return std::vector<int>(static_cast<size_t>(std::max(fallbackLength, 0)), fallback);
  const std::string bytes = Unpack(Prefs::GetString(key), kInts, key);
  if (bytes.size() % 4 != 0) {
    LogCorrupt(key);
    return {};
  }

  std::vector<int> values(bytes.size() / 4);
  // The bytes are those in memory, as SetIntArray took them, so both sides rely on four-byte ints
  // and the same byte order.
  std::ranges::copy(bytes, reinterpret_cast<char*>(values.data()));
  return values;
}

bool KeystashX::SetIntArray(std::string_view key, const std::vector<int>& values) {
  std::string bytes(1, kInts);
  bytes.append(reinterpret_cast<const char*>(values.data()), 4 * values.size());
  Prefs::SetString(key, ToBase64(bytes));
  return true;
}

// ---- JSON lists ----

std::vector<std::string> CryptoKeystashX::GetStringArray(std::string_view key) {
  std::vector<std::string> values;
  for (const Json& item : Prefs::GetJson(key))
    if (!item.IsNull()) values.push_back(item.Text());
  return values;
}

bool CryptoKeystashX::SetStringArray(std::string_view key, const std::vector<std::string>& values) {
  Prefs::SetJson(key, JsonList(values));
  return true;
}

std::vector<int> KeystashExtension::GetIntArray(std::string_view key, int fallback,
                                                int fallbackLength) {
  // Asked only for its fallback list, as the key is missing.
  if (!Prefs::HasKey(key)) return KeystashX::GetIntArray(key, fallback, fallbackLength);
  std::vector<int> values;
  // Pieces that are no number are skipped: "3,x,5," gives 3 and 5.
  for (const std::string& piece : Split(Prefs::GetString(key), ",", EmptyParts::Drop))
    if (int value; FromText(piece, value)) values.push_back(value);
  return values;
}

void KeystashExtension::SetIntArray(std::string_view key, const std::vector<int>& values) {
  std::string text;
  for (const int value : values) text += ToText(value) + ",";
  Prefs::SetString(key, text);
}
