/*
 * Explains one goal of the current level in a card that points at the goal's icon. Initialize
 * takes the icon and fills in page, colours and text; OnStart then places the card, raises the
 * overlay around card and icon, and pops the card up. The text is worked out from what is left of
 * the goal at that moment. Disabling the popup takes the overlay away again.
 */
#include "games/blocks/popups/TKQGoalTooltipPopup.h"

#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/blocks/board/GamePlay.h"
#include "games/blocks/board/GameReferenceData.h"
#include "games/blocks/screens/TKQGameplayUIHelper.h"

namespace Tessarock {

DESCRIBE(TKQGoalTooltipPopup, Popup) {
  REQUIRED(closeButton, content, card, arrow, titleText, infoText);
  FIELDS(pages, wanted);
}

static constexpr std::string_view horizontalGoalText = "Clear {0} horizontal line{1}";
static constexpr std::string_view verticalGoalText = "Clear {0} vertical line{1}";
static constexpr std::string_view blocksGoalText =
    "Clear {0} {1} block{2} by using them to clear lines";
static constexpr std::string_view stonesGoalText =
    "Clear all {0} stone{1} by using them twice to clear lines";
static constexpr std::string_view dotsGoalText =
    "Clear all {0} dot{1} by clearing lines where the dots are";
// By BlockColorType.
static constexpr std::array colorNames = {"",       "",    "blue", "green",
                                          "purple", "red", "teal", "yellow"};

// The last placeholder takes the plural ending: with 1 left a column goal reads "Clear 1 vertical
// line", with 3 left "Clear 3 vertical lines". With 0 left it is plural, too.
std::string TKQGoalTooltipPopup::Explain(const Goal& goal) {
  using enum Goal::GoalType;
  const int left = goal.left();
  const std::string_view plural = left == 1 ? "" : "s";
  switch (goal.goalType) {
    case ClearColumns:
      return Format(verticalGoalText, left, plural);
    case ClearRows:
      return Format(horizontalGoalText, left, plural);
    case ClearJellies:
      return Format(dotsGoalText, left, plural);
    case ClearStones:
      return Format(stonesGoalText, left, plural);
    case RemoveBlocks:
      // The colour's number is the index into the names, so the table must keep the order of
      // BlockColorType. A number past its end makes at() throw.
      return Format(blocksGoalText, left, colorNames.at(size_t(goal.goalColorValue)), plural);
    default:
      // A goal type without a text of its own gives an empty one.
      return {};
  }
}

void TKQGoalTooltipPopup::OnCreated() {
  closeButton->clicked.Add(this, &TKQGoalTooltipPopup::OnCloseButtonClicked);
}

// The icon can be tapped again while it is being explained.
void TKQGoalTooltipPopup::Initialize(SceneObject* goalTransform, Goal::GoalType goalType,
                                     BlockColorType goalColor) {
  goalIcon_ = goalTransform;
  DisplayContent(goalType, goalColor);
}

void TKQGoalTooltipPopup::OnStart() {
  // Initialize has to come before this; without an icon neither the overlay nor the card's
  // entrance is started.
  if (!goalIcon_) return;
  PointAtIcon();
  TKQGameplayUIHelper::ShowGameplayOverlay(TKQGameplayUIHelper::kClear, {content, goalIcon_});
  TKQGameplayUIHelper::PopUp(card);
}

// Also when the icon moves with the screen's shape.
void TKQGoalTooltipPopup::PointAtIcon() {
  if (!goalIcon_) return;
  const Vec2 icon = goalIcon_->worldPosition();
  // The card moves only up or down, to 56 units below the icon's lower edge if the icon's position
  // is its middle: at y 1000 and height 100 that is 1000 - 50 - 56 = 894.
  card->SetWorldPosition({card->worldPosition().x, icon.y - goalIcon_->height() / 2 - 56});
  // The arrow moves only sideways. Its height is read after the card has moved, so a shift that
  // came with the card is kept.
  arrow->SetWorldPosition({icon.x, arrow->worldPosition().y});
}

void TKQGoalTooltipPopup::DisplayContent(Goal::GoalType goalType, BlockColorType goalColor) {
  // Pages are picked by the goal type's number, so their order must follow the enum. A type past
  // the end of the list shows no page.
  for (size_t i = 0; i < pages.size(); ++i) pages[i]->SetActive(i == size_t(goalType));
  if (Goal::IsGoalColorBased(goalType))
    for (const auto& block : wanted) GameReferenceData::Instance()->Paint(*block, goalColor);
  for (const Goal& goal : GamePlay::Instance()->currentLevel->goals) {
    if (goal.goalType != goalType) continue;
    // A level can have several goals of one type that differ in colour, so colour counts for those
    // types and is ignored for the others. The first match ends the search; without one the text
    // stays as it was.
    if (!Goal::IsGoalColorBased(goalType) || goal.goalColorValue == goalColor)
      return infoText->SetText(Explain(goal));
  }
}

// The back key closes it, too.
void TKQGoalTooltipPopup::OnDisabled() {
  TKQGameplayUIHelper::CloseGameplayOverlay(true);
}

}  // namespace Tessarock
