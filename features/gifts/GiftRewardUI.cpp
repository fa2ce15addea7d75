/*
 * Turns a list of rewards into hidden items with an action each, then reveals them page by page.
 * Setup builds the items and opens the first page itself; later pages wait for a tap.
 * OnClick_RevealReward takes a page and starts RevealPage, which runs the actions in turn and
 * either allows the next tap or calls Conclude. The tap area stays locked during a page, so two of
 * these routines do not share waitingForCollectAnim. Conclude queues popups about pets and then
 * calls back.
 */
#include "features/gifts/GiftRewardUI.h"

#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Layout.h"
#include "features/gifts/GiftHooks.h"
#include "features/gifts/GiftRewardItems.h"
#include "ui/audio/Play.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>
#include <set>

using enum GiftRewardType;
DESCRIBE(GiftRewardUI, Component) {
  REQUIRED(tapToOpen, tapArea, upperLayout, coinAnim);
  FIELDS(maxRevealedRewards, coinRewardMoldkit, foodRewardMoldkit, petCardRewardMoldkit,
         petCoinsRewardMoldkit, diceRollMoldkit, goldenRewardMoldkit, foodAnim, diceAnim,
         goldenAnim);
}

std::string GiftRewardUI::TapToOpenText(size_t count) {
  return Format(Localization::Localize("tap_to_open_num_upper", "TAP TO OPEN ({0})"), count);
}

// ---- setting up ----

static CurrencyStatView* CounterOf(const GridCoinCollectAnimationInstantiator& coins) {
  // Null when the animation's view is of another type, so callers test the result.
  return dynamic_cast<CurrencyStatView*>(coins.StatView());
}

void GiftRewardUI::Setup(const std::vector<GiftRewardUIParams>& params,
                         Action onAllRewardsRevealed) {
  // The balance is already paid, so the counter must not run ahead of the coins; PlayCoins sets
  // its target instead.
  if (auto* const counter = CounterOf(*coinAnim)) counter->autoUpdate = false;
  while (SceneObject* const earlier = upperLayout->child(0)) earlier->Destroy();
  // These pointed to the items just destroyed, and their number would distort the room TakePage
  // finds.
  revealedRewardObjects.clear();
  onAllRewardsRevealed_ = std::move(onAllRewardsRevealed);
  rewardsToReveal = CreateRewardReveals(params);
  FinishSetup();
}

void GiftRewardUI::FinishSetup() {
  // A gift with nothing to show still has to call back, or whoever waits for its end would be
  // stuck.
  if (rewardsToReveal.empty()) return Conclude();
  tapArea->clicked.Set(this, &GiftRewardUI::OnClick_RevealReward);
  tapArea->SetInteractable(true);
  OnClick_RevealReward();
}

// Keeps the order of the rewards. A kind without a branch here gets no item, and neither does
// golden currency without a goldenUnit answer or a card without pets.
std::vector<GiftRewardRevealInfo> GiftRewardUI::CreateRewardReveals(
    const std::vector<GiftRewardUIParams>& params) {
  std::vector<GiftRewardRevealInfo> steps;
  for (const GiftRewardUIParams& one : params) {
    const GiftRewardType type = one.Reward.Type;
    if (type == COINS) steps.push_back(CoinReveal(coinRewardMoldkit, one));
    if (type == PET_COINS) steps.push_back(CoinReveal(petCoinsRewardMoldkit, one));
    if (type == PET_FOOD) steps.push_back(CurrencyReveal(foodRewardMoldkit, foodAnim, one));
    if (type == DICE_ROLL) steps.push_back(CurrencyReveal(diceRollMoldkit, diceAnim, one));
    if (type == GOLDEN_CURRENCY && GiftHooks::Get().goldenUnit.answered())
      steps.push_back(CurrencyReveal(goldenRewardMoldkit, goldenAnim, one));
    if (type == COLLECTABLE_CARD && GiftHooks::Get().pets()) steps.push_back(CardReveal(one));
  }
  return steps;
}

// The item stays inactive until Show brings its page, and transparent until TurnOver reaches the
// middle of its turn.
SceneObject* GiftRewardUI::AddItem(const SceneObject* moldkit) {
  SceneObject* const item = SceneObject::Copy(moldkit, upperLayout);
  item->GetOrAdd<FadeGroup>()->SetAlpha(0);
  item->SetActive(false);
  return item;
}

