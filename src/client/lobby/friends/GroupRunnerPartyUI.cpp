#include "lobby/friends/GroupRunnerPartyUI.h"

#include "account/BackendLink.h"
#include "data/localization/LocalizationManager.h"
#include "hosted/Analytics.h"
#include "lobby/friends/GroupRunnerUI.h"
#include "lobby/friends/RunnerActions.h"
#include "online/GroupSessionManager.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerPartyUI)

void GroupRunnerPartyUI::OnCreated() {
    _groupPartyClose.Clicked().Add([] { UIManager::Instance().CloseUI<GroupRunnerPartyUI>(); });
    _groupPartyAdd.Clicked().Add(&GroupRunnerPartyUI::OnClickAdd);
    _groupPartyNew.Clicked().Add([] { RunnerActions::CreateParty(); });
    _groupPartyLeave.Clicked().Add([] { RunnerActions::LeaveParty(); });
}

void GroupRunnerPartyUI::OnEnabled() {
    StartListening();
    Refresh();
}

Task<> GroupRunnerPartyUI::OnOpen() {
    _groupPartyScroll->ScrollToStart();
    GroupRunnerManager::Instance().AsyncRunnerData();
    return {};
}

// Returns the text that players without friends see: how they can find somebody to play with.
static std::string NoFriendsText(bool isInParty) {
    // Others can't join a private backend. The text says how to let them in.
    if (BackendLink::Instance().IsPrivate()) return LocalizationManager::Get("company_comes_in");
    return LocalizationManager::Get(isInParty ? "party_tell_code" : "friends_none");
}

void GroupRunnerPartyUI::Refresh() {
    const GroupRunnerManager::Runners& friends = GroupRunnerManager::Instance().GetRunnerData();
    _groupPartyScroll->SetData(friends);
    const GroupSessionInfo* party = GroupSessionManager::Instance().GroupInfo();
    const bool isInParty = party != nullptr;
    _groupEmpty.SetActive(friends.empty());
    _groupEmpty.Set(NoFriendsText(isInParty));
    // Shows the party's code to players without friends, so that they can tell it to others. Not on a private
    // backend, because other players can't join there.
    const bool canOthersJoin = isInParty && !BackendLink::Instance().IsPrivate();
    _groupCode.SetActive(friends.empty() && canOthersJoin);
    if (isInParty) _groupCode.Set(party->GroupName);  // the code for joining it
    _groupPartyLeave.SetActive(isInParty);
    _groupPartyNew.SetActive(!isInParty);
}

// Closes this popup when another screen opens, unless the new screen is an overlay.
void GroupRunnerPartyUI::OnEvent(const UIDepthChangeEvent& change) {
    if (change.CurrentUI && !change.CurrentUI->IsOverlay())
        UIManager::Instance().CloseUI<GroupRunnerPartyUI>();
}

void GroupRunnerPartyUI::OnClickAdd() {
    Analytics::LogEvent("ov_group_runner_party_add_friend");
    UIManager::Instance().CloseUI<GroupRunnerPartyUI>();
    if (GroupRunnerUI* friends = UIManager::Instance().OpenUI<GroupRunnerUI>())
        friends->SetChoiceToggle(GroupRunnerType::Normal);
}

}  // namespace Orvanta
