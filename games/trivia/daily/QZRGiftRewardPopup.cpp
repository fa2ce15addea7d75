/*
 * Shows a gift box in a window and then offers one video for something extra. Offer fetches the
 * gift that the source holds and Show opens the window. SetupRewards hooks the opening of the box,
 * which pays the coins and hands the items to the UI; SetGiftRevealedState then closes the window
 * or puts up the buttons. A click leads through ShowVideoAd to PayExtra, which pays, and to
 * OnVideoResponse, which reveals the extra item and starts the closing.
 */
#include "games/trivia/daily/QZRGiftRewardPopup.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/behavior/WindowRoutes.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "economy/ads/AdsManager.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/ads/RewardedVideo.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/layout/Grid.h"
#include "features/gifts/GiftRewardItems.h"
#include "games/trivia/daily/QZRGiftRewardManager.h"
#include "games/trivia/experts/ExpertEntries.h"
#include "games/trivia/experts/QZRExpertDisplay.h"
#include "games/trivia/experts/QZRExpertsController.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/StartPopups.h"

using enum GiftRewardSource;
using enum GiftRewardType;

DESCRIBE(QZRGiftRewardUI, GiftRewardUI) {
  REQUIRED(expertCardMoldkit, coinBagMoldkit);
}
DESCRIBE(QZRGiftRewardPopup, WGGiftRewardPopup) {
  REQUIRED(doubleCoinButton, extraExpertButton, noThanksButton, noThanksButtonText);
}

// ---- what comes out of the box ----

std::vector<GiftRewardRevealInfo> QZRGiftRewardUI::CreateRewardReveals(
    const std::vector<GiftRewardUIParams>& params) {
  std::vector<GiftRewardRevealInfo> steps;
  for (const GiftRewardUIParams& param : params) {
    if (param.Reward.Type == COINS) steps.push_back(AddCoinReward(param));
    if (QZRDailyBonusRewardContainer(param.Reward).expertRewards)
      steps.push_back(AddExpertReward(param));
  }
  // Counts what lies in the layout, not `params`, because RevealOneMore passes a single item. Five
  // children, for example, lie in rows of three and two.
  const bool square = upperLayout->children().size() == 4;  // two by two, not three and one
  upperLayout->Get<Grid>()->SetColumns(square ? 2 : 3);
  return steps;
}

GiftRewardRevealInfo QZRGiftRewardUI::AddCoinReward(const GiftRewardUIParams& param) {
  SceneObject* const bag = AddItem(coinBagMoldkit);
  bag->Get<GiftRewardUI_Coins>()->Setup(param.Reward.Amount);
  // The lambda copies `param`, as the list that it came from may be gone by the time the step is
  // played.
  return {bag, {this, [=, this] { PlayCoins(param, *bag); }}};
}

GiftRewardRevealInfo QZRGiftRewardUI::AddExpertReward(const GiftRewardUIParams& param) {
  const QZRExpert* const expert = QZRDailyBonusRewardContainer(param.Reward).expertRewards;
  const QZRExpertProgressData* const progress =
      QZRExpertsController::Instance()->ProgressOf(*expert);
  auto* const card = AddItem(expertCardMoldkit)->Get<QZRExpertDisplay>();
  card->Init(*expert, progress, false, true);
  return {card->object(), {card, [=] { card->AnimateCardProgress(*expert, progress); }}};
}

void QZRGiftRewardUI::RevealOneMore(const GiftRewardUIParams& param) {
  // Replaces the list of steps with this one item and then makes the reveal click itself, so the
  // extra reward comes out without another tap.
  rewardsToReveal = CreateRewardReveals({param});
  OnClick_RevealReward();
}

// ---- the box ----

QZRGiftRewardPopup* QZRGiftRewardPopup::Offer(GiftRewardSource source, Action back) {
  return Show(QZRGiftRewardManager::Instance().GetUnopenedRewards(source), source, std::move(back));
}

QZRGiftRewardPopup* QZRGiftRewardPopup::Show(const Gift& gift, GiftRewardSource source,
                                             Action back) {
  QZRGiftRewardPopup* const popup = MetaGame().ShowNext<QZRGiftRewardPopup>();
  // `back` is not run in this case, so a caller that needs it must do so on null. A gift fetched
  // by Offer stays kept for the next try.
  if (!popup) return nullptr;
  popup->Setup(gift, source);
  popup->WhenClosed([=] {
    // With no window host left there is no place for the expert news, and `back` must not act on a
    // scene that has gone. Otherwise ShowNews takes over `back`.
    const bool hasGoneWithItsScene = !WindowRoutes::Windows().Find();
    if (!hasGoneWithItsScene) QZRExpertReadyPopup::ShowNews(source == DailyBonusRegular, back);
  });
  return popup;
}

