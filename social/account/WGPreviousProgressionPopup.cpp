/*
 * Lays two saved games side by side, the one found through sign-in and the one on this device, and
 * hands the player's choice on. LoadProgression fills the texts, puts the further game first and
 * colours the buttons to match. A click does nothing here but raise OnClickButton with its Result;
 * the listener acts on it.
 */
#include "social/account/WGPreviousProgressionPopup.h"

#include "app/due/Receipts.h"
#include "app/player/WholePlayer.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"

DESCRIBE(WGPreviousProgressionPopup, Component) {
  REQUIRED(foundGame, ownGame, boughtText, foundTitle, progressionText, ownText, okButton, noButton,
           cancelButton);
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
  // The currency is cut off at the last line break, so a translation has to keep it last and on a
  // line of its own.
  const std::string text = Format(
      Localization::Localize("previous_progression",
                             "Last Played: {0}\nLevel: {1}\nCoins: {2}\n#currency: {3}"),
      progression.lastPlayed.Format(Localization::Localize("date_pattern", "MM/dd/yyyy")),
      progression.level, AmountText(progression.coins), AmountText(progression.goldenCurrency));
  return withCurrency ? text : text.substr(0, text.rfind('\n'));
}

void WGPreviousProgressionPopup::LoadProgression(
    const RestoreProgressManager::Progression& progression) {
  const RestoreProgressManager::Progression own = RestoreProgressManager::OfThisGame();
  const bool left = progression.left;
  foundTitle->SetText(left ? Localization::Localize("left_game_upper", "AN EARLIER GAME")
                           : Localization::Localize("your_account_upper", "YOUR ACCOUNT"));
  okButton->object()->Find("Label")->Get<Label>()->SetText(
      left ? Localization::Localize("load_left_game_upper", "GO BACK TO IT")
           : Localization::Localize("load_account_upper", "LOAD ACCOUNT"));
  // One answer for both texts, so that they have the same lines: with 0 here and 5 there, both
  // show the currency.
  const bool withCurrency = progression.goldenCurrency > 0 || own.goldenCurrency > 0;
  progressionText->SetText(TextOf(progression, withCurrency));
  ownText->SetText(TextOf(own, withCurrency));
  // Only a guest takes it along.
  boughtText->SetActive(!progression.signedIn && !Receipts::In(WholePlayer::Save()).empty());
  // When neither is further by this test, the found game takes the first place.
  const bool ownFirst = own.IsFurtherThan(progression);
  (ownFirst ? ownGame : foundGame)->SetIndex(0);
  const auto dress = [](const Ref<Button>& button, bool first) {
    button->object()->Find("Base")->Get<Image>()->SetSprite(first ? "ui/buttons/wide-teal"
                                                                  : "ui/buttons/wide-violet");
  };
  // The teal button belongs to the game placed first: okButton takes the found game, noButton
  // stays with the own one.
  dress(okButton, !ownFirst);
  dress(noButton, ownFirst);
}
