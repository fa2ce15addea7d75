/*
 * Runs one rewarded video each time the popup is switched on and shows what came of it. A watched
 * video leads to the success group, where collecting sends the tile off and closes; one closed
 * early leads to the sorry group, whose button starts another. Other results close the popup,
 * except Busy, which changes nothing.
 */
#include "words/hints/free/WGFreeTilePopup.h"

#include "engine/scene/SceneObject.h"
#include "engine/scene/Type.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Button.h"
#include "net/PanelryNetworkedButton.h"
#include "ui/popups/WGMessagePopup.h"
#include "words/hints/HintHooks.h"

DESCRIBE(WGFreeTilePopup, Component) {
  REQUIRED(group_success, Button_CollectHint, tilePlace, group_sorry, Button_WatchAnother);
  FIELDS(Button_Entry);
  FUNCTIONS(OnCollectClicked, Close);
}

void WGFreeTilePopup::OnCreated() {
  Button_WatchAnother->OnConnectionClick.Add(this, &WGFreeTilePopup::OnFreeHintClick);
}

void WGFreeTilePopup::OnEnabled() {
  // Close has faded the popup to 0 the last time.
  Get<FadeGroup>()->SetAlpha(1);
  if (Button_Entry) Button_Entry->SetInteractable(false);
  // Both groups stay hidden until the video has an outcome.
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
  if (success || sorry)
    Tween::Scale(success ? group_success : group_sorry, 1, 0.25f)
        .From(0.8f)
        .SetEase(Ease::kOutBack);
}

void WGFreeTilePopup::OnFreeHintClick(bool connected) {
  if (!connected) {
    WGMessagePopup::TellOffline();
    return Close();
  }
  // The payment holds the tile object and not the popup, so granting does not depend on what is on
  // screen.
  RewardedVideo::Show({.tag = currTag,
                       .pay = [tiles = HintHooks::Get().freeTile()] { tiles->grant(); },
                       .told = {this, &WGFreeTilePopup::OnVideoResponse}});
}

void WGFreeTilePopup::OnVideoResponse(VideoOutcome outcome) {
  if (outcome == VideoOutcome::Busy) return;
  const bool watched = outcome == VideoOutcome::Watched;
  if (watched) {
    // Only displays the tile; the grant was made by the pay callback.
    currentAlphabetTileObject = HintHooks::Get().freeTile()->show(*tilePlace);
    if (Button_Entry) Button_Entry->object()->SetActive(false);  // one letter a level
  }
  if (watched || outcome == VideoOutcome::ClosedEarly) return Show(watched, !watched);
  Close();
}

void WGFreeTilePopup::OnCollectClicked() {
  // Blocks a second tap during the second before closing.
  Button_CollectHint->SetInteractable(false);
  if (currentAlphabetTileObject) HintHooks::Get().freeTile()->collect(*currentAlphabetTileObject);
  After(1, "close", {this, &WGFreeTilePopup::Close});
}

void WGFreeTilePopup::Close() {
  // Switching off waits for the fade, and brings on OnDisabled, which frees the entry button.
  Tween::Alpha(object(), 0, 0.18f).OnComplete(this, [this] { object()->SetActive(false); });
}
