/*
 * Runs the end of a solved level in two stages. If the chest is uncollected and tokens are left,
 * the card game comes first and its pick pays the reward; otherwise a reward still due is paid
 * with multiplier 1 and the summary comes at once. Payment never waits for an animation: the
 * counters are set back and grow again when the particles arrive. One button then serves both the
 * chapter gift and the paid way to the next level. Everything is read from the controller's
 * current game, so the controller must outlast the popup's work.
 */
#include "games/phrases/completion/SWQLevelCompletePopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/ads/AdsUIController.h"
#include "economy/counters/CurrencyParticles.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/World.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "engine/ui/touch/SecondsOrTouch.h"
#include "events/frame/WordGameEventsController.h"
#include "features/cardpick/CardFace.h"
#include "features/cardpick/ChestCardGame.h"
#include "features/cardpick/PickerGameButton.h"
#include "features/gifts/WGGiftRewardPopup.h"
#include "features/quizmeta/FreeWay.h"
#include "games/phrases/level/ChapterGift.h"
#include "games/phrases/level/SWQEcon.h"
#include "games/phrases/play/EntryFee.h"
#include "games/phrases/play/SWQGameplayController.h"
#include "ui/audio/Play.h"
#include "ui/windows/KVQWindow.h"

DESCRIBE(SWQLevelCompletePopup, Component) {
  REQUIRED(levelSuccessGroup, phraseText, pregameCointext, pregameStarText, cardGame,
           postMinigameGroup, postMinigameChestImage, levelRewardAmountText, unusedTokensAmountText,
           starScoreAmountText, eventNameAmountText, unusedTokensRewardGroup, starScoreRewardGroup,
           eventRewardGroup, unusedTokensCardImage, starScoreCardImage, chapterProgressBarText,
           nextGameButtonText, nextQuizCostText, progressBarImage, nextQuizButton, storeButton,
           gemStoreButton, homeButton, coinParticle, goldParticle, starStatView, coinStatView);
  FIELDS(statViews);
}

// Kept outside the popup, so one that opens again for the same level knows that the rewards have
// flown. No player level is -1, so the first summary is animated.
static int& lastLevelCompletAnimShownAt = PerWorld(-1);

// Needs a live controller, which OnStart checks before the first use. It returns a reference so
// that NextQuizButtonClicked can write to the game through it.
static SWQGameplayState& Game() {
  return SWQGameplayController::Instance()->currentGame;
}

static void Pay(int multiplier) {
  SWQGameplayController::Instance()->RewardMultiPicked(multiplier);
  SWQGameplayController::Instance()->TrackLevelComplete(true);
}

void SWQLevelCompletePopup::OnCreated() {
  cardGame->pregameOpenButton->clicked.Add(this, &SWQLevelCompletePopup::StartMinigame);
  cardGame->picked.Add(this, &SWQLevelCompletePopup::MultiplierPicked);
  nextQuizButton->clicked.Add(this, &SWQLevelCompletePopup::NextQuizButtonClicked);
  storeButton->clicked.Add(this, &SWQLevelCompletePopup::StoreButtonClicked);
  gemStoreButton->clicked.Add(this, &SWQLevelCompletePopup::GemStoreButtonClicked);
  homeButton->clicked.Add(this, &SWQLevelCompletePopup::HomeButtonClicked);
  // The entry fee can change with the prices while the popup is open, so the shown cost is worked
  // out again.
  Prices::changed.Add(this, &SWQLevelCompletePopup::ShowFee);
}

void SWQLevelCompletePopup::OnStart() {
  if (!SWQGameplayController::Instance() || SWQGameplayController::Instance()->IsOpen())
    return Close(false);  // too late
  // Given on both paths, because the summary takes its chest picture from the card game too.
  cardGame->Show(Game().chestType);
  // There are three cases: a closed chest with tokens goes to the cards, a closed one without
  // tokens is paid here, and a collected one, as on a second opening, goes to the summary without
  // another payment.
  if (!Game().hasCollectedChest && Game().tokensRemaining > 0) return SetupPreGameState();
  if (!Game().hasCollectedChest) Pay(1);  // nothing to multiply
  SWQGameplayController::Instance()->ForgetOncePaid();
  SetupPostMinigameState();
}

void SWQLevelCompletePopup::Close(bool showAd) {
  if (showAd) AdsUIController::ShowBetweenLevels();
  KVQWindow::CloseWindow(object());
}

// ---- the chest ----

static void ShowPrize(Label& label, int amount) {
  label.SetText(Concat("+ ", AmountText(amount)));
  // An amount of 0 hides the parent with all that is in it, not just the label.
  label.object()->parent()->SetActive(amount > 0);
}

void SWQLevelCompletePopup::SetupPreGameState() {
  phraseText->SetText(Game().levelData.phrase);
  ShowPrize(*pregameCointext, Game().GetTotalCoinReward());
  ShowPrize(*pregameStarText, Game().GetTotalStarReward());
  // Made transparent before it is switched on; otherwise it would stand there in full during the
  // 0.3 seconds before the fade begins.
  levelSuccessGroup->Get<FadeGroup>()->SetAlpha(0);
  levelSuccessGroup->SetActive(true);
  Tween::Alpha(levelSuccessGroup, 1, 0.5f).SetDelay(0.3f);
}

