/*
 * Checks how the pinger finds out whether there is a connection, and how buttons wait for its
 * answer before they lead on. A local server stands for the network, and its list of requests
 * shows how often it was asked. Buttons write their name and a plus or minus into heard_, so one
 * text shows who was answered, in what order and how. Several tests change the scene or touch the
 * screen between question and answer, because a late answer may no longer be wanted.
 */
#include "engine/data/Clock.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Image.h"
#include "net/NetworkConnectivityPinger.h"
#include "net/PanelryNetworkedButton.h"
#include "net/ServerHandler.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "tests/support/GameTest.h"

class ConnectivityTest : public GameTest {
 protected:
  void SetUp() override {
    StartServer(LocalServer::kBlank);
    pinger_ = SceneObject::Make("Pinger")->Add<NetworkConnectivityPinger>();
    // The first ping is over before a test begins, so counts of requests start at 1.
    EXPECT_TRUE(Until([] { return NetworkConnectivityPinger::Connected(); }));
  }
  PanelryNetworkedButton* MakeButton(const std::string& name) {
    auto* button = SceneObject::Make(name)->Add<PanelryNetworkedButton>();
    button->waitingDisplay = SceneObject::Make("Spinner", button->object());
    button->waitingDisplay->SetActive(false);
    button->OnConnectionClick.Add(
        [this, name](bool connected) { heard_ += name + (connected ? "+" : "-"); });
    Frames(1);
    return button;
  }
  // Covering and touches depend on a place on the screen, so this button gets a parent, a picture,
  // a size and a position, which MakeButton leaves out.
  PanelryNetworkedButton* MakeVisibleButton(const std::string& name) {
    PanelryNetworkedButton* const button = MakeButton(name);
    button->object()->SetParent(root_);
    button->object()->Add<Image>();
    button->object()->SetSize({200, 200});
    button->object()->SetWorldPosition(kPlace);
    Frames(2);
    return button;
  }
  size_t Pings() { return server().Requests().size(); }

  static constexpr Vec2 kPlace{540, 960};
  Ref<NetworkConnectivityPinger> pinger_;
  std::string heard_;
};

TEST_F(ConnectivityTest, AsksOnceAMinuteAndAfterAPause) {
  EXPECT_EQ(Pings(), 1u);
  // At sixty frames a second this is 58 seconds, just short of the minute. The three seconds that
  // follow go past it.
  Frames(58 * 60);
  EXPECT_EQ(Pings(), 1u);
  Frames(3 * 60);
  EXPECT_TRUE(Until([&] { return Pings() == 2; }));
  World::Pause(true);
  World::Pause(false);
  EXPECT_TRUE(Until([&] { return Pings() == 3; }));
}

TEST_F(ConnectivityTest, AServerThatWantsSilenceIsNotAsked) {
  server().Next(R"({"merge": {"no_server_data": true}})");
  ServerHandler::Instance()->RequestDataFlush();
  ASSERT_TRUE(Until([] { return !ServerHandler::AllowServerConnection(); }));
  // The count is taken after the flush, which is itself a request. The ping must then report no
  // connection without adding another.
  const size_t asked = server().Requests().size();
  pinger_->PingGoogle();
  EXPECT_TRUE(Until([] { return !NetworkConnectivityPinger::Connected(); }));
  EXPECT_EQ(server().Requests().size(), asked);
}

TEST_F(ConnectivityTest, AnswersEveryoneOnce) {
  server().Next(R"({"status": 500})");
  int answers = 0, again = 0;
  // Two calls in a row share one request, and its status 500 adds 1 to answers. The listener is
  // dropped once told: if it stayed, the ping asked from within it would add 100 more. With the
  // ping from SetUp that makes three requests.
  pinger_->OnPingDone.Add([&](bool connected) {
    answers += connected ? 100 : 1;
    pinger_->OnPingDone.Add([&](bool) { ++again; });  // a question asked from within an answer
    pinger_->PingGoogle();
  });
  pinger_->PingGoogle();
  pinger_->PingGoogle();
  EXPECT_TRUE(Until([&] { return again == 1; }));
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(Pings(), 3u);
}

TEST_F(ConnectivityTest, ALateAnswerLeadsNowhereFromAButtonThatIsCoveredByThen) {
  PanelryNetworkedButton* const button = MakeVisibleButton("store");
  // The action runs between the tap and the answer. The button can be tapped again once the answer
  // is in, even if it led nowhere, so that is what ends the wait.
  const auto taps = [&](const Action& meanwhile) {
    heard_.clear();
    button->CheckConnectivity();
    meanwhile();
    EXPECT_TRUE(Until([&] { return button->interactable(); }));
    return heard_;
  };
  EXPECT_EQ(taps({}), "store+");
  SceneObject* pets = nullptr;
  EXPECT_EQ(taps([&] { pets = Pad("Pets", {0, 0, 1080, 1920}); }), "");
  // The window still covers the button when it is tapped but is gone when the answer comes, and
  // the state at the answer decides.
  EXPECT_EQ(taps([&] { pets->SetActive(false); }), "store+") << "a window that led on has closed";
}

