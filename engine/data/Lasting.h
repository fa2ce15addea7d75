#pragma once
// What static variables add to, whichever of them comes first. It outlives them all.
//
//   static inline Lasting<Steps<>> AwardsArrived;
//   static inline Lasting<Question<bool>> HasWindows{"BackButtonSceneController.HasWindows"};
//   ...
//   AwardsArrived().Run();

#include <string_view>
#include <type_traits>

template <class T>
class Lasting {
 public:
  constexpr Lasting() = default;
  constexpr explicit Lasting(const char* name) : name_(name) {}

  T& operator()() { return value_ ? *value_ : *(value_ = New()); }

 private:
  T* New() const {
    if constexpr (std::is_constructible_v<T, std::string_view>)
      return new T(name_);
    else
      return new T;
  }

  const char* name_ = "";  // GCC would set up a string_view too late
  T* value_ = nullptr;
};
