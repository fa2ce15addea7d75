#include "events/spinking/SpinKingEventHandler.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/SameDraw.h"
#include "app/due/Winnings.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "common/resources/MoldkitsFromFolder.h"
#include "engine/ui/graphics/Label.h"
#include "events/board/PlayedMode.h"
#include "events/frame/GameEventsManager.h"
#include "events/frame/LiveEvent.h"
#include "events/frame/kit/Chances.h"
#include "events/frame/kit/EventData.h"
#include "events/frame/kit/PetCardRewards.h"
#include "events/frame/list/EventListItemContent.h"
#include "events/spinking/SpinKingEventUIController.h"
#include "events/spinking/WGSpinKingSlotPopup.h"
#include "words/levels/PlayingLevel.h"

DESCRIBE(SpinKingEventHandler, WGEventHandler) {
  Field("spins", &Described::_bankedSpins).Mark("kept").Mark("least", "0").Mark("most", "1000");
  Field("span", &Described::span).Mark("kept").Mark("least", "0").Mark("most", "1000000");
  Field("due", &Described::prizeDue).Mark("kept").Mark("number");
  Field("amount", &Described::amountDue).Mark("kept").Mark("least", "0");
  Field("due_by", &Described::dueBy).Mark("kept");
}
static const LiveEvent<SpinKingEventHandler> king(kWordGames,
                                                  {.type = SpinKingEventHandler::SPINKING_EVENT_ID,
                                                   .name = LocalizedText("spin_king_upper",
                                                                         "SPIN KING"),
                                                   .picture = "events/spinking/machine",
                                                   .color = "#8f5bd8"});
static const Step spent(kWordGames, BehaviorHooks::Get().coinsSpent, 45, [](Json& facts) {
  if (SpinKingEventHandler::Instance)
    facts.Set("Spin King Level", SpinKingEventHandler::Instance->isActive());
});

static constexpr std::string_view kLastLevel = "spin_king_last_level",
                                  kLastPopup = "last_popup_show_level", kSource = "Spin King";

class EventListItemContentSpinKing : public EventListItemContentProgressbar {
 public:
  Ref<SceneObject> maxTag;
  Ref<Label> collectedSpinAmount;

  void SetupCollectedSpins(const std::string& amount, bool isMax) {
    collectedSpinAmount->SetText(amount);
    maxTag->SetActive(isMax);
  }
};
DESCRIBE(EventListItemContentSpinKing, EventListItemContentProgressbar) {
  REQUIRED(maxTag, collectedSpinAmount);
}

// ---- the bank ----

void SpinKingEventHandler::Init(const EventRecord& record) {
  WGEventHandler::Init(record);
  ParseEventData();
  SpinKingSlotMachine::CreateSpinOutCome();  // for the reels to show
  After(0, "due", Action(this, [this] { PayPrize(); }));
}

// The device's copy holds, unless the server knows of more spins from elsewhere.
void SpinKingEventHandler::ParseEventData() {
  const EventData economy = EventData::Economy(*myEvent), server = EventData::Progress(*myEvent);
  economy.Read("ibs", econ.InitialBaseSpins, 0, 1000);
  economy.Read("mbs", econ.MaxBankedSpins, 1, 1000);
  economy.Read("ems", econ.EventMaxSpins, 1, 1'000'000);
  const bool known = server.Read("spins", _bankedSpins, 0, 1000);
  server.Read("span", span, 0, 1'000'000);

  const int serverSpins = _bankedSpins, serverSpan = span;
  const bool isKept = kept_.LoadFor(*myEvent);
  if (!isKept || span < serverSpan || span + _bankedSpins < serverSpan + serverSpins) {
    _bankedSpins = serverSpins, span = serverSpan;
    Chances::Take(SPINKING_EVENT_ID, server.json()["ids"]);
  }
  if (Ledger::Has(dueBy)) prizeDue = SpinKingSlotMachine::NoReward;
  const bool isNew = !isKept && !known && myEvent->eventData.Has("progress");
  if (isNew) _bankedSpins = econ.InitialBaseSpins;
  const std::string won = Concat(run, " ", span + _bankedSpins);
  const int left = Chances::Keep(SPINKING_EVENT_ID, _bankedSpins, won);
  span += std::exchange(_bankedSpins, left) - left;
  if (isNew) SendSpinsAmountToServer();
}

