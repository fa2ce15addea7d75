/*
 * Plays the animations that fly coins to a counter and checks the text shown, the timing and the
 * completion callback. Play() gets the balance before and after; the counter holds the old one
 * until coins land, then counts to the new one. Completion is noted in done_, so a test can see
 * who finished, in which order and how often. The second fixture reuses this for the board's
 * counter, whose closing is noted there too. Time advances only by frames that the tests run
 * themselves.
 */
#include "app/App.h"
#include "app/due/Price.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Player.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "common/coins/PanelryGenericCoinsGainedAnim.h"
#include "common/coins/PlayerCoinAddedBalance.h"
#include "common/meters/TweenCoinsText.h"
#include "engine/play/Content.h"
#include "engine/scene/Resources.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "tests/support/GameTest.h"

class CoinAnimationTest : public GameTest {
 protected:
  using Coins = GridCoinCollectAnimationInstantiator;

  // The object is switched off before the component is added, so a test can still set fields such
  // as maxCoins before it starts. The caller has to switch it on.
  Coins* MakeCoins(std::string_view name = "Coins") {
    SceneObject* const object = SceneObject::Make(name, root_);
    object->SetActive(false);
    auto* const coins = object->Add<Coins>();
    coins->OnCompleteCallback = Action(coins, [this, coins] { done_ += coins->name() + " "; });
    return coins;
  }
  static std::string Shown(Coins* coins) { return coins->statViewTextTween->coinText->text(); }
  // How long until that, in frames of 1/60 s.
  template <class F>
  static float SecondsUntil(F condition) {
    // Gives up after 600 frames, which is 10 seconds, without failing. Callers that ignore the
    // result need a check of their own afterwards.
    int frames = 0;
    for (; !condition() && frames < 600; ++frames) Frame();
    return static_cast<float>(frames) / 60;
  }

  std::string done_;
};

TEST_F(CoinAnimationTest, CoinsFlyAndTheCounterEndsOnTheExactBalance) {
  Coins* const coins = MakeCoins();
  coins->object()->SetActive(true);
  int landed = 0;
  coins->anim()->OnCoinDepositSpecialAction.Add(coins, [&](bool) { ++landed; });
  Frame();
  coins->Play(Decimal("1000"), Decimal("1025"));
  EXPECT_EQ(Shown(coins), "1,000");
  const GridCoinCollectAnimation& anim = *coins->anim();
  // Ten coins set off one after another, so nine intervals pass before the last one jumps. The
  // first landing is expected only after that last jump and the flight.
  const float hops = 9 * anim.jumpInterval + anim.jumpDuration;
  const float untilTheFirstLands = 0.2f + 0.28f + hops + anim.flyToBalanceDuration;
  EXPECT_NEAR(SecondsUntil([&] { return landed > 0; }), untilTheFirstLands, 0.07f);
  // The first landing has only just happened, so the counter has not moved yet.
  EXPECT_EQ(Shown(coins), "1,000");
  EXPECT_NEAR(SecondsUntil([&] { return !done_.empty(); }), 2.25f, 0.05f);
  EXPECT_EQ(landed, 10);
  EXPECT_FALSE(coins->anim()->isAnimating());
  EXPECT_EQ(Shown(coins), "1,025");
  // More frames show that the callback doesn't come a second time.
  Frames(200);
  EXPECT_EQ(done_, "Coins ");
}

TEST_F(CoinAnimationTest, AGainEndsAtTheTrueBalanceWhateverComesBetween) {
  Coins* const coins = MakeCoins();
  coins->object()->SetActive(true);
  // The balance is credited before the animation starts, so the counter has to begin at the old
  // value although the player already owns the new one.
  const auto gain = [&](int amount) {
    CurrencyController::CreditBalance(amount, "Test");
    coins->PlayGain(amount, {coins, [this, amount] { done_ += ToText(amount) + " "; }});
  };
  const struct {
    const char* what;
    std::function<void()> meanwhile;
    // A second gain replaces the first, whose callback never comes: 100 + 50 + 30 ends at 180 with
    // only "30 " noted. The payment gives 150 - 120 = 30, and the ticket's 7 make 157.
    const char *shown, *done;
  } cases[] = {
      {"nothing", [] {}, "150", "50 "},
      {"another gain", [&] { gain(30); }, "180", "30 "},
      {"a payment", [] { Price{120}.Charge(); }, "30", "50 "},
      {"a ticket's share", [] { CurrencyController::CreditBalance(7, "Ticket"); }, "157", "50 "},
  };
  // Each interruption is tried early and late in the animation, starting afresh from 100.
  for (const auto& c : cases)
    for (const float when : {0.5f, 2.5f}) {
      SCOPED_TRACE(c.what);
      App::Player()->SetCredits(100);
      done_.clear();
      gain(50);
      EXPECT_EQ(Shown(coins), "100");
      Wait(when);
      c.meanwhile();
      Wait(8);
      EXPECT_EQ(Shown(coins), c.shown);
      EXPECT_EQ(done_, c.done);
    }
}

