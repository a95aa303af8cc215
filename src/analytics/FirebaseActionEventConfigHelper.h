#pragma once

namespace analytics {

// The boundaries of the first day's counters, as they are set from afar: "ActionEventConfigDataSet", a list of
// {"key", "cv30BoundaryValue"}. What came last counts where nothing comes.
class FirebaseActionEventConfigHelper {
 public:
  // Once the cloud service can be asked.
  static void Init();
};

}  // namespace analytics
