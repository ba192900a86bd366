#include "content/CheckModels.h"

#include <set>

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "core/Files.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/tables/RowLocation.h"
#include "foundations/Lists.h"
#include "objects/templates/Template.h"
#include "objects/templates/TemplatePlan.h"

namespace Orvanta {

namespace {

class ModelCheck {
public:
    std::vector<std::string> Problems;

    explicit ModelCheck(bool isForOthers) : _isForOthers(isForOthers) {
        const std::vector<std::string> gamesOwnFolder{FolderNearProgram("content")};
        for (const std::string& folder : isForOthers ? gamesOwnFolder : ContentFolders())
            for (const std::string& file : ListFilesBelow(folder + "/models"))
                if (file.ends_with(".qml")) _models.insert(file.substr(file.rfind('/') + 1));
    }

    // Adds a problem if the model doesn't exist. Only then calls `getLocation`, which returns the file or row
    // that names the model.
    void ExpectModel(const std::string& model, const auto& getLocation) {
        if (model.empty()) return;  // the code chooses the model
        const std::string file = model + ".qml";
        if (_models.contains(file)) return;
        const char* problem = _isForOthers ? "{0}: other players don't get {1}; use one of the game's models"
                                           : "{0}: there is no {1} in content/models";
        Problems.push_back(Format(problem, getLocation(), file));
    }

private:
    const bool _isForOthers;
    std::set<std::string> _models;  // the names of their files
};

// Returns the name of the model that a Visual shows. Empty if the template doesn't set it.
std::string ModelOf(const TemplatePlan::PlannedComponent& visual) {
    for (const TemplatePlan::Field& field : visual.Fields)
        if (field.Target->Name == "asset")
            return *static_cast<const std::string*>(field.ValueForAllCopies.get());
    return {};
}

void CheckModelsOfTemplate(const std::string& key, ModelCheck& check) {
    const auto getLocation = [&key] { return key + ".template.json"; };
    for (const TemplatePlan::PlannedObject& object : Assets().Load<Template>(key)->Plan().Objects)
        for (const TemplatePlan::PlannedComponent& component : object.Components)
            if (component.Type->Name() == "Visual") check.ExpectModel(ModelOf(component), getLocation);
}

}  // namespace

std::vector<std::string> CheckModels(bool isForOthers) {
    ModelCheck check(isForOthers);
    for (const std::string& key : Assets().Keys<Template>("templates")) CheckModelsOfTemplate(key, check);
    for (const auto& [id, skin] : DataManager::SkinData)
        for (const std::string& model : {skin.LobbyAssetPath, skin.RoomAssetPath})
            check.ExpectModel(model, [id = id] { return RowLocation("CharacterSkinData", id); });
    return Distinct(check.Problems);
}

}  // namespace Orvanta
