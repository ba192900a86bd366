#include "Actor.h"

#include <algorithm>
#include <cmath>
#include <stdexcept>

#include "Keys.h"
#include "app/GameWindow.h"
#include "controls/InputSystem.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/Text.h"
#include "data/items/ItemData.h"
#include "data/maps/OfficialMaps.h"
#include "effects/items/ItemEvents.h"
#include "level/objects/PlatformObject.h"
#include "match/players/AgentManager.h"
#include "match/players/PlayerManager.h"
#include "objects/Scenes.h"
#include "race/PlayRace.h"
#include "scenes/GameSceneManager.h"
#include "screens/Pointer.h"
#include "screens/Widget.h"
#include "screens/items/Element.h"
#include "simulation/OV.h"
#include "simulation/hero/OVHeroController.h"
#include "simulation/movement/OVNetworkCharacterController.h"

namespace Orvanta {

namespace {

constexpr int FramesPerSecond = 60;

float NumberFrom(const std::string& text) {
    try {
        return std::stof(text);
    } catch (const std::logic_error&) {
        throw std::runtime_error(Format("'{0}' is no number; a step is like \"@12,-3 0.5 d+space\"", text));
    }
}

Vector2 PlaceFrom(const std::string& text) {
    const std::vector<std::string> numbers = Split(text, ",");
    if (numbers.size() != 2)
        throw std::runtime_error(Format("'{0}' is no position; expected one such as 12,-3", text));
    return {NumberFrom(numbers[0]), NumberFrom(numbers[1])};
}

void PutRunner(Vector2 place) {
    OVHeroController* runner = OVHeroController::Local->Get();
    if (!runner) throw std::runtime_error("There is no runner to move");
    runner->NetworkCC().Teleport(place);
}

void PutRunnerIntoGoal() {
    for (const PlatformObject* object : LoadedScenes().GetAll<PlatformObject>()) {
        const Vector3 place = object->Object().Position();
        if (object->ClassName() == "OVGoalArea") return PutRunner({place.x, place.y});
    }
    throw std::runtime_error("This level has no goal");
}

// Kills the runners of all other players if `others` is true, and otherwise that of this player. If `forGood`
// is true, they lose their last life.
void PutOut(bool others, bool forGood) {
    for (OVHeroController* runner : std::vector(AgentManager::AllAgents())) {
        if (runner->IsLocal() == others) continue;
        Participant* player = PlayerManager::Get(runner->GetPlayerRef());
        if (player && forGood) player->Life = 1;
        runner->OnDead();
    }
}

// Kills the runner of a player, whose number is given as text.
void Kill(const std::string& player) {
    OVHeroController* runner = AgentManager::Get(PlayerRef::FromId(int(NumberFrom(player))));
    if (!runner) throw std::runtime_error("There is no runner of player " + player);
    runner->OnDead();
}

// Uses the item with this id, such as "20019". In "20019/2", player 2 uses it.
void UseItem(const std::string& what) {
    const std::vector<std::string> parts = Split(what, "/");
    OVHeroController* runner = parts.size() < 2
                                   ? OVHeroController::Local->Get()
                                   : AgentManager::Get(PlayerRef::FromId(int(NumberFrom(parts[1]))));
    if (!runner) throw std::runtime_error("There is no runner to use item " + what);
    ItemObjectEvent::Trigger(int(NumberFrom(parts[0])), 1, runner->GetPlayerRef(), runner->Object());
}

// Gives the player's runner this item, which can be used at once.
void TakeItem(const std::string& id) {
    OVHeroController* runner = OVHeroController::Local->Get();
    if (!runner) throw std::runtime_error("There is no runner to take item " + id);
    runner->ItemCoolDownTimer = {};
    runner->SetItem(DataManager::Items[int(NumberFrom(id))], 1, false);
}

// Returns the topmost screen item with this name, or null if no screen shows one.
const Element* Find(const std::string& item) {
    const Element* named = nullptr;
    for (const Element* each : LoadedScenes().GetAll<Element>())
        if (each->Object().Name() == item) named = each;
    return named;
}

// Returns the middle of the named screen item, or the position if the text is one, such as "960,540".
Vector2 PointAt(const std::string& what) {
    if (what.find(',') != what.npos) return PlaceFrom(what);
    const Element* named = Find(what);
    if (!named) throw std::runtime_error("No screen shows an item " + what);
    return Widget(named->Object()).Middle();
}

// Throws if a click on the middle of the named screen item would hit another item. An item may be hit by its
// content, and a text by the button around it.
void CheckClickHits(const std::string& name) {
    const Element* target = Find(name);
    if (!target) return;  // the text is a position
    const std::vector<GameObject*> items = ItemsAt(Widget(target->Object()).Middle());
    const bool takesTouches = std::ranges::count(items, &target->Object()) > 0;
    const bool isHit = !items.empty() && (items.front()->IsInside(target->Object()) ||
                                             (!takesTouches && target->Object().IsInside(*items.front())));
    if (!isHit)
        throw std::runtime_error(
            Format("A click on {0} hits {1}", name, items.empty() ? "nothing" : items.front()->Name()));
}

Control Key(const std::string& name) {
    for (const char* device : {"<Keyboard>/", "<Gamepad>/"})
        if (const Control key = Control::Find(device + name)) return key;
    throw std::runtime_error("There is no key " + name);
}

}  // namespace

Actor::Actor(GameWindow& window, std::string map) : _window(window), _map(std::move(map)) {
    constexpr int maxFrames = 20 * FramesPerSecond;
    const auto mayRun = [] {
        // A race is already on before its scene begins to load.
        const bool hasRunner =
            IsRaceOn() || GameSceneManager::NextOrCurrentSceneType() == SceneType::TEST_ROOM;
        return !hasRunner || (*OVHeroController::Local && (*OVHeroController::Local)->Controllable);
    };
    for (int frame = 0; !mayRun() && frame < maxFrames; ++frame) RunFrames(1);
}

void Actor::Play(const std::string& step) {
    _pointers.clear();
    bool isFollowing = false;
    std::string seconds, keys;
    for (const std::string& word : Split(step, " ", EmptyPieces::Drop)) {
        const std::string afterColon = word.substr(word.find(':') + 1);
        if (word.starts_with('@'))
            PutRunner(PlaceFrom(word.substr(1)));
        else if (word == "follow")
            isFollowing = true;
        else if (word == "goal")
            PutRunnerIntoGoal();
        else if (word == "round" || word == "win" || word == "lose")
            PutOut(word != "lose", word != "round");
        else if (word.starts_with("kill:"))
            Kill(afterColon);
        else if (word.starts_with("take:"))
            TakeItem(afterColon);
        else if (word.starts_with("item:"))
            UseItem(afterColon);
        else if (word.starts_with("click:"))
            Click(afterColon);
        else if (word.starts_with("type:"))
            SimulateTyping(afterColon);
        else if (word.starts_with("until:"))
            WaitFor(afterColon);
        else if (word.starts_with("press:"))
            Press(afterColon);
        else if (word.starts_with("touch:"))
            Press(afterColon, /*touches=*/true);
        else
            (seconds.empty() ? seconds : keys) = word;
    }
    const int frames = int(std::lround(NumberFrom(seconds) * FramesPerSecond));
    if (isFollowing) return FollowRecordedRun(frames);
    Hold(Split(keys, "+", EmptyPieces::Drop));
    RunFrames(frames);
}

// Keeps the mouse button down for one frame, because the game's controls would miss a shorter press.
void Actor::Click(const std::string& what) {
    CheckClickHits(what);
    Press(what);
    RunFrames(1);
    _pointers.clear();
}

void Actor::Press(const std::string& places, bool touches) {
    const std::vector<std::string> ends = Split(places, ">");
    Pointer& pointer = _pointers.emplace_back(PointAt(ends.front()), PointAt(ends.back()), touches);
    pointer.Finger.Press(pointer.From);
}

// Keys that were already held in the last step stay down and aren't pressed again.
void Actor::Hold(const std::vector<std::string>& keys) {
    const auto in = [](const auto& list, const auto& key) {
        return std::find(list.begin(), list.end(), key) != list.end();
    };
    for (const std::string& key : _heldKeys)
        if (!in(keys, key)) _keyboard.Release(Key(key));
    for (const std::string& key : keys)
        if (!in(_heldKeys, key)) _keyboard.Press(Key(key));
    if (!keys.empty()) PlayerInput().DeviceInUse = Key(keys.front()).Device();
    _heldKeys = keys;
}

void Actor::WaitFor(const std::string& item) {
    constexpr int maxFrames = 60 * FramesPerSecond;
    for (int frame = 0; !Find(item) && frame < maxFrames; ++frame) RunFrames(1);
    PointAt(item);  // throws if the item hasn't appeared
}

void Actor::RunFrames(int frames) {
    for (int frame = 1; frame <= frames; ++frame) {
        for (Pointer& each : _pointers)
            each.Finger.MoveTo(Lerp(each.From, each.To, float(frame) / float(frames)));
        double seconds = 1. / FramesPerSecond;
        if (!Time().Driven()) {
            _frameLimiter.Wait();
            const auto last = std::exchange(_lastFrame, std::chrono::steady_clock::now());
            seconds = std::chrono::duration<double>(_lastFrame - last).count();
        }
        _window.RunFrame(seconds);
    }
}

// Continues where the last step with "follow" ended.
void Actor::FollowRecordedRun(int frames) {
    if (!_recordedRun) {
        _recordedRun = ReadRun(ReadFile(PathOfRecordedRun(_map)));
        while (OV::CurrentPhase() != GamePhase::Running) RunFrames(1);
    }
    for (; frames > 0 && !_recordedRun->empty(); --frames) {
        Step& step = _recordedRun->front();
        Orvanta::Hold(_keyboard, step);
        step.Jump = step.Parry = step.Item = false;  // these are only pressed in the first frame
        RunFrames(1);
        if (--step.Frames == 0) _recordedRun->erase(_recordedRun->begin());
    }
    RunFrames(frames);
}

}  // namespace Orvanta
