#include "words/hints/free/WGFreeTilePopup.h"

#include "app/behavior/MetaGameBehavior.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/ui/controls/Button.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "ui/stage/StagePart.h"
#include "words/hints/HintHooks.h"

static const auto described =
    Describe<WGFreeTilePopup, Component>("WGFreeTilePopup")
        .Required("Button_Entry", &WGFreeTilePopup::Button_Entry)
        .Required("group_success", &WGFreeTilePopup::group_success)
        .Required("Button_CollectHint", &WGFreeTilePopup::Button_CollectHint)
        .Required("currentAlphabetTileObject", &WGFreeTilePopup::currentAlphabetTileObject)
        .Required("group_sorry", &WGFreeTilePopup::group_sorry)
        .Required("Button_WatchAnother", &WGFreeTilePopup::Button_WatchAnother)
        .Function("Open", &WGFreeTilePopup::Open)
        .Function("OnCollectClicked", &WGFreeTilePopup::OnCollectClicked)
        .Function("Close", &WGFreeTilePopup::Close);

static const StagePart part(kWordGames, StagePart::Flying, 20, "words/hints/free/FreeTile", [] {
  const auto* const tiles = HintHooks::Get().freeTile();
  return tiles && tiles->offered();
});

void WGFreeTilePopup::OnCreated() {
  Button_WatchAnother->OnConnectionClick.Add(this, &WGFreeTilePopup::OnFreeHintClick);
}

void WGFreeTilePopup::Open() {
  object()->SetActive(true);
}

void WGFreeTilePopup::OnEnabled() {
  Button_Entry->SetInteractable(false);
  Show(false, false);
  OnFreeHintClick(true);
}

void WGFreeTilePopup::OnDisabled() {
  if (Button_Entry) Button_Entry->SetInteractable(true);  // gone with the whole scene
}

void WGFreeTilePopup::Show(bool success, bool sorry) {
  group_success->SetActive(success);
  Button_CollectHint->SetInteractable(success);
  group_sorry->SetActive(sorry);
}

void WGFreeTilePopup::OnFreeHintClick(bool connected) {
  if (!connected) {
    if (auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>())
      message->SetupInternetRequired();
    return Close();
  }
  RewardedVideo::Show({.tag = currTag,
                       .pay = [tiles = HintHooks::Get().freeTile()] { tiles->grant(); },
                       .told = {this, &WGFreeTilePopup::OnVideoResponse}});
}

void WGFreeTilePopup::OnVideoResponse(VideoOutcome outcome) {
  if (outcome == VideoOutcome::Busy) return;
  const bool watched = outcome == VideoOutcome::Watched;
  if (watched || outcome == VideoOutcome::ClosedEarly) return Show(watched, !watched);
  RewardedVideo::ExplainRefusal(outcome);
  Close();
}

void WGFreeTilePopup::OnCollectClicked() {
  Button_CollectHint->SetInteractable(false);
  HintHooks::Get().freeTile()->collect(*currentAlphabetTileObject);
  After(1, "close", {this, &WGFreeTilePopup::Close});
}

void WGFreeTilePopup::Close() {
  object()->SetActive(false);
}
