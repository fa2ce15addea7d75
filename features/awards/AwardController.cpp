/*
 * Finds the next award that it can show, puts it into a message window and hands it over when the
 * player answers. FetchAwards is the centre: new awards, loaded scenes and the return to the app
 * lead to it, and most answers come back to it for the next message. It sets current_award and
 * popup_, on which the methods that show and collect rely. Tell and AddAwards put awards of their
 * own into the ServerHandler's list, so these take the same path as those from the server.
 */
#include "features/awards/AwardController.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/GameplayBehavior.h"
#include "app/due/SettledIds.h"
#include "app/due/Winnings.h"
#include "app/econ/CurrencyController.h"
#include "app/player/Deeds.h"
#include "app/player/Ledger.h"
#include "app/scenes/SceneDictator.h"
#include "app/timing/TrueTime.h"
#include "common/AmountText.h"
#include "common/ForeignText.h"
#include "common/Localization.h"
#include "device/notifications/TappedNotification.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Clock.h"
#include "engine/data/Log.h"
#include "engine/ui/graphics/Label.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

#include <algorithm>
#include <utility>

DESCRIBE(AwardController, Component) {}
static const GameManager<AwardController> manager(kAllGames, "Awards", 80);
static const Step arrived(kAllGames, ServerHandler::AwardsArrived(), 0, [] {
  if (auto* const awards = AwardController::Instance()) awards->HandleUpdateFromServer();
});
// A notification can be tapped only once, so each counts as a link of its own.
static const Step tapped(kAllGames, TappedNotification::Followed(), 0, [](const Json& data) {
  if (data.Has("credits"))
    AwardController::AddAwards({{{"credits", data["credits"].Int()}}},
                               Concat("notification ", Clock::utcNow().unixMilliseconds()));
});

// ---- looking for them ----

void AwardController::InitKestrelSingleton() {
  // FetchAwards gives up in the Bootstrap scene without setting a timer, so the next loaded scene
  // has to start it again.
  SceneDictator::Instance()->OnSceneLoaded.Add(this, [this](SceneType) { FetchSoon(); });
  FetchSoon();
}

void AwardController::FetchSoon(float seconds) {
  After(seconds, "fetch", [this] { FetchAwards(); });
}

// Null marks a kind that this code does not know. Next passes over such an award, so it does not
// block those behind it.
AwardController::Show AwardController::ShowOf(std::string_view kind) {
  if (kind == AwardType::CREDITS) return &AwardController::ShowCoinAward;
  if (kind == AwardType::GEMS) return &AwardController::ShowGemsAward;
  if (kind == AwardType::PETS_FOOD) return &AwardController::ShowPetsAward;
  if (kind == AwardType::NO_ADS) return &AwardController::ShowNoAdsAward;
  if (kind == AwardType::LEVEL) return &AwardController::ShowLevelAward;
  if (kind == AwardType::NAME_CHANGE) return &AwardController::ShowNewNameAward;
  if (kind == AwardType::WON_BEFORE) return &AwardController::ShowWonBefore;
  if (kind == AwardType::NEWS) return &AwardController::ShowToldNews;
  return nullptr;
}

// The awards of the ServerHandler come first, in their order, and abandoned winnings only when
// none of them can be shown. In a level news and winnings are held back, but not in a game without
// a lobby. The award made up for winnings carries just the id of the first prize; ShowWonBefore
// gathers the contents.
std::optional<Award> AwardController::Next() {
  const bool inLevel = SceneDictator::IsInGameScene() && StartPopups::HasLobby();
  for (const Award& award : ServerHandler::Instance()->Awards())
    if (ShowOf(award.kind) && !(inLevel && award.kind == AwardType::NEWS)) return award;
  if (inLevel) return {};
  const std::vector<WonPrize> won = Winnings::Abandoned();
  if (won.empty()) return {};
  return Award{.id = won.front().id, .kind = std::string(AwardType::WON_BEFORE)};
}

// Whatever prompt it asks for, there is nothing to do but to read it.
static void TakeNotices() {
  for (const MessageParams& notice : ServerHandler::ParsedMessages()) {
    // Stored as an award before it is popped, so that the notice is in one of the two lists at
    // every moment.
    AwardController::Tell(
        {}, notice.Localize ? Localization::Localize(notice.Message) : notice.Message);
    ServerHandler::PopFirstMessage();
  }
}

