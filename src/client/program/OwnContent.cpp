#include "program/OwnContent.h"

#include <algorithm>
#include <map>
#include <set>

#include "assets/Assets.h"
#include "assets/Catalogue.h"
#include "assets/ContentFolders.h"
#include "content/CheckContent.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "objects/templates/Template.h"
#include "objects/templates/TemplatePlan.h"
#include "sound/AudioClip.h"

namespace Orvanta {

namespace {

using Problems = std::vector<std::string>;

std::string_view FolderOf(std::string_view file) {
    return file.substr(0, std::min(file.find('/'), file.size()));
}
std::string_view EndingOf(std::string_view file) {
    const size_t name = file.rfind('/') + 1;
    return file.substr(std::min(file.find('.', name), file.size()));
}

// Those of the game itself are tested, and take long to play through.
template <class T>
void LoadAdded(std::string_view kind, Problems& problems) {
    std::set<std::string> keys;
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder))
            if (FolderOf(file) == kind) keys.insert(file.substr(0, file.size() - EndingOf(file).size()));
    for (const std::string& key : Assets().Keys<T>(kind))
        if (keys.contains(key)) try {
                Assets().Load<T>(key);
            } catch (const std::exception& error) {
                problems.push_back(error.what());
            }
}

std::set<std::string> Models() {
    std::set<std::string> models{""};  // the code says what
    for (const std::string& folder : ContentFolders())
        for (const std::string& file : ListFilesBelow(folder))
            if (FolderOf(file) == "models")
                models.insert(file.substr(file.rfind('/') + 1, file.size() - file.rfind('/') - 1 - EndingOf(file).size()));
    return models;
}

void FindMissingModels(Problems& problems) {
    const std::set<std::string> models = Models();
    for (const std::string& key : Assets().Keys<Template>("templates"))
        for (const TemplatePlan::Object& object : Assets().Load<Template>(key)->Plan().Objects)
            for (const TemplatePlan::Component& component : object.Components)
                for (const TemplatePlan::Field& field : component.Fields) {
                    if (component.Type->Name() != "Visual" || field.Target->Name != "asset") continue;
                    const auto& model = *static_cast<const std::string*>(field.Value.get());
                    if (!models.contains(model))
                        problems.push_back(Format("{0}.template.json: there is no {1}.qml in content/models", key, model));
                }
}

}  // namespace

Problems ProblemsOfContent() {
    Problems problems = DataManager::Problems();
    std::ranges::move(CheckContent(), std::back_inserter(problems));
    LoadAdded<Template>("tutorials", problems);
    LoadAdded<AudioClip>("sounds", problems);
    LoadAdded<AudioClip>("music", problems);
    if (problems.empty()) FindMissingModels(problems);  // it needs all templates
    return problems;
}

Problems FindIdleFiles() {
    std::map<std::string_view, std::set<std::string_view>> endings;
    const std::vector<std::string> own = ListFilesBelow(FolderNearProgram("content"));
    for (const std::string& file : own) endings[FolderOf(file)].insert(EndingOf(file));
    Problems problems;
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder)) {
            const std::string_view kind = FolderOf(file), ending = EndingOf(file);
            const bool isNote = kind == file || file[file.rfind('/') + 1] == '.' || file.ends_with('~');
            if (isNote || CanBeFetched(file) || endings[kind].contains(ending)) continue;
            const std::vector<std::string> known(endings[kind].begin(), endings[kind].end());
            problems.push_back(Format("{0}/{1}: nothing reads it; {2}", folder, file,
                known.empty() ? Format("the game's content has no folder '{0}'", kind)
                              : Format("what stands in {0} ends in {1}", kind, Join(known, " or "))));
        }
    return problems;
}

}  // namespace Orvanta
