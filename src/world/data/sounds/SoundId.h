#pragma once

namespace Orvanta {

// Sounds that code plays. Each is the name of a row in Sounds.tsv.
enum class SoundName {
    None,
    // --- runners
    Jump,
    Land,
    DoubleJump,
    Boost,
    BoostPad,
    Ramp,
    OthersRamp,
    WireShot,
    WireHook,
    Hit,  // somebody else
    Hurt,
    Death,
    TooFarBehind,
    Restart,
    SkillReady,
    // --- the level
    Coin,
    SavePoint,
    Switch,
    Goal,
    CrownTaken,
    CrownLost,
    Victory,
    DeadZone,
    NpcAttack,
    NpcDeath,
    // --- screens
    Click,
    Countdown,
    Go,
    Gain,  // arrives at its counter
    Material,
    Reward,
    BoxAppears,
    BoxIdle,
    BoxRolls,
    BoxClimbs,
    BoxOpens,
    Upgrade,
    Build,  // in the editor
    Erase,
    // --- music
    FeverMusic,
    ResultMusic,
    LobbyMusic,
    IntroMusic,
};

// A row of Sounds.tsv: content has its id, code its name.
struct SoundId {
    SoundId(int id) : Id(id) {}
    SoundId(SoundName name) : Name(name) {}

    int Id = -1;
    SoundName Name = SoundName::None;
};

}  // namespace Orvanta
