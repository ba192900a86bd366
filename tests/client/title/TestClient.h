#pragma once

#include <gtest/gtest.h>

#include <QtCore/QCoreApplication>
#include <thread>

#include "account/ClientWithTestBackend.h"
#include "account/PlayerAccount.h"
#include "app/GameWindow.h"
#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "controls/OVInputManager.h"
#include "presentation/UIManager.h"
#include "program/ClientServices.h"
#include "scenes/GameSceneManager.h"
#include "screens/Pointer.h"
#include "screens/SimulatedInput.h"
#include "screens/items/Element.h"
#include "simulation/OV.h"
#include "stage/Stage.h"
#include "storage/DataFolder.h"
#include "storage/Preferences.h"
#include "support/TestGames.h"

namespace Orvanta {

// A complete game with a window, an account and a backend, which starts with the title or another scene. With
// the data folder of an earlier client, it has the same player.
class TestClient : public TestGame {
public:
    TestClient(const std::string& address, const std::string& certificate, const std::string& dataFolder,
        SceneType start = SceneType::TITLE) {
        On([&] {
            SetDataFolder(dataFolder);
            ClientWithTestBackend::UseBackend(address, certificate);
            _account = std::make_unique<PlayerAccount>();
            _window = std::make_unique<GameWindow>();
            _stage = std::make_unique<Stage>(*_window);
            _services = std::make_unique<ClientServices>();
            _hands = std::make_unique<InputDevice>();
            PlayerInput().Open();
            // Keeps the first touch from opening the choice of touch controls.
            if (start != SceneType::TITLE) OVInputManager::Instance().SaveChosenInputType();
            GameSceneManager::SetGameScene(start);
        });
    }
    ~TestClient() override {
        On([this] {
            _hands.reset();
            _services.reset();
            _stage.reset();
            _window.reset();
            _account.reset();
        });
    }

    bool Sees(std::string_view item) {
        return On([item] { return Find(item) != nullptr; });
    }
    bool WaitsFor(std::string_view item, int seconds = 20) {
        const bool isThere = RunUntil([item] { return Find(item) != nullptr; }, seconds);
        RunFrames(2);  // new items get their position in the next frame
        return isThere;
    }
    bool WaitsFor(SceneType scene, int seconds = 20) {
        return RunUntil([scene] { return GameSceneManager::CurrentSceneType() == scene; }, seconds);
    }
    // Goes to the lobby, also from the title screen, and closes what is open there. Returns false if that
    // fails.
    bool GoesToTheLobby() {
        if (Reaches("_btnGoToLobby")) Touch("_btnGoToLobby");
        if (!WaitsFor(SceneType::LOBBY)) return false;
        const auto isOpen = [] { return UIManager::Instance().CountUIList() > 0; };
        if (!RunUntil(isOpen, 60)) return false;  // the backend may be slow on a busy machine
        for (int screens = 0; screens < 5; ++screens) {
            RunFrames(60);
            if (Sees("_btnRunners")) return true;
            Press("<Keyboard>/escape");
        }
        return false;
    }
    std::string Reads(std::string_view item) {
        return On([item] {
            const GameObject* shown = Find(item);
            return shown ? Text(*shown).Get() : "";
        });
    }
    void Touch(std::string_view item) {
        ASSERT_TRUE(Sees(item)) << item;
        On([item] { SimulatedFinger().Click(Widget(*Find(item))); });
        RunFrames(1);
    }
    void Hold(std::string_view item, int frames) {
        ASSERT_TRUE(Sees(item)) << item;
        SimulatedFinger finger;
        On([&] { finger.Press(Widget(*Find(item))); });
        RunFrames(frames);
        On([&] { finger.Release(); });
    }
    // Whether a touch would reach the item, with nothing in front of it. With a text, this means the item in
    // the same card, tile or row as that text.
    bool Reaches(std::string_view item, std::string_view text = {}) {
        return On([=] {
            const GameObject* wanted = Find(item, text);
            const auto there = wanted ? ItemsAt(Widget(*wanted).Middle()) : std::vector<GameObject*>();
            return !there.empty() && there.front()->IsInside(*wanted);
        });
    }
    void Touch(std::string_view item, std::string_view text) {
        ASSERT_TRUE(Reaches(item, text)) << item << " at '" << text << "'";
        On([=] { SimulatedFinger().Click(Widget(*Find(item, text))); });
        RunFrames(1);
    }
    void Drag(Vector2 from, Vector2 to) {  // drags with the mouse over several frames
        SimulatedFinger mouse = SimulatedFinger::Mouse();
        On([&] { mouse.Press(from); });
        RunFrames(2);
        On([&] { mouse.MoveTo(to); });
        RunFrames(2);
        On([&] { mouse.Release(); });
        RunFrames(2);
    }
    void Press(Control key, int frames = 1) {
        On([&] {
            PlayerInput().DeviceInUse = key.Device();
            _hands->Press(key);
        });
        RunFrames(frames);
        On([&] { _hands->Release(key); });
        RunFrames(1);
    }
    void Type(std::string_view text) {
        On([text] { SimulateTyping(text); });
        RunFrames(1);
    }
    InputDevice& Hands() { return *_hands; }

private:
    // Returns the topmost item with this name; null if there is none. If several items have the same name,
    // their key can follow it: "_toggleMaps Maps".
    static const GameObject* Find(std::string_view item) {
        const GameObject* found = nullptr;
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>()) {
            const std::string& name = each->Object().Name();
            if (name == item || name + " " + Widget(each->Object()).Setting("key") == item)
                found = &each->Object();
        }
        return found;
    }
    static const GameObject* Find(std::string_view item, std::string_view text) {
        if (text.empty()) return Find(item);
        const GameObject* found = nullptr;
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>()) {
            if (Text(each->Object()).Get() != text) continue;
            const GameObject* around = &each->Object();
            while (around && !around->FindBelow(item)) around = around->Parent();
            if (around) found = around->FindBelow(item);
        }
        return found;
    }
    void RunFrame(double seconds) override {
        // Sleeps, because backends respond in real time. Races don't wait for responses, so they run at full
        // speed.
        if (OV::CurrentPhase() != GamePhase::Running)
            std::this_thread::sleep_for(std::chrono::milliseconds(2));
        _window->RunFrame(seconds);
        QCoreApplication::sendPostedEvents(nullptr, QEvent::DeferredDelete);
    }

    std::unique_ptr<PlayerAccount> _account;
    std::unique_ptr<GameWindow> _window;
    std::unique_ptr<Stage> _stage;
    std::unique_ptr<ClientServices> _services;
    std::unique_ptr<InputDevice> _hands;
};

}  // namespace Orvanta
