#include "games/trivia/lobby/QZRPlayButton.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/meters/TweenCoinsText.h"
#include "economy/counters/CoinCounter.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Particles.h"
#include "engine/ui/touch/Input.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/completion/QZRStarMultiplierPicker.h"
#include "games/trivia/econ/QZREcon.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/audio/WGAudioController.h"
#include "ui/stage/StagePart.h"

using This = QZRPlayButton;
static const auto described =
    Describe<This, ButtonPlayGame>("QZRPlayButton")
        .Required("entryCostText", &This::entryCostText)
        .Required("coinAnim", &This::coinAnim)
        .Required("coinFlyTo", &This::coinFlyTo)
        .Required("playTextGO", &This::playTextGO)
        .Required("playTextFtuxGO", &This::playTextFtuxGO)
        .Required("sparkles", &This::sparkles)
        .Field("costStartLevel", &This::costStartLevel)
        .Function(QZRStarMultiplierPicker::kChanged, &This::OnStarMultiChanged);
static const StagePart parts[] = {
    {kTrivia, StagePart::Motto, 0, "games/trivia/lobby/Motto"},
    {kTrivia, StagePart::RailLeft, 20, "social/tournaments/Entry"},
};

int This::entryCost() {
  return QZREcon::Get().dynamicQuizEntryCost();
}

bool This::free() const {
  return MetaGame().PlayerLevel() < costStartLevel;
}

void This::OnStart() {
  NotificationCenter::DefaultCenter()->AddObserver(this, QZRStarMultiplierPicker::kChanged);
  ButtonPlayGame::OnStart();
  useCustomSound = true;
  ShowWhetherFree();
  entryCostText->Set(entryCost());
}

void This::ShowWhetherFree() {
  playTextGO->SetActive(!free());
  playTextFtuxGO->SetActive(free());
}

// Also after each answer of the server, which may bring another level.
void This::OnStarMultiChanged() {
  ShowWhetherFree();
  if (entryCostText->CurrentTextValue() != entryCost()) entryCostText->CountUp(entryCost(), 0.2f);
}

void This::OnButtonClick() {
  if (!QZRDataParser::Instance()->CanOffer()) {  // the fee would buy nothing
    MetaGame().ShowWindow("QZROutOfQuestionsPopup", true);
    return;
  }
  if (!free() && CurrencyController::GetBalance() < entryCost())
    return WGStoreProxy::Open(TrackerPurchasePoints::Unknown,
                              {.outOfCoins = true, .showNext = true});
  button->SetInteractable(false);
  if (free()) return Enter();
  StartRoutine(Pay());
}

Routine This::Pay() {
  if (auto* const audio = WGAudioController::Instance())
    audio->sound->PlayGeneralSound(GeneralClip::CoinDeposit);
  CurrencyController::DebitBalance(entryCost(), "Start Quiz");
  coinAnim->GetParticles()->PlayParticles(coinFlyTo->worldPosition(), entryCost() / 10, false);
  sparkles->object()->SetActive(false);
  Input::SwitchOff(this);
  co_await Seconds(1.25f);
  Input::SwitchOn(this);
  Enter();
}

void This::Enter() {
  QZRMainController::_entryType = QZRMainControllerEntry::normal;
  ButtonPlayGame::OnButtonClick();
}
