/*
 * Turns the editor's drafts into map entries and puts those that match no map in the given list at
 * its front.
 */
#include "lobby/world/mine/UnsavedMaps.h"

#include <algorithm>

#include "account/UserDataManager.h"
#include "core/Text.h"
#include "online/EditorFiles.h"

namespace Orvanta {

commons::MapEntry NewMap(const std::string& name) {
    const UserData& player = UserDataManager::Instance().UserData;
    commons::MapEntry map;
    map.set_creatorid(player.UserId);
    map.set_creatortag(player.RunnerTag);
    map.set_mapname(name);
    // Player 42 and the name abc give the id 42-abc.
    map.set_docid(Format("{0}-{1}", player.UserId, name));
    return map;
}

void AddUnsavedMaps(MapList& maps) {
    MapList unsaved;
    for (const EditorFiles::Draft& draft : EditorFiles::FindDrafts()) {
        MapSlotData map{NewMap(draft.MapName)};
        map.Entry.set_mapmode(Format("{0}", draft.Mode));
        const bool hasSavedVersion = std::ranges::count(maps, map) > 0;
        if (!hasSavedVersion) unsaved.push_back(std::move(map));
    }
    // One insert at the end keeps the order of FindDrafts, and means that drafts are compared only
    // with the maps passed in.
    maps.insert(maps.begin(), unsaved.begin(), unsaved.end());
}

}  // namespace Orvanta
