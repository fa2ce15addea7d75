#include "games/trivia/events/special/SpecialCategoriesViews.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "economy/counters/CurrencyCollectAnimationInstantiator.h"
#include "economy/counters/CurrencyStatView.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "games/trivia/completion/QZRDynamicSliderTick.h"
#include "games/trivia/completion/QZRLevelComplete.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/events/CoinDeposit.h"
#include "games/trivia/events/special/QZRSpecialCategoriesEventHandler.h"
#include "games/trivia/events/special/QZRSpecialCategoriesQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"

#include <algorithm>

using Popup = QZRSpecialCategoriesPopup;
using Section = QZRSpecialCategoriesLevelComplete;
using Handler = QZRSpecialCategoriesEventHandler;
using Round = QZRMainController;

static const auto described = Describe<Popup, PrizePopup>("QZRSpecialCategoriesPopup")
                                  .Required("categoryImage", &Popup::categoryImage)
                                  .Required("progressFillBar", &Popup::progressFillBar)
                                  .Required("levelText", &Popup::levelText)
                                  .Required("entryCostText", &Popup::entryCostText)
                                  .Required("timerText", &Popup::timerText)
                                  .Required("nextLevelText", &Popup::nextLevelText)
                                  .Required("entryButton", &Popup::entryButton)
                                  .Required("coinAnim", &Popup::coinAnim)
                                  .Required("coinFlyTo", &Popup::coinFlyTo)
                                  .Required("playbuttonLobbyGroup", &Popup::playbuttonLobbyGroup)
                                  .Required("sparkles", &Popup::sparkles)
                                  .Required("sliderTicks", &Popup::sliderTicks);
static const auto describedSection =
    Describe<Section, Component>("QZRSpecialCategoriesLevelComplete")
        .Required("descText", &Section::descText)
        .Required("fillBar", &Section::fillBar)
        .Required("sliderTicks", &Section::sliderTicks)
        .Required("specialBarParent", &Section::specialBarParent)
        .Required("continueButton", &Section::continueButton);

void Section::AddRow(QZRLevelComplete& screen, bool animate) {
  if (!Handler::Instance || !QZRSpecialCategoriesQuiz::IsBeingPlayed() ||
      !Round::getCurrentGame()->won())
    return;
  if (const int gems = Handler::Instance->getCurrentReward(); gems > 0)
    screen.AddReward({"Special Category", gems, QZRLevelReward::gems}, animate);
}

// ---- the bar ----

static void ShowTiers(const Handler& event, const std::vector<Ref<QZRDynamicSliderTick>>& ticks,
                      int lastTickOffset, Image& fill) {
  const Handler::Table& tiers = event.getTierRewards();
  for (size_t i = 0; i < ticks.size(); ++i) {
    ticks[i]->object()->SetActive(false);
    if (i < tiers.size())
      ticks[i]->Init(tiers[i].first, event.lastTier(), tiers[i].second, lastTickOffset);
  }
  fill.SetFill(static_cast<float>(event.getQuizProgress()) / event.lastTier());
}

static std::string NextRewardText(const Handler& event) {
  const int left = event.nextTier() - event.getQuizProgress();
  return Format("Complete {0} level{1} for the next reward!", left, left >= 2 ? "s" : "");
}

// ---- the window ----

int Popup::entryCost() {
  return QZREcon::Get().defaultQuizEntryCost();
}

void Popup::SetupUI() {
  constexpr int kLastTickOffset = 22;
  Handler* const event = Handler::Instance;
  if (!event) return;
  // Only at the offer of categories is there an entry that is paid and not used yet.
  const bool charges = !Round::Instance() || Round::getCurrentGame();
  playbuttonLobbyGroup->SetActive(charges);
  coinAnim->object()->SetActive(charges);
  entryCostText->SetText(ToText(entryCost()));
  entryButton->clicked.Set(
      this, charges ? &Popup::OnButtonClickLobby : &Popup::OnButtonClickedCatSelectMenu);
  levelText->SetText(Format("LEVEL {0}", event->getQuizProgress() + 1));
  categoryImage->SetSprite(event->GetEventIcon());
  nextLevelText->SetText(NextRewardText(*event));
  ShowTiers(*event, sliderTicks, kLastTickOffset, *progressFillBar);
  window().refreshed.Set(this, &Popup::UpdateTime);
}

