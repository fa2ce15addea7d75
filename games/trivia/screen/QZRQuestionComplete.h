#pragma once
// The window before and between the questions of a quiz: how far it is, what it will pay, and the
// button that goes on. Every shortcut around that leads back here.

#include "engine/scene/Component.h"
#include "engine/ui/Sprites.h"

class QZRExtraLifeButton;
class QZRQuizProgress;
class TournamentsButton;
struct QZRQuestionHistory;
namespace KVQ::Social::Leagues {
class LeaguesEntryButton;
}

// One question in the row of a quiz.
class QZRQuizProgressIcon : public Component {
 public:
  Ref<SceneObject> checkMarkOverlay, highlight, incorrectOverlay;
  Ref<SceneObject> link;  // to the one before it

  void SetupIcon(const QZRQuestionHistory* history, bool firstQuestion, bool highlightMe);
};

class QZRQuestionComplete : public Component {
 public:
  static int& lastLevelShownAnim;  // of the player, when a win was last celebrated

  Ref<Button> nextQuestionButton, storeButton, gemButton, freeCoinButton, buyExtraLifeButton,
      endQuizButton, howToPlayButton, removeAdsButton, expertsButton;
  Ref<Label> playButtonText, levelProgressText, extraLifeCostText;
  Ref<QZRExtraLifeButton> extraLifeButton;
  Ref<TournamentsButton> tournamentsButton;
  Ref<KVQ::Social::Leagues::LeaguesEntryButton> entryButton;
  Ref<SceneObject> quizProgressParent;
  SceneObject* progressIconMoldkit = nullptr;
  Ref<Particles> quizCompleteParticle;
  Ref<Image> chestImage;
  SpriteRef bronzeChest, silverChest, goldenChest;
  Ref<Label> coinRewardText, starRewardText, categoryText;
  Ref<SceneObject> upgradeArrow;
  Ref<SceneObject> threeQuestionSpacing;  // optional

  void Setup();
  void RedrawExtraLife(bool /*available*/) { Setup(); }
  void Close();

  void OnClick();
  void OnClickHome();
  void OnClickCoinBalance();
  void OnClickGemBalance();
  void OnClickExpertsButton();
  void OnClickRemoveAds();
  void OnClickExtraLife();
  void OnClickBuyExtraLife();
  void OnClickWatchVideo();
  void OnClickHowToPlay();
  void OnTournamentsClicked(bool isConnected);

  void OnEnabled() override;

 private:
  void ShowHeader(const QZRQuizProgress& quiz);
  void ShowProgress(const QZRQuizProgress& quiz);
  void ShowButtons(const QZRQuizProgress& quiz);
  void ShowLifeCost();
  void SetupClubs(const QZRQuizProgress& quiz);
  void VisitStore(std::string focus);
  void Leave();

  std::vector<Ref<QZRQuizProgressIcon>> progressIcons;
};
