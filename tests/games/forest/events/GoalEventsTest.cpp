/*
 * Plays the forest game through its events and checks what the lobby, the forest and the level's
 * card show, and what is paid. A fixture test begins a game, often from a small JSON save, starts
 * events with the "event" command, moves between scenes and taps windows by their path. Windows
 * open and count over time, so taps follow a Comes or a Wait. Prizes are checked by the change in
 * credits around a tap; a prize whose event has ended is looked for in Winnings::Abandoned(). The
 * record test at the end needs no running game and only holds the saved JSON to its form.
 */
#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "engine/ui/graphics/Image.h"
#include "events/frame/WordGameEventsController.h"
#include "events/frame/kit/EventWindow.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/chests/GVQMysteryChestDisplay.h"
#include "games/forest/events/buttons/GVQEventButton.h"
#include "games/forest/events/buttons/GVQEventIconListPanel.h"
#include "games/forest/events/island/IslandParadiseEventHandler.h"
#include "games/forest/events/master/ForestMasterEventHandler.h"
#include "games/forest/events/skins/GVQLightningLevelsEventHandler.h"
#include "games/forest/events/skins/GVQWordHuntEvent.h"
#include "net/PanelryNetworkedButton.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/games/forest/events/ForestEventsTest.h"
#include "words/board/Cell.h"

#include <set>

using namespace Groveline;
using ForestGoalsTest = ForestEventsTest;

// ---- the calendar and the buttons ----

// Rewards come on the level's card, which has two places for events.
TEST_F(ForestGoalsTest, TheCalendarRunsEveryForestEventAndNeverMoreThanTheCardShows) {
  Begin();
  Do("event calendar");
  // Gathers the types over all 21 days, so that an event which gets no turn in three weeks shows
  // up as a set smaller than seven.
  std::set<std::string> seen;
  for (int day = 0; day < 21; ++day) {
    Do("clock +1d");
    Do("event calendar");
    int onCard = 0;
    for (auto* const event : WordGameEventsController::Instance()->GetOrderedEventHandlers()) {
      // Types that sort to 999 are left out of both the day's count and the set.
      if (GVQEventSort::GetSortOrder(event->EventType()) == 999) continue;
      ++onCard;
      seen.insert(event->EventType());
    }
    // Exactly two are wanted each day, so an empty place on the card fails as well as a third
    // event. The message gives the day's index, from 0.
    EXPECT_EQ(onCard, 2) << day;
  }
  EXPECT_EQ(seen.size(), 7u);
}

// The save stands in the second forest, while the events open at the third, so all three are asked
// for too early. ForestMaster lands in the card's skip list, which leaves the two that the counter
// shows.
TEST_F(ForestGoalsTest, LockedEventsArePreviewedInTheLobbyAndTakeTurns) {
  Begin(R"({"forest": 2})");
  for (const char* type :
       {R"(IslandParadiseSymbol {"economy": {"unlock_lvl": 2}})", "ForestMaster", "WordHunt"})
    Does(Concat("event ", type));
  Wait(0.5);
  const GVQEventButton& card = *Scenes::FindAll<GVQEventButton>().at(0);
  EXPECT_EQ(Text("Padlock/Unlock/Label"), "Unlock at Forest 3");
  EXPECT_EQ(Text("Events/Counter/Label"), "EVENTS (2)");
  EXPECT_THAT(card.eventsToSkipProcessing, testing::ElementsAre("ForestMaster"));
  // The name is remembered and not spelled out, because the test claims only that another one has
  // its turn five seconds later, not which comes first.
  const std::string first = Text("Event/Lines/Name");
  Wait(5);
  EXPECT_NE(Text("Event/Lines/Name"), first);
  Tap("Events/Event");
  Wait(0.5);
  EXPECT_TRUE(Sees("SneakPreview/Tooltip/Label"));
  // A preview shows the event without running it, so no handler may exist for it yet.
  EXPECT_FALSE(WordGameEventsController::HandlerOf("WordHunt"));
  Do("clock +30d");
  EXPECT_TRUE(Until([] { return !Sees("Events/Event"); })) << "they are over";
}

