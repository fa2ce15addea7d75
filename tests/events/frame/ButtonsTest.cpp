/*
 * Plays the game through its screen to check how running events show there: the lobby button, the
 * two in a level, the list, the panel with two sides, the flying reward and the paying window. A
 * test starts runs with Run, whose number is the days until the end, sets fields of the probes
 * that stand for the events, then taps objects and compares texts and notes. Heard() empties the
 * notes as it returns them, so a check sees what came since the last one.
 */
#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/Prefs.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/buttons/WGEventButton.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/RewardCollector.h"
#include "events/frame/panel/EventButtonPanel.h"
#include "events/frame/panel/NextRewardPopup.h"
#include "events/frame/panel/WGEventButtonProgress.h"
#include "events/frame/panel/WGEventButtonV2.h"
#include "tests/events/frame/ProbeTest.h"

using testing::HasSubstr;

class ButtonsTest : public ProbeTest {
 protected:
  // Notes from before the tap are thrown away, so a Heard() after it returns what this press
  // caused.
  void Press(std::string_view name) {
    Heard();
    Tap(name);
    Do("idle");
    Wait(0.7);
  }
  static void Post(std::string_view notice) {
    NotificationCenter::DefaultCenter()->PostNotification(nullptr, notice);
    Wait(0.5);
  }
};

TEST_F(ButtonsTest, TheLobbyStepsThroughTheEventsAndThenOffersAll) {
  Begin();
  EXPECT_FALSE(Sees("Events/Event"));
  Run("Red", 1);
  Wait(0.5);
  EXPECT_EQ(Text("Events/Counter"), "EVENTS (1)");
  EXPECT_FALSE(Sees("Events/Next"));

  // Red ends first and is on show, so three presses go once around: Green, the entry for all
  // events, and Red again.
  Probe* const green = Run("Green", 2);
  for (const char* shown : {"Green card", "VIEW ALL EVENTS", "Red card"}) {
    Press("Events/Next");
    EXPECT_EQ(Text("Lines/Name"), shown);
  }
  Press("Events/Event");
  EXPECT_EQ(Heard(), Notes{"Red Lobby"});

  Press("Events/Next");
  // Green is completed while its card is on show. The press has to notice this itself: no event
  // hears it, and the button moves on to the entry for all events.
  green->completed = true;
  Press("Events/Event");
  EXPECT_EQ(Heard(), Notes());
  EXPECT_EQ(Text("Lines/Name"), "VIEW ALL EVENTS");
  Press("Events/Event");
  EXPECT_TRUE(Sees("WGEventsListPopup"));

  Press("WGEventsListPopup/Card/Close");
  Do("event none");
  Wait(0.6);
  EXPECT_FALSE(Sees("Events/Event"));

  Run("Red", 1);
  Wait(0.6);
  EXPECT_EQ(Text("Lines/Name"), "Red card");
}

TEST_F(ButtonsTest, OfflineOnlyAPrizeKeepsARunBeyondItsEnd) {
  Begin();
  Probe *red = Run("Red", 1), *green = Run("Green", 1);
  // Both runs are past their end after the day that passes. Red stays for its prize and goes as
  // soon as it has none.
  red->reward = true;
  Do("offline on");
  Do("clock +1d");
  Wait(2);
  EXPECT_EQ(Text("Events/Counter"), "EVENTS (1)");
  EXPECT_EQ(Text("Lines/Name"), "Red card");
  EXPECT_FALSE(green->IsOnShow());
  red->reward = false;
  Changed();
  EXPECT_FALSE(Sees("Events/Event"));
}

TEST_F(ButtonsTest, TheListGivesWayToAnEventAndComesBackOnce) {
  Begin();
  Probe *red = Run("Red", 1), *green = Run("Green", 2);
  for (int visit = 0; visit < 2; ++visit) {
    MetaGame().ShowWindow("WGEventsListPopup");
    Wait(0.7);
    EXPECT_THAT(Text("Rows/Red"), testing::AllOf(HasSubstr("3/10"), HasSubstr("0d 23h")));
    Press("Rows/Red/View");
    EXPECT_EQ(Heard(), Notes{"Red Lobby"});
    EXPECT_FALSE(Sees("WGEventsListPopup"));
  }
  // Two visits led from the list to Red, but one closed popup uses up the way back. The second
  // close below must not open the list again.
  red->OnMyEventPopupClosed();
  Wait(0.7);
  green->completed = true;
  Wait(1.2);
  EXPECT_FALSE(Sees("Rows/Green"));
  EXPECT_EQ(Text("WGEventsListPopup/Card/Title"), "•EVENTS (1)•");

  Press("WGEventsListPopup/Card/Close");
  red->OnMyEventPopupClosed();
  Wait(0.7);
  EXPECT_FALSE(Sees("WGEventsListPopup"));
}

