/*
 * Checks the two lightning events, one that strikes whole levels and one that strikes single
 * words, first inside the game and then from outside. Meet starts an event with its settings, Play
 * and Finish move through levels, and the handler's state is compared with the countdown, the
 * effects on the board and the coins. Much of it concerns time: what stops a countdown, what
 * survives a restart and which clock changes must have no effect. The last tests hold the stored
 * records to their keys.
 */
#include "app/NotificationCenter.h"
#include "app/player/Prefs.h"
#include "economy/ads/AdsUIController.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/purchases/PurchaseModel.h"
#include "economy/purchases/PurchasesHandler.h"
#include "engine/data/Clock.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Image.h"
#include "events/frame/buttons/WGEventButton_Game.h"
#include "events/lightning/LightningEffects.h"
#include "events/lightning/LightningFlyouts.h"
#include "events/lightning/LightningLevelsEventHandler.h"
#include "events/lightning/LightningLevelsUIController.h"
#include "events/lightning/LightningPopups.h"
#include "events/lightning/LightningWordsHandler.h"
#include "events/lightning/LightningWordsUIController.h"
#include "events/lightning/WGEventButtonProgressLightningLevels.h"
#include "tests/events/board/GoalTest.h"
#include "tests/events/frame/KeptRecord.h"
#include "tests/events/frame/PlayedEventTest.h"
#include "words/board/Cell.h"

using Levels = LightningLevelsEventHandler;
using Words = LightningWordsHandler;
using enum GameEventRewardType;
using testing::ElementsAre;

// ---- levels ----

class LightningLevelsTest : public GoalTest {
 protected:
  static Levels& event() { return *Levels::Instance; }
  // Despite the name of the call, the value falls as time passes: it is the number of seconds
  // left.
  static double Left() { return event().GetLightningElapsed().totalSeconds(); }
  // Twenty effects stand on a struck level, and none once its time has run out.
  static size_t Bolts() { return Scenes::FindAll<LightningEffects>().size(); }
};

TEST(LightningEconTest, KeepsTheDefaultOfWhatMakesNoSense) {
  // A quoted number is read, and a reward's key may have spaces or capitals, so " Coins": "500"
  // gives 500 after the "0" spins are passed over. Unknown rewards, a zero level count and text
  // that is no number keep the defaults. In the last case the wheel goes before the coins, and a
  // minimum of 9 above the default maximum of 7 yields the interval 7 to 9.
  const struct {
    const char* economy;
    GameEventRewardType type;
    std::vector<int> numbers;  // reward, levels, interval from and to, seconds
  } cases[] = {
      {"[1]", Coins, {200, 10, 3, 7, 15}},
      {R"({"rew": {"bonus_spin": "0", " Coins": "500"}})", Coins, {500, 10, 3, 7, 15}},
      {R"({"rew": {"gems": 10}, "req_lvl": 0, "sec_per_wd": "x"})", Coins, {200, 10, 3, 7, 15}},
      {R"({"rew": {"bonus_wheel": 1, "coins": 5}, "req_lvl": "4", "interval": {"min": 9}})",
       BonusWheel,
       {1, 4, 7, 9, 15}},
  };
  for (const auto& c : cases) {
    const auto econ = Levels::ParseEventEcon(Json().Set("economy", JsonOf(c.economy)));
    EXPECT_EQ(econ.RewardType, c.type) << c.economy;
    EXPECT_EQ(std::vector({econ.Reward, econ.RequiredLevels, econ.IntervalMin, econ.IntervalMax,
                           econ.SecondsPerWord}),
              c.numbers)
        << c.economy;
  }
}

TEST_F(LightningLevelsTest, StrikesTheFirstLevelAndThenAtItsInterval) {
  Meet(R"(LightningLevels {"economy": {"interval": {"min": 2, "max": 2}}})", GameId::Pocketril);
  std::vector<bool> struck;
  for (int level = 0; level < 4; ++level) {
    Play();
    struck.push_back(Sees("Countdown"));
    Finish();
  }
  // An interval of 2 leaves two ordinary levels between strikes: the first is struck, the second
  // and third are not, the fourth is. Both struck levels were finished in time, hence 2 of 10.
  EXPECT_THAT(struck, ElementsAre(true, false, false, true));
  EXPECT_EQ(event().GetGameButtonText(), "2/10");
}

