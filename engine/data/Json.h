#pragma once
// A JSON value: null, true or false, a number, a text, an array or an object. Used for everything
// that comes from or goes to a server and for the larger saved records. Members keep their order
// and numbers their exact text. Copies are cheap: they share their contents until one is changed.

#include "engine/data/Text.h"

#include <concepts>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

class Decimal;
struct JsonMember;

class Json {
 public:
  enum class Kind : uint8_t { Null, Bool, Number, Text, Array, Object };

  Json() = default;
  Json(std::nullptr_t) {}
  Json(std::string_view text);
  Json(const std::string& text) : Json(std::string_view(text)) {}
  Json(const char* text) : Json(std::string_view(text)) {}
  Json(double number);  // null when it is not finite, which JSON cannot say
  Json(float number);
  Json(const ::Decimal& number);
  template <std::same_as<bool> T>
  Json(T value) : kind_(Kind::Bool), text_(value ? "true" : "false") {}
  template <std::integral T>
  requires(!std::same_as<T, bool> && !std::same_as<T, char>) Json(T number)
      : kind_(Kind::Number), text_(ToText(number)) {}
  static Json EmptyArray();
  static Json EmptyObject();

  // Nothing when the text is not one whole JSON value; the error says what and where.
  static std::optional<Json> Parse(std::string_view text, std::string* error = nullptr);
  std::string Write() const;        // one line, the same bytes for the same value
  std::string WritePretty() const;  // two spaces a level, for people

  Kind kind() const { return kind_; }
  bool IsNull() const { return kind_ == Kind::Null; }
  bool IsArray() const { return kind_ == Kind::Array; }
  bool IsObject() const { return kind_ == Kind::Object; }

  // The value, or the fallback when it does not fit: absent, another kind, a fraction asked as a
  // whole number, out of range. Numbers and truth values may also have come as text.
  int Int(int fallback = 0) const;
  int64_t Long(int64_t fallback = 0) const;
  double Double(double fallback = 0) const;
  bool Bool(bool fallback = false) const;
  std::string Text(std::string_view fallback = {}) const;
  ::Decimal Decimal() const;
  ::Decimal Decimal(const ::Decimal& fallback) const;

  // A null value when there is no such member or item.
  const Json& operator[](std::string_view name) const;
  const Json& operator[](size_t index) const;
  bool Has(std::string_view name) const;

  size_t size() const;  // items of an array, members of an object
  bool empty() const { return size() == 0; }
  const Json* begin() const;  // the items of an array; nothing for other kinds
  const Json* end() const;
  // for (const auto& [name, value] : json.Members())
  const std::vector<JsonMember>& Members() const;

  // A null value becomes an object by Set or Edit, an array by Add. On any other wrong kind they
  // log an error and change nothing.
  Json& Set(std::string_view name, Json value);  // a known name keeps its place
  Json& Set(size_t index, Json value);
  Json& Add(Json item);
  Json& AddLatest(Json item, size_t most);  // the first ones beyond so many go
  bool Remove(std::string_view name);
  bool Remove(size_t index);
  // The member itself, to be changed in place; a new null one when absent. Use it at once: it
  // lives until this object changes or is copied.
  Json& Edit(std::string_view name);

  // Objects are equal whatever the order of their members; numbers when their text is (1 != 1.0).
  bool operator==(const Json& other) const;

  friend std::string ToText(const Json& json) { return json.Write(); }

 private:
  struct Contents;
  class Reader;

  Contents* Own(Kind kind);  // contents nobody else shares, or none when of another kind
  void WriteTo(std::string& out, int indent) const;

  Kind kind_ = Kind::Null;
  std::string text_;  // of a bool, number or text
  std::shared_ptr<Contents> contents_;
};

bool FromText(std::string_view text, Json& value);

struct JsonMember {
  std::string name;
  Json value;
};

// An array of what any list holds: Json().Set("found", JsonList(words))
Json JsonList(const auto& values) {
  Json list = Json::EmptyArray();
  for (const auto& value : values) list.Add(value);
  return list;
}
