/*
 * Carries the members of a described record to and from the settings and the server's JSON. The
 * marks of a field steer everything: each public method names one mark, ForEachMarked visits the
 * members that have it, and the text of the mark is the key or name to use. Write and Read turn
 * values into text and back for both sides, while Store and LoadStored choose the kind of setting.
 */
#include "app/player/EasySaver.h"

#include "app/player/CKeystash.h"
#include "app/player/Prefs.h"
#include "engine/data/DateTime.h"
#include "engine/data/Decimal.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"

#include <cassert>

// ---- one value ----

// None when the value is of another type.
template <class V>
static V* As(const ValueType& type, void* value) {
  // Types are told apart by the address of their description, so the cast happens only on an exact
  // match.
  return &type == &ValueTypeOf<V>() ? static_cast<V*>(value) : nullptr;
}

// A list becomes a JSON array with the text of each item; any other value is written by its own
// type.
static std::string Write(const ValueType& type, const void* value) {
  if (type.kind != ValueType::kList) return type.write(value);
  Json list = Json::EmptyArray();
  void* const items = const_cast<void*>(value);
  for (size_t i = 0; i < type.count(value); ++i) list.Add(type.item->write(type.at(items, i)));
  return list.Write();
}

static bool Read(const ValueType& type, void* value, std::string_view text) {
  if (type.kind != ValueType::kList) return type.read(text, value);
  const auto list = Json::Parse(text);
  // Checked before the resize, so text that is no array leaves the list as it was.
  if (!list || !list->IsArray()) return false;
  type.resize(value, list->size());
  for (size_t i = 0; i < list->size(); ++i) type.item->read((*list)[i].Text(), type.at(value, i));
  return true;
}

// LoadStored tests the types in the same order. Change both together, or a value is looked for in
// a form in which it was not stored.
static void Store(const Field& field, void* value, const std::string& key) {
  if (const int* number = As<int>(field.value(), value))
    Prefs::SetInt(key, *number);
  else if (const float* fraction = As<float>(field.value(), value))
    Prefs::SetFloat(key, *fraction);
  else if (field.Mark("secret"))
    CKeystash::SetString(key, Write(field.value(), value));
  else
    Prefs::SetString(key, Write(field.value(), value));
}

// False makes Load turn to the mark "if missing". A plain text that does not fit gets one more try
// if the member is a Decimal, as a whole number.
static bool LoadStored(const Field& field, void* value, const std::string& key) {
  if (!Prefs::HasKey(key)) return false;
  if (int* number = As<int>(field.value(), value))
    *number = Prefs::GetInt(key, *number);
  else if (float* fraction = As<float>(field.value(), value))
    *fraction = Prefs::GetFloat(key, *fraction);
  else if (field.Mark("secret"))
    return Read(field.value(), value, CKeystash::GetString(key));
  else if (Read(field.value(), value, Prefs::GetString(key)))
    return true;
  else if (Decimal* amount = As<Decimal>(field.value(), value))
    *amount = Prefs::GetInt(key);  // it may be a whole number
  else
    return Log::Error("The setting ", key, " cannot be read"), false;
  return true;
}

// ---- the record ----

EasySaver::EasySaver(std::type_index type, void* record)
    : type_(Type::Find(type)), record_(record) {
  assert(type_);  // the record describes itself in its .cpp
}

// The const covers the saver, not the record: visitors get a writable address, which Load and Take
// need.
template <class F>
void EasySaver::ForEachMarked(std::string_view mark, F&& visit) const {
  type_->ForEachField(record_, [&](const Field& field, void* record) {
    if (const std::string* name = field.Mark(mark)) visit(field, field.At(record), *name);
  });
}

void EasySaver::Load() {
  ForEachMarked("stored", [](const Field& field, void* value, const std::string& key) {
    if (LoadStored(field, value, key)) return;
    if (const std::string* usual = field.Mark("if missing")) Read(field.value(), value, *usual);
  });
}

// Load looks only under the key of "stored", so a member saved here is found again only if its
// "quick" mark names the same key.
void EasySaver::SoftSaveLite() const {
  ForEachMarked("quick", Store);
}

void EasySaver::SoftSaveFull() const {
  ForEachMarked("stored", Store);
}

// ---- the game server ----

static DateTime* AsSeconds(const Field& field, void* value) {
  return field.Mark("seconds") ? As<DateTime>(field.value(), value) : nullptr;
}

void EasySaver::AddHardSavesToDictionary(Json& upload) const {
  ForEachMarked("sent", [&](const Field& field, void* value, const std::string& name) {
    const DateTime* seconds = AsSeconds(field, value);
    upload.Set(name, seconds ? ToText(seconds->unixSeconds()) : Write(field.value(), value));
  });
}

// "a.b" stands in the object "a".
static const Json& Find(const Json& server, std::string_view name) {
  // Only the first dot divides: "a.b.c" is the member "b.c" of "a".
  const size_t dot = name.find('.');
  if (dot == name.npos) return server[name];
  return server[name.substr(0, dot)][name.substr(dot + 1)];
}

static bool ReadSent(const Field& field, void* value, std::string_view text) {
  Decimal number;
  if (DateTime* date = AsSeconds(field, value)) {
    // Read as a Decimal, so parts of a second survive: "1.5" becomes 1500 milliseconds.
    if (!FromText(text, number)) return false;
    *date = DateTime::FromUnixMilliseconds((number * 1000).ToLong());
    return true;
  }
  if (!field.Mark("if higher")) return Read(field.value(), value, text);
  Decimal ours;
  if (!FromText(text, number) || !FromText(Write(field.value(), value), ours)) return false;
  // A number that is not higher counts as read, so Take logs no error. With 50 here, 40 changes
  // nothing and 70 is taken.
  return number <= ours || Read(field.value(), value, text);
}

void EasySaver::Take(std::string_view mark, const Json& server) {
  ForEachMarked(mark, [&](const Field& field, void* value, const std::string& name) {
    const Json& found = Find(server, name);
    if (found.IsNull()) return;
    // Read expects text and parses lists itself, so whole objects and arrays are turned back into
    // JSON first.
    const bool whole = found.IsObject() || found.IsArray();
    if (!ReadSent(field, value, whole ? found.Write() : found.Text()))
      Log::Error("The server's ", name, " cannot be read");
  });
}
