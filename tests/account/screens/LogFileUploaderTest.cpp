/*
 * Checks how LogFileUploader packs logged lines into files, sends them to the town's "logs"
 * service and keeps in LogFolder what did not get through. The fixture gains one LogUpload item
 * and refreshes, which sets the uploader running; it stops after a number of days or of uploads.
 * MakeTrouble silences the service for a while, so that files stay behind and can be counted or
 * read.
 */
#include "account/screens/LogFileUploader.h"

#include <gmock/gmock.h>

#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "foundation/TSNLogger.h"
#include "net/Compressor.h"
#include "net/LogFolder.h"
#include "tests/town/TownGame.h"
#include "wallet/Items.h"
#include "wallet/Wallet.h"

using testing::Contains;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::SizeIs;

namespace {

struct LogFileUploaderTest : TownGame {
  LogFileUploaderTest() {
    engine::Preferences::Open();
    LogFolder::Clear();
    // The item has to be there before Refresh, which starts the uploader on the strength of it.
    Wallet::Gain(Item::LogUpload, 1);
    LogFileUploader::Refresh();
  }
};

TEST_F(LogFileUploaderTest, KeepsWhatCouldNotBeSentForTheNextTry) {
  town.MakeTrouble("logs", town::Trouble("silence"));
  TSNLogger::LogWarning("the first hour");
  EXPECT_FALSE(Finish(LogFileUploader::UploadLogFile()));
  EXPECT_THAT(LogFolder::Waiting(), SizeIs(1));
  town.MakeTrouble("logs", town::Trouble());
  // With the clock set back to noon, a file name made from the time alone would repeat and
  // overwrite the waiting file. Two lines at the service prove that both arrived.
  world.clock.SetUtc(noon.ticks);  // in the same second as before
  TSNLogger::LogWarning("the second hour");
  EXPECT_TRUE(Finish(LogFileUploader::UploadLogFile()));
  EXPECT_THAT(LogFolder::Waiting(), IsEmpty());
  EXPECT_THAT(town.Lines(), Contains(HasSubstr("lumiburstquest_")).Times(2));
}

TEST_F(LogFileUploaderTest, AFullDiskCostsNeitherLinesNorATime) {
  // A plain file takes the name of the folder, so no log file can be written.
  engine::Files::Write("LogDumps", "no folder finds room here");
  TSNLogger::LogWarning("the first hour");
  // Twelve failures are one more than the eleven uploads that end the run, so an upload that could
  // not be written does not count.
  for (int time = 0; time < 12; ++time) EXPECT_FALSE(Finish(LogFileUploader::UploadLogFile()));
  EXPECT_TRUE(LogFileUploader::IsRunning());
  TSNLogger::LogWarning("the second hour");
  LogFolder::Clear();
  // The silent service makes the packed file stay in the folder, where it can be read. It must
  // still hold the line from before the failures.
  town.MakeTrouble("logs", town::Trouble("silence"));
  EXPECT_FALSE(Finish(LogFileUploader::UploadLogFile()));
  ASSERT_THAT(LogFolder::Waiting(), SizeIs(1));
  const std::string log = Compressor::DecompressFromBytes(*engine::Files::Read(LogFolder::Waiting()[0]));
  EXPECT_LT(log.find("the second hour"), log.find("the first hour")) << "the newest first";
  EXPECT_NE(log.find("the first hour"), log.npos);
}

TEST_F(LogFileUploaderTest, EndsAfterSevenDaysAndUsesTheItemUp) {
  world.clock.SetUtc((noon + engine::TimeSpan::OfDays(6)).ticks);
  LogFileUploader::Refresh();
  EXPECT_TRUE(LogFileUploader::IsRunning());
  TSNLogger::LogWarning("the last day");
  town.MakeTrouble("logs", town::Trouble("silence"));
  EXPECT_FALSE(Finish(LogFileUploader::UploadLogFile()));
  town.MakeTrouble("logs", town::Trouble());
  world.clock.SetUtc((noon + engine::TimeSpan::OfDays(8)).ticks);
  EXPECT_FALSE(LogFileUploader::IsRunning());
  // Nothing calls Refresh here: about a minute of play has to be enough to take the item and send
  // the file left over from the sixth day.
  Run(61);
  EXPECT_EQ(Wallet::GetItemCount(Item::LogUpload), 0) << "while the game is played, too";
  EXPECT_THAT(LogFolder::Waiting(), IsEmpty()) << "what could not be sent in time is sent later";
}

TEST_F(LogFileUploaderTest, SendsNothingWhereNothingIsNew) {
  TSNLogger::LogWarning("the first hour");
  // Twelve calls would exceed the limit of eleven, so calls without new lines succeed without
  // being counted.
  for (int time = 0; time < 12; ++time) EXPECT_TRUE(Finish(LogFileUploader::UploadLogFile()));
  EXPECT_THAT(town.Lines(), Contains(HasSubstr("lumiburstquest_")).Times(1));
}

TEST_F(LogFileUploaderTest, EndsAfterElevenTimes) {
  for (int time = 1; time <= 11; ++time) {
    EXPECT_TRUE(LogFileUploader::IsRunning()) << time;
    TSNLogger::LogWarning("another hour");
    EXPECT_TRUE(Finish(LogFileUploader::UploadLogFile()));
  }
  // The eleventh upload itself still succeeds; the run is over right after it.
  EXPECT_FALSE(LogFileUploader::IsRunning());
  EXPECT_FALSE(Finish(LogFileUploader::UploadLogFile()));
}

}  // namespace
