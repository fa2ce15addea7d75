#include "events/spinking/SpinKingEventHandler.h"

#include "app/App.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "common/Localization.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/ui/graphics/Label.h"
#include "events/board/PlayedMode.h"
#include "events/frame/EventProgression.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/spinking/SpinKingEventUIController.h"
#include "events/spinking/WGSpinKingSlotPopup.h"
#include "net/ServerHandler.h"

using This = SpinKingEventHandler;
using Machine = SpinKingSlotMachine;

static const auto described = Describe<This, WGEventHandler>("SpinKingEventHandler");
static const LiveEvent<This> king(kWordGames, {.type = This::SPINKING_EVENT_ID,
                                               .picture = "events/spinking/machine",
                                               .color = "#8f5bd8"});
static const Step spent(kWordGames, BehaviorHooks::Get().coinsSpent, 45, [](Json& facts) {
  if (This::Instance) facts.Set("Spin King Level", This::Instance->isActive());
});

static constexpr std::string_view kKept = "spin_king_progress",
                                  kLastProgress = "spin_last_progress",
                                  kLastPopup = "last_popup_show_level", kSource = "Spin King";

class EventListItemContentSpinKing : public EventListItemContentProgressbar {
 public:
  Ref<SceneObject> maxTag;
  Ref<Label> collected;
};
static const auto describedRow =
    Describe<EventListItemContentSpinKing, EventListItemContentProgressbar>(
        "EventListItemContentSpinKing")
        .Required("maxTag", &EventListItemContentSpinKing::maxTag)
        .Required("collected", &EventListItemContentSpinKing::collected);

// ---- the bank ----

void This::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  Instance = this;
  ParseEventData();
  Machine::hackSpinType = Machine::NoReward;
  Machine::CreateSpinOutCome();  // for the reels to show
  After(0, "due", {this, &This::PayPrize});
}

// The device's copy holds, unless the server knows of more spins from elsewhere.
void This::ParseEventData() {
  const EventData economy = EventData::Economy(*myEvent), server = EventData::Progress(*myEvent);
  economy.Read("ibs", econ.InitialBaseSpins, 0, 1000);
  economy.Read("mbs", econ.MaxBankedSpins, 1, 1000);
  economy.Read("ems", econ.EventMaxSpins, 1, 1'000'000);
  const bool known = server.Read("spins", _bankedSpins, 0, 1000);
  server.Read("span", span, 0, 1'000'000);

  const EventData kept(EventProgression::ReadKey(kKept));
  if (kept && kept.Get("run", 0) == myEvent->id) {
    kept.Read("due", prizeDue_, Machine::NoReward, Machine::Food);
    if (kept.Get("span", 0) < span ||
        kept.Get("span", 0) + kept.Get("spins", 0) < span + _bankedSpins)
      return;
    kept.Read("spins", _bankedSpins, 0, 1000);
    kept.Read("span", span, 0, 1'000'000);
  } else if (!known && myEvent->eventData.Has("progress")) {
    _bankedSpins = econ.InitialBaseSpins;
    SendSpinsAmountToServer();
  }
}

void This::Save() const {
  EventProgression::WriteKey(kKept, Json()
                                        .Set("run", myEvent->id)
                                        .Set("spins", _bankedSpins)
                                        .Set("span", span)
                                        .Set("due", prizeDue_));
}

void This::SendSpinsAmountToServer() {
  Save();
  GameEventsManager::Instance()->PutUpdate(myEvent->id,
                                           Json()
                                               .Set("bucket", App::Player()->playerBucket)
                                               .Set("spins", _bankedSpins)
                                               .Set("span", span));
}

void This::HandleSpinPieceCollected() {
  isGotSpinInLevel = true;
  if (!isBankedSpinsMax()) ++_bankedSpins;
  SendSpinsAmountToServer();
  UpdateProgress();
}

SpinKingOutCome This::Spin() {
  PayPrize();
  const SpinKingOutCome outcome = Machine::CreateSpinOutCome();
  prizeDue_ = outcome.SType;
  if (_bankedSpins > 0) {
    --_bankedSpins;
    ++span;
    SendSpinsAmountToServer();
    UpdateProgress();
  }
  return outcome;
}

