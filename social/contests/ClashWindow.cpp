/*
 * Supplies the pieces from which the views of a clash are put together. CleanUI hides the pieces
 * and the Show and Offer methods switch them on again, so clearing comes first. Both buttons share
 * one handler, press_, and a running view's tick is driven by mySkipper. As that exists only from
 * OnStart on, ShowAtStart holds an earlier view back until then.
 */
#include "social/contests/ClashWindow.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/scenes/SceneDictator.h"
#include "app/support/DateTimeCheat.h"
#include "app/timing/FrameSkipper.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "common/coins/GridCoinCollectAnimationInstantiator.h"
#include "economy/golden/VazezeZudozaZuvivir.h"
#include "engine/data/Log.h"
#include "engine/scene/Type.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "events/frame/kit/EventWindow.h"
#include "net/PanelryNetworkedButton.h"
#include "social/contests/ContestText.h"
#include "social/contests/PrizeTable.h"
#include "ui/audio/Play.h"

DESCRIBE(ClashWindow, Component) {
  REQUIRED(primaryWindowText, rewardHeaderText, buttonText, secondaryButtonText, playerPointsText,
           opposingPointsText, timerText, rewardBox, timerParent, infoPopup, closeButton,
           infoButton, primaryButton, secondaryButton, playerBarImage, playerClubImage,
           opposingClubImage, coinCollector);
  FIELDS(infoReqText, infoRewardText, victorySystem);
}

EventWindow& ClashWindow::window() const {
  return *Get<EventWindow>();
}

void ClashWindow::OnCreated() {
  infoButton->clicked.Add(this, &ClashWindow::ToggleInfo);
  // Reads press_ at the moment of the tap, so a view can change the action without connecting the
  // buttons anew. The handlers copy `pressed`, as this local is gone by then.
  const Press pressed(this, [this](bool connected) { press_(connected); });
  for (PanelryNetworkedButton* const button : {primaryButton.get(), secondaryButton.get()}) {
    if (button->behaveAsNormalButton)
      button->clicked.Add(this, [pressed] { pressed(true); });
    else
      button->OnConnectionClick.Add(this, [pressed](bool connected) { pressed(connected); });
  }
}

void ClashWindow::OnStart() {
  mySkipper = GetOrAdd<FrameSkipper>();
  mySkipper->framesToSkip = 10;
  UpdateFeaturePoint();
  std::exchange(onStartAction, nullptr)();
}

void ClashWindow::ShowAtStart(Action view) {
  // OnStart sets mySkipper, so it tells whether that has run. Before then only the latest view is
  // kept.
  if (mySkipper) return view();
  onStartAction = view;
}

void ClashWindow::UpdateFeaturePoint() const {
  const SceneType scene = SceneDictator::GetActiveSceneType();
  // In other scenes the last recorded point stays as it was.
  if (scene == SceneType::Lobby || scene == SceneType::Game)
    AmplitudePluginHelper::lastFeatureAccessPoint = AccessPointIn(scene == SceneType::Game);
}

// ---- the pieces of a view ----

void ClashWindow::CleanUI() {
  // The code below doesn't hide primaryWindowText, so a view has to give it words, or NULL stays
  // in sight.
  for (Label* const text : {primaryWindowText.get(), buttonText.get(), rewardHeaderText.get(),
                            playerPointsText.get(), opposingPointsText.get()})
    text->SetText("NULL");
  for (SceneObject* const part :
       {rewardBox.get(), infoPopup.get(), timerParent.get(), victorySystem.get(),
        infoButton->object(), closeButton->object(), primaryButton->object(),
        secondaryButton->object(), playerPointsText->object(), opposingPointsText->object()})
    if (part) part->SetActive(false);
  press_ = nullptr;
  // Otherwise the tick of the previous view would go on writing into the new one.
  mySkipper->updateLogic = nullptr;
}

static std::string PrizePool() {
  return Localization::Localize("prize_pool_upper", "PRIZE POOL");
}

void ClashWindow::ShowRunning(Action tick) {
  rewardHeaderText->SetText(PrizePool());
  for (SceneObject* const part : {rewardBox.get(), timerParent.get(), closeButton->object()})
    part->SetActive(true);
  mySkipper->updateLogic = tick;
  // Run once by hand, as the skipper may bring its first tick only some frames later.
  tick();
}

