#pragma once

// Tells of the league: that a season has begun, or how it goes.
struct ChampionsLeagueNoticeQuestion {
  enum class NoticeType : int { SeasonStart, Common };
  const char* screen = "ChampionsLeagueNoticePopup";
  NoticeType type = NoticeType::Common;
};

// What the league is about, in three lines.
struct ChampionsLeagueInfoQuestion {
  const char* screen = "DuvudezozEziredOvurPopup";
};
