#pragma once
// Friends who are invited by a link or a friend code: who this player is to the server, who brought
// him here, which of his friends have played far enough to be paid for, and the chests that they
// fill. Also decides when the invitation windows come by themselves. There from the start to the
// end of a run, in games that offer invitations.

#include "app/KestrelSingleton.h"
#include "engine/data/DateTime.h"
#include "engine/data/Json.h"
#include "social/invites/WGInvite.h"

#include <string>
#include <string_view>
#include <vector>

class WGInviteManager : public KestrelSingleton<WGInviteManager> {
 public:
  static constexpr std::string_view ON_INVITES_READY = "OnInvitesReady";  // the counts are new
  static constexpr std::string_view PROGRESSION_KEY = "wfi_reward_progression";
  enum class TierReward { Bronze, Silver, Gold };

  static bool IsEnabled();
  static bool isV2();  // with friend codes and chests
  static int ProfileSyncSec();

  // ---- windows ----
  static WGInvite* ShowInvitePopup(WGInvite::WGInviteStatus status);  // none without a manager
  static void OfferReward();                                          // if there is one
  static bool CanShowFTUX();
  void ShowFTUX();
  bool IsRecommendPopupAvailable() const;
  static bool IsRecommendPopupDue();  // in the next level
  void ShowRecommendPopupWhenReady();

  // ---- inviting ----
  int MemberId() const { return memberId_; }  // 0 until the server has told it
  const std::string& InviteCode() const { return inviteCode_; }
  static std::string FriendCodeOf(int memberId);
  std::string GetInviteFriendURL() const;
  std::string GetShareText(bool useNewLine) const;
  void SendEmail();
  void SendText();
  void ShareMore();
  void SendWhatsApp();
  void CopyToClipboard();       // the only one that does not count as an invitation
  static Event<>& onInviteSent;  // for each that does
  static int invitesSend();
  static bool InviteSent();  // the player has seen one through
  static void SetInviteSent();
  static bool IsWhatsAppInstalled();

  // ---- being invited ----
  static std::string InstallCode();  // of the friend whose link did
  static void SafeSaveAndSend(std::string_view code);
  static void SaveInstallCode(std::string_view code);
  // A typed friend code. The receiver hears once: "success", or what is wrong.
  void SentInviteCode(std::string_view code, Callback<void(const std::string&)> receiver);
  static bool isInvited();
  static bool CodeManuallyEntered();
  static std::string DeviceModel();

  // ---- coins for each friend ----
  void GetPlayerProfile();
  void OnPlayerProfileResponse(const Json& answer);
  int PendingInvites() const { return static_cast<int>(needCoinedFriendIDs.size()); }
  int RewardCoinsCount() const;
  static bool RewardAvailable();
  void RewardInviteSuccessfull();
  static int TotalValidInvites();

  // ---- chests; after the golden one the count begins anew ----
  int InvitesCollected() const;
  int LastInviteTierCollected() const { return lastInviteTierCollected_; }
  // Nothing calls this yet.
  int LastIndexTierRewardCollected() const { return lastIndexTierRewardCollected_; }
  TierReward NextTier() const;
  static int TargetOf(TierReward tier);
  int NextTargetTierInvites() const { return TargetOf(NextTier()); }
  int NextTargetTierReward() const;
  std::string_view FreeCoinsTracking() const;
  bool TierRewardAvailable() const { return InvitesCollected() >= NextTargetTierInvites(); }
  void CollectNextTierReward();

  // ---- for the debug pages ----
  static const std::string& LastResponse();
  void HACKAddFakeInvites(int count);

  void OnServerSync();
  void OnPause(bool paused) override;

 protected:
  void InitKestrelSingleton() override;

 private:
  bool LoadProgression();
  void SaveProgression();
  bool ShouldSyncWServer() const;
  void SyncSoon(float seconds);
  void UpdatePendingFriends(const Json& invites);
  void MarkPendingAsPaid();
  void Announce();
  void IncreaseInvitesSend();
  void ParseInstallCode();
  void OnAmbassadorQueueResponse(const Json& answer);
  void OnInviteCodeResponse(const Json& answer);

  int memberId_ = 0;
  std::string inviteCode_;
  int lastInviteTierCollected_ = 0;       // the target of the last chest of this round
  int lastIndexTierRewardCollected_ = 0;  // friends who do not count in this round
  std::vector<int> coinedFriendIDs, needCoinedFriendIDs;
  bool hasProgression_ = false;  // else the next list of friends is only a baseline
  DateTime lastProfileSync;
  Callback<void(const std::string&)> codeResponse;
  bool HACKFakeInvitedAdded = false;
};
