/*
 * Shows the player's balances, bucket and level and changes them at a tap. Balance changes end in
 * BalanceChanged and level changes go through SetPlayerLevel, which save the player and post the
 * notifications that screens listen for. Single games take part through hooks(): some hooks are
 * answered by a game in place of the shared code, others run as further steps after a change. A
 * reset also clears stored settings and downloaded folders, and then leaves the app.
 */
#include "debug/pages/DebugOptions_Player.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/behavior/GameBehavior.h"
#include "app/behavior/HackBehavior.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/CurrencyController.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Deeds.h"
#include "app/player/Player.h"
#include "app/player/PlayerHooks.h"
#include "app/player/Prefs.h"
#include "app/support/CompanyDevices.h"
#include "common/AmountText.h"
#include "debug/panel/QaPanel_Instantiator.h"
#include "debug/panel/overlay/DebugMessageDisplay.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/play/Settings.h"
#include "net/ServerHandler.h"
#include "net/downloads/ImageRequest.h"

#include <algorithm>
#include <filesystem>

static const DebugPage::Entry<DebugOptions_Player> playerPage(kAllGames);
static const Step announce(kAllGames, PlayerHooks::Get().propertyChanged, 0,
                           DebugOptions_Player::NotifyPropertyChanged);

static void Post(std::string_view name) {
  NotificationCenter::DefaultCenter()->PostNotification(nullptr, name);
}

// ---- balances ----

static void BalanceChanged(CurrencyType currency) {
  // Saved first, so that whoever hears the notification finds the new balance already stored.
  App::Player()->SaveState();
  Post("UpdatePlayerStats");
  CurrencyController::HandleBalanceChanged(currency);
}

static void SetCredits(const Decimal& credits) {
  App::Player()->SetCredits(credits);
  BalanceChanged(CurrencyType::credits);
}

// Counts in hints at the price valid at the tap: at a cost of 25, ten hints add 250 credits and -1
// takes 25 away.
static auto AddHints(int hints) {
  return [hints] { SetCredits(App::Player()->credits() + App::getGameEcon()->HintCost * hints); };
}

// The percentage is what remains, not what is added: of 101 credits, 50 leaves 50 and 150 gives
// 151, as the fraction is cut off.
static auto CreditsTimes(int percent) {
  return [percent] { SetCredits((App::Player()->credits() * percent / 100).Truncate()); };
}

static auto AddGems(int amount) {
  return [amount] {
    // Takes no more than the player has: with 30 gems, -100 becomes -30 and the balance ends at 0.
    App::Player()->AddGems(std::max(amount, -App::Player()->gems()), "Not Tracked");
    BalanceChanged(CurrencyType::gems);
  };
}

// A game with a manager of its own answers in place of this.
static const Answer apples(kAllGames, DebugOptions_Player::hooks().creditApples, [](int amount) {
  // Without a manager nothing is credited, though ChangeApples still posts its notifications.
  if (auto* const manager = VazezeZudozaZuvivir::Instance())
    manager->CreditBalance(amount, "HACKS");
});

static void ChangeApples(int amount) {
  constexpr int kMost = 1'000'000'000;  // doubling must not overflow
  // Trims the amount to the room left: at 999,999,995 stars, adding 10 becomes 5. Negative amounts
  // pass unchanged while the balance is within the limit.
  amount = std::min(amount, kMost - App::Player()->stars());
  // Credit first, then tell. The games' own steps run between the two notifications, so
  // OnStarsUpdated goes out only when they are done. All of them get the trimmed amount.
  DebugOptions_Player::hooks().creditApples(amount);
  Post("OnStarsChanged");
  DebugOptions_Player::hooks().applesChanged.Run(amount);
  Post("OnStarsUpdated");
  BalanceChanged(CurrencyType::goldenCurrency);
}

// ---- the level ----

void DebugOptions_Player::SetPlayerLevel(int level) {
  // Must come before the level is set, since it compares with the old one. Only a step down on a
  // company device is counted here.
  if (level < MetaGame().PlayerLevel() && CompanyDevices::CompanyDevice()) Deeds::CountStepBack();
  // Keeps the level from 1 to kLastLevel, so callers may pass any number: -100 at level 40 asks
  // for -60 and ends at 1.
  MetaGame().SetPlayerLevel(std::clamp(level, 1, Player::kLastLevel));
  App::getBehavior()->hackBehavior->Hack_OnLevelChanged();
  App::Player()->SaveState();
  Post("OnLevelUp");
  Post("OnDeferredReady");
}

static auto AddLevels(int levels) {
  return [levels] {
    DebugOptions_Player::SetPlayerLevel(MetaGame().PlayerLevel() + levels);
    // The steps receive the number asked for, not the levels gained after the limits: at level 5,
    // -10 sets level 1 and passes on -10.
    DebugOptions_Player::hooks().levelsAdded.Run(levels);
    // Posted once more, because the steps have run since SetPlayerLevel posted it.
    Post("OnDeferredReady");
  };
}

static void SetLevel(const std::string& text) {
  int level = 0;
  // Text that is not a number, or that names the present level, changes nothing and shows no
  // message.
  if (!FromText(text, level) || level == MetaGame().PlayerLevel()) return;
  DebugOptions_Player::SetPlayerLevel(level);
  // Reads the level back instead of repeating the text, so the message shows the value after the
  // limits: 0 is reported as 1.
  DebugMessageDisplay::DisplayMessage(Concat("Set Player Level to ", MetaGame().PlayerLevel()), 3);
}

