#pragma once
// Saves, loads and exchanges with the server all members of a record that say how (see
// SavedFields.h). It is bound to one record and always works with the record's present values.

#include <string_view>
#include <typeindex>

class Field;
class Json;
class Type;

class EasySaver {
 public:
  // The record is of a class that described its members; those of its bases count, too.
  template <class T>
  explicit EasySaver(T& record) : EasySaver(typeid(record), &record) {
    // It may be of a class derived from T, and begin before it.
    if constexpr (std::is_polymorphic_v<T>) record_ = dynamic_cast<void*>(&record);
  }

  void Load();                // members that were never stored take their default for that, if any
  void SoftSaveLite() const;  // only what changes often and must not be lost
  void SoftSaveFull() const;
  void AddHardSavesToDictionary(Json& upload) const;  // everything as text

  // Takes over what the server's copy holds. What is absent or cannot be read stays as it is.
  void TakeFrom(const Json& server) { Take("taken", server); }
  // Only members that follow the server at every answer.
  void TakeAlwaysFrom(const Json& server) { Take("always", server); }

 private:
  EasySaver(std::type_index type, void* record);
  template <class F>
  void ForEachMarked(std::string_view mark, F&& visit) const;
  void Take(std::string_view mark, const Json& server);

  const Type* type_;
  void* record_;
};
