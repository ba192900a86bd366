#pragma once

#include "definition/common.pb.h"
#include "screens/Screen.h"

namespace Orvanta {

// Somebody's time on a map, and whose it is.
class RecordIndicatorUI final : public View {
public:
    void ShowRecord(const commons::LeaderboardEntry& entry) const;  // an empty one is none

private:
    Text _txtRunnerTag, _txtClearTime;
    BIND(_txtRunnerTag, _txtClearTime)
};

}  // namespace Orvanta
