/*
 * Follows items from the box to their use: which item comes out, at which level, how long it cools
 * down and what its use launches. Most tests drive an ItemUser, whose tables hold two items and
 * which counts down a use itself when the launch event arrives. The last test leaves that to the
 * game and spawns a real effect object instead. Since a new item cools down first, tests must run
 * enough ticks before they use it.
 */
#include <gtest/gtest.h>

#include "core/Random.h"
#include "data/constants/GameConfigData.h"
#include "data/effects/EffectData.h"
#include "effects/OVNetworkEffect.h"
#include "effects/items/ItemManager.h"
#include "match/GameModeManager.h"
#include "match/hud/HudEvents.h"
#include "simulation/Duel.h"
#include "simulation/deck/DeckManager.h"

namespace Orvanta {
namespace {

// Item 7 has three uses with 0.5 s between them, and item 8 has a single one. Their rarities set
// the first cooldown in ItemRarityData: 1 s for Common and 1.5 s for Rare.
constexpr const char* items =
    "id\ticon_path\titem_count\tskill_id\teffect_ids\trarity_type\titem_type\tunlock_account_level\t"
    "count_cooldown\tskill_recovery_on_item_use\tvideo_path\n"
    "7\ticon/bola\t3\t20001\t71, 72\tCommon\tOffense\t1\t0.5\t5\t\n"
    "8\ticon/fireball\t1\t20002\t\tRare\tOffense\t1\t0\t5\t\n";

// A runner who takes items out of boxes and uses them. Nothing spawns the items' effects: the test only
// records their launch.
class ItemUser : public Duel, Listener<ItemObjectEvent> {
public:
    explicit ItemUser(std::vector<BuffData> buffs = {}, int clients = 0)
        : Duel(std::move(buffs), {}, clients, {.Delay = clients ? 0.1 : 0}) {
        ReplaceTable("Items", items);
        ReplaceTable("ItemRarityData", "rarity_type\tcooldown\thex_code\nCommon\t1\nRare\t1.5\n");
        OnHost([this] {
            GameObject::Create("ItemManager").Add<ItemManager>();
            // Listening starts on the host, so launches are recorded there and the uses are taken
            // from the host's slot.
            StartListening();
        });
    }
    void TakeBox(int item, int level = 1) {
        OnHost([&] { Hero().AcquireItem(item, level); });
        RunTicks();
    }
    void Use() {
        Press(&GameplayInput::UseItem);
        RunTicks(2);
    }
    // Returns the item slot as a text, such as "7 x3 cooling" or "7 x3 ready".
    std::string Slot() const {
        // Has to come first, because there is no slot 0 to read once the last use has removed the
        // item.
        if (Hero().ItemSlots.Empty()) return "empty";
        const NetworkedItemSlot slot = Hero().ItemSlots[0];
        return Format("{0} x{1} {2}", slot.ItemId, slot.Count,
            slot.State == NetworkedItemSlot::ItemSlotState::Activated ? "ready" : "cooling");
    }
    std::string launched;

private:
    void OnEvent(const ItemObjectEvent& event) override {
        launched += Format("{0} at level {1};", event.ItemID, event.ItemLevel);
        // Two effects of an item in the same tick count as one use.
        for (int effect = 0; effect < 2; ++effect) Hero().DecreaseItemCount();
    }
};

TEST(Items, CoolDownAndDisappearAfterTheirLastUse) {
    ItemUser runner;
    // The cases form one story, each starting from the slot that the last one left, so their order
    // matters. After a use, 2 + 24 = 26 ticks are less than the 30 of the 0.5 s cooldown, while 8
    // more make 34 and the item is ready.
    const struct {
        const char* after;
        std::function<void()> action;
        const char* slot;
    } cases[] = {
        {"a box", [&] { runner.TakeBox(7, 2); }, "7 x3 cooling"},
        {"another box", [&] { runner.TakeBox(8); }, "7 x3 cooling"},
        {"a use too early", [&] { runner.Use(); }, "7 x3 cooling"},
        {"a second, as for common items", [&] { runner.RunTicks(60); }, "7 x3 ready"},
        {"a use", [&] { runner.Use(); }, "7 x2 cooling"},
        {"0.4 s", [&] { runner.RunTicks(24); }, "7 x2 cooling"},
        {"0.5 s", [&] { runner.RunTicks(8); }, "7 x2 ready"},
        {"the second use",
            [&] {
                runner.Use();
                runner.RunTicks(32);
            },
            "7 x1 ready"},
        {"the last use", [&] { runner.Use(); }, "empty"},
        {"another press", [&] { runner.Use(); }, "empty"},
        {"a box with one",
            [&] {
                runner.TakeBox(8);
                // A rare item cools down for 1.5 s, or 90 ticks.
                runner.RunTicks(95);
            },
            "8 x1 ready"},
        {"its use", [&] { runner.Use(); }, "empty"},
    };
    for (const auto& c : cases) {
        c.action();
        EXPECT_EQ(runner.Slot(), c.slot) << "after " << c.after;
    }
    // Only four presses launched something: those during a cooldown or with an empty slot left no
    // trace.
    EXPECT_EQ(runner.launched, "7 at level 2;7 at level 2;7 at level 2;8 at level 1;");
}

struct ItemButtonRecorder : Listener<ItemUIEvent> {
    std::string shown;
    ItemButtonRecorder() { StartListening(); }
    void OnEvent(const ItemUIEvent& event) override {
        shown += event.EventType == ItemUIEvent::E::Off ? "off;"
                                                        : Format("{0} x{1};", event.EventType, event.Count);
    }
};

TEST(Items, OfAClientAreShownOnItsButton) {
    ItemUser runner({}, 1);
    // The whole test runs as the client, so that the recorder listens to the client's events and
    // not to those of the host.
    runner.OnPeer(1, [&] {
        ItemButtonRecorder button;
        runner.TakeBox(7);
        runner.RunTicks(90);
        runner.Use();
        runner.RunTicks(60);
        EXPECT_EQ(button.shown, "CoolDown x3;On x3;CoolDown x2;On x2;");
    });
}

TEST(Items, CannotBeUsedInSilenceAndEndStealth) {
    ItemUser runner({{.ID = 20, .Type = BuffType::Silence}, {.ID = 14, .Type = BuffType::Stealth}});
    runner.TakeBox(8);
    runner.RunTicks(95);
    runner.GiveBuff(14, 10);
    // Silence ends after 30 ticks, while stealth would last far beyond the test. If stealth is
    // gone at the end, the use ended it.
    runner.GiveBuff(20, 0.5f);
    runner.Use();
    EXPECT_EQ(runner.Slot(), "8 x1 ready");
    EXPECT_TRUE(runner.FindStatusEffect(14));
    runner.RunTicks(30);
    runner.Use();
    EXPECT_EQ(runner.Slot(), "empty");
    EXPECT_FALSE(runner.FindStatusEffect(14));
}

TEST(Items, AreChosenByModeAndRank) {
    ItemUser runner;
    runner.ReplaceTable("RankBasedItems",
        "number_of_player\trank\titem_id_1\titem_id_2\titem_percentage_1\titem_percentage_2\n"
        "4\t1\t7\t8\t70\t30\n");
    runner.OnHost([] {
        // The installed values are constant and shared, so a changed copy is installed in their
        // place.
        GameConfigValues config = *DataManager::GameConfig;
        config.GoalModeItemList = {8};
        DataManager::GameConfig.Install(std::make_shared<const GameConfigValues>(config));
        const auto countChoices = [](ModeType mode) {
            std::map<int, int> times;
            for (int i = 0; i < 1000; ++i) ++times[ItemManager::GetItemByMode(mode)];
            return times;
        };
        EXPECT_EQ(countChoices(ModeType::Goal), (std::map<int, int>{{8, 1000}}));
        // Two items with equal chances give about 500 each. The standard deviation is near 16, so
        // a margin of 80 is hardly ever missed by chance.
        EXPECT_NEAR(countChoices(ModeType::Main)[7], 500, 80);

        // The fixed seed makes the choices by rank the same in every run.
        Random random(1);
        int first = 0;
        for (int i = 0; i < 1000; ++i) first += ItemManager::GetItemByRank(4, 1, random)->ID == 7;
        EXPECT_NEAR(first, 700, 60);
        EXPECT_TRUE(ItemManager::GetItemByRank(4, 9, random))
            << "expected an item although the table has no row";
    });
}

TEST(Items, OfTheDeckComeOutOfBoxesAtTheirLevel) {
    for (const ModeType mode : {ModeType::Main, ModeType::Goal}) {
        ItemUser runner;
        runner.OnHost([&] {
            GameConfigValues config = *DataManager::GameConfig;
            config.GoalModeItemList = {7, 8};
            DataManager::GameConfig.Install(std::make_shared<const GameConfigValues>(config));
            GameModeManager::Instance().SetModeType(mode);
            // The deck holds item 7 only, so item 8 can come out only from the items of the mode,
            // at level 1.
            const DeckItemNetworkStruct own[] = {{.ItemId = 7, .Level = 4}};
            DeckManager::Instance().AddPlayerDeckItems(runner.Hero().GetPlayerRef().Id(), own);
        });
        std::map<int, int> levels;
        for (int box = 0; box < 30; ++box) {
            // Item 0 leaves the choice to the game.
            runner.TakeBox(0);
            const NetworkedItemSlot slot = runner.Hero().ItemSlots[0];
            levels[slot.ItemId] = slot.ItemLevel;
            // A box does not replace an item that is still in the slot, so the slot is emptied for
            // the next one.
            runner.OnHost([&] { runner.Hero().ItemSlots.Clear(); });
        }
        EXPECT_EQ(levels, (std::map<int, int>{{7, mode == ModeType::Main ? 4 : 1}, {8, 1}}));
    }
}

TEST(Items, OfADeckDoNotComeTwiceInARow) {
    ItemUser runner;
    const PlayerRef player = runner.Hero().GetPlayerRef();
    runner.OnHost([&] {
        ItemManager& items = **ItemManager::Instance;
        EXPECT_FALSE(items.GetDeckItem(player));
        const DeckItemNetworkStruct two[] = {{.ItemId = 7, .Level = 1}, {.ItemId = 8, .Level = 1}};
        DeckManager::Instance().AddPlayerDeckItems(player.Id(), two);
        // The sum is 15 only if the two draws differ: 7 + 7 gives 14 and 8 + 8 gives 16.
        for (int i = 0; i < 10; ++i)
            EXPECT_EQ(items.GetDeckItem(player)->ItemId + items.GetDeckItem(player)->ItemId, 15);
        DeckManager::Instance().Clear();
        // Passes only the first element of the array, so the deck now holds item 7 alone.
        DeckManager::Instance().AddPlayerDeckItems(player.Id(), {two, 1});
        EXPECT_EQ(items.GetDeckItem(player)->ItemId, 7);
        EXPECT_EQ(items.GetDeckItem(player)->ItemId, 7)
            << "expected a repetition, because there is no other item";
    });
}

// Keeps the item and level that the effect was given on launch, after the base class has handled
// them as usual.
struct Thrown final : OVNetworkEffect {
    int item = 0, level = 0;
    void SetData(const GameObject* root, int effectDataId, int itemId, int skillLevel, const SkillData* skill,
        std::optional<Vector3> place) override {
        OVNetworkEffect::SetData(root, effectDataId, itemId, skillLevel, skill, place);
        item = itemId;
        level = skillLevel;
    }
};

TEST(Items, SpawnTheirEffects) {
    Duel duel({});
    duel.ReplaceTable("Items", items);
    // The path has to end in the EffectPath of effect 71 below, or the item's use would find no
    // template to spawn.
    duel.Session().AddTemplate("templates/effects/test/bola", [](GameObject& object) { object.Add<Thrown>(); });
    duel.OnHost([&] {
        decltype(DataManager::EffectData)::Records effects;
        effects.Add({.ID = 71, .EffectPath = "test/bola", .LifeTime = 5});
        DataManager::EffectData.Replace(effects);
        GameObject::Create("ItemManager").Add<ItemManager>();
        duel.Session().Host().Spawn("templates/item_object_spawner");
        duel.Hero().AcquireItem(7, 3);
    });
    duel.RunTicks(90);
    duel.Press(&GameplayInput::UseItem);
    duel.RunTicks(2);
    const Thrown* thrown = duel.OnHost([] { return TestSession::Get<Thrown>(); });
    ASSERT_TRUE(thrown);
    EXPECT_EQ(thrown->item, 7);
    EXPECT_EQ(thrown->level, 3);
    // No listener of the test lowers the count here, so the step from 3 to 2 comes from the game
    // itself.
    EXPECT_EQ(duel.Hero().ItemSlots[0].Count, 2);
}

}  // namespace
}  // namespace Orvanta
