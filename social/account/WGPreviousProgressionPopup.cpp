#include "social/account/WGPreviousProgressionPopup.h"

#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(WGPreviousProgressionPopup, Component) {
  REQUIRED(foundGame, ownGame, foundTitle, progressionText, ownText, consequence, okButton,
           noButton, cancelButton);
}

void WGPreviousProgressionPopup::OnCreated() {
  const auto answer = [this](Result result) { return [this, result] { OnClickButton(result); }; };
  okButton->clicked.Add(this, answer(Result::OkButton));
  noButton->clicked.Add(this, answer(Result::NoButton));
  cancelButton->clicked.Add(this, answer(Result::CancelButton));
}

// The last line only for who has met that currency: some games have none.
static std::string TextOf(const RestoreProgressManager::Progression& progression,
                          bool withCurrency) {
  if (progression.isNew)
    return Localization::Localize("new_game_text", "A game of your own, from the first level");
  const std::string text = Format(
      Localization::Localize("previous_progression",
                             "Last Played: {0}\nLevel: {1}\nCoins: {2}\n#currency: {3}"),
      progression.lastPlayed.Format(Localization::Localize("date_pattern", "MM/dd/yyyy")),
      progression.level, AmountText(progression.coins), AmountText(progression.goldenCurrency));
  return withCurrency ? text : text.substr(0, text.rfind('\n'));
}

struct Words {
  std::string title, button;
};

static Words WordsFor(const RestoreProgressManager::Progression& found) {
  if (found.isNew)
    return {Localization::Localize("new_game_upper", "NEW GAME"),
            Localization::Localize("begin_anew_upper", "START ANEW")};
  if (found.left)
    return {Localization::Localize("left_game_upper", "A GAME YOU LEFT"),
            Localization::Localize("load_left_game_upper", "GO BACK TO IT")};
  return {Localization::Localize("your_account_upper", "YOUR ACCOUNT"),
          Localization::Localize("load_account_upper", "LOAD ACCOUNT")};
}

// Of keeping the game that is here. Who has no account gives it up for a new one.
static std::string ConsequenceOf(const RestoreProgressManager::Progression& found) {
  const std::string shared =
      Localization::Localize("shared_game_text",
                             "The game on this device belongs to another account. If you keep it, "
                             "both accounts share it.");
  if (found.isNew && found.shares) return shared;
  const std::string other =
      found.stays ? Localization::Localize("other_game_stays_text",
                                           "The other game stays with its other account, with what "
                                           "you have bought in it.")
                  : Localization::Localize("given_up_game_text",
                                           "The other game is given up. What you have bought in it "
                                           "comes along.");
  return found.shares ? Concat(shared, " ", other) : other;
}

void WGPreviousProgressionPopup::LoadProgression(
    const RestoreProgressManager::Progression& progression) {
  const RestoreProgressManager::Progression own = RestoreProgressManager::OfThisGame();
  const Words words = WordsFor(progression);
  foundTitle->SetText(words.title);
  okButton->object()->Find("Label")->Get<Label>()->SetText(words.button);
  const bool withCurrency = progression.goldenCurrency > 0 || own.goldenCurrency > 0;
  progressionText->SetText(TextOf(progression, withCurrency));
  ownText->SetText(TextOf(own, withCurrency));
  consequence->SetText(ConsequenceOf(progression));
  // Who has signed out left his game to him who comes back to it.
  const bool ownFirst = !progression.shares && own.IsFurtherThan(progression);
  (ownFirst ? ownGame : foundGame)->SetIndex(0);
  const auto dress = [](const Ref<Button>& button, bool first) {
    button->object()->Find("Base")->Get<Image>()->SetSprite(first ? "ui/buttons/wide-teal"
                                                                  : "ui/buttons/wide-violet");
  };
  dress(okButton, !ownFirst);
  dress(noButton, ownFirst);
}
