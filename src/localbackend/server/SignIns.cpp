/*
 * Signs players in by a secret of their own and gives them tokens that expire. Answer finds the
 * account by the secret's hash or adds one, then stores the new token's hash; OwnerOf later turns
 * a token back into its player. Secrets and tokens are written to the database only as hashes, so
 * the response is the one place where a token appears in full.
 */
#include "server/SignIns.h"

#include "calls/Identity.h"
#include "core/Text.h"
#include "data/constants/SupplyConsts.h"
#include "data/progression/TutorialStep.h"
#include "rules/Players.h"
#include "rules/TimePassed.h"
#include "store/Account.h"
#include "store/Database.h"
#include "store/Secrets.h"

namespace Orvanta::Backend {

// Whoever can reach this backend can have accounts, but not any number. This machine's own players always find room.
void SignIns::CheckNewcomer(const std::string& machine) {
    const Moment now = Now();
    constexpr std::chrono::days day(1);
    const SupplyConsts& rules = *DataManager::SupplyConsts;
    // Both limits look back over the last 24 hours, one for this machine and one for everybody.
    // With a limit of 5, the sixth is refused. Only who is let in is counted.
    if (_newcomers.CountWithin(day, now, machine) >= rules.NewPlayersPerAddress ||
        _newcomers.CountWithin(day, now) >= rules.NewPlayers)
        throw Refusal(grpc::StatusCode::RESOURCE_EXHAUSTED, "too many new players have come today");
    _newcomers.Add(machine, now);
}

identity::SignInResponse SignIns::Answer(
    const identity::SignInRequest& request, const std::string& machine, bool isStranger) {
    if (request.secret().size() < ShortestSecret)
        throw Refusal(
            grpc::StatusCode::INVALID_ARGUMENT, "the secret can be guessed: it needs 32 characters");
    if (!request.provider().empty())
        throw Refusal(grpc::StatusCode::UNIMPLEMENTED, "nobody vouches here for accounts of other services");
    const std::string hash = HashOf(request.secret()), token = NewSecret();
    const Moment now = Now(), expiration = now + _tokenLifetime;

    // Whatever throws before Commit, such as a refused newcomer, leaves neither an account nor a
    // token behind.
    Database::Transaction transaction(_store);
    // Empty if there is no such row, which means that the secret is new.
    const std::string known = _store.Run("SELECT id FROM account WHERE secret = ?", Blob{hash}).Text(0);
    if (known.empty() && isStranger) CheckNewcomer(machine);
    const std::string owner = known.empty() ? AddAccount(hash) : known;
    constexpr int mostTokens = 20;  // of a player, for all devices and windows
    _store.Run("DELETE FROM token WHERE expiration <= ?", now.time_since_epoch().count());
    // Keeps the 19 that last longest, so that the new one makes 20. SQLite takes OFFSET only
    // behind a LIMIT, and -1 stands for no limit.
    _store.Run(R"(DELETE FROM token WHERE hash IN
                  (SELECT hash FROM token WHERE owner = ? ORDER BY expiration DESC LIMIT -1 OFFSET ?))",
        owner, mostTokens - 1);
    _store.Run("INSERT INTO token VALUES (?, ?, ?)", Blob{HashOf(token)}, owner,
        expiration.time_since_epoch().count());
    transaction.Commit();

    identity::SignInResponse response;
    response.set_userid(owner);
    response.set_token(token);
    *response.mutable_expiration() = TimestampOf(expiration);
    return response;
}

// Runs within Answer's transaction, so the row and the player's state come into being together.
std::string SignIns::AddAccount(std::string_view secretHash) {
    const std::string id = NewSecret().substr(0, 28);  // has to fit where matches name their players
    _store.Run("INSERT INTO account (id, secret) VALUES (?, ?)", id, Blob{secretHash});
    Commons::UserState state;
    state.mutable_userdata()->set_userid(id);
    // LastRow has to follow the insert above directly, or it would number another row.
    state.mutable_userdata()->set_runnertag(Format("#{0:D4}", _store.LastRow()));
    state.set_welcomeattendancepoint(-1);  // the first day is about to begin
    for (const std::string& taskId : AllTutorialTaskIds())
        (*state.mutable_claimabletasks())[taskId] = 1;  // none has been seen yet
    ApplyTimePassed(state, Now());
    SavePlayer(_store, state);
    return id;
}

// A token is no longer good at the very moment of its expiration, which matches the <= with which
// Answer deletes. Unknown and expired tokens get the same refusal.
std::string SignIns::OwnerOf(std::string_view token) {
    const auto found = _store.Run("SELECT owner FROM token WHERE hash = ? AND expiration > ?",
        Blob{HashOf(token)}, Now().time_since_epoch().count());
    if (!found)
        throw Refusal(grpc::StatusCode::UNAUTHENTICATED, "this token isn't good any more: sign in again");
    return found.Text(0);
}

}  // namespace Orvanta::Backend
