/*
 * Prepares a client whose clock, data folder and region table belong to the test. The constructor
 * sets default handlers and loads the tables; SignIn then points the client to the backend and
 * opens the account. Signing in doesn't sync, so a test that needs the account's data must call
 * Sync itself.
 */
#include "account/ClientWithTestBackend.h"

#include "account/OVServiceEndpointFactory.h"
#include "assets/Assets.h"
#include "core/Files.h"
#include "data/DataManager.h"
#include "storage/DataFolder.h"
#include "support/FreshFolder.h"

namespace Orvanta {

ClientWithTestBackend::ClientWithTestBackend() {
    backend.On(Calls::Identity::SignIn, [](auto&, auto&, auto& response) {
        response.set_userid("kim");
        response.set_token("token of Kim");
        return grpc::Status::OK;
    });
    backend.On(Calls::Sync::Sync, [](auto&, auto&, auto& response) {
        *response.mutable_userstate() = KimWithGold(100);
        return grpc::Status::OK;
    });

    Time().Drive(DateTime::FromUnixSeconds(1'800'000'000));
    SetDataFolder(FreshFolder());
    DataManager::Load();
}

// The certificate is stored as an asset named after the port: an address that ends in ":4711"
// gives "4711.pem", and the region refers to it as "4711". Two backends on one machine thus don't
// share a file. The new table replaces the old one, so no earlier region remains.
void ClientWithTestBackend::UseBackend(const std::string& address, const std::string& certificate) {
    const std::string content = FreshFolder(), name = address.substr(address.rfind(':') + 1);
    ReplaceFile(Format("{0}/{1}.pem", content, name), certificate);
    Assets().AddFolder(content);
    StageInfo region;
    region.Region = "test";
    region.FrontendAddr = address;
    region.FrontendCert = name;
    auto regions = std::remove_cvref_t<decltype(*DataManager::StageInfo)>();
    regions.Add(region);
    DataManager::StageInfo.Replace(regions);
}

void ClientWithTestBackend::SignIn() {
    UseBackend(backend.Address(), backend.Certificate());
    ResultOf(AuthManager::Instance().AnonymousSignin());
}

// Sleeps about as long as a frame lasts, so frame time keeps pace with real time. There is no
// limit: a task that never ends blocks the test.
void ClientWithTestBackend::PlayUntilDone(const AnyTask& task) {
    while (!task.Done()) {
        std::this_thread::sleep_for(std::chrono::milliseconds(16));
        RunFrame(1. / 60);
    }
}

Commons::UserState ClientWithTestBackend::KimWithGold(int gold) {
    Commons::UserState state;
    state.mutable_userdata()->set_userid("kim");
    state.mutable_userdata()->set_nickname("Kim");
    state.mutable_userdata()->set_gold(gold);
    // The selected hero and skin must match the hero added below.
    state.set_selectedheroid("2");
    state.set_selectedskinid("0");
    Commons::HeroEntry& hero = *state.add_heroes();
    hero.set_heroid("2");
    hero.set_level(3);
    hero.set_selectedskinid("0");
    for (int i = 0; i < 5; ++i) {
        state.add_dailymissions();
        state.add_passmissions();
    }
    return state;
}

}  // namespace Orvanta
