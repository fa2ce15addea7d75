/*
 * Fills the table kPlaces, whose rows name a folder, a game and a number, then give two steps and
 * the text that the second must return. The first step brings the player to something won, bought
 * or paid for, and often stops before it is collected. The second looks at what has become of it
 * and returns the gain, some state or both. Second steps often find their own way back through the
 * lobby or into the level, so they need not stand where the first ended. What the first has to
 * tell the second goes through player.noted. Ways that rows share are the helpers above the table.
 */
#include "app/AppConfigs.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/Prefs.h"
#include "app/start/Bootstrapper.h"
#include "device/apps/InstalledAppsPlugin.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/purchases/Checkout.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreController.h"
#include "engine/data/Files.h"
#include "engine/scene/Scenes.h"
#include "events/frame/EventHooks.h"
#include "events/piggy/PiggyBankHandler.h"
#include "events/piggyraid/PiggyBankRaidEventHandler.h"
#include "events/waterfall/WGWaterfallSaleManager.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/daily/WGDailyChallengeManager.h"
#include "features/dailybonus/WGDailyBonusManager.h"
#include "features/goals/WGChallengeController.h"
#include "features/library/TheLibraryLogic.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPacksMenuUI.h"
#include "features/pets/LXQPetsManager.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/phrases/play/EntryFee.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/tiles/grid/ZVTUIGrid.h"
#include "games/tiles/play/ZVTMainController.h"
#include "games/trivia/daily/QZRQuestionOfTheDayManager.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/Round.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/invites/WGInviteManager.h"
#include "social/tournaments/TournamentsManager.h"
#include "tests/program/WonAndPaid.h"
#include "ui/windows/Doors.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/streak/WordStreak.h"

using P = WonAndPaidTest;

// ---- what several rows do ----

// The store confirms only later.
static void Pay(P& player, std::string_view button) {
  // Has to come before the tap, which starts the purchase. The wait lets the purchase get as far
  // as it can while it is still unsettled.
  player.Do("pay pending");
  player.Tap(button);
  player.Wait(2);
}
// The second half of Pay: lets the pending purchase go through, gives it time to arrive and
// returns the gain. Its signature is that of a second step, so rows name it directly instead of
// wrapping it in a lambda.
static std::string Settle(P& player) {
  player.Do("pay settle");
  player.Wait(3);
  return player.Gain();
}

// Up to the card, where an event offers its bonus. `noted`: the coins with the chapter's own.
static void EndChapter(P& player, std::string_view event) {
  // The event has to run before the level is entered and solved, as its bonus is offered on the
  // card at the level's end.
  player.Do(Concat("event ", event));
  player.EnterLevel();
  player.Do("solve");
  // Stops when the card's button is there and does not tap it. The wait after it lets the
  // chapter's coins arrive before they are noted; coins that came later would be taken for the
  // event's.
  player.Do("until CollectPlace/Collect");
  player.Wait(4);
  player.noted = ToText(P::Coins());
}
// Counts from the coins that EndChapter noted, not by Gain, so that the chapter's own stay out:
// with 1200 noted and 1970 now, it returns 770. Settle is called for its effect, and its result is
// dropped. EndChapter must have run before, since std::stoi throws on a text without a number.
static std::string SettleAtTheCard(P& player) {
  Settle(player);
  player.Wait(2);
  return ToText(P::Coins() - std::stoi(player.noted));
}

// Whatever window it was on, or is.
static std::string CollectIn(P& player, std::string_view window, std::string_view button) {
  // If the button is in sight, the window is used as it stands. Otherwise the way leads through
  // the lobby, where the window is opened by its name, so a row can call this from any place.
  if (!player.Sees(button)) {
    player.GoTo(SceneType::Lobby);
    player.Open(window);
  }
  player.Tap(button);
  player.Wait(1);
  return player.Gain();
}

