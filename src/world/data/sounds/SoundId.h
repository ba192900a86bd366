#pragma once

namespace Orvanta {

// The sounds that C++ code plays by name. Sounds.tsv has a row with each of these names.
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

// Identifies a row of Sounds.tsv: by its id, as tables and templates do, or by its name, as C++ code does.
struct SoundId {
    SoundId(int id) : Id(id) {}
    SoundId(SoundName name) : Name(name) {}

    int Id = -1;
    SoundName Name = SoundName::None;
};

}  // namespace Orvanta