bool AwardController::FetchAwards() {
  if (SceneDictator::GetActiveSceneType() == SceneType::Bootstrap) return false;
  TakeNotices();
  const std::optional<Award> next = Next();
  if (!next && !TrueTime::IsKnown()) FetchSoon(0.25f);  // then more may be due
  if (!next) return true;
  if (popup_ && *next == current_award) return false;  // its coins may be flying
  // It comes to lobby or level, not into a store or mini-game. There is one message window, and
  // another message may be in it, shown or waiting its turn.
  const auto* const windows = WGWindowManager::Instance();
  const bool inCharge = windows && WindowRoutes::Windows().Find() == windows;
  // These tests count only while no message of our own is open. After an answer popup_ is still
  // set, and the next award moves straight into the same window.
  if (!popup_ &&
      (!inCharge || windows->HasQueuedWindows() || StartPopups::IsPlayerBusy() || IsTooEarly()())) {
    FetchSoon(0.25f);
    return false;
  }
  // Both fields must be set before the Show method runs, since it reads the award and fills the
  // window.
  current_award = *next;
  popup_ = MetaGame().ShowPanelryMonolith<WGMessagePopup>();
  if (!popup_) return false;
  (this->*ShowOf(current_award.kind))();
  // Another message that comes with the arrival takes the window over. This one then follows it.
  Every(0.25f, "displaced", [this, own = std::string(popup_->message->text())] {
    if (popup_ && popup_->message->text() == own) return;
    CancelTimer("displaced");
    // If the window is gone, popup_ is null and the watch just ends. If it now holds another text,
    // popup_ has to be let go first; otherwise FetchAwards would take the award for the one on
    // show and return at once.
    if (std::exchange(popup_, nullptr)) FetchAwards();
  });
  return false;
}

// ---- the messages ----

void AwardController::ShowCoinAward() {
  // The number only picks the wording here: 1 takes the singular, 50 the plural. The {0} stays in
  // the text until ShowGift fills it in.
  ShowGift(Localization::Localize("you_have_been_gifted", "You have been gifted\n{0} coins!",
                                  "You have been gifted\n{0} coin!", current_award.amount.ToInt()));
}

void AwardController::ShowGemsAward() {
  ShowGift(Localization::Localize("you_have_been_gifted_gems", "You have been gifted\n{0} gems!",
                                  "You have been gifted\n{0} gem!", current_award.amount.ToInt()));
}

void AwardController::ShowPetsAward() {
  ShowGift(Localization::Localize(
      "you_have_been_gifted_pets_food", "You have been gifted\n{0} pet supplies!",
      "You have been gifted\n{0} pet supply!", current_award.amount.ToInt()));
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
                  "\n", ForeignText(current_award.text)),
           &AwardController::OnClick_Collect);
}

// The title is the first line.
void AwardController::ShowToldNews() {
  const std::string& text = current_award.text;
  // "Sale\nAll week" gives the title "Sale" and the message "All week". Without a line break find
  // returns npos, which min turns into the length, so the whole text is the title and the message
  // is empty.
  const size_t end = std::min(text.find('\n'), text.size());
  ShowNews(text.substr(0, end), Trim(text.substr(end)), &AwardController::OnClick_HasRead);
}

static bool IsPlayedFor(const WonPrize& prize) {
  return std::ranges::any_of(prize.things,
                             [](const auto& thing) { return Rewards::IsPlayedFor(thing.first); });
}

// What was won in one thing, such as a level's prize and an event's share of it, comes in one
// message. What is played for comes alone, as the player leaves the message for it.
static std::vector<WonPrize> WonTogether() {
  std::vector<WonPrize> won = Winnings::Abandoned();
  // A copy, because erase_if moves the elements of the list while the test still compares with it.
  const WonPrize first = won.empty() ? WonPrize() : won.front();
  std::erase_if(won, [&first](const WonPrize& prize) {
    // The first prize stays by its id in any case. If the first and third were won in one thing
    // and the second in another, the first and third remain, unless one of them is played for;
    // then the first is alone.
    const bool together = prize.wonIn == first.wonIn && !IsPlayedFor(first) && !IsPlayedFor(prize);
    return prize.id != first.id && !together;
  });
  return won;
}

void AwardController::ShowWonBefore() {
  WonPrize all;
  toldOf_.clear();
  for (const WonPrize& prize : WonTogether()) {
    all.wonIn = prize.wonIn;
    for (const auto& [type, amount] : prize.things) all.Add(type, amount);
    // Collect_Won_Before gives just these ids, so a prize that turns up while the message is open
    // is not handed over untold.
    toldOf_.push_back(prize.id);
  }
  std::string text = Localization::Localize("still_yours", "This is still yours:");
  for (const auto& [type, amount] : all.things) {
    const auto [id, many, one] = Rewards::WordsFor(type);
    // Some types may have no singular wording; those use the plural even for 1.
    const bool single = amount == 1 && !one.empty();
    const std::string words = Localization::Localize(id, single ? one : many, single);
    text += "\n" + Format(words, AmountText(amount));
  }
  popup_->SetupMessage(all.wonIn, text, {true, false},
                       {Localization::Localize("collect_upper", "COLLECT")}, false,
                       {{this, &AwardController::Collect_Won_Before}});
  popup_->ShowGift();
}

