#pragma once
// The way to the small plugins on the device's side, all in the package "com.quorvale.plugins". A
// wrapper asks for one by its class and calls its methods by name:
//
//   if (const NativePlugin* share = NativePlugin::instance("SharePlugin"))
//     share->Call("sendSMS", {text, url});
//
// On a desktop each is a table of functions, announced from a static variable. What the device has
// to say by itself comes as a message to a scene object, mostly "NativeCallbacks".

#include "engine/data/Json.h"
#include "engine/scene/Notices.h"

#include <string>
#include <string_view>
#include <vector>

struct NativeMessage : Notice {
  explicit NativeMessage(std::string_view text) : text(text) {}
  std::string text;
};

class NativePlugin {
 public:
  static constexpr std::string_view kPackage = "com.quorvale.plugins.";
  using Arguments = std::vector<Json>;
  struct Method {
    std::string_view name;
    Json (*run)(const Arguments& arguments);  // a text, a truth value, or null for nothing
  };

  // `name` is that of the class, below the package.
  NativePlugin(std::string_view name, std::vector<Method> methods);
  NativePlugin(const NativePlugin&) = delete;

  static const NativePlugin* instance(std::string_view name);  // none: this device lacks it
  Json Call(std::string_view method, const Arguments& arguments = {}) const;
  // For questions without arguments. The fallback stands in for a plugin that is missing.
  static Json Ask(std::string_view name, std::string_view method, const Json& fallback = {});

  // Calls the function of that name on the receiver's components. False when nobody has it.
  static bool SendMessage(std::string_view receiver, std::string_view message,
                          std::string_view text = {});

  static void Remove(std::string_view name);  // for tests; a fresh world has all again

 private:
  const std::string className_;
  const std::vector<Method> methods_;
};
