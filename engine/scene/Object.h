#pragma once
// The base of everything that can die while others still hold it: scene objects, components and
// any plain object that wants to own listeners, routines or tweens. Hold such a thing in a
// Ref<T>: it reads as none from the moment the object is destroyed.

#include <type_traits>
#include <utility>

class Object;

// What outlives an object so that its Refs can tell. Shared by the object and its Refs.
struct Life {
  Object* object;  // none once the memory is gone
  bool alive;      // ends earlier: scene objects keep their memory until the end of the frame
  int holders;
};

class Object {
 public:
  Object() = default;
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  // False from the moment the object is destroyed, even while its last callbacks still run.
  bool alive() const { return !expired_; }

 protected:
  // From here on every Ref to this object reads as none. A plain object whose destructor lets
  // others run calls it there first.
  void Expire();

 private:
  friend class RefBase;
  Life* life_ = nullptr;  // made when the first Ref asks
  bool expired_ = false;
};

class RefBase {
 protected:
  RefBase() = default;
  explicit RefBase(Object* object);
  RefBase(const RefBase& other) : life_(other.life_) {
    if (life_) ++life_->holders;
  }
  RefBase(RefBase&& other) noexcept : life_(std::exchange(other.life_, nullptr)) {}
  RefBase& operator=(const RefBase& other) {
    if (other.life_) ++other.life_->holders;  // first, for a self-assignment
    Release();
    life_ = other.life_;
    return *this;
  }
  RefBase& operator=(RefBase&& other) noexcept {
    std::swap(life_, other.life_);
    return *this;
  }
  ~RefBase() { Release(); }

  bool lives() const { return life_ && life_->alive; }
  // Also a destroyed object, as long as its memory stands. For logs.
  Object* remains() const { return life_ ? life_->object : nullptr; }
  [[noreturn]] static void ThrowDead(const char* type);

 private:
  void Release();
  Life* life_ = nullptr;
};

// Using a dead or empty Ref with -> or * throws DeadRef; the engine ends that one callback and
// logs it. So test a Ref that may be empty, and rely on the others.
template <class T>
class Ref : private RefBase {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : RefBase(object), object_(object) {}
  template <class U>
  requires std::is_convertible_v<U*, T*> Ref(const Ref<U>& other)
      : Ref(static_cast<T*>(other.get())) {}

  T* get() const { return lives() ? object_ : nullptr; }
  explicit operator bool() const { return lives(); }
  T* operator->() const {
    if (!lives()) ThrowDead(__PRETTY_FUNCTION__);
    return object_;
  }
  T& operator*() const { return *operator->(); }
  operator T*() const { return get(); }  // compares, too
  using RefBase::remains;

 private:
  T* object_ = nullptr;
};
