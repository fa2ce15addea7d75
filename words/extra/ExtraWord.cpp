/*
 * Takes words that are no answers, decides whether they count as extra words, and keeps, shows and
 * rewards those that do. ProcessWord judges a word, Fly sends its text to the counter, and
 * AddNewExtraWord stores it and updates the totals on the current level. The list is read from
 * Prefs in OnStart and narrowed in OnLevelLoaded to words the loaded level knows. Rewards take one
 * of two ways, chosen by PaysApples: golden apples in OnLevelComplete, or credits as soon as a
 * progress target is reached.
 */
#include "words/extra/ExtraWord.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/Rewards.h"
#include "app/behavior/BehaviorHooks.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Winnings.h"
#include "app/econ/GameEcon.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/player/Prefs.h"
#include "common/CUtils.h"
#include "common/Localization.h"
#include "economy/golden/GoldenHooks.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Json.h"
#include "engine/data/Log.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/Particles.h"
#include "ui/audio/Play.h"
#include "words/board/KestrelUtils.h"
#include "words/board/LineWord.h"
#include "words/board/WGGameplayMessage.h"
#include "words/board/WordRegion.h"
#include "words/definitions/WGDefinitionManager.h"
#include "words/flow/FlowHooks.h"
#include "words/flow/MainController.h"
#include "words/input/TextPreview.h"
#include "words/levels/GameLevel.h"
#include "words/levels/Lists.h"
#include "words/streak/GoldenMultiplierManager.h"
#include "words/streak/RewardHooks.h"

DESCRIBE(ExtraWord, Component) {
  REQUIRED(endPoint);
  FIELDS(beginPoint, lightEffect, lightOpenEffect, icon, extraWordParticles);
}

static constexpr std::string_view kLastHintKey = "LastExtraWordDisplay";

static const Step viewed(kWordGames, FlowHooks::Get().levelCompleteFacts, 0, [](Json& facts) {
  if (MetaGame().supportsExtraWordsList())
    facts.Set("Extra Words List Viewed", ExtraWord::HasViewedWordList());
});

// Tells which kind of reward the game uses at all; PaysHere also asks whether the present level
// allows it.
static bool PaysApples() {
  return MetaGame().supportsExtraWordsList();
}

// Dropped while another message is up.
static void Tell(std::string_view message, int letterCount = -1) {
  // A negative count means that the message has no letter count to show, so the second argument
  // turns false.
  if (auto* const bar = Scenes::FindFirst<WGGameplayMessage>())
    bar->ShowMessage(message, letterCount >= 0, letterCount);
}

// ---- the one of this scene ----

bool ExtraWord::HasViewedWordList() {
  return instance() && instance()->hasViewedWordList;
}

void ExtraWord::SetHasViewedWordList(bool viewed) {
  if (instance()) instance()->hasViewedWordList = viewed;
}

// A daily challenge has its own reward, and where the letters themselves pay, nothing else does.
bool ExtraWord::PaysHere() {
  return PaysApples() && !PlayerHooks::Get().playingDailyChallenge() &&
         !RewardHooks::Get().lettersPay();
}

int ExtraWord::ApplesFromExtra() {
  const ExtraWord* const now = instance();
  return now && now->currentLevel ? now->currentLevel->goldenApplesExtraWords : 0;
}

int ExtraWord::ApplesFromExtraBonus() {
  const ExtraWord* const now = instance();
  return now && now->currentLevel ? now->currentLevel->goldenApplesExtraWordsSubBonus : 0;
}

void ExtraWord::OnCreated() {
  OneInScene::OnCreated();
  // Read once, so the rule for lengths stays the same for as long as this scene lasts.
  restrictLength_ = MetaGame().ExtraWordGameplayUpdate();
}

void ExtraWord::OnStart() {
  // The place is remembered here because Store runs later and must write to the level that was
  // read, even when the player's position has moved on.
  world = Prefs::currentWorld();
  subWorld = Prefs::currentChapter();
  level = Prefs::currentLevel();
  extraWordsFound = Stored();
  // Listeners hear the unfiltered count first; OnLevelLoaded sends a corrected one.
  OnExtraWordAdded(static_cast<int>(extraWordsFound.size()));
  if (WordRegion* const board = WordRegion::instance())
    board->addOnLevelLoadedAction(this, &ExtraWord::OnLevelLoaded);
  if (MainController* const flow = MainController::instance()) {
    flow->onLevelComplete.AddOnce(this, &ExtraWord::OnLevelComplete);
    flow->onExtraWordsClaimed.AddOnce(this, &ExtraWord::OnClaimed);
  }
  UpdateUI();
}

// ---- what was found in this level ----

std::vector<std::string> ExtraWord::Stored() const {
  // A daily challenge is asked for before a category pack, and both before the ordinary place.
  // Store has to test in the same order, or words would be written under one key and read from
  // another.
  if (PlayerHooks::Get().playingDailyChallenge())
    return Prefs::GetExtraWordsEvents(GAMETYPE_DAILY_CHALLENGE);
  if (BehaviorHooks::Get().playingCategoryPack())
    return Prefs::GetExtraWordsEvents(GAMETYPE_CATEGORY_LEVELS);
  return Prefs::GetExtraWords(world, subWorld, level);
}

