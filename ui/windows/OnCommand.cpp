// The driver's `on`: one tap, as by a player who takes what is given, buys nothing and wants to get
// on. He looks only at what has come over lobby or level: windows, lessons, raids. In screens that
// he has opened himself he stays.

#include "app/player/WholePlayer.h"
#include "common/Localization.h"
#include "engine/play/Driver.h"
#include "engine/play/Sight.h"
#include "engine/ui/controls/Button.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/overlay/OverlayScene.h"
#include "ui/saves/SaveNotice.h"
#include "ui/windows/BackKeyButton.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"

#include <algorithm>

// What a lesson lifts above the screen still belongs to where it stood.
static const KVQWindow* WindowOf(const SceneObject* object) {
  const auto* const lesson = object->GetAbove<GameMaskOverlay>();
  for (const SceneObject* above = object; above; above = above->parent()) {
    if (const auto* const window = above->Get<KVQWindow>()) return window;
    if (const auto* const home = lesson ? lesson->GetStandInTransformForObject(above) : nullptr)
      return home->GetAbove<KVQWindow>();
  }
  return nullptr;
}

// A text or a picture that begins like this.
static bool Shows(const SceneObject* object, std::string_view beginning) {
  return Sight::TextOf(object).starts_with(beginning) ||
         Sight::SpriteOf(object).starts_with(beginning) ||
         std::ranges::any_of(object->children(), [beginning](const SceneObject* child) {
           return child->active() && Shows(child, beginning);
         });
}

// Not only with what all features share, but for gifts.
static bool HasOwnArt(const SceneObject* object) {
  const std::string sprite = Sight::SpriteOf(object);
  return (!sprite.empty() && !sprite.starts_with("ui/")) || sprite.starts_with("ui/rewards/gift") ||
         std::ranges::any_of(object->children(), HasOwnArt);
}

// A gift, a chest, a place to dig: no bar, no icon and no way to another feature.
static bool IsThing(const SceneObject* object) {
  const Rect place = object->worldRect();
  return place.h * 2 > place.w && HasOwnArt(object) && !Shows(object, "ui/buttons/") &&
         !Shows(object, "ui/stage/");
}

// What he goes by, best first; 0 is not for him.
static int Appeal(const Button& button) {
  const SceneObject* const object = button.object();
  const KVQWindow* const window = WindowOf(object);
  const auto* const overlay = object->GetAbove<OverlayScene>();
  const bool goesOnElsewhere = WholePlayer::waits() && object->GetAbove<SaveNotice>();
  if (button.costly || (!window && !goesOnElsewhere && (!overlay || overlay->givesWay))) return 0;
  if (Shows(object, Localization::Localize("collect_upper", "COLLECT"))) return 6;
  const bool isWide = Shows(object, "ui/buttons/wide");
  if (isWide && object->Get<BackKeyButton>()) return 5;
  // A window that the back key cannot close has more to do than that.
  if (Shows(object, "ui/icons/close")) return window && window->backButtonCanClose ? 4 : 1;
  const auto* const networked = dynamic_cast<const PanelryNetworkedButton*>(&button);
  const bool isVideo = networked && !networked->behaveAsNormalButton;
  // In a raid he picks something, rather than somebody else to raid.
  if (!window && IsThing(object)) return 4;
  if (isWide) return isVideo ? 0 : 3;
  return IsThing(object) ? 2 : 0;
}

// Of equals the widest.
static DriverAnswer TapOnce(Driver& driver) {
  const Sight sight;
  const Sight::Seen* best = nullptr;
  std::pair<int, float> appeal;
  for (const Sight::Seen& seen : sight.all()) {
    const Button* const button = seen.object->Get<Button>();
    if (!button || !button->answers()) continue;
    const std::pair own(Appeal(*button), seen.object->worldRect().w);
    if (own.first == 0 || own <= appeal || !sight.Touch(seen.object).obstacle.empty()) continue;
    best = &seen;
    appeal = own;
  }
  if (!best) return DriverAnswer::Error("nothing is in the way");
  driver.Touch({sight.Touch(best->object).place});
  return DriverAnswer::Ok(best->path);
}

// What keeps a finger from it. A window or a board answers none itself; it has to be in front.
static std::string Obstacle(const Sight& sight, const Sight::Seen* wanted) {
  if (!wanted) return "out of sight";
  const bool answers = wanted->object->GetAbove<Control>();
  return answers ? sight.Touch(wanted->object).obstacle : sight.Cover(wanted->object);
}

// Windows follow each other, so it is free only when it stays so.
static DriverAnswer GetOn(Driver& driver, const std::string& wanted) {
  if (wanted.empty()) return TapOnce(driver);
  constexpr double kAMoment = 0.5, kUntilTheNext = 2, kIdle = 20, kLongest = 100;
  std::string path = wanted;
  for (double waited = 0, idle = 0, free = 0; free < kUntilTheNext; waited += kAMoment) {
    const Sight sight;
    const Sight::Seen* const seen = sight.Find(wanted);
    const std::string obstacle = Obstacle(sight, seen);
    if (seen) path = seen->path;
    free = obstacle.empty() ? free + kAMoment : 0;
    idle = obstacle.empty() || TapOnce(driver).ok ? 0 : idle + kAMoment;
    if (idle > kIdle || waited > kLongest) return DriverAnswer::Error(path + ": " + obstacle);
    driver.Wait(kAMoment);
  }
  return DriverAnswer::Ok(path);
}

static const DriverCommand on("on", "[NAME]",
                              "one tap on what has come over lobby or level, to get on; or as many "
                              "as it takes until that can be tapped, or lies in front",
                              &GetOn, DriverCommand::kOnScreen);