TEST_F(ForestGoalsTest, TheLobbysCardShowsANewEventAndOpensWhatWasTapped) {
  Begin();
  GVQEventButton& card = *Scenes::FindAll<GVQEventButton>().at(0);
  Do("event WordHunt");
  Wait(0.5);
  card.NextEvent();  // to the list of all
  Wait(0.5);
  // The card is left standing on the list of all while its only event goes away. The newcomer must
  // still be shown, whatever place the card had before.
  Do("event none");
  Wait(0.5);
  Do("event ForestMaster");
  Wait(0.5);
  EXPECT_EQ(Text("Event/Lines/Name"), "FOREST MASTER");
  // No Wait may come between this call and the next. The window must belong to the event that was
  // shown at the tap, though the card has turned since.
  card.event_button->CheckConnectivity();  // as by a tap
  card.NextEvent();                        // its time is up before the answer comes
  EXPECT_TRUE(Comes("ForestMasterPopup/Card/Close"));
}

// The events start as WordHunt, AttackMadness, RaidMadness but are listed as AttackMadness,
// WordHunt, RaidMadness, which is neither the order of starting nor the alphabet. RaidMadness
// starts when the forest is already open, so a list on screen must take it in as well.
TEST_F(ForestGoalsTest, TheForestListsItsEventsInItsOwnOrder) {
  Begin();
  Do("event WordHunt");
  Do("event AttackMadness");
  Enter(SceneType::Special);
  Tap("GVQAttackMadnessPopup/Card/Close");
  Do("event RaidMadness");
  // Reads the children of the button container in their own order, so the result is the order of
  // the buttons themselves and not that of the controller's handlers.
  const auto listed = [] {
    std::vector<std::string> types;
    for (const SceneObject* const button :
         Scenes::FindAll<GVQEventIconListPanel>().at(0)->buttonParentContainer->children())
      types.push_back(button->Get<GVQMiniEventButton>()->EventType());
    return types;
  };
  EXPECT_THAT(listed(), testing::ElementsAre("AttackMadness", "WordHunt", "RaidMadness"));
  Wait(1.5);
  Tap("Buttons/RaidMadnessButton");
  Tap("GVQRaidMadnessPopup/Card/Body/Go");
  Wait(2);
  EXPECT_EQ(MetaGame().getActiveSceneType(), SceneType::Game);
}

TEST_F(ForestGoalsTest, OfTwoEventsOneIntroducesItselfADay) {
  for (const char* points : {"AttackMadness", "RaidMadness", "IslandParadiseSymbol"}) {
    SCOPED_TRACE(points);
    // A fresh game for each pair, so that no round inherits the introduction that the round before
    // has shown.
    StartOver();
    Begin();
    Do("event ForestMaster");
    Do(Concat("event ", points));
    Enter(SceneType::Special);
    // The numbers are the windows expected after each second: one of the two events introduces
    // itself, and once that window is closed the other must stay silent.
    for (const size_t windows : {1, 0}) {
      Wait(1);
      ASSERT_EQ(Scenes::FindAll<EventWindow>().size(), windows);
      if (windows > 0) Tap("Card/Close");
    }
  }
}

// ---- Forest Master ----

TEST_F(ForestGoalsTest, TheForestThatOpensEventsBringsThemAtOnce) {
  // These 15 trees complete the second forest, so the event becomes available during the entry
  // into the scene and not before it.
  Begin(R"({"forest": 2, "trees": 15})");
  Do("event ForestMaster");
  Enter(SceneType::Special);  // moves on to the third forest by itself
  ASSERT_TRUE(Comes("ForestMasterPopup/Card/Close"));
  EXPECT_FALSE(Sees("GVQForestListPopup"));
  Wait(0.5);
  Tap("ForestMasterPopup/Card/Close");
  Wait(0.5);
  Tap("Chest");
  Tap("Collect");
  EXPECT_TRUE(Comes("ForestMasterRewardPopup/Card/Body/Collect"));
  // The forest just finished is the second one, which has index 1 because the list counts from
  // zero.
  EXPECT_EQ(Text("Task"), Format("{0} is complete!\nYou are a true master.",
                                 Forest().ForestDataList()[1].forestName));
}

