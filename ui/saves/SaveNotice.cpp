#include "ui/saves/SaveNotice.h"

#include "app/App.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/GameInPlay.h"
#include "app/player/Ledger.h"
#include "app/player/Player.h"
#include "app/player/WholePlayer.h"
#include "app/scenes/SceneDictator.h"
#include "app/start/AppLoader.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "economy/ads/ApplovinMaxPlugin.h"
#include "economy/purchases/Checkout.h"
#include "engine/play/Program.h"
#include "engine/play/Settings.h"
#include "engine/scene/Resources.h"
#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "net/JsonApiRequester.h"
#include "net/ServerHandler.h"
#include "ui/localization/SetLangugeFromOS.h"
#include "ui/windows/StartPopups.h"
#include "ui/windows/WGWindowManager.h"

#include <optional>

using Trouble = SettingsStore::Trouble;

static constexpr std::string_view kTemplate = "ui/saves/SaveNotice";
static constexpr double kBetweenTries = 3;    // seconds
static constexpr double kServerPatience = 8;  // seconds; then the player need not wait any longer

DESCRIBE(SaveNotice, Component) {
  REQUIRED(title, message, disk, device, quitButton, playButton, goOnButton);
  FUNCTIONS(Quit, PlayMeanwhile, GoOn);
}

// ---- when it comes ----

// Nobody loses by waiting, for the server gets both saves joined until then. So he is told at a
// rest: over no level, game or window that he is in.
static std::optional<int>& endedBefore = PerWorld();  // the level in play

void SaveNotice::BeforeLevel() {
  const auto before = std::exchange(endedBefore, GameInPlay::ended);
  if (before && GameInPlay::ended > before) WholePlayer::TellOrGoOn();
}

static const StartPopup beforeTheNextLevel(kAllGames, 1, [](Arrival& arrival) {
  if (arrival.fromMinimize) return;
  arrival.inGame ? SaveNotice::BeforeLevel() : endedBefore.reset();
  if (WholePlayer::waits() || Settings::awaitNewStart()) arrival.EndList();
});

// The notice would hide an ad, or come before he has what he pays for.
static bool IsAway() {
  const auto* const ads = ApplovinMaxPlugin::Instance();
  return Checkout::busy() || (ads && ads->showingAd());
}

// In his forest or restaurant he may stay for long, and what he builds there may be lost.
static bool IsBuilding() {
  return SceneDictator::GetActiveSceneType() == SceneType::Special &&
         !MetaGame().IsLoadingScene() && !StartPopups::IsPlayerBusy();
}

static bool HasMoreToSee() {
  const auto* const windows = WGWindowManager::Instance();
  return IsAway() || (windows && windows->HasQueuedWindows());
}

static bool IsDue() {
  return Settings::store().trouble() != Trouble::kNone || WholePlayer::isAwaited ||
         (WholePlayer::waits() && !IsAway());
}

namespace {

// Makes the notice only when it is needed, so that its art costs nothing in an ordinary run.
class SaveWatcher : public Component {
 public:
  void OnCreated() override { object()->Survive(); }
  void OnLateUpdate() override {  // what else waits until he is free comes first
    if (notice_) return;
    if (WholePlayer::joinsLater() && !HasMoreToSee()) TellAtARest();
    if (!IsDue()) return;
    notice_ = Resources::Make(kTemplate, nullptr);
    if (!notice_) return SetEnabled(false);
    notice_->Survive();
  }

 private:
  // The game goes on at home, so who builds is not taken from there without a word. There is more
  // to tell only when more is saved.
  void TellAtARest() {
    const int saved = Settings::store().flushes();
    if (StartPopups::IsFreeAtHome())
      WholePlayer::TellOrGoOn();
    else if (IsBuilding() && std::exchange(savedWhenAsked_, saved) != saved)
      WholePlayer::TellOrGoOn(false);
  }

  Ref<SceneObject> notice_;
  int savedWhenAsked_ = 0;
};

}  // namespace

static const SceneManager<SaveWatcher> watcher(kAllGames, "SaveWatcher", SceneType::Bootstrap, 0);

// The language that the player chose lies in the save, so that of the device must do.
static const Step alone(kAllGames, AppLoader::CannotStart(), 0, [] {
  SceneObject* const texts = SceneObject::Make("Localization");
  texts->Add<Localization>();
  texts->Add<SetLangugeFromOS>();
  Resources::Make(kTemplate, nullptr);
});

SaveNotice::Reason SaveNotice::CurrentReason() const {
  switch (Settings::store().trouble()) {
    case Trouble::kInUse:
      return Reason::kInUse;
    case Trouble::kCannotOpen:
      return Reason::kCannotOpen;
    case Trouble::kCannotWrite:
      return Reason::kCannotWrite;
    case Trouble::kNone:
      break;
  }
  if (WholePlayer::waits()) return Reason::kElsewhere;
  if (!WholePlayer::isAwaited) return Reason::kNone;
  const bool hopeful =
      Time::realNow() < since_ + kServerPatience && App::ApiRequester()->Reachable();
  return hopeful ? Reason::kFetching : Reason::kNoServer;
}

