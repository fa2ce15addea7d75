/*
 * Holds the trivia game's question bank and decides what the player is offered from it. The
 * category lists follow the language; unlock levels, early unlocks and finished categories narrow
 * them to the open ones, and GetNewCategories rolls an offer of three from those. The open lists
 * are cached and rebuilt when the player's level changes or ForceUpdateSubCategories is set, so
 * code that opens or closes a category must set that flag. Progress itself is kept by
 * playerPersistance.
 */
#include "games/trivia/bank/QZRDataParser.h"

#include "app/App.h"
#include "app/NotificationCenter.h"
#include "app/SceneManagers.h"
#include "app/behavior/MetaGameBehavior.h"
#include "app/player/CKeystash.h"
#include "app/player/Player.h"
#include "app/support/CompanyDevices.h"
#include "common/Localization.h"
#include "common/RandomSet.h"
#include "common/resources/WGResources.h"
#include "engine/data/Log.h"
#include "engine/data/Random.h"
#include "engine/scene/Resources.h"
#include "engine/scene/World.h"
#include "engine/ui/Sprites.h"
#include "games/trivia/Quizline.h"
#include "games/trivia/bank/QZRUtils.h"
#include "net/tracking/plugins/AdjustPlugin.h"
#include "net/tracking/plugins/AmplitudePluginHelper.h"
#include "platform/DeviceProperties.h"

#include <algorithm>
#include <cmath>

DESCRIBE(QZRDataParser, Component) {
  FUNCTIONS(OnLocalize);
}
static const Step tracked(kTrivia, AmplitudePluginHelper::PlayerFacts(), 0, [](Json& facts) {
  const QZRDataParser* const bank = QZRDataParser::Instance();
  if (!bank || !bank->playerPersistance) return;
  const int seen = bank->playerPersistance->totalSeenQuestions,
            right = bank->playerPersistance->totalCorrectQuestions;
  // Before the first question this is 0 instead of a division by zero. Two right out of three give
  // 66.7, sent as 67.
  facts.Set("Correct Answer Percentage", seen > 0 ? std::nearbyint(100.0 * right / seen) : 0.0);
});
static const GameManager<QZRDataParser> dataParserManager(Games{GameId::Quizline}, "QZRDataParser",
                                                          5);

// The size of an offer. FilterForAvailableCats refuses lists with fewer names, and
// RollSelectedCateogries depends on that to finish its loop.
static constexpr size_t kOffered = 3;

std::string& QZRDataParser::hackedAdjustCampaign = PerWorld();

void QZRDataParser::InitKestrelSingleton() {
  // The lists come first: the persistence manager is handed this object, and getAllSubCategories
  // uses currentCategories without checking that it is there.
  currentCategories.emplace(GetFormattedLangaugeAndLocale());
  playerPersistance = std::make_unique<QZRPlayerPersistenceManager>(*this);
  QZREcon::Get().ApplyStartingLives();
  NotificationCenter::DefaultCenter()->AddObserver(this, Localization::ON_LOCALIZE);
}

void QZRDataParser::OnLocalize() {
  if (playerPersistance->IsOfCurrentLanguage()) return;
  // Finished categories are part of the progress about to be replaced, so lists cached from the
  // old progress no longer hold.
  ForceUpdateSubCategories = true;
  playerPersistance->LoadProgress();
}

// ---- what there is ----

std::string QZRDataParser::ContentFolder() {
  return Concat(WGResources::gameResourcesPath(), "Levels/", currentPlatform, "/");
}

