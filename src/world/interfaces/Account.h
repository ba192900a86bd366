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

// What a match needs to know about a player.
struct AccountProfile {
    struct DeckItem {
        int ItemId = 0;
        int Level = 1;
    };

    std::string Uid = "local";  // identifies the player's account and device
    int Level = 1;
    SpawnPlayerArgs SpawnArgs{.PlayerName = "Runner"};
    std::vector<DeckItem> Deck;
    std::vector<PlayerHero> Heroes;  // all heroes that the player owns
};

// The result of a solo run.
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

enum class SpawnPermission { Granted, NoLifeLeft, PuzzleExpired, Failed };

// The account of the local player. With the default implementation, spawns cost no lives, and results aren't
// stored.
class AccountInterface {
public:
    virtual ~AccountInterface() = default;
    virtual bool IsSignedIn() { return true; }
    virtual AccountProfile Profile() { return {}; }
    // Signs the player in and loads the account, which Profile() then returns. Does nothing if that has been
    // done already, or if the player must sign in on the title screen. The task is done after a short time,
    // even if the backend doesn't respond.
    virtual Task<> TrySignIn() { return {}; }
    // Asks the backend to permit a spawn of the player's runner in a solo run, and takes a life if the spawn
    // costs one. The backend decides whether the first spawn in a match is free. Later spawns return
    // PuzzleExpired if the solo run is a daily puzzle that is no longer the current one.
    virtual Task<SpawnPermission> RequestSpawnPermission(MatchType /*match*/, bool /*isFirstSpawn*/) {
        const TaskSource<SpawnPermission> granted;
        granted.Complete(SpawnPermission::Granted);
        return granted;
    }
    // Returns what RequestSpawnPermission would probably return for another spawn, without a call to the
    // backend.
    virtual SpawnPermission ExpectedSpawnPermission(MatchType /*match*/) { return SpawnPermission::Granted; }
    // Returns the number of lives that are left.
    virtual int Lives(MatchType /*match*/) { return 0; }
    virtual Task<> PostRecord(SoloRecord /*record*/) { return {}; }  // reports the result of a solo run
};

inline const Pluggable<AccountInterface> Account;

}  // namespace Orvanta
