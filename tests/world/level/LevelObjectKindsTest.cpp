/*
 * Checks what each kind of level object does to a runner, and that odd settings cause no logged
 * errors. The first test takes rows from Encounters, builds a level from each with LevelOf, and
 * lets one RunnerObserver per peer collect short notes, which must add up to the row's text on the
 * host and on the client. The second test feeds levels from AbsurdLevel to a runner with random
 * input. Both reach the object lists through MapRecords, by kind, and set their fields by name.
 */
#include <gtest/gtest.h>

#include <random>
#include <set>

#include "core/Log.h"
#include "core/Text.h"
#include "data/buffs/BuffType.h"
#include "level/format/Settings.h"
#include "level/objects/SavePointManager.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/Scenes.h"
#include "simulation/stats/StatsStorage.h"
#include "support/FuzzTime.h"
#include "world/level/Course.h"

namespace Orvanta {
namespace {

constexpr Grid ObjectCell{0, 0};  // where the tested object is

// An object of a map, with settings such as "Length=3 Speed=2".
struct ObjectSpec {
    InteractionType Kind;
    const char* Settings = "";
    Grid At = ObjectCell;
};

// Connects the first object to the second if there are two.
template <class Save, class Connection>
void Connect(const std::vector<Save>& saves, std::vector<Connection>& connections) {
    // Adds a single connection, from the first to the second; with any other number of objects,
    // there is none.
    if (saves.size() == 2) connections.push_back({saves[0].Grid, saves[1].Grid});
}

// Returns a level with these objects, and with the connections that their kinds need.
UserLevelData LevelOf(const std::vector<ObjectSpec>& objects) {
    UserLevelData level;
    level.ModeType = ModeType::Goal;  // one runner is enough in this mode
    for (const ObjectSpec& object : objects) {
        // The kind must have a list in UserLevelData, as the result is used without a check.
        const MapRecords::RecordClass::Member& list = *MapRecords::FindObjectList(object.Kind);
        // The list is found by its offset within the level, so one piece of code can add objects
        // of all kinds. The cast below needs UserInteractionSave to be at the start of each
        // record.
        void* record = list.Type.MakeItem(reinterpret_cast<char*>(&level) + list.Offset, 0);
        static_cast<UserInteractionSave*>(record)->Grid = object.At;
        for (const std::string& setting : Split(object.Settings, " ", EmptyPieces::Drop)) {
            // Cuts "Length=3" into the name "Length" and the value "3". The settings are split at
            // spaces first, so a value can't contain one.
            const size_t separator = setting.find('=');
            SetSetting(*list.Type.Class, record, setting.substr(0, separator), setting.substr(separator + 1));
        }
    }
    Connect(level.PathBlockerSaves, level.PathBlockerConnections);
    Connect(level.TeleportAreaSaves, level.TeleportAreaConnections);
    Connect(level.WaygateSaves, level.WaygateConnections);
    // For the moving platform, ObjectCell is halfway along the rail from (-8, 0) to (8, 0).
    if (!level.InteractionRailSaves.empty()) level.RailConnections.push_back({ObjectCell});
    return level;
}

// Records what happens to a runner, as one peer sees it.
class RunnerObserver {
public:
    // Takes the runner's place and health and the object's place as the basis for all later
    // comparisons, so the runner should have come to rest before. Some kinds leave no object in
    // the cell, in which case `_objectAt` isn't needed.
    RunnerObserver(Course& course, int peer)
        : _course(course),
          _peer(peer),
          _player(course.Hero().GetPlayerRef()) {
        _course.OnPeer(_peer, [&] {
            if (const GameObject* object = FindObject()) _objectAt = object->Position();
        });
        _from = _course.Place(_peer);
        _hp = _course.Hero(_peer).CurrentHp;
    }
    void Observe() {
        // Looks up the runner inside OnPeer, so that this peer's copy of him is observed.
        _course.OnPeer(_peer, [&] { ObserveRunner(AgentManager::Get(_player)); });
    }
    // Adds the notes that depend on where the runner has ended up, so it belongs after the last
    // Observe. The set sorts the notes and drops repeated ones, so the text is in alphabetical
    // order, as in "is healed, it vanishes".
    std::string Summary(bool isRunning) {
        const bool isAlive = !_happened.contains("is gone");
        const Vector3 movement = _at - _from;
        // The runner starts near x = -5, so he has to get to about 4, beyond an object in cell 0
        // and a second one in cell 3.
        NoteIf(isAlive && isRunning && movement.x < 9, "doesn't get past");
        NoteIf(isAlive && !isRunning && std::abs(movement.x) > 1, "is moved");
        NoteIf(isAlive && movement.y < -0.8f, "falls");
        return Join(std::vector(_happened.begin(), _happened.end()), ", ");
    }
    float DistanceTo(const RunnerObserver& other) const { return (_at - other._at).Length(); }

private:
    static GameObject* FindObject() {
        return LoadedScenes().Active().GetAll<LevelSpawner>().front()->GetInteraction(ObjectCell);
    }
    void NoteIf(bool condition, const char* what) {
        if (condition) _happened.insert(what);
    }
    void ObserveRunner(const OVHeroController* hero) {
        NoteIf(!hero, "is gone");
        if (!hero) {
            // If both peers have lost the runner, both places are zero, and DistanceTo finds no
            // difference.
            _at = {};
            return;
        }
        _at = hero->Object().Position();
        // Being teleported upwards counts as well, which is why the teleport's row says "flies
        // up".
        NoteIf(_at.y > _from.y + 2, "flies up");
        NoteIf(std::abs(hero->Velocity().x) > 14, "is fast");
        NoteIf(hero->CurrentHp < _hp, "is hurt");
        NoteIf(hero->CurrentHp > _hp, "is healed");
        NoteIf(hero->HasNetworkBuff(BuffType::Stumble), "stumbles");
        NoteIf(hero->ShardBoostTimer->Running(), "is boosted");
        NoteIf(hero->FullItem(), "gets an item");
        NoteIf(hero->TotalCheckPointIndex > 0, "is counted");
        NoteIf(SavePointManager::GetActivatedSavePoint(_player), "comes back here");
        // Used without a check, so the runner's player must be known on this peer before anything
        // is observed.
        const Participant* player = PlayerManager::Get(_player);
        NoteIf(player->SuperCoin > 0, "gets a coin");
        NoteIf(player->WinCount > 0, "wins");
        GameObject* object = FindObject();
        // An object that vanishes may stay in the level with its model switched off, so the model
        // is what counts.
        const GameObject* model = object ? object->Find("Model") : nullptr;
        NoteIf(model && !model->Active(), "it vanishes");
        // Creatures walk about by themselves, so their movement isn't an effect of the runner.
        NoteIf(
            object && !object->Get<Agent>() && (object->Position() - _objectAt).Length() > 0.5f, "it moves");
    }

