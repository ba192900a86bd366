/*
 * Checks the deck window: exchanging items, upgrading them and showing their details. The fixture
 * keeps a user state that plays the account on the backend. Sync sends it, and the two deck calls
 * change it and send it back, unless rejectsCalls is set. Tests open the window, touch cards found
 * by the item's name, and compare the cards and the requested deck with what they expect. Changes
 * to the state that the window should show from the start must be made before Open, because Enter
 * loads the account.
 */
#include "calls/Deck.h"
#include "core/Log.h"
#include "data/items/ItemData.h"
#include "lobby/LobbyFixture.h"
#include "lobby/deck/DeckCardInformationUI.h"
#include "lobby/deck/DeckUI.h"
#include "presentation/popups/AnnouncementUI.h"

namespace Orvanta {
namespace {

using grpc::Status;

// Gives the second argument of DeckCardInformationUI::Open a name at the calls. The last test
// negates it.
constexpr bool isOpenedByDeckUI = true;
constexpr int spareItem = 20010;  // Kim owns this item, but it isn't in the deck

std::string NameOf(int item) {
    return DataManager::Items[item].Name();
}

// Kim has seven items, six of them in the deck, and enough cards to upgrade the seventh.
class Deck : public Lobby {
protected:
    Deck() {
        // spareItem comes last, so it has index 6 in the owned items. The handlers and the line
        // below the loop rely on this index.
        for (const int item : {20001, 20002, 20004, 20013, 20014, 20022, 20010}) {
            Commons::DeckItemEntry& own = *state.add_owneddeckitems();
            own.set_deckitemid(item);
            own.set_level(1);
            if (item != spareItem) state.add_equippeddeckitemids(item);
        }
        // Two cards are just enough for the upgrade from level 1, which the details show as "2/2".
        state.mutable_owneddeckitems(6)->set_count(2);
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            *response.mutable_userstate() = state;
            return Status::OK;
        });
        backend.On(Calls::Deck::UpdateEquippedDeckItems, [this](auto&, auto& request, auto& response) {
            // Stored before the call can be rejected, so a test also sees requests that were
            // refused, and an empty string means that none was sent.
            requestedDeck = Join(request.deckitemids(), " ");
            // Returns before the state is changed, so a later sync would still send the old deck.
            if (rejectsCalls) return Status(grpc::StatusCode::FAILED_PRECONDITION, "not now");
            *state.mutable_equippeddeckitemids() = request.deckitemids();
            *response.mutable_userstate() = state;
            return Status::OK;
        });
        backend.On(Calls::Deck::UpgradeDeckItem, [this](auto&, auto& request, auto& response) {
            if (rejectsCalls) return Status(grpc::StatusCode::FAILED_PRECONDITION, "not now");
            EXPECT_EQ(request.deckitemid(), spareItem);
            state.mutable_owneddeckitems(6)->set_level(2);
            // The upgrade uses up both cards, so the client should then show a count of 0.
            state.mutable_owneddeckitems(6)->set_count(0);
            *response.mutable_userstate() = state;
            return Status::OK;
        });
    }

    void Open() {
        Enter();
        EXPECT_TRUE(Item("_alarmPowerUps")) << "the lobby should mark the available upgrade";
        Click("_btnPowerUps");
        RunFrames(15);
    }
    // Returns the item names on the cards, in order.
    template <class Slot>
    static std::vector<std::string> Names() {
        // Reads the names from the visible texts instead of the data, so the tests compare what
        // the player sees.
        std::vector<std::string> names;
        for (const Slot* slot : UIManager::Instance().GetUI<DeckUI>()->Object().GetAll<Slot>())
            names.push_back(Text(*slot->Object().FindBelow("_txtItemName")).Get());
        return names;
    }
    template <class Slot>
    static GameObject& CardOf(int item) {
        for (const Slot* slot : UIManager::Instance().GetUI<DeckUI>()->Object().GetAll<Slot>())
            if (Text(*slot->Object().FindBelow("_txtItemName")).Get() == NameOf(item)) return slot->Object();
        // Throws instead of returning null, so a missing card ends the test with the item's name
        // in the message.
        throw std::runtime_error(NameOf(item) + " can't be seen");
    }
    template <class Slot>
    static void Touch(int item, const char* button) {
        // Finds the card anew for each touch, because a change of the deck can give the cards
        // other items.
        SimulatedFinger().Click(Widget(*CardOf<Slot>(item).FindBelow(button)));
        RunFrames(15);
    }
    // The first touch selects the card, which offers the equip button. After the second, the
    // window waits for the player to choose the place in the deck.
    static void Choose(int item) {
        Touch<DeckSlotUI>(item, "_btnSlot");
        Touch<DeckSlotUI>(item, "_btnEquip");
    }
    static bool IsChoosing() { return Item("_equippedList").Setting("waiting") == "true"; }

