#pragma once

#include "definition/common.pb.h"
#include "screens/Screen.h"

namespace Orvanta {

// Shows a record on a map: the time, and the name of the player who has set it.
class RecordIndicatorUI final : public View {
public:
    void ShowRecord(const commons::LeaderboardEntry& entry) const;  // an empty entry shows "-" as the name

private:
    Text _txtRunnerTag, _txtClearTime;
    BIND(_txtRunnerTag, _txtClearTime)
};

}  // namespace Orvanta