TEST_F(LightningLevelsTest, TheFirstStrikeTakesTheDayOfOtherEvents) {
  Meet("LightningLevels");
  EXPECT_TRUE(event().HasNews());
  // The day is -1 until the first strike. Entering the struck level sets it to 0 and takes the
  // news away.
  EXPECT_EQ(event().LastDay(), -1);
  EnterLevel();
  EXPECT_FALSE(event().HasNews());
  EXPECT_EQ(event().LastDay(), 0);
}

TEST_F(LightningLevelsTest, ALostLevelGoesOnAsAnOrdinaryOne) {
  Meet(R"(LightningLevels {"economy": {"sec_per_wd": 1, "interval": {"min": 1, "max": 1}}})");
  Play();
  EXPECT_EQ(Bolts(), 20u);
  // One second beyond the time left makes sure that the countdown has ended. The level can still
  // be finished, but it adds no point.
  Wait(Left() + 1);
  EXPECT_FALSE(Sees("Countdown"));
  EXPECT_EQ(Bolts(), 0u);
  EXPECT_TRUE(Sees("WGMessageFlyout"));
  Finish();
  EXPECT_EQ(event().PointsCollected(), 0);
  Play();
  // The handler still answers true in the ordinary level after the lost one, so this answer alone
  // does not mean that a countdown runs. With an interval of 1 the next strike comes one level
  // later.
  EXPECT_TRUE(event().IsLightningStrikenLevel());
  EXPECT_FALSE(Sees("Countdown"));
  Finish();
  Play();
  EXPECT_TRUE(Sees("Countdown"));
}

TEST_F(LightningLevelsTest, WhatIsSolvedInTheLastSecondCountsAlsoAfterAKill) {
  Meet(R"(LightningLevels {"economy": {"interval": {"min": 0, "max": 0}}})");
  for (const bool killed : {false, true}) {
    Play();
    // One line is left over and solved half a second before the end, so the time runs out while
    // the level is still finishing. The moment of the solution must decide, also when the game is
    // restarted in between: the count goes to 1 and then to 2.
    Find(Lines() - 1);
    Wait(Left() - 0.5);
    Find(1);
    if (killed) ComeBack(), Play();
    Until([] { return MainController::instance()->IsLevelComplete(); });
    EXPECT_EQ(event().PointsCollected(), killed ? 2 : 1);
  }
}

TEST_F(LightningLevelsTest, TheCountdownHidesNoOtherEvent) {
  Meet(R"(LightningWords {"economy": {"a_c": 1, "r_n_lw": 1}})");
  Play();
  Find(1);
  CloseWindows();
  Finish();  // its prize waits, which is the strongest claim to the first button
  // The words event has its prize waiting when the levels event joins. The running countdown must
  // take the first button, and the waiting prize must stay within reach on the second.
  Do("event LightningLevels");
  Play();
  Wait(1);
  EXPECT_TRUE(Sees("StripEvents/EventButton/Countdown"));
  EXPECT_FALSE(WGEventButton_Game::For(&event())->runnerUp);
  Tap("SecondEventButton");
  Do("until WGLightningWordsPopup");
}

TEST_F(LightningLevelsTest, TheCountdownStandsStillWhileThePlayerCannotPlay) {
  Meet("LightningLevels");
  Play();
  // The clock jumps 30 seconds between begin and end, while the tolerance is 4 seconds for the
  // waits and the way in and out. A countdown that ran on would fail. The checks after it make
  // sure that the timer runs again and that the bolts are neither lost nor doubled.
  const auto stands = [&](const char* why, auto begin, auto end) {
    const double before = Left();
    begin();
    Wait(0.6);
    Do("clock +30s");
    end();
    Wait(0.6);
    EXPECT_NEAR(Left(), before, 4) << why;
    EXPECT_FALSE(event().IsTimerPaused()) << why;
    EXPECT_EQ(Bolts(), 20u) << why;
  };
  stands(
      "window", [&] { Tap("Countdown"); }, CloseWindows);
  stands(
      "store", [&] { Tap("Coins/Store"); }, [&] { Do("key Back"), Wait(1), CloseWindows(); });
  stands(
      "other app", [&] { Do("leave +5m"), Tap("Countdown"); }, CloseWindows);
  stands(
      "ad",
      [] {
        ASSERT_TRUE(
            ApplovinMaxPlugin::Instance()->ShowInterstitial(InterstitialContext::OnLevelComplete));
      },
      [&] { Do("gone AdCard"), Wait(0.5), CloseWindows(); });
  stands(
      "purchase",
      [] {
        // The notification alone stops the countdown, with no store open; the failure reported
        // below must start it again.
        NotificationCenter::DefaultCenter()->PostNotification(nullptr, "OnInAppPurchaseStarted");
      },
      [] { PurchasesHandler::OnPurchaseFailure(PurchaseModel()); });
  stands(
      "lobby", [&] { GoTo(SceneType::Lobby); }, [&] { Play(); });
  // Here the time left has to come from storage, since the game starts anew before the level is
  // entered again.
  stands(
      "restart", [&] { Do("leave"), ComeBack(); }, [&] { Play(); });
  Finish();
  EXPECT_EQ(event().PointsCollected(), 1);
}

