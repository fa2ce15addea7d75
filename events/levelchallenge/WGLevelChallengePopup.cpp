#include "events/levelchallenge/WGLevelChallengePopup.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "events/levelchallenge/LevelChallengeHandler.h"

using This = WGLevelChallengePopup;
using Handler = LevelChallengeHandler;
static const auto described =
    Describe<This, Component>("WGLevelChallengePopup")
        .Required("mainText", &This::mainText)
        .Required("coinsRewardText", &This::coinsRewardText)
        .Required("goldenCurrencyRewardText", &This::goldenCurrencyRewardText)
        .Required("winsRemainingText", &This::winsRemainingText)
        .Required("button_close", &This::button_close)
        .Required("button_play", &This::button_play)
        .Required("buttonContinue", &This::buttonContinue)
        .Required("playButtonText", &This::playButtonText);

void This::OnCreated() {
  button_close->clicked.Add(this, &This::OnClick_Close);
  button_play->clicked.Add(this, &This::OnClick_Play);
  buttonContinue->clicked.Add(this, &This::OnClick_Play);
  Get<EventWindow>()->toLevel = [] { MetaGame().LoadScene(SceneType::Game, false); };
}

void This::UpdateUI() {
  const int players = Handler::NumWinners(), levels = Handler::RequiredLevels();
  mainText->SetText(Format(Localization::Localize("first_#_players_to_complete_#_levels_win",
                                                  "First {0} players to complete {1} levels win!"),
                           players, levels));
  coinsRewardText->SetText(Handler::Reward.Shown());
  goldenCurrencyRewardText->SetText(Handler::RewardGoldenCurrency.Shown());
  winsRemainingText->SetText(ToText(Handler::GetWinsRemaining()));

  const bool inLobby = MetaGame().getActiveSceneType() == SceneType::Lobby;
  button_play->object()->SetActive(inLobby);
  buttonContinue->object()->SetActive(!inLobby);
  playButtonText->SetText(
      Format(Localization::Localize("level_#_upper", "LEVEL {0}"), App::Player()->level()));
}

void This::OnClick_Close() {
  Get<EventWindow>()->Close();
}

void This::OnClick_Play() {
  Get<EventWindow>()->Play();
}
