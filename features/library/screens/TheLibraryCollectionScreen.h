#pragma once
// The shelves of one collection: a book for each title that the player owns, and how far it is to
// the next full set.

#include "engine/scene/Component.h"

class ExtraProgress;

class TheLibraryCollectionScreen : public Component {
 public:
  Ref<Label> totalScoreText, titleText, progressText, completionBonusText;
  Ref<ExtraProgress> progressBar;
  Ref<SceneObject> completedMarker, shelfGroup;
  Ref<ScrollView> scrollView;
  Ref<FadeGroup> contentGroup;
  SceneObject *bookDisplayMoldkit = nullptr, *shelfMoldkit = nullptr;

  void Setup(const std::string& collectionName);
  void OnClickBack();
  void OnClickInfo();
};