void SpinKingEventHandler::SendSpinsAmountToServer() {
  Chances::Keep(SPINKING_EVENT_ID, _bankedSpins);
  Save();
  GameEventsManager::Instance()->PutUpdate(myEvent->id,
                                           Json()
                                               .Set("bucket", App::Player()->playerBucket)
                                               .Set("spins", _bankedSpins)
                                               .Set("ids", Chances::Ids(SPINKING_EVENT_ID))
                                               .Set("span", span));
}

void SpinKingEventHandler::HandleSpinPieceCollected() {
  isGotSpinInLevel = true;
  if (!isBankedSpinsMax()) ++_bankedSpins;
  SendSpinsAmountToServer();
  UpdateProgress();
}

SpinKingOutCome SpinKingEventHandler::Spin() {
  PayPrize();
  dueBy = Chances::Next(SPINKING_EVENT_ID);
  const SameDraw draw(dueBy);
  SpinKingOutCome won;
  do won = SpinKingSlotMachine::CreateSpinOutCome();
  while (!CanBeWon(won.SType) &&
         SpinKingSlotMachine::hackSpinType == SpinKingSlotMachine::NoReward);
  prizeDue = won.SType, amountDue = won.Reward;
  if (prizeDue == SpinKingSlotMachine::NoReward) Ledger::NoteHad(dueBy);
  if (_bankedSpins > 0) {
    --_bankedSpins;
    ++span;
    SendSpinsAmountToServer();
    UpdateProgress();
  }
  Save();
  return won;
}

bool SpinKingEventHandler::CanBeWon(SpinKingSlotMachine::SpinType type) {
  return (type != SpinKingSlotMachine::Cards && type != SpinKingSlotMachine::Food) ||
         PetCardRewards::OfThisGame();
}

static std::string_view RewardOf(SpinKingSlotMachine::SpinType type) {
  switch (type) {
    case SpinKingSlotMachine::Apples:
      return "golden_won";
    case SpinKingSlotMachine::Cards:
      return "pet_cards";
    case SpinKingSlotMachine::Food:
      return "pets_food";
    case SpinKingSlotMachine::Gems:
      return "gems_won";
    default:
      return "credits";
  }
}

void SpinKingEventHandler::PayPrize(std::string_view petCard) {
  if (prizeDue == SpinKingSlotMachine::NoReward) return;
  const auto [type, amount] = std::pair(prizeDue, amountDue);
  const Ledger::Once once(dueBy);
  MarkEventRewarded();
  const Json facts = Json().Set("Spin Balance", _bankedSpins);
  if (type != SpinKingSlotMachine::Cards)
    Rewards::Give(RewardOf(type), amount, {kSource, {}, facts});
  else if (const PetCardRewards* const pets = PetCardRewards::OfThisGame())
    pets->RewardPetCards(amount, petCard, kSource, {}, facts);
}

WonPrize SpinKingEventHandler::Owes() {
  WonPrize prize{.source = std::string(kSource), .once = dueBy};
  if (prizeDue != SpinKingSlotMachine::NoReward) prize.Add(RewardOf(prizeDue), amountDue);
  return prize;
}

void SpinKingEventHandler::MarkEventRewarded() {
  prizeDue = SpinKingSlotMachine::NoReward, amountDue = 0;
  Save();
}

// ---- levels ----

bool SpinKingEventHandler::PlayingChallenge() const {
  return SceneDictator::IsInGameScene() &&
         PlayedMode::Now().mode == GameplayMode::NormalProgression &&
         span + _bankedSpins < econ.EventMaxSpins && !isBankedSpinsMax();
}

