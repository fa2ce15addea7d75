#pragma once
// Hooks belong to the whole program. A test that changes some keeps them first, and they are back
// as they were when it is over:
//
//   const Kept hooks_{LevelHooks::Get()};

template <class T>
class Kept {
 public:
  explicit Kept(T& value) : value_(value), before_(value) {}
  ~Kept() { value_ = before_; }
  Kept(const Kept&) = delete;

 private:
  T& value_;
  const T before_;
};
