#pragma once
// Lays a coin on each cell of the challenge word, takes it away when a hint reveals the cell, and
// pays all of them when the word is found.

#include "app/KestrelSingleton.h"
#include "engine/data/Geometry.h"

#include <memory>
#include <string>
#include <vector>

class GameLevel;
class LineWord;
class WGChallengeWordsManager;

class WGChallengeWordsUI : public KestrelSingleton<WGChallengeWordsUI> {
 public:
  void OnStart() override;

 private:
  void OnLevelLoaded(const std::shared_ptr<GameLevel>& level);
  void OnLoadComplete();
  void OnHintUsedAtLocation(Vec2 location);
  void OnWordFound(const std::string& found);
  static void Hide(SceneObject* piece);

  Ref<WGChallengeWordsManager> challengeWordsManager;
  Ref<LineWord> word;
  std::vector<Ref<SceneObject>> coinPieces;  // one for each cell, hidden ones too
};
