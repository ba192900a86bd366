#pragma once

#include "level/InteractionType.h"
#include "level/format/BlockSaves.h"
#include "level/format/Connections.h"
#include "level/format/InteractionSaves.h"
#include "level/format/UserLevelMetaData.h"

namespace Orvanta {

// A map, as players build it and as the game's own come: plain records that refer to nothing outside it.
struct UserLevelData {
    static constexpr int32_t CHUNK_SIZE_X = 25;
    static constexpr int32_t CHUNK_SIZE_Y = 20;

    UserLevelDataFlag FlagData = UserLevelDataFlag::None;
    std::string DocId;
    std::string Name;
    std::string CreatorId;
    std::string CreatorTag;
    std::string AuthorId, AuthorNickname;
    int32_t ThemeID = 0;
    Orvanta::ModeType ModeType = Orvanta::ModeType::Main;
    Orvanta::CameraMode CameraMode = Orvanta::CameraMode::Share;
    bool DeadZoneOn = true;

    std::vector<ChunkSave> ChunkSaves;
    std::vector<WireSave> WireSaves;
    std::vector<ClimbSave> ClimbSaves;
    std::vector<DecorationSave> DecorationSaves;

    std::vector<UserSpawnPointSave> SpawnPointSaves;  // the race starts at the first
    std::vector<UserCheckPointSave> CheckPointSaves;  // in the order in which runners pass them
    std::vector<UserBotTriggerSave> BotTriggerSaves;
    std::vector<UserGoalAreaSave> GoalAreaSaves;
    std::vector<UserInstantBoostSave> InstantBoostSaves;
    std::vector<UserSmallBoostPadSave> SmallBoostPadSaves;
    std::vector<UserBoxObstacleSave> BoxObstacleSaves;
    std::vector<UserItemBoxSave> ItemBoxSaves;
    std::vector<UserManaOrbSave> ManaOrbSaves;
    std::vector<UserLifeOrbSave> LifeOrbSaves;
    std::vector<UserDeathBlockSave> DeathBlockSaves;
    std::vector<UserBlinkingBlockSave> BlinkingBlockSaves;
    std::vector<UserTouchDropBlockSave> TouchDropBlockSaves;
    std::vector<UserPushingBlockSave> PushingBlockSaves;
    std::vector<UserSoundBlockSave> SoundBlockSaves;
    std::vector<UserProjectileShooterSave> ProjectileShooterSaves;
    std::vector<UserMovingPlatformSave> MovingPlatformSaves;
    std::vector<UserConveyorBeltSave> ConveyorBeltSaves;
    std::vector<UserJumpSpringSave> JumpSpringSaves;
    std::vector<UserOneWayPlatformSave> OneWayPlatformSaves;
    std::vector<UserWindmillSave> WindmillSaves;
    std::vector<UserTriggerAreaSave> TriggerAreaSaves;
    std::vector<UserInteractionRailSave> InteractionRailSaves;
    std::vector<UserSwitchSave> SwitchSaves;
    std::vector<UserPressurePlateSave> PressurePlateSaves;
    std::vector<UserPathBlockerSave> PathBlockerSaves;
    std::vector<UserTeleportAreaSave> TeleportAreaSaves;
    std::vector<UserTutorialTriggerSave> TutorialTriggerSaves;
    std::vector<UserLaserSave> LaserSaves;
    std::vector<UserNpcSave> NpcSaves;
    std::vector<UserSavePointSave> SavePointSaves;
    std::vector<UserColorBlockSave> ColorBlockSaves;
    std::vector<UserTextBoxBlockSave> TextBoxBlockSaves;
    std::vector<UserDonutBlockSave> DonutBlockSaves;
    std::vector<UserSuperCoinSave> SuperCoinSaves;
    std::vector<UserAstraShardSave> AstraShardSaves;
    std::vector<UserTwoStateBlockSave> TwoStateBlockSaves;
    std::vector<UserTwoStateSwitchSave> TwoStateSwitchSaves;
    std::vector<UserWaygateSave> WaygateSaves;
    std::vector<UserWaygateKeySave> WaygateKeySaves;
    std::vector<UserDamageBlockSave> DamageBlockSaves;
    std::vector<UserPassingTurretSave> PassingTurretSaves;

    std::vector<RailConnection> RailConnections;
    std::vector<PathBlockerConnection> PathBlockerConnections;
    std::vector<TeleportAreaConnection> TeleportAreaConnections;
    std::vector<WaygateConnection> WaygateConnections;

