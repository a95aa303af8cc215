/*
 * Checks single questions by packet and by ping, asked of this machine itself. Finish steps the
 * world until a task is done and hands out its result; the first test echoes from a thread of its
 * own, because the test's thread is busy stepping.
 */
#include "engine/net/Packets.h"

#include <arpa/inet.h>
#include <gtest/gtest.h>
#include <sys/socket.h>
#include <unistd.h>

#include <thread>

#include "engine/core/World.h"

using namespace engine;

namespace {

template <class T>
T Finish(World& world, Task<T> task) {
  // 200 steps of 0.05 are ten seconds, twice the longest limit used below.
  for (int frame = 0; frame < 200 && !task.IsDone(); ++frame) world.Step(0.05);
  EXPECT_TRUE(task.IsDone());
  return task.await_resume();
}

TEST(PacketsTest, OneGoesAndOneComes) {
  World world;
  const int file = socket(AF_INET, SOCK_DGRAM, 0);
  sockaddr_in address{};
  address.sin_family = AF_INET;
  address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
  bind(file, reinterpret_cast<sockaddr*>(&address), sizeof address);
  socklen_t size = sizeof address;
  getsockname(file, reinterpret_cast<sockaddr*>(&address), &size);
  std::thread echo([&] {
    char packet[16];
    const ssize_t count = recvfrom(file, packet, sizeof packet, 0, reinterpret_cast<sockaddr*>(&address), &size);
    sendto(file, packet, static_cast<std::size_t>(count), 0, reinterpret_cast<const sockaddr*>(&address), size);
  });
  // Read before the first packet goes, because the thread then overwrites address with the
  // sender's.
  const int port = ntohs(address.sin_port);
  EXPECT_EQ(Finish(world, AskByPacket("localhost", port, "tulips", 5)), "tulips");
  echo.join();
  EXPECT_EQ(Finish(world, AskByPacket("127.0.0.1", port, "tulips", 0.2f)), "");  // nobody answers any more
  // A name that cannot be resolved ends with the same result as silence.
  EXPECT_EQ(Finish(world, AskByPacket("no host", port, "tulips", 5)), "");
  close(file);
}

TEST(PacketsTest, AHostEchoes) {
  World world;
  EXPECT_EQ(Finish(world, Ping("", 1)), -1);
  const int file = socket(AF_INET, SOCK_DGRAM, IPPROTO_ICMP);
  if (file < 0) GTEST_SKIP() << "this machine forbids its programs to ask for echoes";
  close(file);
  EXPECT_GE(Finish(world, Ping("127.0.0.1", 5)), 0);
}

}  // namespace
