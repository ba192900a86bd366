/*
 * Checks the window in which players enter their nickname: which characters it keeps, when its
 * button is enabled and when it closes. The fixture signs Kim in, loads the lobby and opens the
 * window, with a callback that counts in closed. UpdateNickname notes in _isLee whether the name
 * was accepted, and Sync uses this to send the right name afterwards.
 */
#include "settings/EnterNickNameUI.h"

#include "account/ClientWithTestBackend.h"
#include "app/GameWindow.h"
#include "calls/UserData.h"
#include "controls/InputDevice.h"
#include "lobby/LobbyUI.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "screens/SimulatedInput.h"

namespace Orvanta {
namespace {

// Kim changes the nickname. The backend accepts only "Lee".
class NameEntry : public ClientWithTestBackend {
protected:
    NameEntry() {
        backend.On(Calls::UserData::UpdateNickname, [this](auto&, auto& request, auto&) {
            _isLee = request.nickname() == "Lee";
            return _isLee ? grpc::Status::OK : grpc::Status(grpc::StatusCode::INVALID_ARGUMENT, "not you");
        });
        backend.On(Calls::Sync::Sync, [this](auto&, auto&, auto& response) {
            *response.mutable_userstate() = KimWithGold(100);
            // Once the name is accepted, syncs have to send it too, or they would bring back
            // "Kim".
            if (_isLee) response.mutable_userstate()->mutable_userdata()->set_nickname("Lee");
            return grpc::Status::OK;
        });
        SignIn();
        View::Create<UIManager>();
        Screens->Load("Lobby");
        RunFrames(3);
        // Waits for the account before the windows open, so that they start with Kim's data.
        ResultOf(Client().Sync());
        UIManager::Instance().OpenUI<LobbyUI>();
        EnterNickNameUI::Open([this] { ++closed; });
    }
    // Destroys the user interface while _window still exists, since members are destroyed only
    // after this body has run.
    ~NameEntry() override { UIManager::Instance().Object().DestroyNow(); }

    static void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) Window().RunFrame(1. / 60);
    }
    static bool IsOpen() { return UIManager::Instance().IsOpenedUI<EnterNickNameUI>(); }
    static GameObject& Item(std::string_view name) {
        return *UIManager::Instance().GetUI<EnterNickNameUI>()->Object().FindBelow(name);
    }
    static void Type(const char* text) {
        Input(Item("_playerName")).Focus();
        SimulateTyping(text);
    }

    int closed = 0;

private:
    GameWindow _window;
    std::atomic<bool> _isLee = false;
};

TEST_F(NameEntry, DropsInvalidCharacters) {
    const struct {
        const char *typed, *name;
        bool isValid;
    } cases[] = {
        {"Ab c_1!", "Abc_1", true},
        {"A", "A", false},
        {"AB", "AB", true},
        {"abcdefghijklm", "abcdefghijkl", true},
        {"\u3131", "\u3131", false},
        {"\uAC00\uB098\u3131", "\uAC00\uB098\u3131", false},
        {"\uAC00\uB098", "\uAC00\uB098", true},
        {"x\U0001F600y", "xy", true},
    };
    for (const auto& c : cases) {
        Type(c.typed);
        EXPECT_EQ(Input(Item("_playerName")).Get(), c.name) << c.typed;
        EXPECT_EQ(Widget(Item("_buttonEnter")).Interactable(), c.isValid) << c.typed;
    }
}

TEST_F(NameEntry, StaysOpenUntilTheBackendAcceptsTheName) {
    Type("Max");
    SimulatedFinger().Click(Widget(Item("_buttonEnter")));
    RunUntil([] { return UIManager::Instance().IsOpenedUI<AnnouncementUI>(); });
    EXPECT_TRUE(IsOpen());
    // A refused name must not reach the known account.
    EXPECT_EQ(KnownAccount().Nickname, "Kim");
    AnnouncementUI::ClearQueue();
    Type("Lee");
    SimulatedFinger().Click(Widget(Item("_buttonEnter")));
    RunUntil([] { return !IsOpen(); });
    EXPECT_EQ(KnownAccount().Nickname, "Lee");
    // The refused attempt must not have called the callback, so the count is 1 and not 2.
    EXPECT_EQ(closed, 1);
}

TEST_F(NameEntry, CanBeClosedByPlayersWithAName) {
    InputDevice hands;
    hands.Press("<Keyboard>/escape");
    RunFrames(1);
    EXPECT_FALSE(IsOpen());
    EXPECT_EQ(closed, 1);
}

}  // namespace
}  // namespace Orvanta