int SpinKingEventHandler::LastLevel() {
  return Prefs::GetInt(kLastLevel);
}

bool SpinKingEventHandler::IsSolvingInProgress() {
  return LastLevel() == PlayingLevel::GetCurrentPlayerLevelNumber();
}

void SpinKingEventHandler::SaveEventProgress() {
  Prefs::SetInt(kLastLevel, PlayingLevel::GetCurrentPlayerLevelNumber());
}

void SpinKingEventHandler::OnWordRegionLoaded() {
  isGotSpinInLevel = false;
  if (SpinKingEventUIController* const board = SpinKingEventUIController::OfThisLevel())
    board->UpdateSpinCollectionUI();
}

void SpinKingEventHandler::OnValidWordSubmitted(Word) {
  RemovePieceWhenExpired();
  if (SpinKingEventUIController::Instance())
    SpinKingEventUIController::Instance()->ShiftSpinPiece();
}

void SpinKingEventHandler::RemovePieceWhenExpired() {
  if (!IsEventExpired()) return;
  if (SpinKingEventUIController::Instance())
    SpinKingEventUIController::Instance()->DestroySpinPiece();
  UpdateProgress();
}

// Also before the piece is back on the board: nothing else may take its line.
int SpinKingEventHandler::GetMovingWordIndex() {
  const bool stands = IsSolvingInProgress() && SpinKingEventUIController::IsSpinPieceAvailable() &&
                      !SpinKingEventUIController::obtainedSpinPiece();
  return stands && PlayingChallenge() ? SpinKingEventUIController::spinWordIndex() : -1;
}

int SpinKingEventHandler::lastPopupShowLevel() const {
  if (!Prefs::HasKey(kLastPopup))
    Prefs::SetInt(kLastPopup, MetaGame().PlayerLevel() - econ.LevelsShowPopup - 10);
  return Prefs::GetInt(kLastPopup);
}

void SpinKingEventHandler::OnLevelComplete(int) {
  const int level = MetaGame().PlayerLevel();
  if (_bankedSpins != econ.MaxBankedSpins || level < lastPopupShowLevel() + econ.LevelsShowPopup)
    return;
  if (auto* const popup = ShowSlotPopup()) popup->SetPlayFromLevelComplete(true);
  Prefs::SetInt(kLastPopup, level);
}

void SpinKingEventHandler::AppendLevelCompleteData(Json& facts) {
  if (isActive()) facts.Set("Spins Earned", isGotSpinInLevel).Set("Spin Balance", _bankedSpins);
}

// ---- buttons and windows ----

void SpinKingEventHandler::OnMainMenuButtonPressed(bool) {
  if (EventCompleted()) return UpdateProgress();
  if (auto* const popup = ShowSlotPopup()) popup->SetPlayFromLevelComplete(false);
}

WGSpinKingSlotPopup* SpinKingEventHandler::ShowSlotPopup() {
  return MetaGame().ShowNext<WGSpinKingSlotPopup>();
}

bool SpinKingEventHandler::ShouldShowInDailyChallenge(bool state) {
  return !state && PlayedMode::Now().mode != GameplayMode::CategoryPacks;
}

std::optional<EventProgress> SpinKingEventHandler::GetProgressBar() {
  return EventProgress::Of(_bankedSpins, econ.MaxBankedSpins);
}

void SpinKingEventHandler::LoadEventListItemContent(MoldkitsFromFolder& loader) {
  if (EventCompleted()) return;
  auto* const row = loader.LoadStrictlyTypeNamedMoldkit<EventListItemContentSpinKing>();
  if (!row) return;
  row->SetupCollectedSpins(GetProgressBar()->text, isBankedSpinsMax());
  row->SetupSlider(Format("{0}%", 100 * _bankedSpins / econ.MaxBankedSpins),
                   GetProgressBar()->value);
}
