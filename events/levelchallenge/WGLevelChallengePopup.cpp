/*
 * Fills the announcement from the challenge's settings and offers a way into a level. The texts
 * are set whenever the popup is enabled and stay as they are while it is open, the number of
 * prizes left included. Both play buttons lead to the same window().Play(), for which OnCreated()
 * supplies the step that loads the game scene.
 */
#include "events/levelchallenge/WGLevelChallengePopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/levelchallenge/LevelChallengeHandler.h"

DESCRIBE(WGLevelChallengePopup, EventPopup) {
  REQUIRED(mainText, coinsRewardText, goldenCurrencyRewardText, winsRemainingText, button_close,
           button_play, buttonContinue, playButtonText);
}

void WGLevelChallengePopup::OnCreated() {
  button_close->clicked.Add(this, &WGLevelChallengePopup::OnClick_Close);
  button_play->clicked.Add(this, &WGLevelChallengePopup::OnClick_Play);
  buttonContinue->clicked.Add(this, &WGLevelChallengePopup::OnClick_Play);
  window().toLevel = [] { MetaGame().LoadScene(SceneType::Game, false); };
}

void WGLevelChallengePopup::UpdateUI() {
  const int players = LevelChallengeHandler::NumWinners(),
            levels = LevelChallengeHandler::RequiredLevels();
  // The number of levels chooses between the plural and the singular text. With 100 players and 1
  // level, the English line reads "First 100 players to complete 1 level win!"
  mainText->SetText(
      Format(Localization::Localize("first_#_players_to_complete_#_levels_win",
                                    "First {0} players to complete {1} levels win!",
                                    "First {0} players to complete {1} level win!", levels),
             players, levels));
  coinsRewardText->SetText(LevelChallengeHandler::Reward.Shown());
  goldenCurrencyRewardText->SetText(LevelChallengeHandler::RewardGoldenCurrency.Shown());
  // Asking for the number also settles the prizes lost since the last call, so the popup opens
  // with the current count.
  winsRemainingText->SetText(ToText(LevelChallengeHandler::GetWinsRemaining()));

  // Exactly one of the two buttons is visible: the one with the level number in the lobby, the
  // other elsewhere.
  const bool inLobby = MetaGame().getActiveSceneType() == SceneType::Lobby;
  button_play->object()->SetActive(inLobby);
  buttonContinue->object()->SetActive(!inLobby);
  playButtonText->SetText(
      Format(Localization::Localize("level_#_upper", "LEVEL {0}"), App::Player()->level()));
}

void WGLevelChallengePopup::OnClick_Close() {
  window().Close();
}

void WGLevelChallengePopup::OnClick_Play() {
  window().Play();
}
