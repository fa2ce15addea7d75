// `solve` for scripts: plays by touches as a player would who buys nothing. A move is a spin, with
// its raid or attack, or something built. Without a number it goes on until the restaurant is
// complete, and fails when spins and coins run out before.

#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/building/LDQRestaurantUI.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/model/LDQRestaurantManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/windows/WGFlyoutManager.h"
#include "ui/windows/WGWindowManager.h"

namespace Larderlux {
namespace {

class Solver {
 public:
  explicit Solver(Driver& driver) : driver_(driver) {}

  DriverAnswer Play(int moves) {
    constexpr double kPause = 0.25, kPatience = 30;  // seconds
    int made = 0;
    for (double idle = 0; idle < kPatience; idle += kPause) {
      const int before = Progress();
      if (AtRest()) {
        if (made >= moves || (made > 0 && Restaurant().IsAtMaxGrowth())) return DriverAnswer::Ok();
        if (!HasWork() && Me().spins == 0) return DriverAnswer::Error("out of spins and coins");
        Move();
      } else {
        GoOn();
      }
      driver_.Wait(kPause);
      if (Progress() <= before) continue;  // the next restaurant is no move
      ++made;
      idle = 0;
    }
    const SceneObject* const window = Window();
    return DriverAnswer::Error(window ? window->name() + " is in the way" : "nothing goes on");
  }

 private:
  static constexpr float kUp = 300;  // a swipe

  static LDQPlayer& Me() { return *LDQPlayer::Instance(); }
  static LDQRestaurantManager& Restaurant() { return *LDQRestaurantManager::Instance(); }
  static const SceneObject* Window() {
    const auto* const flyouts = WGFlyoutManager::Instance();
    if (const SceneObject* const flyout = flyouts ? flyouts->CurrentWindow() : nullptr)
      return flyout;
    const auto* const windows = WGWindowManager::Instance();
    return windows ? windows->CurrentWindow() : nullptr;
  }
  // Changes with each move.
  static int Progress() {
    return std::max(Me().totalSpinned, 0) + Me().restaurantMapData.CurrentRestaurantStage(false);
  }
  static bool AtRest() {
    const auto* const slot = LDQSlotUIManager::Instance();
    return !Window() && RestaurantHooks::Get().currentFTUX() == LDQFTUXType::None &&
           !(slot && slot->Spinning());
  }
  static bool HasWork() {
    return Restaurant().IsAtMaxGrowth() || Me().credits() >= Restaurant().CurrentGrowthCost();
  }

  // The first that a finger can reach. "Dish" also stands for Dish0, Dish1 and so on.
  bool Tap(std::initializer_list<std::string_view> names) {
    const Sight sight;
    for (const std::string_view name : names) {
      for (const Sight::Seen& seen : sight.all()) {
        const std::string_view own = seen.object->name();
        if (own.substr(0, own.find_last_not_of("0123456789") + 1) != name) continue;
        const Sight::Reach reach = sight.Touch(seen.object);
        if (!reach.obstacle.empty() || !Sight::IsTouchable(seen.object)) continue;
        driver_.Touch({reach.place});
        return true;
      }
    }
    return false;
  }
  void Swipe(float way) {
    const LDQSlotUIManager* const slot = LDQSlotUIManager::Instance();
    const LDQRestaurantUI* const restaurant = LDQRestaurantUI::Instance();
    if (!slot && !restaurant) return;
    const Vec2 from = (slot ? slot->object() : restaurant->object())->worldPosition();
    driver_.Touch({from, from + Vec2{0, way}});
  }

  void Move() {
    const bool builds = HasWork() && LDQManager::IsGameStartFtuxFinished();
    if (LDQSlotUIManager::Instance()) {
      if (builds) return Swipe(kUp);
      Tap({"Spin"});
    } else if (builds) {
      Tap({"Fix", "Build", "NextRestaurant"});
    } else if (LDQManager::IsGameStartFtuxFinished()) {
      Swipe(-kUp);
    }
  }

  // Through lessons, gifts and offers, and through a rival's restaurant.
  void GoOn() {
    switch (RestaurantHooks::Get().currentFTUX()) {
      case LDQFTUXType::RestaurantWelcome_1:
      case LDQFTUXType::KeepBuilding_17:
        if (Tap({"Build"})) return;
        break;
      case LDQFTUXType::FinalRestaurantStep_4:
        return Swipe(-kUp);
      case LDQFTUXType::SlotSpin_5:
        if (Tap({"Spin"})) return;
        break;
      case LDQFTUXType::Revenge:
        Tap({"Revenge"});
        return;
      default:
        break;
    }
    Tap({"Okay", "Save", "Collect", "Avenge", "Close", "Continue", "Dish", "Target"});
  }

  Driver& driver_;
};

const DriverSolver solver({
    .name = "restaurant",
    .present = [] { return LDQManager::Instance() != nullptr; },
    .solve = [](Driver& driver, int moves) { return Solver(driver).Play(moves); },
});

}  // namespace
}  // namespace Larderlux
