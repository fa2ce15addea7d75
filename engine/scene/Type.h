#pragma once
// What a class tells about itself, once: its name, its fields and the functions that can be called
// by name. Templates fill fields by it, copies and saves go through it, notices find their function
// by it. A class describes itself beside its code, with its base:
//
//   DESCRIBE(WGSettingsPopup, KVQWindow) {
//     REQUIRED(closeButton, title);  // a template that leaves one out is reported as broken
//     FIELDS(rowHeight);
//     FUNCTIONS(OnServerSync);
//     Field("rows", &WGSettingsPopup::rows_);  // one that goes by another name
//   }
//
// Fields are public members of any type that Value.h knows: numbers, texts, enumerations with
// names, Vec2, Color, Decimal, DateTime, references to objects and components, assets, events, and
// vectors of these. Plain records describe themselves the same way, without a base.

#include "engine/data/ForEach.h"
#include "engine/scene/Component.h"
#include "engine/scene/Notices.h"
#include "engine/scene/Value.h"

#include <bit>
#include <cstddef>
#include <memory>
#include <string>
#include <string_view>
#include <typeindex>
#include <vector>

class Field {
 public:
  // `offset`: from the start of the class that declared the field.
  Field(std::string_view name, std::ptrdiff_t offset, const ValueType& value, bool required)
      : name_(name), offset_(offset), value_(&value), required_(required) {}

  const std::string& name() const { return name_; }
  const ValueType& value() const { return *value_; }
  bool required() const { return required_; }
  // Further facts about a field for those who save, send or show it ("saved" -> its key there).
  // None when the field has no such mark.
  const std::string* Mark(std::string_view mark) const;

  // `record` points to the class that declared the field.
  void* At(void* record) const { return static_cast<char*>(record) + offset_; }
  const void* At(const void* record) const { return At(const_cast<void*>(record)); }
  std::string Text(const void* record) const { return value_->write(At(record)); }
  bool SetText(void* record, std::string_view text) const { return value_->read(text, At(record)); }

 private:
  friend class Description;
  std::string name_;
  std::ptrdiff_t offset_;
  const ValueType* value_;
  bool required_;
  std::vector<std::pair<std::string, std::string>> marks_;
};

class Type {
 public:
  const std::string& name() const { return name_; }
  const Type* base() const;                            // none for a class without described base
  bool Is(const Type& other) const;                    // the same, or derived from it
  bool isComponent() const { return makeComponent_; }  // one that can be made

  // All fields, those of the base first; `visit(field, record)` gets the record as the class that
  // declared the field sees it.
  void ForEachField(void* record, auto&& visit) const {
    if (const Type* b = base()) b->ForEachField(ToBase(record), visit);
    for (const Field& field : fields_) visit(field, record);
  }
  // Turns `record` into the one that the field wants.
  const Field* FindField(std::string_view name, void*& record) const;
  // All described fields, of two components of this type.
  void CopyFields(const Component& from, Component& to, const CopyMap& copies) const;

  // Calls the function of that name; false when there is none. Base functions count.
  bool Call(void* record, std::string_view function, Notice* notice = nullptr) const;
  bool HasFunction(std::string_view function) const { return !FunctionName(function).empty(); }
  // The same name, as the type keeps it for ever; empty when there is no such function.
  std::string_view FunctionName(std::string_view function) const;

  // What fields and functions of this type take; none when the component is of another type.
  void* RecordOf(Component* component) const {
    return fromComponent_ ? fromComponent_(component) : component;
  }

  static const Type* Find(std::string_view name);
  static const Type* Find(std::type_index type);
  template <class T>
  static const Type* Of() {
    return Find(std::type_index(typeid(T)));
  }
  static std::string_view NameOf(std::type_index type, std::string_view signature);  // TypeName
  // The type that a component really has. One that never described itself gets a bare one, with
  // the fields and functions of the nearest class above it that did.
  static const Type& OfComponent(const Component& component);
  // What is wrong with the descriptions themselves: two classes of one name, a base that was never
  // described. Also in the log when the first type is looked up.
  static std::vector<std::string> Faults();

 private:
  template <class T, class Base>
  friend class Describe;
  friend class Description;
  friend class SceneObject;
  struct Function {
    std::string name;
    std::shared_ptr<struct AnyFunction> call;
  };
  friend struct TypeTable;
  static Type& Open(std::string_view name, std::type_index type);
  void CopyRecord(void* from, void* to, const CopyMap& copies) const;
  void* ToBase(void* record) const {
    return toBase_ ? toBase_(record) : base()->RecordOf(static_cast<Component*>(record));
  }

  std::string name_;
  std::type_index type_ = typeid(void);
  std::type_index baseType_ = typeid(void);
  mutable const Type* base_ = nullptr;  // found when first asked for: it may be described later
  Component* (*makeComponent_)() = nullptr;
  void* (*fromComponent_)(Component*) = nullptr;
  void* (*toBase_)(void*) = nullptr;
  std::vector<Field> fields_;
  std::vector<Function> functions_;
};

