// Category packs from the catalogue to the reward for finished ones.

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Paid.h"
#include "app/due/Winnings.h"
#include "app/player/CKeystash.h"
#include "app/player/JoinedSetting.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/player/WholePlayer.h"
#include "engine/play/Settings.h"
#include "features/packs/CategoryPacksManager.h"
#include "features/packs/screen/CategoryPackPurchasePopup.h"
#include "features/packs/screen/CategoryPacksMenuUI.h"
#include "features/packs/screen/CategoryPacksScreenMain.h"
#include "tests/support/GameTest.h"
#include "tests/support/PlayedTest.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/completion/LevelCompletePopup.h"
#include "words/definitions/WGDefinitionManager.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"

#include <set>

using testing::ElementsAre;
using Manager = CategoryPacksManager;

namespace {

// These are ids of packs, as used in the saved progress, in the word table and in names such as
// Pack4. They are not places in the list.
constexpr int kAnimals = 0, kPlants = 2, kSports = 4, kChristmas = 23;

TEST(CategoryPackWordBankTest, BindsColumnsByTheirIds) {
  // The first row binds columns to packs: " 12 " and "3" are numbers once trimmed, while "label"
  // and "notes" are passed over. The second row has titles and gives no words. Words are trimmed
  // and put in capitals, an empty cell is skipped, and the short last row still gives PASTA to
  // pack 12.
  const auto banks = CategoryPackWordBank::Read(
      "label, 12 ,notes,3\r\n-,Food,-,Animals\r\nw,bread,x, mouse \r\nw,,x,otter\r\nw,pasta\r\n");
  ASSERT_EQ(banks.size(), 2u);
  EXPECT_THAT(banks.at(12).allWordsList, ElementsAre("BREAD", "PASTA"));
  EXPECT_THAT(banks.at(3).allWordsList, ElementsAre("MOUSE", "OTTER"));
  EXPECT_TRUE(CategoryPackWordBank::Read("").empty());
}

// In each, the first save counts.
TEST(JoinedCategoryPacksTest, OfEachPackTheFurtherOne) {
  // For each pack the further save gives levels and words together: pack 2 has 2 levels there
  // against 1 here, so "F E D" replaces "D E F". A finished pack beats a higher count, hence 4 and
  // not 5 in the second case. A false under ctpk_done means finished but not yet counted for the
  // chest, a true that it has been counted. In the third case the other device has counted two
  // packs and opened a chest, so its target of 3 holds, and pack 1 still waits to be counted. The
  // key "x" is no pack and is dropped.
  const struct {
    const char *what, *own, *other, *joined;
  } cases[] = {
      {"each with its own words",
       R"({"ctpk_lvls": {"1": 2, "2": 1, "5": 0}, "ctpk_words": {"1": "A B C", "2": "D E F"},
           "ctpk_done": {}})",
       R"({"ctpk_lvls": {"2": 2, "5": 0, "x": 1}, "ctpk_words": {"2": "F E D", "5": "G"},
           "ctpk_done": {}})",
       R"({"ctpk_lvls": {"1": 2, "2": 2, "5": 0},
           "ctpk_words": {"1": "A B C", "2": "F E D", "5": "G"}, "ctpk_done": {},
           "ctpk_rewtar": 2, "ctpk_rewcur": 0})"},
      {"one that was finished there still counts here",
       R"({"ctpk_lvls": {"1": 9, "2": 5}, "ctpk_words": {"2": "A B C D E F"},
           "ctpk_done": {"1": true}, "ctpk_rewtar": 2, "ctpk_rewcur": 1})",
       R"({"ctpk_lvls": {"2": 4}, "ctpk_done": {"2": true}, "ctpk_rewcur": 1})",
       R"({"ctpk_lvls": {"1": 9, "2": 4}, "ctpk_words": {}, "ctpk_done": {"1": true, "2": false},
           "ctpk_rewtar": 2, "ctpk_rewcur": 1})"},
      {"the chest is as far as on the device where more have counted, also where only"
       " levels are noted",
       R"({"ctpk_lvls": {"1": 100}, "ctpk_rewtar": 2, "ctpk_rewcur": 1})",
       R"({"ctpk_lvls": {"2": 100, "3": 100}, "ctpk_rewtar": 3, "ctpk_rewcur": 0})",
       R"({"ctpk_lvls": {"1": 100, "2": 100, "3": 100}, "ctpk_words": {},
           "ctpk_done": {"1": false, "2": true, "3": true}, "ctpk_rewtar": 3, "ctpk_rewcur": 0})"},
  };
  const auto parse = [](const char* text) { return Json::Parse(text).value(); };
  const JoinedSetting::Join join = JoinedSetting::All().at("categories");
  for (const auto& [what, own, other, joined] : cases) {
    const Json both = join(parse(own), parse(other));
    EXPECT_EQ(both, parse(joined)) << what;
    // Joining either save once more must change nothing, as devices may meet the same save many
    // times.
    for (const char* again : {own, other}) EXPECT_EQ(join(both, parse(again)), both) << what;
  }
}

