#pragma once

#include <map>
#include <string>

#include "team/TeamRecords.h"

// What the game makes of teams: whether they are open to the player, the words that the talk uses, and what follows
// from what happens there. A game derives its own; this one works as it is.
class Corlet {
 public:
  virtual ~Corlet() = default;

  virtual std::string CurrentLocale() const;
  virtual bool IsOpen(const User& /*me*/) const { return false; }
  // Whether team mates can give each other lives.
  virtual bool EnableHeartSystem() const { return true; }

  // ---- what the player is about to do, and has done. A refusal says why ----

  virtual bool BeforeRequestHeart(std::string& /*failMessage*/) const { return true; }
  virtual void AfterRequestHeart() {}
  virtual bool BeforeCreateMyTeam(std::string& /*failMessage*/) const { return true; }
  virtual void AfterCreateMyTeam(const Team&) {}
  // For each life. One that the server has sent may come again, with the same id.
  virtual void AfterReceiveHeart(const Heart&) {}
  virtual void AfterSendHeart() {}

  // ---- words ----

  virtual std::string GetTeamCreatePriceText() const { return "Create <sprite=0>50"; }
  virtual std::string GetUnlockText() const { return "Pass <color=yellow>Level 23</color> to unlock"; }
  // Of a badge that counts from 0.
  virtual std::string GetTeamBadgeSpriteKey(int badgeIndex) const;

  virtual std::string GetMemberJoinedSystemMessage(const std::string& user) const { return user + " joined the team!"; }
  virtual std::string GetMemberLeftSystemMessage(const std::string& user) const { return user + " has left the team!"; }
  virtual std::string GetTeamLeaderLeftSystemMessage() const { return "Team leader left the team!"; }
  virtual std::string GetUserBecomeNewLeaderSystemMessage(const std::string& newLeader) const {
    return newLeader + " became a team leader!";
  }
  virtual std::string GetJoinRequestSystemMessage(const std::string& user) const {
    return user + " wants to join the team!";
  }
  virtual std::string GetHeartRequestSystemMessage(const std::string& user) const {
    return user + " asking for lives!";
  }
  virtual std::string GetMemberAcceptedSystemMessage(const std::string& user, const std::string& allowedBy) const {
    return user + " was accepted to the team by " + allowedBy + "!";
  }
  virtual std::string GetMemberKickedOutSystemMessage(const std::string& user, const std::string& kicker) const {
    return user + " has been kicked out by " + kicker + "!";
  }

  // ---- what the server keeps for the game ----

  virtual engine::TimeSpan TeamListCachingTimeSpan() const { return engine::TimeSpan::OfSeconds(5); }
  virtual engine::TimeSpan TeamInfoCachingTimeSpan() const { return engine::TimeSpan::OfSeconds(1); }
  virtual std::map<std::string, std::string> GetTeamMemberMetaData(const std::string& helpCount) const {
    return {{"helpCount", helpCount}};
  }
  virtual std::map<std::string, std::string> GetTeamMetaData(const std::string& badgeIndex) const {
    return {{"badgeIndex", badgeIndex}};
  }
};