TEST_F(CoinAnimationTest, CoinsSpreadSideBySideAndEndAtTheCounter) {
  Coins* const coins = MakeCoins();
  coins->maxCoins = 12;  // the last two make a second row
  coins->object()->SetActive(true);
  coins->SetCoinStartPosition({540, 800});
  coins->Play(0, 50);
  const auto all = coins->anim()->object()->GetAllBelow<AnimatedCoin>();
  ASSERT_EQ(all.size(), 12u);
  Frame();
  // On the first frame the coins still lie on one spot; only later do they spread.
  EXPECT_EQ(all[0]->object()->worldPosition().x, all[9]->object()->worldPosition().x);
  Frames(34);
  const float width = all[0]->object()->width();
  const Vec2 first = all[0]->object()->worldPosition(), tenth = all[9]->object()->worldPosition();
  // Neighbours overlap by 52, so the first and the tenth coin are nine times the remaining width
  // apart, with the start position midway between them.
  EXPECT_NEAR(tenth.x - first.x, 9 * (width - 52), 1);
  EXPECT_NEAR((tenth.x + first.x) / 2, 540, 1);
  EXPECT_LT(all[10]->object()->worldPosition().y, first.y - 50);
  Frames(160);
  const SceneObject* const target = coins->statViewObject->Find("coinFlyToPoint");
  for (const AnimatedCoin* coin : all)
    EXPECT_LT(coin->object()->worldPosition().DistanceTo(target->worldPosition()), 1);
}

TEST_F(CoinAnimationTest, OtherCountersCountAlong) {
  Coins *const coins = MakeCoins(), *const other = MakeCoins("Other"),
               *const hidden = MakeCoins("Hidden");
  for (Coins* each : {coins, other, hidden}) each->object()->SetActive(true);
  // It was switched on first so that it has a counter to read. Being hidden, it takes the final
  // 200 at once instead of counting.
  hidden->object()->SetActive(false);
  coins->Play(100, 200, 0.5f, 0.25f);
  EXPECT_EQ(Shown(hidden), "200");
  EXPECT_EQ(Shown(other), "100");
  Frames(20);
  EXPECT_NE(Shown(other), "100");
  // The other counter follows the numbers without flying coins of its own.
  EXPECT_FALSE(other->anim()->isAnimating());
  EXPECT_TRUE(coins->anim()->isAnimating());
  // One that begins in between takes nothing away from the first.
  other->Play(200, 300);
  Frames(400);
  EXPECT_EQ(done_, "Coins Other ");
  // The later gain to 300 reaches all three, including the hidden one and the one that was still
  // busy with 200.
  for (Coins* each : {coins, other, hidden}) EXPECT_EQ(Shown(each), "300");
}

