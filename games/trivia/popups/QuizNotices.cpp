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
#include "ui/windows/KVQWindow.h"

using More = QZRMoreCategoriesPopup;
using Out = QZROutOfQuestionsPopup;
using Intro = QZRLeaderboardIntroPopup;
using Lives = QZRHowToPlayPage5Description;
static const auto more = Describe<More, Component>("QZRMoreCategoriesPopup")
                             .Required("continueButton", &More::continueButton)
                             .Required("closeButton", &More::closeButton)
                             .Field("categoryText", &More::categoryText)
                             .Field("categoryImage", &More::categoryImage)
                             .Field("categoriesToShow", &More::categoriesToShow);
static const auto out = Describe<Out, Component>("QZROutOfQuestionsPopup")
                            .Required("okButton", &Out::okButton)
                            .Required("oneUsedUp", &Out::oneUsedUp)
                            .Required("allUsedUp", &Out::allUsedUp);
static const auto intro = Describe<Intro, Component>("QZRLeaderboardIntroPopup")
                              .Required("closeButton", &Intro::closeButton)
                              .Required("continueButton", &Intro::continueButton);
static const auto lives =
    Describe<Lives, Component>("QZRHowToPlayPage5Description").Required("text", &Lives::text);
static const auto info = Describe<QZRInfoPopup, Component>("QZRInfoPopup");
static const auto lowGems = Describe<QZRLowGemPopup, Component>("QZRLowGemPopup");

// ---- more categories ----

static std::string InPlayersLanguage(const std::string& english) {
  for (const auto& [name, level] : QZRDataParser::Instance()->CategoryUnlockLevels())
    if (QZRUtils::Instance()->GetEnglishIconNameForCategory(name) == english) return name;
  return english;
}

void More::OnEnabled() {
  continueButton->clicked.AddOnce(this, &More::Close);
  closeButton->clicked.AddOnce(this, &More::Close);
  CKeystash::SetBool(POPUP_SHOWN_KEY, true);
  for (size_t k = 0; k < categoriesToShow.size(); ++k) {
    if (k >= categoryText.size() || k >= categoryImage.size()) {
      Log::Error("More Categories Popup is borked, failing out");
      return Close();
    }
    const std::string name = InPlayersLanguage(categoriesToShow[k]);
    categoryText[k]->SetText(name);
    categoryImage[k]->SetSprite(QZRUtils::Instance()->GetCategoryIcon(name));
  }
}

void More::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- out of questions ----

void Out::OnCreated() {
  okButton->clicked.Add(this, &Out::OnClick_OK);
  QZRDataParser& bank = *QZRDataParser::Instance();
  const bool othersLeft = bank.CanOffer();
  oneUsedUp->SetActive(othersLeft);
  allUsedUp->SetActive(!othersLeft);
  if (!othersLeft) bank.StartOver();
}

void Out::OnClick_OK() {
  if (MetaGame().getActiveSceneType() != SceneType::Lobby)
    MetaGame().LoadScene(SceneType::Lobby, false);
  Close();
}

void Out::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- the leaderboard ----

void Intro::OnCreated() {
  continueButton->clicked.Add(this, &Intro::OnContinueClick);
  closeButton->clicked.Add(this, &Intro::Close);
}

void Intro::OnContinueClick() {
  MetaGame().ShowWindow("WGLeaderboardPopup", true);
  Close();
}

void Intro::Close() {
  KVQWindow::CloseWindow(object());
}

// ---- how to play ----

void Lives::OnEnabled() {
  text->SetText(Format(Localization::Localize("qzr_how_to_play_pg5",
                                              "Use an Extra Life if you get a question wrong. Get "
                                              "a free Extra Life every {0} minutes."),
                       QZREcon::Get().extraLifeCoolDown));
}