TEST_F(ConnectivityTest, ALateAnswerLeadsNowhereOnceAFingerHasBegunSomethingElse) {
  PanelryNetworkedButton* const button = MakeVisibleButton("events");
  Pad("Ground", {0, 0, 1080, 400});
  Pad("Button", {0, 1400, 1080, 200})->Add<Button>();
  Pad("Letters", {0, 1600, 1080, 200})->Add<Slider>();
  SceneObject* const list = Pad("List", {0, 400, 1080, 300});
  list->Add<ScrollView>();
  Pad("Row", {0, 500, 1080, 200}, list)->Add<Button>();
  Frames(2);
  // The question is asked before the finger comes down, so the touch falls into the wait. Exactly
  // one of interactable and asking must hold afterwards.
  const auto isWantedAfter = [&](Vec2 from, Vec2 to) {
    button->AskOn();
    Press(from);
    MoveTo(to);
    Lift(to);
    EXPECT_NE(button->interactable(), button->isAsking()) << "can be tapped again at once";
    return button->IsAnswerWanted();
  };
  EXPECT_TRUE(isWantedAfter(kPlace, kPlace)) << "impatient";
  EXPECT_TRUE(isWantedAfter({540, 200}, {540, 200})) << "beside it";
  EXPECT_TRUE(isWantedAfter({540, 450}, {540, 450})) << "beside it, in a list";
  // The finger starts on the row's button but drags by 100, so the list scrolls and the button is
  // not tapped. The same touch without the drag is a tap and ends the interest in the answer.
  EXPECT_TRUE(isWantedAfter({540, 600}, {540, 500})) << "scrolls meanwhile";
  EXPECT_FALSE(isWantedAfter({540, 600}, {540, 600}));
  EXPECT_FALSE(isWantedAfter({540, 1500}, {540, 1500}));
  EXPECT_TRUE(isWantedAfter({540, 1700}, {540, 1700})) << "rests on the letters";
  // Resting on the slider changes nothing, but a drag of 60 along it counts as doing something
  // else.
  EXPECT_FALSE(isWantedAfter({540, 1700}, {600, 1700}));
}

TEST_F(ConnectivityTest, AButtonWaitsForTheAnswer) {
  PanelryNetworkedButton* first = MakeButton("first");
  PanelryNetworkedButton* second = MakeButton("second");
  pinger_->OnPingDone.Add([this](bool) { heard_ += "other "; });
  pinger_->PingGoogle();
  // The click joins the ping already under way, and listeners are told in the order they were
  // added. The other one is not heard again after the second ping, as it was told once.
  first->clicked();
  EXPECT_TRUE(first->waitingDisplay->active());
  EXPECT_FALSE(first->interactable());
  EXPECT_TRUE(Until([&] { return !heard_.empty(); }));
  EXPECT_EQ(heard_, "other first+");
  EXPECT_FALSE(first->waitingDisplay->active());
  EXPECT_TRUE(first->interactable());

  Http::SetOffline(true);
  second->clicked();
  EXPECT_TRUE(Until([&] { return heard_ != "other first+"; }));
  EXPECT_EQ(heard_, "other first+second-");
}

TEST_F(ConnectivityTest, OfTwoButtonsTheLastOneTappedLeadsOn) {
  PanelryNetworkedButton* first = MakeButton("first");
  PanelryNetworkedButton* second = MakeButton("second");
  first->clicked();
  second->clicked();
  // The second tap takes over at once: the first button's sign goes before any answer has come.
  EXPECT_FALSE(first->waitingDisplay->active());
  EXPECT_TRUE(second->waitingDisplay->active());
  Wait(0.5);
  EXPECT_EQ(heard_, "second+");
}

TEST_F(ConnectivityTest, WhoAsksOnHearsThatAnotherButtonWasTappedSince) {
  PanelryNetworkedButton* first = MakeButton("first");
  PanelryNetworkedButton* second = MakeButton("second");
  first->AskOn();
  EXPECT_TRUE(first->waitingDisplay->active());
  // Asking this also ends the wait, which is why the sign is gone on the next line.
  EXPECT_TRUE(first->IsAnswerWanted());
  EXPECT_FALSE(first->waitingDisplay->active());
  first->AskOn();
  second->clicked();
  EXPECT_FALSE(first->waitingDisplay->active());
  EXPECT_FALSE(first->IsAnswerWanted());
  EXPECT_TRUE(second->waitingDisplay->active());
}

TEST_F(ConnectivityTest, AButtonWithoutASignGetsTheUsualOne) {
  PanelryNetworkedButton* button = MakeButton("plain");
  // The field is emptied before the sign is destroyed, so the button has to find a sign of its
  // own.
  std::exchange(button->waitingDisplay, nullptr)->Destroy();
  button->clicked();
  const Ref<SceneObject> sign = button->waitingDisplay;
  ASSERT_TRUE(sign);
  EXPECT_TRUE(sign->activeInTree());
  EXPECT_TRUE(Until([&] { return heard_ == "plain+"; }));
  EXPECT_FALSE(sign->active());
}

TEST_F(ConnectivityTest, AButtonThatLeavesFreesThePinger) {
  PanelryNetworkedButton* hidden = MakeButton("hidden");
  PanelryNetworkedButton* gone = MakeButton("gone");
  PanelryNetworkedButton* last = MakeButton("last");
  hidden->clicked();
  // A hidden button and a destroyed one both give up their question. Neither may be heard, and
  // neither may keep the last button from its answer.
  hidden->object()->SetActive(false);
  EXPECT_TRUE(hidden->interactable());
  gone->clicked();
  gone->object()->Destroy();
  last->clicked();
  EXPECT_TRUE(Until([&] { return !heard_.empty(); }));
  EXPECT_EQ(heard_, "last+");
}