TEST_F(LightningLevelsTest, TheCountdownKnowsNeitherSummerTimeNorTimeZones) {
  Meet("LightningLevels", GameId::Pocketril);
  Play();
  const double left = Left();
  // The countdown must not be measured in local time, or the change of zone would add or take
  // three hours.
  Do("zone +3h");
  EXPECT_NEAR(Left(), left, 1);
}

TEST_F(LightningLevelsTest, AServerThatKnowsAnotherDayChangesNoSecond) {
  Meet(R"(LightningLevels {"economy": {"interval": {"min": 0, "max": 0}}})");
  for (const int days : {2, -2}) {
    Play();
    const double left = Left();
    // The server's time is two days ahead in the first round and two behind in the second. Only
    // the two seconds waited may be missing from the countdown; otherwise it would end at once or
    // run for days.
    Clock::SetServerNow(Clock::utcNow().AddDays(days));
    Wait(2);
    EXPECT_NEAR(Left(), left - 2, 1) << days;
    EXPECT_TRUE(Sees("Countdown")) << days;
    Finish();
  }
  EXPECT_EQ(event().PointsCollected(), 2);
}

TEST_F(LightningLevelsTest, PaysOnceAndOnlyOnline) {
  Meet(R"(LightningLevels {"economy": {"req_lvl": 1}})");
  Play();
  Finish();
  const Decimal before = Coins();
  Do("offline on");
  Tap("Collect");
  Do("until \"INTERNET REQUIRED\"");
  EXPECT_EQ(Coins(), before);

  Do("offline off");
  ComeBack();
  // A fetch before and another after the window opens must not stack a second window over the
  // first.
  Fetch();
  Do("until WGLightningLevelsPopup");
  Fetch();
  Wait(0.5);
  EXPECT_EQ(Scenes::FindAll<WGLightningLevelsPopup>().size(), 1u);
  Tap("Collect");
  Until([] { return event().EventCompleted(); });
  Frame();
  ComeBack();
  // The server has not yet heard of the payment. Its old answer must not make the prize due again,
  // and after the next fetch the event's own data must say that it was paid.
  Hear(R"({"rewarded": false})");
  EXPECT_TRUE(event().EventCompleted());
  EXPECT_EQ(Coins(), before + 200);
  Wait(0.5);
  Do("idle");
  Fetch();
  EXPECT_TRUE(event().myEvent->eventData["progress"]["rewarded"].Bool());

  // A new event of the same kind starts fresh: the mark of the paid prize must not carry over.
  Do("event LightningLevels");
  EXPECT_FALSE(event().EventCompleted());
  EXPECT_TRUE(event().IsReady());
}

TEST_F(LightningLevelsTest, OutlivesItsEndOnlyWithAPrizeToCollect) {
  Meet("LightningLevels");
  Do("until Events/Event");
  Do("clock +3d");
  Do("gone Events/Event");
  // The event is over and its card is gone. Filling the progress makes a prize due, and
  // UpdateProgress must bring the card back so that the prize can be collected.
  event().eventProgress.CompletedCount = event().PointsRequired();
  event().UpdateProgress();
  Do("until Events/Event");
  Tap("Events/Event");
  Do("until WGLightningLevelsPopup/Card/Body/Collect");
}