// ---- the kinds of rewards ----

Action GiftRewardUI::Waiting() {
  // Raised before the animation starts, so RevealPage cannot slip past it. There is one flag for
  // all animations, which works because the actions run one after another.
  waitingForCollectAnim = true;
  return {this, [this] { waitingForCollectAnim = false; }};
}

GiftRewardRevealInfo GiftRewardUI::CoinReveal(const SceneObject* moldkit,
                                              const GiftRewardUIParams& params) {
  SceneObject* const item = AddItem(moldkit);
  item->Get<GiftRewardUI_Coins>()->Setup(params.Reward.Amount);
  // The capture copies params, since the action runs after the caller's list may be gone.
  return {item, {this, [=, this] { PlayCoins(params, *item); }}};
}

void GiftRewardUI::PlayCoins(const GiftRewardUIParams& params, const SceneObject& from) {
  coinAnim->object()->SetActive(true);
  coinAnim->OnCompleteCallback = Waiting();
  if (auto* const counter = CounterOf(*coinAnim)) counter->SetTargetBalance(params.EndBalance);
  coinAnim->SetCoinStartPosition(from.ToWorld({0, 60}));
  coinAnim->Play(params.StartBalance, params.EndBalance);
}

GiftRewardRevealInfo GiftRewardUI::CurrencyReveal(const SceneObject* moldkit,
                                                  CurrencyCollectAnimationInstantiator* anim,
                                                  const GiftRewardUIParams& params) {
  SceneObject* const item = AddItem(moldkit);
  item->Get<GiftRewardUI_Coins>()->Setup(params.Reward.Amount);
  const auto fly = [=, this] {
    anim->object()->SetActive(true);
    // Must return before Waiting(): with no animation to lower the flag, RevealPage would wait
    // forever.
    if (!anim->Counter()) return;
    anim->OnCompleteCallback = Waiting();
    anim->Play(params.StartBalance.ToInt(), params.EndBalance, -1, nullptr, item);
  };
  return {item, {anim, fly}};
}

GiftRewardRevealInfo GiftRewardUI::CardReveal(const GiftRewardUIParams& params) {
  auto* const card = AddItem(petCardRewardMoldkit)->Get<GiftRewardUI_PetCard>();
  const PetCardInfo pet = GiftHooks::Get().pets()->Card(params.Reward.SubType_PetCard);
  const float end = GiftRewardUI_PetCard::Progress(pet, params.EndBalance);
  card->Setup(pet, params.StartBalance);
  hasCards_ = true;
  // Only a pet whose cards this gift completes is noted. With 10 required, going from 8 to 11
  // counts, but starting at 10 does not, as it was complete before.
  if (!pet.unlocked && end == 1 && GiftRewardUI_PetCard::Progress(pet, params.StartBalance) < 1)
    readyPets_.push_back(params.Reward.SubType_PetCard);
  return {card->object(), {card, [=] { card->OnPetCardRewardAction(pet, end); }}};
}

// ---- revealing ----

void GiftRewardUI::OnClick_RevealReward() {
  if (rewardsToReveal.empty()) return;
  // Locked until RevealPage has finished with this page.
  tapArea->SetInteractable(false);
  const std::vector<GiftRewardRevealInfo> page = TakePage();
  // Counts what is left after this page: of 6 rewards with 4 to a page, the prompt says 2.
  tapToOpen->SetText(TapToOpenText(rewardsToReveal.size()));
  tapToOpen->object()->parent()->SetActive(!rewardsToReveal.empty());
  PlaySound("OpenGift");
  StartRoutine(RevealPage(page));
}

// As many as have room beside those in view, or else a new page.
std::vector<GiftRewardRevealInfo> GiftRewardUI::TakePage() {
  const size_t most = static_cast<size_t>(maxRevealedRewards), shown = revealedRewardObjects.size();
  // With room for 4, ten rewards come as 4, 4 and 2. A full view counts as empty here because Show
  // clears it by the same test; the two must stay in step.
  const size_t count = std::min(rewardsToReveal.size(), shown < most ? most - shown : most);
  const auto end = rewardsToReveal.begin() + static_cast<std::ptrdiff_t>(count);
  std::vector<GiftRewardRevealInfo> page(rewardsToReveal.begin(), end);
  rewardsToReveal.erase(rewardsToReveal.begin(), end);
  return page;
}

