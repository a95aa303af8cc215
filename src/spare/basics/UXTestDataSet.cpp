/*
 * Deals a group only while none is stored, then names it in the profile's prefix at each call.
 */
#include "spare/basics/UXTestDataSet.h"

#include "foundation/PlayerPrefs.h"
#include "platform/Profile.h"
#include "utilities/ZDTool.h"

void SetUXTestDataSet() {
  const StringPlayerPrefs group("DATASET_UX_2021Q4_REPURCHASE");
  if (group.Get().empty()) group.Set(ZDCommon::ZDTool::GetUniqueIndex(100) < 50 ? "MASTER" : "UXA");
  Profile::SetPrefix("." + group.Get());
}
