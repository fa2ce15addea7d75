/*
 * Pays acorns for the letters of a level and settles them when it is won. A found word or a hint
 * leads through Resolve, which lets a letter pay only once, to Award, which queues the animation,
 * saves the paid letters and raises the level's balance. Acorns from rivals join the same balance
 * but are also kept as a prize of their own. OnLevelComplete empties the balance, multiplies it by
 * streak and tickets, pays it outside the daily challenge and forgets the paid letters of that
 * mode.
 */
#include "games/forest/level/GVQManagerGameplay.h"

#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/player/GameInPlay.h"
#include "common/Localization.h"
#include "economy/golden/GoldenHooks.h"
#include "engine/data/Json.h"
#include "features/daily/DailyHooks.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQGameEcon.h"
#include "games/forest/model/GVQPlayer.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/windows/StartPopups.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/levels/GameLevel.h"
#include "words/levels/PlayingLevel.h"
#include "words/streak/WordStreak.h"

#include <algorithm>

namespace Groveline {

// That acorns were paid for.
static const GameInPlay keptLetters("pp_gvq_ltr_rs", GameInPlay::In::kOneLanguage);

static const SceneManager<GVQManagerGameplay> managerGameplayManager(kForestGame,
                                                                     "GVQManagerGameplay",
                                                                     SceneType::Game, 55);
static const HintTutorial invitation(kForestGame, 60, [] {
  const bool shown =
      GVQManagerGameplay::Instance() && GVQManagerGameplay::Instance()->CheckAndShowForestPopup();
  return shown ? HintTutorials::Shown : HintTutorials::NotDue;
});
static const Answer earned(kForestGame, DailyHooks::Get().lastCompletedLevel, [] {
  const GVQManagerGameplay* const level = GVQManagerGameplay::Instance();
  // Without a manager there is no level to report, so an empty result goes back.
  if (!level) return DailyHooks::LevelResult();
  return DailyHooks::LevelResult{level->lastCompletedWordStreak, level->lastCompletedAcornsTotal};
});

int GVQManagerGameplay::TotalAdditionalMultipliers() {
  // One ticket point is the plain game and adds nothing; 3 points add 2. Anything below 1 is
  // raised to 0, so tickets cannot lower the multiplier.
  return std::max(static_cast<int>(GoldenHooks::Get().ticketPoints() - 1), 0);
}

void GVQManagerGameplay::OnStart() {
  wordRegion = WordRegion::instance();
  // The handlers below use wordRegion without a check, so they are registered only when there is a
  // board.
  if (!wordRegion) return;
  wordRegion->addOnWordFoundAction(this, &GVQManagerGameplay::OnValidWordSubmitted);
  // The place of the hint is ignored: the whole board is searched, and Resolve drops what was paid
  // before.
  wordRegion->addOnHintUsedAtLocation(this, [this](Vec2) { CheckLettersFilledForAward(); });
  wordRegion->addOnLevelLoadedAction(this, &GVQManagerGameplay::OnLevelLoaded);
  wordRegion->addOnLevelCompleteAction(this, &GVQManagerGameplay::OnLevelComplete);
}

// ---- letters ----

void GVQManagerGameplay::OnLevelLoaded(const std::shared_ptr<GameLevel>&) {
  currentGameplayMode = ToText(PlayingLevel::CurrentGameplayMode());
  // Letters of all modes are read back, not just those of the current one, because SaveLetters
  // writes the whole map and would otherwise lose the rest.
  levelLettersResolved.clear();
  const Json stored = keptLetters.Read();
  for (const auto& [mode, words] : stored.Members())
    for (const auto& [word, positions] : words.Members()) {
      std::vector<int>& paid = levelLettersResolved[mode][word];
      for (const Json& position : positions) paid.push_back(position.Int());
    }
  // try_emplace leaves restored positions alone and adds an empty list only for words not seen
  // yet.
  for (const LineWord* const line : wordRegion->lines)
    levelLettersResolved[currentGameplayMode].try_emplace(line->answer);
}

void GVQManagerGameplay::SaveLetters() const {
  // Nothing paid means nothing to keep, so the stored entry is ended and not written as an empty
  // one.
  if (levelLettersResolved.empty()) return keptLetters.End();
  Json stored;
  for (const auto& [mode, words] : levelLettersResolved)
    for (const auto& [word, positions] : words) {
      stored.Edit(mode).Set(word, JsonList(positions));
    }
  keptLetters.Keep(stored.Write());
}

bool GVQManagerGameplay::Resolve(const std::string& word, int position) {
  std::vector<int>& paid = levelLettersResolved[currentGameplayMode][word];
  // If a hint has shown the K of OAK, position 2 is already paid, and finding the word then pays
  // only 0 and 1. The key is the word and not the line, so two lines with the same answer would
  // share one list.
  if (std::ranges::count(paid, position) > 0) return false;
  paid.push_back(position);
  return true;
}

void GVQManagerGameplay::OnValidWordSubmitted(const std::string& word) {
  Letters found;
  // The index counts all lines, matching or not, because the queued animation finds its line by
  // this number.
  for (int index = 0; const LineWord* const line : wordRegion->lines) {
    if (line->answer == word)
      for (int position = 0; position < line->numLetters; ++position)
        if (Resolve(word, position)) found[index].push_back(position);
    ++index;
  }
  Award(std::move(found));
}

void GVQManagerGameplay::CheckLettersFilledForAward() {
  Letters shown;
  for (int index = 0; const LineWord* const line : wordRegion->lines) {
    // Every shown cell is tried, however it came to be shown, so letters that were not paid at the
    // time are made up for here.
    for (int position = 0; position < std::ssize(line->cells); ++position)
      if (line->cells[position]->isShown && Resolve(line->answer, position))
        shown[index].push_back(position);
    ++index;
  }
  Award(std::move(shown));
}

void GVQManagerGameplay::Award(Letters letters) {
  int count = 0;
  for (const auto& [line, positions] : letters) count += static_cast<int>(positions.size());
  // The letters are moved away here, so they must be counted before. An empty award queues no
  // animation, yet the steps below still run with 0.
  if (count > 0) acornAwardedAnimQueue.push_back(std::move(letters));
  SaveLetters();
  UpdateAcornBalance(count);
}

void GVQManagerGameplay::UpdateAcornBalance(int amountToAdd) {
  GVQPlayer& player = *GVQPlayer::Instance();
  // The same acorns go into two numbers: the balance is what gets paid, while the other only
  // records the source for tracking.
  player.starsLevelBalance() += amountToAdd;
  player.playingStarsFromGameplay += amountToAdd;
  player.SoftSave();  // in the frame in which the letters are marked as paid
  NotificationCenter::DefaultCenter()->PostNotification(this, PLAYER_MOVE_UPDATED);
}

static constexpr std::string_view kFromRivals = "acorns from rivals";

void GVQManagerGameplay::WinFromRival(int acorns) {
  // The acorns count in the level's balance at once and are also kept as a prize below. Pay takes
  // that share out again, so they are not paid twice.
  Me().starsLevelBalance() += acorns;
  WonPrize won{.id = std::string(kFromRivals),
               .wonIn = Localization::Localize("gvq_raid_upper", "RAID"),
               .offeredUntil = DateTime::Latest()};
  if (const WordRegion* const board = WordRegion::instance())
    won.once = "raids in " + board->gameLevel->IdOfPrizes();
  // An earlier raid's prize is taken up again if there is one, and the new acorns are added to it.
  won = Winnings::Find(won.id).value_or(won);
  won.Add("golden_plain", acorns);
  Winnings::Keep(won);
}

// ---- the end of the level ----

static void Pay(int acorns, int multiplier) {
  // Splits the payment in two. With 10 acorns, 4 of them from rivals, and a multiplier of 3, the
  // prize pays 12 and the rest is 30 - 12 = 18. Without a prize from rivals, its amount is 0 and
  // all 30 are given below.
  WonPrize fromRivals = Winnings::Find(kFromRivals).value_or(WonPrize());
  fromRivals.source = {};  // each source is tracked by itself
  for (auto& [type, amount] : fromRivals.things) amount *= multiplier;
  Winnings::Pay(fromRivals);
  // The conversion comes before the product, so the multiplication is done in Decimal and not in
  // int.
  const Decimal rest = Decimal(acorns) * multiplier - fromRivals.AmountOf("golden_plain");
  Rewards::Give("golden_plain", rest, {""});
}

void GVQManagerGameplay::OnLevelComplete(const std::shared_ptr<GameLevel>& gameLevel) {
  GVQPlayer& player = *GVQPlayer::Instance();
  const int streak = WordStreak::CurrentStreak();
  // Taking the balance and setting it to 0 in one step keeps the acorns from being counted in the
  // next level too.
  lastCompletedAcornsBase = std::exchange(player.starsLevelBalance(), 0);
  lastCompletedWordStreak = streak;
  lastCompletedOtherMultipliers = TotalAdditionalMultipliers();
  // Streak and tickets are added, not multiplied: a streak of 3 with 2 ticket points gives 3 + 1 =
  // 4. A streak of 0 counts as 1, so the acorns are never multiplied by 0.
  const int multiplier = std::max(streak, 1) + lastCompletedOtherMultipliers;
  lastCompletedAcornsTotal = lastCompletedAcornsBase * multiplier;

  TrackGoldenCurrencyEvents(streak);
  // A daily level is not paid here; its total is handed over through the answer to
  // lastCompletedLevel.
  if (!PlayerHooks::Get().playingDailyChallenge()) Pay(lastCompletedAcornsBase, multiplier);
  ForestHooks::Get().flushPlayerData.Run();
  gameLevel->goldenApplesStreaks += lastCompletedAcornsTotal;
  gameLevel->highestWordStreak = std::max(gameLevel->highestWordStreak, streak);
  player.properties->SetLifetimeLargestStreak(streak);
  levelLettersResolved.erase(currentGameplayMode);  // a level of another mode may still be open
  // Must follow the erase. If the old letters stayed stored, a word that came up again in a later
  // level of this mode would pay nothing.
  SaveLetters();
  player.SaveState();
}

void GVQManagerGameplay::TrackGoldenCurrencyEvents(int streak) {
  static constexpr std::pair<std::string_view, int GVQPlayer::*> kSources[] = {
      {"Raid", &GVQPlayer::playingStarsFromRaid},
      {"Gameplay", &GVQPlayer::playingStarsFromGameplay},
      {"Mystery Chest", &GVQPlayer::playingStarsFromMC},
      {"Forest Chest", &GVQPlayer::playingStarsFromFC},
  };
  GVQPlayer& player = *GVQPlayer::Instance();
  // Each counter is reset even when it yields nothing, so no source carries over into the next
  // level. 5 acorns at a streak of 3 are sent as 15; a source with 0 is not sent.
  for (const auto& [source, counter] : kSources)
    if (const int acorns = std::exchange(player.*counter, 0) * std::max(streak, 1); acorns > 0)
      player.TrackNonCoinReward(source, {}, "Golden Currency", ToText(acorns));
}

// ---- for who has not found the forest yet ----

bool GVQManagerGameplay::CheckAndShowForestPopup() {
  const GVQPlayer& player = *GVQPlayer::Instance();
  // The level must match exactly, so a player who is past it is not invited any more, nor is one
  // who has already learned the forest.
  if (player.level() != GVQGameEcon::Instance()->grovelinePopupLevel ||
      player.HasLearned(FtuxId::ForestUI_1))
    return false;
  auto* const message = MetaGame().ShowPanelryMonolith<WGMessagePopup>();
  // Returning false reports the invitation as not due, since no window was shown.
  if (!message) return false;
  const auto go = [] {
    // Set before the scene changes, so that the visit to the forest is tracked as coming from this
    // window.
    AmplitudePluginHelper::lastFeatureAccessPoint =
        AmplitudePluginHelper::FeatureAccessPoints::gvq_forest_popup;
    MetaGame().LoadScene(SceneType::Special, false);
    return true;
  };
  // Of the two buttons only the first has an action, which leads to the forest.
  message->SetupMessage(Localization::Localize("grove_line_upper", "GROVELINE"),
                        Localization::Localize("grow_your_forest", "Grow Your Forest"),
                        {true, false}, {Localization::Localize("go_upper_ex", "GO!"), "OK"}, true,
                        {go, {}});
  return true;
}

}  // namespace Groveline
