#pragma once

#include "account/UserData.h"
#include "foundations/Singleton.h"
#include "ports/Controls.h"

namespace Orvanta {

// What the player chose on this device.
struct GameOptionSaveData {
    OVInputType InputType = OVInputType::DIRECTION_BUTTONS;
};

class UserDataManager final : public Singleton<UserDataManager> {
public:
    Orvanta::GameOptionSaveData GameOptionSaveData;
    Orvanta::UserData UserData;  // as the backend told it last, maybe before this start

    void InitializeSingleton() override;
    void SaveGameOptions() const;
};

}  // namespace Orvanta
