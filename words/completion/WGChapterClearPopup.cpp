/*
 * Presents a reward that ChapterReward has paid, so the flying coins only show what the balance
 * holds; just an event's bonus may still be paid from here, through PayBonus. Setup decides what
 * the panel offers, and PlayStartAnims reveals it after a second. OnCollectClicked starts a chain
 * in which each step calls the next: coins, bonus, gift, Close. A step with nothing to show passes
 * straight on.
 */
#include "words/completion/WGChapterClearPopup.h"

#include "app/econ/CurrencyController.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/subscriptions/WGSubscriptionManager.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/audio/Play.h"
#include "words/completion/ChapterBonusDisplay.h"
#include "words/completion/ChapterReward.h"
#include "words/completion/CompletionHooks.h"
#include "words/completion/Fades.h"
#include "words/completion/LevelCompletePopup.h"

DESCRIBE(WGChapterClearPopup, Component) {
  REQUIRED(collectButtons, collectButtonCanvasGroup, normalRewardCanvasGroup, collectText,
           coinRewardAmount, normalRewardCoin, bonusParent, coinsAnimControl);
  FIELDS(giftGroup, chapClearSystem, rewardPlace, collectPlace);
  FUNCTIONS(OnCollectClicked);
}

// ---- appearing ----

void WGChapterClearPopup::Setup(bool shouldBeShowing, bool showRewards) {
  // Both groups start hidden, and Reveal fades in those that are needed.
  Hide(collectButtonCanvasGroup);
  Hide(normalRewardCanvasGroup);
  coinsAnimControl->object()->SetActive(false);
  object()->SetActive(shouldBeShowing);
  rewardsAvailable = showRewards && shouldBeShowing;
  // Setup may run again, and the old display would otherwise stay beside the new one.
  if (bonus_) bonus_->object()->Destroy();
  bonus_ = nullptr;
  if (shouldBeShowing) SetupRewards();
  if (rewardPlace) rewardPlace->SetActive(ShowsReward());
  if (collectPlace) collectPlace->SetActive(rewardsAvailable);
  // The card soon gives way to the book, so it offers nothing that could be bought.
  const auto* const event = CompletionHooks::Get().RunningBonus();
  if (shouldBeShowing && event && (rewardsAvailable || event->joined())) SetupBonus();
}

bool WGChapterClearPopup::ShowsReward() const {
  // Asks for the coins and not for rewardsAvailable, as a multiplier can pay some beside a book or
  // pack too.
  return ChapterReward::Paid().coins > 0 || ShowsGift();
}

bool WGChapterClearPopup::ShowsGift() const {
  // Has to match the case in which Pay grants a gift: a chapter without a reward of its own, while
  // the gifts hook is answered.
  return rewardsAvailable && CompletionHooks::Get().gifts();
}

void WGChapterClearPopup::SetupRewards() {
  // With a gift paid.coins is 0, so the label stays empty instead of reading +0.
  coinRewardAmount->SetText(ShowsGift() ? ""
                                        : Concat("+", AmountText(ChapterReward::Paid().coins)));
  if (giftGroup) giftGroup->SetActive(ShowsGift());
  collectText->SetText(ShowsReward() ? Localization::Localize("collect_upper", "COLLECT")
                                     : Localization::Localize("continue_upper", "CONTINUE"));
}

void WGChapterClearPopup::SetupBonus() {
  const auto* const event = CompletionHooks::Get().RunningBonus();
  bonus_ = Resources::Make<ChapterBonusDisplay>(event->moldkit(), bonusParent);
  if (!bonus_) return;
  ChapterReward::PayBonus();  // the event may have come after the level
  bonus_->Setup(event->coins(), event->joined());
  if (bonus_->button && rewardsAvailable)
    bonus_->button->clicked.Add(this, &WGChapterClearPopup::OpenBonus);
}

void WGChapterClearPopup::OpenBonus() {
  const auto* const event = CompletionHooks::Get().RunningBonus();
  // After the click on collect the buttons are off, so the event cannot open while coins are being
  // counted.
  if (event && collectButtons.front()->interactable())
    event->open({this, &WGChapterClearPopup::RefreshBonus});
}