TEST_F(CoinAnimationTest, TheCallbackComesWhateverHappens) {
  struct Case {
    const char* what;
    int frames;  // until it has come
    // Runs before Play(), so anything meant for the middle of the flight is scheduled with
    // After(). Frames of 0 mean that the callback must come within Play() itself.
    void (*change)(Coins& coins);
    int to = 150;
  };
  const Case cases[] = {
      {"hidden from the start", 0, [](Coins& coins) { coins.object()->SetActive(false); }},
      {"no counter", 0,
       [](Coins& coins) {
         coins.object()->SetActive(false);
         Resources::ClearRoots();
       }},
      {"nothing won", 140, [](Coins&) {}, 100},
      {"less than before", 270, [](Coins&) {}, 50},
      {"coins are hidden", 180,
       [](Coins& coins) {
         coins.After(0.5f, "", [&coins] { coins.anim()->object()->SetActive(false); });
       }},
      {"coins are gone", 180,
       [](Coins& coins) {
         coins.After(0.5f, "", [&coins] { coins.anim()->object()->Destroy(); });
       }},
      {"closed while they fly", 62,
       [](Coins& coins) { coins.After(1, "", [&coins] { coins.object()->SetActive(false); }); }},
      {"closed while it slides in", 14,
       [](Coins& coins) {
         coins.tweenPointBeforePlay = {0, 300};
         coins.After(0.2f, "", [&coins] { coins.object()->SetActive(false); });
       }},
  };
  for (const Case& c : cases) {
    SCOPED_TRACE(c.what);
    // Repeated for each case, because the one without a counter clears the resource roots.
    Content::Open();
    done_.clear();
    Coins* const coins = MakeCoins();
    // An object that was never switched on has not built its counter, which is the state this one
    // case needs.
    if (std::string_view(c.what) != "no counter") coins->object()->SetActive(true);
    c.change(*coins);
    coins->Play(100, c.to);
    Frames(c.frames);
    EXPECT_EQ(done_, "Coins ");
    if (coins->statViewTextTween) {
      EXPECT_EQ(Shown(coins), ToText(c.to));
    }
    // Long enough for the animation to run out, had it gone on after the early callback; the
    // callback may not be repeated.
    Frames(300);
    EXPECT_EQ(done_, "Coins ");
    coins->object()->DestroyNow();
  }
  EXPECT_TRUE(Logged("has no stat view to show"));
  EXPECT_TRUE(Logged("Wants to animate zero coins"));
}

TEST_F(CoinAnimationTest, TheCounterSlidesInAndLeaves) {
  Coins* const coins = MakeCoins();
  coins->tweenPointBeforePlay = {0, 400};
  coins->disableWhenComplete = true;
  coins->storeButtonStartBehavior = StoreButtonBehavior::Hide;
  coins->object()->SetActive(true);
  SceneObject* const counter = coins->statViewObject;
  // Taken before Play() moves the counter to its starting point; this is where the slide must end.
  const Vec2 place = counter->anchored();
  EXPECT_FALSE(counter->GetBelow<Button>()->interactable());
  EXPECT_TRUE(coins->statViewTextTween->object()->activeInTree());
  // The second round starts with a counter that the first one has hidden, and must bring it back
  // to the same starting point.
  for (int i = 0; i < 2; ++i) {
    coins->Play(0, 3, 0.1f, 0);
    EXPECT_EQ(counter->position(), (Vec2{0, 400}));
    Frames(35);
    EXPECT_EQ(counter->anchored(), place);
    SecondsUntil([&] { return !done_.empty(); });
    // Completion is reported while the counter still shows; it leaves only afterwards.
    EXPECT_TRUE(counter->active());
    Frames(35);
    EXPECT_FALSE(counter->active());
    done_.clear();
  }
}

TEST_F(CoinAnimationTest, ThePanelOfAddedCoinsShowsTheSum) {
  auto* const panel = Make("Panel", {400, 400, 200, 80})->Add<PlayerCoinAddedBalance>();
  panel->text = Make("Text", {400, 400, 200, 80}, panel->object())->Add<Label>();
  panel->canvasGroup = panel->object();
  SceneObject* const partner = Make("Partner", {0, 0, 10, 10});
  panel->opposingPartners = {partner};
  Frame();
  const auto alpha = [&] { return panel->Get<FadeGroup>()->alpha(); };
  EXPECT_EQ(alpha(), 0);
  panel->Add(1);
  // The second amount comes later: after 50 frames the text is still +1, and after 230 it has
  // become the sum. The panel stays up in between and gives its place back to the partner when it
  // has faded.
  panel->Add(1200, 1);
  Frames(50);
  EXPECT_EQ(panel->text->text(), "+1");
  EXPECT_EQ(alpha(), 1);
  EXPECT_FALSE(partner->active());
  Frames(180);
  EXPECT_EQ(panel->text->text(), "+1,201");
  EXPECT_EQ(alpha(), 1);
  Frames(60);
  EXPECT_EQ(alpha(), 0);
  EXPECT_TRUE(partner->active());
}

