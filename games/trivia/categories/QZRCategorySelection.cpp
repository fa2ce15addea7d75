/*
 * Lets the player choose the subcategory of the next quiz: one of those offered, the one played
 * last for gems, or one that has just been unlocked. Init stores the offer and fills the texts,
 * then leaves the buttons to onStartAction, which runs once the popup does. They appear at once or
 * after each has spun in Reveal. Every choice ends in PlayCategory, which passes it to
 * QZRMainController. The ways to the store and the menu carry OfferAgain along, so that the offer
 * can return after this popup has closed.
 */
#include "games/trivia/categories/QZRCategorySelection.h"

#include "app/App.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/due/Price.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "common/Localization.h"
#include "common/Prices.h"
#include "economy/store/GameStoreUI.h"
#include "economy/store/WGStoreProxy.h"
#include "engine/data/Random.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/trivia/bank/QZRDataParser.h"
#include "games/trivia/bank/QZRUtils.h"
#include "games/trivia/categories/QZRCategoryButton.h"
#include "games/trivia/events/crazy/QZRCrazyCategoriesEventHandler.h"
#include "games/trivia/popups/QZRCategoryEarlyUnlockPopup.h"
#include "games/trivia/round/KeptQuiz.h"
#include "games/trivia/round/QZRMainController.h"
#include "ui/audio/Play.h"
#include "ui/menus/WGFeatureMenu.h"

#include <algorithm>

DESCRIBE(QZRCategorySelection, Popup) {
  REQUIRED(closeButton, rerollButton, storeButton, gemStoreButton, lastCategoryButton,
           earlyUnlockCategoryButton, newCategoryButton, levelText, quizLengthText, rerollCostText,
           headerText, newCategoryText, nextCategoryText, lastCategoryText, lastCategoryCostText,
           catButtons, rerollCostParent, revealParent, rerollCostIcon, lastCategoryUnlockedGroup,
           newCategoryGroup, nextCategoryGroup, crazyCategoryImage, lastCategoryImage,
           recentCategoryImage, nextCatTransform);
  FUNCTIONS(OnHomeButtonPressed, RevealNow);
}

static constexpr std::string_view kLastPlayedKey = "lstCatPlayed";
static constexpr double kLongestReveal = 1.7;  // seconds

static SpriteRef IconOf(const std::string& category) {
  return QZRUtils::Instance()->GetCategoryIcon(category);
}

static bool IsUnlockedEarly(const std::string& category) {
  return std::ranges::count(QZRDataParser::Progress().earlyUnlockedCategories(), category) > 0;
}

// Bound to the controller and not to the popup, which is already closed when this runs.
static Action OfferAgain() {
  return {QZRMainController::Instance(), [] { QZRMainController::Instance()->Init(); }};
}

// Keeps the small s of a decade: "80s music" becomes "80s MUSIC". The search starts at 2 so that
// both digits before the s exist. Only the first decade in a name is treated so.
std::string QZRCategorySelection::ToUpperCategory(std::string_view category) {
  const auto digit = [category](size_t at) { return category[at] >= '0' && category[at] <= '9'; };
  for (size_t s = 2; s < category.size(); ++s)
    if (category[s] == 's' && digit(s - 1) && digit(s - 2))
      return ToUpper(category.substr(0, s)) + "s" + ToUpper(category.substr(s + 1));
  return ToUpper(category);
}

// ---- setting it up ----

void QZRCategorySelection::Init(const Categories& selectedCategorys, bool animate, bool canReroll) {
  // A reveal from an earlier Init would otherwise go on with the new offer and finish its buttons
  // too early.
  StopAllRoutines();
  currentCategories = selectedCategorys;
  // From here on each index into the offer is also a valid index into catButtons.
  currentCategories.resize(std::min(currentCategories.size(), catButtons.size()));
  rerollActive = canReroll;
  closeButton->clicked.Set(this, &QZRCategorySelection::OnCloseButtonPressed);
  rerollButton->clicked.Set(this, &QZRCategorySelection::OnReroll);
  lastCategoryButton->clicked.Set(this, &QZRCategorySelection::PressLastCategoryButton);
  storeButton->clicked.Set(this, &QZRCategorySelection::OpenStore);
  gemStoreButton->clicked.Set(
      this, [this] { OpenGemStore(TrackerPurchasePoints::Category_Select_store); });

  const QZREcon& econ = QZREcon::Get();
  const int level = App::Player()->level();
  quizLengthText->SetText(Format(Localization::Localize("qzr_#_questions", "{0} Questions"),
                                 QZRDataParser::Instance()->GetQuizLength()));
  levelText->SetText(Format(Localization::Localize("level_#_upper", "LEVEL {0}"), level));
  Prices::changed.AddOnce(this, &QZRCategorySelection::ShowLastCategoryCost);
  ShowLastCategoryCost();
  // Decides only what the label says; OnReroll leaves the charge to the controller.
  const bool free = level < QZRMainController::getRerollFTUXLEVEL();
  rerollCostText->SetText(free ? Localization::Localize("free_upper", "FREE")
                               : ToText(econ.categoryRerollCost));
  rerollCostIcon->SetActive(!free);
  rerollCostParent->SetActive(canReroll);
  // Hidden first, since ShowOffered only ever turns it on, for the button that matches.
  crazyCategoryImage->object()->SetActive(false);
  // Needs the new offer in place, and must come before SetChoosable, whose button for the last
  // category depends on newCategory_.
  ShowUnlockLine();

  onStartAction = Action(this, [this, animate] {
    for (size_t i = 0; i < catButtons.size(); ++i)
      catButtons[i]->object()->SetActive(i < currentCategories.size());
    if (animate) return StartReveal();
    for (size_t i = 0; i < currentCategories.size(); ++i) ShowOffered(i);
    SetChoosable(true);
  });
  // Emptied before it is called, so one Init shows its buttons once, either here or in OnEnabled.
  if (running()) std::exchange(onStartAction, {})();
}

