/*
 * Puts a vote on story genres before the player and stores the choice in the player's properties.
 * The StartRequest decides whether to show the window; OnCreated() fills in the texts and ties
 * each button to an index into kVotes. A genre leads to the thanks in the same window, while
 * declining closes it.
 */
#include "ui/menus/WGStoryModePopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/econ/GameEcon.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>

DESCRIBE(WGStoryModePopup, Popup) {
  REQUIRED(letter_group, title, message, response_buttons, response_buttons_text, feedback_group,
           feedback_message);
  FIELDS(close_button, close_text_no_thanks, close_text_just_for_puzzles, continue_button);
}

// By answer; the last one is that of the close button.
static constexpr std::string_view kVotes[] = {"Mystery", "Adventure", "Romance", "No Thanks"};
// Must stay the index of "No Thanks" in kVotes: OnDialogClick() uses it both for the stored vote
// and to tell closing from thanking.
static constexpr size_t kNoThanks = 3;

// "None" stands for no answer yet. Declining stores "No Thanks", a different value, so it ends the
// asking as well.
static const StartRequest entry(kAllGames, 30, [](Arrival&) {
  MetaGameBehavior& game = MetaGame();
  if (game.StoryModeSupported() && App::Player()->properties->story_mode_vote == "None" &&
      GameEcon::IsEnabledAndLevelMet(game.PlayerLevel(), App::getGameEcon()->storyPopupLevel))
    game.ShowPanelryMonolith<WGStoryModePopup>();
});

void WGStoryModePopup::OnCreated() {
  PrepFeedback();
  // The index is captured by value, as the click comes after the loop has ended; the buttons must
  // be in the order of kVotes.
  for (size_t i = 0; i < response_buttons.size(); ++i)
    response_buttons[i]->clicked.Add(this, [this, i] { OnDialogClick(i); });
  if (close_button) close_button->clicked.Add(this, [this] { OnDialogClick(kNoThanks); });
  if (continue_button) continue_button->clicked.Add(this, &WGStoryModePopup::Close);
}

void WGStoryModePopup::PrepFeedback() {
  title->SetText(Localization::Localize("mysterious_letter_upper", "A MYSTERIOUS LETTER"));
  const std::string genres[] = {Localization::Localize("mystery_upper", "MYSTERY"),
                                Localization::Localize("adventure_upper", "ADVENTURE"),
                                Localization::Localize("romance_upper", "ROMANCE")};
  // Stops at the shorter of the two: with two labels set up, ROMANCE is left out.
  for (size_t i = 0; i < std::min(response_buttons_text.size(), std::size(genres)); ++i)
    response_buttons_text[i]->SetText(genres[i]);
  message->SetText(Concat(
      Localization::Localize("story_mode_popup_text_1",
                             "An envelope slides under your front door.\n"
                             "You open the door, but no one is there."),
      "\n\n",
      Localization::Localize("story_mode_popup_text_2",
                             "You know whatever is inside\n"
                             "the envelope will lead you on\na new journey."),
      "\n\n",
      Localization::Localize("story_mode_popup_text_3", "What kind of journey would you like?")));
  if (close_text_no_thanks)
    close_text_no_thanks->SetText(Localization::Localize("no_thanks", "No Thanks"));
  if (close_text_just_for_puzzles)
    close_text_just_for_puzzles->SetText(
        Localization::Localize("just_for_puzzles", "I'm just here for puzzles"));
  letter_group->SetActive(true);
  feedback_group->SetActive(false);
}

void WGStoryModePopup::OnDialogClick(size_t index) {
  // Stores the fixed English word, not the translated label, so the vote doesn't depend on the
  // language. The third button has index 2 and stores "Romance"; as 2 is not kNoThanks, the thanks
  // follow.
  if (index < std::size(kVotes)) App::Player()->properties->story_mode_vote = kVotes[index];
  App::Player()->properties->Save(false);
  index == kNoThanks ? Close() : OnFeedbackSelected();
}

void WGStoryModePopup::OnFeedbackSelected() {
  letter_group->SetActive(false);
  feedback_message->SetText(
      Concat(Localization::Localize("story_coming_soon", "Story Mode is coming soon!"), "\n",
             Localization::Localize("thanks_for_feedback", "Thanks for your feedback!")));
  feedback_group->SetActive(true);
}