void ExtraWord::Store() const {
  if (PlayerHooks::Get().playingDailyChallenge())
    Prefs::SetExtraWordsEvents(GAMETYPE_DAILY_CHALLENGE, extraWordsFound);
  else if (BehaviorHooks::Get().playingCategoryPack())
    Prefs::SetExtraWordsEvents(GAMETYPE_CATEGORY_LEVELS, extraWordsFound);
  else
    Prefs::SetExtraWords(world, subWorld, level, extraWordsFound);
}

void ExtraWord::ClearEventExtraWordProgress(std::string_view gameTypeId) {
  Prefs::SetExtraWordsEvents(gameTypeId, {});
}

void ExtraWord::Forget() {
  // Storing the empty list wipes the saved one too, so the words can be found anew after a restart
  // of the scene.
  extraWordsFound.clear();
  Store();
}

// ---- a word ----

bool ExtraWord::ProcessWord(const std::string& word, const std::vector<Ref<LineWord>>& lines,
                            bool isWord) {
  // Comes before the other tests, so a repeated word gets its own message and is neither counted
  // nor paid twice.
  if (Holds(extraWordsFound, word)) {
    PlaySound(GeneralClip::ExtraWordExist);
    Tell(Localization::Localize("already_found_extra_word", "You already found this extra word!"));
    return false;
  }
  // Words of one or two letters are turned down without a message, even when they are on the list.
  if (!isWord || LetterCount(word) < 3) return false;
  if (restrictLength_ && SendAway(word, lines)) return false;
  // The flight comes first, but the word is counted and stored at once; nothing waits for the text
  // to arrive.
  Fly(word);
  AddNewExtraWord(word);
  RewardHooks::Get().extraWordFound.Run();
  PlaySound(GeneralClip::ExtraWordFound);
  return true;
}

// By the newer rules a word counts only while an answer of its length is still to be found.
bool ExtraWord::SendAway(const std::string& word, const std::vector<Ref<LineWord>>& lines) {
  const size_t letters = LetterCount(word);
  bool some = false;
  for (const LineWord* const line : lines) {
    if (LetterCount(line->answer) != letters) continue;
    // One open answer of this length is enough to let the word count. For a four-letter word, an
    // unsolved four-letter line ends the search here, whatever the other lines hold.
    if (!line->isShown) return false;
    some = true;
  }
  // Reaching this point means that no line of this length is open: either they are all shown, or
  // there were none, and the message tells which.
  const std::string text = some ? Localization::Localize("extra_word_flyout_found_all",
                                                         "All {0}-letter words already found!")
                                : Localization::Localize("extra_word_flyout_no_req",
                                                         "There are no {0}-letter required words!");
  Tell(Format(text, letters), static_cast<int>(letters));
  return true;
}

void ExtraWord::AddNewExtraWord(const std::string& word) {
  extraWordsFound.push_back(word);
  const int count = static_cast<int>(extraWordsFound.size());
  if (currentLevel) {
    // Both values are set from the whole count, not added to, so a level that is loaded again with
    // 3 stored words and gains one stands at 4.
    currentLevel->goldenApplesExtraWords = count;
    currentLevel->goldenApplesExtraWordsSubBonus = GoldenHooks::TicketBonus(count);
  } else {
    Log::Error("ExtraWord: currentLevel is null somehow");
  }
  // Saved after each word, so leaving the level loses nothing.
  Store();
  Prefs::extraProgress = Prefs::extraProgress + 1;
  // Equality makes the credits fall due on the very word that reaches the target; words beyond it
  // do not earn them again.
  if (!PaysApples() && Prefs::extraProgress == App::getGameEcon()->ExtraWordsTarget())
    Winnings::Earn({.id = "extra words",
                    .wonIn = Localization::Localize("extra_words_upper", "EXTRA WORDS"),
                    .source = "Extra Words",
                    .things = {{"credits", App::getGameEcon()->ExtraWordsReward}}});
  Prefs::totalExtraAdded = Prefs::totalExtraAdded + 1;
  OnExtraWordAdded(count);
}

// ---- its way to the counter ----

void ExtraWord::Fly(const std::string& word) {
  constexpr float kBow = 120, kFlight = 0.3f;
  constexpr Color kViolet{0.4f, 0.31f, 0.82f, 1};
  const KestrelUtils* const templates = KestrelUtils::instance();
  const TextPreview* const preview = TextPreview::instance();
  const SceneObject* const from = beginPoint ? beginPoint.get()
                                  : preview  ? preview->text->object()
                                             : nullptr;
  // Without a template or a starting point there is no flight, but the counter still reacts as if
  // the word had arrived.
  if (!templates || !from) return OnTextMoveToComplete();

  SceneObject* const text = SceneObject::Copy(templates->letter, templates->textFlyTransform);
  auto* const label = text->Get<Label>();
  label->SetText(word);
  label->SetOutline(8);  // it crosses the white wheel
  label->SetOutlineColor(kViolet);
  // Starts at the size of the preview, so the word seems to lift off from it.
  if (preview) text->SetScale(preview->text->object()->scale());
  const Vec2 begin = from->worldPosition(), end = endPoint->worldPosition();
  text->SetWorldPosition(begin);
  // Queued in order of departure. The flights all last equally long, so the first to leave is the
  // first to arrive.
  flyTexts.push_back(text);
  Tween::StraightPath(text, {CUtils::GetMiddlePoint(begin, end, kBow), end}, kFlight)
      .SetOwner(this)
      .OnComplete(this, &ExtraWord::OnTextMoveToComplete);
  Tween::Scale(text, 0.6f, kFlight);
}

