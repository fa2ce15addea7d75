/*
 * Plays the pets through the running game: loading and joining their records, feeding, the help
 * each ability gives, raising levels, and the popups, stores and server messages around them. The
 * fixture starts a player at a chosen level, clears the windows and hands out fed pets, and the
 * tests then move the clock, tap the screen or restart. Pet state lives in one manager and in
 * stored texts, so a restart shows what was really saved. Levels count from 1 in LevelIndex but
 * from 0 in the form exchanged with the server.
 */
#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/econ/GameEcon.h"
#include "app/player/JoinedSave.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/WholePlayer.h"
#include "economy/ads/AdsUIController.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Clock.h"
#include "events/frame/kit/PetCardRewards.h"
#include "features/alphabet/Alphabet2Manager.h"
#include "features/gifts/LXQGiftRewardManager.h"
#include "features/pets/LXQPetsManager.h"
#include "features/pets/screens/LXQPetsScreenUI.h"
#include "net/ServerHandler.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/features/alphabet/CollectorTest.h"
#include "tests/support/GetOn.h"
#include "ui/windows/Doors.h"
#include "ui/windows/backdrop/GameMaskOverlay.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/flow/MainController.h"
#include "words/hints/HintPrice.h"
#include "words/hints/WGHintPickerButton.h"
#include "words/levels/GameLevel.h"

#include <set>

