#include "lobby/friends/GroupRunnerUI.h"

#include <ranges>

#include "account/BackendLink.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "presentation/UIManager.h"
#include "tasks/Waits.h"

namespace Orvanta {

REGISTER_COMPONENT(GroupRunnerUI)

void GroupRunnerUI::OnCreated() {
    _groupClose.Clicked().Add([] { UIManager::Instance().CloseUI<GroupRunnerUI>(); });
    for (const Toggle& tab : std::views::values(_groupToggles))
        tab.Changed().Add([this](bool isSelected) {
            if (isSelected) Refresh();
        });
    // The player can search for a name with Enter, by leaving the text field, or with the search button.
    _groupMainInput.Ended().Add([this](const std::string& name) {
        if (Trim(name) != _searchedName) Search();
    });
    _groupMainSearch.Clicked().Add(*this, &GroupRunnerUI::Search);
}

void GroupRunnerUI::OnEnabled() {
    StartListening();
    Refresh();
}

Task<> GroupRunnerUI::OnOpen() {
    _groupMainInput.SetSilently("");
    _searchedName.clear();
    _groupMainScroll->ScrollToStart();
    Refresh();
    GroupRunnerManager::Instance().AsyncAllData();
    return {};
}

// Updates the three tabs: friends (GroupRunnerType::Normal), invitations and friend requests.
void GroupRunnerUI::Refresh() {
    const GroupRunnerManager& friends = GroupRunnerManager::Instance();
    ShowFriendsOrFoundPlayers();
    _groupInviteScroll->SetData(friends.GetInvitesData());
    _groupRequestScroll->SetData(friends.GetRequestsData());
    const auto onlineFriendCount = size_t(friends.GetRunnerOnlineCount());
    const std::map<GroupRunnerType, size_t> counts = {{GroupRunnerType::Normal, onlineFriendCount},
        {GroupRunnerType::Invite, friends.GetInvitesData().size()},
        {GroupRunnerType::Request, friends.GetRequestsData().size()}};
    for (const auto& [type, count] : counts) _groupCounts[type].Set(Format("{0}", count));
    for (const auto& [type, page] : _groupPages) page.SetActive(_groupToggles[type].IsOn());

    _groupEmpty.Set(EmptyListText());
}

std::string GroupRunnerUI::EmptyListText() {
    const GroupRunnerManager& friends = GroupRunnerManager::Instance();
    if (_groupToggles[GroupRunnerType::Invite].IsOn())
        return friends.GetInvitesData().empty() ? LocalizationManager::Get("friends_no_invitations") : "";
    if (_groupToggles[GroupRunnerType::Request].IsOn())
        return friends.GetRequestsData().empty() ? LocalizationManager::Get("friends_no_requests") : "";
    if (!_groupMainScroll->Data().empty()) return "";
    if (BackendLink::Instance().IsPrivate()) return LocalizationManager::Get("company_comes_in");
    return LocalizationManager::Get(_searchedName.empty() ? "friends_none" : "friends_not_found");
}

// Shows the players that the last search has found. Without a search, shows the friends.
void GroupRunnerUI::ShowFriendsOrFoundPlayers() {
    const GroupRunnerManager& friends = GroupRunnerManager::Instance();
    if (_searchedName.empty()) return _groupMainScroll->SetData(friends.GetRunnerData());
    GroupRunnerManager::Runners foundPlayers;
    for (const std::string& tag : _foundTags) foundPlayers.push_back(friends.Find(tag));
    _groupMainScroll->SetData(std::move(foundPlayers));
}

// Searches for the entered text. A search that is still running is stopped.
void GroupRunnerUI::Search() {
    _search.Stop();
    _search = SearchData();
}

// Shows the players whom the backend finds for the entered text. An empty text shows the friends again.
Routine GroupRunnerUI::SearchData() {
    // A press of the search button starts two searches, because the text field also starts one when it loses
    // the focus. Each search waits for a frame, so that the second one can stop the first one before it calls
    // the backend.
    co_await NextFrame();
    const std::string name = Trim(_groupMainInput.Get());
    try {
        if (!name.empty()) {
            const auto search = GroupRunnerManager::Instance().SearchRunnerData(name);
            _foundTags = co_await search;
        }
    } catch (const RpcError&) {
        LogCurrentException("Player search failed");
        Screens->Announce(LocalizationManager::Get("friends_search_failed"));
        co_return;
    }
    _searchedName = name;
    _groupMainScroll->ScrollToStart();
    Refresh();
    const bool isFriendsTabSelected = _groupToggles[GroupRunnerType::Normal].IsOn();
    const bool showsFoundPlayers = isFriendsTabSelected && !_searchedName.empty();
    if (showsFoundPlayers) FocusFirstFoundPlayer();
}

// If no player was found, focuses the text field, so that the player can type another name.
void GroupRunnerUI::FocusFirstFoundPlayer() const {
    if (_foundTags.empty()) return _groupMainInput.Focus();
    _groupMainScroll->Object().GetAll<GroupRunnerMainSlotUI>().front()->Focus();
}

}  // namespace Orvanta