// ---- the rest ----

static auto SetBucket(const char* bucket) {
  return [bucket] {
    App::Player()->playerBucket = bucket;
    DebugOptions_Player::hooks().bucketChanged.Run();
  };
}

static void GrantAllExtraWords() {
  // Reached only when the hook answers false. A game that completes the goal by itself answers
  // true and leaves this progress alone.
  if (!DebugOptions_Player::hooks().completeExtraWordsGoal())
    Prefs::extraProgress = App::getGameEcon()->ExtraWordsTarget();
}

void DebugOptions_Player::ResetPlayer() {
  // Runs before anything is wiped, so the games' steps can still read the old state.
  hooks().willReset.Run();
  App::getBehavior()->hackBehavior->ResetPlayer();
  Settings::store().Clear();
  for (const char* folder : {"/config_files", "/scrapbooks"}) {
    std::error_code absent;
    // The form with an error code does not throw, so a folder that cannot be removed does not stop
    // the reset halfway.
    std::filesystem::remove_all(ImageRequest::StoragePath() + folder, absent);
  }
  App::Player()->HardReset();
  // Saves the emptied player after the store was cleared, so that the old state is gone before the
  // new one is written. The flush to the server follows, when there is a reset state to send.
  App::Player()->SaveState();
  Deeds::CountStepBack();  // in case the server does not hear of the reset
  ServerHandler::Instance()->RequestDataFlush(false, true);
  QaPanel_Instantiator::Instance()->StartExitApp(3);
}

void DebugOptions_Player::List(DebugRows& rows) {
  // Shared by the row that shows the level and the one that edits it. It gives text because
  // SetLevel takes text.
  const auto level = [] { return ToText(MetaGame().PlayerLevel()); };
  const auto stars = [] { return App::Player()->stars(); };
  rows.Back("Player");

  rows.In("Support ID");
  rows.Shows("SupportID", "", -2, [] { return App::Player()->support; });

  rows.In("Credits");
  rows.Shows("Credits", "current:", -1, [] { return AmountText(App::Player()->credits()); });
  rows.Button("CreditsMinus1Hint", "-1 hint", 0, AddHints(-1));
  rows.Button("CreditsMinus50", "-50%", 0, CreditsTimes(50));
  rows.Button("CreditsInitial", "initial", 0,
              [] { SetCredits(App::getGameEcon()->InitialPlayerCoins); });
  rows.Button("CreditsPlus50", "+50%", 0, CreditsTimes(150));
  rows.Button("CreditsPlus1Hint", "+1 hint", 0, AddHints(1));
  rows.Button("CreditsPlus10Hint", "+10 hint", 0, AddHints(10));

  rows.In("Gems");
  rows.Shows("Gems", "current:", -1, [] { return AmountText(App::Player()->gems()); });
  rows.Button("GemPlus10", "+10 gems", 0, AddGems(10));
  rows.Button("GemPlus100", "+100 gems", 0, AddGems(100));
  rows.Button("GemPlus10000", "+10000 gems", 0, AddGems(10000));
  rows.Button("GemMinus100", "-100 gems", 0, AddGems(-100));
  rows.Button("GemMinus1000", "-1000 gems", 0, AddGems(-1000));

  rows.In("Bucket");
  rows.Shows("Bucket", "current:", -1, [] { return App::Player()->playerBucket; });
  rows.Button("SetBucketA", "A", 1, SetBucket("A"));
  rows.Button("SetBucketB", "B", 2, SetBucket("B"));

  rows.In("Level");
  rows.Shows("Level", "current:", -1, level);
  rows.Button("PlayerLevelUp1", "+1", 1, AddLevels(1));
  rows.Button("PlayerLevelUp10", "+10", 2, AddLevels(10));
  rows.Button("PlayerLevelUp100", "+100", 3, AddLevels(100));
  rows.Button("PlayerLevelDown1", "-1", 4, AddLevels(-1));
  rows.Button("PlayerLevelDown10", "-10", 5, AddLevels(-10));
  rows.Button("PlayerLevelDown100", "-100", 6, AddLevels(-100));
  // Takes an exact level, where the buttons above move by steps. Both end in SetPlayerLevel, but
  // only the buttons run levelsAdded.
  rows.Edits("SetLevel", "Set Level", 7, level, SetLevel);
  rows.Shows("Chapter", "Chapter", 8,
             [] { return App::getBehavior()->hackBehavior->SR_ChapterName(); });
  rows.Button("ResetPlayer", "Reset Player", 10, ResetPlayer);

  rows.In("Game");
  rows.Button("GrantAllExtraWords", "Grant All Extra Words", 102, GrantAllExtraWords);

  rows.In("Stars/Apples");
  rows.Shows("Apples", "current:", 14, stars);
  rows.Button("Credit10Apples", "+10 Apples", 15, [] { ChangeApples(10); });
  rows.Button("Credit100Apples", "+100 Apples", 16, [] { ChangeApples(100); });
  // The balance is read at the tap, so repeated taps keep doubling: 40, 80, 160.
  rows.Button("DoubleApples", "+100% Apples", 16, [stars] { ChangeApples(stars()); });
  // Whole-number division cuts towards zero, so 41 apples lose 20 and leave 21, and a single apple
  // stays.
  rows.Button("HalfApples", "-50% Apples", 16, [stars] { ChangeApples(-stars() / 2); });
}
