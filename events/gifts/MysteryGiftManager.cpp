/*
 * Decides when a player is promised a mystery gift and when he gets it. A finished level sets
 * recentlyLeveledUp and, at the unlock level, keeps the gift in Winnings; the next level's start
 * shows the promise or the gift's popup. The gift stays due until MarkReceived sets the player's
 * flag.
 */
#include "events/gifts/MysteryGiftManager.h"

#include "app/App.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "events/gifts/MysteryGiftEcon.h"
#include "events/gifts/MysteryGiftFlyoutMessage.h"
#include "events/gifts/WGMysteryGiftPopup.h"
#include "ui/windows/StartPopups.h"
#include "words/flow/FlowHooks.h"

DESCRIBE(MysteryGiftManager, Component) {}
static const GameManager<MysteryGiftManager> manager(kWordGames, "MysteryGift", 80);

// Only its own window gives it, for that leads on to the golden ticket.
static void KeepGift() {
  constexpr std::string_view kGift = MysteryGiftManager::kGift;
  // The same name serves as id and as once, and OnSceneChange and the popup look the gift up by
  // it.
  Winnings::Keep(
      {.id = std::string(kGift), .things = {{"mystery_gift", 1}}, .once = std::string(kGift)});
}

static const Step completed(kWordGames, FlowHooks::Get().levelCompleted, 40, [](MainController&) {
  if (auto* const gift = MysteryGiftManager::Instance()) gift->OnPlayerLevelUp();
});
static const Step loaded(kWordGames, FlowHooks::Get().levelLoaded, 40, [](MainController&) {
  if (auto* const gift = MysteryGiftManager::Instance()) gift->OnGameSceneBegan();
});
static const StartPopup popup(kWordGames, 220, [](Arrival& arrival) {
  if (auto* const gift = MysteryGiftManager::Instance();
      gift && arrival.inGame && !arrival.fromMinimize)
    gift->OnSceneChange();
});

static bool Eligible() {
  return WGSubscriptionManager::WillGetFreeTrial_Golden() &&
         !WGSubscriptionManager::HasSubscribedGoldenTicket();
}

void MysteryGiftManager::OnGameSceneBegan() {
  const MysteryGiftEcon& econ = MysteryGiftEcon::Get();
  const int level = MetaGame().PlayerLevel(), interval = econ.mysteryGiftFlyoutLevelInterval;
  // With the gift at level 50 and an interval of 10, the promise comes at 10, 20, 30 and 40, but
  // not at 50, where the gift itself is due. The test for interval > 0 comes before the remainder,
  // which must not divide by zero.
  const bool onTheWay =
      level < econ.mysteryGiftUnlockLevel && interval > 0 && level % interval == 0;
  auto* const message = MysteryGiftFlyoutMessage::Instance();
  if (message && onTheWay && recentlyLeveledUp && Eligible())
    message->ShowMessage(
        Format(Localization::Localize("mystery_gift_reach_level",
                                      "Reach Level {0} to receive a Mystery Gift!"),
               econ.mysteryGiftUnlockLevel));
  // Runs whether or not a message was shown, so that one finished level counts for one start.
  StartRoutine(ForgetLevelUp());
}

// The start popups are asked in this same frame, before or after, and must still see it.
Routine MysteryGiftManager::ForgetLevelUp() {
  co_await EndOfFrame();
  recentlyLeveledUp = false;
}

void MysteryGiftManager::OnPlayerLevelUp() {
  recentlyLeveledUp = true;
  // The level must match exactly, so a player already past it is given none. Whether he is
  // eligible is settled here: a gift once kept is still shown if that changes before the next
  // level.
  if (MetaGame().PlayerLevel() == MysteryGiftEcon::Get().mysteryGiftUnlockLevel && Eligible())
    KeepGift();
}

void MysteryGiftManager::OnSceneChange() {
  if (Winnings::Find(kGift) && !App::Player()->properties->MysteryGiftReceived)
    MetaGame().ShowPanelryMonolith<WGMysteryGiftPopup>();
}

void MysteryGiftManager::MarkReceived() {
  PlayerProperties& player = *App::Player()->properties;
  player.MysteryGiftReceived = true;
  player.Save(true);
}
