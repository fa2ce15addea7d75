#include "features/awards/AwardController.h"

#include "app/SceneManagers.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Prefs.h"
#include "app/scenes/SceneDictator.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "device/notifications/TappedNotification.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/ui/graphics/Label.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/KVQWindowManager.h"

#include <algorithm>

DESCRIBE(AwardController, Component) {}
static const GameManager<AwardController> manager(kAllGames, "Awards", 80);
static const Step arrived(kAllGames, ServerHandler::AwardsArrived(), 0, [] {
  if (auto* const awards = AwardController::Instance()) awards->HandleUpdateFromServer();
});
// A notification can be tapped only once, so each counts as a link of its own.
static const Step tapped(kAllGames, TappedNotification::Followed(), 0, [](const Json& data) {
  if (auto* const awards = AwardController::Instance(); awards && data.Has("credits"))
    awards->AddAwards({{{"credits", data["credits"].Int()}}},
                      Concat("notification ", Clock::utcNow().unixMilliseconds()));
});

// ---- looking for them ----

void AwardController::InitKestrelSingleton() {
  // A moment later, when the scene has its windows.
  const auto fetchSoon = [this] { After(0, "fetch", [this] { FetchAwards(); }); };
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [fetchSoon](SceneType) { fetchSoon(); });
  fetchSoon();
}

void AwardController::OnPause(bool paused) {
  if (!paused) FetchAwards();
}

AwardController::Show AwardController::ShowOf(std::string_view kind) {
  if (kind == AwardType::CREDITS) return &AwardController::ShowCoinAward;
  if (kind == AwardType::GEMS) return &AwardController::ShowGemsAward;
  if (kind == AwardType::PETS_FOOD) return &AwardController::ShowPetsAward;
  if (kind == AwardType::NO_ADS) return &AwardController::ShowNoAdsAward;
  if (kind == AwardType::LEVEL) return &AwardController::ShowLevelAward;
  if (kind == AwardType::NAME_CHANGE) return &AwardController::ShowNewNameAward;
  return nullptr;
}

bool AwardController::FetchAwards() {
  if (SceneDictator::GetActiveSceneType() == SceneType::Bootstrap) return false;
  const std::vector<Award>& pending = ServerHandler::Instance()->Awards();
  const auto first = std::ranges::find_if(
      pending, [](const Award& award) { return ShowOf(award.kind) != nullptr; });
  if (first == pending.end()) return true;
  if (popup_ && *first == current_award) return false;  // its coins may be flying
  // There is one message window, and another message may be in it, shown or waiting its turn.
  if (const auto* const windows = dynamic_cast<WindowQueue*>(WindowRoutes::Windows().Find());
      !popup_ && windows && windows->HasQueuedWindows()) {
    After(0.25f, "fetch", [this] { FetchAwards(); });
    return false;
  }
  current_award = *first;
  popup_ = MetaGame().ShowPanelryMonolith<WGMessagePopup>(false);
  if (popup_) (this->*ShowOf(current_award.kind))();
  return false;
}

// ---- the messages ----

void AwardController::ShowCoinAward() {
  ShowGift(Localization::Localize("you_have_been_gifted", "You have been gifted\n{0} coins!"));
}

void AwardController::ShowGemsAward() {
  ShowGift(Localization::Localize("you_have_been_gifted_gems", "You have been gifted\n{0} gems!"));
}

void AwardController::ShowPetsAward() {
  ShowGift(Localization::Localize("you_have_been_gifted_pets_food",
                                  "You have been gifted\n{0} pet supplies!"));
}

void AwardController::ShowNoAdsAward() {
  ShowNews(Localization::Localize("no_more_ads_upper", "NO MORE ADS"),
           Localization::Localize("you_now_have_no_ads_time",
                                  "You now have some no-ads time.\n\nThank you for your support!"),
           &AwardController::OnClick_Collect);
}

