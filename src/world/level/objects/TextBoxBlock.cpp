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

// A sign with a picture and the words of whoever made the map, or with one of the game's texts if they are its key. It unfolds
// for those who come near.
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
    // What to press in a stage, for who has learned it before.
    bool IsKnown() const {
        return GameManager::Room().MatchType == MatchType::Stage && Controls->AreLearned() &&
               LocalizationManager::Storage.Find(_text) &&
               LocalizationManager::Get(_text).find('{') != std::string::npos;
    }
    // Whoever builds sees all of them open, and what they cover.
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
    float _deActiveDuration = 1;  // seconds that it stays open when the last reader has gone
    float _foldDuration = 0.5f;
    TEMPLATE_FIELDS(_board, _deActiveDuration, _foldDuration)

    static inline const std::string _nothingYet = "editor_write";  // for who has just put up a new one

    std::string _text;
    bool _alwaysOn = false;
    int _readers = 0;
    float _unfolded = 0;  // 0 to 1
    Routine _folding, _writing;
};
REGISTER_COMPONENT(TextBoxBlock)

void TextBoxBlock::SetUserData(const UserTextBoxBlockSave& save) {
    constexpr size_t longest = 200;  // characters; nobody could read more while running past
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

// Whoever reads it may just be taking up a gamepad.
Routine TextBoxBlock::KeepWriting() {
    for (; _readers > 0; co_await Delay(0.2)) Write();
}

}  // namespace Orvanta
