/*
 * Draws the top bar, the hearts and the home button from the state of the current session, and
 * sends the player's taps back to it. The bar refreshes itself at its start, and Round asks for it
 * again as levels begin and results count. Coins have a path of their own, through a notification.
 * The session also tells the bar when a window opens or closes, and the bar then fades the whole
 * screen that it stands on.
 */
#include "minigames/frame/hud/MinigameHud.h"

#include "app/NotificationCenter.h"
#include "app/econ/CurrencyController.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/meters/CounterText.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/scene/tweens/Tween.h"
#include "engine/ui/FadeGroup.h"
#include "engine/ui/controls/Slider.h"
#include "engine/ui/controls/Toggle.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "engine/ui/touch/Input.h"
#include "minigames/frame/MinigameManager.h"
#include "minigames/frame/hud/MinigamePause.h"
#include "minigames/frame/ranks/RankWidgets.h"
#include "minigames/frame/windows/MinigamesUIController.h"

namespace KVQ::Minigames {

// The parts are made floats before the division, so 3 of 4 gives 0.75 and not 0. A whole of 0 or
// less gives 0.
float ShareOf(int part, int whole) {
  return whole > 0 ? float(part) / float(whole) : 0;
}

void ShowCoins(const Ref<Label>& counter) {
  const Decimal balance = CurrencyController::GetBalance();
  if (counter) CounterText::Show(*counter, balance, AmountText(balance));
}

void ShowField(SceneObject* field, bool shown) {
  // A fade still under way would go on lowering the alpha after the field is shown again, so it is
  // ended first, by the name given to it below.
  Tween::KillAll(field, "hiding");
  auto* const group = field->GetOrAdd<FadeGroup>();
  if (shown)
    group->SetAlpha(1);
  else
    Tween::Alpha(field, 0, 0.18f).SetName("hiding");
}

// ---- the top bar ----

DESCRIBE(MinigamesCheckpointSlider, Component) {
  REQUIRED(levelText, cpText, rankText, checkpointSlider, sliderSprite);
  FIELDS(icons, PauseButton, coinAmountText, storeButton);
  Function("CoinsStatViewUpdate", &MinigamesCheckpointSlider::OnCoinsChanged);
}

void MinigamesCheckpointSlider::OnStart() {
  if (PauseButton) PauseButton->clicked.Add(this, [this] { Pause(); });
  if (storeButton)
    storeButton->clicked.Add(this, [] { WGStoreProxy::Open(PurchasePoint::current); });
  // The name has to match the one in the description above, which ties it to OnCoinsChanged.
  NotificationCenter::DefaultCenter()->AddObserver(this, "CoinsStatViewUpdate");
  Input::TakeKeys(this, {this, &MinigamesCheckpointSlider::OnKey});
  if (auto* const session = MinigameManager::Instance())
    session->TogglePopupWindow.Add(this, &MinigamesCheckpointSlider::HideUIForPopup);
  UpdateUI();
}

// Told of every window that closes, too.
void MinigamesCheckpointSlider::HideUIForPopup(bool showingPopup) {
  // Only a change counts: a second window over the first, or a closing one when nothing is hidden,
  // does not touch the fade.
  if (std::exchange(hidden_, showingPopup) == showingPopup) return;
  // Climbs until the object's parent is the topmost one. With root, canvas, panel and bar in a
  // chain, it starts at the bar and stops at the canvas.
  SceneObject* screen = object();
  while (screen->parent()->parent()) screen = screen->parent();
  ShowField(screen, !showingPopup);
}

void MinigamesCheckpointSlider::Pause() const {
  MinigameManager* const session = MinigameManager::Instance();
  // Nothing happens while the session is interrupted, so neither the button nor the back key can
  // bring a pause then.
  if (session && !session->IsInterrupted()) session->HandlePauseClicked();
}

bool MinigamesCheckpointSlider::OnKey(const KeyPress& press) {
  if (press.key != "Back") return false;
  // A pause menu that is open takes the key first; only when there is none to leave does the key
  // ask for a pause. The key counts as used in both cases.
  if (!MinigamePauseMenu::LeaveShown()) Pause();
  return true;
}

void MinigamesCheckpointSlider::UpdateUI() {
  const MinigameManager* const session = MinigameManager::Instance();
  // This text is not "None", so the rank's place in the bar stays visible without a session.
  if (!session) return UpdateUI(0, 0, 0, 0, "no rank");
  // The bar keeps its old values during a celebration, so a refresh in that time does not give
  // away or disturb what is shown.
  if (session->celebrates()) return;
  for (MinigameRankSpriteDisplay* const icon : icons)
    icon->DisplaySprite(session->GetCurrentRank());
  UpdateUI(session->currentPlayerLevel, session->currentPlayerData.checkpointLevel,
           session->GetLevelsToNextCheckpoint(), session->GetPlayerLevelInCurrentRank(),
           session->GetCurrentRank().rankName);
}

// It grows before the player's eyes, and starts anew at once.
void MinigamesCheckpointSlider::SlideTo(float share) const {
  Slider* const slider = checkpointSlider;
  // An earlier slide would keep writing its own values over the new one.
  Tween::KillAll(slider);
  if (share <= slider->value()) return slider->SetValue(share);
  Tween::Value(
      slider, [slider] { return slider->value(); },
      [slider](float value) { slider->SetValue(value); }, share, 0.4f);
}

void MinigamesCheckpointSlider::UpdateUI(int currLevel, int currCheckpoint,
                                         int levelsToNextCheckpoint, int currentLevelInRank,
                                         std::string_view rank) {
  constexpr Color kRed{1, 0, 0, 1};
  // At level 12 of the rank, with the checkpoint at 10 and a span of 5, played is 2: the slider
  // goes to 0.4 and the text reads "2 / 5". The level itself counts from 0 and is shown from 1.
  const int played = currentLevelInRank - currCheckpoint;
  levelText->SetText(Format(Localization::Localize("minigames_level", "LVL {0}"), currLevel + 1));
  OnCoinsChanged();
  SlideTo(ShareOf(played, levelsToNextCheckpoint));
  sliderSprite->SetColor(kRed);
  cpText->SetText(Format("{0} / {1}", played, levelsToNextCheckpoint));
  rankText->SetText(MinigameLevelRank{.rankName = std::string(rank)}.ShownName());
  rankText->SetColor(kRed);
  rankText->object()->parent()->SetActive(rank != "None");  // the bar takes its room
}

// ---- hearts ----

DESCRIBE(MinigameLivesDisplay, Component) {
  REQUIRED(HeartMoldkit, HeartsContainer);
}

void MinigameLivesDisplay::Init(int maxHearts) {
  // Set before the call at the end, since UpdateLivesDisplay calls Init while this is false, and
  // the two would call each other without end.
  initialized = true;
  // The exchange empties the list first, so a second Init starts from no hearts and does not add
  // to the old ones.
  for (const Toggle* const heart : std::exchange(HeartToggles, {})) heart->object()->Destroy();
  for (int i = 0; i < maxHearts; ++i)
    HeartToggles.emplace_back(SceneObject::Copy(HeartMoldkit, HeartsContainer)->Get<Toggle>());
  UpdateLivesDisplay(maxHearts);
}

void MinigameLivesDisplay::UpdateLivesDisplay(int currentHearts) {
  if (!initialized) Init(currentHearts);
  for (int i = 0; i < std::ssize(HeartToggles); ++i) {
    Toggle& heart = *HeartToggles[i];
    // Going from 3 hearts to 2 switches and shakes the third alone; the others are left in peace.
    if (heart.on() == (i < currentHearts)) continue;
    heart.SetOn(i < currentHearts);
    // Brings a shake that is still running to its end, so the next one starts from the heart's
    // resting size.
    Tween::CompleteAll(heart.object());
    Tween::PunchScale(heart.object(), {0.4f, 0.4f}, 0.35f, 3);
  }
}

// ---- home ----

DESCRIBE(MinigameHomeButton, Component) {}

void MinigameHomeButton::OnCreated() {
  Get<Button>()->clicked.Add(this, [] {
    // The session is looked up at the click, not when the button is made, and without one the
    // click does nothing.
    if (auto* const session = MinigameManager::Instance()) session->HandleHomeClicked(false);
  });
}

}  // namespace KVQ::Minigames
