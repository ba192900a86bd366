/*
 * Turns each hero into a small record and gives the same records to two scrolling lists. The list
 * types are built on OVScrollListUI with a slot type as parameter, and the slot's ApplyData writes
 * one record into its widgets.
 */
#include "core/Text.h"
#include "data/heroes/HeroData.h"
#include "presentation/AtlasManager.h"
#include "presentation/lists/OVScrollListUIBase.h"

// Shows the same records in a vertical and in a horizontal list.

namespace Orvanta {

namespace {

struct SampleSlotData {
    std::string Icon, Name;
    int Cost;
};

class SampleSlotUI : public View {
public:
    using Record = SampleSlotData;

    void ApplyData(const SampleSlotData& data) {
        _icon.Set(AtlasManager::GetSprite(data.Icon));
        _name.Set(data.Name);
        _cost.Set(Format("{0}", data.Cost));
    }

private:
    Image _icon;
    Text _name, _cost;
    BIND(_icon, _name, _cost)
};
// The directions share all their code, but each has its own slot and list type, so that each can
// be registered as a component of its own.
class SampleVerticalSlotUI final : public SampleSlotUI {};
class SampleHorizontalSlotUI final : public SampleSlotUI {};
class SampleVerticalListUI final : public OVScrollListUI<SampleVerticalSlotUI> {};
class SampleHorizontalListUI final : public OVScrollListUI<SampleHorizontalSlotUI> {};

class ScrollListSampleUI final : public Screen {
    void OnStarted() override {
        std::vector<SampleSlotData> runners;
        for (const HeroData& hero : DataManager::AllHeroes())
            runners.push_back({hero.SelectSlot_PortraitPath, hero.FullName(), hero.UnlockCardCost});
        // The records are used again for the second list, so they must not be moved into the
        // first.
        _vertical->SetData(runners);
        _horizontal->SetData(runners);
    }

    Ref<SampleVerticalListUI> _vertical;
    Ref<SampleHorizontalListUI> _horizontal;
    BIND(_vertical, _horizontal)
};

REGISTER_COMPONENT(SampleVerticalSlotUI)
REGISTER_COMPONENT(SampleHorizontalSlotUI)
REGISTER_COMPONENT(SampleVerticalListUI)
REGISTER_COMPONENT(SampleHorizontalListUI)
REGISTER_COMPONENT(ScrollListSampleUI)

}  // namespace

}  // namespace Orvanta
