#pragma once
// The small windows of the trivia game that tell something and close again.

#include "engine/scene/Component.h"
#include "ui/windows/Popup.h"

#include <string>
#include <string_view>
#include <vector>

// Shows a newcomer, once, some of the subcategories that later levels open.
class QZRMoreCategoriesPopup : public Popup {
 public:
  static constexpr std::string_view POPUP_SHOWN_KEY = "moreCatShown";

  Ref<Button> continueButton, closeButton;
  std::vector<Ref<Label>> categoryText;
  std::vector<Ref<Image>> categoryImage;
  std::vector<std::string> categoriesToShow;  // by their English names

  void OnEnabled() override;
};

// Every question of the subcategory has been seen. It leads to the lobby. When too few others are
// left for an offer, all begin again.
class QZROutOfQuestionsPopup : public Popup {
 public:
  Ref<Button> okButton;
  Ref<SceneObject> oneUsedUp, allUsedUp;  // what it says

  void OnClick_OK();

  void OnCreated() override;
};

// Comes in the place of the leaderboard when the player first meets that event.
class QZRLeaderboardIntroPopup : public Popup {
 public:
  Ref<Button> closeButton, continueButton;

  void OnContinueClick();

  void OnCreated() override;
};

// Beside the label of the page about extra lives: it fills in their minutes.
class QZRHowToPlayPage5Description : public Component {
 public:
  Ref<Label> text;

  void OnEnabled() override;
};

// Marks for windows that need no behaviour.

// Nothing opens this window yet.
class QZRInfoPopup : public Component {};
// Nothing opens this window yet.
class QZRLowGemPopup : public Component {};