// Offers and ads that come before it are put away.
static void TapIn(P& player, std::string_view name, std::string_view button) {
  // Each try closes at most one window, then taps if the wanted one is in sight. The tap itself is
  // the condition, so a button that does not answer yet is tried again, and several windows in
  // front go one by one.
  player.Until([&] {
    const SceneObject* const shown = WGWindowManager::Instance()->CurrentWindow();
    // The wanted window is spared by its name; without that, each try would close what the next
    // line is about to tap. A window that is not active in the tree is left alone.
    if (shown && shown->activeInTree() && shown->name() != name)
      WGWindowManager::Instance()->CloseCurrentWindow();
    return P::Sees(name) && player.Does(Concat("tap ", button));
  });
}

// Counts the entries of type bonus_wheel among the abandoned prizes, not their amounts: one entry
// adds 1, whatever amount stands beside it.
static int WheelsToPlay() {
  int wheels = 0;
  for (const WonPrize& prize : Winnings::Abandoned())
    for (const auto& [type, amount] : prize.things) wheels += type == "bonus_wheel";
  return wheels;
}

// Adds up the found letters of all line words in the scene. In a level just entered, where one
// hint has shown one letter, that is "1". It is text so that it can be noted or joined to a gain.
static std::string LettersShown() {
  int letters = 0;
  for (const LineWord* const line : Scenes::FindAll<LineWord>()) letters += line->numLettersFound();
  return ToText(letters);
}

// Choose and GetRetryCost have to name the same day, 24, and the same flag, so that Play is
// offered the price of the day chosen. ASSERT_TRUE leaves this helper alone if the day is refused;
// the caller goes on.
static void PlayMissedDay(P& player) {
  WGDailyChallengeManager& daily = *WGDailyChallengeManager::Instance();
  daily.Choose(24, true);
  ASSERT_TRUE(daily.Play(daily.GetRetryCost(24, true)));
  player.Wait(3);
}

// Plays the server's answer with a whole list of invited players, numbered from 1, all at level
// 11. The list is complete each time, not just what is new; with 0 it is empty, which serves as a
// starting point.
static void Befriend(int friends) {
  Json invites = Json::EmptyArray();
  for (int id = 1; id <= friends; ++id) invites.Add(Json().Set("m_id", id).Set("level", 11));
  WGInviteManager::Instance()->OnPlayerProfileResponse(
      Json().Set("profile", Json().Set("m_id", 123456)).Set("invites", invites));
}

// Waits for the board to be opened, not just to exist, since a hint needs its tiles. Both steps of
// the row come in through here, and each asks for the board anew after entering.
static KVQ::Pairsnap::PSQBoardController& PairsBoard(P& player) {
  using Board = KVQ::Pairsnap::PSQBoardController;
  player.EnterLevel();
  player.Until([] { return Board::Instance() && Board::Instance()->opened(); });
  return *Board::Instance();
}

// Enters the game and starts it from the intro window; TapIn closes other windows that stand
// before it. Both rescue rows use it to come in for the first time, and the hint row also to come
// back.
static Pawlexa::PWQGameUIController& PetsBoard(P& player) {
  player.Enter(SceneType::Game);
  TapIn(player, "PWQLevelIntroPopup", "Start");
  player.Wait(1);
  return *Pawlexa::PWQGameUIController::Instance();
}

// The lessons are written to the prefs before the scene is entered, so that it finds them there.
// With knowsExtraWords false the basic lesson is done and the one on extra words is still to come.
static void OpenTiles(P& player, bool knowsExtraWords) {
  Prefs::SetString("zvt_ftxu_finished", Json()
                                            .Set("basic_ftux_finished", true)
                                            .Set("extra_word_ftux_finished", knowsExtraWords)
                                            .Write());
  player.Enter(SceneType::Game);
  // The grid can exist before its level is loaded, so both are awaited; the null check has to stay
  // first.
  player.Until([] {
    const auto* const grid = KVQ::Tilewhirl::ZVTUIGrid::Instance();
    return grid && grid->levelLoaded;
  });
  player.Wait(1);
  player.PassOtherWindows();
}
// Comes in with both lessons done, then counts the letters shown. A first step may call it just as
// the way in and ignore the number.
static std::string TilesHinted(P& player) {
  OpenTiles(player, true);
  return LettersShown();
}

