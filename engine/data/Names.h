#pragma once
// Names of enumeration values, both ways, for saving, sending, templates and logs:
//
//   enum class Booster { None = 0, Hint = 5, Shuffle };
//   ENUM_NAMES(Booster, None, Hint, Shuffle)
//
// Where a name differs from the code's, write the table yourself:
//
//   template <> struct EnumNames<Booster> {
//     static constexpr EnumName<Booster> kAll[] = {{Booster::None, "none"}, ...};
//   };

#include "engine/data/ForEach.h"
#include "engine/data/Text.h"

#include <array>
#include <optional>
#include <string>
#include <string_view>

template <class E>
struct EnumName {
  E value;
  std::string_view name;
};

template <class E>
struct EnumNames;

template <class E>
concept NamedEnum = requires {
  EnumNames<E>::kAll;
};

// Empty for a number that has no name.
template <NamedEnum E>
constexpr std::string_view NameOf(E value) {
  for (const auto& entry : EnumNames<E>::kAll) {
    if (entry.value == value) return entry.name;
  }
  return {};
}

template <NamedEnum E>
constexpr std::optional<E> ValueOf(std::string_view name) {
  for (const auto& entry : EnumNames<E>::kAll) {
    if (entry.name == name) return entry.value;
  }
  return std::nullopt;
}

// All values, in the order of the table.
template <NamedEnum E>
constexpr auto ValuesOf() {
  std::array<E, std::size(EnumNames<E>::kAll)> values{};
  for (size_t i = 0; i < values.size(); ++i) values[i] = EnumNames<E>::kAll[i].value;
  return values;
}

// The name, or the number when it has none. Reading takes both, but only values of the table.
template <NamedEnum E>
std::string ToText(E value) {
  const std::string_view name = NameOf(value);
  return name.empty() ? ToText(static_cast<int64_t>(value)) : std::string(name);
}

template <NamedEnum E>
bool FromText(std::string_view text, E& value) {
  std::optional<E> found = ValueOf<E>(text);
  if (int64_t number; !found && FromText(text, number)) {
    for (const auto& entry : EnumNames<E>::kAll) {
      if (static_cast<int64_t>(entry.value) == number) found = entry.value;
    }
  }
  if (found) value = *found;
  return found.has_value();
}

#define ENUM_NAMES(Type, ...)                                                         \
  template <>                                                                         \
  struct EnumNames<Type> {                                                            \
    using enum Type;                                                                  \
    static constexpr EnumName<Type> kAll[] = {FOR_EACH(ENUM_NAMES_ROW, __VA_ARGS__)}; \
  };
#define ENUM_NAMES_ROW(value) {value, #value},
