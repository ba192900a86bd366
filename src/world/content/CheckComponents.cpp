/*
 * Checks that the templates used by skins, effects and themes have the components that the game
 * needs from them, and returns the problems as texts. CheckComponents goes through the skins,
 * skills, items and themes, and hands their templates to one ComponentCheck, which collects the
 * messages in Problems. A problem doesn't stop the run, so a single call reports as many as it can
 * find.
 */
#include "content/CheckComponents.h"

#include <algorithm>
#include <set>

#include "assets/Assets.h"
#include "assets/ContentFolders.h"
#include "core/EnumNames.h"
#include "core/Text.h"
#include "data/effects/EffectData.h"
#include "data/heroes/CharacterSkinData.h"
#include "data/items/ItemData.h"
#include "data/skills/SkillData.h"
#include "data/sounds/SoundData.h"
#include "effects/OVNetworkEffect.h"
#include "foundations/Lists.h"
#include "level/format/UserLevelData.h"
#include "level/objects/IInteractionObject.h"
#include "level/spawner/LevelObject.h"
#include "level/theme/UserThemeData.h"
#include "objects/templates/TemplatePlan.h"
#include "simulation/hero/OVHeroController.h"

namespace Orvanta {

namespace {

// Returns true if the root object of the template has a component of type T.
template <class T>
bool HasComponent(const Template& objectTemplate) {
    // The cast on the default instance also accepts derived classes and interfaces, and no object
    // has to be created from the template. The plan must contain at least one object, because the
    // first is read without a test.
    return std::ranges::any_of(objectTemplate.Plan().Objects[0].Components,
        [](const auto& component) { return dynamic_cast<const T*>(&component.Type->DefaultInstance()); });
}

class ComponentCheck {
public:
    std::vector<std::string> Problems;

    // Adds the problem if the template lacks the required component.
    template <class Required>
    void ExpectComponent(const std::string& templateKey, std::string_view problem) {
        if (!_existingKeys.contains(templateKey)) return;  // CheckFiles reports missing files
        if (!HasComponent<Required>(*Assets().Load<Template>(templateKey)))
            Problems.push_back(Format("{0}.template.json: {1}", templateKey, problem));
    }

    void CheckEffects(const std::vector<int>& effectIds) {
        // An id without a row in EffectData is passed over without a message.
        for (const int effectId : effectIds)
            if (const EffectData* effect = DataManager::EffectData.Find(effectId))
                ExpectComponent<OVNetworkEffect>("templates/effects/" + effect->EffectPath,
                    "it has no OVNetworkEffect, which an effect of a skill or item needs");
    }

    void CheckTheme(const std::string& key) {
        const Asset<UserThemeData> theme = Assets().Load<UserThemeData>(key);
        CheckStyles(key, theme->TileBrush.UserBrushStyles);
        CheckStyles(key, theme->WireBrush.UserWireStyles);
        CheckStyles(key, theme->ClimbBrush.UserClimbStyles);
        CheckObjects(*theme);
        if (!DataManager::Sounds.Find(theme->Music))
            Problems.push_back(
                Format("{0}.theme.json: Sounds has no row '{1}' for its music", key, theme->Music));
    }

private:
    void CheckStyles(const std::string& themeKey, const std::vector<UserBrushStyle>& styles) {
        for (const UserBrushStyle& style : styles) {
            const auto& ground = style.TargetObjectReference;
            // A style without a template fails this test too, and gets the same message as one
            // whose template lacks the component.
            if (ground && HasComponent<LevelObject>(*ground)) continue;
            Problems.push_back(
                Format("{0}.theme.json: the template of '{1}' has no LevelObject, which ground needs",
                    themeKey, style.Name));
        }
    }

    // Maps store each kind of object in its own type of record (`Save`). Checks that the theme's template for
    // each kind has a component that reads these records.
    void CheckObjects(const UserThemeData& theme) {
        const UserLevelData emptyLevel;  // only needed to go through the kinds
        // The vector is empty, but its type tells the lambda which Save belongs to the kind. For
        // creatures, for example, Save is UserNpcSave, and PatrolNpc passes because it implements
        // IFromInteractionSave<UserNpcSave>.
        ForEachKind(emptyLevel, [&]<class Save>(InteractionType kind, const std::vector<Save>&) {
            using enum InteractionType;
            const InteractionData* entry = theme.Find(kind);
            // A kind that the theme doesn't contain isn't a problem. The return only ends the
            // check of this kind, and the others still follow.
            if (!entry || kind == CheckPoint || kind == SpawnPoint || kind == BotTrigger)
                return;  // LevelSpawner creates these itself
            if (!HasComponent<IFromInteractionSave<Save>>(*entry->PrefabReference.Loaded))
                Problems.push_back(Format(
                    "{0}.template.json: none of its components reads the data that maps have for a {1}",
                    entry->PrefabReference.Name, EnumName(kind)));
        });
    }

    // Fetched once per ComponentCheck, so that ExpectComponent doesn't have to collect the keys
    // again for every template.
    const std::set<std::string> _existingKeys = ContentKeys();
};

}  // namespace

std::vector<std::string> CheckComponents() {
    ComponentCheck check;
    for (const auto& [id, skin] : DataManager::SkinData)
        check.ExpectComponent<OVHeroController>(
            skin.AssetPath, "it has no OVHeroController, which a runner needs");
    for (const auto& [id, skill] : DataManager::Skills) check.CheckEffects(skill.EffectIds);
    for (const auto& [id, item] : DataManager::Items) check.CheckEffects(item.EffectIds);
    for (const std::string& key : Assets().Keys<UserThemeData>("themes")) check.CheckTheme(key);
    // Skills and items can share an effect, and skins a template. If one skill and two items use
    // the same faulty effect, its message is added three times and returned once.
    return Distinct(check.Problems);
}

}  // namespace Orvanta
