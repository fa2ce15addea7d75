#pragma once
// The end of a level in the forest game. Its panel counts the level's acorns times the streak,
// lets each live event show its progress, moves the chapter's bar and offers two ways on: the next
// level, or the forest. A finished chapter has its own panel after that.

#include "app/SceneType.h"
#include "engine/scene/tweens/Tween.h"
#include "words/completion/LevelCompletePopup.h"
#include "words/completion/WGLevelClearPopup.h"

#include <optional>

class EventButtonPanel;
namespace KVQ::Social::Leagues {
class LeaguesEntryButton;
}

namespace Groveline {

class GVQLevelClearPopup : public WGLevelClearPopup {
 public:
  Ref<FadeGroup> topBarCanvasGroup, secondaryBarAcornsCanvasGroup, bottomRowCanvasGroup;
  Ref<FadeGroup> progressBarRootCanvasGroup, progressBarCanvasGroup;
  Ref<Label> levelClearText, secondaryBarAcornsLabel, secondaryBarAcornMultiplierLabel,
      labelTotalAcornsEarned, buttonForestsText, badgeLabelForests, buttonContinueText,
      text_progress;
  Ref<SceneObject> titleTopper, titleFrame, containerTotalAcornsEarned, badgeForests,
      imageTreesLeft, imageTreesRight, progressBarRays, progressBarGiftBox;
  Ref<SceneObject> statViewShield;  // a place, which the raids fill
  Ref<Button> buttonStore, buttonForests, buttonCollect;
  Ref<KVQ::Social::Leagues::LeaguesEntryButton> buttonLeagues;  // optional
  Ref<SceneObject> comingContinue, comingForests;               // hold the places of the buttons
  Ref<SceneObject> forestTooltip;                               // for who has never planted a tree
  Ref<Slider> progress;
  Ref<EventButtonPanel> eventProgressPanel, eventButtonPanel;
  Ref<Particles> acornFlyParticles;

  static bool IsAcornSufficientToGrowForest();
  void CloseAndGoToScene(SceneType scene);

  void PlayStartAnims() override;
  void OnClick_TapToContinue() override { CloseAndGoToScene(SceneType::Game); }
  void OnClickForests();
  void OnStart() override;

 protected:
  void UpdateUI() override;
  OfferButton GetOfferButtonToShow() const override;
  void Hurry() override;

 private:
  void FitButtonsToOffer();
  void ShowLevels(float filled, int done);
  Routine Play();
  const Tween& Next(Tween step);
  Tween Entrance();
  Tween AcornCredit();
  Routine EventProgress();
  Tween ChapterProgress();
  Tween Closing();

  Tween step_;  // that plays now
  bool startAnimsPlayed = false, hurried_ = false, maySeeForest_ = false;
  int levelsInChapter_ = 1;
};

class GVQLevelCompletePopup : public LevelCompletePopup {
 public:
  bool isChapterCleared = false;
  std::optional<SceneType> sceneToLoadOnClosed;

  void ShowWithEffects() override;
  void HandleWindowClose(bool isChapterClearWindowClosed) override;

 protected:
  void WaitAndPlayAnim() override { levelClearPopup->PlayStartAnims(); }
  void HandBack(MainController& flow) override;
};

}  // namespace Groveline
