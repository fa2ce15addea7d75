// Who lacks the coins or gems for something is sent to a sale, or to the store. However that ends,
// he stands again where he was, and what he wanted can be had. The places are counted by program:
// each folder that sends there has a row.
//
// The short run tries one end a place. All of them, some minutes:
//
//   build/program_tests --gtest_also_run_disabled_tests --gtest_filter='*StoreVisits*'

#include "app/AppConfigs.h"
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "app/start/Bootstrapper.h"
#include "app/support/CompanyDevices.h"
#include "app/support/DateTimeCheat.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreItem.h"
#include "engine/play/Sight.h"
#include "engine/scene/Scenes.h"
#include "events/trail/OnTheTrailEventHandler.h"
#include "events/wordhunt/BuyAVowelEventHandler.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/packs/screen/CategoryPacksMenuUI.h"
#include "features/pets/LXQPetsManager.h"
#include "games/blocks/player/SlabwisePlayer.h"
#include "games/pairs/board/PSQBoardController.h"
#include "games/pairs/play/PSQGameplayController.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/trivia/round/QZRCategorySelectionInfo.h"
#include "games/trivia/round/QZRMainController.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/Round.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "tests/events/frame/EventsTest.h"
#include "tests/support/GetOn.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"

#include <filesystem>
#include <fstream>
#include <set>

namespace {

class StoreVisitsTest : public EventsTest, public testing::WithParamInterface<size_t> {
 public:
  using EventsTest::Do;
  using EventsTest::Does;
  using EventsTest::Enter;
  using EventsTest::EnterLevel;
  using EventsTest::GetTo;
  using EventsTest::PassOtherWindows;
  using EventsTest::Sees;
  using EventsTest::Tap;
  using EventsTest::Until;
  using EventsTest::Wait;

  struct Place {
    std::string folder;  // that sends the player to the store
    GameId game;
    int level;
    std::string button;                      // that buys; empty: `stand` names it
    void (*stand)(StoreVisitsTest& player);  // brings him to where that is, rich
    bool forGems = false;
  };
  static const std::vector<Place> kPlaces;

  std::string button;

  void Open(std::string_view window) {
    MetaGame().ShowWindow(window, false);
    Wait(1);
  }

 protected:
  enum class End { kSaleBought, kPackBought, kClosed, kCancelled, kPending, kOffline };
  static constexpr int kEnds = 6;
  static constexpr const char* kEndNames[kEnds] = {"the sale bought", "a pack bought", "closed",
                                                   "cancelled",       "pending",       "offline"};
  static constexpr const char* kSale = "WGWaterfallSalePopup";

  static void SetWealth(int coins, int gems) {
    App::Player()->SetCredits(coins);
    App::Player()->AddGems(gems - App::Player()->gems(), "Not Tracked");
  }
  static Decimal Wealth() { return App::Player()->credits() + App::Player()->gems(); }

  void BuyIn(End end) {
    const char* const outcome = end == End::kCancelled ? "cancel"
                                : end == End::kPending ? "pending"
                                                       : "buy";
    Do(Concat("pay ", outcome));
    if (Sees(kSale))
      Tap(Concat(kSale, "/Card/Buy"));
    else
      Scenes::FindFirst<WGStoreItem>()->HandleConnectionClick(true);
    for (int answers = 0; answers < 3; ++answers) {
      Do("idle");
      Wait(0.3);
    }
  }
  // What keeps a finger from it, or nothing.
  static std::string Obstacle(const std::string& button) {
    const Sight sight;
    const Sight::Seen* const found = sight.Find(button);
    return found ? sight.Touch(found->object).obstacle : Concat("there is no ", button);
  }
  static std::vector<std::string> Shown() {
    std::vector<std::string> windows;
    for (const KVQWindow* const window : Scenes::FindAll<KVQWindow>())
      windows.push_back(window->object()->name());
    return windows;
  }
  static bool CanTap(const std::string& button) { return Obstacle(button).empty(); }
  // Until the button can be tapped again, by closing what is in between.
  bool ComeBackTo(const std::string& button) {
    return Until([&] {
      if (CanTap(button)) return true;
      if (!Does("tap CloseStore")) GetOn([this](const std::string& tap) { return Does(tap); });
      Wait(0.6);
      return false;
    });
  }

