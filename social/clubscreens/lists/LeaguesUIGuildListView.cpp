/*
 * Chooses the clubs for one of six kinds of list and has ClubList lay them out. SetupUI copies the
 * result of Source into clubs_, sets the notes and calls Fill; SetupGridItem then fills a row by
 * its index into that copy. Appearing, a notice from the server and a new search term lead back to
 * SetupUI, while requests to the server are sent apart from it, so the rows show what is known so
 * far.
 */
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

static constexpr size_t kLettersToSearch = 2;

DESCRIBE(LeaguesUIGuildListView, ClubList) {
  FIELDS(viewType, updateOnEnable, listenForGuildListUpdate, guildGridItemMoldkitName,
         actionableItems, searchField, tierToLookUp, emptyNote, noMatchNote);
  FUNCTIONS(OnGuildListUpdate);
}

void LeaguesUIGuildListView::OnCreated() {
  ClubList::OnCreated();
  OnFinishedUIUpdate.Add(this, &LeaguesUIGuildListView::FinishedUIUpdate);
  if (listenForGuildListUpdate) Observe(this, {LeaguesNotifyType::OnGuildListUpdate});
  if (searchField) searchField->changed.Add(this, &LeaguesUIGuildListView::SetSearchTerm);
}

void LeaguesUIGuildListView::OnEnabled() {
  ScrollToTop();
  if (tierToLookUp > 0) Clubs()->RequestGuildsByTier(tierToLookUp);
  if (updateOnEnable) SetupUI();
}

void LeaguesUIGuildListView::OnGuildListUpdate() {
  // A notice that comes while the list is not running is dropped; OnEnabled fills the list later
  // if updateOnEnable is set.
  if (running()) SetupUI();
}

void LeaguesUIGuildListView::FinishedUIUpdate(bool) {
  OnGuildListFinishedUIUpdate(*GridScrollRect());
}

// ---- searching ----

void LeaguesUIGuildListView::SetSearchTerm(const std::string& term) {
  // Stored first, since Source and the repeated search in OnUpdate both read searchTerm_.
  searchTerm_ = term;
  SearchForGuildByName(term);
  if (running()) SetupUI();  // with the matches that are known already
}

void LeaguesUIGuildListView::SearchForGuildByName(std::string_view nameEntry) {
  Clubs()->GetGuildsByName(nameEntry);
}

void LeaguesUIGuildListView::OnUpdate() {
  // The first repeat waits until the clock has passed 30, the starting value of nextSlowRefresh.
  if (viewType != GuildsListType::search || Time::now() <= nextSlowRefresh) return;
  nextSlowRefresh = Time::now() + LeaguesManager::SlowRefreshRequestInterval;
  SearchForGuildByName(searchTerm_);
}

// ---- the rows ----

std::vector<GuildPtr> LeaguesUIGuildListView::Source() const {
  switch (viewType) {
    case GuildsListType::open:
      return Clubs()->GuildsToJoin();
    case GuildsListType::search:
      if (LetterCount(searchTerm_) < kLettersToSearch) return {};
      return Clubs()->GetKnownGuildsByName(searchTerm_);
    case GuildsListType::ranking:
      return Clubs()->GuildsInMyTier();
    case GuildsListType::season_end_ranking:
      return Clubs()->LastSeasonGuildRanking;
    case GuildsListType::ranking_tier:
      return Clubs()->GuildsInSearchedTier();
    case GuildsListType::invites:
      return Clubs()->GuildsInvited();
  }
  return {};
}

void LeaguesUIGuildListView::SetupUI() {
  constexpr size_t kSearchRows = 25;
  clubs_ = Source();
  if (viewType == GuildsListType::ranking) actionableItems = false;
  // With one letter typed and no clubs, emptyNote shows; with two letters, noMatchNote does. If
  // noMatchNote is missing, searched stays false and emptyNote serves both cases.
  const bool searched = noMatchNote && LetterCount(searchTerm_) >= kLettersToSearch;
  SetShown(emptyNote, clubs_.empty() && !searched);
  SetShown(noMatchNote, clubs_.empty() && searched);
  for (size_t i = clubs_.size(); i < memberGridItems.size(); ++i)
    SetShown(memberGridItems[i], false);
  // A search asks for 25 rows whatever it found: with 4 matches, rows 4 to 24 have no club and
  // SetupGridItem hides them.
  Fill(viewType == GuildsListType::search ? kSearchRows : clubs_.size());
}

void LeaguesUIGuildListView::SetupGridItem(int index) {
  auto& row = RowAt<LeaguesUIGuildGridItem>(index);
  if (index >= std::ssize(clubs_)) return row.UpdateUIFromGuild(nullptr, false, false, -1);
  const GuildPtr& club = clubs_[index];
  // The place counts from 0 here, so the first row gets 0 and not -1, which stands for the other
  // lists.
  if (viewType == GuildsListType::season_end_ranking)
    return row.UpdateUIFromGuild(club, true, false, index);
  if (viewType == GuildsListType::ranking) {
    // A copy, so that the place in this list, 1 for index 0, does not overwrite the rank in the
    // club that Clubs() handed out.
    const auto ranked = std::make_shared<Guild>(*club);
    ranked->rank = index + 1;
    row.SetClickable(actionableItems);
    return row.UpdateUIFromGuild(ranked, true, false, -1);
  }
  const bool ranking = viewType == GuildsListType::ranking_tier;
  row.UpdateUIFromGuild(club->ServerId, ranking, !ranking, -1);
}

}  // namespace KVQ::Social::Leagues
