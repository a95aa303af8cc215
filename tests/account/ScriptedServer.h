/*
 * Gives each test a game of its own: files and preferences live in a temporary folder, and HTTP
 * requests go to a local server with prepared responses. The constructor sets up storage and log
 * capture; Start then brings up the server, writes a configuration that points at it and creates
 * the world last. Finish steps that world until a task ends, so Start has to come first.
 */
#pragma once

#include <gmock/gmock.h>

#include <optional>

#include "engine/core/Log.h"
#include "engine/data/Files.h"
#include "engine/data/Preferences.h"
#include "engine/data/Resources.h"
#include "engine/net/Http.h"
#include "foundation/Host.h"
#include "tests/engine/data/TemporaryFolder.h"
#include "tests/engine/net/Server.h"

// A game whose services answer what a test writes, word for word, one request after the other.
class ScriptedServer : public testing::Test {
 protected:
  ScriptedServer() {
    engine::Files::SetFolder(folder.Path());
    engine::Preferences::Open();
    engine::SetReachability(engine::Reachability::Local);
    listener_ =
        engine::Log::AddListener([this](const engine::Log::Line& line) { log += std::string(line.text) + "\n"; });
  }
  ~ScriptedServer() override {
    engine::Log::RemoveListener(listener_);
    engine::SetReachability({});
    engine::Resources::Open("assets");
  }

  // The status is pasted in before the first line break, so a caller can smuggle further headers
  // in behind it, as with "503 No\r\nRetry-After: ...".
  static std::string Answer(const std::string& body, const std::string& status = "200 OK") {
    return "HTTP/1.1 " + status + "\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
  }
  // The program starts anew with what it has kept.
  void Start(std::vector<std::string> answers) {
    // The old world goes before its server is replaced, so nothing in it outlives the server it
    // talks to.
    world.reset();
    server.emplace(std::move(answers));
    const std::string root = server->url.substr(0, server->url.size() - 1);
    folder.Write("tsbs.configuration.json", R"({"TargetEnv": "production", "configs": {"production": {
        "vantor": {"loginUrl": ")" + root + R"(", "timeOutSec": 5}, "remoteconfig": {"url": ")" +
                                                root + R"("}}}})");
    engine::Resources::Open(folder.Path());
    world.emplace();
  }
  template <class T>
  T Finish(Task<T> task) {
    // At most 300 steps of 0.05, which is 15 seconds of game time, so a stuck task is reported
    // instead of looping forever.
    for (int frame = 0; frame < 300 && !task.IsDone(); ++frame) world->Step(0.05);
    EXPECT_TRUE(task.IsDone());
    return task.await_resume();
  }

  const TemporaryFolder folder;
  // Members are destroyed in reverse order: the world before its server, and the folder last.
  std::optional<Server> server;
  std::optional<World> world;
  std::string log;

 private:
  int listener_;
};