void QZRCategorySelection::OnEnabled() {
  std::exchange(onStartAction, {})();
}

// ---- the three ----

void QZRCategorySelection::ShowOffered(size_t index) {
  const QZRCategorySelectionInfo& cat = *currentCategories[index];
  QZRCategoryButton& button = *catButtons[index];
  button.animating = false;
  button.SetCategoryButton(IconOf(cat.categoryName), cat.categoryName,
                           QZRDataParser::Progress().GetSubCatProgress(cat.categoryName).rank,
                           QZRUtils::Instance()->GetEventIcon(cat.firstEvent()));
  // The handler holds its own copy of the category, so it does not depend on currentCategories
  // when it is clicked.
  button.Get<Button>()->clicked.Set(this, [this, cat] { PlayCategory(cat); });
  if (!EqualsIgnoreCase(QZRCrazyCategoriesEventHandler::MarkedCategory().value_or(""),
                        cat.categoryName))
    return;
  // There is a single badge, which moves under whichever button shows the marked category.
  SceneObject* const badge = crazyCategoryImage->object();
  badge->SetParent(button.badgePlace, false);
  badge->SetAnchored({});
  badge->SetActive(true);
}

// Switches the whole popup between rolling and choosing. Rerolling also needs the permission given
// to Init.
void QZRCategorySelection::SetChoosable(bool choosable) {
  headerText->SetText(
      choosable ? Localization::Localize("trv_category_choose", "Tap to choose a Category!")
                : Localization::Localize("qzr_category_reveal", "Tap to reveal categories!"));
  for (QZRCategoryButton* const button : catButtons)
    button->Get<Button>()->SetInteractable(choosable);
  revealParent->SetActive(!choosable);
  rerollButton->SetInteractable(choosable && rerollActive);
  SetupLastCategoryButton(!choosable);
}

void QZRCategorySelection::StartReveal() {
  SetChoosable(false);
  revealEnds_ = Time::now() + kLongestReveal;
  // All flags are set before any routine starts; otherwise the first to finish could find no other
  // animating and allow the choice too soon. Buttons without an offer stay false and hold nothing
  // up.
  for (size_t i = 0; i < catButtons.size(); ++i)
    catButtons[i]->animating = i < currentCategories.size();
  for (size_t i = 0; i < currentCategories.size(); ++i) StartRoutine(Reveal(i));
}

void QZRCategorySelection::RevealNow() {
  // All reveals share this deadline. Each sees it after its current step of 0.11 seconds, then
  // shows its real category.
  revealEnds_ = Time::now();
}

// Each button spins through the open subcategories of one primary category.
Routine QZRCategorySelection::Reveal(size_t index) {
  QZRCategoryButton* const button = catButtons[index];
  const QZRCategoryLists& open = QZRDataParser::Instance()->getAvailableSubCategories();
  // The position of a button decides its primary category, so the offer has to follow the order of
  // categoryNames.
  const auto primary =
      std::ranges::find(open, QZRDataParser::categoryNames[index], &QZRPrimaryCategory::name);
  std::vector<std::string> names;
  if (primary != open.end()) names = primary->subCategories;
  // Falls back to the offered name, so that the list is never empty: the modulo below would divide
  // by zero.
  if (names.empty()) names = {currentCategories[index]->categoryName};
  Random().Shuffle(names);

  // More names spin longer, up to the common limit: 8 names take 1.6 seconds, while 9 would take
  // 1.8 and are stopped at 1.7.
  const double end = Time::now() + 0.2 * double(names.size());
  for (size_t step = 0; Time::now() < std::min(end, revealEnds_); ++step) {
    const std::string& name = names[step % names.size()];
    button->SetCategoryButton(IconOf(name), name, 0, {});
    // Only the first button makes the sound, or the same one would play several times at once.
    if (index == 0) PlaySound("RollingCategory");
    co_await Seconds(0.11);
  }
  co_await Seconds(0.1);
  // Replaces the last spun name with the offered one, connects the click and clears the animating
  // flag that is checked below.
  ShowOffered(index);
  Tween::PunchScale(button->categoryImage->object(), {0.2f, 0.2f}, 0.3f, 1);
  if (index == 0) PlaySound("RollingCategory");
  // The buttons may stop at different times, so the last one to finish allows the choice.
  if (std::ranges::none_of(catButtons, [](const auto& one) { return one->animating; }))
    SetChoosable(true);
}

