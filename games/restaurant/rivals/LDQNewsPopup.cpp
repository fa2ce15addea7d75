#include "games/restaurant/rivals/LDQNewsPopup.h"

#include "app/player/Prefs.h"
#include "engine/data/Clock.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "games/restaurant/Larderlux.h"
#include "games/restaurant/rivals/LDQRaidAttackManager.h"
#include "games/restaurant/slot/SlotHooks.h"
#include "ui/windows/KVQWindow.h"

#include <algorithm>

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
}
static const Answer unseen(kRestaurantGame, SlotHooks::Get().unseenNewsCount,
                           &LDQNewsPopup::UnseenNewsCount);

static constexpr std::string_view kLastSeen = "ldq_news_lastseen_ts";

// ---- an article ----

void NewsView::ShowIcons(const NewsArticle& article) {
  iconNewsSender->SetSprite(
      LDQRaidAttackManager::AvatarSpriteConfig().GetAvatarSpriteByID(article.sender.avatarId));
  if (article.action == NewsArticle::kTried) iconNewsType->SetSprite(spriteRefNewsShield);
  if (article.action == NewsArticle::kStole) iconNewsType->SetSprite(spriteRefNewsRaid);
  if (article.action == NewsArticle::kAttack) iconNewsType->SetSprite(spriteRefNewsAttack);
}

static std::string Deed(const NewsArticle& article) {
  if (article.action == NewsArticle::kTried) return "tried to attack your restaurant!";
  if (article.action == NewsArticle::kStole) return Format("stole {0} from you!", article.amount);
  return article.action == NewsArticle::kAttack ? "attacked you!" : "";
}

static std::string Age(TimeSpan age) {
  if (age.totalHours() < 1) return "<1h ago";
  return age.days() < 1 ? Format("{0}h ago", age.hours()) : Format("{0}d ago", age.days());
}

void LDQNewsListItem::Initialize(const NewsArticle& article) {
  ShowIcons(article);
  bodyText->SetText(Format("<color=#FFF770>{0}</color> ", article.sender.name) + Deed(article));
  ageText->SetText(Age(Clock::utcNow() - article.time));
}

// ---- the window ----

int LDQNewsPopup::UnseenNewsCount() {
  const auto* const hub = LDQRaidAttackManager::Instance();
  if (!hub) return 0;
  const DateTime seen = LastSeenNewsTimestamp();
  return static_cast<int>(std::ranges::count_if(
      hub->Data->NewsArticles(), [&](const NewsArticle& article) { return article.time > seen; }));
}

DateTime LDQNewsPopup::LastSeenNewsTimestamp() {
  DateTime seen;
  FromText(Prefs::GetJson(kLastSeen).Text(), seen);
  return seen;
}

void LDQNewsPopup::SetLastSeenNewsTimestamp(DateTime time) {
  Prefs::SetString(kLastSeen, Json(ToText(time)).Write());
}

void LDQNewsPopup::OnStart() {
  closeButton->clicked.Add(this, &LDQNewsPopup::CloseWindow);
  Initialize();
}

void LDQNewsPopup::Initialize() {
  const LDQRaidAttackManager& hub = *LDQRaidAttackManager::Instance();
  const std::vector<NewsArticle>& articles = hub.Data->NewsArticles();
  emptyNote->SetActive(articles.empty());
  if (!articles.empty()) SetLastSeenNewsTimestamp(articles.front().time);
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

}  // namespace Larderlux
