#include "content/CheckContent.h"

#include <algorithm>
#include <iterator>

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "content/CheckComponents.h"
#include "content/CheckModels.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "foundations/Lists.h"
#include "level/editor/EditedMapFile.h"
#include "level/format/MapFormat.h"
#include "level/theme/UserThemeData.h"
#include "objects/SceneContent.h"
#include "objects/templates/TemplatePlan.h"
#include "scenes/GameSceneBase.h"
#include "show/CheckPicture.h"

namespace Orvanta {

namespace {

class ContentCheck {
public:
    std::vector<std::string> Problems;

    // Reports all assets of a type that can't be loaded. Includes the game's own assets, because an added
    // folder may have replaced files that they use.
    template <class T>
    void ExpectLoadable(std::string_view folder) {
        for (const std::string& key : Assets().Keys<T>(folder)) RunCheck([&] { Assets().Load<T>(key); });
    }

    void CheckScenes() {
        for (const std::string& key : Assets().Keys<SceneContent>("scenes"))
            RunCheck([&key] { CheckScene(key); });
    }

    void CheckReplacementsOfGameTemplates() {
        for (const std::string& key : Assets().Keys<Template>("templates"))
            RunCheck([&key] { CheckReplacementOfGameTemplate(key); });
    }

    // Checks the file if it is a map, a map's metadata or a picture. Ignores other files.
    void CheckMapOrPicture(const std::string& path) {
        const auto hasExtension = [&path](std::string_view extension) { return path.ends_with(extension); };
        void (*check)(std::string_view bytes) = nullptr;
        if (hasExtension(".lm")) check = CheckMap;
        if (hasExtension(".lmmeta")) check = CheckMapMetadata;
        if (hasExtension(".svg") || hasExtension(".png") || hasExtension(".jpg")) check = CheckPicture;
        if (!check) return;
        RunCheck([&] {
            try {
                check(ReadFile(path));
            } catch (const std::exception& error) {
                throw std::runtime_error(Format("{0}: {1}", path, error.what()));
            }
        });
    }

private:
    // Checks a scene that replaces one of the game's own scenes. If the original has a GameSceneBase, the new
    // scene needs one too, because the game can't switch to it otherwise.
    static void CheckScene(const std::string& key) {
        const std::string originalFile = Format("{0}/{1}.scene.json", FolderNearProgram("content"), key);
        if (!FileExists(originalFile)) return;
        const SceneContent original = SceneContent::FromFile({key, originalFile, ReadFile(originalFile)});
        if (HasSceneBase(original) && !HasSceneBase(*Assets().Load<SceneContent>(key)))
            throw std::runtime_error(
                Format("{0}.scene.json: none of its objects has a GameSceneBase, as the game's own do", key));
    }
    // Checks a template that replaces one of the game's own. If the game's code uses the components of the
    // original, the new template needs the same components.
    static void CheckReplacementOfGameTemplate(const std::string& key) {
        const std::string originalFile = Format("{0}/{1}.template.json", FolderNearProgram("content"), key);
        const bool isInSubfolder = key.find('/') != key.rfind('/');  // of "templates/"
        const bool isUsedByCode = !isInSubfolder || key == "templates/level/abyss";
        if (!isUsedByCode || !FileExists(originalFile)) return;
        const Template original = Template::FromFile({key, originalFile, ReadFile(originalFile)});
        const auto& components = Assets().Load<Template>(key)->Plan().Objects[0].Components;
        for (const TemplatePlan::PlannedComponent& needed : original.Plan().Objects[0].Components)
            if (std::ranges::count(components, needed.Type, &TemplatePlan::PlannedComponent::Type) == 0)
                throw std::runtime_error(Format(
                    "{0}.template.json: it has no {1}, as the game's own does", key, needed.Type->Name()));
    }
    static bool HasSceneBase(const SceneContent& scene) {
        for (const TemplatePlan::PlannedObject& object : scene.Plan().Objects)
            for (const TemplatePlan::PlannedComponent& component : object.Components)
                if (dynamic_cast<GameSceneBase*>(&component.Type->DefaultInstance())) return true;
        return false;
    }
    static void CheckMap(std::string_view bytes) {
        const std::optional<UserLevelData> level = FromMapFile<UserLevelData>(bytes);
        if (!level) throw std::runtime_error("the file contains no map");
        RequireValidThemeAndMode(LoadLevelFromData(*level));
    }
    static void CheckMapMetadata(std::string_view bytes) {
        if (!FromMapFile<UserLevelMetaData>(bytes))
            throw std::runtime_error("the file contains no metadata of a map");
    }

    // Calls a check. If it throws an error, adds the error to the problems.
    void RunCheck(const std::function<void()>& check) {
        // After this many problems, skip the remaining checks, because checking bad files can take long.
        constexpr size_t maxProblems = 100;
        if (Problems.size() == maxProblems) return;
        try {
            check();
        } catch (const std::exception& error) {
            Problems.push_back(error.what());
        }
    }
};

// Removes messages that only repeat the problem of another file, so that each mistake is reported only once.
// If a file is bad, the assets that use it can't be loaded either, and their messages end with the message
// about the bad file.
std::vector<std::string> RootCausesOf(const std::vector<std::string>& problems) {
    const auto isConsequence = [&problems](const std::string& problem) {
        return std::ranges::any_of(
            problems, [&problem](const std::string& cause) { return problem.ends_with(": " + cause); });
    };
    std::vector<std::string> causes = problems;
    std::erase_if(causes, isConsequence);
    return causes;
}

}  // namespace

std::vector<std::string> CheckContent() {
    ContentCheck check;
    check.ExpectLoadable<Template>("templates");
    check.CheckReplacementsOfGameTemplates();
    check.CheckScenes();
    check.ExpectLoadable<UserThemeData>("themes");
    for (const std::string& folder : AddedContentFolders())
        for (const std::string& file : ListFilesBelow(folder))
            check.CheckMapOrPicture(PathBelow(folder, file));
    if (check.Problems.empty()) return CheckComponents();  // this check needs assets that can be loaded
    return RootCausesOf(Distinct(check.Problems));
}

void RequireValidContent(bool isForOthers) {
    std::vector<std::string> problems = DataManager::Problems();
    std::ranges::move(CheckContent(), std::back_inserter(problems));
    if (problems.empty())
        problems = CheckModels(isForOthers);  // this check needs templates that can be loaded
    if (!problems.empty()) throw std::runtime_error(Join(problems, "\n"));
}

}  // namespace Orvanta
