// Checks on any input whatever: what JSON accepts, it writes so that it reads back the same, and
// so do the numbers, times and texts inside.

#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"

#include <cstdlib>

static void Check(bool good) {
  if (!good) std::abort();
}

template <class T>
static void CheckText(const std::string& text) {
  T value, again;
  // Text that T refuses is no failure. What it accepts is compared as a value and not as text, so
  // another spelling of the same number may come back.
  if (FromText(text, value)) Check(FromText(ToText(value), again) && again == value);
}

static void CheckValue(const Json& json) {
  const std::string text = json.Text();
  CheckText<Decimal>(text);
  CheckText<DateTime>(text);
  CheckText<TimeSpan>(text);
  CheckText<double>(text);
  Check(Join(Letters(ToUpper(text)), "").size() >= LetterCount(text));
  // 7 is the fallback for what cannot be read as a Long, so a real 7 goes unchecked as well.
  if (json.Long(7) != 7) Check(json.Decimal().ToLong() == json.Long());

  for (const Json& item : json) CheckValue(item);
  for (const auto& [name, value] : json.Members()) {
    // Compares addresses: the lookup must find this very member, so a name kept twice would abort.
    Check(&json[name] == &value);
    CheckValue(value);
  }
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::SetLevel(LogLevel::Silent);
  std::string error;
  const auto json = Json::Parse({reinterpret_cast<const char*>(data), size}, &error);
  Check(json.has_value() == error.empty());
  if (!json) return 0;

  const std::string written = json->Write();
  // A text that fails to parse gives an empty optional, which equals no Json, so the next line may
  // dereference.
  Check(Json::Parse(written) == json);
  Check(Json::Parse(written)->Write() == written);
  Check(Json::Parse(json->WritePretty()) == json);
  CheckValue(*json);
  return 0;
}
