#pragma once
// As<T>(component): what dynamic_cast<T*> gives, at a small part of its price. The engine and the
// games look for components by type all the time, and dynamic_cast goes through the names of a
// class and its bases each time. Here the way from a class to T is found once and kept.
// For the main thread, which all components belong to.

#include <cstddef>
#include <cstdint>
#include <limits>
#include <type_traits>
#include <typeinfo>

namespace casts {

struct Known {
  const std::type_info* from = nullptr;
  const void* to = nullptr;  // a mark of T's own
  std::ptrdiff_t offset = 0;
};

constexpr std::ptrdiff_t kNone = std::numeric_limits<std::ptrdiff_t>::min();
constexpr size_t kKept = 1 << 12;
inline Known known[kKept];  // a new one takes the place of an old one

template <class T>
inline char markOf = 0;

}  // namespace casts

template <class T, class C>
auto As(C* component) {
  using Found = std::conditional_t<std::is_const_v<C>, const T, T>;
  if (!component) return static_cast<Found*>(nullptr);
  if constexpr (std::is_convertible_v<C*, Found*>) {
    return static_cast<Found*>(component);
  } else {
    using casts::kNone;
    const std::type_info* const from = &typeid(*component);
    const void* const to = &casts::markOf<std::remove_const_t<T>>;
    const auto hash = reinterpret_cast<uintptr_t>(from) / 8 + reinterpret_cast<uintptr_t>(to) * 61;
    casts::Known& known = casts::known[hash % casts::kKept];
    auto* const start =
        reinterpret_cast<std::conditional_t<std::is_const_v<C>, const char, char>*>(component);
    if (known.from != from || known.to != to) {
      Found* const found = dynamic_cast<Found*>(component);
      known = {from, to, found ? reinterpret_cast<decltype(start)>(found) - start : kNone};
    }
    return known.offset == kNone ? nullptr : reinterpret_cast<Found*>(start + known.offset);
  }
}