TEST_F(LightningLevelsTest, ABonusGameCountsAsCollectedWhenItPays) {
  WithBonusGames();
  Meet(R"(LightningLevels {"economy": {"req_lvl": 1, "rew": {"bonus_wheel": 1}}})");
  Play();
  Finish();
  Tap("Collect");
  Do("gone WGLightningLevelsPopup");
  EXPECT_EQ(bonusGame.source, "Lightning Levels Event Reward");
  // Closing the window only starts the bonus game. The prize stays due until the game calls
  // onRewarded, so it is not lost if the player never gets that far.
  EXPECT_TRUE(event().IsRewardReadyToCollect());
  bonusGame.onRewarded();
  EXPECT_TRUE(event().EventCompleted());
}

TEST_F(LightningLevelsTest, AboveTheLevelsCardItsWindowLeadsOn) {
  Meet("LightningLevels");
  Play();
  Finish();
  Do("until Continue");
  Wait(2.5);
  // The reference turns false once its controller is destroyed, which shows that the button led
  // away from the finished level.
  const Ref<MainController> finished = MainController::instance();
  event().ShowLightningPopup();
  Tap("Body/Play");
  Wait(3);
  EXPECT_FALSE(finished);
}

TEST_F(LightningLevelsTest, InAPanelItThrobsAndFliesToTheEventsButton) {
  Meet(R"(LightningLevels {"economy": {"sec_per_wd": 2}})");
  Play();
  SceneObject* const stage = MainController::instance()->object();
  auto* const progress = Resources::Make<WGEventButtonProgressLightningLevels>(
      "events/lightning/panelProgress", stage);
  auto* const button = Resources::Make<WGEventButtonV2>("events/frame/panelButton", stage);
  progress->Initialize(event());
  button->Initialize(event());
  auto* const bubble =
      WGWindowManager::Instance()->ShowPanelryMonolith<WGLightningLevelsFTUXFlyoutV2>();
  bubble->ShowFTUX(progress->object(), {});
  Wait(0.7);
  // Heights grow upwards here, so a top edge lower than the panel's bottom edge means that the
  // bubble covers no part of the panel.
  EXPECT_LT(bubble->window->FindBelow("Box")->worldRect().top(),
            progress->object()->worldRect().bottom());
  Tap("GotIt/Button");
  Wait(Left() - 8);
  EXPECT_TRUE(Tween::IsTweening(progress->object()->Find("Label")));

  event().ShowLightningProgressInGamePopup();
  Do("until \"1 / 10\"");
  Finish();
  Wait(0.3);
  EXPECT_TRUE(event().ShowEventUI(LayoutType::EventProgress, DisplayContext::LevelComplete));
  EXPECT_TRUE(progress->completedIcon->object()->active());
  event().StartRoutine(event().DoLevelCompleteEventProgressAnimation(button, progress, nullptr));
  Wait(1);
  // The shown count stays at the old value while the icon flies and changes to 1 on arrival. By
  // then the panel has faded out, and the handler no longer asks for it on this card.
  EXPECT_EQ(event().CacheOverallEventProgress, 0);
  Wait(1.6);
  EXPECT_EQ(event().CacheOverallEventProgress, 1);
  EXPECT_EQ(progress->canvasGroup->alpha(), 0);
  EXPECT_FALSE(event().ShowEventUI(LayoutType::EventProgress, DisplayContext::LevelComplete));
}

// ---- words ----

class LightningWordsTest : public GoalTest {
 protected:
  static Words& event() { return *Words::Instance; }
  static size_t Flashes() { return Scenes::FindAll<LightningWordEffects>().size(); }
  // A word is struck after the first found word of a level. This needs a chance of 1, or two
  // levels before it that had no strike.
  void Strike() {
    Play();
    Find(1);
    CloseWindows();
    ASSERT_NE(event().GetCurrentLightningWord(), "");
  }
  static void FindStruck() {
    board().CheckAnswer(std::string(event().GetCurrentLightningWord()));
    Wait(0.6);
  }
};

