#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/UIManager.h"
#include "tasks/Routine.h"

namespace Orvanta {

// Posted when the player accepts an invitation into a party. This event stops a running tutorial.
struct InviteAcceptedEvent {};

// Shows an invitation or a friend request for some seconds. The player can answer on any screen of the lobby.
// This screen isn't on the stack of open screens, so the back key still closes the screen that the player has
// opened.
class GroupRunnerToastUI final : public IBaseUI, Listener<UIDepthChangeEvent> {
public:
    // Does nothing while the player is entering a race. Unanswered invitations and requests stay listed in
    // GroupRunnerUI.
    static void Open(const GroupRunnerData& runner);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UIDepthChangeEvent&) override;

    void UpdatePosition() const;
    void SetPopup(const GroupRunnerData& runner);
    Routine OnToastTimeout();
    void OnClickConfirm();
    void OnClickCancel();

    double _groupMaintainTime = 10;  // seconds until an unanswered notification disappears
    TEMPLATE_FIELDS(_groupMaintainTime)

    GroupRunnerData _runnerData;
    Routine _timeout;

    Text _groupRunner, _groupLabel;
    Button _groupConfirm, _groupCancel;
    BIND(_groupRunner, _groupLabel, _groupConfirm, _groupCancel)
};

}  // namespace Orvanta
