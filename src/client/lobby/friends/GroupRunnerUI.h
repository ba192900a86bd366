#pragma once

#include <map>

#include "account/UserData.h"
#include "events/EventBus.h"
#include "lobby/friends/GroupRunnerAnswerSlotUI.h"
#include "lobby/friends/GroupRunnerMainSlotUI.h"
#include "online/GroupRunnerManager.h"
#include "online/GroupSessionManager.h"
#include "presentation/IBaseUI.h"
#include "tasks/Routine.h"

namespace Orvanta {

// The player's friends, players found by a search, invitations and friend requests.
class GroupRunnerUI final : public IBaseUI, Listeners<GroupRunnerEvent, GroupLobbyEvent, UserDataSyncEvent> {
public:
    void SetChoiceToggle(GroupRunnerType type) { _groupToggles[type].SetOn(true); }

private:
    bool IsOverlay() const override { return true; }
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override {
        StopListening();
        _search.Stop();
    }
    Task<> OnOpen() override;
    void Refresh() override;
    void OnEvent(const GroupRunnerEvent& /*list*/) override { Refresh(); }
    void OnEvent(const GroupLobbyEvent& /*party*/) override { Refresh(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { Refresh(); }

    void Search();
    Routine SearchData();
    void ShowFriendsOrFoundPlayers();
    void FocusFirstFoundPlayer() const;
    std::string EmptyListText();  // the text shown in an empty list; empty if the list has entries

    std::string _searchedName;            // text of the last search; if empty, friends are shown
    std::vector<std::string> _foundTags;  // runner tags of the players that the last search found
    Routine _search;

    std::map<GroupRunnerType, Toggle> _groupToggles;  // the tabs, which select a page
    std::map<GroupRunnerType, Text> _groupCounts;
    std::map<GroupRunnerType, Widget> _groupPages;
    Input _groupMainInput;
    Button _groupMainSearch, _groupClose;
    Text _groupEmpty;
    Ref<GroupRunnerMainList> _groupMainScroll;
    Ref<GroupRunnerAnswerList> _groupInviteScroll, _groupRequestScroll;
    BIND(_groupToggles, _groupCounts, _groupPages, _groupMainInput, _groupMainSearch, _groupClose,
        _groupEmpty, _groupMainScroll, _groupInviteScroll, _groupRequestScroll)
};

}  // namespace Orvanta
