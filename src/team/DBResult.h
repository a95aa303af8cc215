#pragma once

#include <boost/describe.hpp>

#include "engine/core/Coroutine.h"

// How an operation of the team service ended.
enum class DBErrorCode : int {
  None,  // it worked
  NotInitialized,
  InvalidInput,
  NotImplemented,
  AlreadyExistUID,
  NotExistChatID,
  NotExistChatMessageID,
  NoChatMessageProvided,
  NotExistTeamID,
  TeamIsFull,
  NotExistUserID,
  PendingJoinRequest,  // the team is closed, and somebody there will answer
  FirebaseTeamNotFound,
  AlreadyHasJoinedTeam,
  ChatTypeMismatch,
  AlreadySendHeart,
  ReachMaxHeartSendCount,
  NoAuthority,
  NotExistMemberID,
  UserNotJoinTeam,
  LevelIsNotEnough,
  NoInternetConnection,  // or the account is not logged in
  NotAwaitingUser,
  TransactionFail,  // nobody answered
  InappropriateParameter,
  KickedMemberID,
  ServerError,
  AgeRestricted,
  ChatBannedUser,
  UnknownError
};
BOOST_DESCRIBE_ENUM(DBErrorCode, None, NotInitialized, InvalidInput, NotImplemented, AlreadyExistUID, NotExistChatID,
                    NotExistChatMessageID, NoChatMessageProvided, NotExistTeamID, TeamIsFull, NotExistUserID,
                    PendingJoinRequest, FirebaseTeamNotFound, AlreadyHasJoinedTeam, ChatTypeMismatch, AlreadySendHeart,
                    ReachMaxHeartSendCount, NoAuthority, NotExistMemberID, UserNotJoinTeam, LevelIsNotEnough,
                    NoInternetConnection, NotAwaitingUser, TransactionFail, InappropriateParameter, KickedMemberID,
                    ServerError, AgeRestricted, ChatBannedUser, UnknownError)
template <>
struct engine::FailureOf<DBErrorCode> {
  static DBErrorCode Value() { return DBErrorCode::UnknownError; }
};

// That, and what it has brought: `DBResult<Team>`, `DBResult<>` for nothing.
template <class T = void>
struct DBResult {
  DBErrorCode error = DBErrorCode::None;
  T data{};

  bool IsSuccess() const { return error == DBErrorCode::None; }
  static DBResult Failure() { return {DBErrorCode::UnknownError}; }
};
template <>
struct DBResult<void> {
  DBErrorCode error = DBErrorCode::None;

  bool IsSuccess() const { return error == DBErrorCode::None; }
  static DBResult Failure() { return {DBErrorCode::UnknownError}; }
};
