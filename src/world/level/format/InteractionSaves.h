#pragma once

#include "data/bots/BotDifficultyType.h"
#include "level/format/Grid.h"

// The settings of a map's objects. Angles are in degrees, times in seconds and lengths in cells.

namespace Orvanta {

enum class SpawnPointDirection { Right, Left };
enum class BotTriggerType { Left, Right, Jump };
enum class SmallBoostType { Normal, Slow, Fast };
enum class MovingPlatformMode { Loop, Patrol };
enum class ConveyorBeltDirection { Left, Right };
// A positive barrier is open while a switch or plate of its group is pressed, and otherwise closed. A
// negative barrier is closed while one is pressed, and otherwise open.
enum class SignalType { Positive, Negative };
enum class TwoStateType { Red, Blue };

}  // namespace Orvanta

namespace Orvanta {

enum class InteractionRailMode { Slow, Normal, Fast };
enum class NpcAIType { None = 1, FallDetection = 2, EnableJump = 4, EnableAttack = 8 };  // flags

struct UserInteractionSave {
    Orvanta::Grid Grid;
    MAP_MEMBERS(Grid)
};

// True if an object can have this length. A limit is needed because long objects consist of many pieces.
constexpr bool IsLength(float cells) {
    return cells >= 0 && cells <= 1000;
}

// --- the start, the goal, and what runners pass on the way

struct UserSpawnPointSave : UserInteractionSave {
    // The places of the four runners, as offsets from the spawn point in cells. They are mirrored if the
    // spawn point faces left. An empty offset means (0, 0).
    std::array<std::optional<Orvanta::Grid>, 4> SubPoints;
    SpawnPointDirection Direction = SpawnPointDirection::Right;
    MAP_MEMBERS(SubPoints, Direction, Grid)
};

struct UserCheckPointSave : UserInteractionSave {
    int32_t CheckPointSize = 15;  // runners have to come within 0.75 times this distance
    MAP_MEMBERS(CheckPointSize, Grid)
    bool IsValid() const { return IsLength(CheckPointSize); }
};

struct UserBotTriggerSave : UserInteractionSave {
    Orvanta::BotTriggerType BotTriggerType = Orvanta::BotTriggerType::Left;
    Orvanta::BotDifficultyType BotDifficultyType = Orvanta::BotDifficultyType::All;
    float Cooldown = 1;
    float Delay = 0;
    float DelayRandomSize = 0;
    float Probability = 1;
    MAP_MEMBERS(BotTriggerType, BotDifficultyType, Cooldown, Delay, DelayRandomSize, Probability, Grid)

