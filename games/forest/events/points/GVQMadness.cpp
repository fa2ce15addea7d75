// Attack Madness and Raid Madness in the forest game, where the way to more points is the next
// level.

#include "app/InPlaceOf.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/frame/kit/TimeLeft.h"
#include "events/points/madness/AttackMadnessEventHandler.h"
#include "events/points/madness/MadnessPopups.h"
#include "events/points/madness/RaidMadnessEventHandler.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/chests/ChestHooks.h"
#include "games/forest/chests/GVQMysteryChestManager.h"
#include "games/forest/events/EventWindows.h"
#include "games/forest/events/points/LevelEndClimb.h"
#include "games/forest/screen/ForestPopups.h"

using namespace Groveline;

// ---- their windows ----

template <class Shared>
class ForestMadnessPopup : public Shared {
 public:
  Ref<Label> buttonText;
  Ref<Image> finalPrizeIconImage;

  void OnMainButtonClicked() override {
    auto* const event = Shared::Handler();
    // Starts the next level only while there is something left to win and no level is in play. The
    // shared handling of the click follows in either case.
    if (event && !event->HasCollectedAllRewards() &&
        MetaGame().getActiveSceneType() != SceneType::Game) {
      event->OnMyPopupWasClosed_action = nullptr;  // no way back to the list
      MetaGame().LoadScene(SceneType::Game, false);
    }
    Shared::OnMainButtonClicked();
  }
  std::string GetTimerText() override {
    // Without a handler the timer is given an empty time span instead of failing.
    return TimeLeft::Ticking(Shared::Handler() ? Shared::Handler()->GetTimeLeft() : TimeSpan());
  }
  std::string GetAmountString(const Decimal& amount) override { return AmountText(amount); }

 protected:
  // Needs a handler, unlike the click and the timer above, so it belongs in Initialize, when the
  // event is there. Without a final prize, its text and icon stay as they are.
  void ShowPrizeAndButton(Label& prizeText) {
    if (const LDQEventRewardData* const prize = Shared::Handler()->GetFinalPrize()) {
      prizeText.SetText(GetAmountString(prize->rewardQty));
      const bool golden = prize->rewardType == LDQEventRewardType::GoldenCurrency;
      // Gold has an icon of its own here; other types use the shared lookup. If no sprite is
      // found, the image keeps its present one.
      if (const SpriteRef icon = golden ? this->iconGoldPrize : this->IconOf(prize->rewardType))
        finalPrizeIconImage->SetSprite(icon);
    }
    const bool done = Shared::Handler()->HasCollectedAllRewards();
    // The button names the player's level because pressing it leads there; with all rewards
    // collected there is nothing to play for, and it only confirms.
    buttonText->SetText(done ? Localization::Localize("ok_upper", "OK")
                             : LevelText(MetaGame().PlayerLevel()));
    if (done) this->ShowCompleted();
  }
};

class GVQAttackMadnessPopup : public ForestMadnessPopup<AttackMadnessPopup> {
 public:
  // The points of the level in play reach the bar at its end.
  void Initialize() override {
    ShowPrizeAndButton(*grandPrizeText);
    AttackMadnessEventHandler& event = *Handler();
    // With 70 points collected, 20 of them in this level, the bar shows 50. The level's points can
    // exceed the total, say 20 against 5, and the bar then stays at 0 instead of going negative.
    if (!event.HasCollectedAllRewards())
      ShowProgress(std::max(0, event.PointsCollected() - event.PointsCollectedInLevel()),
                   event.PointsRequired());
  }
};

class GVQRaidMadnessPopup : public ForestMadnessPopup<RaidMadnessPopup> {
 public:
  void Initialize() override { ShowPrizeAndButton(*finalPrizeText); }
};

template <class Skin, class Shared>
static auto DescribeSkin(const char* name) {
  // The two fields are inherited from ForestMadnessPopup, so a plain pointer to them has that
  // class as its type. The casts turn it into a pointer to a member of Skin, the class being
  // described.
  return Describe<Skin, Shared>(name)
      .Required("buttonText", static_cast<Ref<Label> Skin::*>(&Skin::buttonText))
      .Required("finalPrizeIconImage", static_cast<Ref<Image> Skin::*>(&Skin::finalPrizeIconImage));
}
static const auto attack =
    DescribeSkin<GVQAttackMadnessPopup, AttackMadnessPopup>("GVQAttackMadnessPopup");