// The one name by which templates, windows and logs know a class: that under which it describes
// itself, else its own without namespaces. Of two classes of one name in different namespaces, one
// describes itself with a prefix, such as "Blocks.Cell".
template <class T>
std::string_view TypeName() {
  return Type::NameOf(typeid(T), __PRETTY_FUNCTION__);
}

struct AnyFunction {
  virtual ~AnyFunction() = default;
  virtual void Call(void* record, Notice* notice) = 0;
};

template <class T, class C, class... A>
struct MethodCall final : AnyFunction {
  explicit MethodCall(void (C::*m)(A...)) : method(m) {}
  void Call(void* record, Notice* notice) override {
    if constexpr (sizeof...(A) == 0) {
      (void)notice;
      (static_cast<T*>(record)->*method)();
    } else {
      Pass(static_cast<T*>(record), notice, method);
    }
  }
  template <class N>
  void Pass(T* self, Notice* notice, void (C::*m)(N*)) {
    (self->*m)(dynamic_cast<N*>(notice));
  }
  // A function that insists on its notice is not called without one.
  template <class N>
  void Pass(T* self, Notice* notice, void (C::*m)(N&)) {
    if (auto* fits = dynamic_cast<std::remove_const_t<N>*>(notice)) (self->*m)(*fits);
  }
  void (C::*method)(A...);
};

// What Describe does for every class alike.
class Description {
 protected:
  Description(std::string_view name, std::type_index type) : type_(Type::Open(name, type)) {}
  void Add(std::string_view name, std::ptrdiff_t offset, const ValueType& value, bool required);
  void Add(std::string_view name, std::shared_ptr<AnyFunction> call);
  void AddMark(std::string_view mark, std::string_view value);

  Type& type_;
};

template <class T, class Base = void>
class Describe : protected Description {
 public:
  explicit Describe(std::string_view name) : Description(name, typeid(T)) {
    // Component itself has nothing to describe.
    if constexpr (!std::is_void_v<Base> && !std::is_same_v<Base, Component>) {
      type_.baseType_ = typeid(Base);
      type_.toBase_ = [](void* record) -> void* {
        return static_cast<Base*>(static_cast<T*>(record));
      };
    }
    if constexpr (std::is_base_of_v<Component, T>) {
      if constexpr (!std::is_abstract_v<T>)
        type_.makeComponent_ = []() -> Component* { return new T; };
      type_.fromComponent_ = [](Component* c) -> void* { return As<T>(c); };
    }
  }

  template <class C, class V>
  Describe& Field(std::string_view name, V C::*member) {
    return Add(name, OffsetOf<V>(member), ValueTypeOf<V>(), false), *this;
  }
  // A template that leaves it out, or names something that is not there, is reported as broken.
  template <class C, class V>
  Describe& Required(std::string_view name, V C::*member) {
    return Add(name, OffsetOf<V>(member), ValueTypeOf<V>(), true), *this;
  }
  // Marks the field described last.
  Describe& Mark(std::string_view mark, std::string_view value = "") {
    return AddMark(mark, value), *this;
  }
  // A function without arguments, or taking the notice: void (), void (MyNotice&), void (Notice*).
  // Events of templates call it too, always without a notice.
  template <class C, class... A>
  Describe& Function(std::string_view name, void (C::*method)(A...)) {
    static_assert(sizeof...(A) <= 1);
    return Add(name, std::make_shared<MethodCall<T, C, A...>>(method)), *this;
  }

 protected:
  using Described = T;

 private:
  // Compilers keep a pointer to a member as its distance from the start.
  template <class V>
  static std::ptrdiff_t OffsetOf(V T::*member) {
    return std::bit_cast<std::ptrdiff_t>(member);
  }
};

// The short form, told above. DESCRIBE_AS takes another name than the class has in the code.
#define DESCRIBE(Class, ...) DESCRIBE_AS(#Class, Class __VA_OPT__(, ) __VA_ARGS__)
#define DESCRIBE_AS(name, ...) DESCRIBE_NUMBER(__COUNTER__, name, __VA_ARGS__)
#define DESCRIBE_NUMBER(number, name, ...) DESCRIBE_BODY(number, name, __VA_ARGS__)
#define DESCRIBE_BODY(number, name, ...)                   \
  namespace {                                              \
  const struct Described##number : Describe<__VA_ARGS__> { \
    Described##number();                                   \
  } described##number;                                     \
  }                                                        \
  Described##number::Described##number() : Describe(name)

#define REQUIRED(...) FOR_EACH(REQUIRED_ROW, __VA_ARGS__) static_assert(true)
#define REQUIRED_ROW(name) Required(#name, &Described::name);
#define FIELDS(...) FOR_EACH(FIELDS_ROW, __VA_ARGS__) static_assert(true)
#define FIELDS_ROW(name) Field(#name, &Described::name);
#define FUNCTIONS(...) FOR_EACH(FUNCTIONS_ROW, __VA_ARGS__) static_assert(true)
#define FUNCTIONS_ROW(name) Function(#name, &Described::name);