std::string QZRDataParser::GetFormattedLangaugeAndLocale() const {
  // The debug panel's locale goes out as it stands, without the check for support below.
  if (!QAHACK_currentHackedLocale.empty()) return QAHACK_currentHackedLocale;
  const Localization* const texts = Localization::instance();
  const std::vector<std::string> locale = Split(DeviceProperties::LocaleFromDevice(), "-");
  // Joins the language of the texts with the region of the device: English texts on a device set
  // to de-CH give en-ch. A device locale without a region counts as US.
  const std::string code = ToLower(Format("{0}-{1}", texts ? texts->currentLanguage() : "en",
                                          locale.size() > 1 ? locale[1] : "US"));
  // Enumerators cannot contain a hyphen, so en-us is looked up as en_us, while the caller gets the
  // form with the hyphen.
  if (ValueOf<SupportedLocales>(Replace(code, "-", "_"))) return code;
  // This method is called from many places, so the same unsupported code is logged once in a row
  // and not at each call.
  if (std::exchange(unsupported_, code) != code)
    Log::Info(Format("{0} Not A Supported Language/Locale!", code));
  // An unsupported region falls back by language: Spanish goes to es-419, everything else to
  // en-us.
  return code.starts_with("es") ? "es-419" : "en-us";
}

// The returned reference lasts until a later call finds another language and replaces the lists.
const QZRCategoryLists& QZRDataParser::getAllSubCategories() {
  const std::string code = GetFormattedLangaugeAndLocale();
  // LanguageOf is compared, not the whole code. When it differs, everything drawn from the old
  // lists has to go with them: the last loaded questions, the cached open lists and the icons.
  if (currentCategories->GetLanguage() != QZRSubCategoryDictionary::LanguageOf(code)) {
    currentCategories.emplace(code);
    lastRetrievedSubCatData.reset();
    ForceUpdateSubCategories = true;
    if (auto* const icons = QZRUtils::Instance()) icons->Init(true);
  }
  return currentCategories->subCategories;
}

bool QZRDataParser::HasSubCategory(std::string_view cat) {
  return std::ranges::any_of(getAllSubCategories(),
                             [cat](const auto& primary) { return primary.Has(cat); });
}

bool QZRDataParser::IsAvailable(const std::string& cat) {
  // A category without an unlock level stays closed even if it was unlocked early, and so does a
  // finished one. An early unlock replaces nothing but the level requirement.
  const std::optional<int> level = UnlockLevelOf(cat);
  if (!level || playerPersistance->GetSubCatProgress(cat).isFinished) return false;
  return App::Player()->level() >= *level ||
         std::ranges::count(playerPersistance->earlyUnlockedCategories(), cat) > 0;
}

const QZRCategoryLists& QZRDataParser::getAvailableSubCategories() {
  // Has to come before the check of the cache, because a change of language sets
  // ForceUpdateSubCategories in there.
  const QZRCategoryLists& all = getAllSubCategories();
  const int level = App::Player()->level();
  if (level == lastUpdatedSubCategoryLevel && !ForceUpdateSubCategories) return cachedSubCategories;

  cachedSubCategories.clear();
  // Each QZRCategoryID gets an entry, in the order of the enumeration, even if nothing in it is
  // open. Callers must therefore expect empty lists.
  for (const QZRCategoryID id : ValuesOf<QZRCategoryID>()) {
    QZRPrimaryCategory open{ToText(id), {}};
    if (const auto found = std::ranges::find(all, open.name, &QZRPrimaryCategory::name);
        found != all.end())
      open = *found;
    std::erase_if(open.subCategories, [this](const auto& cat) { return !IsAvailable(cat); });
    cachedSubCategories.push_back(std::move(open));
  }
  lastUpdatedSubCategoryLevel = level;
  ForceUpdateSubCategories = false;
  return cachedSubCategories;
}

void QZRDataParser::ReadCategoryEcon(const std::string& code) {
  Log::Info(Format("Attempting to Parse Category Econ For: {0}", code));
  const auto text = Resources::Text(Concat(ContentFolder(), "CategoryEcons/", code));
  // A missing or empty file leaves the levels read before in place.
  if (text && !text->empty()) currentCategoryEcon.emplace(*text, code);
}

const QZREcon::UnlockLevels& QZRDataParser::CategoryUnlockLevels() {
  const std::string code = GetFormattedLangaugeAndLocale();
  const auto usable = [this] {
    return currentCategoryEcon && !currentCategoryEcon->categoryUnlockLevels.empty();
  };
  // If the file for a new locale cannot be read, usable levels from the former locale go on
  // serving, and the next call tries the file again. The defaults come in when nothing usable is
  // held.
  if (!usable() || currentCategoryEcon->locale != code) ReadCategoryEcon(code);
  if (usable()) return currentCategoryEcon->categoryUnlockLevels;
  Log::Error(Format("Could Not Parse Category Econ For: {0}", code));
  return QZREcon::DefaultCategoryUnlockLevels();
}

