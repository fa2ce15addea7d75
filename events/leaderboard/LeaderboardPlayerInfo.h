#pragma once
// The records of the leaderboard: a tier of prizes, an entry of the ranked list, and the player's
// own entry, which lives in the settings.

#include <string>

struct LeaderboardTier {
  static constexpr int kOpen = -1;

  int upperLevel = 0;  // its best rank
  int lowerLevel = 0;  // its worst; kOpen: all that follow
  int reward = 0;
};

class LeaderboardPlayerInfo {
 public:
  virtual ~LeaderboardPlayerInfo() = default;

  virtual int rank() const { return rank_; }
  virtual void SetRank(int rank) { rank_ = rank; }
  virtual std::string name() const { return name_; }  // from other people: no rich text
  virtual void SetName(std::string name) { name_ = std::move(name); }
  virtual int apples() const { return apples_; }
  virtual void SetApples(int apples) { apples_ = apples; }
  virtual int avatar() const { return avatar_; }  // -1: none
  virtual void SetAvatar(int avatar) { avatar_ = avatar; }
  virtual std::string fbid() const { return fbid_; }
  virtual void SetFbid(std::string fbid) { fbid_ = std::move(fbid); }

 private:
  int rank_ = 0, apples_ = 0, avatar_ = -1;
  std::string name_, fbid_;
};

class LeaderboardPlayerInfo_Self : public LeaderboardPlayerInfo {
 public:
  int rank() const override;  // -1 until the server has told
  void SetRank(int rank) override;
  std::string name() const override;
  int apples() const override;
  void SetApples(int apples) override;
  bool rewarded() const;
  void SetRewarded(bool is = true);  // for the rest of the run
  static void ClearData();

  bool notifyRankup = false;
  int rankIndex = 1;  // of the own entry in the ranked list, from 1
  int reward = 0;     // as the server reckons it; the tiers decide what is paid
};
