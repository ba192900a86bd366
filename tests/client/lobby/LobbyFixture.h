#pragma once

#include "account/ClientWithTestBackend.h"
#include "calls/Shop.h"
#include "calls/UserData.h"
#include "controls/InputDevice.h"
#include "controls/InputSystem.h"
#include "data/shop/ProductData.h"
#include "lobby/LobbyUI.h"
#include "options/NativeScreen.h"
#include "presentation/UIManager.h"
#include "program/ClientServices.h"
#include "scenes/GameSceneManager.h"
#include "screens/SimulatedInput.h"
#include "screens/items/Element.h"
#include "support/TestWindow.h"

namespace Orvanta {

// The lobby of the player Kim, who has 100 gold, with a backend whose handlers the test sets.
class Lobby : public ClientWithTestBackend {
protected:
    Lobby() {
        backend.On(Calls::Shop::GetCatalog, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        backend.On(Calls::Shop::GetLayout, [](auto&, auto&, auto&) { return grpc::Status::OK; });
        backend.On(Calls::Shop::Purchase, [this](auto&, auto& request, auto& response) {
            boughtProductId = request.productid();
            *response.mutable_userstate() = KimWithGold(0);
            return grpc::Status::OK;
        });
        backend.On(Calls::UserData::DeleteUser, [this](auto&, auto&, auto&) {
            return canDeleteAccount ? grpc::Status::OK : grpc::Status(grpc::StatusCode::NOT_FOUND, "");
        });
        PlayerInput().Open();
    }
    void Enter() {
        UseBackend(backend.Address(), backend.Certificate());
        GameSceneManager::SetGameScene(SceneType::LOBBY);
        RunUntil([] { return UIManager::Instance().IsOpenedUI<LobbyUI>(); });
        RunFrames(3);
    }

    // Adds a product to the shop's catalogue. Call this after Enter, which loads an empty catalogue.
    static void Offer(ProductData product) {
        auto products = *DataManager::Products;
        products.Add(std::move(product));
        DataManager::Products.Replace(products);
    }

    static void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) Window().RunFrame(1. / 60);
    }
    // Returns the topmost visible item with this name; empty if there is none. If several items have the same
    // name, their key can follow it: "_tglLocale KO_KR".
    static Widget Item(const std::string& name) {
        Widget found;
        for (const Element* each : UIManager::Instance().Object().GetAll<Element>()) {
            const Widget item(each->Object());
            if (name == each->Object().Name() || name == each->Object().Name() + " " + item.Setting("key"))
                found = item;
        }
        return found;
    }
    static std::string Reads(const std::string& name) { return Text(Item(name).Object()).Get(); }
    static void Click(const std::string& name) {
        SimulatedFinger::Mouse().Click(Item(name));
        RunFrames(2);
    }
    static void Press(Control key) {
        InputDevice hands;
        hands.Press(key);
        RunFrames(1);
        hands.ReleaseAll();
        RunFrames(2);
    }

    std::atomic<bool> canDeleteAccount = false;
    std::string boughtProductId;

private:
    GameWindow _window;
    NativeScreen _screen;
    ClientServices _services;
};

}  // namespace Orvanta
