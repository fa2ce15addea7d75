/*
 * Checks the message popup with its answers and the flyout that goes by itself. `Ask` shows a
 * message whose two answers note their letter in `asked_` and return whether it may close; the
 * tests then tap, press back or let time pass and compare both. Further tests add a reward, which
 * is collected before the answer is asked, and a counter for a currency of its own.
 */
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "tests/ui/popups/PopupTest.h"
#include "ui/popups/WGMessageFlyout.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/popups/WGStarsInfoPopup.h"
#include "ui/windows/moves/AnimatedTransitionUIElement.h"

namespace {

// What becomes of a message, by what the player does.
class MessagesTest : public PopupTest {
 protected:
  // Returns null if another window is in front and the message has to wait. The default amount and
  // type mean that there is nothing to collect.
  WGMessagePopup* Ask(bool showClose, bool mayClose, const Decimal& amount = -1,
                      std::string_view type = "") {
    asked_.clear();
    const auto answer = [&](const char* name) {
      // The answer runs long after `Ask` has returned, so it holds its own copies of `name` and
      // `mayClose`.
      return WGMessagePopup::Answer([this, name, mayClose] {
        asked_ += name;
        return mayClose;
      });
    };
    popups_->ShowPanelryMonolith<WGMessagePopup>()->SetupMessage(
        "TITLE", "Really?", {true, true}, {"YES", "NO"}, showClose, {answer("Y"), answer("N")},
        amount, type);
    Settle();
    return Shown<WGMessagePopup>();
  }