TEST_F(ButtonsTest, InALevelAPressOpensTheListUnlessTheEventWantsIt) {
  Begin();
  Probe *red = Run("Red", 1), *green = Run("Green", 2);
  red->points = 7, green->points = 8;
  EnterLevel();
  EXPECT_EQ(Text("EventButton/Tag"), "7");
  EXPECT_EQ(Text("SecondEventButton/Tag"), "8");
  EXPECT_EQ(Text("PanelProgress"), "7");

  Press("EventButton/Face");
  Press("Rows/Green/View");
  EXPECT_EQ(Heard(), Notes{"Green Button"});

  // Red had the first button because it ends sooner. A reward puts Green there, and the press now
  // goes straight to the event instead of the list.
  green->reward = true;
  Changed();
  Press("EventButton/Face");
  EXPECT_EQ(Heard(), Notes{"Green Button"});
  EXPECT_FALSE(Sees("WGEventsListPopup"));
}

TEST_F(ButtonsTest, WhatTheButtonSaysGoesByItselfOrWithTheNextTouchAndComesOnlyOnce) {
  Begin();
  Run("Leaderboard");
  EnterLevel();
  Post("ShowWordHuntTooltip");
  EXPECT_FALSE(Sees("Message"));

  Post("ShowRankupFlyout");
  Post("DoneQueuingAvailablePopups");
  EXPECT_TRUE(Sees("RankUp"));
  EXPECT_THAT(Heard(), testing::Contains("Leaderboard RankUp"));
  Do("tap 540,900");
  Post("DoneQueuingAvailablePopups");
  EXPECT_FALSE(Sees("RankUp"));

  Run("WordHunt");
  Post("ShowWordHuntTooltip");
  EXPECT_EQ(Text("Message"), "You found a Word Hunt word!");
  Do("tap 540,900");
  Frame();
  EXPECT_FALSE(Sees("Message"));

  Post("ShowWordHuntTooltip");
  Wait(5);
  EXPECT_FALSE(Sees("Message")) << "nobody has to touch it away";
}

TEST_F(ButtonsTest, WhatIsSaidOfTheHuntGoesAlongWithIt) {
  Begin();
  Run("WordHunt", 2);
  EnterLevel();
  Post("ShowWordHuntTooltip");
  EXPECT_TRUE(Sees("EventButton/Message"));
  // Red ends a day before the hunt and takes the first button, so the message has to move with the
  // hunt to the second.
  Run("Red", 1);
  Changed();
  EXPECT_FALSE(Sees("EventButton/Message"));
  EXPECT_TRUE(Sees("SecondEventButton/Message"));
}

TEST_F(ButtonsTest, ARankIsWrittenWithItsEndingOrAPlus) {
  Begin();
  Probe* const ranking = Run("Leaderboard");
  Do("until Events/Event");
  auto* const custom =
      Scenes::FindAll<WGEventButton>().at(0)->object()->GetBelow<WGEventButton_CustomEventText>(
          true);
  // The probe's points serve as the rank. 7 gets its ending, while 250 is cut to 100 and a plus.
  const std::pair<int, const char*> cases[] = {{7, "LEADERBOARD  7 th"},
                                               {250, "LEADERBOARD 100 +"}};
  for (const auto& [rank, text] : cases) {
    ranking->points = rank;
    custom->Setup("Leaderboard");
    Frame();
    EXPECT_EQ(Text("Events/Custom"), text);
  }
}

TEST_F(ButtonsTest, PointsShowOnlyOnceSomeAreWonInTheLevel) {
  WriteResource("points.xml", R"(<use template="events/frame/panelProgressLook">
    <WGEventButtonProgressRaidMadness canvasGroup="PanelProgress" icon="Picture" buttonLabel="Label"/>
    </use>)");
  Begin();
  Probe* const red = Run("Red");
  auto* const button = Resources::Make<WGEventButtonV2>("points", nullptr);
  button->Initialize(*red);
  button->ShowIntroAnimation();
  Wait(1.1);
  // The intro has had its time, yet without points the group stays invisible; three points and a
  // Refresh show it.
  EXPECT_EQ(button->canvasGroup->alpha(), 0);
  red->points = 3;
  button->Refresh();
  EXPECT_EQ(button->canvasGroup->alpha(), 1);
  EXPECT_EQ(button->buttonLabel->text(), "3");
}