// ---- while it is there ----

void SaveNotice::OnCreated() {
  since_ = Time::realNow();
  nextTry_ = since_ + kBetweenTries;
  Input::TakeKeys(this, [](const KeyPress&) { return true; });
  Show(CurrentReason());
}

void SaveNotice::OnUpdate() {
  const Reason reason = CurrentReason();
  if (reason == Reason::kNone) return Close();
  if (reason != shown_) Show(reason);
  // Only a game in play is stopped: one that starts needs its time to reach the server.
  if (reason == Reason::kCannotWrite && Time::scale() > 0) {
    stoppedAt_ = Time::scale();
    Time::SetScale(0);
  }
  if (Time::realNow() >= nextTry_) TryAgain();
}

static std::string WhereItGoesOn() {
  const auto& [level, cameAlong, isBuiltHereLost, isAny] = WholePlayer::news();
  std::string text = Format(
      Localization::Localize("save_elsewhere",
                             "You have also played on another device. The game goes on from there, "
                             "at level {0}."),
      ToText(level));
  if (isBuiltHereLost)
    text += " " + Localization::Localize("save_built_here",
                                         "What you last built here is lost, but you get back "
                                         "what it cost.");
  std::string amounts;
  for (const auto& [balance, reward, good] : Ledger::kBalances) {
    const Decimal amount = cameAlong[balance].Decimal();
    if (reward.empty() || amount <= 0) continue;
    const auto [id, many, one] = Rewards::WordsFor(reward);
    const bool single = amount == 1 && !one.empty();
    amounts +=
        "\n" + Format(Localization::Localize(id, single ? one : many, single), AmountText(amount));
  }
  if (amounts.empty()) return text;
  return Concat(text, "\n\n", Localization::Localize("save_came_along", "This comes along:"),
                amounts);
}

void SaveNotice::Show(Reason reason) {
  const auto say = [this](const std::string& heading, const std::string& text) {
    title->SetText(heading);
    message->SetText(text);
  };
  const std::string cannotSave = Localization::Localize("save_cannot_upper", "CANNOT SAVE");
  const std::string damaged = Localization::Localize("save_damaged_upper", "SAVE DAMAGED");
  switch (shown_ = reason) {
    case Reason::kInUse:
      say(Localization::Localize("save_in_use_upper", "ALREADY OPEN"),
          Localization::Localize("save_in_use",
                                 "This game is already open in another window. Play on there, or "
                                 "close it and start again."));
      break;
    case Reason::kCannotOpen:
      say(cannotSave,
          Localization::Localize("save_cannot_open",
                                 "The game cannot use its save: the disk is full or read-only. "
                                 "Make some room or allow writing, then start again."));
      break;
    case Reason::kCannotWrite:
      say(cannotSave,
          Localization::Localize("save_cannot_write",
                                 "Your progress cannot be saved: the disk is full or read-only. "
                                 "Make some room, and the game goes on by itself."));
      break;
    case Reason::kFetching:
      say(damaged,
          Localization::Localize(
              "save_fetching",
              "Your save was damaged. We are getting your progress back from the server."));
      break;
    case Reason::kNoServer:
      say(damaged, Localization::Localize(
                       "save_no_server",
                       "Your save was damaged. What the server has kept comes back as soon as it "
                       "can be reached. Until then you can play from the beginning."));
      break;
    case Reason::kElsewhere:
      say(Localization::Localize("save_elsewhere_upper", "ANOTHER DEVICE"), WhereItGoesOn());
      break;
    case Reason::kNone:
      break;
  }
  const bool isElsewhere = reason == Reason::kElsewhere;
  device->SetActive(isElsewhere);
  disk->SetActive(!isElsewhere);
  goOnButton->object()->SetActive(isElsewhere);
  playButton->object()->SetActive(reason == Reason::kNoServer);
  quitButton->object()->SetActive(reason != Reason::kFetching && !isElsewhere);
}

void SaveNotice::TryAgain() {
  nextTry_ = Time::realNow() + kBetweenTries;
  Settings::store().Retry();
  if (WholePlayer::isAwaited) ServerHandler::Instance()->RequestDataFlush();
  if (shown_ == Reason::kElsewhere) Show(shown_);  // he may have got further there meanwhile
}

void SaveNotice::Close() {
  if (stoppedAt_ > 0) Time::SetScale(stoppedAt_);
  Input::LeaveKeys(this);
  object()->Destroy();
}

void SaveNotice::Quit() {
  Program::End();
}

void SaveNotice::PlayMeanwhile() {
  WholePlayer::isAwaited = 0;
}

void SaveNotice::GoOn() {
  WholePlayer::GoOn();
}