std::optional<int> QZRDataParser::UnlockLevelOf(std::string_view cat) {
  for (const auto& [name, level] : CategoryUnlockLevels())
    if (name == cat) return level;
  return std::nullopt;
}

bool QZRDataParser::IsValidSubCategory(std::string_view cat) {
  if (!UnlockLevelOf(cat)) {
    Log::Warning(Format("InValid SubCategory: Unlock Econ Not Contain {0}", cat));
    return false;
  }
  const QZRCategoryLists& all = getAllSubCategories();
  for (const std::string_view name : categoryNames) {
    // Passed over before the lookup, so its absence from the lists is not logged.
    if (name == kQotd) continue;
    const auto primary = std::ranges::find(all, name, &QZRPrimaryCategory::name);
    if (primary == all.end())
      Log::Warning(Format("getAllSubCategories does not contain: {0}", name));
    else if (primary->Has(cat))
      return true;
  }
  Log::Warning(Format("InValid SubCategory: getAllSubCategories Not Contain {0}", cat));
  return false;
}

void QZRDataParser::UnlockCategoryEarly(const std::string& euCat) {
  // Without this the category would stay hidden until the next level, since the cache otherwise
  // goes by level alone.
  ForceUpdateSubCategories = true;
  playerPersistance->UnlockCategoryEarly(euCat);
}

// ---- questions ----

// Names also come from links and events, so only one that is listed becomes a path.
std::shared_ptr<QZRSubCategoryData> QZRDataParser::LoadSubCategoryData(
    std::string_view subcategory, std::string_view primaryCategory) {
  // An empty primaryCategory matches every list. A listed name whose file is missing does not end
  // the search; the error is logged after all lists have been tried.
  for (const QZRPrimaryCategory& primary : getAllSubCategories()) {
    if (!primary.Has(subcategory) || (!primaryCategory.empty() && primary.name != primaryCategory))
      continue;
    if (const auto file = Resources::Bytes(currentCategories->PathOf(primary.name, subcategory)))
      return std::make_shared<QZRSubCategoryData>(*file, subcategory);
  }
  Log::Error("couldn't find data for ", primaryCategory, " ", subcategory);
  return nullptr;
}

std::optional<QuestionData> QZRDataParser::GetQuestionFromID(std::string_view,
                                                             std::string_view subcategory,
                                                             std::string_view id) {
  if (!HasSubCategory(subcategory)) return std::nullopt;  // any more, or in this language
  // Keeps one subcategory in memory, so several questions in a row from the same one read its file
  // once. After a failed load the pointer is null and the next call tries again.
  if (!lastRetrievedSubCatData || lastRetrievedSubCatData->subCategory != subcategory)
    lastRetrievedSubCatData = LoadSubCategoryData(subcategory);
  const QuestionData* const found =
      lastRetrievedSubCatData ? lastRetrievedSubCatData->Find(id) : nullptr;
  // Handed out as a copy, because the next call may replace the data that found points into.
  return found ? std::optional(*found) : std::nullopt;
}

SpriteRef QZRDataParser::GetQuestionImageFromID(std::string_view subcategory,
                                                std::string_view id) const {
  if (!id.starts_with("FTUXPIC")) return {};
  const QZRUtils* const icons = QZRUtils::Instance();
  // The folder is the icon name without its spaces: for Pop Music and FTUXPIC3 the path ends in
  // PopMusic/FTUXPIC3.
  const std::string subject =
      icons ? icons->GetEnglishIconNameForCategory(subcategory) : ToText(subcategory);
  const std::string path =
      Format("Trivia/UI/GameplayImages/{0}/{1}", Replace(subject, " ", ""), id);
  if (Sprites::Has("game/" + path)) return Sprites::Get("game/" + path);
  Log::Error(Format("Could not find image: {0}", path));
  return {};
}

