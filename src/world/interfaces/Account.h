#pragma once

#include <string>
#include <vector>

#include "core/Clock.h"
#include "data/modes/MatchType.h"
#include "data/progression/GamePlayData.h"
#include "interfaces/PlayerHero.h"
#include "interfaces/Pluggable.h"
#include "interfaces/SpawnPlayerArgs.h"
#include "tasks/TaskSource.h"

namespace Orvanta {

// What a match needs to know of the player who starts it.
struct AccountProfile {
    struct DeckItem {
        int ItemId = 0;
        int Level = 1;
    };

    std::string Uid = "local";  // the same for one player on one device
    int Level = 1;
    SpawnPlayerArgs Runner{.PlayerName = "Runner"};
    std::vector<DeckItem> Deck;
    std::vector<PlayerHero> Heroes;  // all that the player owns
};

// How a player's run alone has ended.
struct SoloRecord {
    Orvanta::MatchType MatchType{};
    std::string MapDocId;
    float Score = 0;  // seconds; 0 if the goal wasn't reached
    int SuperCoin = 0;
    int HeroID = 0;
    int SkinID = 0;
    GamePlayData PlayData;
    DateTime Start, End;
};

enum class LifeAnswer { Granted, NoneLeft, Expired, Failed };

// The account. Alone, the world has a nameless one with lives without end, and keeps no records.
class AccountInterface {
public:
    virtual ~AccountInterface() = default;
    virtual bool IsSignedIn() { return true; }
    virtual AccountProfile Profile() { return {}; }
    // Done when Profile() is as new as it will be for the next match, which is soon.
    virtual Task<> Ready() { return {}; }
    // Takes a life for the first or another try at a single player's match. Expired is a puzzle that isn't today's any more.
    virtual Task<LifeAnswer> UseLife(MatchType /*match*/, bool /*isFirstTry*/) {
        const TaskSource<LifeAnswer> granted;
        granted.Set(LifeAnswer::Granted);
        return granted;
    }
    // What UseLife would answer; asks nobody and takes nothing.
    virtual LifeAnswer HasLife(MatchType /*match*/) { return LifeAnswer::Granted; }
    // How often the player may still try it.
    virtual int Lives(MatchType /*match*/) { return 0; }
    virtual Task<> PostRecord(SoloRecord /*record*/) { return {}; }
};

inline const Pluggable<AccountInterface> Account;

}  // namespace Orvanta
