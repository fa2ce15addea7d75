/*
 * Keeps the register of described classes, finds them by name or C++ type, and copies fields and
 * calls functions through their chain of bases. Descriptions enter through Open and are then
 * filled in; faults are only gathered until the first lookup by name logs them. A Type holds just
 * what its own class declared, so each step up the chain also converts the record with ToBase: a
 * field's offset counts from its declaring class.
 */
#include "engine/scene/Type.h"

#include "engine/data/Log.h"

#include <algorithm>
#include <cstdlib>
#include <cxxabi.h>
#include <span>
#include <unordered_map>

// All descriptions. Classes enter from static variables in any order, so nothing here may depend on
// who came first, and nothing may log before the program runs.
struct TypeTable {
  // The usual one reads the whole name, while one program has each name only once.
  struct Hash {
    size_t operator()(std::type_index type) const { return std::hash<const void*>()(type.name()); }
  };

  // Held by pointer, so that a Type stays put as the list grows: the maps point to it, and the
  // keys of byName are views of its name.
  std::vector<std::unique_ptr<Type>> types;
  std::unordered_map<std::type_index, Type*, Hash> byType;
  std::unordered_map<std::string_view, Type*> byName;
  std::unordered_map<std::type_index, std::unique_ptr<Type>, Hash> bare;
  std::vector<std::string> faults;
  bool reported = false;

  static TypeTable& Get() {
    // Built on first use, so it is there for whichever static description comes first.
    static TypeTable table;
    return table;
  }

  static std::string CodeName(std::type_index type) {
    int status = 0;
    char* name = abi::__cxa_demangle(type.name(), nullptr, nullptr, &status);
    std::string text = name ? name : type.name();
    // The demangled name is allocated with malloc, so free has to release it; free accepts null as
    // well.
    std::free(name);
    return text;
  }

  void Report() {
    if (std::exchange(reported, true)) return;
    for (const std::string& fault : Type::Faults()) Log::Error(fault);
  }

  // The nearest described component at or above a class. The compiler's record of the bases tells
  // at once what a cast to each described class would take milliseconds to find out.
  static const Type* DescribedFrom(const std::type_info& type) {
    // Plain records have no fromComponent_ and are passed over, even if described.
    if (const Type* own = Type::Find(type); own && own->fromComponent_) return own;
    // The runtime has one record for a class with a single plain base and another for other kinds
    // of inheritance. A class without bases has neither, which ends the search.
    if (const auto* one = dynamic_cast<const abi::__si_class_type_info*>(&type))
      return DescribedFrom(*one->__base_type);
    if (const auto* several = dynamic_cast<const abi::__vmi_class_type_info*>(&type)) {
      // Goes depth first in the order of declaration, so the first base that leads to a described
      // component wins.
      for (const auto& base : std::span(&several->__base_info[0], several->__base_count))
        if (const Type* above = DescribedFrom(*base.__base_type)) return above;
    }
    return nullptr;
  }

  std::unique_ptr<Type> MakeBare(const Component& component) {
    auto type = std::make_unique<Type>();
    type->type_ = typeid(component);
    type->name_ = CodeName(type->type_);
    // Set directly, as baseType_ stays void. With no fromComponent_ or toBase_ either, the record
    // of a bare type is the Component pointer itself, and ToBase passes that to the base's
    // RecordOf.
    type->base_ = DescribedFrom(typeid(component));
    return type;
  }
};

Type& Type::Open(std::string_view name, std::type_index type) {
  TypeTable& table = TypeTable::Get();
  Type& opened = *table.types.emplace_back(std::make_unique<Type>());
  opened.name_ = name;
  opened.type_ = type;

  // The first description keeps the place. A second one still gets a Type of its own to fill, but
  // lookups by type do not reach it.
  if (!table.byType.try_emplace(type, &opened).second)
    table.faults.push_back(TypeTable::CodeName(type) + " is described twice");
  Type*& named = table.byName.try_emplace(opened.name_, &opened).first->second;
  if (named != &opened && named->type_ != type) {
    table.faults.push_back("Two classes are called " + opened.name_);
    if (type < named->type_) named = &opened;  // the same one whoever came first
  }
  return opened;
}

const Type* Type::base() const {
  // A base that is not found is not remembered as missing, so the next call looks again.
  if (!base_ && baseType_ != typeid(void)) base_ = Find(baseType_);
  return base_;
}