void SWQLevelCompletePopup::StartMinigame() {
  cardGame->StartMinigame(SWQEcon::Get().GetChestRewardMultiplier(Game().chestType));
}

void SWQLevelCompletePopup::MultiplierPicked(int multi, SWQPickerGameButton& selectedButton) {
  if (SWQGameplayController::Instance()
          ->IsTokenFeatureTutorial()) {  // the first chest pays the same for every card
    multi = SWQEcon::Get().keyboardTutorialRewardMultiplier;
    // The exchange hands out 4 once and 7 from then on: if the second of three cards is picked,
    // they read 4, multi, 7. The cards' own values are overwritten so that the reveal agrees with
    // what is paid.
    int other = 4;
    for (SWQPickerGameButton* const card : cardGame->gameButtons)
      card->value = card == &selectedButton ? multi : std::exchange(other, 7);
  }
  // Paid before the reveal starts, so the reward does not depend on the animation reaching its
  // end.
  Pay(multi);
  StartRoutine(animateReveal(&selectedButton));
}

// Only shows a pick that is already paid. The success group is faded and switched off before the
// summary is built a frame later, so the two do not overlap.
Routine SWQLevelCompletePopup::animateReveal(Ref<SWQPickerGameButton> selected) {
  co_await cardGame->animateReveal(selected);
  co_await SecondsOrTouch(1.5f);
  co_await Tween::Alpha(levelSuccessGroup, 0, 0.3f);
  levelSuccessGroup->SetActive(false);
  co_await NextFrame();
  SetupPostMinigameState();
}

// ---- what was won ----

static void ShowRow(SceneObject& row, Label& label, int amount) {
  label.SetText(AmountText(amount));
  row.SetActive(amount > 0);
}

void SWQLevelCompletePopup::SetupPostMinigameState() {
  const SWQGameplayState& game = Game();
  for (SceneObject* const counter : statViews) counter->SetActive(true);
  postMinigameGroup->SetActive(true);
  cardGame->setChestSprite(*postMinigameChestImage, false);
  levelRewardAmountText->SetText(AmountText(game.LevelCoins()));
  // Five tokens left and a card of 3 make 15; without tokens the row is hidden. Stars are
  // multiplied in the same way, while the event reward below is shown as it is.
  ShowRow(*unusedTokensRewardGroup, *unusedTokensAmountText,
          game.tokensRemaining * game.rewardMultiplier);
  ShowRow(*starScoreRewardGroup, *starScoreAmountText, game.starsEarned * game.rewardMultiplier);
  ShowRow(*eventRewardGroup, *eventNameAmountText, game.eventReward);
  unusedTokensCardImage->Show(game.rewardMultiplier);
  starScoreCardImage->Show(game.rewardMultiplier);
  ShowChapter();
  ShowWaysOn();

  const int level = ChapterGift::playerLevel();
  // The exchange stores this level and returns the one before. At level 12 the first call may find
  // 11 and goes on; a second finds 12 and stops, so neither the flight nor the signal to the
  // events is repeated.
  if (std::exchange(lastLevelCompletAnimShownAt, level) == level) return;
  PlaySound("QZRQuizCompleteCollect");
  StartRoutine(FlyRewards());
  StartRoutine(OnRewardAnimFinished(1.5f));
}

void SWQLevelCompletePopup::ShowChapter() {
  const int length = ChapterGift::chapterLength(), level = ChapterGift::playerLevel();
  chapterProgressBarText->SetText(ChapterGift::ProgressText());
  // The bar starts from the levels before this one: with a chapter of 10 and level 13, (13 - 1) %
  // 10 = 2 gives 0.2, and the tween then moves it to LevelsDone() out of 10. Without the casts
  // both divisions would be between integers and give 0 until the chapter is full.
  progressBarImage->SetFill(static_cast<float>((level - 1) % length) / length);
  Tween::Fill(progressBarImage->object(), static_cast<float>(ChapterGift::LevelsDone()) / length,
              0.3f)
      .SetDelay(0.2f);
}

void SWQLevelCompletePopup::ShowWaysOn() {
  const bool gift = ChapterGift::Due();
  // A gift that is due hides the way home, leaving the button that collects it. Taking the gift
  // runs this method again, which asks Due() anew.
  homeButton->object()->SetActive(!gift);
  nextGameButtonText->SetText(gift
                                  ? Localization::Localize("collect_reward_upper", "COLLECT REWARD")
                                  : Localization::Localize("next_puzzle_upper", "NEXT PUZZLE"));
  ShowFee();
}

void SWQLevelCompletePopup::ShowFee() {
  // While a gift is due the button asks for no fee, so the cost counts as 0 and its tag is hidden.
  const int fee = ChapterGift::Due() ? 0 : EntryFee::Due();
  nextQuizCostText->SetText(ToText(fee));
  nextQuizCostText->object()->parent()->SetActive(fee > 0);
}

