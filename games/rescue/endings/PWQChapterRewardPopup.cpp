/*
 * Pays out the chapter gift that is kept among the player's winnings. Owe records it, ShowIfOwed
 * opens the window only while one is on record, and OpenReward turns the record into coins when a
 * gift is picked. How much a gift holds is settled at that moment, from the player's balance and
 * the button chosen. Those who wait for the window are called after it has closed.
 */
#include "games/rescue/endings/PWQChapterRewardPopup.h"

#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/scenes/WGLaunchSceneManager.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "games/rescue/Pawlexa.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "ui/audio/Play.h"
#include "ui/windows/CloseOnce.h"

using namespace Pawlexa;

DESCRIBE(PWQChapterRewardPopup, Component) {
  REQUIRED(buttonReward1, buttonReward2, buttonReward3, buttonClose, containerRewardDisplay,
           labelRewardAmount, labelCallToAction, coinCollector);
}

static constexpr std::string_view kChapterPrize = "chapter", kGift = "chapter_gift";

static const Step giftInLobby(kPawlexa, WGLaunchSceneManager::LobbyStarts(), 20,
                              [] { PWQChapterRewardPopup::ShowIfOwed(); });

// Only this window can give it, for what it holds follows from the player's choice.
void PWQChapterRewardPopup::Owe() {
  Winnings::Keep({.id = std::string(kChapterPrize), .things = {{std::string(kGift), 1}}});
}

// The id of one; empty for none. Another may have come along from his other device.
static std::string Owed() {
  for (const WonPrize& prize : Winnings::All())
    if (!prize.things.empty() && prize.things[0].first == kGift) return prize.id;
  return {};
}

// Returns null when nothing is owed, so callers must be ready to go on without a window.
PWQChapterRewardPopup* PWQChapterRewardPopup::ShowIfOwed() {
  return Owed().empty() ? nullptr : MetaGame().ShowPanelryMonolith<PWQChapterRewardPopup>();
}

void PWQChapterRewardPopup::OnCreated() {
  buttonReward1->clicked.Add(this, [this] { OpenReward(1, buttonReward1); });
  buttonReward2->clicked.Add(this, [this] { OpenReward(2, buttonReward2); });
  buttonReward3->clicked.Add(this, [this] { OpenReward(3, buttonReward3); });
  buttonClose->clicked.Add(this, &PWQChapterRewardPopup::OnCloseClicked);
  PlaySound(GeneralClip::ChapterComplete);
}

// The upper bounds belong to the lower tier, except for 60: 59 gives 0, 60 and 120 give 1, 121
// gives 2, 480 gives 3 and 481 gives 4. The result is an index into chapterRewardCoins, which
// needs five rows.
static size_t TierOf(const Decimal& coins) {
  return coins < 60 ? 0 : coins <= 120 ? 1 : coins <= 240 ? 2 : coins <= 480 ? 3 : 4;
}

// Does nothing when no gift is owed any more. The balance is read before the coins are given, so
// the reward cannot raise its own tier.
void PWQChapterRewardPopup::OpenReward(int buttonIndex, Button* buttonClicked) {
  const std::string owed = Owed();
  if (owed.empty()) return;
  const size_t tier = TierOf(CurrencyController::GetBalance());
  const auto& choices = PWQGameEcon::Instance()->chapterRewardCoins[tier];
  // Buttons count from 1 and choices from 0; a number outside 1 to 3 gets the first choice.
  const Decimal reward = choices[buttonIndex >= 1 && buttonIndex <= 3 ? buttonIndex - 1 : 0];
  // Has a name so that it lives through the giving below; a temporary would be gone at the end of
  // this line.
  const Winnings::Taking prize(owed);
  Rewards::Give("credits", reward, {"Chapter Complete Reward"});

  // All three are locked, not just the one picked, as there is one gift to take.
  for (Button* const gift : {buttonReward1.get(), buttonReward2.get(), buttonReward3.get()})
    gift->SetInteractable(false);
  buttonClicked->object()->Find("Gift")->SetActive(false);
  labelRewardAmount->SetText(ToText(reward));
  containerRewardDisplay->SetParent(buttonClicked->object());
  containerRewardDisplay->SetAnchored({});
  containerRewardDisplay->SetActive(true);
  Tween::Scale(containerRewardDisplay, 1, 0.35f).From(0.2f).SetEase(Ease::kOutBack);
  buttonClose->object()->SetActive(true);
  labelCallToAction->object()->SetActive(false);
  coinCollector->PlayGain(reward, {}, buttonClicked->object());
}

void PWQChapterRewardPopup::OnCloseClicked() {
  // Moved out first, so the calls below do not depend on the window still being there. A second
  // click finds the list empty, and CloseOnce turns it away as well.
  const std::vector<Action> callbacks = std::exchange(onPopupClosed, {});
  if (!CloseOnce(this)) return;
  for (const Action& callback : callbacks) callback();
}
