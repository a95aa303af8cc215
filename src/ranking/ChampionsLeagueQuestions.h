#pragma once

// The table of the league.
struct ChampionsLeagueBoardQuestion {
  const char* screen = "ChampionsLeagueBoardPopup";
};

// Tells of the league: that a season has begun, or how it goes.
struct ChampionsLeagueNoticeQuestion {
  enum class NoticeType : int { SeasonStart, Common };
  const char* screen = "ChampionsLeagueNoticePopup";
  NoticeType type = NoticeType::Common;
};
