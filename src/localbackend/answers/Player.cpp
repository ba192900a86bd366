#include "calls/Sync.h"
#include "calls/UserData.h"
#include "core/Text.h"
#include "server/Answer.h"

namespace Orvanta::Backend {
namespace {

// The state goes with every answer that has a place for it.
void Sync(Account&, const Frontend::SyncRequest&, Frontend::SyncResponse&) {}
const Answer sync(Calls::Sync::Sync, Sync);

// The screen has stricter rules for names. What matters here is that the tag, Kim#0001, can be taken apart again.
void UpdateNickname(
    Account& account, const Frontend::UpdateNicknameRequest& request, Frontend::UpdateNicknameResponse&) {
    constexpr size_t longest = 20;
    const std::string& name = request.nickname();
    if (Trim(name).empty() || name.find('#') != name.npos || CountCharacters(name) > longest)
        throw Refusal(grpc::StatusCode::INVALID_ARGUMENT, "this can't be a name");
    Commons::UserData& owner = *account.State.mutable_userdata();
    const std::string code = owner.runnertag().substr(owner.runnertag().rfind('#'));
    owner.set_nickname(name);
    owner.set_runnertag(name + code);
}
const Answer updateNickname(Calls::UserData::UpdateNickname, UpdateNickname);

}  // namespace
}  // namespace Orvanta::Backend
