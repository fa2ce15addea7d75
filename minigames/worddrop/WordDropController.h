#pragma once
// The scoops that fall, and what lets them fall: four from each set of words.

#include "engine/ui/Sprites.h"
#include "minigames/frame/themes/Themes.h"
#include "minigames/worddrop/WordDropManager.h"

namespace KVQ::Minigames::WordDrop {

class WordScoopBehavior : public Component {
 public:
  Ref<Label> myText, themeText;
  Ref<Image> sr;
  Ref<SceneObject> killPos;

  void SetScoop(float newSpeed, std::string_view newWord, bool status, SpriteRef newSprite);
  void SetHeadStart(float seconds) { delta = seconds; }  // it was due between two frames
  const std::string& Word() const { return word; }
  bool IsCorrect() const { return isCorrect; }
  SpriteRef ScoopSprite() const;
  void DestroyAndCheck();  // it has passed the cone

  void OnStart() override;
  void OnUpdate() override;

 private:
  std::string word;
  bool isCorrect = false;
  float mySpeed = 1, delta = 0;  // seconds: of the whole fall, and so far
  float top_ = 0;
};

class WordDropController : public Component {
 public:
  SceneObject* wordScoop = nullptr;
  Ref<SceneObject> wordScoopArea, killTransform, dropHolder;
  std::vector<SpriteRef> scoopSprites;

  void BeginDrops();
  void ResetDrops();
  void RemoveScoops() const;
  void CreateWordScoop();
  void CreateCorrectFTUXScoop();
  void CreateIncorrectFTUXScoop();

  void OnUpdate() override;

 private:
  void TakeNextSet();
  void DropAnywhere(int index);
  void Drop(int index, float place);

  std::vector<Theme> themes_;
  WordSet myWords;
  RandomSet randomSet;  // of its indexes
  int counter = 0, ftuxCounter = 0;
  float timer = 0, nextTime = 0;
  bool hasStarted = false;
};

}  // namespace KVQ::Minigames::WordDrop
