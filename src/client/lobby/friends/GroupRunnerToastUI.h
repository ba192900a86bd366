#pragma once

#include "online/GroupRunnerData.h"
#include "presentation/UIManager.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The player follows an invitation, whatever he was doing.
struct InviteAcceptedEvent {};

// Somebody invites the player or wants to be his friend, and he can answer from wherever he is in the lobby. It lies past the
// stack of screens: the back key still closes what he has opened himself.
class GroupRunnerToastUI final : public IBaseUI, Listener<UIDepthChangeEvent> {
public:
    // Not on the way into a race. Who isn't answered stays in his list.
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