// Takes its own copy, which stays valid whatever Close does to the handler that passed it. The
// name is stored first, so the next offer can propose it as the last one played.
void QZRCategorySelection::PlayCategory(QZRCategorySelectionInfo cat) {
  CKeystash::SetString(kLastPlayedKey, cat.categoryName);
  PlaySound("QZRCategorySelected");
  Close();
  QZRMainController::Instance()->OnCategorySelected(std::move(cat));
}

void QZRCategorySelection::OnReroll() {
  QZRMainController::Names names;
  for (const auto& cat : currentCategories) names.push_back(cat->categoryName);
  // The first callback refers to the local names, so it is valid only until this method returns.
  QZRMainController::Instance()->RerollCategory(
      [&names] { QZRMainController::Instance()->Init(&names, true); },
      {this, &QZRCategorySelection::Close});
}

// ---- the one played last ----

// Empty when there is none to play again, or all its questions are known.
static std::string LastCategory() {
  const std::string last = CKeystash::GetString(kLastPlayedKey);
  // The stored name may no longer be in the bank, so that is checked before its progress is looked
  // up.
  const bool playable = App::Player()->level() != 1 && !last.empty() &&
                        QZRDataParser::Instance()->IsValidSubCategory(last) &&
                        !QZRDataParser::Progress().GetSubCatProgress(last).isFinished;
  return playable ? last : "";
}

// Includes the newly unlocked one, so that no gems are asked for a category that can be chosen
// here without paying.
bool QZRCategorySelection::IsOffered(std::string_view category) const {
  return category == newCategory_ ||
         std::ranges::any_of(currentCategories,
                             [category](const auto& cat) { return cat->categoryName == category; });
}

void QZRCategorySelection::SetupLastCategoryButton(bool rolling) {
  const std::string last = LastCategory();
  lastCategoryUnlockedGroup->SetActive(!last.empty());
  // Stays visible but disabled while the buttons roll or when the category is already on offer.
  lastCategoryButton->SetInteractable(!last.empty() && !rolling && !IsOffered(last));
  if (last.empty()) return;
  lastCategoryImage->SetSprite(IconOf(last));
  lastCategoryText->SetText(ToUpperCategory(last));
}

void QZRCategorySelection::ShowLastCategoryCost() {
  lastCategoryCostText->SetText(ToText(QZREcon::Get().playLastCategoryCost));
}

void QZRCategorySelection::PressLastCategoryButton() {
  const std::string last = LastCategory();
  // Asked again, because UpdateCategoryUnlockButton can change newCategory_ without refreshing
  // this button.
  if (last.empty() || IsOffered(last)) return;
  const Price price{QZREcon::Get().playLastCategoryCost, CurrencyType::gems, "LastCategory"};
  // If he cannot pay, this popup closes uncharged, and OfferAgain brings the offer back
  // afterwards.
  if (!WGStoreProxy::Affords(price, TrackerPurchasePoints::Last_Category_OOG,
                             {.onClose = OfferAgain()}))
    return Close();
  KeptQuiz::ChargeHelp(price);
  PlayCategory({last});
}

// ---- the one that unlocks now, or next ----

// What he has paid to open can be chosen until he has played it.
static std::optional<std::string> BoughtAndUnplayed() {
  QZRPlayerPersistenceManager& progress = QZRDataParser::Progress();
  // The first match wins. A category without any entries counts as unplayed, and so does one whose
  // entries are all 0, since merely asking for a difficulty's count creates such an entry.
  for (const std::string& name : progress.earlyUnlockedCategories())
    if (QZRDataParser::Instance()->HasSubCategory(name) &&
        std::ranges::all_of(progress.GetSubCatProgress(name).seenQuestions,
                            [](const auto& seen) { return seen.second == 0; }))
      return name;
  return std::nullopt;
}

