/*
 * Shows the stored articles about rivals' blows as a list, and keeps two marks in the prefs: the
 * time of the newest article seen, and whether news from an absence is still untold. OnStart calls
 * Initialize, which moves the first mark, rebuilds the rows and sends a notice of the change. The
 * same notice, sent from elsewhere, makes an open window rebuild itself. The second mark is set by
 * KeepUntold, asked by ShowUntold and removed once the window has been closed.
 */
#include "games/restaurant/rivals/LDQNewsPopup.h"

#include "app/NotificationCenter.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/Prefs.h"
#include "common/AmountText.h"
#include "engine/data/Clock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/raids/RaidAvatars.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/rivals/LDQRaidAttackScheduleController.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/StartPopups.h"

namespace Larderlux {

DESCRIBE_AS("LDQNewsView", NewsView, Component) {
  REQUIRED(bodyText, iconNewsSender, iconNewsType, spriteRefNewsShield, spriteRefNewsRaid,
           spriteRefNewsAttack);
}
DESCRIBE(LDQNewsListItem, NewsView) {
  REQUIRED(ageText);
}
DESCRIBE(LDQNewsPopup, Component) {
  REQUIRED(closeButton, scrollRect, emptyNote, moldkitListItem);
  FUNCTIONS(OnNewsStatusUpdated);
}

static constexpr std::string_view kLastSeen = "ldq_news_lastseen_ts", kUntold = "ldq_news_untold";

static const StartPopup onArrival(kRestaurantGame, kNewsOnArrival,
                                  [](Arrival&) { LDQNewsPopup::ShowUntold(); });

// ---- an article ----

void NewsView::ShowIcons(const NewsArticle& article) {
  RaidAvatars::Show(*iconNewsSender, article.sender.avatarId);
  // An action that is none of the three leaves the picture as it was.
  if (article.action == NewsArticle::kTried) iconNewsType->SetSprite(spriteRefNewsShield);
  if (article.action == NewsArticle::kStole) iconNewsType->SetSprite(spriteRefNewsRaid);
  if (article.action == NewsArticle::kAttack) iconNewsType->SetSprite(spriteRefNewsAttack);
}

std::string NewsView::Stolen(const NewsArticle& article) {
  Decimal coins;
  FromText(article.amount, coins);
  return AmountText(coins);
}

// An unknown action gives an empty text, so its row shows just the rival's name.
static std::string Deed(const NewsArticle& article) {
  if (article.action == NewsArticle::kTried) return "tried to attack your restaurant!";
  if (article.action == NewsArticle::kStole)
    return Format("stole {0} from you!", NewsView::Stolen(article));
  return article.action == NewsArticle::kAttack ? "attacked you!" : "";
}

void LDQNewsListItem::Initialize(const NewsArticle& article) {
  ShowIcons(article);
  bodyText->SetText(Format("<color=#FFF770>{0}</color> ", article.sender.name) + Deed(article));
  ageText->SetText(NewsAgeText(Clock::utcNow() - article.time));
}

// ---- the window ----

void LDQNewsPopup::KeepUntold() {
  Prefs::SetInt(kUntold, 1);
}

void LDQNewsPopup::ShowUntold() {
  LDQRaidAttackManager* const hub = LDQRaidAttackManager::Instance();
  if (!hub) return;
  // Comes before the check below, for it may carry out the blows of an absence, and these set the
  // untold mark.
  hub->ScheduleAPI->SettleAbsence();
  // The mark can outlive the articles, as when blows are taken back or the opening restarts, so
  // the list is asked as well.
  if (Prefs::HasKey(kUntold) && !hub->Data->NewsArticles().empty())
    MetaGame().ShowPanelryMonolith<LDQNewsPopup>();
}

int LDQNewsPopup::UnseenNewsCount() {
  const auto* const hub = LDQRaidAttackManager::Instance();
  return hub ? CountNewsSince(LastSeenNewsTimestamp(), hub->Data->NewsArticles()) : 0;
}

DateTime LDQNewsPopup::LastSeenNewsTimestamp() {
  return ReadNewsTime(kLastSeen);
}

void LDQNewsPopup::SetLastSeenNewsTimestamp(DateTime time) {
  WriteNewsTime(kLastSeen, time);
}

void LDQNewsPopup::OnStart() {
  closeButton->clicked.Add(this, &LDQNewsPopup::CloseWindow);
  Initialize();
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnNewsStatusUpdated");
}

void LDQNewsPopup::OnNewsStatusUpdated() {
  // Initialize sends this same notice, but has moved the seen mark to the newest article by then.
  // The count is therefore zero and the rebuild doesn't call itself again.
  if (UnseenNewsCount() > 0) Initialize();
}

void LDQNewsPopup::Initialize() {
  const LDQRaidAttackManager& hub = *LDQRaidAttackManager::Instance();
  const std::vector<NewsArticle>& articles = hub.Data->NewsArticles();
  emptyNote->SetActive(articles.empty());
  // The newest article is at the front, so its time covers the whole list. An empty list leaves
  // the mark alone.
  if (!articles.empty()) SetLastSeenNewsTimestamp(articles.front().time);
  // Goes through a copy of the children, so that destroying a row can't upset the loop.
  for (SceneObject* const old : std::vector(scrollRect->content->children())) old->Destroy();
  for (const NewsArticle& article : articles)
    SceneObject::Copy(moldkitListItem, scrollRect->content)
        ->Get<LDQNewsListItem>()
        ->Initialize(article);
  // Already now, for the back key closes the window as well.
  hub.NotifyAPI->Notify(RaidAttackNotifyType::OnNewsStatusUpdated);
}

void LDQNewsPopup::CloseWindow() {
  KVQWindow::CloseWindow(object());
  LDQRaidAttackManager::Instance()->NotifyAPI->Notify(RaidAttackNotifyType::OnNewsStatusUpdated);
}

// It is read when he closes it.
void LDQNewsPopup::OnDisabled() {
  // Being disabled for another reason than closing doesn't count as having read the news.
  if (KVQWindow::WasClosed(this)) Prefs::DeleteKey(kUntold);
}

}  // namespace Larderlux
