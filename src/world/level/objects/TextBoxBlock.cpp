#include <algorithm>

#include "collision/Collider.h"
#include "core/Clock.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "interfaces/Controls.h"
#include "level/format/InteractionSaves.h"
#include "level/objects/PlatformObject.h"
#include "loop/DesktopEvents.h"
#include "match/GameManager.h"
#include "objects/GameObject.h"
#include "objects/Scenes.h"
#include "scenes/GameSceneManager.h"
#include "show/Visual.h"
#include "show/WorldText.h"
#include "simulation/hero/OVHeroController.h"
#include "tasks/Routine.h"
#include "tasks/Waits.h"

namespace Orvanta {

// A sign with a picture and a text from the map. If the text is a key of LocalizationData.tsv, the sign shows
// that row in the player's language. Its board unfolds while a runner is near.
class TextBoxBlock final : public PlatformObject,
                           public IFromInteractionSave<UserTextBoxBlockSave>,
                           Listener<LanguageEvent> {
    void SetUserData(const UserTextBoxBlockSave& save) override;
    void OnEnabled() override { StartListening(); }
    void OnDisabled() override { StopListening(); }
    void OnEvent(const LanguageEvent&) override { Write(); }
    void Write();
    void OnTriggerEnter(Collider& other) override {
        if (!IsReader(other) || _readers++ > 0) return;
        _writing = KeepWriting();
        if (!IsKnown()) Fold(true);
    }
    void OnTriggerExit(Collider& other) override {
        if (IsReader(other) && --_readers == 0) Fold(false);
    }
    // True for signs in stages that name keys or buttons, if the player has learned the controls already.
    // These signs stay folded.
    bool IsKnown() const {
        return GameManager::Room().MatchType == MatchType::Stage && Controls->AreLearned() &&
               LocalizationManager::Storage.Find(_text) &&
               LocalizationManager::Get(_text).find('{') != std::string::npos;
    }
    // True while the player edits the map, but not in a test play. All signs are open then.
    static bool IsBeingBuilt() {
        return GameSceneManager::NextSceneType() == SceneType::LEVEL_EDITOR &&
               !LoadedScenes().Find("TestPlay");
    }
    static bool IsReader(const Collider& other) { return other.Object().Get<OVHeroController>(); }

    void Fold(bool isOpen) {
        _folding.Stop();
        if (!_alwaysOn) _folding = FoldSlowly(isOpen);
    }
    Routine FoldSlowly(bool isOpen);
    Routine KeepWriting();

    Ref<GameObject> _board;
    float _deActiveDuration = 1;  // seconds from when the last runner leaves until the board folds
    float _foldDuration = 0.5f;
    TEMPLATE_FIELDS(_board, _deActiveDuration, _foldDuration)

    static inline const std::string _nothingYet = "editor_write";  // on empty signs in the editor

    std::string _text;
    bool _alwaysOn = false;
    int _readers = 0;
    float _unfolded = 0;  // from 0, folded, to 1, open
    Routine _folding, _writing;
};
REGISTER_COMPONENT(TextBoxBlock)

void TextBoxBlock::SetUserData(const UserTextBoxBlockSave& save) {
    constexpr size_t longest = 200;  // characters; runners who pass by have no time to read more
    _text = FirstCharacters(save.Text, longest);
    Write();
    _board->GetInChildren<Visual>(Inactive::Include)->Set("image", float(save.ImageId));
    _alwaysOn = save.AlwaysOn;
    _board->SetActive(_alwaysOn || IsBeingBuilt());
}

void TextBoxBlock::Write() {
    const bool isEmpty = _text.find_first_not_of(" \n\t") == _text.npos;
    const std::string& text = isEmpty && IsBeingBuilt() ? _nothingYet : _text;
    const bool isKey = LocalizationManager::Storage.Find(text);
    _board->GetInChildren<WorldText>(Inactive::Include)->Text =
        isKey ? Controls->NameKeys(LocalizationManager::Get(text)) : text;
}

Routine TextBoxBlock::FoldSlowly(bool isOpen) {
    if (!isOpen) co_await Delay(_deActiveDuration);
    _board->SetActive(true);
    const float end = isOpen ? 1 : 0;
    while (_unfolded != end) {
        const float step = Time().Delta() / _foldDuration;
        _unfolded = std::clamp(_unfolded + (isOpen ? step : -step), 0.f, 1.f);
        _board->SetLocalScale(Vector3::One() * _unfolded);
        co_await NextFrame();
    }
    _board->SetActive(isOpen);
}

// Updates the names of keys in the text, because the player can switch to a gamepad at any time.
Routine TextBoxBlock::KeepWriting() {
    for (; _readers > 0; co_await Delay(0.2)) Write();
}

}  // namespace Orvanta
