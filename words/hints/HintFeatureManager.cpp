/*
 * Decides which handler, if any, gives the next regular hint for free, and passes scene loads,
 * level starts, level ends and used hints on to the handlers. The choice is made anew after each
 * load of a game scene and after each hint, and is kept in lastChosen and freeHintOnLastCheck. The
 * hint button and hintWasFreeCheck go by that stored result, so a handler whose answer changes in
 * between must have UpdateFreeHintEligable called.
 */
#include "words/hints/HintFeatureManager.h"

#include "app/scenes/SceneDictator.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "ui/stage/StagePart.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/hints/HintFeatureHandler.h"
#include "words/hints/HintHooks.h"
#include "words/hints/WGHintButton.h"

DESCRIBE(HintFeatureManager, Component) {}

static const StagePart hintFeaturePart(kWordGames, StagePart::Flying, 10, "words/hints/Features");

static const Answer wasFree(kWordGames, PlayerHooks::Get().hintWasFreeCheck, [] {
  const auto* const features = HintFeatureManager::Instance();
  return features && features->freeHintOnLastCheck;
});

// Handlers are gathered once, so one added to the object later is not heard. Their order here
// decides who gives the hint when several could.
void HintFeatureManager::InitKestrelSingleton() {
  for (HintFeatureHandler* const handler : object()->GetAll<HintFeatureHandler>())
    freeHintManagers.push_back(handler);
  SceneDictator::Instance()->OnSceneLoaded.Add(this, &HintFeatureManager::OnSceneLoaded);
}

bool HintFeatureManager::Speaks() {
  const WGHintButton* const button = Instance() ? Instance()->wgHbutton.get() : nullptr;
  return button && button->popUp && button->popUp->active();
}

void HintFeatureManager::OnSceneLoaded(SceneType type) {
  if (type != SceneType::Game) return;
  // Handlers hear of the new scene before they are asked for a free hint at the end of this
  // method.
  for (HintFeatureHandler* const handler : freeHintManagers) handler->OnSceneChanged();
  if (WordRegion* const board = WordRegion::instance())
    board->addOnLevelLoadCompleteAction(this, &HintFeatureManager::OnLevelStarted);
  if (MainController* const flow = MainController::instance())
    flow->onLevelComplete.AddOnce(this, &HintFeatureManager::OnLevelCompeleted);
  UpdateFreeHintEligable();
}

void HintFeatureManager::OnLevelStarted() {
  for (HintFeatureHandler* const handler : freeHintManagers) handler->OnLevelStarted();
}

// Unlike the start of a level, its end is told just to handlers that are eligible, whether or not
// they have hints left.
void HintFeatureManager::OnLevelCompeleted() {
  for (HintFeatureHandler* const handler : freeHintManagers)
    if (handler->freeHintEligable()) handler->OnLevelComplete();
}

void HintFeatureManager::UpdateFreeHintEligable() {
  lastChosen = nullptr;
  // Once one is chosen the others are no longer asked, so the first in order keeps the place.
  for (HintFeatureHandler* const handler : freeHintManagers)
    if (!lastChosen && handler->freeHintEligable() && handler->hasFreeHintsRemaining())
      lastChosen = handler;
  freeHintOnLastCheck = static_cast<bool>(lastChosen);
  if (wgHbutton) wgHbutton->UpdateDisplay();
}

void HintFeatureManager::OnHintUsed(bool wasFree) {
  // A handler may cause a new choice while the loop runs. Compared with the member, a second
  // handler could then take the hint for its own. With none chosen, all get OnHintUsed.
  const Ref<HintFeatureHandler> chosen = lastChosen;  // handlers check anew
  for (HintFeatureHandler* const handler : freeHintManagers)
    handler == chosen ? handler->OnMyFreeHintUsed() : handler->OnHintUsed(wasFree);
  UpdateFreeHintEligable();
  HintHooks::Get().regularHintUsed.Run(wasFree);
}

void HintFeatureManager::DoHintButtonStartBehavior(WGHintButton* button) {
  // Kept even when no handler is chosen, so that later choices can refresh the button.
  wgHbutton = button;
  if (lastChosen) lastChosen->DoButtonStartBehavior(button);
}
