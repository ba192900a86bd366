#pragma once

#include "account/UserData.h"
#include "data/heroes/CharacterSkinData.h"
#include "lobby/runners/RunnerUIEvent.h"
#include "presentation/lists/OVScrollListUIBase.h"
#include "tasks/Task.h"

namespace Orvanta {

// A skin of a runner. A click puts it on if the player owns it, else opens a preview.
class SkinSlotUI : public View, Listeners<RunnerUIEvent, UserDataSyncEvent> {
public:
    using Record = const CharacterSkinData*;

    void ApplyData(const CharacterSkinData* skin);

protected:
    virtual void OnClickSkin();
    const CharacterSkinData* Skin() const { return _skin; }

private:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override { StopListening(); }
    void OnEvent(const RunnerUIEvent& /*event*/) override { UpdateData(); }
    void OnEvent(const UserDataSyncEvent& /*account*/) override { UpdateData(); }
    void UpdateData();

    static Task<> SelectSkin(int heroId, int skinId, bool isRunnerOwned);

    const CharacterSkinData* _skin = nullptr;
    Task<bool> _skinChange;  // runs until the backend has confirmed the last skin that was pressed

    Button _btnSkin;
    Image _skinImage;
    Text _skinName;
    Widget _skinSelect, _locked;
    BIND(_btnSkin, _skinImage, _skinName, _skinSelect, _locked)
};

// All skins of one runner.
class SkinUI final : public OVScrollListUI<SkinSlotUI> {
public:
    void UpdateData(int heroId);
};

}  // namespace Orvanta
