/*
 * Sends web requests to a small local server and checks that the answers reach a receiver that
 * still exists, while one destroyed in the meantime is passed over. Replies are used up in the
 * order of the requests, so the expected texts also show who got which.
 */
#include "spare/basics/WebReceivers.h"

#include <gmock/gmock.h>

#include "tests/engine/net/Server.h"

namespace {

class Receiver : public Component, public IWebRequestReceiver, public IAssetBundleDownloadReceiver {
 public:
  std::vector<std::string> heard;
  float progress = 0;

  void ProgressDownload(float done) override { progress = done; }
  void ReceiveWebResponse(const WebRequestError& error, const std::string& res) override {
    // An error text would show up in the comparison below.
    heard.push_back(error.text + res);
  }
  void ReceiveDownload(const WebRequestError&, const std::string& bundle) override {
    heard.push_back(std::to_string(bundle.size()));
  }
};

TEST(WebReceiversTest, CallWhoeverIsStillThere) {
  const auto reply = [](std::size_t size) {
    return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(size) + "\r\n\r\n" + std::string(size, '!');
  };
  Server server({reply(9), reply(1), reply(2), reply(20'000'000)});
  World world;
  // The answers come over a real connection, so the world has to run live.
  world.clock.GoLive();
  Receiver &here = world.Make("here").Add<Receiver>(), &gone = world.Make("gone").Add<Receiver>();
  WebReceivers::Get(server.url, 9, Ref<IWebRequestReceiver>(&gone));
  // The request is already under way and has only a Ref, which turns empty here.
  world.Destroy(gone.Object());
  const auto hears = [&](int request) {
    EXPECT_GT(request, 0);
    // Steps until one more answer is heard, so without an answer this would not end.
    for (const std::size_t before = here.heard.size(); here.heard.size() == before;) world.StepLive();
  };
  hears(WebReceivers::Get(server.url, 9, Ref<IWebRequestReceiver>(&here)));
  hears(WebReceivers::Post(server.url, "question", 9, Ref<IWebRequestReceiver>(&here)));
  hears(WebReceivers::DownloadAssetBundle(server.url, 9, Ref<IAssetBundleDownloadReceiver>(&here)));
  EXPECT_THAT(here.heard, testing::ElementsAre("!", "!!", "20000000"));
  EXPECT_GT(here.progress, 0);
}

}  // namespace
