/*
 * Fills and wires several independent notices, each of which sets itself up when it is created or
 * enabled. Their buttons close them, and some first load the lobby or open the next window. The
 * notice about used-up questions also acts: creating it can restart the question bank.
 */
#include "games/trivia/popups/QuizNotices.h"

#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "common/Localization.h"
#include "engine/data/Log.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"

DESCRIBE(QZRMoreCategoriesPopup, Popup) {
  REQUIRED(continueButton, closeButton);
  FIELDS(categoryText, categoryImage, categoriesToShow);
}
DESCRIBE(QZROutOfQuestionsPopup, Popup) {
  REQUIRED(okButton, oneUsedUp, allUsedUp);
}
DESCRIBE(QZRLeaderboardIntroPopup, Popup) {
  REQUIRED(closeButton, continueButton);
}
DESCRIBE(QZRHowToPlayPage5Description, Component) {
  REQUIRED(text);
}
DESCRIBE(QZRInfoPopup, Component) {}
DESCRIBE(QZRLowGemPopup, Component) {}

// ---- more categories ----

static std::string InPlayersLanguage(const std::string& english) {
  // Searches for the name whose English icon name is the given one. When none matches, the English
  // name itself is returned, so the label is not left blank.
  for (const auto& [name, level] : QZRDataParser::Instance()->CategoryUnlockLevels())
    if (QZRUtils::Instance()->GetEnglishIconNameForCategory(name) == english) return name;
  return english;
}

void QZRMoreCategoriesPopup::OnEnabled() {
  continueButton->clicked.AddOnce(this, &QZRMoreCategoriesPopup::Close);
  closeButton->clicked.AddOnce(this, &QZRMoreCategoriesPopup::Close);
  // Noted before the loop, so the popup counts as shown even if it closes early below.
  CKeystash::SetBool(POPUP_SHOWN_KEY, true);
  for (size_t k = 0; k < categoriesToShow.size(); ++k) {
    // The three lists may differ in length. With three names but two images, the first two entries
    // are filled and the window closes at the third.
    if (k >= categoryText.size() || k >= categoryImage.size()) {
      Log::Error("More Categories Popup is borked, failing out");
      return Close();
    }
    const std::string name = InPlayersLanguage(categoriesToShow[k]);
    categoryText[k]->SetText(name);
    categoryImage[k]->SetSprite(QZRUtils::Instance()->GetCategoryIcon(name));
  }
}

// ---- out of questions ----

void QZROutOfQuestionsPopup::OnCreated() {
  okButton->clicked.Add(this, &QZROutOfQuestionsPopup::OnClick_OK);
  QZRDataParser& bank = *QZRDataParser::Instance();
  // Asked once, before StartOver can change the answer, so that the text tells how things stood
  // when the questions ran out.
  const bool othersLeft = bank.CanOffer();
  oneUsedUp->SetActive(othersLeft);
  allUsedUp->SetActive(!othersLeft);
  if (!othersLeft) bank.StartOver();
}

void QZROutOfQuestionsPopup::OnClick_OK() {
  // In the lobby already, there is nothing to load and the window just closes.
  if (MetaGame().getActiveSceneType() != SceneType::Lobby)
    MetaGame().LoadScene(SceneType::Lobby, false);
  Close();
}

// ---- the leaderboard ----

void QZRLeaderboardIntroPopup::OnCreated() {
  continueButton->clicked.Add(this, &QZRLeaderboardIntroPopup::OnContinueClick);
  closeButton->clicked.Add(this, &QZRLeaderboardIntroPopup::Close);
}

void QZRLeaderboardIntroPopup::OnContinueClick() {
  MetaGame().ShowNext("WGLeaderboardPopup");
  Close();
}

// ---- how to play ----

void QZRHowToPlayPage5Description::OnEnabled() {
  // The placeholder takes the cooldown knob: a value of 30 reads "every 30 minutes".
  text->SetText(Format(Localization::Localize("qzr_how_to_play_pg5",
                                              "Use an Extra Life if you get a question wrong. Get "
                                              "a free Extra Life every {0} minutes."),
                       QZREcon::Get().extraLifeCoolDown));
}