    Commons::UserState state = KimWithGold(1000);
    std::string requestedDeck;
    std::atomic<bool> rejectsCalls = false;
};

TEST_F(Deck, PutsAnItemInTheChosenPlace) {
    Open();
    EXPECT_EQ(Names<DeckSlotUI>()[0], NameOf(spareItem)) << "owned items should come first";
    Choose(spareItem);
    EXPECT_TRUE(IsChoosing());
    Touch<DeckEquippedSlotUI>(20004, "_btnSlot");
    RunUntil([] { return !IsChoosing(); });
    // 20010 takes the third place, where 20004 was, and the other five items keep theirs.
    EXPECT_EQ(requestedDeck, "20001 20002 20010 20013 20014 20022");
    EXPECT_EQ(Names<DeckEquippedSlotUI>()[2], NameOf(spareItem));
    // 20004 is now the only owned item outside the deck, so it takes the first place that the
    // spare item had.
    EXPECT_EQ(Names<DeckSlotUI>()[0], NameOf(20004));
}

TEST_F(Deck, IsUnchangedIfThePlayerCancelsOrTheBackendRefuses) {
    Open();
    const auto before = Names<DeckEquippedSlotUI>();
    // The player can cancel with Escape, with a click beside the cards, or by touching the chosen
    // card again. Each way must end only the choice and leave the window open.
    const std::function<void()> waysToCancel[] = {
        [] { Press("<Keyboard>/escape"); },
        [] {
            SimulatedFinger().Click({1500, 580});
        },
        [] { Touch<DeckSlotUI>(spareItem, "_btnSlot"); },
    };
    for (const auto& cancel : waysToCancel) {
        Choose(spareItem);
        ASSERT_TRUE(IsChoosing());
        cancel();
        RunFrames(2);
        EXPECT_FALSE(IsChoosing());
        EXPECT_TRUE(UIManager::Instance().IsOpenedUI<DeckUI>());
        SimulatedFinger().Click({1500, 580});
        RunFrames(2);
    }
    // No way to cancel may have sent a request.
    EXPECT_EQ(requestedDeck, "");

    rejectsCalls = true;
    Choose(spareItem);
    Touch<DeckEquippedSlotUI>(20001, "_btnSlot");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    EXPECT_FALSE(IsChoosing());
    EXPECT_EQ(Names<DeckEquippedSlotUI>(), before);
    RunFrames(70);  // the close button is disabled at first
    Click("_closeBtn");
    rejectsCalls = false;
    Choose(spareItem);
    Touch<DeckEquippedSlotUI>(20022, "_btnSlot");
    RunUntil([] { return !IsChoosing(); });
    // The refused request would have put 20010 in place of 20001. This one replaces only 20022, so
    // 20001 has to be in the first place again.
    EXPECT_EQ(requestedDeck, "20001 20002 20004 20013 20014 20010")
        << "the rejected change shouldn't be sent again";
}

