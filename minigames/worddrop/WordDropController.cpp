/*
 * Drops scoops one after another and lets each move itself until its fall is over.
 * WordDropController::OnUpdate counts unpaused time and, when a drop is due, an index into the
 * current set goes to Drop, which copies the template scoop, places it and fills it. The scoop
 * then handles its own landing in DestroyAndCheck. While WordDropFTUXManager::ftux is false the
 * lesson chooses the words, afterwards a random draw does. BeginDrops has to run first, since
 * OnUpdate does nothing until hasStarted is set.
 */
#include "minigames/worddrop/WordDropController.h"

#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "minigames/frame/services/MinigameAudioController.h"
#include "minigames/worddrop/IceCreamController.h"
#include "minigames/worddrop/WordDropUIController.h"

namespace KVQ::Minigames::WordDrop {

// ---- one scoop ----

DESCRIBE(WordScoopBehavior, Component) {
  REQUIRED(myText, themeText, sr);
}

void WordScoopBehavior::SetScoop(float newSpeed, std::string_view newWord, bool status,
                                 SpriteRef newSprite) {
  mySpeed = newSpeed;
  word = newWord;
  isCorrect = status;
  myText->SetText(word);
  sr->SetSprite(newSprite);
}

SpriteRef WordScoopBehavior::ScoopSprite() const {
  return sr->sprite();
}

void WordScoopBehavior::OnStart() {
  killPos = Game().GetWordDropController()->killTransform;
  top_ = object()->worldPosition().y;
}

void WordScoopBehavior::OnUpdate() {
  if (Game().IsPaused()) return;
  delta += Time::delta();
  // The height follows from the elapsed time and not from the last height, so the frame rate does
  // not change the fall: after 2.75 of 5.5 seconds the scoop is halfway.
  object()->SetWorldPosition(
      {object()->worldPosition().x, Lerp(top_, killPos->worldPosition().y, delta / mySpeed)});
  if (delta >= mySpeed) DestroyAndCheck();
}

void WordScoopBehavior::DestroyAndCheck() {
  WordDropFTUXManager& tutorial = *WordDropFTUXManager::Instance();
  // A missed correct word costs a life, in the lesson too. A wrong one that falls past ends the
  // lesson if exactly one scoop has been caught by then.
  if (isCorrect) {
    Game().HandleFail();
  } else if (!tutorial.ftux && Game().PlayerScoops() == 1) {
    Log::Info("FTUX done");
    tutorial.EndFTUX();
  }
  if (!isCorrect) Audio().PlayGameSpecificSound("Passed");
  object()->Destroy();
}

// ---- all of them ----

DESCRIBE(WordDropController, Component) {
  REQUIRED(wordScoop, wordScoopArea, killTransform, dropHolder, scoopSprites);
}

void WordDropController::BeginDrops() {
  themes_ = ReadThemes(Resources::Text("minigames/frame/themes").value_or(""));
  ResetDrops();
  hasStarted = !myWords.empty();
}

void WordDropController::ResetDrops() {
  TakeNextSet();
  ftuxCounter = 0;
  timer = 0;
  nextTime = 5;
}

void WordDropController::TakeNextSet() {
  myWords = Game().GetNextLevelData();
  counter = 0;
  randomSet.clear();
  randomSet.addIntRange(0, int(myWords.size()) - 1);
}

void WordDropController::RemoveScoops() const {
  // Goes through a copy of the list, so that destroying a child cannot upset the loop.
  for (SceneObject* const scoop : std::vector(dropHolder->children())) scoop->Destroy();
}

void WordDropController::OnUpdate() {
  constexpr float kTutorialGap = 7;
  constexpr int kScoopsOfASet = 4;
  if (!hasStarted || Game().IsPaused() || (timer += Time::delta()) <= nextTime) return;
  WordDropFTUXManager& tutorial = *WordDropFTUXManager::Instance();
  // Takes off the wait that is over and keeps the rest: at 5.02 with a wait of 5, 0.02 stays and
  // becomes the scoop's head start. The lesson's wait of 7 seconds is longer than a fall, which
  // takes 5.5 at level 0 and less later, so one lesson scoop is gone before the next is chosen.
  timer -= std::exchange(nextTime, kTutorialGap);
  if (tutorial.ftux) {
    CreateWordScoop();
    nextTime = Random().FloatFromTo(0.5f, 1) * Game().LevelSpeed();
  } else if (Game().PlayerScoops() == 0) {
    CreateCorrectFTUXScoop();
  } else {
    tutorial.SecondLevelFTUX();
    CreateIncorrectFTUXScoop();
  }
  if (++counter == kScoopsOfASet) TakeNextSet();
}

void WordDropController::CreateWordScoop() {
  DropAnywhere(randomSet.roll());
}

void WordDropController::CreateCorrectFTUXScoop() {
  // Skips index 0, the wrong word: a set of four gives 1, 2, 3, 1 and so on.
  const int index = 1 + ftuxCounter++ % (int(myWords.size()) - 1);
  Log::Info("FTUX correct word: ", myWords[index]);
  DropAnywhere(index);
}

// Who does as the lesson says, and lets it fall, is not hit by it.
void WordDropController::CreateIncorrectFTUXScoop() {
  Log::Info("FTUX incorrect word: ", myWords[0]);
  const float cone = Game().GetIceCreamController()->object()->worldPosition().x;
  Drop(0, cone > wordScoopArea->worldPosition().x ? -1 : 1);
}

void WordDropController::DropAnywhere(int index) {
  Drop(index, Random().FloatFromTo(-1, 1));
}

// From -1 at the left end to 1 at the right one. Each scoop names its theme: those of two sets may
// be in the air together.
void WordDropController::Drop(int index, float place) {
  // The lesson picks its index without a draw, so the word is taken out here and does not come up
  // again in a later roll from this set.
  if (randomSet.getWeight(index) > 0) randomSet.use(index);  // one of the lesson
  WordScoopBehavior& scoop = *SceneObject::Copy(wordScoop, dropHolder)->Get<WordScoopBehavior>();
  scoop.object()->SetWorldPosition(wordScoopArea->worldPosition() +
                                   Vec2{place * wordScoopArea->width() / 2, 0});
  scoop.SetScoop(Game().LevelSpeed(), myWords[index], index != 0, Random().Pick(scoopSprites));
  scoop.SetHeadStart(timer);
  const Theme* const theme = ThemeOf(themes_, myWords);
  scoop.themeText->SetText(theme ? theme->name + "?" : "?");
}

}  // namespace KVQ::Minigames::WordDrop
