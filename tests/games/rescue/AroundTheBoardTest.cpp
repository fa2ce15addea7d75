// Economy, lives, shelter, saved games and the windows before and after a level.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "app/support/KnobsModel.h"
#include "economy/purchases/Checkout.h"
#include "engine/data/Clock.h"
#include "engine/scene/Resources.h"
#include "games/rescue/board/PWQGameUIController.h"
#include "games/rescue/modes/PawlexaController.h"
#include "games/rescue/player/PWQGameEcon.h"
#include "games/rescue/player/PWQPlayer.h"
#include "games/rescue/popups/PWQHintPickerPopup.h"
#include "games/rescue/scenery/PWQBoulderActor.h"
#include "games/rescue/shelter/PWQShelterController.h"
#include "games/rescue/shelter/PWQShelterFullPopup.h"
#include "tests/support/GameTest.h"
#include "tests/support/GetOn.h"

#include <algorithm>

namespace Pawlexa {
namespace {

using enum SnugpawType;

// Plays the rescue game from lobby, scene and popups and checks lives, coins, the shelter and
// saved levels. Arrive stores a player and enters the game scene, and Begin waits for the intro
// and starts the level. Many tests set up the end of a level directly, by filling the list of
// captured pets or through the QAHACK calls, instead of spelling words. Kill followed by ComeBack
// shows what was stored at that moment. Clock moves time without waiting, while Wait lets the
// program run on so that it notices.
class RescueGameTest : public GameTest {
 protected:
  RescueGameTest() : GameTest(GameId::Pawlexa) {}

  static PWQPlayer& Me() { return *PWQPlayer::Instance(); }
  static PWQGameEcon& Econ() { return *PWQGameEcon::Instance(); }
  static PWQShelterController& Shelter() { return *PWQShelterController::Instance(); }
  static PWQGameMode& Mode() { return *PawlexaController::Instance()->currentGame(); }
  static PWQGameUIController& Board() { return *PWQGameUIController::Instance(); }

