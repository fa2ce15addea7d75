/*
 * Declares a singleton that holds the widgets of one screen together with the state of the word
 * being picked. ChooseWordElement takes a bubble of the field, while TurnBackWordElement takes a
 * WordBubblesBubbleSelect, a separate type with its own list. Nothing here is locked or checked by
 * the declarations themselves.
 */
#pragma once
// The screen of Word Bubbles: the field, the row of chosen bubbles, clock and lives.

#include "app/KestrelSingleton.h"
#include "minigames/bubbles/WordBubblesBubble.h"

namespace KVQ::Minigames::Bubbles {

class WordBubblesLevel;

class WordBubblesUIController : public KestrelSingleton<WordBubblesUIController> {
 public:
  Ref<SceneObject> container, ChosenWordContent;
  std::vector<Ref<WordBubblesBubbleSelect>> chosenBubbleElements;
  Ref<Label> levelTitle;
  Ref<SceneObject> hand, checkMark, BubbleElementsContent;
  std::vector<Vec2> BubbleElementsPos;
  SceneObject* BubbleElementMoldkit = nullptr;
  Ref<Slider> TimerSlider;
  std::vector<Ref<Image>> Lives;
  std::vector<Color> ElementColors;
  Ref<SceneObject> advice, timeUpMark;
  Ref<Label> foundWord;
  Ref<Particles> fizz;

  // Raw pointers, here and in chosenBubbleQueue: neither list keeps a bubble alive, so an entry
  // must go before its bubble is destroyed.
  std::vector<WordBubblesBubble*> BubbleElements;
  std::vector<WordBubblesBubble*> chosenBubbleQueue;  // of the field, as they were tapped
  bool initialized = false;

  void Initialize();
  void ResetUI();
  void StartLevel(const WordBubblesLevel& level);
  void PointTo(int bubbleIndex);
  void ChooseWordElement(WordBubblesBubble* bubble);
  void TurnBackWordElement(const WordBubblesBubbleSelect* select);
  void LevelComplete(bool victory);
  // Const covers the controller's own members only; the objects behind its Refs can still be
  // changed.
  void UpdateLives(int count) const;
  void ToggleUI(bool state) const;
  void SetTimerSlider(float value) const;

 private:
  std::vector<WordBubblesBubble*> PlacesFor(const std::vector<std::string>& fragments) const;
  void ValidWord();
  void UpdateChosenBubblesUI() const;
  void Celebrate(const std::string& word) const;
  Routine ActuralPoint(int index);
};

}  // namespace KVQ::Minigames::Bubbles