class PanelTest : public ButtonsTest {
 protected:
  static EventButtonPanel* MakePanel() {
    auto* const panel = Resources::Make<EventButtonPanel>("events/frame/panel", nullptr);
    Wait(1.2);
    return panel;
  }
  static std::string Order() { return Prefs::GetString("evtpnl_btn_order"); }
};

TEST_F(PanelTest, AnEventKeepsItsSideAndAThirdWaits) {
  Begin();
  // Gone does not run, so its side is free for Red. Green keeps the second side from the saved
  // order, and Blue, which ends last, finds no room.
  Prefs::SetString("evtpnl_btn_order", R"(["Gone", "Green"])");
  Probe* const red = Run("Red", 1);
  Run("Green", 2), Run("Blue", 3);
  EventButtonPanel* const panel = MakePanel();
  EXPECT_EQ(Order(), R"(["Red","Green"])");
  EXPECT_FALSE(panel->GetEventButton("Blue"));
  // A Ref turns empty when its object is destroyed: the first shows that Red's button is gone, the
  // second that Green's was kept and not rebuilt.
  const Ref<WGEventButtonV2> first = panel->GetEventButton(0), second = panel->GetEventButton(1);
  EXPECT_EQ(first->buttonLabel->text(), "Red card");

  red->completed = true;
  Changed();
  Wait(1);
  EXPECT_FALSE(first);
  EXPECT_EQ(Order(), R"(["Blue","Green"])");
  EXPECT_EQ(panel->GetEventButton("Green"), second);

  Do("event none");
  Wait(1.5);
  // The container hides some time after both sides are empty. Red returns after 1.5 seconds and
  // has to stop that, or the panel would vanish with an event in it.
  EXPECT_EQ(Order(), "[null,null]");
  Run("Red");
  Wait(3);
  EXPECT_TRUE(panel->rootContainer->active()) << "an event came back before it hid";
  Do("event none");
  Wait(3.2);
  EXPECT_FALSE(panel->rootContainer->active());
}

TEST_F(PanelTest, AnEventWithoutAButtonTakesNoSide) {
  Begin();
  Prefs::SetString("evtpnl_btn_order", R"(["WordHunt"])");
  Run("WordHunt", 1), Run("Leaderboard", 2), Run("Red", 3);
  EXPECT_TRUE(MakePanel()->GetEventButton("Red"));
  EXPECT_EQ(Order(), R"(["Red",null])");
}

TEST_F(PanelTest, TheNextRewardFliesToItsButtonAndCloses) {
  Begin();
  Probe* const red = Run("Red");
  EventButtonPanel* const panel = MakePanel();
  red->next.rewardQty = 750;
  const Ref<NextRewardPopup> popup = MetaGame().ShowPanelryFlyOut<NextRewardPopup>();
  popup->SetUp(*red);
  const RoutineHandle flight =
      red->StartRoutine(popup->PlayNextRewardSequence(panel->GetEventButton(0)));
  Wait(1);
  EXPECT_EQ(Text("NextRewardPopup/Reward"), "750");
  Wait(2);
  EXPECT_FALSE(flight.running());
  EXPECT_FALSE(popup);

  const Ref<NextRewardPopup> another = MetaGame().ShowPanelryFlyOut<NextRewardPopup>();
  another->SetUp(*red);
  red->StartRoutine(another->PlayNextRewardSequence(panel->GetEventButton(0)));
  // The first popup was still there after one second, so being gone by then is the doing of the
  // tap.
  Wait(0.5);
  Do("tap 540,960");
  Wait(0.5);
  EXPECT_FALSE(another) << "a tap is enough";
}

TEST_F(ButtonsTest, AWindowPaysOnceAndOutlastsItsEventOnlyWhileThatIsOnShow) {
  Begin();
  Run("Red");
  SceneObject* const object =
      SceneObject::Copy(Resources::Template("events/frame/window"), nullptr);
  const Ref<EventWindow> window = object->Get<EventWindow>();
  window->type = "Red";
  window->OnEnabled();
  const Decimal before = App::Player()->credits();
  int marked = 0;
  // The second Collect acts as a double tap: it neither calls back nor pays, so the credits end 40
  // higher and not 80.
  for (int tap = 0; tap < 2; ++tap)
    window->collector->Collect({.source = "Red", .things = {{"credits", 40}}}, [&] { ++marked; });
  EXPECT_EQ(marked, 1);

  Do("event none");
  window->Refresh();
  Wait(0.5);
  EXPECT_TRUE(window);
  EXPECT_TRUE(Until([&] { return !window; }));
  // The balance is read after a restart, so the payment must also have been saved.
  Restart();
  EXPECT_EQ(App::Player()->credits(), before + 40);
}