void This::PayPrize() {
  if (prizeDue_ == Machine::NoReward) return;
  const SpinKingOutCome prize =
      Machine::outComesConfig[std::exchange(prizeDue_, Machine::NoReward)];
  Save();
  Player& player = *App::Player();
  const Json facts = Json().Set("Spin Balance", _bankedSpins);
  const PetCardRewards* const pets = PetCardRewards::OfThisGame();
  if (prize.SType == Machine::Apples) {
    VazezeZudozaZuvivir::Instance()->CreditBalance(prize.Reward, kSource, false, {}, false, facts);
  } else if (prize.SType == Machine::Food) {
    player.AddPetsFood(prize.Reward, kSource, {}, nullptr, facts);
  } else if (prize.SType == Machine::Cards && pets) {
    petCard = pets->GetRandomPet();
    pets->RewardPetCards(prize.Reward, petCard, kSource, {});
  } else {
    player.AddCredits(prize.Reward, kSource, {}, facts);
  }
  player.SaveState();
}

int This::LastProgressTimestamp() {
  return Prefs::GetInt(kLastProgress);
}

void This::UpdateProgress() {
  Prefs::SetInt(kLastProgress, static_cast<int>(ServerHandler::UnixServerTime()));
  WGEventHandler::UpdateProgress();
}

// ---- levels ----

bool This::IsEventExpired() const {
  return DateTimeCheat::UtcNow() >= std::min(myEvent->timeEnd, myEvent->timeExpire);
}

bool This::PlayingChallenge() const {
  return SceneDictator::IsInGameScene() &&
         PlayedMode::Now().mode == GameplayMode::NormalProgression &&
         span + _bankedSpins < econ.EventMaxSpins && !isBankedSpinsMax();
}

void This::OnWordRegionLoaded() {
  isGotSpinInLevel = false;
  Board().UpdateSpinCollectionUI();
}

int This::GetMovingWordIndex() {
  return Board().spinWordIndex();
}

SpinKingEventUIController& This::Board() {
  auto* const board = Get<SpinKingEventUIController>();
  return board ? *board : *object()->Add<SpinKingEventUIController>();
}

void This::OnLevelComplete(int) {
  const int level = MetaGame().PlayerLevel();
  if (_bankedSpins != econ.MaxBankedSpins) return;
  if (level < Prefs::GetInt(kLastPopup, level - econ.LevelsShowPopup) + econ.LevelsShowPopup)
    return;
  ShowSlotPopup(true);
  Prefs::SetInt(kLastPopup, level);
}

void This::AppendLevelCompleteData(Json& facts) {
  if (isActive()) facts.Set("Spins Earned", isGotSpinInLevel).Set("Spin Balance", _bankedSpins);
}

// ---- buttons and windows ----

void This::OnMainMenuButtonPressed(bool) {
  EventCompleted() ? UpdateProgress() : ShowSlotPopup(false);
}

void This::ShowSlotPopup(bool levelComplete) {
  if (auto* const popup = MetaGame().ShowPanelryMonolith<WGSpinKingSlotPopup>(true))
    popup->SetPlayFromLevelComplete(levelComplete);
}

bool This::ShouldShowInDailyChallenge(bool state) {
  return !state && PlayedMode::Now().mode != GameplayMode::CategoryPacks;
}

std::string This::GetEventDisplayName() {
  return Localization::Localize("spin_king_upper", "SPIN KING");
}

std::optional<EventProgress> This::GetProgressBar() {
  return EventProgress::Of(_bankedSpins, econ.MaxBankedSpins);
}

void This::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (EventCompleted()) return;
  auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentSpinKing>();
  if (!row) return;
  row->collected->SetText(GetProgressBar()->text);
  row->maxTag->SetActive(isBankedSpinsMax());
  row->SetupSlider(Format("{0}%", 100 * _bankedSpins / econ.MaxBankedSpins),
                   GetProgressBar()->value);
}
