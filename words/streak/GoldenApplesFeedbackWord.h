#pragma once
// Praises the player for a streak of words: the word of praise and its golden apples appear where
// the found word has just left, then the apples fly to their counter.

#include "app/KestrelSingleton.h"

#include <deque>
#include <string>

class GoldenApplesParticles;

class GoldenApplesFeedbackWord : public KestrelSingleton<GoldenApplesFeedbackWord> {
 public:
  virtual bool extraWordsAllowed() const;
  // False when nothing is going to be shown; nobody tells the counter then.
  virtual bool OnValidWordSubmitted(const std::string& validWord, bool isExtra);
  virtual void UpdateText();
  virtual void PlayParticles();
  bool OnWordStreakUpdated(bool extra) { return OnValidWordSubmitted("", extra); }

  void FadeIn();
  void FadeOut();
  // Of the word under the finger, called by name.
  void OnDragBegin();
  void OnFadeOutBegin();
  void OnFadeOutComplete();

  Ref<FadeGroup> canvasGroup;
  Ref<Label> feedbackWord;
  Ref<Label> plusApplesText;
  Ref<SceneObject> particleSpawnTransform;  // not below canvasGroup: apples outlive the praise
  Ref<SceneObject> appleFeedbackGroup, icon;
  float FadeInDelay = 0.12f, FadeInTime = 0.25f;  // seconds
  float FadeOutDelay = 0.4f, FadeOutTime = 0.3f;

  void OnStart() override;
  void OnUpdate() override;

 protected:
  struct Praise {
    std::string text;
    int apples;
  };
  std::deque<Praise> waiting;
  int applesToEarn = 0;  // those that have not flown yet

 private:
  Ref<SceneObject> particleDestinationTransform;  // none without a counter
  Ref<GoldenApplesParticles> appleParticle;
};