namespace {

using Manager = LXQPetsManager;

class PetsTest : public CollectorTest {
 protected:
  // The level is set before the windows are passed, so those that come with it are closed too.
  // Tests that expect exact amounts rely on the 1000 coins a player has here.
  void Begin(int level = 12) {
    WithoutDailyWindows(StartServer());
    StartAtLevel(level);
    PassWindows();
  }
  // Closes one window a second until a round finds nothing to close. GOT IT is left alone while
  // Bubble/Ok is in sight, so a pet's introduction stays up for the test that checks it.
  void PassWindows() {
    do Wait(1);
    while (Does("tap Close") || (!Sees("Bubble/Ok") && Does("tap \"GOT IT\"")));
  }
  // Fed, and known to the player unless it is new.
  static LXQPet& Have(std::string_view name, int level, bool isNew = false) {
    // The pet is saved before the feeding. Feeding costs food and sets the time for all pets, so
    // tests that count food or hours start from this call; while no pet is hungry it costs
    // nothing.
    Pet(name).Upgrade(level);
    Pet(name).IsFtuxShown = !isNew;
    Pet(name).SaveToJSON();
    if (Manager::IsAnyPetHungry()) Pets().FeedAllPets();
    return Pet(name);
  }
  void EnterLevel() {
    Enter(SceneType::Game);
    PassWindows();
  }
  void Visit(std::string_view name) {
    LXQPetsScreenUI::ShowMainScreen(&Pet(name));
    Do("until Sheet");
  }
  static Manager& Pets() { return *Manager::Instance(); }
  static LXQPet& Pet(std::string_view name) { return *Manager::GetPetByName(name); }
  static int Food() { return App::Player()->food(); }
};

TEST_F(PetsTest, OldAndDamagedRecordsLoadWithinTheTables) {
  // A record without "cards" is of the older form, whose level counts from 0, so its 2 becomes 3.
  // With "cards" the level is taken as it stands, then held to at most 10, and negative cards
  // become 0. An unreadable level of an unlocked pet falls back to 1, and a text that is no JSON
  // gives a locked pet.
  const struct {
    const char* stored;
    int level, cards;
  } cases[] = {{R"({"level": 2, "unlocked": true})", 3, 0},
               {R"({"level": 2, "unlocked": true, "cards": 4})", 2, 4},
               {R"({"level": 99, "unlocked": true, "cards": -4})", 10, 0},
               {R"({"level": "?", "unlocked": true, "cards": 1})", 1, 1},
               {"[", 0, 0}};
  Start();
  for (const auto& [stored, level, cards] : cases) {
    Prefs::SetString("lxqpet_PEPPER", stored);
    // The collection is built again from the stored text, which stands in for a restart in each
    // case.
    Pets().QHACK_ResetLXQPetsCollection();
    EXPECT_EQ(Pet("PEPPER").LevelIndex, level) << stored;
    EXPECT_EQ(Pet("PEPPER").Cards, cards) << stored;
  }
  Logged("lxqpet_PEPPER");
  EXPECT_TRUE(Logged("it does not fit :: key: \"level\""));
}

// On another of his devices (app/player/JoinedSave.h).
TEST_F(PetsTest, OfEachPetTheFurtherOneCounts) {
  const auto save = [](int level, const Json& pepper, const Json& husky) {
    const Json texts = Json().Set("player_id", "ann").Set("lxqpet_PEPPER", pepper.Write());
    return Json()
        .Set("whole", Json().Set("player_level", level))
        .Set("texts", husky.IsNull() ? texts : Json(texts).Set("lxqpet_HUSKY", husky.Write()));
  };
  const auto pet = [](int level, int cards) {
    return Json().Set("level", level).Set("unlocked", level > 0).Set("cards", cards);
  };
  const Json old = Json().Set("level", 1).Set("unlocked", true);  // which is its second
  // Pepper is at level 2 without cards here and at level 1 with 8 cards there. The higher level
  // wins with its own cards, so the 8 are not added to it. Husky, known to one side, is carried
  // over.
  const Json here = save(2, pet(2, 0), {}), there = save(1, pet(1, 8), pet(0, 1)),
             both = save(2, pet(2, 0), pet(0, 1));
  EXPECT_EQ(JoinedSave::Of(here, there), both);
  EXPECT_EQ(JoinedSave::Of(there, here), both);
  // The older record's level 1 means the second level, so it beats a newer record at level 1
  // despite the 8 cards, and it is kept in its old form.
  EXPECT_EQ(JoinedSave::Of(save(2, old, {}), save(1, pet(1, 8), {})), save(2, old, {}));
}

TEST_F(PetsTest, WhatWasFedOnTheDeviceThatIsBehindIsFed) {
  Begin();
  Have("MARIGOLD", 1);
  Do("clock +3d");
  // This copy is taken while the pets are hungry and is then put ahead by its player level. The
  // feeding that follows exists just in the save that is behind, and the join must still keep it.
  Json ahead = WholePlayer::Save();
  ahead.Edit("whole").Set("player_level", 99);
  ASSERT_TRUE(Pets().FeedAllPets());
  WholePlayer::PutBack(JoinedSave::Of(WholePlayer::Save(), ahead));
  Restart();
  EXPECT_FALSE(Manager::IsAnyPetHungry());
}

TEST_F(PetsTest, EveryLevelOfEveryPetIsBetterThanTheOneBefore) {
  Start();
  ASSERT_EQ(Manager::GetAllPetsCollection().size(), 6u);
  for (LXQPet& pet : Manager::GetAllPetsCollection()) {
    // A set drops equal texts, so reaching the number of levels proves that no two levels of a pet
    // read the same.
    std::set<std::string> descriptions;
    for (int level = 1; level <= Manager::GetMaxLevel(); ++level) {
      Have(ToText(pet.Info.Name), level);
      EXPECT_GT(Manager::GetLevelCurveModifier(pet.Info.Ability), 0);
      descriptions.insert(Manager::GetAbilityDescription(pet));
    }
    EXPECT_EQ(std::ssize(descriptions), Manager::GetMaxLevel());
    EXPECT_TRUE(std::ranges::is_sorted(pet.Info.LevelCurveModifiers) ||
                !pet.Info.LevelCurveModifierRanges.empty());
  }
  EXPECT_EQ(Manager::GetAbilityDescription(Have("PEPPER", 2)),
            "Earn 15% additional Golden Apples after each level.");
}

TEST_F(PetsTest, AFeedingLastsTwoDaysOrAsTheKnobSaysAlsoAfterAClockThatRanAhead) {
  Begin();
  Have("MARIGOLD", 1);
  EXPECT_EQ(Food(), 2);
  EXPECT_TRUE(Contains(Join(Lines("notifications"), ""), "feed_pet"));
  Restart();
  // 47 hours are within the two days, and 61 minutes more make 48 hours and one minute. The knob
  // then stretches the same feeding to 72 hours, so the pets are fed again without new food.
  Do("clock +47h");
  EXPECT_FALSE(Manager::IsAnyPetHungry());
  Do("clock +61m");
  EXPECT_TRUE(Manager::IsAnyPetHungry());
  Do(R"(knob word_gameplay.pets {"f_dur_v2": 72})");
  EXPECT_FALSE(Manager::IsAnyPetHungry());

  LXQPetsStatus fedAhead;
  // A feeding dated 30 days ahead must not last 30 days: after the restart it counts from about
  // now, so 73 hours exceed the 72 of the knob.
  fedAhead.LastFedUtcTime = Clock::utcNow().AddDays(30);
  fedAhead.SaveToJSON();
  Restart();
  EXPECT_FALSE(Manager::IsAnyPetHungry());
  Do("clock +73h");
  EXPECT_TRUE(Manager::IsAnyPetHungry());
}

TEST_F(PetsTest, HintsAreCheaperUntilThePetsAreHungry) {
  Begin(9);
  // The picker is still locked at this level, and is found unlocked below once the pets have been
  // introduced.
  EXPECT_FALSE(WGHintPickerButton::Unlocked());
  Have("MARIGOLD", 2, true);
  Have("PERSIA", 1, true);
  Enter(SceneType::Game);
  for (const char* const name : {"Marigold", "Persia"}) {
    Do("until Bubble/Ok");
    Wait(0.5);
    EXPECT_TRUE(Contains(Text("Bubble/Text"), name));
    const SceneObject* const standIn = GameMaskOverlay::Instance()->GetStandInTransformForObject(
        AdsUIController::Instance()->HintButtonGroup());
    EXPECT_EQ(standIn != nullptr, name == std::string("Marigold")) << "each lifts its own button";
    EXPECT_FALSE(Does("tap Hint"));
    Tap("Bubble/Ok");
  }
  Do("gone Bubble");
  EXPECT_TRUE(WGHintPickerButton::Unlocked());
  EXPECT_EQ(HintPrice::Of(HintKind::Picker).price.amount, 230);
  EXPECT_EQ(HintPrice::Of(HintKind::Mega).price.amount, 650);
  EXPECT_TRUE(Contains(Text("WheelUpperLeft"), "110"));
  Tap("WheelUpperLeft/Hint");
  Wait(1);
  // The fed Marigold takes 10 off the hint's 120, so 1000 coins become 890.
  EXPECT_EQ(Coins(), 890);

  // Two days end the feeding that Have gave, and the prices return to 120 and 240.
  Do("clock +2d");
  PassWindows();
  EXPECT_TRUE(Contains(Text("WheelUpperLeft"), "120"));
  EXPECT_EQ(HintPrice::Of(HintKind::Picker).price.amount, 240);
}

TEST_F(PetsTest, APetIsIntroducedAlsoToWhoNeverUsedThePicker) {
  Begin(33);  // past the one level that explains the picker
  Have("MARIGOLD", 1, true);
  // PassWindows leaves Bubble/Ok standing, which is what the next line looks for.
  EnterLevel();
  EXPECT_TRUE(Sees("Bubble/Ok"));
}

TEST_F(PetsTest, PepperAddsToTheApplesOfALevel) {
  Begin(33);
  Have("PEPPER", 4);  // a quarter; halves go to the even number
  // A quarter of 6 is 1.5 and becomes 2, of 10 is 2.5 and also becomes 2, and of 14 is 3.5 and
  // becomes 4.
  for (const auto& [streak, bonus] : {std::pair{0, 0}, {6, 2}, {10, 2}, {14, 4}})
    EXPECT_EQ(Manager::BonusGoldenApples(streak), bonus);

  Have("PEPPER", 10, true);
  VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
  EnterLevel();
  WordRegion& board = *WordRegion::instance();
  for (const LineWord* const line : board.lines) board.CheckAnswer(line->answer), Wait(0.2);
  // Read after the last answer and before the explanation is up, so the difference below is the
  // bonus alone.
  const int before = App::Player()->stars();
  const int bonus = Manager::BonusGoldenApples(board.gameLevel->goldenApplesStreaks);
  ASSERT_GT(bonus, 0);
  Do("until Explanation/Ok");
  EXPECT_EQ(App::Player()->stars(), before + bonus);
  // The bonus is entered under the level's own prize id, which lets two devices that both finished
  // the level count it once.
  EXPECT_EQ(Ledger::Had()[board.gameLevel->IdOfPrizes()]["player_stars"].Int(), bonus)
      << "once, though he wins it on two devices";
  EXPECT_EQ(Text("Pet/Amount"), Concat("+", bonus));
}

TEST_F(PetsTest, BrindleOpensVideosEarlyAndAddsToTheirCoins) {
  Begin();
  // The knob asks for level 13 and the player is at 12, so without Brindle videos are not allowed.
  Do(R"(knob ad_display.video_ads {"enabled": true, "level": 13})");
  EXPECT_FALSE(AdsUIController::Instance()->VideoAdsAllowed());
  Have("BRINDLE", 2);
  Do("ad watched");
  Doors::Open("FreeHint");
  Do("until Pet");
  Tap("Watch");
  // Waits for the first change of the coins and then checks the sum, so a payment in the wrong
  // amount fails at once.
  EXPECT_TRUE(Until([] { return Coins() != 1000; }));
  EXPECT_EQ(Coins(), 1030);
}

TEST_F(PetsTest, HuskyPutsCoinsIntoGiftsWhileItIsFed) {
  Begin();
  // Adds up just the pet's own coins in a chapter gift, since the gift holds other rewards too.
  const auto petCoins = [] {
    Decimal coins;
    for (const GiftReward& reward :
         LXQGiftRewardManager::Instance().GetRewards(GiftRewardSource::ChapterReward))
      if (reward.Type == GiftRewardType::PET_COINS) coins += reward.Amount;
    return coins.ToInt();
  };
  EXPECT_EQ(petCoins(), 0);
  Have("HUSKY", 1);
  const int drawn = petCoins();
  EXPECT_TRUE(drawn >= 5 && drawn <= 10) << drawn;
  // The amount is drawn once, between 5 and 10, and asking again must not draw anew, or the gift
  // shown could differ from the one paid.
  for (int i = 0; i < 5; ++i) EXPECT_EQ(petCoins(), drawn);
  Do("clock +2d");
  EXPECT_EQ(petCoins(), 0);
}

TEST_F(PetsTest, PepperNamesTheCurrencyOfHerGame) {
  // The game is chosen before Start. Pepper is not owned here and still describes herself with
  // 10%, less than the 15% of level 2.
  Choose(GameId::Pocketril);
  Start();
  EXPECT_EQ(Manager::GetAbilityDescription(Pet("PEPPER")),
            "Earn 10% additional Acorns after each level.");
}

TEST_F(PetsTest, HammerComesWithTheAlphabetAndBringsTiles) {
  Begin();
  // Sixty cards are spread over the pets at level 12, and none may go to Hammer, whose help needs
  // the alphabet.
  for (int i = 0; i < 60; ++i) Rewards::Give("pet_cards", 1, "");
  EXPECT_EQ(Manager::GetCardsBalance(), 60);
  EXPECT_EQ(Pet("HAMMER").Cards, 0);

  App::Player()->SetLevel(101);
  Alphabet2Manager::Instance()->CollectFTUXBox();  // no ordinary tile is due
  Have("HAMMER", 10, true);
  int tiles = 0;
  // 200 of 500 is a chance of 40 percent at level 10. The margin of 40 is more than three standard
  // deviations, about 11 each, so chance seldom fails the test.
  for (int i = 0; i < 500; ++i) tiles += Alphabet2Manager::IsPetAlphabetTileReady();
  EXPECT_NEAR(tiles, 200, 40);

  // The tile comes by chance, so the level is entered again until one shows, 30 times at most.
  for (int i = 0; i < 30 && !Sees("AlphabetTile"); ++i) EnterLevel();
  EXPECT_TRUE(Contains(Text("Bubble/Text"), "Hammer"));
  Tap("Bubble/Ok");
  Do("gone Bubble");
  Wait(1);
  TouchTest::Tap(Alphabet2Manager::Instance()->GetLetterTransform()->worldPosition());
  Do("until \"• HAMMER •\"");
}

TEST_F(PetsTest, RaisingTakesCardsAndCoinsOnceAndWithoutCoinsOpensTheStore) {
  Begin();
  // Cards are set on the loaded pet after Have has saved it, so they reach the store with the next
  // raise.
  Have("PEPPER", 1).Cards = 40;
  App::Player()->SetCredits(400);
  Visit("PEPPER");
  EXPECT_FALSE(Sees("Cards/Hammer"));
  EXPECT_EQ(Text("Fed/Time"), "1d 23h 59m");
  Tap("Upgrade");
  // A second tap right after the first must not pay again. The raise takes 5 of the 40 cards, and
  // the bar then shows 35 of the 10 needed next.
  Does("tap Upgrade");
  Wait(2.5);
  EXPECT_EQ(Text("Cards/Pepper/Bar"), "35/10");
  Tap("Upgrade");
  Wait(2.5);
  Tap("Upgrade");
  Frames(2);
  // The second raise took 10 more cards and left 50 coins of 400. The third lacks coins, so it
  // leads to the store and takes nothing, as the 25 cards after the restart show.
  EXPECT_FALSE(Sees("LevelUp"));
  Do("until CloseStore");
  Restart();
  EXPECT_EQ(Pet("PEPPER").LevelIndex, 3);
  EXPECT_EQ(Pet("PEPPER").Cards, 25);
  EXPECT_EQ(Coins(), 50);

  Have("PEPPER", 10);
  Visit("PEPPER");
  EXPECT_EQ(Text("Cards/Pepper/Bar"), "MAX");
  EXPECT_FALSE(Sees("Upgrade"));
  Do("key Back");
  Do("until Play");
}

TEST_F(PetsTest, WithoutFoodThePopupLeadsThroughTheFoodStoreAndBack) {
  Begin();
  // Upgrade is called directly because Have would feed the hungry pet and hide the popup's
  // purpose.
  Pet("PERSIA").Upgrade(1);
  App::Player()->SetPetsFood(0);
  Manager::ShowFeedYourPetsPopup();
  Do("until Cards/Brindle");
  EXPECT_FALSE(Sees("Cards/Hammer")) << "comes with the alphabet";
  Tap("Buttons/Feed");
  // The refused payment comes first and must leave the shop usable for the same item. The accepted
  // one brings 3 food.
  Do("pay decline");
  Tap("PackItem_3");
  Do("until \"PURCHASE FAILED\"");
  EXPECT_TRUE(Logged("Failed purchase"));
  Tap("\"OK\"");
  Do("pay buy");
  Tap("PackItem_3");
  ASSERT_TRUE(Until([] { return Food() == 3; }));
  Tap("Close");
  Tap("Buttons/Feed");
  // The repeated tap may come while the popup closes. One feeding takes one food, so 3 become 2.
  Does("tap Buttons/Feed");
  Do("gone LXQPetsFeedFoodPopup");
  EXPECT_EQ(Food(), 2);
  EXPECT_TRUE(Pet("PERSIA").IsActive());
  EXPECT_EQ(Pets().LifetimeTrackingInfo.Food, 13);
}

TEST_F(PetsTest, ThePetOfAChaptersGiftIsShownBeforeTheNextLevelAndCanBeVisited) {
  Begin();
  // With a card as the sole possible reward, the chapter gift is bound to hold one.
  App::getGameEcon()->GiftRewardTypeChances()[GiftRewardSource::ChapterReward] = {
      {GiftRewardType::COLLECTABLE_CARD, 100}};
  Pets().RewardPetCards(50, &Pet("PERSIA"));
  VazezeZudozaZuvivir::Instance()->SetGoldenAppleFtuxShown();
  EnterLevel();
  Do("solve");
  Do("until Collect");
  Tap("Collect");
  Do("until GiftBox");
  Wait(1);
  Tap("GiftBox");
  Do("until LXQPetUnlockedPopup");
  // Waiting shows that the level's own popup does not come up beside the pet's, and below that the
  // visit is not cut short by the next level.
  Wait(3);
  EXPECT_FALSE(Sees("LevelCompletePopup"));
  Tap("LXQPetUnlockedPopup/Card/Meet");
  Do("until Sheet");
  Wait(3);
  EXPECT_TRUE(Sees("Sheet"));
  Do("key Back");
  ASSERT_TRUE(Until([] {
    // No controller exists while scenes change, and the old one may still report its finished
    // level, so both are ruled out.
    const MainController* const level = MainController::instance();
    return level && !level->IsLevelComplete();
  }));
}

TEST_F(PetsTest, TheServerRaisesLevelsAndOnlyARestoreLowersThem) {
  Begin();
  Have("MARIGOLD", 5);
  // The pets arrive as a text holding JSON, with names in mixed case and levels counted from 0.
  const Json user =
      Json()
          .Set("level", 13)
          .Set("pets", R"({"marigold": 1, "Persia": "2", "HUSKY": 500, "PEPPER": -3, "REX": 1})");
  Do("player " + user.Write());
  Restart();  // the server's copy is taken only once
  // Marigold keeps her level 5, written as 4, against the server's 1. The 500 is held to the top
  // level, written as 9, while a negative level and an unknown name are dropped.
  EXPECT_EQ(Manager::SerializeUnlockedPets().Write(), R"({"MARIGOLD":4,"PERSIA":2,"HUSKY":9})");
  NotificationCenter::DefaultCenter()->PostNotification(
      nullptr, ServerHandler::ONSERVERIMPORTRESPONDED,
      Json().Set("response", Json().Set("user", user)));
  Restart();
  Do("idle");
  // A restore replaces levels instead of taking the higher one, so Marigold falls to the server's
  // 1, which is LevelIndex 2.
  EXPECT_EQ(Pet("MARIGOLD").LevelIndex, 2);
  Json upload;
  ServerHandler::PlayerUploads().Run(upload);
  EXPECT_EQ(upload["pets"].Text(), R"({"MARIGOLD":1,"PERSIA":2,"HUSKY":9})");
}

TEST_F(PetsTest, CardsOfAnEventAreShownOneByOneOrFlyToTheirCounter) {
  Begin();
  const PetCardRewards& rewards = *PetCardRewards::OfThisGame();
  // The cards are given first, and Show merely presents them. Done must be called once, after the
  // last one has gone.
  rewards.RewardPetCards(2, "HUSKY", "Season", "");
  rewards.RewardPetCards(1, "PEPPER", "Season", "");
  SceneObject* const place = SceneObject::Make("Place");
  place->Stretch();
  int done = 0;
  rewards.Show({{"HUSKY", 2}, {"PEPPER", 1}}, *place, [&done] { ++done; });
  Do("until \"2/2\"");
  EXPECT_FALSE(Sees("PetCardReward/Back"));
  EXPECT_FALSE(Sees("\"1/2\""));
  Do("until \"1/2\"");
  Do("gone Shade");
  EXPECT_EQ(done, 1);

  PetCardCounter* const counter = rewards.MakeCounter(*place);
  counter->object()->SetWorldPosition({330, 960});
  counter->Setup("PEPPER");
  // Pepper already has one card from above, so this one fills the bar to 2/2 and brings up the
  // arrow for a while.
  rewards.RewardPetCards(1, "PEPPER", "Slots", "");
  counter->PlayGain(1, place);
  Wait(2.2);
  EXPECT_EQ(Text("StatView_PetsCard/Counter/Bar"), "2/2");
  EXPECT_TRUE(Sees("Counter/Arrow"));
  Wait(2);
  EXPECT_FALSE(Sees("Counter/Arrow"));
}

}  // namespace

TEST(PetsRecords, KeepTheirForm) {
  // These texts pin the keys of the stored records. LXQPet is passed ready made because it is
  // built from its info.
  ExpectKept<LXQPet>(R"({"level":2,"unlocked":true,"cards":5,"ftux_shown":true})", LXQPet({}));
  ExpectKept<LXQPetsStatus>(R"({"lastFed":"03/10/2027 10:00:00"})");
  ExpectKept<LifetimeTracking>(R"({"food":12})");
  ExpectKept<LevelTracking>(R"({"has_bonus_alphabet_tile":true,"gained_alphabet_tile":true,)"
                            R"("has_alphabet_tile_in_level":true})");
}
