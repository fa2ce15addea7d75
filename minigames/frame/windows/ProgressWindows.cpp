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
#include "ui/windows/KVQWindow.h"

namespace KVQ::Minigames {

static void PlayOn(const Component& window) {
  if (window.Get<KVQWindow>()->leaving()) return;
  KVQWindow::CloseWindow(window.object());
  MinigameManager::Instance()->HandleCheckpointRankUpContinue();
}

// ---- a checkpoint ----

using Checkpoint = MinigamesCheckpoint_Window;
static const auto describedCheckpoint =
    Describe<Checkpoint, Component>("MinigamesCheckpoint_Window")
        .Required("descText", &Checkpoint::descText)
        .Required("continueButton", &Checkpoint::continueButton)
        .Required("nextRankSlider", &Checkpoint::nextRankSlider);

void Checkpoint::OnStart() {
  continueButton->clicked.Add(this, [this] { PlayOn(*this); });
}

void Checkpoint::OnEnabled() {
  const MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  const MinigameLevelRank &rank = session->GetCurrentRank(), &next = session->GetNextRank();
  const int reached = session->currentPlayerData.checkpointLevel;
  nextRankSlider->SetValue(ShareOf(reached, rank.rankCheckpoints.back()));
  const auto left = std::ranges::count_if(rank.rankCheckpoints, [&](int c) { return c > reached; });
  descText->SetText(Format(left > 1 ? Localization::Localize("minigames_checkpoints_left",
                                                             "Only {0} checkpoints until {1}{2}{3}")
                                    : Localization::Localize("minigames_checkpoint_left",
                                                             "Only {0} checkpoint until {1}{2}{3}"),
                           left,
                           Format("<color=#{0}>", MinigamesUtils::ColorToHex(next.TitleColor())),
                           next.LocalName(), "</color>"));
}

// ---- a new rank ----

using Rankup = MinigamesRankup_Window;
static const auto describedRankup = Describe<Rankup, Component>("MinigamesRankup_Window")
                                        .Required("titleText", &Rankup::titleText)
                                        .Required("continueButton", &Rankup::continueButton)
                                        .Required("rankSpriteDisplay", &Rankup::rankSpriteDisplay);

void Rankup::OnStart() {
  continueButton->clicked.Add(this, [this] { PlayOn(*this); });
}

void Rankup::OnEnabled() {
  const MinigameManager* const session = MinigameManager::Instance();
  if (!session) return;
  titleText->SetText(Format(Localization::Localize("minigames_rank_reached", "{0} REACHED"),
                            session->GetCurrentRank().ShownName()));
  rankSpriteDisplay->DisplaySprite(session->GetCurrentRank());
}

// ---- back to the main game ----

using Redirect = MinigamesRedirect_Window;
static const auto describedRedirect = Describe<Redirect, Component>("MinigamesRedirect_Window")
                                          .Required("main_game_advert", &Redirect::main_game_advert)
                                          .Required("rediret_text", &Redirect::rediret_text)
                                          .Required("play_now_button", &Redirect::play_now_button)
                                          .Required("close_button", &Redirect::close_button);

void Redirect::OnCreated() {
  close_button->clicked.Add(this, &Redirect::Close);
  play_now_button->clicked.Add(this, &Redirect::PlayNow);
  if (const SpriteRef advert = MinigamePacks::Icon("Texture_Push_Notification"))
    main_game_advert->SetPicture(advert->texture);
  rediret_text->SetText(Format(
      Localization::Localize("minigames_new_main_game_challenge", "You have a new {0} challenge!"),
      MinigameManager::GetMainGameName()));
}

void Redirect::PlayNow() {
  play_now_button->SetInteractable(false);
  MinigameManager::Instance()->HandleHomeClicked(true);
}

void Redirect::Close() {
  if (Get<KVQWindow>()->leaving()) return;
  KVQWindow::CloseWindow(object());
  MinigameManager::Instance()->HandleGameRestart();
}

}  // namespace KVQ::Minigames