void QZRGiftRewardPopup::SetupRewards(const Gift& rewards, GiftRewardSource rewardSource, bool) {
  currentRewardSource = rewardSource;
  dailyBonus = rewardSource == DailyBonusRegular || rewardSource == DailyBonusPickAnother;
  // Stays 0 for a gift without coins, which later hides the button for doubling them.
  coinRewardAmount = 0;
  for (const GiftReward& reward : rewards)
    if (reward.Type == COINS) coinRewardAmount = reward.Amount;
  HideOffers();
  // WaitThenClose fades this same object to 0, so without the reset a window used again would be
  // invisible.
  object()->GetOrAdd<FadeGroup>()->SetAlpha(1);
  OnGiftBoxOpened.Add(this, [this, rewards] {
    // Read before the payment, so that the display can count up: 500 credits and a reward of 200
    // give 500 and 700.
    const Decimal before = App::Player()->credits();
    // Pays before anything is revealed, so a player who leaves during the animation already has
    // the coins.
    QZRGiftRewardManager::Instance().CollectRewards(rewards, currentRewardSource);
    std::vector<GiftRewardUIParams> params;
    for (const GiftReward& reward : rewards)
      params.push_back({reward, before, before + reward.Amount});
    giftRewardUi->Setup(params, {this, &QZRGiftRewardPopup::SetGiftRevealedState});
  });
}

// ---- the offers ----

void QZRGiftRewardPopup::HideOffers() {
  for (Button* const button :
       std::initializer_list<Button*>{noThanksButton, extraExpertButton, doubleCoinButton})
    button->object()->SetActive(false);
}

static bool HasVideo() {
  return ApplovinMaxPlugin::Instance() && ApplovinMaxPlugin::Instance()->IsVideoAvailable();
}

void QZRGiftRewardPopup::SetGiftRevealedState() {
  // A newcomer, who may not watch videos yet, would only be refused.
  const bool offers = currentRewardSource != Tournaments &&
                      AdsManager::Instance()->VideoEnabledAndUnlocked() &&
                      (!dailyBonus || StartPopups::MayAsk("videos"));
  // A daily bonus without offers closes by itself. Other gifts stay open with a single button that
  // reads CONTINUE.
  if (dailyBonus && !offers) return Close();
  noThanksButton->object()->SetActive(true);
  extraExpertButton->object()->SetActive(offers);
  doubleCoinButton->object()->SetActive(offers && coinRewardAmount > 0);
  noThanksButtonText->SetText(offers ? Localization::Localize("no_thanks_upper", "NO THANKS")
                                     : Localization::Localize("continue_upper", "CONTINUE"));
  extraExpertButton->OnConnectionClick.Set(this, &QZRGiftRewardPopup::ExtraExpertClicked);
  doubleCoinButton->OnConnectionClick.Set(this, &QZRGiftRewardPopup::DoubleCoinClicked);
  noThanksButton->clicked.Set(this, &QZRGiftRewardPopup::Close);
  if (offers && !HasVideo()) WaitForVideo();
}

void QZRGiftRewardPopup::WaitForVideo() {
  // Calls the load handler as if a load had failed, which puts both offer buttons into their
  // waiting state.
  OnRewardedVideoLoaded(false);
  if (auto* const ads = ApplovinMaxPlugin::Instance())
    ads->RewardVideoLoaded.AddOnce(this, &QZRGiftRewardPopup::OnRewardedVideoLoaded);
}

void QZRGiftRewardPopup::OnRewardedVideoLoaded(bool success) {
  extraExpertButton->WaitingStatus(!success);
  doubleCoinButton->WaitingStatus(!success);
  // A failed load leaves the buttons waiting; a success frees them, and later loads no longer
  // concern this window.
  if (success) ApplovinMaxPlugin::Instance()->RewardVideoLoaded.Remove(this);
}

