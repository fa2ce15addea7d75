// What the player sees of the hunt outside the board: its row, its window and its buttons.

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "events/wordhunt/WordHuntEvent.h"
#include "events/wordhunt/WordHuntPopup.h"
#include "ui/windows/WGWindowManager.h"

SpriteRef WordHuntEvent::GetEventIcon() {
  return Sprites::Get("events/wordhunt/lens");
}

std::optional<EventProgress> WordHuntEvent::GetProgressBar() {
  return EventProgress::Of(PointsCollected(), PointsRequired());
}

// ---- its window ----

void WordHuntEvent::ShowPopup() {
  MetaGame().ShowPanelryMonolith<WordHuntPopup>();
}

// Over an open window the hunt flies out on top; with none open it is shown the usual way.
void WordHuntEvent::ShowPopupOnTop() {
  const WGWindowManager* const windows = WGWindowManager::Instance();
  if (windows && windows->CurrentWindow())
    MetaGame().ShowPanelryFlyOut<WordHuntPopup>();
  else
    ShowPopup();
}

void WordHuntEvent::ShowFirstTimePopup() {
  // Outside its day the flag stays unset, so the introduction can still come later. Otherwise it
  // is set and saved before the window opens, which keeps a second call from showing it again.
  if (isIntroduced || !IsItsDay()) return;
  isIntroduced = true;
  SaveData();
  ShowPopup();
}

// ---- after a level, in games that show their events there ----

Image* WordHuntEvent::CreateIconObject(Vec2 worldPos, Vec2 size, SceneObject* parentTransform) {
  SceneObject* const icon = SceneObject::Make("WordHuntIcon", parentTransform);
  icon->SetSize(size);
  icon->SetWorldPosition(worldPos);
  auto* const image = icon->Add<Image>();
  image->SetSprite(GetEventIcon());
  image->SetKeepAspect(true);
  return image;
}

Routine WordHuntEvent::DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton,
                                                             WGEventButtonV2* eventProgressUI,
                                                             WGLevelClearPopup*) {
  // The buttons may be destroyed during the waits below, so they are held as Ref and tested again
  // after each wait instead of using the raw pointers.
  const Ref<WGEventButtonV2> button = eventButton, progress = eventProgressUI;
  if (!button) co_return;
  const bool hadWords = IsLevelContainEventWord();
  Tween::Alpha(button->canvasGroup->object(), 1, hadWords ? 0.8f : 1)
      .From(0)
      .SetDelay(hadWords ? 0.1f : 0);
  if (!hadWords || cacheCurrLevelWordFound < 1) {
    co_await Seconds(1.5);
    co_return;
  }

  co_await Seconds(0.5);
  if (button && progress) co_await FlyToButton(button, progress);
  if (!eventComplete()) co_return;
  co_await Seconds(1);
  const Ref<WordHuntPopup> popup = MetaGame().ShowPanelryFlyOut<WordHuntPopup>();
  // Polls until the window has closed or is gone. The wait comes before the first test, so the
  // window has a moment to start running.
  do co_await Seconds(0.1);
  while (popup && popup->running());
}

Routine WordHuntEvent::FlyToButton(Ref<WGEventButtonV2> eventButton,
                                   Ref<WGEventButtonV2> eventProgressUI) {
  // This plain reference is used only before the first co_await; past that point the object may no
  // longer exist.
  const SceneObject& from = *eventProgressUI->icon->object();
  Image* const icon =
      CreateIconObject(from.worldPosition(), from.size(), eventProgressUI->object());
  co_await WGEventButtonV2::FlyProgress(icon->object(), eventProgressUI, eventButton);

  // Only after the icon has landed does the cached total catch up. Clearing the level's words
  // makes ShowEventUI() return false from here on.
  cacheOverallWordFound = PointsCollected();
  currLevelEventWordsTotal.clear();
  UpdateProgress();
  if (!eventButton) co_return;
  co_await Tween::PunchScale(eventButton->object(), {0.25f, 0.25f}, 0.35f);
}