// Who joins the event from here gets its bonus for this chapter already.
void WGChapterClearPopup::RefreshBonus() {
  const auto* const event = CompletionHooks::Get().RunningBonus();
  if (!event || !bonus_) return;
  // Before Show, so that `paid` holds the bonus that is displayed; it changes nothing if the
  // player has not joined or the bonus is settled.
  ChapterReward::PayBonus();
  bonus_->Show(event->coins(), event->joined());
}

void WGChapterClearPopup::OnCreated() {
  // A purchase may have joined the player to the event, so its result updates the bonus.
  if (WGSubscriptionManager* const tickets = WGSubscriptionManager::Instance())
    tickets->purchaseResult.Add(this, [this](const PurchaseResult&) { RefreshBonus(); });
}

void WGChapterClearPopup::OnEnabled() {
  // OnCollectClicked switches them off, so they must come back when the panel appears again.
  for (const Ref<Button>& button : collectButtons) button->SetInteractable(true);
}

void WGChapterClearPopup::PlayStartAnims() {
  // The popup calls this on both panels, and the one that is switched off stops here.
  if (!running()) return;
  PlaySound(GeneralClip::ChapterComplete);
  if (!rewardsAvailable && !ShowsReward() && !bonus_) return;
  if (chapClearSystem) chapClearSystem->SetActive(true);
  StartRoutine(Reveal());
}

Routine WGChapterClearPopup::Reveal() {
  co_await Seconds(1);
  if (ShowsReward()) FadeIn(normalRewardCanvasGroup, 0.5f);
  if (rewardsAvailable) FadeIn(collectButtonCanvasGroup, 0.5f);
  if (bonus_) co_await bonus_->Reveal();
}

// ---- collecting ----

void WGChapterClearPopup::OnCollectClicked() {
  // One click counts for all the buttons: if one of them is off, collecting has begun, and a
  // second chain must not start.
  for (const Ref<Button>& button : collectButtons)
    if (!button->interactable()) return;
  for (const Ref<Button>& button : collectButtons) button->SetInteractable(false);
  // Pays a bonus that is still due before the balance is read, as the sums below take it to be
  // included.
  RefreshBonus();
  const ChapterReward& reward = ChapterReward::Paid();
  // Works back from the final balance: with 1000 now, 50 coins and a bonus of 20, the first count
  // runs from 930 to 980 and CountBonus goes on from 980 to 1000.
  const Decimal withoutBonus = CurrencyController::GetBalance() - reward.bonus;
  Count(normalRewardCoin, withoutBonus - reward.coins, withoutBonus,
        {this, &WGChapterClearPopup::CountBonus});
}

void WGChapterClearPopup::CountBonus() {
  const Decimal balance = CurrencyController::GetBalance();
  Count(bonus_ ? bonus_->object() : nullptr, balance - ChapterReward::Paid().bonus, balance,
        {this, &WGChapterClearPopup::OpenGift});
}

// Shows what the balance already holds.
void WGChapterClearPopup::Count(SceneObject* from, const Decimal& start, const Decimal& end,
                                Action then) {
  // Nothing to count, as with a gift or without a bonus: goes on at once, without the animation.
  if (start == end) return then();
  // Set before Play, because this callback alone leads on to the next step and at last to Close.
  coinsAnimControl->OnCompleteCallback = std::move(then);
  coinsAnimControl->object()->SetActive(true);
  if (from) coinsAnimControl->SetCoinStartPosition(from->worldPosition());
  coinsAnimControl->Play(start, end);
}

void WGChapterClearPopup::OpenGift() {
  const auto* const gifts = CompletionHooks::Get().gifts();
  if (!gifts) return Close();
  Hide(levelCompletePopup->RootCanvasGroup());  // only the gift is to be seen
  gifts->open({this, &WGChapterClearPopup::Close});
}

void WGChapterClearPopup::Close() {
  // Reveal may still be waiting or showing the bonus.
  StopAllRoutines();
  levelCompletePopup->HandleWindowClose(true);
}
