#pragma once

#include "match/players/IPlayer.h"
#include "match/records/PlayerPlayData.h"
#include "network/NetworkBehaviour.h"

namespace Orvanta {

// A person in the match, as all peers know him. He stays while his runners come and go.
class Player final : public NetworkBehaviour, public IPlayer {
public:
    Replicated<int> HeroID{this, "HeroID"};
    Replicated<int> HeroLevel{this, "HeroLevel"};
    Replicated<int> SkinID{this, "SkinID"};
    Replicated<int> SuperCoin{this, "SuperCoin"};
    Replicated<int> Life{this, "Life"};
    Replicated<int> LastRank{this, "LastRank"};  // 0 before his first runner was gone
    Replicated<MilliVector3> LastPosition{this, "LastPosition"};
    Replicated<bool> Ready{this, "Ready"};
    Replicated<int> DeathTime{this, "DeathTime"};
    Replicated<double> AliveTime{this, "AliveTime"};
    Replicated<bool> IsHardReset{this, "IsHardReset"};

    NetworkObject* NetObject() const override { return NetworkBehaviour::NetObject(); }
    PlayerRef GetPlayerRef() const override { return _playerRef; }
    bool IsValid() const override { return NetworkBehaviour::IsValid(); }
    bool IsBot() const override { return false; }
    int GetHeroID() const override { return HeroID; }
    int GetHeroLevel() const override { return HeroLevel; }
    int GetSkinID() const override { return SkinID; }
    bool GetIsHardReset() const override { return IsHardReset; }
    void SetIsHardReset(bool on) override { IsHardReset = on; }
    int GetLife() const override { return Life; }
    void SetLife(int life) override { Life = life; }
    int GetSuperCoin() const override { return SuperCoin; }
    void SetSuperCoin(int count) override { SuperCoin = count; }
    bool GetReady() const override { return Ready; }
    void SetReady(bool ready) override { Ready = ready; }
    void SetDeathTime(int tick) override { DeathTime = tick; }
    double GetAliveTime() const override { return AliveTime; }
    void SetAliveTime(double seconds) override { AliveTime = seconds; }
    int GetLastRank() const override { return LastRank; }
    void SetLastRank(int rank) override { LastRank = rank; }
    Vector3 GetLastPosition() const override { return LastPosition; }
    void SetLastPosition(Vector3 position) override { LastPosition = position; }
    PlayerPlayData* PlayData() override { return &_playData; }

private:
    void Spawned() override;
    void Despawned() override;

    PlayerRef _playerRef;
    PlayerPlayData _playData;
};

}  // namespace Orvanta
