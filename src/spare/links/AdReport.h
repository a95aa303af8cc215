#pragma once

enum class AdReportReason : int { Bug, Reward, Inappropriate, Report };

// Opens a mail about the advertisement that was seen last, with all that is known of it.
void SendAdReport(AdReportReason reason);