void QZRGiftRewardPopup::OnOfferClicked(bool isBonusCoinVideo) {
  // HideOffers switches all three buttons off together, so this one can stand for them. The check
  // also stops a delayed retry that fires after Close has begun.
  if (!noThanksButton->object()->active()) return;  // the other offer was taken meanwhile
  if (HasVideo()) return ShowVideoAd(isBonusCoinVideo);
  auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>();
  if (!message) return;
  // A retry goes through the whole of OnOfferClicked again, so it checks the buttons and the video
  // afresh and may end in this same message.
  const WGMessagePopup::Answer retry(this, [=, this] {
    After(0.3f, "retry", [=, this] { OnOfferClicked(isBonusCoinVideo); });  // when it has gone
    return true;
  });
  message->SetupMessage(
      Localization::Localize("no_video_upper", "NO VIDEO AVAILABLE"),
      Localization::Localize("video_unavailable_explanation", "No Rewarded Video Available."),
      {true, false}, {Localization::Localize("try_again_upper", "TRY AGAIN")}, true, {retry});
}

void QZRGiftRewardPopup::ShowVideoAd(bool isBonusCoinVideo) {
  // Shared between the two callbacks: `pay` writes the extra reward and `told` reads it to show
  // it. `pay` captures values and no `this`, so the payment does not depend on the window still
  // being there, while `told` is bound to the window because it touches its buttons and items.
  const auto extra = std::make_shared<GiftRewardUIParams>();
  const auto coins = isBonusCoinVideo ? std::optional(coinRewardAmount) : std::nullopt;
  RewardedVideo::Show(
      {.tag = dailyBonus ? HeyZapAdTag::unknown : HeyZapAdTag::rewarded_ads_chapter_complete,
       .pay = [extra, coins, source = currentRewardSource] { *extra = PayExtra(source, coins); },
       .told = {this, [this, extra](VideoOutcome outcome) { OnVideoResponse(outcome, *extra); }},
       .rules = VideoRequest::kCapExempt,
       .hasOwnWords = true});
}

// With `coins` set it pays that sum once more; without, it draws a card. The result carries what
// the reveal needs, and for coins also the balance before and after.
GiftRewardUIParams QZRGiftRewardPopup::PayExtra(GiftRewardSource source,
                                                std::optional<Decimal> coins) {
  const bool chapter = source == ChapterReward;
  GiftRewardUIParams extra;
  if (coins) {
    const Decimal before = App::Player()->credits();
    Rewards::Give("credits", *coins,
                  {chapter ? "Chapter Rewards Rewarded Video" : "Daily Bonus Rewarded Video"},
                  Rewards::kFlies);
    extra = {{COINS, *coins}, before, App::Player()->credits()};
  } else {
    bool ready = false;
    // The 1 asks for a single card instead of leaving the number to the source's chances, and
    // front() below rests on getting it.
    const auto cards = QZRExpertsController::Instance()->DetermineExpertCards(
        chapter ? ChapterReward_RewardedVideo : DailyBonusPickAnother, ready, 1);
    extra.Reward = QZRDailyBonusRewardContainer(*cards.front());
  }
  return extra;
}

void QZRGiftRewardPopup::OnVideoResponse(VideoOutcome outcome, const GiftRewardUIParams& extra) {
  // If the video has vanished since the click, the buttons go back to waiting. Other refusals are
  // explained, and the offers stay up for another try.
  if (outcome == VideoOutcome::Unavailable && !HasVideo()) return WaitForVideo();
  if (outcome != VideoOutcome::Watched) return RewardedVideo::ExplainRefusal(outcome);
  // Taking the buttons away here limits a box to one watched video.
  HideOffers();
  static_cast<QZRGiftRewardUI&>(*giftRewardUi).RevealOneMore(extra);
  StartRoutine(WaitThenClose());
}

// ---- closing ----

Routine QZRGiftRewardPopup::WaitThenClose() {
  // Leaves time to see the extra item. The buttons are hidden by now, so the window has to close
  // without a tap.
  co_await Seconds(2);
  co_await Tween::Alpha(object(), 0, 0.2f);
  Close();
}

void QZRGiftRewardPopup::Close() {
  HideOffers();
  // The plugin may outlive this window, and a listener left on it would be called for buttons that
  // are no longer shown.
  if (auto* const ads = ApplovinMaxPlugin::Instance()) ads->RewardVideoLoaded.Remove(this);
  WGGiftRewardPopup::Close();
}
