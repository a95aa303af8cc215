#include "spare/basics/UserUniqueIndex.h"

#include <cstdlib>

#include "engine/data/Codecs.h"
#include "engine/device/Device.h"
#include "foundation/Guard.h"

using engine::Device;

namespace utility {

std::string UserUniqueIndex::HashedVid() { return engine::Md5(Device::Current().Id()); }

// The same device id and `max` give the same number, as nothing else goes in.
int UserUniqueIndex::GetUniqueIndex(int max) try {
  const std::string hash = HashedVid();
  std::int64_t number = 0;
  // The lowest byte comes first: 01 02 00 00 gives 513.
  for (int i = 3; i >= 0; --i) number = number << 8 | static_cast<unsigned char>(hash.at(i));
  // Widened before abs, since the least 32-bit number has no positive 32-bit counterpart.
  number = std::abs(static_cast<std::int64_t>(static_cast<std::int32_t>(number)));
  return static_cast<int>(max == 0 ? number & INT32_MAX : number % max);
}
FAILS_WITH(Fail)

}  // namespace utility
