/*
 * Turns a swipe into a change between slot and restaurant. A press stores its position and the
 * release is compared with it; a swipe along moveDir starts MoveAndLoadScene, which loads the
 * other scene while the current one slides out, then lets it take over. The next swiper reads
 * LastSceneType and slides its screen in. PassesSwipes hands its touches to the scene's swiper,
 * while LDQSwiperActionTrigger runs an action of its own.
 */
#include "games/restaurant/hud/LDQGamePlaySceneSwiper.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/scenes/SceneChange.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Trail.h"
#include "games/restaurant/LDQBehaviors.h"
#include "games/restaurant/RestaurantHooks.h"
#include "games/restaurant/model/LDQManager.h"
#include "games/restaurant/slot/LDQSlotUIManager.h"
#include "ui/audio/Play.h"

#include <cmath>
#include <numbers>

namespace Larderlux {

DESCRIBE(LDQGamePlaySceneSwiper, Component) {
  FIELDS(currentScene, gotoScene, movingObject, sceneMoveMultiplyer);
}
DESCRIBE(PassesSwipes, Component) {}
DESCRIBE(LDQSwiperActionTrigger, Component) {
  FIELDS(swipeUp);
}
DESCRIBE(SwipePrompt, Component) {
  REQUIRED(swipePromptHand, canvasGroup, swipePromptTrail);
  FIELDS(startY, endY);
}

bool& LDQGamePlaySceneSwiper::InTransition = PerWorld(false);

static constexpr float kSlideSeconds = 0.5f;

static void Post(Object* sender, std::string_view notice) {
  NotificationCenter::DefaultCenter()->PostNotification(sender, notice);
}

bool IsSwipe(Vec2 from, Vec2 to, Vec2 direction) {
  const Vec2 way = to - from;
  const float length = std::hypot(way.x, way.y);
  const float along = way.x * direction.x + way.y * direction.y;
  // 200 up and 50 aside make a length of about 206, and 200 exceeds 206 * 0.94, about 194: a
  // swipe. With 80 aside the limit is about 202, so it is none.
  return length > 120 && along > length * std::cos(20 * std::numbers::pi_v<float> / 180);
}

// ---- from scene to scene ----

float LDQGamePlaySceneSwiper::awayY() const {
  return movingObject->height() * static_cast<float>(sceneMoveMultiplyer);
}

void LDQGamePlaySceneSwiper::InitKestrelSingleton() {
  moveDir = {0, currentScene == SceneType::Game ? 1.f : -1.f};
  const SceneType last = LDQMetaGameBehavior::Get().LastSceneType;
  // Coming from elsewhere, the screen does not slide in, and ON_SWIPE_IN_SCREEN_DONE is not
  // posted.
  if (!movingObject || (last != SceneType::Special && last != SceneType::Game)) return;
  Tween::AnchoredY(movingObject, 0, kSlideSeconds).From(awayY()).OnComplete(this, [this] {
    Post(this, LDQManager::ON_SWIPE_IN_SCREEN_DONE);
  });
}

void LDQGamePlaySceneSwiper::OnPointerUp(const Pointer& pointer) {
  // These checks bind the finger only; code that starts MoveAndLoadScene itself is not held by
  // them.
  if (InGuidedOpening() || InTransition ||
      RestaurantHooks::Get().currentFTUX() == LDQFTUXType::KeepBuilding_17)
    return;
  if (IsSwipe(touchDownPos, pointer.position, moveDir)) StartRoutine(MoveAndLoadScene());
}

Routine LDQGamePlaySceneSwiper::MoveAndLoadScene(Action callback) {
  const auto* const slot = LDQSlotUIManager::Instance();
  const std::string scene = App::ThemedScene(MetaGame().GetSceneNameFromSceneType(gotoScene));
  if ((slot && slot->Spinning()) || leaving_ || MetaGame().IsLoadingScene() ||
      !Scenes::Exists(scene))
    co_return;

  // leaving_ stays set, so a second swipe cannot start another load; InTransition ends with the
  // slide.
  leaving_ = InTransition = true;
  Post(this, LDQManager::ON_SWIPE_START);
  PlaySound("ScreenSwipe");
  const std::shared_ptr<SceneLoad> load = SceneChange::LoadSceneImmediate(scene);
  // The scene loads during the slide but must not take over before the old screen is out and the
  // callback has run.
  load->AllowActivation(false);
  Tween::KillAll(movingObject);
  co_await Tween::AnchoredY(movingObject, awayY(), kSlideSeconds).SetEase(Ease::kInQuad);
  Post(this, LDQManager::ON_SWIPE_OUT_SCREEN_DONE);
  InTransition = false;

  while (load->progress() < 0.89f && !load->done()) co_await NextFrame();
  callback();
  // Must be set before activation: the next swiper reads it when it starts, to decide on its
  // slide-in.
  LDQMetaGameBehavior::Get().LastSceneType = currentScene;
  load->AllowActivation(true);
}

// ---- swipes elsewhere ----

void PassesSwipes::OnPointerDown(const Pointer& pointer) {
  if (auto* const swiper = LDQGamePlaySceneSwiper::Instance()) swiper->OnPointerDown(pointer);
}

void PassesSwipes::OnPointerUp(const Pointer& pointer) {
  if (auto* const swiper = LDQGamePlaySceneSwiper::Instance()) swiper->OnPointerUp(pointer);
}

void LDQSwiperActionTrigger::OnPointerUp(const Pointer& pointer) {
  if (IsSwipe(touchDownPos, pointer.position, {0, swipeUp ? 1.f : -1.f})) swipeAction();
}

void SwipePrompt::Play() {
  seq.Kill();
  swipePromptHand->SetPosition({0, startY});
  swipePromptHand->SetActive(true);
  canvasGroup->SetAlpha(0);
  // A round lasts 1.8 s: 1 s of movement with a fade-in over its first 0.3 s, 0.3 s of fade-out
  // and 0.5 s of pause. Play then starts itself again, until OnDisabled kills the sequence.
  seq = Sequence(this)
            .Append(Tween::MoveY(swipePromptHand, endY, 1))
            .Join(Tween::Alpha(canvasGroup->object(), 1, 0.3f))
            .Call([this] { swipePromptTrail->Clear(); })
            .Append(Tween::Alpha(canvasGroup->object(), 0, 0.3f))
            .Call([this] { swipePromptHand->SetActive(false); })
            .Wait(0.5f)
            .OnComplete(this, &SwipePrompt::Play);
}

}  // namespace Larderlux