void ClashWindow::ShowInfoButton() {
  infoButton->object()->SetActive(true);
}

void ClashWindow::ShowPoints(const std::string& mine, const std::string& theirs) {
  playerPointsText->SetText(mine);
  opposingPointsText->SetText(theirs);
  playerPointsText->object()->SetActive(true);
  opposingPointsText->object()->SetActive(true);
}

void ClashWindow::ShowVictory(std::string_view words, Press collect) {
  primaryWindowText->SetText(words);
  rewardHeaderText->SetText(PrizePool());
  rewardBox->SetActive(true);
  Offer(*primaryButton, *buttonText, Localization::Localize("collect_upper", "COLLECT"), collect);
  if (victorySystem) victorySystem->SetActive(true);
  PlaySound("GoalReached");
}

void ClashWindow::Offer(PanelryNetworkedButton& button, Label& label, std::string_view text,
                        Press press) {
  // There is one handler for both buttons: offering the second redirects the first, too, if that
  // is still shown.
  press_ = press;
  label.SetText(text);
  // Lifts LockButtons, which otherwise lasts; CleanUI doesn't undo it.
  button.SetInteractable(true);
  button.object()->SetActive(true);
}

void ClashWindow::OfferSecondary(std::string_view text, Press press) {
  Offer(*secondaryButton, *secondaryButtonText, text, press);
}

void ClashWindow::OfferToPlay(Press press) {
  if (SceneDictator::IsInGameScene()) return OfferSecondary(ContestText::Continue(), press);
  Offer(*primaryButton, *buttonText, ContestText::PlayLevel(), press);
}

void ClashWindow::LockButtons() {
  primaryButton->SetInteractable(false);
  secondaryButton->SetInteractable(false);
}

TimeSpan ClashWindow::Remaining() const {
  // Negative once the event's end has passed; myEvent must be set.
  return myEvent->timeEnd - DateTimeCheat::UtcNow();
}

// ---- the table of prizes ----

void ClashWindow::ToggleInfo() {
  infoPopup->SetActive(!infoPopup->active());
  // Filled on opening, not on closing, so the rows are fresh whenever they come into sight.
  if (infoPopup->active()) FillInfo();
}

void ClashWindow::FillInfoRows(const PrizeTable& coins, const PrizeTable& golden,
                               const std::vector<Ref<Label>>& goldenText,
                               const Callback<std::string(int threshold)>& required) {
  // Starts from hidden rows, so that a refill with fewer prizes leaves none of the old ones
  // standing.
  for (const Ref<Label>& text : infoReqText) text->object()->parent()->SetActive(false);
  // One index serves the three lists, so the shortest sets the limit: with 5, 5 and 4 labels, four
  // rows fit.
  const size_t room = std::min({infoReqText.size(), infoRewardText.size(), goldenText.size()});
  size_t next = 0;
  for (const PrizeTable::Row& row : coins.rows) {
    if (row.threshold == PrizeTable::kBase) continue;
    // The line is used up even by a row without crowns, which leaves its place hidden; the base
    // row above takes none.
    const size_t line = next++;
    if (line >= room) {
      Log::Warning("not enough ui elements for the crown clash rewards");
    } else if (const std::optional<int> crowns = row.crowns()) {
      infoReqText[line]->object()->parent()->SetActive(true);
      infoReqText[line]->SetText(required(*crowns));
      infoRewardText[line]->SetText(AmountText(row.amount));
      // Looked up by threshold, so the two tables need not have their rows in the same places.
      goldenText[line]->SetText(AmountText(golden.AmountAt(row.threshold)));
    }
  }
}

// ---- leaving ----

void ClashWindow::CloseWindow() {
  window().Close();
}

// The golden counter behind it has not counted yet, whoever closes the window.
void ClashWindow::OnDisabled() {
  NotificationCenter::DefaultCenter()->PostNotification(this,
                                                        VazezeZudozaZuvivir::ON_BALANCE_UPDATE);
}

void ClashWindow::Play() {
  // Recorded before the scene changes, while the active scene is still the one that the player
  // leaves.
  UpdateFeaturePoint();
  window().toLevel = [] { MetaGame().LoadScene(SceneType::Game, false); };
  window().Play();
}
