#pragma once
// Unwraps the books of a pack one by one. They are the player's already.

#include "features/library/screens/LibraryBookDisplay.h"
#include "ui/windows/Popup.h"

class TheLibraryAcquireBookPackPopup : public Popup {
 public:
  Ref<Label> addedScoreText, buttonText;
  Ref<SceneObject> libraryScoreView;
  Ref<Button> button;
  SceneObject* starParticles = nullptr;
  std::vector<Ref<LibraryBookDisplay>> bookDisplays;

  void Setup(const Books& books);
  void OnClick_Reveal();
  void OnClick_Collect() { Close(); }

  void OnCreated() override;

 private:
  void Reveal();
  void AddScore(const BookInfo& book);
  void DoPostRevealEffects();

  int addedLibraryScore = 0;
};
