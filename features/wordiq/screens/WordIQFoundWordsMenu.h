#pragma once
// The player's Word IQ and collection of words, with a button for each length that leads to its
// list. The lobby opens it as a popup, the card at the end of a level as a flyout.

#include "engine/scene/Component.h"

class ExtraProgress;
class WordIQFoundWordsScreen;
class WordIQMilestoneDisplay;

class WordIQFoundWordsMenu : public Component {
 public:
  Ref<Label> iqStat, wordsFound;
  Ref<WordIQMilestoneDisplay> milestoneDisplay;
  Ref<ExtraProgress> wordsFoundProgressBar;
  // Three lists in the same order.
  std::vector<int> buttonIndexToLetterCounts = {7, 6, 5, 4, 3, 2};
  std::vector<Ref<Button>> buttons;
  std::vector<Ref<Label>> buttonTexts;
  Ref<WordIQFoundWordsScreen> foundWordsScreen;
  Ref<Button> closeButton, infoButton;
  Ref<SceneObject> noWordsYet;  // in place of the buttons
  Ref<SceneObject> shade;       // in place of the backdrop, once it has let other flyouts pass

  void OnButtonClicked(int buttonIndex);
  // Flyouts come one at a time, so as one of them it would keep its own waiting.
  void LetFlyoutsPass();

  void OnEnabled() override;
  void OnStart() override;

 private:
  void ShowInfo();
};