  // What is wrong, or nothing.
  std::string Try(const Place& place, End end) {
    Choose(place.game);
    Begin(place.level);
    Do(R"(knob word_gameplay.db_ftux {"lvl": 1000000})");  // no daily bonus comes in between
    SetWealth(100000, 1000);
    button = place.button;
    place.stand(*this);
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnHintUsed");
    if (!Until([&] { return CanTap(button); }))
      return Concat(Obstacle(button), " among ", Join(Shown(), ", "));
    Wait(1);
    SetWealth(0, 0);
    if (end == End::kOffline) Do("offline on");
    Tap(button);
    if (!Until([] {
          return Sees(kSale) || Sees("CloseStore") || Sees("WGMessagePopup") ||
                 Sees("LeaguesError_Window");
        }))
      return Concat("no store comes, but ", Join(Shown(), ", "));
    if (Sees("LeaguesError_Window")) return "";  // without a network the clubs close
    Wait(1);
    const bool sale = Sees(kSale);
    if (sale && place.forGems) return "who lacks gems is offered coins";
    if (end == End::kPackBought && sale) Tap(Concat(kSale, "/Card/Close"));
    if (end == End::kPackBought) Until([] { return Sees("CloseStore"); });
    if (end != End::kClosed && end != End::kOffline) BuyIn(end);
    if (end == End::kSaleBought && sale && !Until([&] { return CanTap(button); }))
      return Concat("the sale is paid for, and ", Obstacle(button));
    const bool back = ComeBackTo(button);
    if (end == End::kOffline) Do("offline off");
    if (!back) return Concat("he is not where he was: ", Obstacle(button));
    SetWealth(100000, 1000);
    const Decimal before = Wealth();
    Wait(1);
    Tap(button);
    Do("idle");
    return Until([&] { return Wealth() < before; }) ? "" : "it cannot be had any more";
  }
  void Expect(int end) {
    const Place& place = kPlaces[GetParam()];
    const std::string wrong = Try(place, static_cast<End>(end));
    std::cout << place.folder << ", " << button << ", " << kEndNames[end] << ": "
              << (wrong.empty() ? "goes on" : wrong) << "\n";
    EXPECT_EQ(wrong, "");
  }
};

using P = StoreVisitsTest;

// ---- the places ----

using KVQ::Minigames::MinigameManager;

void PlayMinigame(P& player, const std::string& id) {
  for (const MiniGame& game : App::Configuration()->minigamesConfig->minigames)
    if (game.id == id) Bootstrapper::Instance()->HandleDeeplinkIntoMinigame(game.deeplinkIndex);
  player.Until([&] {
    const auto* const round = KVQ::Minigames::Round::Current();
    return MinigameManager::CurrentMinigameId() == id && round && round->TakesMoves();
  });
  player.Wait(1);
}

void PlayQuiz(P& player, const char* window) {
  player.Enter(SceneType::Game);
  player.Wait(2);
  WGWindowManager::Instance()->CloseAllWindows();
  QZRMainController::Instance()->OnCategorySelected({"Animals"});
  player.Until([&] {
    player.Does("answer wrong");
    return P::Sees(window);
  });
}

void OpenClub(P& player) {
  KVQ::Social::Leagues::Clubs()->JoinGuild(1);
  player.Do("idle");
  player.Tap("Dock/Club");
  player.Do("until LeaveClubs");
  player.Wait(1);
}

void FinishDailyLevel(P& player) {
  player.Tap("DailyChallenge");
  player.GetTo("tap Start");
  player.Wait(2);
  player.GetTo("solve");
  player.Do("until WGDailyChallengeLevelComplete");
  player.Wait(1.2);
}

const std::vector<P::Place> P::kPlaces = {
    {"minigames/frame", GameId::Lexomire, 121, "UseCoins",
     [](P& player) {
       PlayMinigame(player, "Whack");
       MinigameManager::Instance()->HandleLevelFailed();
     }},
    {"minigames/frame", GameId::Lexomire, 121, "Hint",
     [](P& player) {
       Prefs::SetString("WordJumble", R"({"checkpoint": 5})");  // beyond the lesson
       PlayMinigame(player, "WordJumble");
     }},
    {"features/library", GameId::Lexomire, 60, "BookPack/Buy",
     [](P& player) {
       for (const char* const button : {"LibraryEntry", "NewBooks"}) player.Tap(button);
     },
     true},
    {"features/alphabet", GameId::Lexomire, 101, "Redraw",
     [](P& player) {
       Alphabet2Manager::Instance()->CollectFTUXBox();
       Alphabet2Manager::Instance()->FillCollectionBoxRandomly(5);
       player.Open("WGAlphabetCollectionBoxPopup");
     }},
    {"features/packs", GameId::Lexomire, 150, "Unlock",
     [](P& player) {
       CategoryPacksMenuUI::ShowMainScreen();
       player.Wait(1);
       player.Tap("Pack4");
     }},
    {"features/pets", GameId::Lexomire, 30, "Upgrade",
     [](P& player) {
       LXQPet& pet = LXQPetsManager::GetAllPetsCollection()[0];
       LXQPetsManager::Instance()->RewardPetCards(100, &pet, "");
       LXQPetsManager::Instance()->ShowPetUnlockedPopup(pet);
       for (const char* const button : {"Meet", "Upgrade"})
         player.Tap(button);  // the first is free
     }},
    {"events/trail", GameId::Lexomire, 41, "Green",
     [](P& player) {
       player.Do("event OnTheTrail");
       OnTheTrailEventHandler& trail = *OnTheTrailEventHandler::Instance;
       trail.OnLevelComplete(1);
       trail.OnEventButtonPressed();
       player.Wait(1);
       CompanyDevices::MakeTestDevice();
       DateTimeCheat::AddDays(1, false);  // it breaks before his eyes
       player.Do("until \"WAGON BROKE!\"");
     }},
    {"events/wordhunt", GameId::Lexomire, 40, "",
     [](P& player) {
       player.Do(R"(event BuyAVowel {"economy": {"coins": 100}})");
       player.EnterLevel();
       player.Do("solve 1");
       player.Do("until Vowels");
       BuyAVowelEventHandler::TrackBuyVowelOnLevel("1-1");  // the first is free
       std::string hidden;
       for (const LineWord* const line : WordRegion::instance()->lines)
         for (const Cell* const cell : line->HiddenCells()) hidden += cell->letter;
       player.button = Format("Vowels/{0}/Tile", hidden.substr(hidden.find_first_of("AEIOU"), 1));
     }},
    {"features/daily", GameId::Lexomire, 30, "Retry", &FinishDailyLevel},
    {"features/daily", GameId::Lexomire, 30, "Retry",
     [](P& player) {
       FinishDailyLevel(player);
       player.Tap("\"CONTINUE\"");
       player.Do("until Days");
     }},
    {"words/hints", GameId::Lexomire, 60, "Hint", [](P& player) { player.EnterLevel(); }},
    {"social/clubscreens", GameId::Lexomire, 30, "Give",
     [](P& player) {
       OpenClub(player);
       player.Tap("Contribute");
     }},
    {"social/clubscreens", GameId::Lexomire, 30, "Increase1",
     [](P& player) {
       OpenClub(player);
       player.Tap("Multiplier");
     }},
    {"social/clubscreens", GameId::Saywheel, 30, "Give",
     [](P& player) {
       OpenClub(player);
       player.Tap("Contribute");
     },
     true},
    {"games/rescue", GameId::Pawlexa, 30, "BringBack",
     [](P& player) {
       Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
       player.Enter(SceneType::Game);
       player.GetTo("tap Start");
       player.Wait(1);
       Pawlexa::PawlexaController::Instance()->currentGame()->petsEscapedList = {
           Pawlexa::SnugpawType::Koi};
       Pawlexa::PWQGameUIController::Instance()->OnGameEnded(false,
                                                             Pawlexa::LoseCondition::PetEscaped);
     }},
    {"games/rescue", GameId::Pawlexa, 30, "PWQOutOfLivesPopup/Card/Buy",
     [](P& player) {
       Pawlexa::PWQPlayer::Instance()->tutorialCompleted = 0x7e;
       Pawlexa::PWQPlayer::Instance()->QAHACK_EmptyLives();
       player.Enter(SceneType::Game);
       player.GetTo("tap Start");
     }},
    {"games/blocks", GameId::Timberlyn, 8, "TKQOutOfLivesPopup/Card/Buy",
     [](P& player) {
       Tessarock::SlabwisePlayer::Instance()->tutorialCompleted = -1;
       Tessarock::SlabwisePlayer::Instance()->DebitLife(5);
       player.Tap("Play");
     }},
    {"games/pairs", GameId::Pairsnap, 10, "ExtraTime",
     [](P& player) {
       player.EnterLevel();
       player.Until([] {
         const auto* const board = KVQ::Pairsnap::PSQBoardController::Instance();
         return board && board->opened();
       });
       player.PassOtherWindows();
       KVQ::Pairsnap::PSQGameplayController::Instance()->QA_HACK_SetTime(1);
     }},
    {"games/phrases", GameId::Saywheel, 12, "Play", [](P&) {}},
    {"games/trivia", GameId::Quizline, 12, "Play", [](P&) {}},
    {"games/trivia", GameId::Quizline, 12, "BuyLife",
     [](P& player) { PlayQuiz(player, "QZRLossAversionPopup"); }, true},
    {"games/trivia", GameId::Quizline, 40, "Reroll",
     [](P& player) {
       player.Enter(SceneType::Game);
       player.GetTo("until Reroll");
     },
     true},
    {"games/tiles", GameId::Tilewhirl, 40, "Hint", [](P& player) { player.EnterLevel(); }},
    {"games/forest", GameId::Groveline, 60, "SaveStreak",
     [](P& player) {
       player.Do(R"(forest {"forest": 12})");
       player.EnterLevel();
       player.Do("solve 5");
       player.Wait(1);
       WordRegion::instance()->CheckAnswer("QQQ");
     }},
};

// The ends take turns.
TEST_P(StoreVisitsTest, LeadBackToWhatWasToBeBought) {
  Expect(static_cast<int>(GetParam()) % kEnds);
}
TEST_P(StoreVisitsTest, DISABLED_LeadBackHoweverTheyEnd) {
  for (int end = 0; end < kEnds; ++end) Expect(end);
}
INSTANTIATE_TEST_SUITE_P(, StoreVisitsTest, testing::Range(size_t{0}, P::kPlaces.size()),
                         [](const auto& place) {
                           const P::Place& row = P::kPlaces[place.param];
                           return Concat(Replace(row.folder, "/", "_"), "_", place.param);
                         });

// ---- the folders, by program ----

// They open the store, but sell nothing themselves.
const std::set<std::string> kJustDoors = {"economy/ads", "economy/store", "events/parties",
                                          "features/quizmeta", "games/restaurant"};
// They sell their hints as the word jumble does, which has a row.
const std::set<std::string> kAsInTheFrame = {"minigames/jumble", "minigames/picturequiz",
                                             "minigames/riddles"};

TEST(StoreDoorsTest, EachFolderThatSendsThePlayerToTheStoreIsTried) {
  namespace fs = std::filesystem;
  std::set<std::string> tried = kJustDoors;
  tried.insert(kAsInTheFrame.begin(), kAsInTheFrame.end());
  for (const P::Place& place : P::kPlaces) tried.insert(place.folder);
  for (const char* const top :
       {"economy", "events", "features", "games", "minigames", "social", "words"})
    for (const auto& entry : fs::recursive_directory_iterator(top)) {
      if (entry.path().extension() != ".cpp") continue;
      std::ifstream file(entry.path());
      const std::string text(std::istreambuf_iterator<char>(file), {});
      const bool sends = Contains(text, "WGStoreProxy::Open(") || Contains(text, "OfferCoins(") ||
                         Contains(text, "->ShowStore(");
      auto part = entry.path().begin();
      const fs::path folder = *part++;
      if (sends) {
        EXPECT_TRUE(tried.contains((folder / *part).string())) << entry.path();
      }
    }
}

}  // namespace
