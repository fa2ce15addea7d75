#pragma once
// Callback<R(Args...)> is a function value that knows whose it is, so that it can be compared,
// found again and skipped once its owner is gone. Event<Args...> is a list of them: the one way to
// let any number of listeners know. Buttons, tweens, requests and board hooks all take these.
//
//   clicked.Add(this, &Menu::Open);                  // found again by owner and function
//   clicked.Add(this, [this] { Open(); });           // leaves with its owner, or by Remove(this)
//   Callback<bool(int)> choice([](int i) { return i == 0; });

#include "engine/scene/Object.h"

#include <array>
#include <cstring>
#include <memory>
#include <type_traits>
#include <vector>

// The bytes of a member function pointer; enough to tell two of them apart.
struct MethodKey {
  std::array<char, 2 * sizeof(void*)> bytes{};
  bool set = false;

  template <class M>
  static MethodKey Of(M method) {
    static_assert(sizeof(M) <= sizeof(bytes));
    MethodKey key;
    std::memcpy(key.bytes.data(), &method, sizeof(M));
    key.set = true;
    return key;
  }
  bool operator==(const MethodKey&) const = default;
};

template <class Signature>
class Callback;

template <class R, class... Args>
class Callback<R(Args...)> {
 public:
  Callback() = default;
  Callback(std::nullptr_t) {}

  // A free function or a lambda without owner.
  template <class F>
  requires(std::is_invocable_r_v<R, F&, Args...> && !std::is_same_v<std::decay_t<F>, Callback>)
      Callback(F function)
      : call_(Make(std::move(function))) {}

  // A lambda that must not outlive `owner`.
  template <class F>
  requires std::is_invocable_r_v<R, F&, Args...> Callback(Object* owner, F function)
      : owned_(true), owner_(owner), call_(Make(std::move(function))) {}

  template <class T, class U, class... Params>
  requires std::is_base_of_v<U, T> Callback(T* owner, R (U::*method)(Params...))
      : owned_(true),
        owner_(owner),
        method_(MethodKey::Of(method)),
        call_(Make([owner, method](Args... args) -> R {
          return (owner->*method)(static_cast<Args>(args)...);
        })) {}

  // Does nothing, and gives an empty R, when unset or when the owner is gone.
  R operator()(Args... args) const {
    if (!*this) return R();
    const std::shared_ptr<Call> keep = call_;  // the call may replace this very callback
    return keep->Run(static_cast<Args>(args)...);
  }

  explicit operator bool() const { return call_ && (!owned_ || owner_); }
  Object* owner() const { return owner_; }
  Object* ownerRemains() const { return owner_.remains(); }  // for logs: maybe just destroyed
  bool owned() const { return owned_; }
  bool Is(const Object* owner, const MethodKey& method) const {
    return owner_ == owner && method_ == method;
  }
  // Same owner and function; two lambdas are the same only when one is a copy of the other.
  bool operator==(const Callback& other) const {
    return call_ == other.call_ || (method_.set && Is(other.owner_.get(), other.method_));
  }

 private:
  struct Call {
    virtual ~Call() = default;
    virtual R Run(Args... args) = 0;
  };
  template <class F>
  static std::shared_ptr<Call> Make(F function) {
    struct Holder final : Call {
      explicit Holder(F f) : f(std::move(f)) {}
      R Run(Args... args) override { return static_cast<R>(f(static_cast<Args>(args)...)); }
      F f;
    };
    return std::make_shared<Holder>(std::move(function));
  }

  bool owned_ = false;
  Ref<Object> owner_;
  MethodKey method_;
  std::shared_ptr<Call> call_;
};

using Action = Callback<void()>;

// Runs `run`, ends whatever it throws here and logs it with the path of `owner`. Everything that
// calls game code from the outside goes through this.
class Guard {
 public:
  static bool Run(const Object* owner, auto&& run) {
    try {
      run();
      return true;
    } catch (...) {
      Report(owner);
      return false;
    }
  }
  template <class... Args>
  static void Call(const Callback<void(Args...)>& callback, Args... args) {
    try {
      callback(args...);
    } catch (...) {
      Report(callback.ownerRemains());  // asked only now: the call may have deleted its owner
    }
  }

 private:
  static void Report(const Object* owner) noexcept;
};

// Listeners may add, remove and destroy while the event runs: one removed before its turn is not
// called, one added is called from the next time on. A listener that throws ends only itself.
template <class... Args>
class Event {
 public:
  using Listener = Callback<void(Args...)>;

  Event() = default;
  // A copy would share its listeners, and clearing one would empty both.
  Event(Event&&) = default;
  Event& operator=(Event&&) = default;

  void Add(Listener listener) { Open().listeners.push_back(std::move(listener)); }
  template <class T, class F>
  void Add(T* owner, F function) {
    Add(Listener(owner, function));
  }
  // Adds unless the same owner and function listen already.
  template <class T, class M>
  void AddOnce(T* owner, M method) {
    if (!Has(owner, method)) Add(owner, method);
  }
  // Replaces all listeners.
  void Set(auto... listener) {
    Clear();
    Add(std::move(listener)...);
  }

  template <class T, class M>
  void Remove(T* owner, M method) {
    RemoveIf([&](const Listener& l) { return l.Is(owner, MethodKey::Of(method)); });
  }
  void Remove(const Object* owner) {
    RemoveIf([&](const Listener& l) { return l.owned() && l.owner() == owner; });
  }
  void Remove(const Listener& listener) {
    RemoveIf([&](const Listener& l) { return l == listener; });
  }
  void Clear() {
    RemoveIf([](const Listener&) { return true; });
  }

  template <class T, class M>
  bool Has(T* owner, M method) const {
    return Any([&](const Listener& l) { return l.Is(owner, MethodKey::Of(method)); });
  }
  bool empty() const {
    return !Any([](const Listener&) { return true; });
  }

  void operator()(Args... args) {
    if (!list_) return;
    const std::shared_ptr<List> list = list_;  // the event itself may die in a listener
    ++list->running;
    for (size_t i = 0, count = list->listeners.size(); i < count; ++i) {
      const Listener listener = list->listeners[i];
      if (listener) Guard::Call<Args...>(listener, args...);
    }
    if (--list->running == 0) list->Tidy();
  }

 private:
  struct List {
    std::vector<Listener> listeners;
    int running = 0;

    void Tidy() {
      std::erase_if(listeners, [](const Listener& l) { return !l; });
    }
  };

  List& Open() {
    if (!list_) list_ = std::make_shared<List>();
    return *list_;
  }
  bool Any(auto matches) const {
    if (!list_) return false;
    for (const Listener& l : list_->listeners)
      if (l && matches(l)) return true;
    return false;
  }
  // While the event runs, a removed listener leaves an empty place, so that none is skipped.
  void RemoveIf(auto gone) {
    if (!list_) return;
    for (Listener& l : list_->listeners)
      if (gone(l)) l = nullptr;
    if (list_->running == 0) list_->Tidy();
  }

  std::shared_ptr<List> list_;
};
