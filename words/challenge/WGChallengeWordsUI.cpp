/*
 * Follows the board's events for one challenge word: the manager decides when the level is loaded,
 * coins are laid once loading is complete, hints take single coins away, and finding the word
 * pays. The members word and coinPieces carry the state from OnLoadComplete to the last two
 * handlers. The loaded event has to come before the load-complete event, since the line index is
 * settled in the first and read in the second.
 */
#include "words/challenge/WGChallengeWordsUI.h"

#include "app/Rewards.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/PlayerHooks.h"
#include "engine/scene/Resources.h"
#include "engine/scene/tweens/Tween.h"
#include "words/board/Cell.h"
#include "words/board/LineWord.h"
#include "words/board/WordRegion.h"
#include "words/challenge/WGChallengeWordsFTUXPopup.h"
#include "words/challenge/WGChallengeWordsManager.h"
#include "words/flow/CoinsWon.h"
#include "words/levels/GameLevel.h"

static const SceneManager<WGChallengeWordsUI> challengeWordsUIManager(kWordGames,
                                                                      "ChallengeWordsUI",
                                                                      SceneType::Game, 70);

void WGChallengeWordsUI::OnStart() {
  challengeWordsManager = WGChallengeWordsManager::Instance();
  WordRegion* const board = WordRegion::instance();
  // The handlers use challengeWordsManager without a check; that holds because none of them is
  // added when it is null.
  if (!challengeWordsManager || !board || !WGChallengeWordsManager::IsFeatureUnlocked() ||
      PlayerHooks::Get().playingDailyChallenge())
    return;
  board->addOnLevelLoadedAction(this, &WGChallengeWordsUI::OnLevelLoaded);
  board->addOnLevelLoadCompleteAction(this, &WGChallengeWordsUI::OnLoadComplete);
  board->addOnHintUsedAtLocation(this, &WGChallengeWordsUI::OnHintUsedAtLocation);
  board->addOnWordFoundAction(this, &WGChallengeWordsUI::OnWordFound);
}

void WGChallengeWordsUI::OnLevelLoaded(const std::shared_ptr<GameLevel>& level) {
  challengeWordsManager->OnLevelLoaded(*level);
}

void WGChallengeWordsUI::OnLoadComplete() {
  const int index = challengeWordsManager->progress.WordIndex();
  const std::vector<Ref<LineWord>>& lines = WordRegion::instance()->lines;
  if (!challengeWordsManager->IsPlaying() || index < 0 || index >= static_cast<int>(lines.size()))
    return;
  word = lines[static_cast<size_t>(index)];
  for (const Cell* const cell : word->cells) {
    SceneObject* const piece =
        Resources::Make("words/challenge/ChallengeWordsTile", cell->object());
    // A coin on a cell that is already shown starts inactive but is still listed, so the payment
    // counts it.
    piece->SetActive(!cell->isShown);
    coinPieces.push_back(piece);
  }
  if (!challengeWordsManager->hasShowChallengeFTUX() && !word->isShown)
    MetaGame().ShowPanelryMonolith<WGChallengeWordsFTUXPopup>();
}

void WGChallengeWordsUI::Hide(SceneObject* piece) {
  // Coins that are already gone must not start moving again when the whole word is found.
  if (!piece->active()) return;
  Tween::Move(piece, {0, 70}, 0.3f).Relative();
  Tween::Alpha(piece, 0, 0.3f).OnComplete(piece, [piece] { piece->SetActive(false); });
}

void WGChallengeWordsUI::OnHintUsedAtLocation(Vec2 location) {
  constexpr float kSame = 1;
  if (!word || !challengeWordsManager->IsPlaying()) return;
  // The event tells a place, not a cell. A coin's parent is its cell, and a distance below 1
  // counts as the same place, so small float differences do not matter.
  for (SceneObject* const piece : coinPieces)
    if ((piece->parent()->worldPosition() - location).Length() < kSame) Hide(piece);
}

void WGChallengeWordsUI::OnWordFound(const std::string& found) {
  if (!word || found != word->answer || !challengeWordsManager->IsPlaying()) return;
  for (SceneObject* const piece : coinPieces) Hide(piece);
  // Coins taken away by hints count too: a word of five cells pays 5 even after two hints, and the
  // win is shown at piece 5 / 2 = 2, the third.
  const Decimal coins = coinPieces.size();
  Rewards::Give("credits", coins, {"Challenge Word Reward"});
  ShowCoinsWon(coins, coinPieces[coinPieces.size() / 2]);
  // Clears the stored line, so IsPlaying turns false and a repeated report of the same word pays
  // nothing.
  challengeWordsManager->CompleteChallenge();
}