    MAP_MEMBERS(FlagData, DocId, Name, CreatorId, CreatorTag, AuthorId, AuthorNickname, ThemeID, ModeType,
        CameraMode, DeadZoneOn, ChunkSaves, WireSaves, ClimbSaves, DecorationSaves, SpawnPointSaves,
        CheckPointSaves, BotTriggerSaves, GoalAreaSaves, InstantBoostSaves, SmallBoostPadSaves,
        BoxObstacleSaves, ItemBoxSaves, ManaOrbSaves, LifeOrbSaves, DeathBlockSaves, BlinkingBlockSaves,
        TouchDropBlockSaves, PushingBlockSaves, SoundBlockSaves, ProjectileShooterSaves, MovingPlatformSaves,
        ConveyorBeltSaves, JumpSpringSaves, OneWayPlatformSaves, WindmillSaves, TriggerAreaSaves,
        InteractionRailSaves, SwitchSaves, PressurePlateSaves, PathBlockerSaves, TeleportAreaSaves,
        TutorialTriggerSaves, LaserSaves, NpcSaves, SavePointSaves, ColorBlockSaves, TextBoxBlockSaves,
        DonutBlockSaves, SuperCoinSaves, AstraShardSaves, TwoStateBlockSaves, TwoStateSwitchSaves,
        WaygateSaves, WaygateKeySaves, DamageBlockSaves, PassingTurretSaves, RailConnections,
        PathBlockerConnections, TeleportAreaConnections, WaygateConnections)

    UserLevelMetaData GetMetaData() const;

    // The steps in which the level is loaded, for the progress that loading screens show.
    int32_t GetTotalAssetCount() const;
};

// Each kind of object with the list that keeps its objects, in the order in which levels are built: the same on all
// peers, and rails after what rides on them.
template <class Map, class Action>
void ForEachKind(Map& map, Action&& action) {
    using enum InteractionType;
    action(CheckPoint, map.CheckPointSaves);
    action(DeathBlock, map.DeathBlockSaves);
    action(ItemBox, map.ItemBoxSaves);
    action(ManaOrb, map.ManaOrbSaves);
    action(LifeOrb, map.LifeOrbSaves);
    action(BoxObstacle, map.BoxObstacleSaves);
    action(ProjectileShooter, map.ProjectileShooterSaves);
    action(TouchDropBlock, map.TouchDropBlockSaves);
    action(PushingBlock, map.PushingBlockSaves);
    action(SoundBlock, map.SoundBlockSaves);
    action(Switch, map.SwitchSaves);
    action(PressurePlate, map.PressurePlateSaves);
    action(PathBlocker, map.PathBlockerSaves);
    action(GoalArea, map.GoalAreaSaves);
    action(TeleportArea, map.TeleportAreaSaves);
    action(SmallBoostPad, map.SmallBoostPadSaves);
    action(BlinkingBlock, map.BlinkingBlockSaves);
    action(Windmill, map.WindmillSaves);
    action(JumpSpring, map.JumpSpringSaves);
    action(ConveyorBelt, map.ConveyorBeltSaves);
    action(OneWayPlatform, map.OneWayPlatformSaves);
    action(TriggerArea, map.TriggerAreaSaves);
    action(MovingPlatform, map.MovingPlatformSaves);
    action(TutorialTrigger, map.TutorialTriggerSaves);
    action(Laser, map.LaserSaves);
    action(Npc, map.NpcSaves);
    action(SavePoint, map.SavePointSaves);
    action(ColorBlock, map.ColorBlockSaves);
    action(TextBoxBlock, map.TextBoxBlockSaves);
    action(DonutBlock, map.DonutBlockSaves);
    action(SuperCoin, map.SuperCoinSaves);
    action(AstraShard, map.AstraShardSaves);
    action(TwoStateBlock, map.TwoStateBlockSaves);
    action(TwoStateSwitch, map.TwoStateSwitchSaves);
    action(Waygate, map.WaygateSaves);
    action(WaygateKey, map.WaygateKeySaves);
    action(DamageBlock, map.DamageBlockSaves);
    action(PassingTurret, map.PassingTurretSaves);
    action(Rail, map.InteractionRailSaves);
    action(InstantBoost, map.InstantBoostSaves);
    action(SpawnPoint, map.SpawnPointSaves);
    action(BotTrigger, map.BotTriggerSaves);
}

// Made once, in UserLevelData.cpp: they lead to the classes of all records.
extern template const MapRecords::RecordClass& MapRecords::ClassOf<UserLevelData>();
extern template const MapRecords::RecordClass& MapRecords::ClassOf<UserLevelMetaData>();

}  // namespace Orvanta