void GiftRewardUI::Show(const std::vector<GiftRewardRevealInfo>& page) {
  const size_t most = static_cast<size_t>(maxRevealedRewards);
  if (revealedRewardObjects.size() >= most) {
    // Earlier items are only hidden; the next Setup destroys them.
    for (SceneObject* const shown : revealedRewardObjects) shown->SetActive(false);
    revealedRewardObjects.clear();
  }
  for (const GiftRewardRevealInfo& step : page) {
    revealedRewardObjects.emplace_back(step.rewardObject);
    step.rewardObject->SetActive(true);
  }
  upperLayout->SetScale(revealedRewardObjects.size() < most ? 1.1f : 0.9f);
  // Laid out at once, so the items have their places before coins fly from them.
  Layout::Now(upperLayout);
}

static void TurnOver(SceneObject* card) {
  Sequence(card)
      .Append(Tween::ScaleX(card, 0, 0.12f).SetEase(Ease::kInQuad))
      .Call([card] {
        // Swapped at zero width, where the change from back to front cannot be seen.
        card->Find("Back")->SetActive(false);
        card->Get<FadeGroup>()->SetAlpha(1);
      })
      .Append(Tween::ScaleX(card, 1, 0.25f).SetEase(Ease::kOutBack));
}

// Takes the page by value, because the routine outlives the local list of the click that started
// it.
Routine GiftRewardUI::RevealPage(std::vector<GiftRewardRevealInfo> page) {
  SceneObject* const prompt = tapToOpen->object()->parent();
  Tween::Alpha(prompt, 0.4f, 0.1f);  // until the next tap counts
  Show(page);
  for (const GiftRewardRevealInfo& step : page) TurnOver(step.rewardObject);
  for (const GiftRewardRevealInfo& step : page) {
    step.rewardAction();
    // Gives each reward at least half a second, which is also how long a pet card's bar fills;
    // cards do not raise the flag awaited next.
    co_await Seconds(0.5);
    co_await While([this] { return waitingForCollectAnim; });
  }
  co_await Seconds(1.5);
  // The last page ends here without unlocking the tap area.
  if (rewardsToReveal.empty()) co_return Conclude();
  tapArea->SetInteractable(true);
  Tween::Alpha(prompt, 1, 0.2f);
}

static constexpr std::string_view kPetsWait = "pets";
// Of two gifts that were paid before he opened the first, each seems to have completed the cards.
static std::set<std::string, std::less<>>& toldOf = PerWorld();

static void Tell(const std::string& pet) {
  toldOf.insert(pet);
  GiftHooks::Get().pets()->ShowPetUnlockedPopup(pet);
}

static void RemindOfPets(const GiftHooks::Pets& pets) {
  const std::string ready = pets.GetAnyUnlockablePet();
  // MayAsk is consulted only when there is something to remind of. toldOf plays no part here, so a
  // pet already announced can be named again.
  if ((ready.empty() && !pets.IsAnyPetHungry()) || !StartPopups::MayAsk(kPetsWait)) return;
  ready.empty() ? pets.ShowFeedYourPetsPopup() : Tell(ready);
}

// What follows the gift is queued before that closes: a closed gift may lead on to another scene.
void GiftRewardUI::Conclude() {
  // Emptied while being read, so the next gift starts without these pets.
  const std::vector<std::string> ready = std::exchange(readyPets_, {});
  for (const std::string& pet : ready)
    if (!toldOf.contains(pet)) Tell(pet);
  if (!ready.empty()) StartPopups::NoteAsked(kPetsWait);
  // The flag is reset even when no reminder follows. The hook is present whenever it was set,
  // since CardReveal runs only with pets answered for.
  if (std::exchange(hasCards_, false) && ready.empty()) RemindOfPets(*GiftHooks::Get().pets());
  // The member is cleared before the call, so a callback that sets up another gift does not lose
  // its new action.
  std::exchange(onAllRewardsRevealed_, nullptr)();
}