    std::string GetTagName() const { return "BotTrigger" + std::string(EnumName(BotTriggerType)); }
};

struct UserGoalAreaSave : UserInteractionSave {};

struct UserSavePointSave : UserInteractionSave {
    float StartAngle = 90;
    int32_t Index = 0;
    MAP_MEMBERS(StartAngle, Index, Grid)
};

struct UserTutorialTriggerSave : UserInteractionSave {
    int32_t TriggerID = 1;
    int32_t TriggerWidth = 1;
    int32_t TriggerHeight = 1;
    int32_t TriggerNumber = 1;
    MAP_MEMBERS(TriggerID, TriggerWidth, TriggerHeight, TriggerNumber, Grid)
    bool IsValid() const { return IsLength(TriggerWidth) && IsLength(TriggerHeight); }
};

// --- what runners collect and what speeds them up

struct UserInstantBoostSave : UserInteractionSave {
    float Angle = 0;
    MAP_MEMBERS(Angle, Grid)
};

struct UserSmallBoostPadSave : UserInteractionSave {
    float Angle = 0;
    SmallBoostType BoostType = SmallBoostType::Normal;
    MAP_MEMBERS(Angle, BoostType, Grid)
};

struct UserBoxObstacleSave : UserInteractionSave {};

struct UserItemBoxSave : UserInteractionSave {
    int32_t ItemId = 0;
    int32_t ItemLevel = 1;
    MAP_MEMBERS(ItemId, ItemLevel, Grid)
};

struct UserManaOrbSave : UserInteractionSave {};
struct UserLifeOrbSave : UserInteractionSave {};
struct UserSuperCoinSave : UserInteractionSave {};
struct UserAstraShardSave : UserInteractionSave {};

// --- blocks

struct UserDeathBlockSave : UserInteractionSave {};

struct UserDamageBlockSave : UserInteractionSave {
    int32_t DamageHpPercent = 0;
    float Scale = 0;
    float Angle = 0;
    MAP_MEMBERS(DamageHpPercent, Scale, Angle, Grid)
    bool IsValid() const { return IsLength(Scale); }
};

struct UserBlinkingBlockSave : UserInteractionSave {
    float DurationOn = 2;
    float DurationOff = 2;
    MAP_MEMBERS(DurationOn, DurationOff, Grid)
};

struct UserTouchDropBlockSave : UserInteractionSave {
    float Duration = 2;
    float RespawnTime = 2;
    float Angle = 0;
    MAP_MEMBERS(Duration, RespawnTime, Angle, Grid)
};

struct UserDonutBlockSave : UserInteractionSave {
    float Duration = 2;      // until it falls
    float RespawnTime = 10;  // unused: the block comes back with the next round
    MAP_MEMBERS(Duration, RespawnTime, Grid)
};

struct UserPushingBlockSave : UserInteractionSave {};

struct UserSoundBlockSave : UserInteractionSave {
    int32_t PitchLevel = 28;  // C of octave 4; an octave has 7 notes
    MAP_MEMBERS(PitchLevel, Grid)
};

struct UserColorBlockSave : UserInteractionSave {
    float ColorR = 0;
    float ColorG = 0;
    float ColorB = 0;
    MAP_MEMBERS(ColorR, ColorG, ColorB, Grid)
};

struct UserTextBoxBlockSave : UserInteractionSave {
    std::string Text;
    int32_t ImageId = 0;  // the number of a picture in TextBoxBoard.qml
    bool AlwaysOn = false;
    MAP_MEMBERS(Text, ImageId, AlwaysOn, Grid)
};

struct UserTwoStateBlockSave : UserInteractionSave {
    TwoStateType State = TwoStateType::Blue;
    MAP_MEMBERS(State, Grid)
};

struct UserTwoStateSwitchSave : UserInteractionSave {};

// --- what moves runners

// Speed, Mode and PathInfos have no effect while the platform rides a rail.
struct UserMovingPlatformSave : UserInteractionSave {
    int32_t Length = 0;
    float Speed = 0;     // cells a second
    float Duration = 0;  // unused
    float Angle = 0;
    MovingPlatformMode Mode = MovingPlatformMode::Loop;
    std::vector<Orvanta::Grid> PathInfos;  // offsets from the platform's cell
    MAP_MEMBERS(Length, Speed, Duration, Angle, Mode, PathInfos, Grid)
    bool IsValid() const { return IsLength(Length); }
};

struct UserOneWayPlatformSave : UserInteractionSave {
    int32_t Length = 0;
    float Angle = 0;
    MAP_MEMBERS(Length, Angle, Grid)
    bool IsValid() const { return IsLength(Length); }
};

struct UserConveyorBeltSave : UserInteractionSave {
    int32_t Length = 3;
    float Speed = 0.4f;
    ConveyorBeltDirection Direction = ConveyorBeltDirection::Left;
    MAP_MEMBERS(Length, Speed, Direction, Grid)
    bool IsValid() const { return IsLength(Length) && Length > 0; }
};

struct UserJumpSpringSave : UserInteractionSave {
    int32_t Length = 2;
    float Velocity = 24;
    MAP_MEMBERS(Length, Velocity, Grid)
    bool IsValid() const { return IsLength(Length); }
};

struct UserWindmillSave : UserInteractionSave {
    float Angle = 0;             // 0 blows to the left, 180 to the right, 270 up
    float ForceMultiplier = 28;  // the speed of the blast, in cells a second
    int32_t Width = 6;           // how far it blows
    float DelayLaunch = 1.5f;    // the duration of the warning before a blast
    float DelayLoop = 5;         // from the beginning of a blast to the next warning
    bool IsTriggerAction = false;
    int32_t TriggerID = 1;
    MAP_MEMBERS(Angle, ForceMultiplier, Width, DelayLaunch, DelayLoop, IsTriggerAction, TriggerID, Grid)
    bool IsValid() const { return IsLength(Width); }
};

struct UserInteractionRailSave : UserInteractionSave {
    Orvanta::Grid TargetGrid;  // the cell of the rail's other end
    InteractionRailMode Mode = InteractionRailMode::Slow;
    MAP_MEMBERS(TargetGrid, Mode, Grid)
};

struct UserTeleportAreaSave : UserInteractionSave {};
struct UserWaygateSave : UserInteractionSave {};
struct UserWaygateKeySave : UserInteractionSave {};

// --- switches and what they control

struct UserTriggerAreaSave : UserInteractionSave {
    int32_t TriggerID = 1;
    int32_t Width = 1;
    int32_t Height = 1;
    float Duration = 2;  // the minimum time between two triggers
    MAP_MEMBERS(TriggerID, Width, Height, Duration, Grid)
    bool IsValid() const { return IsLength(Width) && IsLength(Height); }
};

struct UserSwitchSave : UserInteractionSave {
    int32_t GroupID = 1;  // the switch controls the barriers with the same GroupID
    float Duration = 3;   // the time until the switch springs back
    float Angle = 0;
    MAP_MEMBERS(GroupID, Duration, Angle, Grid)
};

struct UserPressurePlateSave : UserInteractionSave {
    int32_t GroupID = 1;
    MAP_MEMBERS(GroupID, Grid)
};

struct UserPathBlockerSave : UserInteractionSave {
    int32_t GroupID = 1;
    Orvanta::SignalType SignalType = Orvanta::SignalType::Positive;
    MAP_MEMBERS(GroupID, SignalType, Grid)
};

// --- dangers

struct UserProjectileShooterSave : UserInteractionSave {
    int32_t ProjectileID = 0;
    float Duration = 0;
    float Angle = 0;
    int32_t SkillLevel = 0;
    bool AlwaysOn = true;
    MAP_MEMBERS(ProjectileID, Duration, Angle, SkillLevel, AlwaysOn, Grid)
};

struct UserPassingTurretSave : UserInteractionSave {
    int32_t ProjectileID = 0;
    float Duration = 0;
    float Angle = 0;
    int32_t SkillLevel = 0;
    bool AlwaysOn = true;
    MAP_MEMBERS(ProjectileID, Duration, Angle, SkillLevel, AlwaysOn, Grid)
};

struct UserLaserSave : UserInteractionSave {
    float StartTime = 0;
    float LaserLength = 1;
    float LineOfSightRotateSpeed = 1;
    float StartAngle = 0;
    float IntervalTime = 0;
    float IntervalStep = 0;
    MAP_MEMBERS(StartTime, LaserLength, LineOfSightRotateSpeed, StartAngle, IntervalTime, IntervalStep, Grid)
    bool IsValid() const { return IsLength(LaserLength); }
};

struct NpcLevelPlacementData {
    std::string NpcId;
    int32_t NpcLevel = 1;
    float StartAngle = 90;
    bool FallDetection = false;
    NpcAIType AIType = {};
    bool HasWaygateKey = false;
    MAP_MEMBERS(NpcId, NpcLevel, StartAngle, FallDetection, AIType, HasWaygateKey)
};

struct UserNpcSave : UserInteractionSave {
    std::optional<NpcLevelPlacementData> Data;
    MAP_MEMBERS(Data, Grid)
};

}  // namespace Orvanta