  // Neither tutorials nor the daily bonus come.
  void Arrive(int level, int coins = 500) {
    Me().SetLevel(level);
    Me().SetCredits(coins);
    // Bits 1 to 5 mark tutorials as done, so none of them gets in the way.
    Me().tutorialCompleted = 0b111110;
    Me().SaveState();
    ComeBack();
  }
  void ComeBack() {
    // Set on each entry, because after a Kill the value has to be put there again, and before the
    // scene is entered.
    Econ().dbFtuxLevel = 1000;
    Enter(SceneType::Game);
  }
  void Begin() {
    // The popup must be there before its button can be tapped. Without lives, Start leads to
    // PWQOutOfLivesPopup instead of the level.
    Await("PWQLevelIntroPopup");
    Tap("Start");
    Wait(0.5);
  }
};

TEST_F(RescueGameTest, ChaptersPricesAndKnobs) {
  // Chapters have ten levels: (10 - 1) / 10 + 1 = 1 and (11 - 1) / 10 + 1 = 2. Level 0 closes
  // chapter 1, and a negative level also belongs to chapter 1 but closes nothing.
  for (const auto& [level, chapter, last] :
       {std::tuple{0, 1, true}, {1, 1, false}, {10, 1, true}, {11, 2, false}, {-10, 1, false}}) {
    EXPECT_EQ(Econ().GetCurrentChapter(level), chapter) << level;
    EXPECT_EQ(Econ().IsLastLevelInChapter(level), last) << level;
  }
  Me().SetLevel(20);
  EXPECT_EQ(Econ().PowerupCostWordHint(), 0);
  Me().SetLevel(21);
  EXPECT_EQ(Econ().PowerupCostWordHint(), 60);

  // Numbers may come as text, so mt_rare gives 7. A word or a negative value leaves the defaults
  // of 12 and 55.
  KnobsModel::Set("pawlexa_gameplay",
                  JsonOf(R"({"mx_shltr": "abc", "ptc_cmn": -4, "mt_rare": "7"})"));
  Econ().ReadFromKnobs();
  EXPECT_EQ(Econ().shelterCapacity, 12);
  EXPECT_EQ(Econ().commonPetChance, 55);
  EXPECT_EQ(Econ().rareMoveTime, 7);
}

TEST_F(RescueGameTest, LivesComeBackByTheClockAlsoAfterItWasSetBack) {
  Start();
  Me().DebitLife(1);
  Clock::Advance(TimeSpan::FromMinutes(10));
  // Four lives are left and nine are taken, and the balance stops at 0. Five lives at 15 minutes
  // make 75, less the 10 minutes already waited since the first loss: 65.
  Me().DebitLife(9);
  EXPECT_EQ(Me().livesBalance, 0);
  EXPECT_NEAR(Me().LivesMaxTimeLeft().totalMinutes(), 65, 0.1);

  // With the 10 minutes before, 47 have passed, enough for three lives. The wait for the fourth
  // begins afresh at the restart, so it is 15 minutes and not 13.
  Clock::Advance(TimeSpan::FromMinutes(37));
  Restart();
  EXPECT_EQ(Me().livesBalance, 3);
  EXPECT_NEAR(Me().NextLifeTimeLeft().totalMinutes(), 15, 0.2);

  // Time before the last stored moment gives no life, but the wait starts over from the new time,
  // so 15 minutes later the fourth life comes.
  Clock::SetDeviceNow(Clock::utcNow().AddDays(-3));
  EXPECT_FALSE(Me().RefreshPlayerLives());
  Clock::Advance(TimeSpan::FromMinutes(15));
  Wait(1.1);
  EXPECT_EQ(Text("Lives/Heart"), "4");
}

TEST_F(RescueGameTest, TheCatalogueIsWholeAndDrawnByRarity) {
  Start();
  // Each kit has to stand at the index equal to its type, with none left out.
  ASSERT_EQ(Shelter().getPetMoldkits().size(), size_t(COUNT));
  for (int type = 0; const auto& pet : Shelter().getPetMoldkits())
    EXPECT_EQ(int(pet->type), type++);

  int drawn[4] = {};
  for (int i = 0; i < 20'000; ++i) ++drawn[int(Shelter().GetRandomPet()->rarity)];
  // 20,000 draws divided by 200 give percent. The tolerance of 1.9 is wide enough for chance, yet
  // below the 2 of the rarest kind, which therefore has to turn up.
  for (int rarity = 0; const int percent : {55, 34, 9, 2})
    EXPECT_NEAR(drawn[rarity++] / 200.0, percent, 1.9);

  Econ().commonPetChance = Econ().uncommonPetChance = Econ().rarePetChance = 0;
  EXPECT_EQ(Shelter().GetRandomPet()->rarity, SnugpawRarity::UltraRare);
  // With all chances at 0 the draw must still return a pet, so callers need not expect null.
  Econ().ultraRarePetChance = 0;
  EXPECT_TRUE(Shelter().GetRandomPet());
}

TEST_F(RescueGameTest, ShelterAndJournalShowWhatIsStored) {
  // Type 99 does not exist and is dropped at loading. Golden is type 0: its 13 become 14, and its
  // entry moves to the end.
  Prefs::SetString("pwq_shelter_data",
                   R"([{"type":0,"amount":13},{"type":99,"amount":1},{"type":12,"amount":1}])");
  Start();
  Shelter().AddPet(Golden);
  EXPECT_EQ(Prefs::GetString("pwq_shelter_data"),
            R"([{"type":12,"amount":1},{"type":0,"amount":14}])");
  Tap("Shelter");
  Await("Inventory");
  // 14 and 1 make 15. The shelter takes more than its capacity of 12, and the title says so.
  EXPECT_EQ(Text("Inventory/Title"), "PET SHELTER 15/12");
  EXPECT_TRUE(Text("Inventory/List").starts_with("14"));
  Tap("OpenJournal");
  Await("PWQPetJournalPopup");
  EXPECT_TRUE(Sees("\"Golden Retriever\""));
  EXPECT_TRUE(Sees("\"????\""));
  EXPECT_TRUE(Sees("\"2/36\""));

  // 93784 seconds are 1 day, 2 hours, 3 minutes and 4 seconds. Minutes and seconds are padded to
  // two digits behind a larger unit, the hours are not.
  for (const auto& [seconds, text] : {std::pair{93784, "1:2:03:04"}, {75, "1:15"}, {9, "9"}})
    EXPECT_EQ(PWQShelterController::FormatTime(TimeSpan::FromSeconds(seconds)), text);
}

TEST_F(RescueGameTest, ASavedLevelIsResumedUnlessItIsDamaged) {
  Arrive(12);
  Begin();
  const std::string level = Mode().currentLeveldata->ToJSON();
  const auto toCome = Mode().petsSpawnList;
  ASSERT_FALSE(toCome.empty());
  Kill();
  ComeBack();
  Begin();
  EXPECT_EQ(Mode().currentLeveldata->ToJSON(), level);
  EXPECT_EQ(Mode().petsSpawnList, toCome);

  // The pets still to come and the level are stored under separate keys, and each is cut short in
  // turn. Whichever is damaged, pets on the board and pets to come must add up to what the level
  // requires, or it could not be won.
  for (const char* key : {"pwqpts_pawlexa.pwqchaptermode", "pwqlvd_pawlexa.pwqchaptermode"}) {
    Prefs::SetString(key, "[\"Dragon");
    ComeBack();
    Begin();
    EXPECT_EQ(Board().PetsInPlay() + std::ssize(Mode().petsSpawnList),
              Board().currentData->petsRequired());
  }
}

TEST_F(RescueGameTest, AKillRightAfterTheWinLosesNeitherPetsNorTheChaptersGift) {
  Arrive(10, 50);
  Begin();
  const int pets = Board().currentData->petsRequired();
  Board().QAHACK_ClearLevel();
  // Killed before any window of the win has been dealt with, so pets and gift must already be
  // stored.
  Kill();
  Enter(SceneType::Lobby);
  Await("PWQChapterRewardPopup");
  ComeBack();  // by a link
  Await("PWQChapterRewardPopup");
  // The popup has been shown twice by now, but the pets are counted once.
  EXPECT_EQ(Shelter().GetPetCount(), pets);
  Tap("Reward2");
  // This tap may fail, which is why its result is not checked. If it works, it must not pay a
  // second reward: 50 + 70 = 120.
  Does("tap Reward3");
  EXPECT_EQ(Coins(), 120);
  Kill();
  ComeBack();
  Await("\"LEVEL 11\"");
  Begin();
  EXPECT_EQ(Coins(), 120);
}

TEST_F(RescueGameTest, AChaptersGiftFromAnotherDeviceIsOpenedToo) {
  Arrive(10, 50);
  // A chapter gift kept among the winnings, with no level won here, is enough to open the popup.
  Winnings::Keep({.id = Winnings::CameAlong("chapter"), .things = {{"chapter_gift", 1}}});
  Enter(SceneType::Lobby);
  Await("PWQChapterRewardPopup");
  Tap("Reward2");
  EXPECT_EQ(Coins(), 120);
  // Once opened, the gift must be gone from the list, or it would be offered again.
  EXPECT_TRUE(Winnings::All().empty());
}

TEST_F(RescueGameTest, TheWinShowsWhoIsNewAndLeadsThroughTheGift) {
  Arrive(10);
  Begin();
  // Fills the list with as many Koi as the level requires, so that CheckVictory finds a win
  // without a word being spelled.
  Mode().petsCapturedList.assign(Board().currentData->petsRequired(), Koi);
  Board().CheckVictory();
  Await("\"CHAPTER COMPLETE!\"");
  Await("\"100%\"");
  Wait(1);
  // The shelter had no Koi before.
  EXPECT_EQ(Text("Meadow/Pets"), "NEW");
  EXPECT_EQ(Shelter().AmountOf(Koi), Mode().PetsCaptured());
  Tap("Continue");
  Await("Reward1");
  Tap("Reward1");
  Tap("Collect");
  Await("PWQLevelIntroPopup");
  EXPECT_EQ(Board().currentData->level, 11);
  // 500 and the 20 of the first reward.
  EXPECT_EQ(Coins(), 520);
}

TEST_F(RescueGameTest, ALevelIsATenthOfItsChapter) {
  Arrive(12);
  Begin();
  Mode().petsCapturedList.assign(Board().currentData->petsRequired(), Koi);
  Board().CheckVictory();
  // Level 12 is the second of the ten in chapter 2.
  Await("\"20%\"");
}

TEST_F(RescueGameTest, GivingUpCostsALifeAndTheLastOneLeadsToBuyingMore) {
  Arrive(25, 255);
  // Leaves one of five lives, so the next loss is the last.
  Me().DebitLife(4);
  Begin();
  Tap("PowerUps/Retry");
  Await("\"RETRY?\"");
  // The offer in the dialog sells a hint for 60: 255 - 60 = 195. Taking it also cancels the retry,
  // so the level goes on and no life is lost.
  Tap("Offers/Hint/Use");
  Wait(2);
  EXPECT_EQ(Coins(), 195);
  EXPECT_EQ(Me().powerupUsageHintCurrentLevel, 1);
  EXPECT_TRUE(Board().isPlaying);

  Board().QAHACK_FailLevel();
  Await("\"NO MORE WORDS\"");
  Tap("Stuck/Close");
  Begin();
  EXPECT_EQ(Me().livesBalance, 0);
  EXPECT_EQ(Me().powerupUsageHintCurrentLevel, 0);
  // The hint was paid for but not used before the level failed, so it carries over to the next try
  // at no cost.
  EXPECT_EQ(Board().HintCost(), 0) << "bought and not played";
  EXPECT_TRUE(Prefs::GetJson(Paid::kOpen).empty()) << "used up";
  Await("PWQOutOfLivesPopup");
  Tap("Buy");
  // A quick second tap may find no button. Either way five lives are bought once, for the 195
  // coins that were left.
  Does("tap Buy");
  Await("PWQLevelIntroPopup");
  EXPECT_EQ(Me().livesBalance, 5);
  EXPECT_EQ(Coins(), 0);
}

TEST_F(RescueGameTest, AVideoGivesOneLifeAndARefusedOneLeadsBackToThePopup) {
  WithoutDailyWindows(StartServer());
  Arrive(3);
  Me().QAHACK_EmptyLives();
  Begin();
  Await("PWQOutOfLivesPopup");
  Do("idle");
  Do("ad fails");
  Tap("Card/Video");
  Await("\"TRY AGAIN LATER\"");
  Tap("\"TRY AGAIN LATER\"");
  Await("PWQOutOfLivesPopup");
  // A video that fails gives nothing and must not leave the player without the popup, his way to a
  // life.
  EXPECT_EQ(Me().livesBalance, 0);
  Wait(20);  // for the next one to be fetched
  Do("ad watched");
  Tap("Card/Video");
  // Begin waits for the level's intro, which shows that the life leads straight back into play.
  Begin();
  EXPECT_EQ(Me().livesBalance, 1);
  EXPECT_FALSE(Sees("PWQOutOfLivesPopup"));
}

TEST_F(RescueGameTest, ALifeComesWhileThePlayerWaitsInThePopup) {
  Arrive(3);
  Me().QAHACK_EmptyLives();
  Begin();
  Await("\"OUT OF LIVES\"");
  Clock::Advance(TimeSpan::FromMinutes(15));
  // Two seconds let the open popup notice the new time. It then offers the four lives still
  // lacking instead of five.
  Wait(2.1);
  EXPECT_EQ(Text("PWQOutOfLivesPopup/Card/Title"), "LIVES");
  EXPECT_EQ(Text("BigHeart/Count"), "1");
  EXPECT_EQ(Text("Buy/Label"), "+4");
  // With all lives back there is nothing to buy, so the popup closes by itself and the intro
  // returns.
  Clock::Advance(TimeSpan::FromDays(1));
  Await("PWQLevelIntroPopup");
  EXPECT_EQ(Me().livesBalance, 5);
}

TEST_F(RescueGameTest, AClockSetBackBetweenTwoStartsCostsOneWaitOnly) {
  Start();
  Me().DebitLife(2);
  // The stored time now lies three days ahead. The next start has to begin the wait from the
  // clock's present time, or no life would come for three days.
  Clock::SetDeviceNow(Clock::utcNow().AddDays(-3));
  Kill();
  Start();
  Clock::Advance(TimeSpan::FromMinutes(15));
  Kill();
  Start();
  // Three lives were left, and one wait of 15 minutes makes four.
  EXPECT_EQ(Me().livesBalance, 4);
}

TEST_F(RescueGameTest, TheSheltersBonusComesOnceWithItsPackAlsoAfterAKill) {
  WithoutDailyWindows(StartServer());
  Arrive(3, 0);
  const auto offer = [&] {
    Begin();
    Do("idle");
    MetaGame().ShowPanelryMonolith<PWQShelterFullPopup>();
    Await("\"+280\"");
  };
  offer();
  const int pack = std::stoi(Text("Low/Amount"));
  // The payment is left hanging, so the coins can come only after the restart.
  Do("pay hold");
  Tap("Low/Buy");
  ASSERT_TRUE(Until([this] { return Logged("Service_disconnected"); }));
  EXPECT_EQ(Coins(), 0);
  Kill();
  ComeBack();
  ASSERT_TRUE(Until([] { return Coins() > 0; }));
  // The purchase is completed later without the popup, so the bonus of 280 has to be stored with
  // it.
  EXPECT_EQ(Coins(), pack + 280);

  Kill();
  ComeBack();
  offer();
  Do("pay buy");
  Tap("Low/Buy");
  Await("PWQLevelClear");
  // The same pack with the bonus again, this time paid at once, makes two of each.
  EXPECT_EQ(Coins(), 2 * (pack + 280));

  Do("pay buy");
  // The same kind of purchase outside the popup must bring its own coins alone. An offer that was
  // still remembered would add 280 here.
  const PurchaseModel plain = *PurchaseModel::Of("id_credits1");
  Checkout::Buy(&Board(), plain);
  ASSERT_TRUE(Until([] { return !Checkout::busy(); }));
  EXPECT_EQ(Coins(), 2 * (pack + 280) + plain.Credits().ToInt());
}

TEST_F(RescueGameTest, PetsComeBackForCoinsOrAfterTheStore) {
  // One coin short of the 250 that bringing them back costs.
  Arrive(5, 249);
  Begin();
  Mode().petsEscapedList = {Koi, Pony};
  Board().OnGameEnded(false, LoseCondition::PetEscaped);
  Await("BringBack");
  EXPECT_TRUE(Text("Escaped/Info").starts_with("Koi and Pony got away!"));
  // Back must not close this window, because closing it gives up the pets.
  Do("key Back");
  Wait(1);
  EXPECT_TRUE(Sees("BringBack")) << "it would give them up";
  Tap("BringBack");
  ASSERT_TRUE(Until([] { return MetaGame().overlaySceneShowing(); }));
  Wait(1);
  // Stands in for a purchase, as the store is still open on top. Closing the store brings the same
  // window back.
  Me().SetCredits(250);
  Do("key Back");
  Await("BringBack");
  Tap("BringBack");
  EXPECT_EQ(Coins(), 0);
  // Both return to the front of the line, the one that escaped last first, so they are the next to
  // appear.
  EXPECT_EQ(Mode().petsSpawnList[0], Pony);
  EXPECT_EQ(Mode().petsSpawnList[1], Koi);
  EXPECT_TRUE(Board().isPlaying);
}

TEST_F(RescueGameTest, TheFirstLevelTakesOnlyTheTileShownAndCanBeSkipped) {
  ComeBack();
  Await("Hand");
  // This tile is not the one the tutorial shows, so the click must select nothing.
  Board().ClickTile(Board().currentColumns[2]->LetterAt(0));
  EXPECT_EQ(Board().SelectedWord(), "");
  Board().ClickTile(Board().currentColumns[0]->LetterAt(1));
  Await("\"Words must be 3 or more letters long\"");
  Tap("Skip");
  Await("PWQLevelClear");
  EXPECT_EQ(Me().level(), 2);
  // Skipping marks the tutorial of the first level, bit 1, as done and still counts as a win, with
  // the next level and a pet.
  EXPECT_EQ(Me().tutorialCompleted, 0b10);
  EXPECT_EQ(Shelter().GetPetCount(), 1);
}

TEST_F(RescueGameTest, EachSpecialTileIsExplainedOnce) {
  Arrive(3);
  Await("PWQLevelIntroPopup");
  // Arrive marked all tutorials as done. Clearing bits 3, 4 and 5 before Start makes the special
  // tiles unknown again.
  Me().tutorialCompleted = 0b110;
  Board().currentColumns[0]->LetterAt(0)->SetHasSpiderWeb(true);
  Board().currentColumns[1]->LetterAt(0)->SetHasCrate(true);
  Tap("Start");
  const int deeds = Prefs::GetInt("save_deeds");
  // Both tiles are on the board, and the explanations come one after the other, crates first,
  // although the web is in the earlier column.
  for (const char* text : {"\"Remove Crates by using adjacent letters!\"",
                           "\"Clear Spider Webs by using adjacent letters!\""}) {
    Await(text);
    Tap("GotIt");
  }
  Wait(1);
  EXPECT_FALSE(Sees("GotIt"));
  // Bits 3 and 5 are new. Bit 4 stays clear because nothing on this board called for it.
  EXPECT_EQ(Me().tutorialCompleted, 0b101110);
  EXPECT_EQ(Prefs::GetInt("save_deeds"), deeds) << "he has only read";
}

TEST_F(RescueGameTest, WhatNoButtonLeadsToYetWorks) {
  Arrive(3);
  Begin();
  std::vector<int> met;
  bool rolled = false;
  Resources::Make<PWQBoulderActor>("games/rescue/Boulder", Board().petAnimationTransform)
      ->ExecuteAction(
          Board().currentColumns, Board().columnParent,
          [&](PWQGameTile* tile) { met.push_back(tile->Column()->Id()); }, [&] { rolled = true; });
  // The callbacks write to local variables, so the test has to wait for the end of the roll before
  // it goes on. The boulder then has met one tile per column, in the order of the column ids.
  ASSERT_TRUE(Until([&] { return rolled; }));
  EXPECT_EQ(met.size(), Board().currentColumns.size());
  EXPECT_TRUE(std::ranges::is_sorted(met));

  MetaGame().ShowPanelryMonolith<PWQHintPickerPopup>();
  Await("\"Choose a letter\"");
  Board().ClickTile(Board().GetTilesWithSelectableLetters().front());
  Tap("Confirm/Done");
  ASSERT_TRUE(Until([] { return !PWQHintPickerPopup::IsShowing(); }));
  // The letter picked for the hint must not stay behind as the start of a word.
  EXPECT_EQ(Board().SelectedWord(), "");

  Mode().petsCapturedList = {Koi};
  MetaGame().ShowPanelryMonolith<PWQShelterFullPopup>();
  Await("\"+280\"");
  Tap("Close");
  // Closing the popup without buying goes on from the win to the next level.
  EXPECT_EQ(Me().level(), 4);
}

TEST_F(RescueGameTest, TheAnimationTesterStepsThroughTheClips) {
  Start();
  Resources::Make("games/rescue/pets/Tester", nullptr);
  // Three taps in a fixed order; after each one the label must name the clip now shown.
  for (const char* clip : {"FALL/SQUASH", "RUN", "IDLE"}) {
    Tap("Tester/Next");
    EXPECT_EQ(Text("Tester/Animation"), clip);
  }
}

}  // namespace
}  // namespace Pawlexa
