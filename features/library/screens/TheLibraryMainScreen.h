#pragma once
// The library's first screen: the score, a row for each collection that the player has begun, and
// the ways to the shop and to the free books.

#include "engine/scene/Component.h"

class LibraryCollectionDisplay : public Component {
 public:
  Ref<Label> nameText, scoreText, bookCountText;
  Ref<Image> picture;  // of its first book

  void Setup(const std::string& name, int score, int numBooks);
  void OnClick();

 private:
  std::string currentCollection;
};

class TheLibraryMainScreen : public Component {
 public:
  Ref<SceneObject> newBooksBadge, emptyNote;
  Ref<Label> newBooksCountText, totalScoreText;
  Ref<FadeGroup> contentGroup;
  SceneObject* collectionDisplayMoldkit = nullptr;

  void Refresh();
  void OnClickBack();
  void OnClickInfo();
  void OnClickNewBooks();
  void OnClickFreeBooks();

  void OnCreated() override;
  void OnEnabled() override;
};
