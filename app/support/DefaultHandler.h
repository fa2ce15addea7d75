#pragma once
// Base of the handlers that stand between the game and a server or store: one of each, made on
// first use, with what they share to reward the player.

#include "app/App.h"
#include "app/KestrelSingleton.h"
#include "app/Rewards.h"

template <class T>
class DefaultHandler : public AnySingleton {
 public:
  // None only while the app quits.
  static T* Instance() {
    if (!instance_) instance_ = FindLast<T>();
    if (!instance_ && MayMake()) {
      const std::string name = "[HANDLER] " + std::string(TypeName<T>()) + " (self-generated)";
      instance_ = MakeHome(name)->template Add<T>();
      instance_->AwakeLogic();
    }
    return instance_;
  }

  static ::Player* Player() { return App::Player(); }

  static void RewardPlayer(std::string_view type, const Decimal& amount, std::string_view source) {
    Rewards::Give(type, amount, {source}, Rewards::kFlies);
  }

 protected:
  // Only when it made itself; one that stands in a scene sets itself up.
  virtual void AwakeLogic() {}

 private:
  static inline Ref<T> instance_;
};
