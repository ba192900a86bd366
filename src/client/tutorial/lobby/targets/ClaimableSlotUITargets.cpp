/*
 * Points the tutorial at a claim button on one of several reward screens. The template holds the
 * whole search, and each concrete class only names a screen and its slot type. The result is an
 * empty widget if the screen is missing or no slot is claimable.
 */
#include "lobby/levels/AccountLevelRewardUI.h"
#include "lobby/levels/MasteryLevelRewardUI.h"
#include "lobby/tasks/TasksUI.h"
#include "presentation/UIManager.h"
#include "tutorial/ui/UITarget.h"

namespace Orvanta {

// Finds the first reward that the player can claim on a screen, and returns the button for it.
template <class UI, class Slot>
class ClaimableSlotUITarget : public UITarget {
    Widget GetUIElement() const final {
        const UI* screen = UIManager::Instance().GetUI<UI>();
        if (!screen) return {};
        for (const Slot* slot : screen->Object().template GetAll<Slot>())
            if (slot->ClaimableSlotState()) return Widget(*slot->Object().Find("_btnGetReward"));
        return {};
    }
};

class CurrentAccountUITarget final : public ClaimableSlotUITarget<AccountLevelRewardUI, LevelRewardSlotUI> {};
REGISTER_COMPONENT(CurrentAccountUITarget)

class CurrentMasteryUITarget final : public ClaimableSlotUITarget<MasteryLevelRewardUI, LevelRewardSlotUI> {};
REGISTER_COMPONENT(CurrentMasteryUITarget)

class CurrentAttendanceUITarget final : public ClaimableSlotUITarget<TasksUI, AttendanceRewardSlotUI> {};
REGISTER_COMPONENT(CurrentAttendanceUITarget)

}  // namespace Orvanta
