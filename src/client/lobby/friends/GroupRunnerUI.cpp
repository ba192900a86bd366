#include "lobby/friends/GroupRunnerUI.h"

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
    for (const auto& [type, toggle] : _groupToggles)
        toggle.Changed().Add([this](bool on) {
            if (on) Refresh();
        });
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

// Updates all lists. The results of a search stay when friends come online or go offline.
void GroupRunnerUI::Refresh() {
    const GroupRunnerManager& others = GroupRunnerManager::Instance();
    ShowFriends();
    _groupInviteScroll->SetData(others.GetInvitesData());
    _groupRequestScroll->SetData(others.GetRequestsData());
    const std::map<GroupRunnerType, size_t> counts = {
        {GroupRunnerType::Normal, size_t(others.GetRunnerOnlineCount())},
        {GroupRunnerType::Invite, others.GetInvitesData().size()},
        {GroupRunnerType::Request, others.GetRequestsData().size()}};
    for (const auto& [type, count] : counts) _groupCounts[type].Set(Format("{0}", count));
    for (const auto& [type, tab] : _groupTabs) tab.SetActive(_groupToggles[type].IsOn());

    _groupEmpty.Set(EmptyListText());
}

std::string GroupRunnerUI::EmptyListText() {
    const GroupRunnerManager& others = GroupRunnerManager::Instance();
    if (_groupToggles[GroupRunnerType::Invite].IsOn())
        return others.GetInvitesData().empty() ? LocalizationManager::Get("friends_no_invitations") : "";
    if (_groupToggles[GroupRunnerType::Request].IsOn())
        return others.GetRequestsData().empty() ? LocalizationManager::Get("friends_no_requests") : "";
    if (!_groupMainScroll->Data().empty()) return "";
    if (BackendLink::Instance().IsPrivate()) return LocalizationManager::Get("company_comes_in");
    return _searchedName.empty() ? LocalizationManager::Get("friends_none")
                                 : LocalizationManager::Get("friends_not_found");
}

void GroupRunnerUI::ShowFriends() {
    const GroupRunnerManager& others = GroupRunnerManager::Instance();
    if (_searchedName.empty()) return _groupMainScroll->SetData(others.GetRunnerData());
    GroupRunnerManager::Runners found;
    for (const std::string& tag : _foundTags) found.push_back(others.Find(tag));
    _groupMainScroll->SetData(std::move(found));
}

// Searches for the entered text. A search that is still running is stopped.
void GroupRunnerUI::Search() {
    _search.Stop();
    _search = SearchData();
}

// Shows the players whom the backend finds for the entered text. An empty text shows the friends again.
Routine GroupRunnerUI::SearchData() {
    // Pressing the button also leaves the text field, which starts a search too. The second search stops this
    // one here, before the backend is called.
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
    if (!_groupToggles[GroupRunnerType::Normal].IsOn() || _searchedName.empty()) co_return;
    if (_foundTags.empty()) co_return _groupMainInput.Focus();  // so that the player can type another name
    _groupMainScroll->Object().GetAll<GroupRunnerMainSlotUI>().front()->Focus();
}

}  // namespace Orvanta
