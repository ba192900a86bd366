#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/UIManager.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The player follows an invitation, whatever else was going on.
struct InviteAcceptedEvent {};

// Somebody invites the player or wants to be friends, and can be answered from anywhere in the lobby. It lies past the stack
// of screens: the back key still closes what the player has opened.
class GroupRunnerToastUI final : public IBaseUI, Listener<UIDepthChangeEvent> {
public:
    // Not on the way into a race. Who isn't answered stays in the list.
    static void Open(const GroupRunnerData& runner);

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const UIDepthChangeEvent&) override;

    void FindRoom() const;
    void SetPopup(const GroupRunnerData& runner);
    Routine OnToastTimeout();
    void OnClickConfirm();
    void OnClickCancel();

    double _groupMaintainTime = 10;  // seconds
    TEMPLATE_FIELDS(_groupMaintainTime)

    GroupRunnerData _runnerData;
    Routine _timeout;

    Text _groupRunner, _groupLabel;
    Button _groupConfirm, _groupCancel;
    BIND(_groupRunner, _groupLabel, _groupConfirm, _groupCancel)
};

}  // namespace Orvanta