// ---- the board's counter ----

class CoinsGainedTest : public CoinAnimationTest {
 protected:
  // Puts the counter together by hand, with the counting text and its label on the same object,
  // and notes each closing in done_.
  template <class T = PanelryGenericCoinsGainedAnim>
  T* MakeAnim() {
    auto* const anim = Make("Gained", {100, 1700, 300, 80})->Add<T>();
    SceneObject* const text = Make("Text", {100, 1700, 300, 80}, anim->object());
    anim->textTween = text->Add<TweenCoinsText>();
    anim->textTween->coinText = text->Add<Label>();
    anim->OnClosedCallback.Add(anim, [this] { done_ += "closed "; });
    return anim;
  }
  // Hides the function of the same name in the base class, so tests of this fixture read the
  // board's counter.
  static std::string Shown(PanelryGenericCoinsGainedAnim* anim) {
    return anim->textTween->coinText->text();
  }
};

TEST_F(CoinsGainedTest, TheCounterGrowsWithEachCoinThatArrives) {
  auto* const anim = MakeAnim();
  SceneObject* const balloon = Make("Balloon", {800, 300, 100, 100});
  for (const int to : {1025, 1500, 990}) {
    done_.clear();
    anim->Play(1000, to, balloon, true);
    Frames(30);
    EXPECT_EQ(Shown(anim), "1,000");
    SecondsUntil([&] { return Shown(anim) != "1,000"; });
    // The first coin moves the text by about a fiftieth of the way, downwards too: 10 for the gain
    // of 500, with 6 either way allowed.
    EXPECT_NEAR((anim->textTween->CurrentTextValue() - 1000).ToDouble(), (to - 1000) / 50., 6);
    EXPECT_LT(SecondsUntil([&] { return !done_.empty(); }), 1.5f);
    EXPECT_EQ(anim->textTween->CurrentTextValue(), to);
  }
}

TEST_F(CoinsGainedTest, WhatIsPaidWhileTheyFlyStaysPaid) {
  auto* const anim = MakeAnim();
  App::Player()->SetCredits(500);
  anim->Play(475, 500, nullptr, true);
  Frames(30);
  // The payment leaves 500 - 120 = 380, and the counter must end there and not on the 500 it was
  // told.
  Price{120}.Charge();
  SecondsUntil([&] { return !done_.empty(); });
  EXPECT_EQ(Shown(anim), "380");
}

TEST_F(CoinsGainedTest, ClosesByTheClockAndWhenHidden) {
  auto* anim = MakeAnim();
  // With the particle counter off no arriving coin drives the text: it starts counting after about
  // two seconds and closes about two seconds later.
  anim->useParticleCounter = false;
  anim->useTweenCounter = true;
  anim->Play(0, 100);
  EXPECT_NEAR(SecondsUntil([&] { return Shown(anim) != "0"; }), 2, 0.1f);
  EXPECT_NEAR(SecondsUntil([&] { return !done_.empty(); }), 2, 0.1f);
  EXPECT_EQ(Shown(anim), "100");

  anim = MakeAnim();
  anim->Play(0, 100);
  Frames(20);
  // Hiding it mid-flight closes it within this call and puts the final amount on the label. The
  // first "closed" is from the animation above, as done_ wasn't cleared.
  anim->object()->SetActive(false);
  EXPECT_EQ(done_, "closed closed ");
  EXPECT_EQ(Shown(anim), "100");
  Frames(100);
  EXPECT_EQ(done_, "closed closed ");
}

TEST_F(CoinsGainedTest, OneBringsItsOwnCounter) {
  auto* const anim =
      Make("Gained", {100, 1700, 300, 80})->Add<PanelryGenericCoinsGainedParticleAnim>();
  // No text was assigned here; the component has one of its own once it plays, and switches its
  // object off at the end.
  anim->Play(5, 10);
  ASSERT_TRUE(anim->textTween);
  EXPECT_EQ(Shown(anim), "5");
  Frames(245);
  EXPECT_EQ(Shown(anim), "10");
  EXPECT_FALSE(anim->object()->active());
}