void Popup::OnStart() {
  if (const CurrencyStatView* const coins = coinAnim->Counter(); coins && coins->storeButton) {
    coins->storeButton->clicked.Clear();
    coins->storeButton->clicked.Add(this, &Popup::OnStoreButtonClicked);
  }
}

void Popup::UpdateTime() {
  const TimeSpan left = window().handler()->GetTimeLeft();
  timerText->SetText(Format("Event ends : {0}d {1}", left.days(), left.Format("hh'h' mm'm'")));
}

void Popup::OnButtonClickLobby() {
  if (!entryButton->interactable()) return;
  if (!CurrencyController::DebitBalance(entryCost(), "Special Category", {}, true))
    return OnStoreButtonClicked();
  window().Hold(true);
  entryButton->SetInteractable(false);
  sparkles->SetActive(false);
  StartRoutine(CoinDeposit(coinAnim, entryCost(), coinFlyTo, {this, &Popup::EnterGame}));
}

void Popup::EnterGame() {
  if (Round::Instance()) Round::Instance()->AbortQuiz();
  Round::_entryType = QZRMainControllerEntry::specialCategories;
  AmplitudePluginHelper::lastFeatureAccessPoint =
      AmplitudePluginHelper::FeatureAccessPoints::game_lobby_play_button;
  if (Handler::Instance) Handler::Instance->OnMyPopupWasClosed_action = nullptr;
  MetaGame().LoadScene(SceneType::Game, false);
  Close();
}

void Popup::OnButtonClickedCatSelectMenu() {
  if (!entryButton->interactable()) return;
  entryButton->SetInteractable(false);
  if (Handler::Instance) Handler::Instance->OnMyPopupWasClosed_action = nullptr;
  Section::OnStartNextLevel();
  Close();
}

void Popup::OnStoreButtonClicked() {
  WGStoreProxy::Open(TrackerPurchasePoints::Unknown,
                     {.outOfCoins = true, .showNext = true, .onClose = [] {
                        if (Handler::Instance) Handler::Instance->OnMainMenuButtonPressed(true);
                      }});
  window().StepAside();
}

// ---- after a level ----

void Section::Init(const QZRQuizProgress& currentQuiz, QZRLevelComplete& lcPopup) {
  Handler* const event = currentQuiz.isEventQuiz() ? Handler::Instance.get() : nullptr;
  const bool complete = event && event->EventCompleted();
  specialBarParent->SetActive(event);
  continueButton->object()->SetActive(complete);
  // Once the event has gone, that leads back to the ordinary quizzes.
  if (currentQuiz.isEventQuiz()) lcPopup.playNextLevelAction = &Section::OnStartNextLevel;
  if (!event) return;

  myPopup = &lcPopup;
  lcPopup.progressBarParent->SetActive(false);
  lcPopup.levelFailureProgressBar->SetActive(false);
  ShowTiers(*event, sliderTicks, 0, *fillBar);
  descText->SetText(complete ? Format("Category {0} Event Complete!", event->getEventCategory())
                             : NextRewardText(*event));
  if (!complete) return;
  lcPopup.postMinigameNextButtonGroup->SetActive(false);
  continueButton->clicked.Set(this, &Section::OnContinueClicked);
}

void Section::OnStartNextLevel() {
  Round::_entryType = QZRMainControllerEntry::specialCategories;
  Round::Instance()->InitSpecialCategories();
}

void Section::OnContinueClicked() {
  myPopup->Close(false, true);
}
