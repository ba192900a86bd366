#pragma once

#include "definition/common.pb.h"
#include "screens/Screen.h"

namespace Orvanta {

// A runner's time on a map, with the runner's name.
class RecordIndicatorUI final : public View {
public:
    void ShowRecord(const commons::LeaderboardEntry& entry) const;  // an empty entry shows "-" as the name

private:
    Text _txtRunnerTag, _txtClearTime;
    BIND(_txtRunnerTag, _txtClearTime)
};

}  // namespace Orvanta