// Enters the level each time it is called, so the count is that of a board come to anew, not of
// the one just played on. Start is tapped only if it is there.
static std::string BlocksOnBoard(P& player) {
  player.EnterLevel();
  if (player.Sees("Start")) player.Tap("Start");
  player.Wait(1);
  int blocks = 0;
  // A filled cell adds 1, an empty one 0.
  for (const auto& cell : Tessarock::GamePlay::Instance()->cellGrid) blocks += cell->isFilled();
  return ToText(blocks);
}

// Finds the minigame by its id and takes the deeplink index from the configuration, so the order
// of the minigames there does not matter.
static void PlayJumble(P& player) {
  using KVQ::Minigames::MinigameManager;
  Prefs::SetString("WordJumble", R"({"checkpoint": 5})");  // beyond the lesson
  for (const MiniGame& game : App::Configuration()->minigamesConfig->minigames)
    if (game.id == "WordJumble")
      Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(game.deeplinkIndex);
  player.Wait(1);
  // All three must hold: this minigame is the current one, it has a round, and the round takes
  // moves. Otherwise the tap on Hint that follows in the row could come too early.
  player.Until([] {
    const auto* const round = KVQ::Minigames::Round::Current();
    return MinigameManager::CurrentMinigameId() == "WordJumble" && round && round->TakesMoves();
  });
}

// ---- the table ----