void ExtraWord::OnTextMoveToComplete() {
  // The light for waiting rewards is refreshed on arrival, so it does not come on while the word
  // is still in the air.
  UpdateUI();
  // The short turn is left out while the lasting light is on.
  if (lightEffect && !(lightOpenEffect && lightOpenEffect->active())) {
    lightEffect->SetActive(true);
    lightEffect->SetRotation(0);
    Tween::Rotate(lightEffect, -60, 0.4f).OnComplete(this, [this] {
      lightEffect->SetActive(false);
    });
  }
  if (icon) {
    // Finishes a hop still under way, so the next one starts from the icon's proper size and quick
    // finds do not leave it distorted.
    Tween::CompleteAll(icon);
    Tween::PunchScale(icon, {0.2f, 0.2f}, 0.4f, 1);
  }
  if (extraWordParticles) extraWordParticles->Play();
  if (flyTexts.empty()) return;
  if (SceneObject* const text = flyTexts.front().get()) {
    Tween::Alpha(text, 0, 0.3f);
    // Lives just as long as the fade, then goes; the queue lets go of it at once.
    text->DestroyAfter(0.3f);
  }
  flyTexts.pop_front();
}

void ExtraWord::UpdateUI() {
  if (PaysApples() || !lightOpenEffect) return;
  const int target = Prefs::extraTarget;
  // A target of 0 or less keeps the light off, whatever the progress.
  lightOpenEffect->SetActive(target > 0 && Prefs::extraProgress >= target);
}

// ---- the level ----

void ExtraWord::OnLevelLoaded(const std::shared_ptr<GameLevel>& loaded) {
  currentLevel = loaded;
  // Chapters differ by language: the same place may have been that of another level.
  const std::vector<std::string>& known = WordRegion::instance()->ExtraWords();
  // Words that this level does not know are dropped before the count is taken, so they earn no
  // apples: with 5 stored and 2 unknown, the level starts at 3.
  std::erase_if(extraWordsFound, [&](const std::string& word) { return !Holds(known, word); });
  const int count = static_cast<int>(extraWordsFound.size());
  OnExtraWordAdded(count);
  currentLevel->goldenApplesExtraWords = count;
  currentLevel->goldenApplesExtraWordsSubBonus = GoldenHooks::TicketBonus(count);
}

void ExtraWord::OnLevelComplete() {
  if (lightOpenEffect) lightOpenEffect->SetActive(false);
  if (PaysHere()) AwardGoldenApples();
  // Category levels share one stored list instead of one per place, so it is emptied here, or the
  // words would turn up in the next level.
  if (BehaviorHooks::Get().playingCategoryPack())
    ClearEventExtraWordProgress(GAMETYPE_CATEGORY_LEVELS);
}

void ExtraWord::AwardGoldenApples() {
  const bool multiplied = GoldenMultiplierManager::IsAvaialable();
  if (!extraWordsFound.empty()) {
    PlayerProperties& player = *App::Player()->properties;
    // The lifetime figure counts words, not apples, so bonuses and multipliers leave it alone.
    player.LifetimeApplesEarnedFromExtraWords += static_cast<int>(extraWordsFound.size());
    player.Save(true);
    int amount = ApplesFromExtra();
    Json facts;
    facts.Set("Base Reward", amount);
    // The ticket bonus is left out where a golden multiplier is available. With 3 words and a
    // bonus of 2, this gives 5 apples without a multiplier and 3 with one.
    if (const int bonus = ApplesFromExtraBonus(); !multiplied && bonus > 0) {
      amount += bonus;
      facts.Set("Golden Ticket Bonus", bonus);
    }
    Rewards::Give("golden_plain", amount, {"extra_word", {}, facts});
  }
  // Posted even when no word was found.
  if (!multiplied)
    NotificationCenter::DefaultCenter()->PostNotification(this,
                                                          VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

// ---- that words can be looked up ----

void ExtraWord::CheckRequiredExtraWord(const std::string&) {
  constexpr int kLevelsBetween = 19, kLastLevel = 199;
  const int playerLevel = App::Player()->level();
  if (!WGDefinitionManager::Offered() || playerLevel > kLastLevel ||
      playerLevel - Prefs::GetInt(kLastHintKey) <= kLevelsBetween)
    return;
  DisplayDefinitionFlyout();
  Prefs::SetInt(kLastHintKey, playerLevel);
}

void ExtraWord::DisplayDefinitionFlyout() {
  Tell(Localization::Localize("tap_any_word_definition", "Tap any word to view\nits definition!"));
}
