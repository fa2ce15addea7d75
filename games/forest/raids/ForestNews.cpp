/*
 * Shows what rivals did to the player's forest and tells how much of it is unseen. The raids' data
 * holds the articles, and a stored time marks the newest one seen; all counts come from comparing
 * the two. The window opens from the menu, the button in the forest, or on arrival, and late news
 * can bring it up in the lobby. Closing it moves the stored time forward and sends a notice, on
 * which badges count again.
 */
#include "games/forest/raids/ForestNews.h"

#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "common/AmountText.h"
#include "common/Localization.h"
#include "device/notifications/TappedNotification.h"
#include "engine/data/Clock.h"
#include "engine/scene/Resources.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/graphics/Image.h"
#include "engine/ui/graphics/Label.h"
#include "features/raids/RaidAvatars.h"
#include "games/forest/ForestHooks.h"
#include "games/forest/model/GVQForestManager.h"
#include "games/forest/raids/RaidAttackDataController.h"
#include "games/forest/raids/RaidAttackManager.h"
#include "games/forest/raids/RivalForestView.h"
#include "ui/menus/FeatureMenuItem.h"
#include "ui/menus/WGFeatureMenu.h"
#include "ui/windows/KVQWindow.h"
#include "ui/windows/StartPopups.h"

#include <algorithm>
#include <tuple>