void AwardController::ShowGift(const std::string& message) {
  const Decimal& amount = current_award.amount;
  popup_->SetupMessage(
      Localization::Localize("award_upper", "AWARD"), Format(message, AmountText(amount)),
      {true, false}, {Localization::Localize("collect_upper", "COLLECT")}, false,
      {{this, &AwardController::OnClick_Collect}},
      Gameplay().ShowCoinCollectOnServerCoinAwardPopup() ? amount : -1, current_award.kind);
  popup_->ShowGift();
}

void AwardController::ShowNews(const std::string& title, const std::string& message,
                               bool (AwardController::*answered)()) {
  popup_->SetupMessage(title, message, {true, false}, {Localization::Localize("ok_upper", "OK")},
                       false, {{this, answered}}, -1, AwardType::CREDITS);
}

// ---- cashing ----

bool AwardController::OnClick_Collect() {
  // Cashing comes before the search for the next award. One that was still in the list would be
  // found again, taken for the one on show, and keep the message open.
  ServerHandler::Instance()->CashOutAward(current_award.id);
  CurrencyController::HandleBalanceChanged(CurrencyType::credits);
  CurrencyController::HandleBalanceChanged(CurrencyType::gems);
  return FetchAwards();
}

bool AwardController::OnClick_HasRead() {
  // A named local lives to the end of the method and so covers the cashing in OnClick_Collect; an
  // unnamed temporary would end on this line.
  const Deeds::TimePasses readingIsNoDeed;
  return OnClick_Collect();
}

bool AwardController::Collect_Won_Before() {
  for (const std::string& told : toldOf_) Winnings::Give(told);
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
  // A prize that is still found after Give goes to PlayOne. The one id is enough, as WonTogether
  // leaves a prize that is played for alone in its message.
  if (!Winnings::Find(current_award.id)) return FetchAwards();
  if (!Winnings::PlayOne(current_award.id)) return true;
  popup_ = nullptr;  // it gives way to the game, and whatever else there is waits for its end
  FetchAwards();
  return true;
}

bool AwardController::Collect_New_Level() {
  // Outside a level this is an award like the others. In a level the message closes without a look
  // for the next one, which waits for a later call of FetchAwards, such as that after a scene
  // load.
  if (MetaGame().getActiveSceneType() != SceneType::Game) return OnClick_Collect();
  MetaGame().OnLevelAwarded();
  ServerHandler::Instance()->CashOutAward(current_award.id);
  return true;
}

// ---- from the game itself ----

bool AwardController::Tell(std::string_view title, std::string_view text, const std::string& id) {
  const std::vector<Award> waiting = ServerHandler::Awards();
  // News is refused both when the ledger has its id and while an award with that id still waits
  // for its answer.
  if (Ledger::Has(Concat("award ", id)) || std::ranges::count(waiting, id, &Award::id))
    return false;
  Award news = GenerateAwardFromPair({{std::string(AwardType::NEWS), 0}});
  // News without an id keeps the fresh one it was generated with, so the same text can be told
  // twice.
  if (!id.empty()) news.id = id;
  news.text = Concat(title, "\n", text);
  ServerHandler::Instance()->AddAward(news);
  // Before the controller exists the news simply stays in the list, and the fetch in
  // InitKestrelSingleton finds it.
  if (AwardController* const awards = Instance()) awards->FetchSoon();
  return true;
}

// ---- from links ----

static Decimal MostForALink(std::string_view kind) {
  if (kind == AwardType::CREDITS) return 1000;
  if (kind == AwardType::GEMS) return 100;
  if (kind == AwardType::PETS_FOOD) return 10;
  // 30 * 24 * 3600 is 2,592,000 seconds, or 30 days. A kind that is not named here gets 0, which
  // AddAwards refuses.
  return kind == AwardType::NO_ADS ? 30 * 24 * 3600 : 0;  // seconds, which the link itself grants
}

static const SettledIds followedLinks("awards_links", 5000);

void AwardController::AddAwards(const std::vector<ConsumableAmountPair>& awards,
                                std::string_view link) {
  // The link is settled as a whole before its pairs are looked at, so one whose pairs are refused
  // gets no second try either.
  if (!followedLinks.Add(link)) return;
  for (const ConsumableAmountPair& pair : awards) {
    Award award = GenerateAwardFromPair(pair);
    // The kind keeps the pairs of one link apart: link "abc" with credits and gems gives "abc
    // credits" and "abc gems".
    award.id = Concat(link, " ", pair.Key);  // the same on each device that follows it
    // 5000 credits become 1000, and 2.9 gems become 2. Half a gem is cut to 0 and refused below,
    // as is a negative amount.
    award.amount = std::min(pair.Value.Truncate(), MostForALink(pair.Key));
    if (award.amount > 0) {
      ServerHandler::Instance()->AddAward(award);
    } else {
      Log::Warning("A link cannot give ", pair.Value, " ", pair.Key);
    }
  }
  if (AwardController* const controller = Instance()) controller->FetchSoon();
}

Award AwardController::GenerateAwardFromPair(const ConsumableAmountPair& pair) {
  return {.id = ServerHandler::NewAwardId(), .kind = pair.Key, .amount = pair.Value};
}