TEST_F(LightningWordsTest, CountsWordsFoundInTimeUpToTheLimitOfALevel) {
  Meet(R"(LightningWords {"economy": {"a_c": 1, "mpl": 2, "dur": 5}})");
  Strike();
  EXPECT_EQ(Flashes(), event().GetCurrentLightningWord().size());
  EXPECT_THAT(Text("Countdown/Time/Label"), testing::StartsWith(":0"));
  FindStruck();
  FindStruck();
  EXPECT_EQ(event().GetGameButtonText(), "2/25");
  EXPECT_EQ(event().GetCurrentLightningWord(), "");
  EXPECT_EQ(Flashes(), 0u);
  EXPECT_FALSE(Sees("Countdown"));
  Finish();

  Strike();
  Wait(8);
  EXPECT_EQ(Flashes(), 0u);
  // With the chance left at 1 another word could be struck after the lost one, and finding it
  // would add a point. At 0 the count has to stay at 2. The level is no missed one either, since a
  // word was struck in it.
  event().econ.appearingChance = 0;
  FindStruck();
  Finish();
  EXPECT_EQ(event().GetGameButtonText(), "2/25");
  EXPECT_EQ(event().eventProgress.missedLevels, 0);
}

TEST_F(LightningWordsTest, TwoLevelsWithoutOneBringOne) {
  // The chance is far too small to bring a strike by itself, so the word in the third level comes
  // from the two levels without one.
  Meet(R"(LightningWords {"economy": {"a_c": 0.001}})");
  for (int level = 0; level < 2; ++level) {
    Play();
    Finish();
  }
  Strike();
  // As the last word of its level, too, it keeps that from being a missed one.
  for (const LineWord* const line : board().lines)
    if (!line->isShown && line->answer != event().GetCurrentLightningWord())
      board().CheckAnswer(std::string(line->answer));
  FindStruck();
  Finish();
  EXPECT_EQ(event().PointsCollected(), 1);
  EXPECT_EQ(event().eventProgress.missedLevels, 0);
}