TEST_F(Deck, UpgradesAnItemAndShowsTheChange) {
    // Kim's account level is too low to use this item
    Commons::DeckItemEntry& forLater = *state.add_owneddeckitems();
    // It has plenty of cards, so only the account level keeps it from being marked as an available
    // upgrade.
    forLater.set_deckitemid(20018);
    forLater.set_level(1);
    forLater.set_count(100);
    Open();
    Touch<DeckSlotUI>(spareItem, "_btnSlot");
    Touch<DeckSlotUI>(spareItem, "_btnInfo");
    EXPECT_EQ(Reads("_itemNameText"), NameOf(spareItem));
    EXPECT_EQ(Reads("_txtAmount"), "2/2");
    const std::string change = Reads("_textNextLevelStatValue"), before = Reads("_textStatValue");
    // The plus sign shows that the details announce a gain for the next level.
    EXPECT_NE(change.find("+"), std::string::npos);
    ASSERT_TRUE(Item("_btnUpgrade").Interactable());

    rejectsCalls = true;
    Click("_btnUpgrade");
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    // A refused upgrade must not leave Escape locked, or the player couldn't use it to go back.
    EXPECT_FALSE(UIManager::Instance().IsEscapeLocked);
    RunFrames(70);
    Click("_closeBtn");
    // The old value must still be shown, since the upgrade was refused.
    EXPECT_EQ(Reads("_textStatValue"), before);

    rejectsCalls = false;
    Click("_btnUpgrade");
    RunUntil([&] { return Reads("_textStatValue") != before; });
    // Both cards are spent and the next level needs five, so all five are missing and the hint has
    // to name this number.
    EXPECT_EQ(Reads("_txtAmount"), "0/5");
    EXPECT_FALSE(Item("_btnUpgrade").Interactable());
    EXPECT_NE(Reads("_upgradeHintText").find("5"), std::string::npos)
        << "the hint should name the missing cards";
    EXPECT_FALSE(Item("_alarmUpgrade")) << "no upgrade should be marked";
}

TEST_F(Deck, HasAClipAndModelsForEachItem) {
    Enter();
    std::string log;
    // Missing clips and models are found only by what is logged while an item is shown. The
    // capture starts after Enter, so messages from loading the lobby aren't included.
    const LogRedirection capture([&log](LogLevel, std::string_view line) { log.append(line).append("\n"); });
    for (const auto& [id, item] : DataManager::Items) {
        DeckCardInformationUI::Open({.ItemId = id, .Level = 1}, isOpenedByDeckUI);
        RunFrames(2);
        EXPECT_EQ(log.find("ItemClip"), log.npos) << item.Name() << " should have a clip: " << log;
        EXPECT_EQ(log.find(".qml to show"), log.npos) << item.Name() << " should have its models: " << log;
        // Cleared for each item, so a message is blamed only on the item that caused it.
        log.clear();
    }
}

TEST_F(Deck, SaysWhetherAnItemCanBeEquipped) {
    Enter();
    const struct {
        const char* What;
        DeckItem Item;
        LocalizationKey Button;
    } cases[] = {
        {"owned", {.ItemId = spareItem, .Level = 1}, LocalizationKey::EQUIP_BUTTON},
        {"in the deck", {.ItemId = 20001, .Equipped = true, .Level = 1},
            LocalizationKey::EQUIP_BUTTON_EQUIPPED},
        {"not owned yet", {.ItemId = 20019}, LocalizationKey::EQUIP_BUTTON_LOCKED},
        {"for a higher level", {.ItemId = 20018, .UnlockLevel = 9, .Level = 1},
            LocalizationKey::EQUIP_BUTTON_LOCKED},
    };
    for (const auto& c : cases) {
        DeckCardInformationUI::Open(c.Item, isOpenedByDeckUI);
        RunFrames(2);
        EXPECT_EQ(Reads("_btnEquip"), LocalizationManager::Get(c.Button)) << c.What;
        // The button can be pressed in just one of the four cases, an owned item that isn't in the
        // deck yet. In the others it only tells the state.
        EXPECT_EQ(Item("_btnEquip").Interactable(), c.Button == LocalizationKey::EQUIP_BUTTON) << c.What;
        // Compares two conditions: the hint about where to find an item must be there for an item
        // that isn't owned, and must not be there for the others.
        EXPECT_EQ(Reads("_upgradeHintText") == LocalizationManager::Get("deck_where_from"), !c.Item.Owned())
            << c.What;
        UIManager::Instance().CloseUI<DeckCardInformationUI>();
        RunFrames(2);
    }
    // Uses the owned item, whose button was shown above, so only the second argument can be the
    // reason that it is missing here.
    DeckCardInformationUI::Open(cases[0].Item, !isOpenedByDeckUI);
    RunFrames(2);
    EXPECT_FALSE(Item("_btnEquip")) << "other players' cards shouldn't have the button";
}

}  // namespace
}  // namespace Orvanta
