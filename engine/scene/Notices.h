#pragma once
// Calls by name, for parts of the game that must not know each other. An observing component is
// registered for a name; `Post` calls the function of that name on every component of its object,
// at once and in order. A type says which of its functions can be called so: see Type.h.

#include <memory>
#include <string>
#include <string_view>

class Component;
class SceneObject;

// What a by-name call brings along. Features derive their own; receivers that take none ignore it.
struct Notice {
  virtual ~Notice() = default;
};

class Notices {
 public:
  static void Observe(Component* observer, std::string_view name);  // once per name
  static void Forget(Component* observer, std::string_view name);
  // Nobody listening is fine. Observers added while it runs are reached, removal skips nobody.
  static void Post(std::string_view name, Notice* notice = nullptr);
  // Calls the function of that name on every component of one object.
  static bool Send(SceneObject* object, std::string_view name, Notice* notice = nullptr);
};