    Course& _course;
    const int _peer;
    const PlayerRef _player;
    // `_from` and `_objectAt` keep the places from the beginning, while `_at` follows the runner.
    Vector3 _from, _at, _objectAt;
    float _hp;
    std::set<std::string> _happened;
};

// An object and what happens to a runner who runs into it. If Runs is false, he only stands on it.
struct Encounter {
    ObjectSpec Object;
    const char* Effect;
    bool Runs = true;
    std::vector<ObjectSpec> OtherObjects = {};
};

// The texts must match RunnerObserver::Summary exactly, with the notes in alphabetical order. An
// empty text means that a running runner gets past unharmed, or that a standing one stays where he
// is. Other objects serve as partners: the switch opens the path blocker in cell 3, which would
// stop the runner otherwise, and the key opens the waygate there, which takes him up to (10, 12).
std::vector<Encounter> Encounters() {
    using enum InteractionType;
    return {
        {{CheckPoint}, "is counted"},
        {{SpawnPoint}, ""},
        {{BotTrigger}, ""},
        {{InstantBoost}, ""},  // levels are built without this kind
        {{TutorialTrigger}, ""},
        {{TextBoxBlock, "Text=Run!"}, ""},
        {{ItemBox}, "gets an item, it vanishes"},
        {{LifeOrb}, "is healed, it vanishes"},
        {{ManaOrb}, "it vanishes"},
        {{AstraShard}, "is boosted, it vanishes"},
        {{SuperCoin}, "gets a coin, it vanishes"},
        {{SavePoint}, "comes back here"},
        {{GoalArea}, "is gone, wins"},
        {{SmallBoostPad, "Angle=180"}, "is fast"},
        {{JumpSpring}, "flies up"},
        {{BoxObstacle}, "it vanishes, stumbles"},
        {{DamageBlock, "DamageHpPercent=25 Scale=1"}, "is hurt"},
        {{DeathBlock}, "is gone"},
        {{Laser, "LaserLength=7 StartAngle=270"}, "is hurt"},
        {{ProjectileShooter, "ProjectileID=1 Duration=2 SkillLevel=1 Angle=270"}, "is hurt", false},
        {{PassingTurret, "ProjectileID=1 Duration=2 SkillLevel=1 Angle=270"}, "is hurt", false},
        {{Npc, "NpcId=walker"}, "is hurt"},
        {{ColorBlock}, "doesn't get past"},
        {{SoundBlock}, "doesn't get past"},
        {{BlinkingBlock}, ""},
        {{TwoStateBlock}, "doesn't get past"},
        {{TwoStateSwitch}, "", true, {{TwoStateBlock, "", {3, 0}}}},
        {{PathBlocker}, "doesn't get past", true, {{PathBlocker, "", {0, 6}}}},
        {{Switch}, "", true, {{PathBlocker, "", {3, 0}}, {PathBlocker, "", {3, 6}}}},
        {{PressurePlate}, "", true, {{PathBlocker, "", {1, 0}}, {PathBlocker, "", {1, 6}}}},
        {{PushingBlock}, "it moves"},
        {{OneWayPlatform, "Length=3"}, "", false},
        {{MovingPlatform, "Length=3"}, "is moved, it moves", false, {{Rail, "TargetGrid=(8,0)", {-8, 0}}}},
        {{Rail, "TargetGrid=(8,0)"}, ""},
        {{TouchDropBlock}, "falls, it vanishes", false},
        {{DonutBlock, "", {0, 3}}, "falls", false},
        {{ConveyorBelt, "Length=14 Speed=2 Direction=Right"}, "is moved", false},
        {{Windmill, "Angle=270 DelayLoop=1"}, "flies up", false},
        {{TriggerArea}, "is fast, is moved", false, {{Windmill, "Angle=180 IsTriggerAction=on", {-2, 0}}}},
        {{TeleportArea}, "flies up", true, {{TeleportArea, "", {10, 12}}}},
        {{Waygate}, "", true, {{Waygate, "", {10, 12}}}},
        {{WaygateKey}, "flies up, it vanishes", true, {{Waygate, "", {3, 0}}, {Waygate, "", {10, 12}}}},
    };
}

TEST(LevelObjectKinds, HaveTheSameEffectOnARunnerOnAllPeers) {
    using enum InteractionType;
    std::set<InteractionType> testedKinds;
    for (const auto& row : Encounters()) {
        const std::string name(EnumName(row.Object.Kind));
        testedKinds.insert(row.Object.Kind);
        std::vector<ObjectSpec> objects{row.Object};
        std::ranges::copy(row.OtherObjects, std::back_inserter(objects));
        Course course(LevelOf(objects), 1, {.Delay = 0.1});
        // Continues the course's ground, which ends at x = 20, so that a fast runner doesn't fall
        // off its end and get a wrong note.
        course.AddGround({20, -1}, {50, 0});
        course.OnHost([&] {
            course.Session().Host().Spawn("templates/game_manager");
            course.Session().Host().Spawn("templates/player", {}, {}, course.Hero().GetPlayerRef());
            // Leaves room in both directions, so that healing can be seen as well as damage.
            course.Hero().CurrentHp = 50;
        });
        const Grid at = row.Object.At;
        // Puts the runner just above the object: for the donut block in cell (0, 3), at (0.5,
        // 4.1).
        if (!row.Runs) course.PutRunner({float(at.X) + 0.5f, float(at.Y) + 1.1f});
        // Lets the runner land and the client catch up before the observers take their starting
        // values.
        course.RunSeconds(0.5f);
        RunnerObserver onHost(course, 0), onClient(course, 1);
        course.HoldDirection(row.Runs ? 1 : 0);
        for (int tick = 0; tick < 60 * 4; ++tick) {
            // In the last second, the runner comes to a stop and the client catches up, so that
            // the distance between the two places can be checked closely.
            if (tick == 60 * 3) course.HoldDirection(0);
            course.RunTicks();
            onHost.Observe();
            onClient.Observe();
        }
        EXPECT_EQ(onHost.Summary(row.Runs), row.Effect) << name;
        EXPECT_EQ(onClient.Summary(row.Runs), row.Effect) << name << ", as the runner's client sees it";
        EXPECT_LT(onHost.DistanceTo(onClient), 0.3f) << name;
    }
    const UserLevelData map;
    // Goes through the kinds that a level can hold, so a new kind fails here until it has a row
    // above.
    ForEachKind(map, [&](InteractionType kind, const auto&) {
        EXPECT_TRUE(testedKinds.contains(kind))
            << EnumName(kind) << " needs a row that says what it does to a runner";
    });
}

// Returns a random level with absurd settings and connections, as a downloaded map file may have them.
UserLevelData AbsurdLevel(std::mt19937& random) {
    const auto any = [&random](const auto& list) { return list[random() % std::size(list)]; };
    // Numbers at and beyond the limits of their types, words, and lists of cells that repeat a
    // cell or lie far away. Each text is tried on settings of any type.
    constexpr const char* nonsense[] = {"0", "1", "-1", "3", "270", "999", "-2147483648", "2147483647",
        "1e-30", "1e30", "-1e30", "0.01", "on", "walker", "(0,0)", "(4,0)", "(-900000,7)",
        "(0,0)(4,0)(4,0)(2,3)", "(4,0)(-900000,7)(0,0)"};
    UserLevelData level = LevelOf({});
    const auto cell = [&random] { return Grid{int(random() % 16) - 8, int(random() % 5)}; };
    for (int i = 0; i < 40; ++i) {
        const auto* list =
            MapRecords::FindObjectList(InteractionType(random() % uint32_t(InteractionType::MAX)));
        // Some values of InteractionType have no list in the level.
        if (!list) continue;
        const MapRecords::RecordClass& recordClass = *list->Type.Class;
        void* record = list->Type.MakeItem(reinterpret_cast<char*>(&level) + list->Offset, 0);
        // Spreads the objects over two rows, one cell each: number 25 goes to (-5, 3). About one
        // in twenty is put 900000 cells higher.
        static_cast<UserInteractionSave*>(record)->Grid = {
            i % 20 - 10, i / 20 * 3 + (random() % 20 ? 0 : 900000)};
        // About half of the settings keep their defaults. The try block is inside the loop, so a
        // rejected text doesn't keep the other settings from being changed.
        for (const std::string_view name : MapRecords::SettingNames(recordClass)) try {
                if (random() % 2) SetSetting(recordClass, record, name, any(nonsense));
            } catch (const std::runtime_error&) {  // this setting doesn't accept the text
            }
        // Remove the object if map files with it are rejected.
        if (recordClass.IsValid && !recordClass.IsValid(record))
            list->Type.Clear(reinterpret_cast<char*>(&level) + list->Offset);
    }
    for (int i = 0; i < 10; ++i) {
        // The cells are drawn without regard to the objects, so a connection may lead from or to
        // an empty cell, or from a cell to itself.
        level.RailConnections.push_back({cell(), RailObjectMode(random() % 2), random() % 2 == 0});
        level.PathBlockerConnections.push_back({cell(), cell()});
        level.TeleportAreaConnections.push_back({cell(), cell()});
        level.WaygateConnections.push_back({cell(), cell()});
    }
    return level;
}

TEST(LevelObjectKinds, SurviveAbsurdSettings) {
    std::string problems;
    // Set up before the first level is built, so errors during building are caught as well as
    // those during the run.
    const LogRedirection capture([&](LogLevel level, std::string_view text) {
        if (level == LogLevel::Error) problems += Format("{0}\n", text);
    });
    const FuzzTime time;
    // Runs the first seed even if there is no fuzz time, then goes on until the time is over.
    for (uint32_t seed = 1; seed == 1 || !time.IsOver(); ++seed) {
        std::mt19937 random(seed);
        Course course(AbsurdLevel(random), 1, {.Delay = 0.1});
        // Runs for up to ten seconds, but stops when the runner is gone, as there is nobody left
        // to steer.
        for (int tick = 0; tick < 600 && course.Hero().IsSpawned(); ++tick) {
            if (random() % 60 == 0) course.HoldDirection(random() % 2 ? 1 : -1);
            if (random() % 30 == 0) course.Jump();
            // Now and then moves the runner elsewhere, so that he also meets objects which he
            // couldn't reach on foot.
            if (random() % 90 == 0) course.PutRunner({float(random() % 20) - 10, float(random() % 8)});
            course.RunTicks();
        }
        // Checked after each seed, so the seed in the message is the one that caused the errors.
        ASSERT_EQ(problems, "") << "seed " << seed;
    }
}

}  // namespace
}  // namespace Orvanta