  // The letters of the answers that ran, in order, so an answer given twice would show as "YY".
  std::string asked_;
};

TEST_F(MessagesTest, AnAnswerDecidesWhetherItCloses) {
  // With a close button the back key acts like it and asks nobody; without one it gives the first
  // answer, which may keep the message open.
  const struct {
    const char* tap;  // or the back key
    bool showClose, mayClose;
    const char* asked;
    bool closes;
  } cases[] = {
      {"First", false, true, "Y", true},   {"Second", false, true, "N", true},
      {"Second", true, false, "N", false}, {"Close", true, false, "", true},
      {"Back", true, false, "", true},     {"Back", false, true, "Y", true},
      {"Back", false, false, "Y", false},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(Concat(c.tap, " ", c.showClose, " ", c.mayClose));
    ASSERT_TRUE(Ask(c.showClose, c.mayClose));
    // Compared as a `std::string`, since two `const char*` would compare addresses and not
    // letters.
    if (c.tap == std::string("Back")) {
      Key("Back");
      if (c.closes) Key("Back");  // a second press, while it leaves, asks nobody
      Settle();
    } else {
      TapOn(c.tap);
    }
    EXPECT_EQ(asked_, c.asked);
    EXPECT_EQ(Shown<WGMessagePopup>() == nullptr, c.closes);
    // A message that stayed open is closed by hand, or the next case would have to wait behind it.
    if (!c.closes) popups_->CloseCurrentWindow();
    Settle();
  }
}

TEST_F(MessagesTest, TheBackKeyAsksAlsoWhenTheMessageHadToWait) {
  Open<WGStarsInfoPopup>();
  Ask(false, false);
  // The message comes to the front only now, so it must take the back key when it is shown and not
  // when it is set up.
  popups_->CloseCurrentWindow();
  Settle();
  Key("Back");
  Settle();
  EXPECT_EQ(asked_, "Y");
  EXPECT_TRUE(Shown<WGMessagePopup>());
}

TEST_F(MessagesTest, WithoutATitleThereIsNoRibbon) {
  popups_->ShowPanelryMonolith<WGMessagePopup>()->SetupMessage("", "Text", {true}, {"OK"});
  Settle();
  EXPECT_FALSE(Sees("Title"));
  EXPECT_FALSE(Sees("Second"));
  TapOn("First");
  EXPECT_FALSE(Shown<WGMessagePopup>());
  // The same popup may be used again, so the ribbon hidden for the message before has to return.
  popups_->ShowPanelryMonolith<WGMessagePopup>()->SetupPurchaseFail();
  Settle();
  EXPECT_TRUE(Sees("Title"));
}

TEST_F(MessagesTest, CoinsFlyBeforeItCloses) {
  App::Player()->SetCredits(100);
  auto* const message = Ask(false, true, 50, "credits");
  SceneObject* const yes = message->response_buttons[0]->object();
  // Not `TapOn`, which would wait too long: the second tap and the back key must fall into the
  // flight of the coins.
  Tap(yes->worldPosition());
  Wait(0.1);
  Tap(yes->worldPosition());
  Key("Back");
  EXPECT_EQ(asked_, "") << "neither another answer nor the back key comes before the coins";
  const SceneObject* const counter = message->coinCollectAnimation->statViewObject;
  EXPECT_TRUE(counter->activeInTree());
  EXPECT_TRUE(Screen::visible().Contains(counter->worldPosition()));
  // Eight seconds in steps of 0.2, enough for the coins to land and the message to leave.
  for (int i = 0; i < 40; ++i) Frame(0.2);
  EXPECT_EQ(asked_, "Y");
  EXPECT_FALSE(Shown<WGMessagePopup>());
  EXPECT_EQ(App::Player()->credits(), 100) << "the balance is up to the caller";
}

// A counter for a made-up currency. It calls `then` at once, without which the answer would never
// be asked. What it collected is static, as the object itself goes with the popup.
struct Shells : MessageCounter {
  std::string_view collectType() const override { return "shells"; }
  void Collect(const Decimal& amount, Action then) override {
    collected += ToText(amount);
    then();
  }
  static inline std::string collected;
};

TEST_F(MessagesTest, OtherCurrenciesBringTheirCounter) {
  for (const std::string type : {"shells", "marbles"}) {
    Shells::collected.clear();
    // The counter has to hang below the popup before `Ask` sets it up with that type.
    auto* const message = popups_->GetWindow<WGMessagePopup>();
    SceneObject::Make("Shells", message->object())->Add<Shells>();
    Ask(false, true, 7, type);
    TapOn("Second");
    // "marbles" finds no counter, so nothing is collected, but the answer must run all the same.
    EXPECT_EQ(Shells::collected, type == "shells" ? "7" : "");
    EXPECT_EQ(asked_, "N") << "what has no counter does not keep the message open";
    EXPECT_FALSE(Shown<WGMessagePopup>());
  }
}

TEST_F(MessagesTest, ANoticeGoesByItselfOrWhenThePlayerGoesOn) {
  static Event<> levelCompletes;
  AnimatedTransitionUIElement::LevelFlow().answer = [] {
    return AnimatedTransitionUIElement::Flow{&levelCompletes, 0};
  };
  const struct {
    const char* what;
    // Counted from 0.2 s after the call. In the first case the notice still stands after 2.6 s and
    // is gone by 2.8 s; in the others it must vanish almost at once.
    double before, after;  // seconds until it happens, and until the notice is gone then
    Action happens;
  } cases[] = {
      {"time", 2.4, 0.2, {}},
      {"touch", 1, 0.05, [this] { Press(middle_); }},
      {"level", 0.1, 0.05, [] { levelCompletes(); }},
      {"popups", 1, 0.05,
       [this] {
         popups_->ShowPanelryMonolith<WGStarsInfoPopup>();
         popups_->ShowPanelryMonolith<WGMessagePopup>();
       }},
  };
  for (const auto& c : cases) {
    SCOPED_TRACE(c.what);
    int started = 0;
    const Ref<WGMessageFlyout> notice = flyouts_->ShowPanelryMonolith<WGMessageFlyout>();
    notice->SetupMessage("Hot streak!", 1.5f, [&] { ++started; });
    Wait(0.2 + c.before);  // it shows after 0.15 s
    ASSERT_TRUE(notice);
    EXPECT_EQ(started, 1);
    // Holds for "touch" and "popups", where the notice has had a second to arrive and its place
    // can be checked.
    if (c.before == 1) {
      const Rect place = notice->flyoutParent->worldRect();
      EXPECT_TRUE(Screen::visible().Contains(place.centre())) << ToText(place);
    }
    c.happens();
    Wait(c.after);
    EXPECT_FALSE(notice);
    // Ends the press of the "touch" case, so that no finger is left down for the next one.
    Lift(middle_);
  }
  // The answer points to the event of this test, so it is taken back before other tests ask for
  // the flow.
  AnimatedTransitionUIElement::LevelFlow().answer = nullptr;
}

}  // namespace