bool Type::Is(const Type& other) const {
  for (const Type* type = this; type; type = type->base())
    if (type == &other) return true;
  return false;
}

const Field* Type::FindField(std::string_view name, void*& record) const {
  // Own fields come first, so one of the same name in a base is hidden.
  for (const Field& field : fields_)
    if (field.name() == name) return &field;
  if (!base()) return nullptr;
  // A separate pointer, so that the caller's record stays unchanged when no base has the field.
  void* above = ToBase(record);
  const Field* found = base()->FindField(name, above);
  if (found) record = above;
  return found;
}

void Type::CopyFields(const Component& from, Component& to, const CopyMap& copies) const {
  CopyRecord(RecordOf(const_cast<Component*>(&from)), RecordOf(&to), copies);
}

void Type::CopyRecord(void* from, void* to, const CopyMap& copies) const {
  // The base copies first, with both records converted to its view of the object.
  if (const Type* b = base()) b->CopyRecord(ToBase(from), ToBase(to), copies);
  for (const Field& field : fields_) field.value().copy(field.At(from), field.At(to), copies);
}

bool Type::Call(void* record, std::string_view function, Notice* notice) const {
  // The nearest function of that name is the only one called. True means that it was found, even
  // if it needs a notice and was skipped because none fitted.
  for (const Function& own : functions_)
    if (own.name == function) return own.call->Call(record, notice), true;
  return base() && base()->Call(ToBase(record), function, notice);
}

std::string_view Type::FunctionName(std::string_view function) const {
  for (const Function& own : functions_)
    if (own.name == function) return own.name;
  return base() ? base()->FunctionName(function) : std::string_view();
}

const Type* Type::Find(std::string_view name) {
  TypeTable& table = TypeTable::Get();
  table.Report();
  const auto found = table.byName.find(name);
  return found == table.byName.end() ? nullptr : found->second;
}

// Does not log the faults, unlike the lookup by name; Faults itself comes through here when it
// asks for bases.
const Type* Type::Find(std::type_index type) {
  const TypeTable& table = TypeTable::Get();
  const auto found = table.byType.find(type);
  return found == table.byType.end() ? nullptr : found->second;
}

const Type& Type::OfComponent(const Component& component) {
  // The class that the object really has, not the one it is referred to by.
  const std::type_index type = typeid(component);
  if (const Type* described = Find(type)) return *described;
  TypeTable& table = TypeTable::Get();
  std::unique_ptr<Type>& bare = table.bare[type];
  if (!bare) bare = table.MakeBare(component);
  return *bare;
}

std::string_view Type::NameOf(std::type_index type, std::string_view signature) {
  if (const Type* described = Find(type)) return described->name();
  std::string_view name = signature.substr(signature.find("T = ") + 4);  // "[with T = Name; ...]"
  name = name.substr(0, name.find_first_of(";]"));
  // Looks for "::" only before any "<", so that template arguments stay whole: "ui::Box<x::Y>"
  // gives "Box<x::Y>", and "ui::Menu" gives "Menu".
  const size_t scope = name.rfind("::", name.find('<'));
  return scope == name.npos ? name : name.substr(scope + 2);
}

std::vector<std::string> Type::Faults() {
  const TypeTable& table = TypeTable::Get();
  std::vector<std::string> faults = table.faults;
  // Missing bases can be judged only now, since a base may be described after the classes that
  // build on it.
  for (const auto& [name, type] : table.byName)
    if (type->baseType_ != typeid(void) && !type->base())
      faults.push_back(type->name_ + " builds on " + TypeTable::CodeName(type->baseType_) +
                       ", which is not described");
  // The map has no fixed order; sorting gives the same list each time.
  std::sort(faults.begin(), faults.end());
  return faults;
}

const std::string* Field::Mark(std::string_view mark) const {
  for (const auto& [name, value] : marks_)
    if (name == mark) return &value;
  return nullptr;
}

void Description::Add(std::string_view name, std::ptrdiff_t offset, const ValueType& value,
                      bool required) {
  type_.fields_.emplace_back(name, offset, value, required);
}

void Description::Add(std::string_view name, std::shared_ptr<AnyFunction> call) {
  type_.functions_.push_back({std::string(name), std::move(call)});
}

void Description::AddMark(std::string_view mark, std::string_view value) {
  // Needs a field described before it, as back() has no meaning on an empty list.
  type_.fields_.back().marks_.emplace_back(mark, value);
}
