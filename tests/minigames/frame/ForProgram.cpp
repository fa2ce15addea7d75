/*
 * Registers a paid way and two ways to the store for the program-wide checks of payments and store
 * visits. Each enters a mini-game by its deeplink index and goes on when that game is current and
 * its round takes moves. The paid way spends 120 coins on a hint; the others end at the buttons
 * UseCoins and Hint, where the coins may not suffice.
 */
#include "app/AppConfigs.h"
#include "app/player/Prefs.h"
#include "app/start/Bootstrapper.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/Round.h"
#include "tests/program/StoreVisits.h"
#include "tests/program/WonAndPaid.h"

static void PlayJumble(WonAndPaidTest& player) {
  // Written before the link is followed, so that the session starts from this record.
  Prefs::SetString("WordJumble", R"({"checkpoint": 5})");  // beyond the lesson
  for (const MiniGame& game : App::Configuration()->minigamesConfig->minigames)
    if (game.id == "WordJumble")
      Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(game.deeplinkIndex);
  player.Wait(1);
  // The id alone is not enough: the round may still be null or busy with its start, and a tap
  // would then be lost.
  player.Until([] {
    const auto* const round = KVQ::Minigames::Round::Current();
    return KVQ::Minigames::MinigameManager::CurrentMinigameId() == "WordJumble" && round &&
           round->TakesMoves();
  });
}

static void PlayMinigame(StoreVisitor& player, const std::string& id) {
  for (const MiniGame& game : App::Configuration()->minigamesConfig->minigames)
    if (game.id == id) Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(game.deeplinkIndex);
  player.Until([&] {
    const auto* const round = KVQ::Minigames::Round::Current();
    return KVQ::Minigames::MinigameManager::CurrentMinigameId() == id && round &&
           round->TakesMoves();
  });
  player.Wait(1);
}

static const WonPlace frameWon({
    "minigames/frame",
    GameId::Lexomire,
    200,
    WonAndPaidTest::Break::kLink,
    [](WonAndPaidTest& player) {
      PlayJumble(player);
      player.Tap("Hint");
    },
    [](WonAndPaidTest& player) {
      // Goes the whole way again and reports the change in the balance, which the -120 below is
      // compared with.
      PlayJumble(player);
      player.Tap("Hint");
      return player.Gain();
    },
    "-120",
});

static const WayToStore frameStore({
    "minigames/frame",
    GameId::Lexomire,
    121,
    "UseCoins",
    StoreVisitor::End::kSaleBought,
    [](StoreVisitor& player) {
      PlayMinigame(player, "Whack");
      // A lost level brings up the offer whose button UseCoins is named above.
      KVQ::Minigames::MinigameManager::Instance()->HandleLevelFailed();
    },
});

static const WayToStore frameStore2({
    "minigames/frame",
    GameId::Lexomire,
    121,
    "Hint",
    StoreVisitor::End::kPackBought,
    [](StoreVisitor& player) {
      Prefs::SetString("WordJumble",
                       R"({"checkpoint": 5})");  // beyond the lesson
      PlayMinigame(player, "WordJumble");
    },
});