// ---- the offer ----

static size_t CountNames(const QZRCategoryLists& lists) {
  size_t names = 0;
  for (const QZRPrimaryCategory& primary : lists) names += primary.subCategories.size();
  return names;
}

static bool FillsAnOffer(const QZRCategoryLists& lists) {
  return CountNames(lists) >= kOffered;
}

bool QZRDataParser::CanOffer() {
  return FillsAnOffer(getAvailableSubCategories());
}

void QZRDataParser::StartOver() {
  for (const QZRPrimaryCategory& primary : getAllSubCategories())
    for (const std::string& name : primary.subCategories)
      playerPersistance->GetSubCatProgress(name).Reopen();
  playerPersistance->SaveProgress();
  // The cached lists were built without the finished categories and would go on leaving out the
  // reopened ones.
  ForceUpdateSubCategories = true;
}

std::optional<QZRCategoryLists> QZRDataParser::FilterForAvailableCats(bool reroll) {
  // A fresh offer forgets the names put aside by rerolls. GetNewCategories uses this for its
  // second try.
  if (!reroll) playerPersistance->SetOmittedCateogries({});
  const Names& omitted = playerPersistance->getOmittedCateogries();
  // Names put aside count just at the level of the last reroll; one level later they can come up
  // again.
  const bool omits = App::Player()->level() == playerPersistance->getLastRerollLevel();
  // A copy, so that the names erased below stay in the cache.
  QZRCategoryLists lists = getAvailableSubCategories();
  if (omits)
    for (QZRPrimaryCategory& primary : lists)
      for (const std::string& name : omitted) std::erase(primary.subCategories, name);
  if (!FillsAnOffer(lists)) return std::nullopt;
  return lists;
}

// The lists must hold at least kOffered names, or the loop runs out of categories to roll. They
// are taken by value because each pick is removed from them.
QZRDataParser::Names QZRDataParser::RollSelectedCateogries(QZRCategoryLists lists) {
  const bool weighted = App::Player()->level() > kLastEvenLevel;
  Names offer;
  while (offer.size() < kOffered) {
    // Done anew in each round, as the last pick may have emptied a list, and a roll on an empty
    // one would have no name to give.
    std::erase_if(lists, [](const auto& primary) { return primary.subCategories.empty(); });
    RandomSet primaries;
    for (int i = 0; i < std::ssize(lists); ++i) {
      // The odds belong to the primary category, however many names it holds; the name is then
      // picked evenly within it. With odds of 3 and 1 the first comes up three times in four. Up
      // to kLastEvenLevel all weigh the same.
      const int odds = QZREcon::Get().primaryCategoryOdds[*ValueOf<QZRCategoryID>(lists[i].name)];
      primaries.add(i, weighted ? static_cast<float>(odds) : 1);
    }
    Names& names = lists[primaries.roll()].subCategories;
    offer.push_back(Random().Pick(names));
    std::erase(names, offer.back());
  }
  return offer;
}

// All have been on offer, and come again; what he has just given away only for want of others.
static void LeaveOut(QZRCategoryLists& lists, const QZRDataParser::Names& replaced) {
  // Checked again before each name: with four names left and three replaced, the first one goes,
  // three remain and the other two stay in.
  for (const std::string& name : replaced)
    if (CountNames(lists) > kOffered)
      for (QZRPrimaryCategory& primary : lists) std::erase(primary.subCategories, name);
}

std::optional<QZRDataParser::Names> QZRDataParser::GetNewCategories(
    const Names* currentlySelectedCategories) {
  // The pointer serves as the flag here: a current selection means a reroll, null means a fresh
  // offer.
  std::optional<QZRCategoryLists> lists = FilterForAvailableCats(currentlySelectedCategories);
  if (!lists) {
    ForceUpdateSubCategories = true;
    lists = FilterForAvailableCats(false);
    if (lists && currentlySelectedCategories) LeaveOut(*lists, *currentlySelectedCategories);
  }
  if (!lists) {
    Log::Warning("somehow selected less than 3 categories");
    return std::nullopt;
  }
  Names offer = RollSelectedCateogries(std::move(*lists));
  // Comes before the saving, so that the stored offer is the same as the returned one.
  OfferCampaignCategory(offer);
  playerPersistance->SetCurrentAvailableCategories(offer);
  return offer;
}