std::optional<std::string> QZRCategorySelection::canDisplayPlayCategoryNowButton() {
  QZRDataParser& bank = *QZRDataParser::Instance();
  const QZREcon::UnlockLevels& table = bank.CategoryUnlockLevels();
  // Only an exact level counts: a category of level 12 is proposed as new at 12 and no longer at
  // 13. If it was bought earlier, or the bank does not accept it, a bought and unplayed one takes
  // its place.
  const auto fresh = std::ranges::find(table, App::Player()->level(), &QZREcon::UnlockLevel::level);
  if (fresh == table.end() || !bank.IsValidSubCategory(fresh->subCategory) ||
      IsUnlockedEarly(fresh->subCategory))
    return BoughtAndUnplayed();
  return fresh->subCategory;
}

void QZRCategorySelection::ShowUnlockLine() {
  const int level = App::Player()->level();
  // Cleared before IsOffered is asked, which would otherwise still find the previous proposal.
  newCategory_.clear();
  nextCatTransform->SetActive(level != 1);
  if (level == 1) return;
  // A forced category holds only at the level at which it was set, so it lapses with the next
  // level.
  const std::optional<std::string> fresh =
      forcedAtLevel_ == level ? forcedPlayNowCategory : canDisplayPlayCategoryNowButton();
  // One that is among the offered buttons already is not shown twice; the line then announces the
  // next unlock.
  fresh && !IsOffered(*fresh) ? ShowPlayNow(*fresh) : ShowNextUnlock();
}

void QZRCategorySelection::ShowPlayNow(const std::string& category) {
  // Lets IsOffered find it, which blocks paying gems for the same category.
  newCategory_ = category;
  newCategoryGroup->SetActive(true);
  nextCategoryGroup->SetActive(false);
  newCategoryText->SetText(ToUpperCategory(category));
  recentCategoryImage->SetSprite(IconOf(category));
  newCategoryButton->clicked.Set(this, [this, category] { PlayCategory({category}); });
}

void QZRCategorySelection::ShowNextUnlock() {
  QZRDataParser& bank = *QZRDataParser::Instance();
  const int level = App::Player()->level();
  const QZREcon::UnlockLevel* next = nullptr;
  // Finds the lowest level above the player's without relying on the order of the table: at level
  // 10, rows of 15, 12 and 8 give 12. Rows already bought are passed over, and on equal levels the
  // first one stays.
  for (const QZREcon::UnlockLevel& row : bank.CategoryUnlockLevels())
    if (row.level > level && (!next || row.level < next->level) &&
        !IsUnlockedEarly(row.subCategory) && bank.IsValidSubCategory(row.subCategory))
      next = &row;
  newCategoryGroup->SetActive(false);
  nextCategoryGroup->SetActive(next);
  // With nothing left to unlock the whole line disappears.
  nextCatTransform->SetActive(next);
  if (!next) return;

  nextCategoryText->SetText(
      Format(Localization::Localize("trv_category_unlock", "Category {0} unlocks at Level {1}!"),
             ToUpperCategory(next->subCategory), next->level));
  earlyUnlockCategoryButton->object()->parent()->SetActive(
      GameEcon::IsEnabledAndLevelMet(level, QZREcon::Get().earlyCategoryUnlockLevel));
  // The name is copied into the handler, which therefore does not depend on the table row.
  earlyUnlockCategoryButton->clicked.Set(
      this, [category = next->subCategory] { QZRCategoryEarlyUnlockPopup::Open(category); });
}

// Puts this category in the line at once, without the checks of canDisplayPlayCategoryNowButton.
// It still gives way if it is among those offered.
void QZRCategorySelection::UpdateCategoryUnlockButton(const std::string& category) {
  forcedPlayNowCategory = category;
  forcedAtLevel_ = App::Player()->level();
  ShowUnlockLine();
}

// ---- away ----

void QZRCategorySelection::VisitStore(TrackerPurchasePoints point, std::string focus) {
  // The way back is handed over before this popup closes, as nothing here remains to reopen it.
  WGStoreProxy::Open(point, {.focus = std::move(focus), .onClose = OfferAgain()});
  Close();
}

void QZRCategorySelection::OpenStore() {
  VisitStore(TrackerPurchasePoints::Category_Select_store, {});
}

void QZRCategorySelection::OpenGemStore(TrackerPurchasePoints tpp) {
  VisitStore(tpp, GameStoreUI::GemsTitle());
}

void QZRCategorySelection::OnHomeButtonPressed() {
  // The way back to the offer goes through AfterMenu and is set before this popup closes.
  if (auto* const menu = MetaGame().ShowNext<WGFeatureMenu>())
    menu->OnNonHomeCloseAction = QZRMainController::Instance()->AfterMenu(OfferAgain());
  Close();
}

void QZRCategorySelection::OnCloseButtonPressed() {
  if (MetaGame().IsLoadingScene()) return;  // its own scene still fades in
  // Unlike the store and the menu, this leaves for the lobby without asking for the offer again.
  MetaGame().LoadScene(SceneType::Lobby, false);
  Close();
}
