#pragma once

#include "account/VantorHelper.h"
#include "net/GameServer.h"
#include "net/ServiceAddress.h"

// Asks an event's server in the player's name. Every question begins with the path of a database, which the game leaves
// to the server, and the player's id; `values` follow them.
//   const auto reply = co_await EventRequest<BuyGoodsResp>(CreateBuyGoodsReqDirect, "EventShopUrl", "buyGoods", index);
template <class Response, class Create, class... Values>
Task<GameServer::Reply<Response>> EventRequest(Create create, const char* setting, std::string path, Values... values) {
  if (!VantorHelper::UserId()) co_await VantorHelper::WaitReady();
  const auto userId = VantorHelper::UserId();
  if (!userId) co_return GameServer::Reply<Response>::Failure();
  flatbuffers::FlatBufferBuilder builder;
  const auto question = create(builder, "", userId->c_str(), values...);
  auto reply = co_await GameServer::Ask<Response>(ServiceAddress(setting, path), builder, question);
  // What concerns the account that was here before is no answer for this one.
  if (VantorHelper::UserId() != userId) co_return GameServer::Reply<Response>::Failure();
  co_return reply;
}
