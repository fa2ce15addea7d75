#include "words/hints/free/WGFreeTilePopup.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/Localization.h"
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
        .Function("OnVideoResponse", &WGFreeTilePopup::OnVideoResponse)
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
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnVideoResponse");
  Button_Entry->SetInteractable(false);
  Show(false, false);
  OnFreeHintClick(true);
}

void WGFreeTilePopup::OnDisabled() {
  NotificationCenter::DefaultCenter()->RemoveObserver(this, "OnVideoResponse");
  if (Button_Entry) Button_Entry->SetInteractable(true);  // gone with the whole scene
}

void WGFreeTilePopup::Show(bool success, bool sorry) {
  group_success->SetActive(success);
  Button_CollectHint->SetInteractable(success);
  group_sorry->SetActive(sorry);
}

static void TellWhyNot(bool connected) {
  auto* const message = MetaGame().ShowPanelryFlyOut<WGMessagePopup>();
  if (!message) return;
  if (!connected) return message->SetupInternetRequired();
  message->SetupMessage(
      Localization::Localize("unavailable_upper", "UNAVAILABLE"),
      Localization::Localize("no_videos_explanation", "Sorry, no videos available at this time."),
      {true, false}, {Localization::Localize("try_again_later_upper", "TRY AGAIN LATER"), ""});
}

void WGFreeTilePopup::OnFreeHintClick(bool connected) {
  awaitsVideo_ = connected && HintHooks::Get().freeTile()->playVideo();
  if (awaitsVideo_) return;
  TellWhyNot(connected);
  Close();
}

void WGFreeTilePopup::OnVideoResponse(Notification& notification) {
  if (!std::exchange(awaitsVideo_, false)) return;
  const bool success = notification.data["success"].Bool();
  Show(success, !success);
}

// Back from the video without an answer; it may still come.
void WGFreeTilePopup::OnPause(bool paused) {
  if (!paused && awaitsVideo_) Show(false, true);
}

void WGFreeTilePopup::OnCollectClicked() {
  Button_CollectHint->SetInteractable(false);
  HintHooks::Get().freeTile()->collect(*currentAlphabetTileObject);
  After(1, "close", {this, &WGFreeTilePopup::Close});
}

void WGFreeTilePopup::Close() {
  object()->SetActive(false);
}
