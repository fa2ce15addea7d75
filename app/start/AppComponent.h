#pragma once
// A service that starts with the app and follows its life: purchases, ads, tracking, notifications
// and the like. Not a scene component: it has no object. Each registers itself with its place in
// the start order:
//
//   static const AppComponentOf<PurchasesComponent> purchases(kAllGames, "PurchasesComponent", 1);

#include "app/Plugs.h"
#include "engine/scene/Object.h"

#include <memory>
#include <string>
#include <string_view>

class AppComponent : public Object {
 public:
  // Stands in App::components() from here to its end.
  AppComponent(std::string_view gameName, std::string_view receiver);
  ~AppComponent() override;

  // Whether it is initialised on the main thread, a few frames after the one before it. Otherwise
  // onStartApp runs on a thread of its own, which the start of the app waits for.
  virtual bool RunInMainThread() const { return false; }
  virtual void initializeOnMainThread() {}
  virtual void onStartApp() {}
  virtual void onInitialServerUpdate() {}  // at the first answer of the user synchronisation
  virtual void onServerUpdate() {}         // at every later one
  virtual void onApplicationPause(bool paused) { (void)paused; }

  const std::string GAME_OBJECT_NAME;  // the scene object that hears from the device's services
  const std::string gameName;          // as players read it
  std::string componentName = "AppComponent";
};

struct AppComponentType {
  std::string name;
  std::unique_ptr<AppComponent> (*make)(std::string_view gameName, std::string_view receiver);

  static inline Lasting<Plugs<AppComponentType>> Registered{"app component"};
};

template <class T>
struct AppComponentOf {
  AppComponentOf(Games games, std::string_view name, int place,
                 std::source_location from = std::source_location::current()) {
    AppComponentType::Registered().Add({games, place, std::string(name), from},
                                       {std::string(name), Make});
  }
  static std::unique_ptr<AppComponent> Make(std::string_view gameName, std::string_view receiver) {
    return std::make_unique<T>(gameName, receiver);
  }
};