const std::vector<P::Place> P::kPlaces = {
    {"economy/store", GameId::Lexomire, 30,
     [](P& player) {
       // The store is opened by a call, so its instance is awaited before its button is tapped.
       WGStoreController::OpenStore(false);
       player.Until([] { return GameStoreUI::Instance() != nullptr; });
       player.Wait(0.5);
       Pay(player, "PackItem_720");
     },
     Settle, "720"},
    {"events/bundles", GameId::Pocketril, 40,
     [](P& player) {
       // Set before the window opens, so that the window finds a bundle to sell.
       player.Do(R"(knob word_gameplay.lt_sb_v2 {"sch": [{"d": "12/25/2026", "du": "5"}]})");
       player.Open("LimitedTimeBundlesPopup");
       Pay(player, "BuyBundle");
     },
     Settle, "1500"},
    {"events/piggy", GameId::Lexomire, 28,
     [](P& player) {
       player.Do("event PiggyBank");
       player.EnterLevel();
       // The card and whatever windows follow it are put away first, because the event's button
       // has to be within reach below.
       player.Tap("Card/Close");
       player.PassOtherWindows();
       // Makes the bundle ready without playing for it; then the event's button leads to Buy.
       PiggyBankHandler::Instance->HackSetBundleReady();
       player.Wait(0.5);
       player.Tap("EventButton/Face");
       player.Do("until Buy");
       player.Wait(0.5);
       Pay(player, "Buy");
     },
     Settle, "720"},
    {"events/piggyraid", GameId::Lexomire, 28,
     [](P& player) {
       player.Do("event PiggyBankRaid");
       // What is put in here is what the row expects back: 600 in the bank, 600 gained once the
       // purchase settles.
       PiggyBankRaidEventHandler::Instance->SetPiggyBankCoins(600);
       player.Wait(0.5);
       player.Tap("Events/Event");
       player.Do("until PiggyBankRaidPopup");
       player.Wait(0.5);
       Pay(player, "Open");
     },
     Settle, "600"},
    {"events/parties", GameId::Lexomire, 32,
     [](P& player) {
       // The same pack as in the store row, but bought from the card at a chapter's end. There it
       // brings 720, here 770, so the party adds 50.
       EndChapter(player, "VipParty");
       player.Tap("VipBonus");
       player.Tap("GetVip");
       player.Wait(2);
       Pay(player, "PackItem_720");
     },
     SettleAtTheCard, "770"},
    {"events/parties", GameId::Lexomire, 32,
     [](P& player) {
       // Here a subscription is bought at the card, and the 50 is all that comes on top of the
       // chapter's coins.
       EndChapter(player, "GoldenGala");
       player.Tap("GalaBonus");
       player.Wait(1);
       Pay(player, "Subscribe");
     },
     SettleAtTheCard, "50"},
    {"events/waterfall", GameId::Lexomire, 28,
     [](P& player) {
       WGWaterfallSaleManager::Instance()->ShowPopup(false, {});
       player.Wait(0.6);
       Pay(player, "Buy");
     },
     Settle, "2900"},
    {"events/bonus", GameId::Lexomire, 30,
     [](P& player) {
       // A wheel is given directly and left unplayed.
       EventHooks::Get().playBonusGame({GameEventRewardType::BonusWheel, "Test", {}, {}});
       player.Wait(1);
     },
     [](P& player) {
       // With its window gone, the wheel must be found among the abandoned prizes exactly once: 0
       // would mean that it was lost, 2 that it was kept twice.
       WGWindowManager::Instance()->CloseAllWindows();
       player.Wait(1);
       return ToText(WheelsToPlay());
     },
     "1"},
    {"economy/subscriptions", GameId::Lexomire, 30,
     [](P& player) {
       player.Tap("TicketEntry");
       // Not pending as in Pay: the subscription goes through at once, so this step can wait for
       // the reward and leave it uncollected.
       player.Do("pay buy");
       player.Tap("Subscribe");
       player.Do("until Reward/Collect");
       player.Wait(0.5);
     },
     [](P& player) { return CollectIn(player, "WGSubscriptionPopup", "Reward/Collect"); }, "1000"},
    {"economy/ads", GameId::Lexomire, 30,
     [](P& player) {
       // The video has to be there before the prompt is opened, and how the ad will end is settled
       // before Watch is tapped.
       player.Until([] { return ApplovinMaxPlugin::Instance()->IsVideoAvailable(); });
       player.Do("ad watched");
       Doors::Open("FreeHint");
       player.Tap("Prompt/Watch");
       player.Do("idle");
       player.Wait(1);
     },
     [](P& player) { return player.Gain(); }, "25"},
    {"device/review", GameId::Lexomire, 30,
     [](P& player) {
       // Goes through the stars, Submit and Share, but leaves Collect to the second step, which
       // opens the window again if the button is not in sight.
       player.Open("WGReviewPopup");
       for (const char* button : {"Star5", "Submit", "Share"}) player.Tap(button);
     },
     [](P& player) { return CollectIn(player, "WGReviewPopup", "Collect"); }, "250"},
    {"social/account", GameId::Lexomire, 51,
     [](P& player) {
       player.Open("WGEmailCollectPopup");
       // The field is tapped first so that the typing goes into it.
       player.Tap("AddressField");
       player.Do("type ann@mail.example");
       player.Tap("Submit");
     },
     [](P& player) { return CollectIn(player, "WGEmailCollectPopup", "Collect"); }, "150"},
    {"social/invites", GameId::Lexomire, 30,
     [](P& player) {
       // The empty list comes first, so that the two friends after it are new. The second step
       // sends the same two again, and the sum must still be 480, 240 for each: a friend counted
       // twice would raise it.
       Befriend(0);
       Befriend(2);
       player.Wait(1);
     },
     [](P& player) {
       player.GoTo(SceneType::Lobby);
       Befriend(2);  // as the server says each time
       player.Tap("Collect");
       return player.Gain();
     },
     "480"},
    {"social/tournaments", GameId::Lexomire, 30,
     [](P& player) {
       TournamentsManager& tournaments = *TournamentsManager::Instance();
       // The answer has a running tournament and also the place reached in the last one, second
       // with 77 points. The prize comes from the latter, through ShowTournamentResults.
       tournaments.OnTournamentDataResponse(JsonOf(
           R"({"enabled": true, "tier_priority": 3, "ends_at": "2040-03-08T00:00:00Z",
               "rankings": [{"score": "4", "is_me": true}], "last_tier_priority": 1,
               "last_rank": 2, "last_score": 77})"));
       tournaments.ShowTournamentResults();
       player.Wait(1);
     },
     [](P& player) {
       // The results are shown in both steps, and the gain must be 250 after both: showing them
       // again may not pay again.
       TournamentsManager::Instance()->ShowTournamentResults();
       return player.Gain();
     },
     "250"},
    {"events/gifts", GameId::Pocketril, 50,
     [](P& player) {
       Prefs::SetInt("mystery_gift_waiting", 1);  // as from the win of the level before
       player.Enter(SceneType::Game);
       player.Wait(1);
     },
     [](P& player) {
       // The gift was not collected, so entering the game once more has to offer it again.
       player.Enter(SceneType::Game);
       TapIn(player, "WGMysteryGiftPopup", "Collect");
       return player.Gain();
     },
     "200"},
    {"features/dailybonus", GameId::Lexomire, 30,
     [](P& player) {
       WGDailyBonusManager::Instance()->ShowDailyBonusPopup();
       player.Tap("Box3");
       player.Do("until GiftBox");
       // What was drawn is noted before the gift is taken. The row cannot name a fixed sum, so it
       // expects "True" from a comparison with this.
       player.noted = Winnings::Drawn("DailyBonusRegular").Write();
       player.Wait(1);
     },
     [](P& player) {
       // If the gift is not in sight and the bonus can still be collected, the player chooses
       // again, and this time another box. The gift must still be the one drawn at first, so
       // choosing anew gains nothing.
       if (!player.Sees("GiftBox") && WGDailyBonusManager::isReadyToCollect()) {
         player.GoTo(SceneType::Lobby);
         WGDailyBonusManager::Instance()->ShowDailyBonusPopup();
         player.Tap("Box1");
         player.Do("until GiftBox");
         player.Wait(1);
       }
       // The draw is a list of entries, and the second value of the first entry is compared with
       // the gain, both as text. The size_t makes the 0 an index; a bare 0 could also be taken for
       // a null pointer.
       const Json gift = JsonOf(player.noted);
       player.Does("tap GiftBox");
       return ToText(gift[size_t{0}][size_t{1}].Text() == player.Gain());
     },
     "True"},
    {"features/dailyquestion", GameId::Quizline, 30,
     [](P& player) {
       QZRQuestionOfTheDayManager::Instance()->Play();
       player.Wait(3);
       player.Do("answer right");  // and whatever comes, comes before its window
     },
     [](P& player) {
       // Does, with its result ignored, because the button may not be there any more; the gain is
       // counted either way.
       player.Does("tap Collect");
       player.Enter(SceneType::Lobby);
       return Concat(player.Gain(), " ", App::Player()->gems());
     },
     "40 500"},
    {"features/dailyquestion", GameId::Quizline, 30,
     [](P& player) {
       QZRQuestionOfTheDayManager::Instance()->Play();
       player.Wait(3);
       // Spends gems on the question and leaves it unanswered.
       player.Tap("FiftyFifty");
     },
     [](P& player) {
       player.Enter(SceneType::Lobby);
       QZRQuestionOfTheDayManager::Instance()->Play();
       player.Wait(3);
       // Two answers must still be active, so the help outlasts leaving the question. The gems are
       // 470 against 500 in the row above: 30 were paid, and not a second time on coming back.
       const QZRQuizProgress& day = *QZRMainController::getCurrentGame();
       return Concat(day.currentGameplayState.activeButtons.size(), " ", App::Player()->gems());
     },
     "2 470"},
    {"features/goals", GameId::Lexomire, 30,
     [](P&) { WGChallengeController::Instance()->gainProgress(ChallengeType::UseAnyHint, 3); },
     [](P& player) { return CollectIn(player, "WGChallengeWindow", "Middle/Collect"); }, "25"},
    {"features/library", GameId::Lexomire, 60,
     [](P& player) {
       // Brings the gems to exactly 8 from whatever they were: with 500, it adds -492. The 3 that
       // the row expects then means that the pack cost 5, and the books must be there as well.
       App::Player()->AddGems(8 - App::Player()->gems(), "Test");
       App::Player()->SaveState();
       for (const char* button : {"LibraryEntry", "NewBooks", "BookPack/Buy"}) player.Tap(button);
     },
     [](P&) { return Concat(TheLibraryLogic::PlayerBooks().size(), " ", App::Player()->gems()); },
     "6 3"},
    {"features/moregames", GameId::Lexomire, 45,
     [](P& player) {
       // The folder makes the other game count as installed. It has to exist before the installed
       // apps are read again, or the window would have nothing to pay for.
       Files::MakeFolder(player.folder_ / "data/Pocketril");
       InstalledAppsPlugin::UpdateInstalledApps();
       player.Wait(1);
       player.Open("WGMoreGamesPopup");
     },
     [](P& player) {
       player.Until([] {  // the list of apps, for which somebody has to ask
         return !InstalledAppsPlugin::PackagesToCheck().empty() && InstalledAppsPlugin::Fetched();
       });
       return CollectIn(player, "WGMoreGamesPopup", "Collect");
     },
     "5"},
    {"features/packs", GameId::Lexomire, 150,
     [](P& player) {
       // There is no wait after Unlock, so the pack and its price must both hold from the tap on.
       // The row expects both: the pack owned and 100 coins gone.
       CategoryPacksMenuUI::ShowMainScreen();
       player.Wait(1);
       player.Tap("Pack4");
       player.Tap("Unlock");
     },
     [](P& player) {
       return Concat(CategoryPacksManager::Instance()->IsPackOwned(4), " ", player.Gain());
     },
     "True -100"},
    {"features/pets", GameId::Lexomire, 30,
     [](P& player) {
       // A reference, so the cards and the window concern the pet in the collection and not a copy
       // of it. Of the 10 cards 8 are left after the upgrade, and one pet is unlocked.
       LXQPet& pet = LXQPetsManager::GetAllPetsCollection()[0];
       LXQPetsManager::Instance()->RewardPetCards(10, &pet, "");
       LXQPetsManager::Instance()->ShowPetUnlockedPopup(pet);
       for (const char* button : {"Meet", "Upgrade"}) player.Tap(button);
     },
     [](P&) {
       return Concat(LXQPetsManager::GetUnlockedPets().size(), " ",
                     LXQPetsManager::GetCardsBalance());
     },
     "1 8"},
    {"features/alphabet", GameId::Lexomire, 100,
     [](P& player) {
       // The collection is completed without play and saved, and its prize is left in the open
       // window.
       Alphabet2Manager::Instance()->QAHACK_CompleteCurrentCollection();
       App::Player()->SaveState();
       player.Open("WGAlphabetCollectionPopup");
     },
     [](P& player) { return CollectIn(player, "WGAlphabetCollectionPopup", "Collect"); }, "1000"},
    {"features/daily", GameId::Groveline, 60,
     [](P& player) {
       // Gets the week's stars without playing its days; the prize is not collected.
       WGDailyChallengeManager::Instance()->Hack_CompleteWeekStars();
       player.Do("idle");
     },
     [](P& player) {
       // Eight days on, that week is over whatever day it was. Its gift must then be among the
       // abandoned prizes, once, under an id that begins with last_weekly.
       player.Do("clock +8d");
       player.Do("idle");
       int gifts = 0;
       for (const WonPrize& prize : Winnings::Abandoned())
         gifts += prize.id.starts_with("last_weekly");
       return ToText(gifts);
     },
     "1"},
    {"words/hints", GameId::Lexomire, 30,
     [](P& player) {
       // Set before the level is entered, so that the tap on Hint meets the flags as they stand
       // here.
       Prefs::UsedHint(false);
       Prefs::SetHasUsedHintPicker(true);
       Prefs::SetHasUsedHintMega(true);
       player.EnterLevel();
       player.Tap("Hint");
     },
     [](P& player) {
       // Enters the level again before counting: the letter that the 120 coins paid for must still
       // be shown.
       player.EnterLevel();
       return Concat(LettersShown(), " ", player.Gain());
     },
     "1 -120"},
    {"games/blocks", GameId::Timberlyn, 8,
     [](P& player) {
       // In -1 every bit is set, so no part of the tutorial is left to come between the steps
       // below.
       Tessarock::SlabwisePlayer::Instance()->tutorialCompleted = -1;
       BlocksOnBoard(player);
       player.Do("solve 2");
       player.Do("drag Bomb Board");
       player.Wait(0.1);
       // Already counted after coming back to the level, with the bomb used. The second step comes
       // back once more and must find as many blocks, with the 60 coins paid once.
       player.noted = BlocksOnBoard(player);
     },
     [](P& player) { return Concat(BlocksOnBoard(player) == player.noted, " ", player.Gain()); },
     "True -60"},
    {"games/pairs", GameId::Pairsnap, 5,
     [](P& player) {
       PairsBoard(player);
       player.Tap("Hint");
     },
     [](P& player) {
       // The hint must still mark a tile of the pair on the board that is entered anew, and its 40
       // coins must have been paid once.
       auto& board = PairsBoard(player);
       return Concat(board.TileAt(board.validPair->first)->IsAHint(), " ", player.Gain());
     },
     "True -40"},
    {"games/rescue", GameId::Pawlexa, 30,
     [](P& player) {
       Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
       PetsBoard(player);
       player.Tap("Hint");
       player.Wait(0.5);
       player.noted = Pawlexa::PWQGameUIController::Instance()->SelectedWord();
     },
     [](P& player) {
       const std::string word = PetsBoard(player).SelectedWord();
       // The check for an empty word is needed: if the hint had selected nothing in either step,
       // the two empty words would be equal.
       return Concat(!word.empty() && word == player.noted, " ", player.Gain());
     },
     "True -60"},
    {"games/rescue", GameId::Pawlexa, 30,
     [](P& player) {
       Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
       // Letters in columns with a pet get a balloon and the others lose theirs, so that one
       // solved word is enough to let a pet escape.
       for (const auto& column : PetsBoard(player).currentColumns)
         for (Pawlexa::PWQLetterTile* const letter : column->GetLetterTiles())
           letter->SetHasBalloon(column->HasPet());
       player.Does("solve 1");  // and loses
       // The level counts as lost here once a pet is on the list; leaving earlier would give the
       // second step no game over to return to.
       player.Until([] {
         return !Pawlexa::PawlexaController::Instance()->currentGame()->petsEscapedList.empty();
       });
     },
     [](P& player) {
       // Entering the game again must bring the lost level's window back, where the pet can still
       // be bought back for 250.
       player.Enter(SceneType::Game);
       TapIn(player, "PWQGameOverPopup", "BringBack");
       return player.Gain();
     },
     "-250"},
    {"games/tiles", GameId::Tilewhirl, 40,
     [](P& player) {
       // Called as the way in; its count is ignored. The second step calls it again and must find
       // the one letter of the hint.
       TilesHinted(player);
       player.Tap("Hint");
     },
     [](P& player) { return Concat(TilesHinted(player), " ", player.Gain()); }, "1 -60"},
    {"games/tiles", GameId::Tilewhirl, 40,
     [](P& player) {
       // The lesson on extra words is still to come, so the word given below sets it off.
       OpenTiles(player, false);
       KVQ::Tilewhirl::ZVTMainController::Instance()->CheckAnswer("ZOO", {});
       player.Wait(2);  // its letter waits for the lesson
     },
     [](P& player) {
       // The lesson may have up to two pages, or be gone already, so the taps may fail.
       // TilesHinted then enters with the lesson done and must find the one letter that the word
       // earned.
       for (int pages = 0; pages < 2; ++pages) {
         player.Does("tap Continue");
         player.Wait(2);
       }
       return TilesHinted(player);
     },
     "1"},
    {"economy/purchases", GameId::Lexomire, 30,
     [](P& player) {
       // Pay cannot be used, as no button is tapped: the checkout is called directly. The order is
       // the same, pending first and then the purchase.
       player.Do("pay pending");
       Checkout::Buy(WGWindowManager::Instance(), *PurchaseModel::Of("id_credits1"));
       player.Wait(2);
     },
     Settle, "240"},
    {"games/trivia", GameId::Quizline, 12, [](P& player) { player.Tap("Play"); },
     [](P& player) { return Concat(KeptQuiz::Waits(false), " ", player.Gain()); }, "True -100"},
    {"games/trivia", GameId::Quizline, 12,
     [](P& player) {
       // The quiz is entered and its category chosen by calls. Windows that the scene has opened
       // are closed in between, so that none stands before the question.
       KeptQuiz::Enter(false, 100, "Test");
       player.Enter(SceneType::Game);
       player.Wait(2);
       WGWindowManager::Instance()->CloseAllWindows();
       QZRMainController::Instance()->OnCategorySelected({"Animals"});
       player.Do("answer right");
       player.Wait(3);
     },
     [](P&) {
       // Resume may return nothing, and the empty text then fails the row. Otherwise both the
       // category and the one counted answer must have been kept.
       const auto quiz = KeptQuiz::Resume(false);
       return quiz ? Concat(quiz->quizCategory, " ", quiz->countedAnswers()) : "";
     },
     "Animals 1"},
    {"games/phrases", GameId::Saywheel, 12, [](P& player) { player.Tap("Play"); },
     [](P& player) { return Concat(EntryFee::Due(), " ", player.Gain()); }, "0 -500"},
    {"games/forest", GameId::Groveline, 60,
     [](P& player) {
       player.Do(R"(forest {"forest": 6})");
       auto& chests = *Groveline::GVQMysteryChestManager::Instance();
       // Forces the raid before the draw below, which would otherwise be random. The drawn reward
       // is not taken here, so the second step must find it among the cards left.
       chests.Hack_ForceRewardRaid();
       chests.GetRandomRewardForChest({Groveline::GVQWordChestType::Bronze}, true);
     },
     [](P&) {
       const auto left = Groveline::GVQMysteryChestManager::CardsLeft();
       return Concat(Groveline::HasReward(left, Groveline::GVQRewardType::Raid));
     },
     "True"},
    {"games/forest", GameId::Groveline, 60,
     [](P& player) {
       player.Do(R"(forest {"forest": 12})");
       player.EnterLevel();
       player.Do("solve 5");
       player.Wait(1);
       // No answer of the level, so it puts the streak of five words at risk; SaveStreak then buys
       // it back for 50. After entering again the streak must still be 5.
       WordRegion::instance()->CheckAnswer("QQQ");
       player.Wait(1);
       player.Tap("SaveStreak");
     },
     [](P& player) {
       player.EnterLevel();
       return Concat(WordStreak::CurrentStreak(), " ", player.Gain());
     },
     "5 -50"},
    {"minigames/frame", GameId::Lexomire, 200,
     [](P& player) {
       // Hint is tapped in both steps, each time in a minigame entered anew, and -120 is what both
       // together may cost.
       PlayJumble(player);
       player.Tap("Hint");
     },
     [](P& player) {
       PlayJumble(player);
       player.Tap("Hint");
       return player.Gain();
     },
     "-120"},
    {"social/clubscreens", GameId::Lexomire, 30,
     [](P& player) {
       KVQ::Social::Leagues::Clubs()->JoinGuild(1);
       player.Do("idle");
       // Moves the clock more than a week on after joining, so that the club has a result to pay.
       // The idle before it lets the joining finish first.
       player.Do("clock +8d");
       player.Wait(60);
       player.Do("idle");
     },
     [](P& player) {
       player.Enter(SceneType::Lobby);
       // Windows can come one after another, so they are passed again until the club's button
       // takes the tap.
       do player.PassOtherWindows();
       while (!player.Does("tap Dock/Club"));
       player.Tap("Collect");
       // Checks a lower bound on the coins, not an exact gain as most rows do.
       return ToText(player.Coins() > 1000);
     },
     "True"},
    // A hint in the level of a missed day.
    {"features/daily", GameId::Lexomire, 30,
     [](P& player) {
       player.Do("idle");
       PlayMissedDay(player);
       // The hint is given by a call, and the letters shown are noted, not a fixed number. Playing
       // the same missed day again must show as many.
       WordRegion::instance()->HintClick(false, nullptr, nullptr, false);
       player.noted = LettersShown();
     },
     [](P& player) {
       player.GoTo(SceneType::Lobby);
       player.Wait(1);
       PlayMissedDay(player);
       return ToText(player.noted == LettersShown());
     },
     "True"},
};