TEST_F(LightningWordsTest, RollsAtItsChance) {
  Meet(R"(LightningWords {"economy": {"a_c": 0.049, "r_n_lw": 0, "mpl": "x", "rew": 7}})");
  Play();
  int struck = 0;
  for (int roll = 0; roll < 20'000; ++roll) struck += event().IsLightningWordReady();
  // The chance is cut down to whole percents: 0.049 counts as 4 percent, which makes 800 of
  // 20,000, whereas 4.9 percent would make 980. The tolerance of 80 is almost three standard
  // deviations.
  EXPECT_NEAR(struck, 800, 80);
  // No word has been found yet. Had the required number been taken as 0, the reward would be due
  // already.
  EXPECT_FALSE(event().IsRewardReadyToCollect());
}

TEST_F(LightningWordsTest, APausedWordOutlastsARestartAndARunningOneDoesNot) {
  Meet(R"(LightningWords {"economy": {"a_c": 1}})");
  Strike();
  const std::string word = event().GetCurrentLightningWord();
  // The tap opens the event's window, which pauses the word; pause and remaining time are stored
  // and outlast five minutes, the lobby and a restart. After Play the time runs again, so the
  // second restart finds a running word and drops it.
  Tap("Countdown");
  Do("clock +5m");
  GoTo(SceneType::Lobby);
  ComeBack();
  Play();
  EXPECT_EQ(event().GetCurrentLightningWord(), word);
  EXPECT_GT(event().GetLightningCountDown(), 50);
  EXPECT_EQ(Flashes(), word.size());
  ComeBack();
  Play();
  EXPECT_EQ(event().GetCurrentLightningWord(), "");
  EXPECT_EQ(Flashes(), 0u);
}

TEST_F(LightningWordsTest, AServerThatKnowsAnotherDayChangesNoSecond) {
  Meet(R"(LightningWords {"economy": {"a_c": 1}})");
  Strike();
  for (const int days : {2, -2}) {
    const int left = event().GetLightningCountDown();
    Clock::SetServerNow(Clock::utcNow().AddDays(days));
    Wait(2);
    EXPECT_NEAR(event().GetLightningCountDown(), left - 2, 1) << days;
    // With a chance of 1 the next word is struck right after this one, so the second round needs
    // no new level.
    FindStruck();
    CloseWindows();
  }
  EXPECT_EQ(event().PointsCollected(), 2);
}

TEST_F(LightningWordsTest, OnACrosswordAWordThatOthersCompleteCounts) {
  Meet(R"(LightningWords {"economy": {"a_c": 1, "mpl": 1}})", GameId::Pocketril);
  Strike();
  const LineWord* const struck = board().lines[event().levelProgress.currentLightningWordIndex];
  // The struck word itself is never given as an answer. Its hidden cells are opened by hints and
  // the remaining lines are then solved, and still it has to count.
  for (Cell* const cell : struck->HiddenCells()) cell->ShowHint();
  for (const LineWord* const line : board().lines)
    if (!line->isShown && line != struck) board().CheckAnswer(std::string(line->answer));
  EXPECT_EQ(event().PointsCollected(), 1);
}

TEST_F(LightningWordsTest, StaysCollectedWhateverTheServerSays) {
  Meet(R"(LightningWords {"economy": {"a_c": 1, "r_n_lw": 1}})");
  Strike();
  FindStruck();
  const Decimal before = Coins();
  Wait(1.5);
  Tap("EventButton");
  Tap("Collect");
  Do("gone WGLightningWordsPopup");
  // The answer denies a payment already made. The event must hold to its own record, also after
  // the restart, so that the 200 coins come once.
  Hear(R"({"progress": {"rewarded": false}})");
  ComeBack();
  EXPECT_FALSE(event().IsRewardReadyToCollect());
  EXPECT_EQ(Coins(), before + 200);
}

// ---- from outside ----

using LightningPlayedTest = PlayedEventTest;

TEST_F(LightningPlayedTest, BothAtOnceToTheirPrizes) {
  Meet(R"(LightningLevels {"economy": {"req_lvl": 1}})", 25);
  Do({R"(event LightningWords {"economy": {"r_n_lw": 1, "a_c": 1}})"});
  PlayUntil("WGLightningLevelsPopup/Card/Body/Collect", "solve 1");
  const int before = game->Number("Coins");
  // One prize is collected per start, and the other is offered at the next. Two rewards of 200
  // make the 400 expected below, and then no event card is left to tap.
  for (int prize = 0; prize < 2; ++prize) {
    Start();
    Run({"until Body/Collect", "wait 1", "tap Body/Collect", "idle", "leave"});
  }
  Start();
  Do({"wait 2"});
  EXPECT_FALSE(Does("tap Events/Event"));
  EXPECT_EQ(game->Number("Coins"), before + 400);
}

TEST(LightningRecords, KeepTheirForm) {
  // Odd spellings such as lightning_striken belong to the stored keys. Correcting one would cut
  // players off from the progress they have saved.
  ExpectKept<LightningLevelsEventPrgress>(
      R"({"is_ftux":false,"completed_levels":3,"rewarded":true,"last_prg_timestamp":5,)"
      R"("timestamp":6,"current_interval":2,"defined_interval":4})");
  ExpectKept<LightningLevelsLevelProgress>(
      R"({"game_mode":"CategoryPacks","category_pack_id":3,"category_level":4,)"
      R"("countdown_sec":12,"lightning_striken":true,"lightning_tooltip":true})");
}

TEST_F(LightningWordsTest, KeepsEachMemberUnderItsKey) {
  const auto ours = [] {
    std::string all;
    for (const char* key : {"lw_lvl_progress", "lw_lvl_wd_idx", "lw_lvl_time_left", "lw_lvl_mode",
                            "lw_lvl_psd", "lw_lvl_first_wd_time_left", "lw_lvl_coin_spent"})
      all += Concat(Prefs::GetInt(key), " ");
    return all + Prefs::GetString("lw_lvl_wd") + Prefs::GetString("lw_lvl_mode_sub");
  };
  LightningWordsLevelProgress level;
  level.completedWords = 2;
  level.currentLightningWord = "TRAIN";
  level.currentLightningWordIndex = 4;
  level.lightningRemainingTime = 33;
  level.currentMode = GameplayMode::CategoryPacks;
  level.currentModeSecondaryId = "7";
  level.paused = level.isCoinSpent = true;
  level.Save();
  // In the order of the keys: 2 words, index 4, 33 seconds, mode 4 for CategoryPacks, paused, the
  // untouched -1 for the first word's time, and a spent coin. The two texts, TRAIN and 7, follow
  // without a space.
  EXPECT_EQ(ours(), "2 4 33 4 1 -1 1 TRAIN7");

  LightningWordsLevelProgress loaded;
  loaded.Load();
  // The stored values go before the loaded copy is saved, so the second comparison can rest only
  // on what Load brought back.
  level.Delete();
  EXPECT_FALSE(Prefs::HasKey("lw_lvl_wd"));
  loaded.Save();
  EXPECT_EQ(ours(), "2 4 33 4 1 -1 1 TRAIN7");
}
