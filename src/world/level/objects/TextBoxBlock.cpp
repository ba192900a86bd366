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
    void OnEvent(const LanguageEvent&) override { UpdateText(); }
    void UpdateText();
    void OnTriggerEnter(Collider& other) override {
        if (!IsRunner(other)) return;
        ++_runnersInside;
        const bool isFirst = _runnersInside == 1;
        if (!isFirst) return;
        _textUpdates = KeepTextUpdated();
        if (!IsKnownHint()) Open();
    }
    void OnTriggerExit(Collider& other) override {
        if (!IsRunner(other)) return;
        --_runnersInside;
        if (_runnersInside == 0) Close();
    }
    // True for a sign in a stage if its text explains the controls and the player has already learned them.
    // Such a sign stays folded.
    bool IsKnownHint() const {
        if (GameManager::Room().MatchType != MatchType::Stage || !Controls->AreLearned()) return false;
        const bool isKey = LocalizationManager::Storage.Find(_text);
        // A text that explains the controls has placeholders in braces for the names of keys and buttons.
        const bool namesControls = isKey && LocalizationManager::Get(_text).find('{') != std::string::npos;
        return namesControls;
    }
    // True while the player edits the map, but not in a test play. Signs are open while the map is edited.
    static bool IsEditing() {
        return GameSceneManager::NextOrCurrentSceneType() == SceneType::LEVEL_EDITOR &&
               !LoadedScenes().Find("TestPlay");
    }
    static bool IsRunner(const Collider& other) { return other.Object().Get<OVHeroController>(); }

    void Open() {
        _animation.Stop();
        if (!_alwaysOn) _animation = Unfold();
    }
    void Close() {
        _animation.Stop();
        if (!_alwaysOn) _animation = FoldAfterDelay();
    }
    Routine Unfold();
    Routine FoldAfterDelay();
    void ChangeOpenFraction(float change);
    Routine KeepTextUpdated();

    Ref<GameObject> _board;
    float _deActiveDuration = 1;  // seconds from when the last runner leaves until the board folds
    float _foldDuration = 0.5f;
    TEMPLATE_FIELDS(_board, _deActiveDuration, _foldDuration)

    // The localization key of the text that empty signs show in the editor.
    static inline const std::string _emptySignText = "editor_write";

    std::string _text;
    bool _alwaysOn = false;
    int _runnersInside = 0;
    float _openFraction = 0;
    Routine _animation, _textUpdates;
};
REGISTER_COMPONENT(TextBoxBlock)

void TextBoxBlock::SetUserData(const UserTextBoxBlockSave& save) {
    constexpr size_t maxCharacters = 200;  // runners who pass by have no time to read more
    _text = FirstCharacters(save.Text, maxCharacters);
    UpdateText();
    _board->GetInChildren<Visual>(Inactive::Include)->Set("image", float(save.ImageId));
    _alwaysOn = save.AlwaysOn;
    _board->SetActive(_alwaysOn || IsEditing());
}

void TextBoxBlock::UpdateText() {
    const bool isEmpty = _text.find_first_not_of(" \n\t") == _text.npos;
    const std::string& text = isEmpty && IsEditing() ? _emptySignText : _text;
    const bool isKey = LocalizationManager::Storage.Find(text);
    _board->GetInChildren<WorldText>(Inactive::Include)->Text =
        isKey ? Controls->ReplaceActionPlaceholders(LocalizationManager::Get(text)) : text;
}

void TextBoxBlock::ChangeOpenFraction(float change) {
    _openFraction = std::clamp(_openFraction + change, 0.f, 1.f);
    _board->SetLocalScale(Vector3::One() * _openFraction);
}

Routine TextBoxBlock::Unfold() {
    _board->SetActive(true);
    while (_openFraction < 1) {
        ChangeOpenFraction(Time().Delta() / _foldDuration);
        co_await NextFrame();
    }
}

Routine TextBoxBlock::FoldAfterDelay() {
    co_await Delay(_deActiveDuration);
    while (_openFraction > 0) {
        ChangeOpenFraction(-Time().Delta() / _foldDuration);
        co_await NextFrame();
    }
    _board->SetActive(false);
}

// Updates the text at intervals, because it can contain names of keys, which change when the player switches
// to a gamepad.
Routine TextBoxBlock::KeepTextUpdated() {
    constexpr double interval = 0.2;  // seconds
    while (_runnersInside > 0) {
        UpdateText();
        co_await Delay(interval);
    }
}

}  // namespace Orvanta
