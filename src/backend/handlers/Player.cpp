#include <algorithm>
#include <cctype>

#include "calls/Sync.h"
#include "calls/UserData.h"
#include "core/Text.h"
#include "rules/Collection.h"
#include "rules/Names.h"
#include "rules/Players.h"
#include "server/CallHandler.h"

namespace Orvanta::Backend {
namespace {

// Does nothing itself, because CallHandler adds the account's state to the response.
void SyncAccount(Account&, const Frontend::SyncRequest&, Frontend::SyncResponse&) {}
const CallHandler sync(Calls::Sync::Sync, SyncAccount);

// Returns whether a player can have this name. The client has stricter rules. A '#' isn't allowed because it
// separates the name from the number in the tag, "Kim#0001".
bool IsNicknameAllowed(const std::string& name) {
    constexpr size_t maxLength = 20;  // characters
    const auto isControl = [](unsigned char letter) { return std::iscntrl(letter); };
    return !Trim(name).empty() && name.find('#') == name.npos && CountCharacters(name) <= maxLength &&
           std::ranges::none_of(name, isControl) && !HasHiddenCharacters(name);
}

void UpdateNickname(
    Account& account, const Frontend::UpdateNicknameRequest& request, Frontend::UpdateNicknameResponse&) {
    const std::string& name = request.nickname();
    if (!IsNicknameAllowed(name))
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "this name isn't allowed");
    Commons::UserData& userData = *account.State.mutable_userdata();
    const std::string& oldTag = userData.runnertag();
    const std::string numberInTag = oldTag.substr(oldTag.rfind('#'));  // "#0001"
    userData.set_nickname(name);
    userData.set_runnertag(name + numberInTag);
}
const CallHandler updateNickname(Calls::UserData::UpdateNickname, UpdateNickname);

// Returns the profile that other players see.
void LookupUser(
    Account& account, const Frontend::LookupUserRequest& request, Frontend::LookupUserResponse& response) {
    Commons::UserState player = StateOf(account, request.userid());
    if (player.userdata().userid().empty())
        throw Refusal(grpc::StatusCode::NOT_FOUND, "there is no such player");
    response.set_userid(request.userid());
    response.set_runnertag(player.userdata().runnertag());
    response.set_topmmr(player.userdata().topmmr());
    *response.mutable_lifetimeplaydata() = player.lifetimeplaydata();
    if (const Commons::HeroEntry* runner = FindRunner(player, player.selectedheroid()))
        *response.mutable_hero() = *runner;
    *response.mutable_deckitems() = EquippedItems(player);
}
const CallHandler lookupUser(Calls::UserData::LookupUser, LookupUser);

void DeleteUser(Account& account, const Frontend::DeleteUserRequest&, Frontend::DeleteUserResponse&) {
    DeletePlayer(account);
}
const CallHandler deleteUser(Calls::UserData::DeleteUser, DeleteUser);

}  // namespace
}  // namespace Orvanta::Backend