static const auto raid = DescribeSkin<GVQRaidMadnessPopup, RaidMadnessPopup>("GVQRaidMadnessPopup");

// ---- their handlers ----

// An attack or raid that a chest has dealt is played sooner or later, maybe after the end.
template <class Shared, GVQRewardType kCard>
class ForestMadness : public Shared {
 public:
  // Counts the cards still held for this run on top of what the shared handler expects: three
  // cards at 4 points each add 12.
  int PointsToCome() override { return Shared::Sum(Shared::PointsToCome(), PointsOfCards()); }
  void MarkEventRewarded() override {
    // The order matters: the cards are valued before the manager is told to count them, and their
    // points are in the total before the shared step marks the event as rewarded.
    Shared::AddPoints(PointsOfCards());
    GVQMysteryChestManager::CountCardsOf(this->run, kCard);
    Shared::MarkEventRewarded();
  }

 protected:
  virtual int PointsPerCard() const = 0;

 private:
  int PointsOfCards() const {
    // Worked out anew at each call and tied to this run, so cards dealt for another run add
    // nothing.
    return GVQMysteryChestManager::CardsOf(this->run, kCard) * PointsPerCard();
  }
};

class GVQAttackMadnessEventHandler
    : public ForestMadness<AttackMadnessEventHandler, GVQRewardType::Attack> {
 public:
  Routine DoLevelCompleteEventProgressAnimation(WGEventButtonV2* eventButton,
                                                WGEventButtonV2* eventProgressUI,
                                                WGLevelClearPopup* popup) override {
    // The ladder is passed by value and lives as long as the routine, but its callbacks hold a
    // bare pointer to this handler, which must therefore outlast the show.
    return LevelEndClimb::Play(
        {.event = this,
         .setLevelPoints = [this](int points) { SetPointsCollectedInLevel(points); },
         .allCollected = [this] { return HasCollectedAllRewards(); },
         .showReward = [this](Action onClose) { ShowRewardCollection(onClose); },
         .showEnd = [this] { ShowPopup(false); },
         .revealsEachReward = false},
        eventButton, eventProgressUI, popup);
  }

 protected:
  int PointsPerCard() const override { return econ.pointsGainPerAttack; }
  // The flag is true until the player has seen the popup, according to the saved progress.
  void OpenPopup() override { ShowOnTop<GVQAttackMadnessPopup>(!ProgressData().hasSeenPopup); }
};

class GVQRaidMadnessEventHandler
    : public ForestMadness<RaidMadnessEventHandler, GVQRewardType::Raid> {
 protected:
  int PointsPerCard() const override { return econ.pointsGainPerRaid; }
  void OpenPopup() override { ShowOnTop<GVQRaidMadnessPopup>(!ProgressData().hasSeenPopup); }
};

DESCRIBE(GVQAttackMadnessEventHandler, AttackMadnessEventHandler) {}
// Tied to the forest game's key, so the shared handler is replaced there and not in other games.
static const InPlaceOf<AttackMadnessEventHandler, GVQAttackMadnessEventHandler> attacks(
    kForestGame);

DESCRIBE(GVQRaidMadnessEventHandler, RaidMadnessEventHandler) {}
static const InPlaceOf<RaidMadnessEventHandler, GVQRaidMadnessEventHandler> raids(kForestGame);

static const Answer countingRun(kForestGame, ChestHooks::Get().countingRun, [](GVQRewardType card) {
  MadnessEventHandler* event = AttackMadnessEventHandler::Instance;
  // Any card other than a raid is asked of the attack event. A run is named only while its event
  // is actively played, so cards dealt outside that time belong to none.
  if (card == GVQRewardType::Raid) event = RaidMadnessEventHandler::Instance;
  return event && event->ActivelyPlayingGameMode() ? event->run : "";
});
