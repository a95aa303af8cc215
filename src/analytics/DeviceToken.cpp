/*
 * Asks for the push token and logs it as an event, at most one request a day from here. The day of
 * the last telling is kept in the preferences.
 */
#include "analytics/DeviceToken.h"

#include "analytics/AnalyticsHelper.h"
#include "engine/data/Text.h"
#include "engine/services/Services.h"
#include "foundation/PlayerPrefs.h"
#include "platform/FirebaseInitializer.h"

using engine::Date;

static const StringPlayerPrefs toldOn("firebase_devicetoken_senddate");
// Compared as text with the stored one, so it must come out the same all day.
static std::string Today() { return Date::Today().Text("yyyy-MM-dd HH:mm:ss"); }
static engine::CloudService& Cloud() { return *engine::Services::Current().cloud; }

// The services take 64 letters in one value.
static void Tell(const std::string& token) {
  constexpr std::size_t length = 64;
  EventParameters parts;
  // A token of 150 letters gives parts of 64, 64 and 22.
  for (std::size_t i = 0; i <= token.size() / length; ++i)
    parts.data.array.push_back(engine::CutUtf16(token, i * length, length));
  AnalyticsHelper::LogEvent("devicetoken", analytics::DEFAULT_ANALYTICS_TYPE, parts);
  toldOn.Set(Today());
  engine::Preferences::SetText("first_token_received", "1");
}

void StartDeviceToken() {
  FirebaseInitializer::InvokeWithInitSafety([] {
    // Subscribed before the check of the day, so a token that changes later is still told.
    Cloud().tokenReceived.Add(Tell);
    if (toldOn.Get() == Today()) return;
    Cloud().AskPushToken([](const std::string& token) {
      // Raised as the common signal, so that other listeners hear of the token as well.
      if (!token.empty()) Cloud().tokenReceived(token);
    });
  });
}
