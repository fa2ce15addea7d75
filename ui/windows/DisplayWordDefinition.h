#pragma once
// A card that tells what a word means. It opens at once with the word alone, and shows dots until
// the definition arrives. A tap beside it closes it.

#include "app/Steps.h"
#include "engine/scene/Component.h"

#include <string_view>

class DisplayWordDefinition : public Component {
 public:
  // Keys of a definition.
  static constexpr std::string_view lookup = "lookup", word = "word", category = "lexical_category",
                                    definition = "definition";
  static constexpr std::string_view loadingText = "loading";
  static constexpr std::string_view failureMessage =
      "Oops! We're having trouble finding this definition.";

  Ref<Label> wordText, wordTypeText, definitionText;
  Ref<SceneObject> closeButton;

  virtual void OpenButLoad(std::string_view word);
  virtual void Init(const Json& definition);
  void OnFailure();  // nobody could tell what the word means
  virtual bool checkTouchedMe() const;
  virtual void DisableMe() { object()->SetActive(false); }
  virtual void ShowFTUXMessage() {}  // Nothing calls this yet.

  // Closed before the definition came: nobody waits for it any more.
  static inline Lasting<Steps<>> LeftWhileLoading;

  void OnEnabled() override;
  void OnStart() override;
  void OnUpdate() override;
  void OnDisabled() override;

 private:
  Routine AppendDots();
  void StopLoading();

  bool loading_ = false;
  RoutineHandle dots_;
};
