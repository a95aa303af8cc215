#pragma once

#include "account/JsonService.h"
#include "cloudcopy/AgreedCopy.h"
#include "cloudcopy/CloudCopyRecords.h"

namespace vantor {

// The server that keeps the copies. It takes changes from one device of an account: the last to register.
class CloudCopyServer {
 public:
  // The copy, unless it still has this stamp and this device was the last to register. Also another account's.
  static Task<Reply<LoadDataResult>> Load(Asker account, std::string stamp, int records);
  static Task<Reply<TSBSResponse>> Register(Asker account);

  // These give the copy's new stamp. The first replaces records of the same name and leaves the others.
  static Task<Reply<UpdateDataResult>> Update(CopyRecords records);
  static Task<Reply<UpdateDataResult>> Replace(Asker account, std::string stamp, CopyRecords records);
};

}  // namespace vantor