TEST_F(ForestGoalsTest, TheMastersPrizeForTheLastButOneForestOutlivesKillsAndIsPaidOnce) {
  Begin(R"({"forest": 49, "trees": 20})");
  Do("event ForestMaster");
  // Asked before moving on, while forest 49 is still the current one, so that it is this forest's
  // prize that the credits are compared with.
  const Decimal prize = ForestMasterEventHandler::Instance->GetCoinReward(true);
  ASSERT_TRUE(Forest().ContinueNextForest());
  // The game comes back at three points: after the forest is finished, after its chest is
  // collected and after the prize is taken. The first two must not lose the prize, and the third
  // must not offer it again.
  ComeBack();
  EXPECT_TRUE(ForestMasterEventHandler::IsEventActive());
  Forest().CollectForestChest();
  ComeBack();
  Enter(SceneType::Special);
  ASSERT_TRUE(Comes("ForestMasterRewardPopup/Card/Body/Collect"));
  Enter(SceneType::Lobby);
  Enter(SceneType::Special);
  ASSERT_TRUE(Comes("ForestMasterRewardPopup/Card/Body/Collect")) << "it was not taken there";
  Wait(0.5);
  if (Sees("ForestMasterPopup/Card/Close")) Tap("ForestMasterPopup/Card/Close");
  // Read right before the tap, so that nothing earned earlier enters the difference.
  const Decimal coins = Me().credits();
  Tap("ForestMasterRewardPopup/Card/Body/Collect");
  ComeBack();
  Enter(SceneType::Special);
  EXPECT_FALSE(Comes("ForestMasterRewardPopup/Card/Body/Collect", 2));
  EXPECT_EQ(Me().credits(), coins + prize);
  EXPECT_TRUE(ForestMasterEventHandler::Instance->EventCompleted());
}

TEST_F(ForestGoalsTest, AForestWhoseChestIsOpenedInTheNextRunPaysItsPrizeOnce) {
  Begin(R"({"forest": 12, "trees": 20})");
  Do("event ForestMaster");
  ASSERT_TRUE(Forest().ContinueNextForest());
  EXPECT_EQ(ForestMasterEventHandler::Instance->progressData.unpaidForest, 12);
  // Starting the same event again ends the first run. Its prize for forest 12 then moves to the
  // abandoned winnings, where the next check finds it.
  Do("event ForestMaster");
  EXPECT_EQ(Winnings::Abandoned().size(), 1u);
  bool offered = false;
  // The chest is collected under the second run. The prize already lies with the abandoned
  // winnings, so offering it here would pay forest 12 twice.
  ForestHooks::Get().forestChestCollected([&] { offered = true; });
  EXPECT_FALSE(offered);
  EXPECT_TRUE(ForestMasterEventHandler::Instance->Owes().things.empty());
}

TEST_F(ForestGoalsTest, TheMastersPrizeIsWonWithTheLastTree) {
  // Nineteen trees leave the forest just short of full, and the acorns pay for what the loop below
  // still has to grow.
  Begin(R"({"forest": 12, "trees": 19, "acorns": 90000})");
  Do("event ForestMaster");
  while (!Forest().IsAtMaxGrowth()) Forest().AddGrowth(-1);
  // The prize is owed as soon as the growth is complete, before ContinueNextForest is called and
  // before any chest is opened.
  EXPECT_EQ(ForestMasterEventHandler::Instance->progressData.unpaidForest, 12);
  Do("event none");
  EXPECT_EQ(Winnings::Abandoned().size(), 1u);
  // With this local key gone the next run cannot lean on it, yet moving on from forest 12 must
  // leave nothing owed.
  Prefs::DeleteKey("evt_formas_last_forest");  // the save is that of another device
  Do("event ForestMaster");
  ASSERT_TRUE(Forest().ContinueNextForest());
  EXPECT_TRUE(ForestMasterEventHandler::Instance->Owes().things.empty()) << "each forest pays once";
}