void AwardController::ShowLevelAward() {
  ShowNews(
      Localization::Localize("level_award_upper", "LEVEL AWARD"),
      Localization::Localize("level_progress_changed", "Your level progress has been changed!"),
      &AwardController::Collect_New_Level);
}

void AwardController::ShowNewNameAward() {
  ShowNews(Localization::Localize("name_changed_upper", "NAME CHANGED"),
           Concat(Localization::Localize("name_changed_desc", "Your name has been changed to:"),
                  "\n", current_award.text),
           &AwardController::OnClick_Collect);
}

void AwardController::ShowPicture(bool shown) {
  SceneObject* const text = popup_->message->object();
  if (shown && !picture_) {
    picture_ = Resources::Make("features/awards/head", text->parent());
    picture_->SetIndex(text->index());
  }
  if (picture_) picture_->SetActive(shown);
}

void AwardController::ShowGift(const std::string& message) {
  ShowPicture(true);
  const Decimal& amount = current_award.amount;
  popup_->SetupMessage(
      Localization::Localize("award_upper", "AWARD"), Format(message, AmountText(amount)),
      {true, false}, {Localization::Localize("collect_upper", "COLLECT")}, false,
      {{this, &AwardController::OnClick_Collect}},
      Gameplay().ShowCoinCollectOnServerCoinAwardPopup() ? amount : -1, current_award.kind);
}

void AwardController::ShowNews(const std::string& title, const std::string& message,
                               bool (AwardController::*answered)()) {
  ShowPicture(false);
  popup_->SetupMessage(title, message, {true, false}, {Localization::Localize("ok_upper", "OK")},
                       false, {{this, answered}}, -1, AwardType::CREDITS);
}

// ---- cashing ----

bool AwardController::OnClick_Collect() {
  ServerHandler::Instance()->CashOutAward(current_award.id);
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  CurrencyController::HandleBalanceChanged(CurrencyType::gems);
  return FetchAwards();
}

bool AwardController::Collect_New_Level() {
  if (MetaGame().getActiveSceneType() != SceneType::Game) return OnClick_Collect();
  MetaGame().OnLevelAwarded();
  ServerHandler::Instance()->CashOutAward(current_award.id);
  return true;
}

// ---- from links ----

static Decimal MostForALink(std::string_view kind) {
  if (kind == AwardType::CREDITS) return 1000;
  if (kind == AwardType::GEMS) return 100;
  if (kind == AwardType::PETS_FOOD) return 10;
  return kind == AwardType::NO_ADS ? 30 * 24 * 3600 : 0;  // seconds, which the link itself grants
}

static bool IsNew(std::string_view link) {
  constexpr std::string_view kKey = "awards_links";
  Json used = Json::Parse(Prefs::GetString(kKey)).value_or(Json());
  if (!used.IsArray()) used = Json::EmptyArray();
  if (std::ranges::find(used, Json(link)) != used.end()) return false;
  Prefs::SetString(kKey, used.Add(link).Write());
  return true;
}

void AwardController::AddAwards(const std::vector<ConsumableAmountPair>& awards,
                                std::string_view link) {
  if (!IsNew(link)) return;
  for (const ConsumableAmountPair& pair : awards) {
    Award award = GenerateAwardFromPair(pair);
    award.amount = std::min(award.amount.Truncate(), MostForALink(award.kind));
    if (award.amount > 0) {
      ServerHandler::Instance()->AddAward(award);
    } else {
      Log::Warning("A link cannot give ", pair.Value, " ", pair.Key);
    }
  }
  FetchAwards();
}

Award AwardController::GenerateAwardFromPair(const ConsumableAmountPair& pair) {
  const DateTime now = Clock::localNow();
  return {.id = Concat(now.Format("yyyy-MM-dd"), "_", now.millisecond(), "-",
                       Random().Below(999'999'999)),
          .kind = pair.Key,
          .amount = pair.Value};
}
