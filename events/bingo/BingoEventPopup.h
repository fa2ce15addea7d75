#pragma once
// The bingo card. After a level it daubs the new numbers one by one and pays a bingo; opened from a
// button it shows the patterns that win.

#include "engine/data/Geometry.h"
#include "events/frame/kit/EventWindow.h"

#include <map>

class TweenCoinsText;

class BingoCell : public Component {
 public:
  Ref<Label> numberText;
  Ref<SceneObject> highlightBG, cellImage;  // of a pattern; the daub
};

class BingoEventPopup : public EventPopup {
 public:
  enum State { DEFAULT, COLLECT, CONTINUE };
  static constexpr float AUTO_CLOSE_SEC = 3, BALL_PUNCH_DURATION = 0.3f, BALL_MOVE_DURATION = 0.8f,
                         BALL_MOVE_DELAY = 0.7f, BALL_SHOW_DELAY = 0.6f, COMBINATION_DURATION = 3;

  Ref<SceneObject> cardView, infoView, card, ballStrip, ballMoldkit, newCardMarker, bingoGroup,
      timerGroup;
  Ref<Label> prizeTitle, perBallText;
  Ref<TweenCoinsText> prizeAmount;
  Ref<Button> collectButton, continueButton, infoButton;
  std::vector<std::string> ballPictures;  // by column
  std::vector<Color> trailColors;

  void LoadCollectedBalls(const std::vector<int>& balls,
                          std::vector<int> combination);  // before it starts
  void OnCollectClick();
  void Close();

  void OnCreated() override;
  void OnStart() override;

 private:
  void PopulateCard();
  void UpdateUI(State state);
  void UpdateTimer();
  void ShowInfo(bool shown);
  SceneObject* GenerateBall(int number);
  Routine AnimateBalls();
  void FlyBall(Ref<SceneObject> ball, int number, int prize);
  void ShowBingoCompleted();
  void LightUpBingo();
  void ShowNewCard();
  Routine ShowPatterns();

  bool isNewCard = false;
  std::vector<BingoCell*> bingoCells;
  std::vector<int> collectedBalls, combinationCompleted;
  std::map<int, BingoCell*> cellPos;
  int prizePerBallReward = 0;
  int reward = 0;  // before the new numbers
};