namespace Groveline {

DESCRIBE(GVQNewsPopup, ForestListPopup) {}
DESCRIBE(GVQNewsListItem, Component) {
  REQUIRED(iconNewsSender, iconNewsType, labelBody, labelTimestamp);
  FIELDS(spriteRefNewsAttack, spriteRefNewsRaid, spriteRefNewsShield);
}
DESCRIBE(GVQNewsButton, Component) {
  REQUIRED(rootNotifBadge, labelNotifBadge);
  FUNCTIONS(OnNewsStatusUpdated);
}

static constexpr std::string_view kLastSeen = "gvq_news_lastseen_ts";

static std::vector<NewsArticle> Articles() {
  RaidAttackManager* const raids = RaidAttackManager::Instance();
  // Without a raid manager there are no articles, so the counts come to 0 and the window shows its
  // empty note.
  return raids ? raids->Data()->NewsArticles() : std::vector<NewsArticle>();
}

static void OpenNews() {
  MetaGame().ShowPanelryMonolith<GVQNewsPopup>();
}

// ---- the ways to it ----

static const StartPopup onArrival(kForestGame, kNewsOnArrival, [](Arrival&) {
  if (!RaidAttackManager::Instance()) return;
  // The queued request is taken before the count is looked at, so it is used up in either case.
  // The other way round, unseen news would leave it standing and open the window again on the next
  // arrival.
  if (std::exchange(RaidAttackManager::queueNewsPopup, false) ||
      GVQNewsPopup::UnseenNewsCount() > 0)
    OpenNews();
});

namespace {

// The server may answer only when the player is in the lobby already.
class LateNews : public Component {
 public:
  void OnNewsStatusUpdated() {
    StartPopups::TellOnceFree([] {
      // Counted when the lobby is free, not when the notice came, since the player may have read
      // the news in between.
      if (GVQNewsPopup::UnseenNewsCount() > 0) MetaGame().ShowNext<GVQNewsPopup>();
    });
  }
  void OnStart() override {
    NotificationCenter::DefaultCenter()->AddObserver(this, "OnNewsStatusUpdated");
  }
};
DESCRIBE(LateNews, Component) {
  FUNCTIONS(OnNewsStatusUpdated);
}
const SceneManager<LateNews> lateNews(kForestGame, "LateNews", SceneType::Lobby, 60);

}  // namespace

static const Step tapped(kForestGame, TappedNotification::Followed(), 0, [](const Json& data) {
  if (data["notification_type"].Text() == "forest_news")
    RaidAttackManager::HandleDeeplinkShowNews();
});

static void SetupNewsItem(WGFeatureMenu& menu) {
  const auto OnClickNewsItem = [&menu] {
    menu.Close();
    OpenNews();
  };
  menu.getNewItem()->Setup({
      .onClickAction = {&menu, OnClickNewsItem},
      .enabled = GVQForestManager::IsFeatureUnlocked(),
      .itemSprite = "pictures/newspaper",
      .featureNameText = Localization::Localize("news_upper", "NEWS"),
      .featureUnlockLevel = GVQGameEcon::Instance()->grovelineUnlockLevel,
      .featureActionable = GVQNewsPopup::UnseenNewsCount() > 0,
  });
}
static const Step inMenu(kForestGame, ForestHooks::Get().newsItem, 10, SetupNewsItem);

static const Step inForest(kForestGame, ForestHooks::Get().newsPlace, 10, [](SceneObject& place) {
  Resources::Make("games/forest/raids/NewsButton", &place);
});

void GVQNewsButton::OnStart() {
  Get<Button>()->clicked.Add(this, OpenNews);
  NotificationCenter::DefaultCenter()->AddObserver(this, "OnNewsStatusUpdated");
  // The notice tells of later changes only, so the badge is filled once by hand.
  OnNewsStatusUpdated();
}

void GVQNewsButton::OnNewsStatusUpdated() {
  const int unseen = GVQNewsPopup::UnseenNewsCount();
  labelNotifBadge->SetText(ToText(unseen));
  rootNotifBadge->SetActive(unseen > 0);
}

// ---- the window ----

DateTime GVQNewsPopup::LastSeenNewsTimestamp() {
  return ReadNewsTime(kLastSeen);
}

void GVQNewsPopup::SetLastSeenNewsTimestamp(DateTime time) {
  WriteNewsTime(kLastSeen, time);
}

int GVQNewsPopup::UnseenNewsCount() {
  return CountNewsSince(LastSeenNewsTimestamp(), Articles());
}

void GVQNewsPopup::OnStart() {
  std::vector<NewsArticle> articles = Articles();
  SortNewestFirst(articles);
  emptyNote->SetActive(articles.empty());
  // The list is sorted, so the first article is the newest. With no articles this stays empty, and
  // closing the window leaves the stored time alone.
  if (!articles.empty()) newest_ = articles.front().time;
  for (const NewsArticle& article : articles) AddRow<GVQNewsListItem>()->Initialize(article);
}

void GVQNewsPopup::OnDisabled() {
  if (!KVQWindow::WasClosed(this)) return;  // not read to the end
  // Written before the notice goes out, or those who count on hearing it would still use the old
  // time. It is the newest article from when the window opened, so anything that came in meanwhile
  // stays unseen.
  if (newest_) SetLastSeenNewsTimestamp(*newest_);
  if (RaidAttackManager* const raids = RaidAttackManager::Instance(); raids && raids->NotifyAPI())
    raids->NotifyAPI()->Notify(RaidAttackNotifyType::OnNewsStatusUpdated);
}

// The server writes English; another language has its own sentence under that key.
static std::string InMyLanguage(const NewsArticle& article, std::string_view key) {
  // In "Ann 7 stole 1500 acorns", the search from the end finds 1500 and leaves the 7 of the name
  // alone. The number is put into the player's format both in the word list and for the translated
  // sentence.
  std::vector<std::string> words = Split(article.message, " ");
  std::string acorns;
  int number = 0;
  // The last one: the sender's name may hold others.
  const auto amount = std::ranges::find_if(
      words.rbegin(), words.rend(), [&](const auto& word) { return FromText(word, number); });
  if (amount != words.rend()) *amount = acorns = AmountText(number);
  const std::string own = Localization::Localize(key);
  // Getting the key itself back means that there is no translation, so the server's sentence is
  // used with its number reformatted. A translation takes the sender as {0} and the acorns as {1},
  // which are empty if the message has no number.
  return own == key ? Join(words, " ") : Format(own, article.sender.name, acorns);
}

void GVQNewsListItem::Initialize(const NewsArticle& article) {
  RaidAvatars::Show(*iconNewsSender, article.sender.avatarId);
  // The plain message stands if none of the words below occurs in it, and the icon then stays as
  // it was.
  labelBody->SetText(article.message);
  // The age is right only if the article's time is in UTC too.
  labelTimestamp->SetText(NewsAgeText(Clock::utcNow() - article.time));
  for (const auto& [word, icon, key] :
       {std::tuple{"tried", spriteRefNewsShield, "gvq_news_blocked"},
        {"stole", spriteRefNewsRaid, "gvq_news_raid"},
        {"attacked", spriteRefNewsAttack, "gvq_news_attack"}}) {
    // The first word found decides both icon and sentence, so the order of the rows matters for a
    // message that holds two of them.
    if (!Contains(article.message, word)) continue;
    iconNewsType->SetSprite(icon);
    return labelBody->SetText(InMyLanguage(article, key));
  }
}

}  // namespace Groveline
