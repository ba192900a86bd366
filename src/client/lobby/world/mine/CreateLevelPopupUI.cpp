#include "lobby/world/mine/CreateLevelPopupUI.h"

#include "account/UserDataManager.h"
#include "hosted/Analytics.h"
#include "lobby/world/mine/EnterEditor.h"

namespace Orvanta {

REGISTER_COMPONENT(CreateLevelPopupUI)

void CreateLevelPopupUI::OnCreated() {
    _btnConfirm.Clicked().Add([] { Analytics::LogEvent("ov_user_level_create"); });
    LevelNamePopupUIBase::OnCreated();
}

Task<> CreateLevelPopupUI::OnConfirmed(std::string mapName) {
    const UserData& player = UserDataManager::Instance().UserData;
    Commons::MapEntry map;
    map.set_creatorid(player.UserId);
    map.set_creatortag(player.RunnerTag);
    map.set_mapname(mapName);
    map.set_docid(Format("{0}-{1}", player.UserId, mapName));
    return EnterEditor(map, mapName != EditorFiles::FindLostMap());
}

}  // namespace Orvanta
