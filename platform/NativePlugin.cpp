/*
 * Keeps a list of the plugins that were constructed and finds one by its full class name, package
 * included. Ask goes through instance and Call; SendMessage goes the other way, to a scene object
 * found by name. Remove only hides a plugin: the list itself stays as it is.
 */
#include "platform/NativePlugin.h"

#include "engine/data/Lasting.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/World.h"

#include <set>

// Holds bare pointers, and no entry is taken out again, so a plugin must live as long as the
// program, as a static variable does.
static Lasting<std::vector<const NativePlugin*>> Announced;

static std::set<const NativePlugin*>& removed = PerWorld();

NativePlugin::NativePlugin(std::string_view name, std::vector<Method> methods)
    : className_(Concat(kPackage, name)), methods_(std::move(methods)) {
  Announced().push_back(this);
}

const NativePlugin* NativePlugin::instance(std::string_view name) {
  const std::string className = Concat(kPackage, name);
  for (const NativePlugin* plugin : Announced())
    if (plugin->className_ == className && !removed.contains(plugin)) return plugin;
  return nullptr;
}

Json NativePlugin::Call(std::string_view method, const Arguments& arguments) const {
  for (const auto& [name, run] : methods_)
    if (name == method) return run(arguments);
  // The caller gets null here and not its fallback, which Ask uses only when the whole plugin is
  // missing.
  Log::Error(className_, " has no method ", method);
  return {};
}

Json NativePlugin::Ask(std::string_view name, std::string_view method, const Json& fallback) {
  const NativePlugin* const plugin = instance(name);
  return plugin ? plugin->Call(method) : fallback;
}

bool NativePlugin::SendMessage(std::string_view receiver, std::string_view message,
                               std::string_view text) {
  SceneObject* const object = Scenes::FindObject(receiver);
  NativeMessage notice(text);
  return object && Notices::Send(object, message, &notice);
}

void NativePlugin::Remove(std::string_view name) {
  removed.insert(instance(name));
}