void QZRDataParser::OfferCampaignCategory(Names& offer) {
  constexpr std::string_view kSeen = "adjustCatSeen";
  const std::string campaign = GetAdjustCampaign();
  if (campaign.empty() || CKeystash::GetBool(kSeen)) return;
  // Marked before the category is checked, so the campaign has one chance: if its category is not
  // listed in this language, or is already in the offer, it does not come back later.
  CKeystash::SetBool(kSeen, true);
  const std::string cat = TranslateAdjustCampaignToCategory(campaign);
  // Being listed is enough; the category may still be locked at the player's level.
  if (!HasSubCategory(cat) || std::ranges::count(offer, cat) > 0) return;
  // The first pick makes room, which keeps the offer at its size.
  offer.erase(offer.begin());
  offer.push_back(cat);
}

static std::string UnlessHacked(const std::string& told) {
  const std::string& hacked = QZRDataParser::hackedAdjustCampaign;
  // The value from the debug panel counts on company devices alone; elsewhere the attribution
  // stands even if a value is set.
  return !hacked.empty() && CompanyDevices::CompanyDevice() ? hacked : told;
}

std::string QZRDataParser::GetAdjustCampaign() const {
  return UnlessHacked(AdjustPlugin::Attribution_campaign);
}

std::string QZRDataParser::GetAdjustAdGroup() const {
  return UnlessHacked(AdjustPlugin::Attribution_adgroup);
}

std::string QZRDataParser::TranslateAdjustCampaignToCategory(std::string_view campaign) const {
  constexpr std::string_view kMusic = "music_campaign";
  // Either the campaign or its ad group is enough to match.
  if (Contains(ToLower(campaign), kMusic) || Contains(GetAdjustAdGroup(), kMusic))
    return "Pop Music";
  if (!campaign.empty()) Log::Warning("no category found for campaign of ", campaign);
  return "";
}

// ---- the next quiz ----

ChestType QZRDataParser::GetChestType() const {
  constexpr auto kOneOfEach = ValuesOf<ChestType>();  // at the first levels
  const int level = MetaGame().PlayerLevel();
  // Level 1 gives the first chest type, level 2 the second, and so on through the enumeration.
  // Later levels roll by weight.
  if (level >= 1 && level <= std::ssize(kOneOfEach)) return kOneOfEach[level - 1];
  RandomSet chests;
  for (const auto& [chest, weight] : QZREcon::Get().chestWeights)
    chests.add(static_cast<int>(chest), static_cast<float>(weight));
  return static_cast<ChestType>(chests.roll());
}

int QZRDataParser::GetQuizLength() const {
  // Takes the last step at or below the level: with steps 1 to 5 questions and 10 to 7, level 9
  // gets 5 and level 10 gets 7. The table needs a step at or below the lowest level, as there is
  // nothing before its first entry.
  return std::prev(QZREcon::Get().quizLength().upper_bound(App::Player()->level()))->second;
}

const QZREcon::DifficultyOrders& QZRDataParser::getQuizDifficultyOrders() const {
  const QZREcon& econ = QZREcon::Get();
  // The level at the limit itself still gets the beginners' orders.
  return App::Player()->level() > econ.ftux2LevelLimit ? econ.quizDifficultyOrders
                                                       : econ.FTUX2quizDifficultyOrders;
}

// ---- for the debug panel ----

void QZRDataParser::QAHACK_setCurrentCategoryEcon(std::string_view code) {
  // Dropped first, so that a file that cannot be read shows as not set and does not leave the
  // former levels in use.
  currentCategoryEcon.reset();
  QAHACK_currentHackedLocale = code;
  ForceUpdateSubCategories = true;
  ReadCategoryEcon(QAHACK_currentHackedLocale);
}

std::string QZRDataParser::QAHACK_getCurrentCagetoryEconLocale() const {
  return currentCategoryEcon ? currentCategoryEcon->locale : "not set";
}
