/*
 * Gives the wild weekend its forest texts, its own window and a short show on the card of a
 * completed level. The handler decides when the event is available and where it appears, and
 * passes its state and callbacks to the window. The show on the card is a routine that steps the
 * button's label from the previous count to the present one. It must look again after a wait
 * whether the button still exists.
 */
#include "games/forest/events/skins/GVQWildWeekendHandler.h"

#include "app/InPlaceOf.h"
#include "common/Localization.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "events/board/WGEventProgressFlyInAwayPopup.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/events/EventWindows.h"
#include "games/forest/model/GVQForestManager.h"
#include "ui/audio/Play.h"

using namespace Groveline;
DESCRIBE(GVQWildWeekendHandler, WildWeekendHandler) {}
DESCRIBE(GVQWildWeekendPopup, WildWeekendPopup) {}
static const InPlaceOf<WildWeekendHandler, GVQWildWeekendHandler> wildWeekendSkin(kForestGame);
static const InPlaceOf<WildWeekendPopup, GVQWildWeekendPopup> ownWindow(kForestGame);

bool GVQWildWeekendHandler::IsAvailable() {
  return WildWeekendHandler::IsAvailable() && GVQForestManager::IsFeatureUnlocked();
}

std::string GVQWildWeekendHandler::GetMainMenuButtonText() {
  // Completion is tested first, so a finished event reads RESULT and not a full count such as 5/5.
  if (CheckComplete()) return Localization::Localize("result_upper", "RESULT");
  if (GetLevelsComplete() == 0) return Localization::Localize("gvq_wild_words", "WILD WORDS");
  return Format("{0}/{1}", GetLevelsComplete(), GetLevelsTotal());
}

bool GVQWildWeekendHandler::ShowEventUI(LayoutType layoutType, DisplayContext) {
  return layoutType != LayoutType::EventProgress && !EventCompleted();
}

Routine GVQWildWeekendHandler::DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton,
                                                                     WGEventButtonV2*,
                                                                     WGLevelClearPopup*) {
  // The raw pointer would dangle if the card went during a wait. The Ref turns false then, which
  // is what the checks after the waits rely on.
  const Ref<WGEventButtonV2> button = eventButton;
  if (!button) co_return;
  // The level is already counted here, so the label starts one back: with 3 of 5 complete it reads
  // 2/5 first. The lower bound keeps it from showing -1.
  button->buttonLabel->SetText(
      Format("{0}/{1}", std::max(GetLevelsComplete() - 1, 0), GetLevelsTotal()));
  Tween::Alpha(button->canvasGroup->object(), 1, 0.8f).From(0).SetDelay(0.1f);
  co_await Seconds(1);
  if (!button) co_return;
  // Fetched only after the check, since the icon belongs to a button that may have gone in the
  // second before.
  SceneObject* const icon = button->icon->object();
  // The target is the icon's own position, so it lands where it started.
  Tween::Jump(icon, icon->position(), 50, 2, 1);
  if (button->efxUpdate) button->efxUpdate->Play();
  PlaySound("WildWordProgress");
  co_await Seconds(0.3);
  // The new count appears while the icon is in motion, 0.3 seconds after the jump begins. The
  // final wait brings the time after the jump to one second, and nothing touches the button after
  // it, so no further check is needed.
  if (button) button->buttonLabel->SetText(GetMainMenuButtonText());
  co_await Seconds(0.7);
}

void GVQWildWeekendHandler::SetupAndShowPopup() {
  // The window is set up only if one was really given; otherwise the call ends without effect.
  if (auto* const popup = ShowOnTop<WildWeekendPopup>(!SavedHasSeenFirstTime()))
    popup->Setup(GetLevelsComplete(), GetLevelsTotal(), HasCollected(), getRewardType(),
                 GetEndDate(), {this, &GVQWildWeekendHandler::HandleCollectAction},
                 {this, &GVQWildWeekendHandler::HandleAdvertisedSeen}, *this);
}

void GVQWildWeekendHandler::ShowWildWordProgressInGamePopup() {
  if (auto* const flyIn = MetaGame().ShowPanelryMonolith<WGEventProgressFlyInAwayPopup>())
    flyIn->SetUp(*this);
}

void GVQWildWeekendPopup::Setup(int levelsCompleted, int totalLevels, bool hasCollected,
                                GameEventRewardType rewardType, DateTime eventEndDate,
                                Action collectCallback, Action firstSeenCallback,
                                WildWeekendHandler& handler) {
  // The base goes first because it fills in the window for every state; the forest text below then
  // replaces the description while levels remain to be won.
  WildWeekendPopup::Setup(levelsCompleted, totalLevels, hasCollected, rewardType, eventEndDate,
                          collectCallback, firstSeenCallback, handler);
  if (levelsCompleted >= totalLevels) return;
  // The total is passed twice: first to choose between the plural and the singular, then to fill
  // the {0}. In English 5 gives "Complete 5 levels" and 1 gives "Complete 1 level".
  description = Format(
      Localization::Localize("gvq_wild_task", "Complete {0} levels and claim a huge coin reward!",
                             "Complete {0} level and claim a huge coin reward!", totalLevels),
      totalLevels);
  // A window that already runs may have been enabled before the description changed, so OnEnabled
  // is run again by hand.
  if (running()) OnEnabled();
}