class CategoryPacksTest : public GameTest {
 protected:
  // The map gives the levels completed in each pack; an entry with 0 is a pack that is owned but
  // not begun. It replaces the whole state of the packs and is saved before the start, which reads
  // it.
  void Begin(const std::map<int, int>& progress = {}) {
    App::Player()->SetLevel(150);
    Json levels = Json::EmptyObject();
    for (const auto& [pack, completed] : progress) levels.Set(ToText(pack), completed);
    App::Player()->properties->categoryPacks = Json().Set("ctpk_lvls", levels);
    App::Player()->SaveState();
    Start();
  }
  static Manager& packs() { return *Manager::Instance(); }
  static std::string Word() { return WordRegion::instance()->gameLevel->baseWord(); }
  static int WordsFound() { return int(WordRegion::instance()->GetCompletedWords().size()); }

  void Play(int pack) {
    packs().OpenAndPlayPack(pack);
    Wait(4);
  }
  void Past(const std::string& command) { ASSERT_TRUE(GetTo(command)) << command; }
  // When there is nothing to solve, "on" moves past whatever stands in the way. Ten tries are the
  // limit, so a card that fails to come ends the test instead of hanging it.
  void SolveToTheCard() {
    for (int tries = 0; tries < 10 && !Sees("PackComplete"); ++tries) {
      if (!Does("solve")) Does("on");
      Wait(4);
    }
    ASSERT_TRUE(Sees("PackComplete"));
  }
  void OpenList() {
    CategoryPacksMenuUI::ShowMainScreen();
    Wait(1);
  }
  // Finishes a pack that lacks one level, without its card.
  void Finish(int pack) {
    Play(pack);
    // Reports the level as won without solving the board, so no card comes up and the pack waits
    // to be counted.
    packs().OnLevelComplete();
    Enter(SceneType::Lobby);
  }
};

TEST_F(CategoryPacksTest, EveryPackHasAHundredLevelsWorthPlaying) {
  Begin();
  for (const CategoryPackInfo& pack : CategoryPackData::packList()) {
    std::set<std::string> words;
    for (int level = 0; level < 100; ++level) {
      // Setting the progress by hand picks each of the hundred words without playing. The set of
      // words shows that none repeats, and the level built must use the same word.
      Manager::Kept().cpPackProgress[pack.packId] = level;
      const std::string word = packs().GetWordFromPack(pack.packId);
      words.insert(word);
      const auto built = PlayingLevel::GetCategoryLevel(pack.packId);
      EXPECT_EQ(built->baseWord(), word);
      EXPECT_GE(built->actualWordCount, 3) << word;
      EXPECT_TRUE(WGDefinitionManager::Explains(word)) << word;
    }
    EXPECT_EQ(words.size(), 100u) << pack.FullTitle();
    EXPECT_EQ(packs().GetPackSize(pack.packId), 100) << pack.FullTitle();
  }
}

