/*
 * Fills the windows for a checkpoint, a new rank and the invitation to the main game from the
 * state of the session, and sends their buttons back to the MinigameManager. The first two share
 * PlayOn, which closes the window and lets the session go on. They read the session whenever they
 * are enabled, so its progress must be up to date before they open. The invitation is filled once,
 * on creation, and leads either to the main game or to a restart.
 */
#include "minigames/frame/windows/ProgressWindows.h"

#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/graphics/TextureImage.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/MinigamePacks.h"
#include "minigames/frame/hud/MinigameHud.h"
#include "minigames/frame/ranks/RankWidgets.h"
#include "ui/windows/CloseOnce.h"

namespace KVQ::Minigames {

// CloseOnce guards the step: the session goes on just when this call is the one that closes the
// window, so a double click can't advance it twice.
static void PlayOn(const Component& window) {
  if (CloseOnce(&window)) MinigameManager::Instance()->HandleCheckpointRankUpContinue();
}

// ---- a checkpoint ----

DESCRIBE(MinigamesCheckpoint_Window, Component) {
  REQUIRED(descText, continueButton, nextRankSlider);
}

void MinigamesCheckpoint_Window::OnStart() {
  continueButton->clicked.Add(this, [this] { PlayOn(*this); });
}

void MinigamesCheckpoint_Window::OnEnabled() {
  const MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  // Both are references, not copies, because the test for the top rank below compares their
  // addresses.
  const MinigameLevelRank &rank = session->GetCurrentRank(), &next = session->GetNextRank();
  const int reached = session->currentPlayerData.checkpointLevel;
  nextRankSlider->SetValue(ShareOf(reached, rank.rankCheckpoints.back()));
  // A checkpoint that has just been reached no longer counts. With checkpoints 5, 10 and 15 and
  // level 5 reached, 2 are left.
  const int left = static_cast<int>(
      std::ranges::count_if(rank.rankCheckpoints, [&](int c) { return c > reached; }));
  // Localize gets the number left to choose between plural and singular, but the placeholders stay
  // in the text until Format fills them. {1} and {3} become the tags that open and close the
  // colour around the rank's name in {2}.
  const std::string text =
      &next == &rank  // at the top, which starts over
          ? Localization::Localize("minigames_checkpoints_at_top",
                                   "Only {0} checkpoints left as {1}{2}{3}",
                                   "Only {0} checkpoint left as {1}{2}{3}", left)
          : Localization::Localize("minigames_checkpoints_left",
                                   "Only {0} checkpoints until {1}{2}{3}",
                                   "Only {0} checkpoint until {1}{2}{3}", left);
  descText->SetText(Format(text, left,
                           Format("<color=#{0}>", MinigamesUtils::ColorToHex(next.TitleColor())),
                           next.LocalName(), "</color>"));
}

// ---- a new rank ----

DESCRIBE(MinigamesRankup_Window, Component) {
  REQUIRED(titleText, continueButton, rankSpriteDisplay);
}

void MinigamesRankup_Window::OnStart() {
  continueButton->clicked.Add(this, [this] { PlayOn(*this); });
}

void MinigamesRankup_Window::OnEnabled() {
  const MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  // The title names the current rank, so the session must have moved up before this window is
  // enabled.
  titleText->SetText(Format(Localization::Localize("minigames_rank_reached", "{0} REACHED"),
                            session->GetCurrentRank().ShownName()));
  rankSpriteDisplay->DisplaySprite(session->GetCurrentRank());
}

// ---- back to the main game ----

DESCRIBE(MinigamesRedirect_Window, Component) {
  REQUIRED(main_game_advert, rediret_text, play_now_button, close_button);
}

void MinigamesRedirect_Window::OnCreated() {
  close_button->clicked.Add(this, &MinigamesRedirect_Window::Close);
  play_now_button->clicked.Add(this, &MinigamesRedirect_Window::PlayNow);
  // Without the sprite the image keeps the picture it already has.
  if (const SpriteRef advert = MinigamePacks::Icon("Texture_Push_Notification"))
    main_game_advert->SetPicture(advert->texture);
  rediret_text->SetText(Format(
      Localization::Localize("minigames_new_main_game_challenge", "You have a new {0} challenge!"),
      MinigameManager::GetMainGameName()));
}

void MinigamesRedirect_Window::PlayNow() {
  // Locked first, so that further clicks can't ask for the way home again while the session is
  // leaving.
  play_now_button->SetInteractable(false);
  MinigameManager::Instance()->HandleHomeClicked(true);
}

void MinigamesRedirect_Window::Close() {
  // Declining starts the mini-game again, and as in PlayOn just the click that closes the window
  // does so.
  if (CloseOnce(this)) MinigameManager::Instance()->HandleGameRestart();
}

}  // namespace KVQ::Minigames
