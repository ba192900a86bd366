/*
 * Makes a standing of each account from its stored state and parses only states whose hash has
 * changed since the last call. The results point into the remembered map, so they hold until the
 * next call, which may overwrite or drop them.
 */
#include "rules/Standings.h"

#include "core/Peer.h"
#include "rules/maps/SoloCounts.h"
#include "server/Database.h"

namespace Orvanta::Backend {

namespace {

struct Remembered {
    size_t State = 0;  // a hash of the account that it was read from
    Backend::Standing Standing;
};

Standing Read(const std::string& text) {
    Commons::UserState state;
    state.ParseFromString(text);
    const Commons::UserData& player = state.userdata();
    Standing standing;
    standing.Row.set_userid(player.userid());
    standing.Row.set_runnertag(player.runnertag());
    standing.Row.set_mmr(player.mmr());
    standing.Row.set_ranked(player.ranked());
    standing.Row.set_selectedheroid(state.selectedheroid());
    standing.Row.set_selectedskinid(state.selectedskinid());
    for (const MatchType type :
        {MatchType::ChallengeEasy, MatchType::ChallengeNormal, MatchType::ChallengeHard})
        standing.MostMaps[type] = CountOf(state, type, "HighestScore");
    return standing;
}

}  // namespace

std::vector<const Standing*> Standings(const Account& account) {
    static const PerPeer<std::map<std::string, Remembered>> remembered;
    // The old map is emptied into a local one, and accounts that still exist are moved back. What
    // is left there belongs to deleted accounts and goes when the function returns.
    std::map<std::string, Remembered> before = std::exchange(*remembered, {});
    std::vector<const Standing*> all;
    for (auto row = account.Store.Run("SELECT id, state FROM account ORDER BY number"); row; row.Next()) {
        const std::string id = row.Text(0), text = row.Text(1);
        auto known = before.extract(id);
        // Moving the map node copies no standing. A new account starts with State 0, which differs
        // from the hash of its text, so that it is read below.
        Remembered& one = known ? remembered->insert(std::move(known)).position->second : (*remembered)[id];
        const size_t hash = std::hash<std::string>()(text);
        if (one.State != hash) one = {hash, Read(text)};
        all.push_back(&one.Standing);
    }
    return all;
}

}  // namespace Orvanta::Backend