TEST_F(CategoryPacksTest, WhatTheServerLeavesOutIsKeptAlsoAfterAKill) {
  Begin({{kPlants, 7}});
  // The state of the packs is a JSON text within the JSON. It names the chest's target alone, so
  // the 7 levels must stay, and both must outlast the kill.
  App::Player()->UpdateData(JsonOf(R"({"level": 151, "categories": "{\"ctpk_rewtar\": 3}"})"));
  Restart();
  EXPECT_EQ(packs().GetPackProgress(kPlants), 7);
  EXPECT_EQ(Manager::RewardTargetPacks(), 3);
}

TEST_F(CategoryPacksTest, APackCostsItsPriceOnceAndTooFewCoinsLeadToTheStore) {
  Begin();
  // One coin less than the price of 100: the tap leads to the store, and neither pack nor coins
  // change.
  App::Player()->SetCredits(99);
  OpenList();
  Tap("Pack4");
  Tap("Unlock");
  Do("until CloseStore");
  EXPECT_FALSE(packs().IsPackOwned(kSports));
  EXPECT_EQ(Coins(), 99);

  App::Player()->SetCredits(100);
  Tap("CloseStore");
  Wait(1);
  Past("tap Pack4");
  Do("until Unlock");
  Wait(0.5);
  // While the popup is loading, its button can't be tapped and shows no label, so a second tap
  // can't buy again.
  Scenes::FindFirst<CategoryPackPurchasePopup>()->SetLoadingUI(true);
  EXPECT_FALSE(Does("tap Unlock") || Sees("Unlock/Label"));
  Scenes::FindFirst<CategoryPackPurchasePopup>()->SetLoadingUI(false);
  Tap("Unlock");
  Wait(1);
  EXPECT_EQ(Text("Pack4/Card/Owned"), "0/100");
  EXPECT_EQ(Coins(), 0);
  App::Player()->SetCredits(100);
  // The pack is owned by now, so another purchase must not take the 100 coins.
  packs().PurchasePack(kSports);
  EXPECT_EQ(Coins(), 100);

  Do("tracked");
  packs().PurchasePack(kAnimals);  // which is free
  EXPECT_EQ(Coins(), 100);
  EXPECT_THAT(Do("tracked"), testing::HasSubstr(R"("Source":"Category Level Pack")"));
}

// The price comes under the finger that has asked for it.
TEST_F(CategoryPacksTest, AnImpatientFingerBuysNothing) {
  Begin();
  App::Player()->SetCredits(3000);
  OpenList();
  for (int taps = 0; taps < 10; ++taps) {
    Do("tap 540,520");
    // The pauses grow from 0.1 to 0.37 seconds. The first tap opens the popup and the next ones
    // land on its price, where such quick taps must not count.
    Wait(0.1 + 0.03 * taps);
  }
  EXPECT_TRUE(Sees("Unlock"));
  EXPECT_EQ(Coins(), 3000);
  // With the last pause of 0.37 this makes 0.87 seconds of calm, after which a tap is meant and
  // buys.
  Wait(0.5);
  Do("tap 540,520");
  EXPECT_LT(Coins(), 3000) << "he has read it";
}

TEST_F(CategoryPacksTest, TheListPutsOwnedFirstThenNewOnesAndSeasonsInTheirTime) {
  StartServer();
  // Three packs that are begun, and Sports, which is finished. The begun ones have to lead the
  // list, then come the seasons of the day and the packs not yet seen.
  Begin({{kPlants, 3}, {3, 3}, {14, 40}, {kSports, 100}});
  const auto first = [](size_t count) {
    std::vector<std::string> titles;
    for (const CategoryPackInfo* pack : CategoryPacksScreenMain::SortPacks())
      if (titles.size() < count) titles.push_back(pack->FullTitle());
    return Join(titles, ", ");
  };
  // Leaving for a minute and coming back lets the game take in the new date before the list is
  // sorted.
  const auto on = [&](const std::string& day) {
    Do("clock " + day + "T12:00:00Z");
    Do("leave +1m");
    Do("idle");
  };
  on("2040-10-20");
  // Once it has been seen without being bought, Animals goes to the very end, behind the finished
  // Sports.
  packs().SetPackDiscovered(kAnimals);
  EXPECT_EQ(first(7),
            "TRANSPORT I, COMPUTERS I, PLANTS I, FALL I, HALLOWEEN I, ADJECTIVES I, FOOD I");
  EXPECT_EQ(CategoryPacksScreenMain::SortPacks().back()->packId, kAnimals);
  on("2041-01-03");
  EXPECT_EQ(first(5), "TRANSPORT I, COMPUTERS I, PLANTS I, CHRISTMAS I, WINTER I");

  OpenList();
  // Christmas ends while the list is open, so it must vanish there. Bought after that, it comes
  // back, since an owned pack is shown whatever the season.
  Do("clock +5d");
  Wait(1);
  EXPECT_FALSE(Sees("\"CHRISTMAS I\""));
  App::Player()->SetCredits(5000);
  packs().PurchasePack(kChristmas);  // in the window that was open by then
  Wait(1);
  EXPECT_TRUE(Sees("\"CHRISTMAS I\""));
}

TEST_F(CategoryPacksTest, ASeasonWithoutItsTimeIsNotOnSale) {
  StartServer();
  Begin();
  constexpr int kFirstSeason = 18;
  // A window of 36500 days from 2020 keeps the first season open. The packs with lower ids need no
  // window, and the seasons after it, which the server doesn't name, must be closed.
  const std::string always = R"({"start_date": "2020-01-01", "duration": 36500, "id": )";
  Do(Concat("knob word_gameplay.cat {\"ltc\": [", always, kFirstSeason, "}]}"));
  for (const CategoryPackInfo& pack : CategoryPackData::packList())
    EXPECT_EQ(pack.IsAvailable(), pack.packId <= kFirstSeason) << pack.FullTitle();
}

TEST_F(CategoryPacksTest, PacksAndTheNormalLevelKeepTheirOwnProgress) {
  Begin({{kAnimals, 0}, {kPlants, 0}});
  Enter(SceneType::Game);
  // One word and one help in the normal level, then two words and one help in the pack: different
  // numbers, so a mix-up of the two boards would show.
  Past("solve 1");
  Past("solve help");
  const std::string normal = Word();
  Play(kAnimals);
  EXPECT_EQ(Text("LevelName/Level"), "ANIMALS I - 1/100");
  EXPECT_EQ(WordsFound(), 0);
  const std::string animal = Word();
  Past("solve 2");
  Past("solve help");
  Play(kPlants);
  EXPECT_EQ(WordsFound(), 0);
  const auto helps = [] { return Prefs::GetJson(Paid::kOpen).size(); };
  // A paid help stays open until its level is won. Those of the normal level and of Animals wait
  // side by side, and winning the Animals level settles its own and leaves the other.
  EXPECT_EQ(helps(), 2u) << "in those that wait";

  Restart();
  Play(kAnimals);
  EXPECT_EQ(std::pair(Word(), WordsFound()), std::pair(animal, 2));
  SolveToTheCard();
  EXPECT_EQ(helps(), 1u) << "in the normal level";
  Wait(3);
  Tap("Continue");
  Wait(5);
  EXPECT_EQ(Text("LevelName/Level"), "ANIMALS I - 2/100");

  Enter(SceneType::Lobby);
  Enter(SceneType::Game);
  Wait(2);
  // Back in the normal level its word and its one found word are as they were, and the pack's
  // level has not raised the player's 150.
  EXPECT_EQ(std::pair(Word(), WordsFound()), std::pair(normal, 1));
  EXPECT_EQ(MetaGame().PlayerLevel(), 150);
}

TEST_F(CategoryPacksTest, ASolvedLevelIsWonBeforeAnotherDevicesSaveTakesItsPlace) {
  Begin({{kAnimals, 0}});
  // Taken before the level is solved and then set to a higher player level, so this save is ahead
  // and would replace the one here.
  Json tablet = WholePlayer::Save();
  tablet.Edit("whole").Set("player_level", 160);
  Play(kAnimals);
  Past("solve");
  Restart();
  // The kill came before the win was booked: it is stored as won, but the progress is still 0.
  EXPECT_EQ(packs().GetPackProgress(kAnimals), 0);
  const Json answer = Json()
                          .Set("user", Json().Set("id", App::Player()->id))
                          .Set("save", Json().Set("name", "tablet").Set("copy", tablet.Write()));
  WholePlayer::ComesBack(answer);
  // The save must not be taken over at once, or the waiting win would be lost with the old state.
  // The win is booked first and the progress becomes 1.
  EXPECT_FALSE(Settings::awaitNewStart());
  EXPECT_TRUE(Until([] { return packs().GetPackProgress(kAnimals) == 1; }));
}

TEST_F(CategoryPacksTest, HelpIsGivenBackWhereHeHasGotFurtherOnAnotherDevice) {
  Begin({{kAnimals, 0}});
  Play(kAnimals);
  const Decimal before = Coins();
  Past("solve help");
  const Decimal paid = before - Coins();
  EXPECT_GT(paid, 0);
  // At 0 he is still in the level where the help was used, so it stays paid. At 1 the level is
  // behind him and the coins come back. The second 1 shows that they come back a single time.
  for (const int progress : {0, 1, 1}) {
    Manager::Kept().cpPackProgress[kAnimals] = progress;
    Manager::Save();
    Restart();
    Play(kAnimals);
    EXPECT_EQ(Coins(), progress == 0 ? before - paid : before) << progress;
  }
}

TEST_F(CategoryPacksTest, APackStaysAsHeHasItWhateverANewVersionBrings) {
  Begin({{kAnimals, 100}, {kPlants, 1}, {kSports, 60}});
  std::map<int, std::string> next;
  // The next words are noted before the table is replaced, as they can't be read from the new one,
  // which has one word for each of three packs.
  for (const int pack : {kPlants, kSports}) next[pack] = packs().GetWordFromPack(pack);
  WriteResource("features/packs/words/categories_packwords.csv",
                "pack,0,2,12\nlevel,Animals,Plants,Food\n1,TIGER,TULIP,BREAD\n");
  Restart();
  EXPECT_TRUE(packs().IsPackCompleted(kAnimals));
  // A pack without progress follows the new table and has one level. The begun ones keep their
  // hundred levels and their order: 60 are done in Sports, so 61/100 comes next with the word
  // noted above.
  EXPECT_EQ(packs().GetPackSize(12), 1) << "nobody has it";
  OpenList();
  EXPECT_EQ(Text("Pack2/Card/Owned"), "1/100");
  Tap("Pack4");
  Wait(4);
  EXPECT_EQ(Text("LevelName/Level"), "SPORTS I - 61/100");
  EXPECT_EQ(Word(), next[kSports]);
  SolveToTheCard();
  EXPECT_EQ(packs().GetPackProgress(kSports), 61);
  EXPECT_EQ(packs().GetWordFromPack(kPlants), next[kPlants]);
}

TEST_F(CategoryPacksTest, WhatIsStoredOfThemUnderOtherKeysGoesOn) {
  // With one level done, the second entry, 3, is next, so the word is table[3]. The 105 lies
  // beyond the table but still counts, which gives a size of 3. Both old keys are written before
  // the start, which takes them over.
  Prefs::SetString("catpak_paklvlseq", R"({"2": [7, 3, 105]})");  // of a longer table than today's
  CKeystash::SetString("cpcr", "[4]");
  Begin({{kAnimals, 100}, {kPlants, 1}, {kSports, 100}});
  const auto table = CategoryPackWordBank::Load().at(kPlants).allWordsList;
  EXPECT_EQ(packs().GetWordFromPack(kPlants), table[3]);
  EXPECT_EQ(packs().GetPackSize(kPlants), 3);
  // Animals has 100 levels too, but the old list names pack 4 alone as newly completed.
  EXPECT_THAT(Manager::PacksNewlyCompleted(), ElementsAre(kSports));
}

TEST_F(CategoryPacksTest, OnlyTheTwentiethLevelEndsAChapter) {
  // From 18 done, the three rounds play levels 19, 20 and 21, and the chapter ends with the middle
  // one.
  Begin({{kAnimals, 18}});
  for (const bool ends : {false, true, false}) {
    Play(kAnimals);
    EXPECT_EQ(packs().LevelEndsChapter(), ends);
    SolveToTheCard();
    Wait(3);
    EXPECT_EQ(Sees("ChapterClear"), ends);
  }
}

TEST_F(CategoryPacksTest, TheCardHasRoomForTheWordThatAPackIsComplete) {
  Begin({{kAnimals, 99}});
  Play(kAnimals);
  SolveToTheCard();
  Do("until Words/Continue");
  Wait(1);
  const SceneObject* const popup = Scenes::FindFirst<LevelCompletePopup>()->object();
  const auto bottom = [&](const char* name) { return popup->Find(name)->worldRect().bottom(); };
  // Heights grow upwards here, so the button lies within the card when its lower edge is above
  // that of the card.
  EXPECT_GT(bottom("Card/CategoryPack/PackComplete/Message/Words/Continue"), bottom("Card"));
}

TEST_F(CategoryPacksTest, FinishedPacksWaitTheirTurnAndEachRewardComesOnce) {
  std::set<std::string> seen;
  // Which bundle comes depends on the player's id, so new players begin until each bundle has been
  // seen. The limit of 50 ends the search if one fails to come.
  for (int player = 1; seen.size() < Manager::RewardBundleEcon().size(); ++player) {
    ASSERT_LT(player, 50);
    StartOver();
    App::Player()->id = ToText(player);
    Begin({{kAnimals, 99}, {kPlants, 99}});
    Finish(kAnimals);
    Finish(kPlants);
    // The first chest takes two packs. This call counts the first of them and gives nothing; the
    // second call below fills the chest and returns the reward.
    EXPECT_EQ(packs().ResolveNewlyCompletedPack(), nullptr);

    const int coins = Coins();
    const int golden = App::Player()->stars();
    const CategoryCompletionReward& reward = *packs().ResolveNewlyCompletedPack();
    SCOPED_TRACE(reward.bundleId);
    if (!seen.insert(reward.bundleId).second) continue;
    // One frame lies between the credit and the restart, so the reward and the empty meter have to
    // be stored by then. The next chest takes three packs, hence 0/3.
    packs().CreditGoalReward(reward);
    Frame();
    Restart();
    OpenList();
    EXPECT_EQ(Text("Meter/Bar"), "0/3");
    // Coins first, then golden apples, for the bundles that pay at once. The others give a bonus
    // game.
    const std::map<std::string, std::pair<int, int>> pays = {
        {"Bundle1", {250, 0}}, {"Bundle2", {0, 75}}, {"Bundle3", {150, 50}}};
    if (!reward.isBonusGame()) {
      EXPECT_EQ(std::pair(Coins() - coins, App::Player()->stars() - golden),
                pays.at(reward.bundleId));
      continue;
    }
    // The restart left the bonus game unplayed, so it must be waiting among the winnings, exactly
    // once.
    const std::vector<WonPrize> won = Winnings::Abandoned();
    ASSERT_EQ(won.size(), 1u);
    Winnings::PlayOne(won[0].id);
    Tap("Spin");
    Wait(8);
    if (reward.rewards[0].type == GameEventRewardType::BonusSlots) Tap("Spin");  // now it collects
    EXPECT_TRUE(Coins() > coins || App::Player()->stars() > golden);
    // The ledger notes the gain under a name made from the chest and not from the device, so two
    // devices that play the same prize write to the same entry.
    const Json gains = Ledger::Had()["prize of category chest 2"];
    EXPECT_FALSE(Ledger::Sum(gains, {}).empty()) << "so it comes once, though he plays it on two";
    Restart();
    EXPECT_TRUE(Winnings::Abandoned().empty());
  }
}

TEST_F(CategoryPacksTest, TheLastPackOpensTheChestAndThenAllShowAsDone) {
  std::map<int, int> packs;
  for (const CategoryPackInfo& pack : CategoryPackData::packList()) packs[pack.packId] = 100;
  // One pack is left to finish, so the chest asks for one and not for the usual two; otherwise it
  // could not be filled.
  packs[kAnimals] = 99;
  Begin(packs);
  OpenList();
  EXPECT_EQ(Text("Meter/Bar"), "0/1");
  CategoryPacksMenuUI::Exit();
  Finish(kAnimals);
  OpenList();
  Past("until CategoryPackCompletionRewardPopup");
  Restart();
  OpenList();
  EXPECT_EQ(Text("Meter/Text"), "You have completed every pack!");
  EXPECT_TRUE(Sees("\"CATEGORY COMPLETE!\""));
}

using PlayedCategoryPacksTest = PlayedTest;

TEST_F(PlayedCategoryPacksTest, APackIsBoughtFinishedAndCountedOnceDespiteAKill) {
  WithoutDailyWindows(server());
  Start();
  Do({"until Play"});
  Does("event none");  // alone, this folder has no events
  // Plants lacks its last level, so one solved board finishes it.
  Do({R"(player {"level": 150, "categories": "{\"ctpk_lvls\": {\"2\": 99}}"})"});
  Run({"tap PacksEntry", "tap Pack2", "wait 3"});
  PlayUntil("CategoryPacksScreenMain");
  Do({"wait 1"});

  // This start follows a second after the list came back. The pack must be counted once: 1/2,
  // neither lost nor counted again.
  Start();
  Run({"tap PacksEntry", "wait 5"});
  EXPECT_EQ(game->Text("Meter/Bar"), "1/2");
  EXPECT_EQ(game->Text("Pack2"), "");
}

TEST_F(PlayedCategoryPacksTest, APackFinishedOnEachDeviceOpensTheChestOnceOnBoth) {
  // Both devices begin with the same two packs, each a level short of its end, and share them
  // through the account.
  constexpr const char* kPacks = R"("categories": "{\"ctpk_lvls\": {\"2\": 99, \"4\": 99}}")";
  WithoutDailyWindows(server());
  Start();
  Do({"until Play"});
  Does("event none");
  Do({Concat(R"(player {"level": 150, )", kPacks, "}"), "account ann@mail.example", "idle"});
  const TestFolder tabletData;
  PlayedGame tablet(tabletData.path(), "--server " + server().Url());
  for (const char* command : {"until Play", "account ann@mail.example", "idle", "wait 1"})
    EXPECT_TRUE(tablet.Does(command));

  const auto finish = [](PlayedGame& device, const std::string& pack) {
    // Offline, neither device learns of the other's pack, so each counts its own and shows 1/2.
    device.Does("offline on");
    EXPECT_TRUE(device.GetPast("tap PacksEntry") && device.GetPast("tap " + pack));
    for (int tries = 0; tries < 30 && device.Text("Meter/Bar") != "1/2"; ++tries)
      for (const char* command : {"wait 2", "solve", "on"}) device.Does(command);
    EXPECT_EQ(device.Text("Meter/Bar"), "1/2");
    for (const char* command : {"key Back", "until Play", "offline off"}) device.Does(command);
  };
  finish(*game, "Pack2");
  finish(tablet, "Pack4");
  // Two rounds are needed: in the first the tablet gets what the other device has sent, and in the
  // second that device gets the joined state back.
  for (int twice = 0; twice < 2; ++twice)
    for (PlayedGame* const device : {&*game, &tablet})
      for (const char* command : {"leave", "wait 1.2", "idle", "on", "wait 1"})
        device->Does(command);
  for (PlayedGame* const device : {&*game, &tablet}) {
    EXPECT_TRUE(device->GetPast("tap PacksEntry"));
    device->Does("wait 8");
    // The two packs together fill the chest for two, so both devices must show it as opened and
    // the next one, for three, as empty.
    EXPECT_EQ(device->Text("Meter/Bar"), "0/3");
  }
}

}  // namespace
