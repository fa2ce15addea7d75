#include "social/clubscreens/lists/LeaguesUIGuildListView.h"

#include "engine/scene/Type.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/controls/TextField.h"
#include "social/clubs/LeaguesManager.h"
#include "social/clubs/LeaguesServerController.h"
#include "social/clubscreens/ScreenHelpers.h"
#include "social/clubscreens/lists/LeaguesUIGuildGridItem.h"

namespace KVQ::Social::Leagues {

using This = LeaguesUIGuildListView;
using Kind = GuildsListType;
static constexpr size_t kLettersToSearch = 2;

static const auto described =
    Describe<This, ClubList>("LeaguesUIGuildListView")
        .Field("viewType", &This::viewType)
        .Field("updateOnEnable", &This::updateOnEnable)
        .Field("listenForGuildListUpdate", &This::listenForGuildListUpdate)
        .Field("guildGridItemMoldkitName", &This::guildGridItemMoldkitName)
        .Field("actionableItems", &This::actionableItems)
        .Field("searchField", &This::searchField)
        .Field("tierToLookUp", &This::tierToLookUp)
        .Field("emptyNote", &This::emptyNote)
        .Field("noMatchNote", &This::noMatchNote)
        .Function("OnGuildListUpdate", &This::OnGuildListUpdate);

void This::OnCreated() {
  ClubList::OnCreated();
  OnFinishedUIUpdate.Add(this, &This::FinishedUIUpdate);
  if (listenForGuildListUpdate) Observe(this, {LeaguesNotifyType::OnGuildListUpdate});
  if (searchField) searchField->changed.Add(this, &This::SetSearchTerm);
}

void This::OnEnabled() {
  ScrollToTop();
  if (tierToLookUp > 0) Clubs()->RequestGuildsByTier(tierToLookUp);
  if (updateOnEnable) SetupUI();
}

void This::OnGuildListUpdate() {
  if (running()) SetupUI();
}

void This::FinishedUIUpdate(bool) {
  OnGuildListFinishedUIUpdate(*GridScrollRect());
}

// ---- searching ----

void This::SetSearchTerm(const std::string& term) {
  searchTerm_ = term;
  SearchForGuildByName(term);
  if (running()) SetupUI();  // with the matches that are known already
}

void This::SearchForGuildByName(std::string_view nameEntry) {
  Clubs()->GetGuildsByName(nameEntry);
}

void This::OnUpdate() {
  if (viewType != Kind::search || Time::now() <= nextSlowRefresh) return;
  nextSlowRefresh = Time::now() + LeaguesManager::SlowRefreshRequestInterval;
  SearchForGuildByName(searchTerm_);
}

// ---- the rows ----

std::vector<GuildPtr> This::Source() const {
  switch (viewType) {
    case Kind::open:
      return Clubs()->GuildsToJoin();
    case Kind::search:
      if (LetterCount(searchTerm_) < kLettersToSearch) return {};
      return Clubs()->GetKnownGuildsByName(searchTerm_);
    case Kind::ranking:
      return Clubs()->GuildsInMyTier();
    case Kind::season_end_ranking:
      return Clubs()->LastSeasonGuildRanking;
    case Kind::ranking_tier:
      return Clubs()->GuildsInSearchedTier();
    case Kind::invites:
      return Clubs()->GuildsInvited();
  }
  return {};
}

void This::SetupUI() {
  constexpr size_t kSearchRows = 25;
  clubs_ = Source();
  if (viewType == Kind::ranking) actionableItems = false;
  const bool searched = noMatchNote && LetterCount(searchTerm_) >= kLettersToSearch;
  SetShown(emptyNote, clubs_.empty() && !searched);
  SetShown(noMatchNote, clubs_.empty() && searched);
  for (size_t i = clubs_.size(); i < memberGridItems.size(); ++i)
    SetShown(memberGridItems[i], false);
  Fill(viewType == Kind::search ? kSearchRows : clubs_.size());
}

void This::SetupGridItem(int index) {
  auto& row = RowAt<LeaguesUIGuildGridItem>(index);
  if (index >= std::ssize(clubs_)) return row.UpdateUIFromGuild(nullptr, false, false, -1);
  const GuildPtr& club = clubs_[index];
  if (viewType == Kind::season_end_ranking) return row.UpdateUIFromGuild(club, true, false, index);
  if (viewType == Kind::ranking) {
    const auto ranked = std::make_shared<Guild>(*club);
    ranked->rank = index + 1;
    row.SetClickable(actionableItems);
    return row.UpdateUIFromGuild(ranked, true, false, -1);
  }
  const bool ranking = viewType == Kind::ranking_tier;
  row.UpdateUIFromGuild(club->ServerId, ranking, !ranking, -1);
}

}  // namespace KVQ::Social::Leagues
