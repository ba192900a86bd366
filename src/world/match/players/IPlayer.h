#pragma once

#include <string>

#include "core/Vector.h"
#include "network/PlayerRef.h"

namespace Orvanta {

class NetworkObject;
struct PlayerPlayData;

// Who takes part in a match, human or bot, with or without a runner in the race.
class IPlayer {
public:
    virtual ~IPlayer() = default;

    virtual NetworkObject* NetObject() const = 0;
    virtual PlayerRef GetPlayerRef() const = 0;
    virtual bool IsValid() const = 0;
    virtual bool IsBot() const = 0;

    virtual std::string GetPlayerName() const { return {}; }
    virtual PlayerPlayData* PlayData() { return nullptr; }  // none where nothing is kept of it

    virtual int GetHeroID() const = 0;
    virtual int GetHeroLevel() const = 0;
    virtual int GetSkinID() const = 0;

    // The next respawn starts from the beginning, not from the save point. Only people have save points.
    virtual bool GetIsHardReset() const { return true; }
    virtual void SetIsHardReset(bool /*on*/) {}

    virtual int GetLife() const = 0;
    virtual void SetLife(int life) = 0;
    virtual int GetSuperCoin() const = 0;
    virtual void SetSuperCoin(int count) = 0;
    virtual bool GetReady() const = 0;
    virtual void SetReady(bool ready) = 0;
    virtual void SetDeathTime(int tick) = 0;  // 0 while alive
    virtual double GetAliveTime() const = 0;  // seconds
    virtual void SetAliveTime(double seconds) = 0;
    virtual int GetLastRank() const = 0;
    virtual void SetLastRank(int rank) = 0;
    virtual Vector3 GetLastPosition() const = 0;  // of his runner
    virtual void SetLastPosition(Vector3 position) = 0;
};

}  // namespace Orvanta