// The counter shows the real balance again when something has flown to it.
static void HoldBack(CurrencyStatView& counter, int amount) {
  // A running count is halted before the lower balance is set. With a balance of 120 and 50 just
  // won the counter starts at 70; the max keeps it from going below 0.
  counter.text->HaltImmediate();
  counter.SetBalanceNow(std::max(counter.balance() - amount, Decimal()));
}

static void Fly(CurrencyParticles& particles, const Label& from, CurrencyStatView& to, int count) {
  // For an amount of 0 nothing was held back either, so the counter is right without a flight.
  if (count <= 0) return;
  particles.SetOrigin(from.object());
  particles.PlayParticles(to.AppleIcon()->worldPosition(), count, true);
}

Routine SWQLevelCompletePopup::FlyRewards() {
  const int coins = Game().GetTotalCoinReward(), stars = Game().GetTotalStarReward();
  // Set back before the wait, so the new balance is not on show before its particles fly.
  HoldBack(*coinStatView, coins);
  HoldBack(*starStatView, stars);
  co_await Seconds(0.25f);  // until the rows stand
  Fly(*coinParticle, *levelRewardAmountText, *coinStatView, coins);
  Fly(*goldParticle, *starScoreAmountText, *starStatView, stars);
}

Routine SWQLevelCompletePopup::OnRewardAnimFinished(float delay) {
  co_await Seconds(delay);
  // What events open now must not come between a fee and its level.
  auto* const events = WordGameEventsController::Instance();
  // WaitForCoinAnimation switches this button off, so a button that is not interactable means that
  // the player has already paid for the next level.
  if (events && nextQuizButton->interactable()) events->OnLevelCompleteRewardAnimFinished();
}

// ---- the ways on ----

void SWQLevelCompletePopup::NextQuizButtonClicked() {
  if (ChapterGift::Due()) return OpenChapterGift();
  const int fee = EntryFee::Due();
  // The fee is captured by value, because onClose runs after this method has returned and its
  // locals are gone.
  const StoreVisit visit{.from = this, .onClose = [fee] { FreeWay::OfferUnless({fee}); }};
  if (!WGStoreProxy::Affords({fee}, TrackerPurchasePoints::level_complete_ooc, visit)) return;
  // GetLevelForTracking prefers this value, so it is set before the payment: what is tracked from
  // here on can carry the player's present level.
  Game().trackingLevel = MetaGame().PlayerLevel();
  if (!EntryFee::Pay("Start Quiz")) return Close(false);  // for the message that says why
  StartRoutine(WaitForCoinAnimation(fee));
}

void SWQLevelCompletePopup::OpenChapterGift() {
  auto* const gift = MetaGame().ShowPanelryFlyOut<WGGiftRewardPopup>();
  // Without a popup nothing is marked as taken, so the gift stays due and the button can be
  // pressed again.
  if (!gift) return;
  PlaySound(GeneralClip::ChapterComplete);
  const Action taken(this, [this] {
    ChapterGift::MarkTaken();
    SWQGameplayController::Instance()->ForgetOncePaid();
    ShowWaysOn();
  });
  gift->Setup(GiftRewardSource::ChapterReward, taken, Winnings::NameOf(ChapterGift::kGift));
}

Routine SWQLevelCompletePopup::WaitForCoinAnimation(int fee) {
  coinParticle->SetOrigin(coinStatView->AppleIcon());
  // One particle stands for ten coins, rounded down: a fee of 50 sends 5, and one below 10 sends
  // none.
  coinParticle->PlayParticles(nextQuizButton->object()->worldPosition(), fee / 10, false);
  // The button and the input stay off while the coins fly and the scene loads, or a second press
  // could pay the fee again.
  nextQuizButton->SetInteractable(false);
  Input::SwitchOff(this);
  co_await Seconds(1.25f);
  MetaGame().LoadScene(SceneType::Game, true);
  AdsUIController::ShowBetweenLevels();
  // It goes with its scene: closed any earlier, it would show the solved phrase again.
  bool& closes = Get<KVQWindow>()->closeWindowCalledBeforeDisable;
  closes = true;
  // A load that works takes the popup with it within this time. If the routine is still running
  // afterwards, it undoes all that was switched off above.
  co_await Seconds(10);
  closes = false;  // the load has failed
  Input::SwitchOn(this);
  nextQuizButton->SetInteractable(true);
  ShowWaysOn();
}

void SWQLevelCompletePopup::StoreButtonClicked() {
  WGStoreProxy::Open(TrackerPurchasePoints::Game_Store,
                     {.outOf = CurrencyType::credits, .from = this});
}

void SWQLevelCompletePopup::GemStoreButtonClicked() {
  WGStoreProxy::Open(TrackerPurchasePoints::Game_Store,
                     {.outOf = CurrencyType::gems, .from = this});
}

void SWQLevelCompletePopup::HomeButtonClicked() {
  MetaGame().LoadScene(SceneType::Lobby, false);
  Close(true);
}
