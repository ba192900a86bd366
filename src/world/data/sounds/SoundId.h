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
    Hit,  // the player's runner has hit another one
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
    Gain,  // a reward arrives at its counter
    Material,
    Reward,
    BoxAppears,
    BoxIdle,
    BoxRolls,
    BoxClimbs,
    BoxOpens,
    Upgrade,
    Build,  // in the level editor
    Erase,
    // --- music
    FeverMusic,
    ResultMusic,
    LobbyMusic,
    IntroMusic,
};

// Identifies a row of Sounds.tsv, either by its id, as content does, or by its name, as code does.
struct SoundId {
    SoundId(int id) : Id(id) {}
    SoundId(SoundName name) : Name(name) {}

    int Id = -1;
    SoundName Name = SoundName::None;
};

}  // namespace Orvanta