TEST_F(ForestGoalsTest, TheMastersWindowLeadsFromTheLevelsCardToTheForest) {
  Begin(R"({"forest": 12, "trees": 7})");
  Do("event ForestMaster");
  EnterLevel();
  Solve();
  Wait(12);
  // Seven trees of twenty: 7 / 20 = 35%.
  EXPECT_EQ(Text("PanelButton/Tag/Label"), "35%");
  Tap("PanelButton");
  Tap("ForestMasterPopup/Card/Body/Grow");
  Wait(3);
  EXPECT_EQ(MetaGame().getActiveSceneType(), SceneType::Special);
}

TEST_F(ForestGoalsTest, NoEventsWindowLeadsAwayFromUnopenedChests) {
  Begin();
  Do("event ForestMaster");
  EnterLevel();
  MetaGame().ShowPanelryMonolith<GVQMysteryChestDisplay>()->Setup(
      GVQWordChestType::Bronze, {{GVQRewardType::Raid, 1}}, 1, 1, nullptr);
  Wait(2);
  // The button must be seen first; otherwise the tap could fail simply because nothing was there,
  // and the next check would prove nothing.
  EXPECT_TRUE(Sees("GVQMysteryChestDisplay/Safe/Events/Slots/First/PanelButton"));
  EXPECT_FALSE(Does("tap GVQMysteryChestDisplay/Safe/Events/Slots/First/PanelButton"));
}

// ---- the word games' events ----

TEST_F(ForestGoalsTest, ALightningWinIsCountedAndPaidOnTheCard) {
  Begin();
  // One level and 70 coins: a single win completes the event, which gives the "1 / 1" below.
  Do(R"(event LightningLevels {"economy": {"req_lvl": 1, "rew": {"coins": 70}}})");
  // The cast to a reference throws if the running handler is not the forest's own kind, so it also
  // checks which handler was created.
  auto& event =
      dynamic_cast<GVQLightningLevelsEventHandler&>(*LightningLevelsEventHandler::Instance);
  EXPECT_EQ(event.GetMainMenuButtonText(), "LIGHTNING");
  EnterLevel();
  WGWindowManager::Instance()->CloseCurrentWindow();
  Wait(1);
  Solve();
  ASSERT_TRUE(Until([&] { return event.IsRewardReadyToCollect(); }));
  // The handler is given its own event once more while the win waits. The update must not take the
  // win back: the reward, the button and the full count are still expected below.
  event.OnDataUpdated(event.myEvent);  // the feed answers before the card has counted
  EXPECT_TRUE(Comes("\"REWARD\""));
  ASSERT_TRUE(Comes("\"COLLECT\""));
  EXPECT_THAT(Text("WGLightningLevelsPopup"), testing::HasSubstr("1 / 1"));
  Enter(SceneType::Lobby);
  ASSERT_TRUE(Comes("\"COLLECT\"")) << "it was not taken there";
  const Decimal coins = Me().credits();
  Tap("\"COLLECT\"");
  Wait(3);
  EXPECT_EQ(Me().credits(), coins + 70);
}

