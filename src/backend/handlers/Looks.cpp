/*
 * Changes what a player shows on their profile. Each handler checks the request, against the
 * account's state where ownership matters, throws a Refusal if it doesn't fit, and otherwise
 * writes the choice into that state. The responses stay empty. The CallHandler constant after each
 * function ties it to its call.
 */
#include <algorithm>
#include <set>

#include "calls/Emoji.h"
#include "calls/Profile.h"
#include "server/CallHandler.h"

// A player's profile. Players can choose any flag, but only icons, backgrounds and emojis that they own.

namespace Orvanta::Backend {
namespace {

void RequireOwned(bool isOwned) {
    if (!isOwned) throw Refusal(grpc::StatusCode::FAILED_PRECONDITION, "the player doesn't have this");
}

void EquipProfileIcon(
    Account& account, const Frontend::EquipProfileIconRequest& request, Frontend::EquipProfileIconResponse&) {
    RequireOwned(std::ranges::count(account.State.ownedprofileiconids(), request.profile_icon_id()));
    account.State.set_equippedprofileiconid(request.profile_icon_id());
}
const CallHandler equipProfileIcon(Calls::Profile::EquipProfileIcon, EquipProfileIcon);

void EquipProfileBackground(Account& account, const Frontend::EquipProfileBackgroundRequest& request,
    Frontend::EquipProfileBackgroundResponse&) {
    RequireOwned(
        std::ranges::count(account.State.ownedprofilebackgroundids(), request.profile_background_id()));
    account.State.set_equippedprofilebackgroundid(request.profile_background_id());
}
const CallHandler equipProfileBackground(Calls::Profile::EquipProfileBackground, EquipProfileBackground);

void EquipFlag(Account& account, const Frontend::EquipFlagRequest& request, Frontend::EquipFlagResponse&) {
    const std::string& code = request.flag_iso_code();  // "KR"
    const auto isLetter = [](char letter) { return letter >= 'A' && letter <= 'Z'; };
    // The size check also refuses an empty code, for which all_of is true. "kr" and "KOR" are
    // refused, but "ZZ" passes, because only the form is checked.
    if (code.size() != 2 || !std::ranges::all_of(code, isLetter))
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "a flag is named by two letters, \"KR\"");
    account.State.set_equippedflagid(code);
}
const CallHandler equipFlag(Calls::Profile::EquipFlag, EquipFlag);

void SelectEmojis(
    Account& account, const Frontend::SelectEmojisRequest& request, Frontend::SelectEmojisResponse&) {
    const auto& owned = account.State.ownedemojis();
    const std::set<int> distinct(request.emojiids().begin(), request.emojiids().end());
    // The set drops repeated ids, so the sizes differ if an id occurs twice: 3, 3, 5 gives 3 and
    // 2, and is refused.
    RequireOwned(request.emojiids_size() == int(distinct.size()));
    // The request replaces the whole selection, so a request without ids leaves no emoji selected.
    account.State.clear_equippeemojiids();
    for (const int id : request.emojiids()) {
        // The request has ids as numbers, but the state has them as text.
        RequireOwned(std::ranges::count(owned, std::to_string(id), &Commons::EmojiEntry::contentid));
        account.State.add_equippeemojiids(std::to_string(id));
    }
}
const CallHandler selectEmojis(Calls::Emoji::SelectEmojis, SelectEmojis);

}  // namespace
}  // namespace Orvanta::Backend