TEST_F(ForestGoalsTest, TheWildWeekendCountsOnTheCardAndPays) {
  Begin();
  // With two levels asked for, the first win may only move the tag to 1/2, and the second brings
  // the button that pays the 80 coins.
  Do(R"(event WildWordWeekend {"economy": {"levels": 2, "award": 80}})");
  EnterLevel();
  ASSERT_TRUE(Comes("\"Complete 2 levels and claim a huge coin reward!\""));
  Tap("WildWeekendPopup/Card/Close");
  Wait(1);
  Solve();
  Wait(12);
  EXPECT_EQ(Text("PanelButton/Tag/Label"), "1/2");
  EnterLevel();
  Solve();
  ASSERT_TRUE(Comes("\"COLLECT\""));
  const Decimal coins = Me().credits();
  Tap("\"COLLECT\"");
  Wait(3);
  EXPECT_EQ(Me().credits(), coins + 80);
}

TEST_F(ForestGoalsTest, HuntedWordsFlyToTheCounterAndThePrizeWaitsForTheCard) {
  Begin();
  // The level is entered before the event exists, just to read a word that its board holds. The
  // event is then built around that word and the level entered again.
  EnterLevel();
  const std::string answer = Board().lines[0]->answer;
  Do(Concat(R"(event WordHunt {"economy": {"reward": {"coins": 90}, "word_list": [")", answer,
            R"("]}})"));
  EnterLevel("WordHuntPopup");
  EXPECT_TRUE(Board().lines[0]->cells[0]->DynamicImage()->running());
  Board().CheckAnswer(answer);
  Wait(0.5);
  // The count follows the flying icon and not the answer: half a second after the word is found it
  // is still 0/1, and three seconds later 1/1.
  EXPECT_EQ(Text("PanelProgress/Label"), "0/1");
  EXPECT_TRUE(Sees("WordHuntIcon"));
  Wait(3);
  EXPECT_EQ(Text("PanelProgress/Label"), "1/1");
  // The hunt is complete here, but the prize is offered only on the card, after the level is
  // solved.
  EXPECT_FALSE(Sees("Collect"));
  Solve();
  ASSERT_TRUE(Comes("\"COLLECT\""));
  const Decimal coins = Me().credits();
  Tap("\"COLLECT\"");
  Wait(3);
  EXPECT_EQ(Me().credits(), coins + 90);
}

TEST_F(ForestGoalsTest, AHuntedWordIsNotMarkedOverAChestAndKeepsItsLine) {
  Begin();
  EnterLevel();
  const auto answer = [](size_t line) { return Board().lines[line]->answer; };
  Do(Format(R"(event WordHunt {"economy": {"word_list": ["{0}", "{1}"]}})", answer(0), answer(1)));
  Econ().mysteryChestUnlockLevel = 3;
  Chests().CompleteFTUX();
  // The chest is set before the scene is entered, so the board is built with it. Both words are
  // hunted, but the first line's first cell belongs to the chest and shows no mark, while the
  // second line keeps its own.
  Chests().SetCurrentChestLocData(GameplayMode::NormalProgression, 9, 0, 0, false, 0);
  Enter(SceneType::Game);
  Tap("WordHuntPopup/Card/Close");
  EXPECT_FALSE(Board().lines[0]->cells[0]->DynamicImage()->object()->active());
  EXPECT_TRUE(Board().lines[1]->cells[0]->DynamicImage()->object()->active());
  EXPECT_THAT(Board().getAvailableLineIndices(), testing::Not(testing::Contains(1)));
}

// Progress is saved as this JSON, so a renamed or dropped key would cost players their state.
// ForestMasterProgress is held to two forms: without unpaidForest when no prize is owed, and with
// it when one is.
TEST(ForestEventRecords, KeepTheirForm) {
  ExpectKept<ForestMasterProgress>(R"({"eventId":1,"eventTimestamp":2,"hasSeenPopup":true})");
  ExpectKept<ForestMasterProgress>(
      R"({"eventId":1,"eventTimestamp":2,"hasSeenPopup":true,"unpaidForest":12})");
  ExpectKept<IslandParadiseEventHandler::IslandParadiseProgress>(
      R"({"eventId":1,"eventTimestamp":2,"rewardProgressLevel":3,"pointsCollected":4,)"
      R"("hasSeenPopup":true})");
}
