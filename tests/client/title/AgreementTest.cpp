/*
 * Requests the player's agreement on the title screen and checks that it counts only after the
 * store has accepted the file. `Store` takes the place of the real map store and can be full or
 * absent. The fixture signs in, plugs in the store, leaves a single region with a bucket, and only
 * then creates the UI and loads the title scene. The test ticks the conditions, clicks the button
 * and reads the result of the task.
 */
#include "title/AgreementUI.h"

#include "account/ClientWithTestBackend.h"
#include "app/GameWindow.h"
#include "core/Text.h"
#include "data/DataManager.h"
#include "data/regions/StageInfo.h"
#include "foundations/Utils.h"
#include "interfaces/MapStore.h"
#include "presentation/UIManager.h"
#include "presentation/popups/AnnouncementUI.h"
#include "screens/SimulatedInput.h"
#include "storage/Preferences.h"

namespace Orvanta {
namespace {

// Stores the last uploaded file, or fails if `isFull`.
struct Store final : MapStoreInterface {
    bool Available() override { return exists; }
    std::string StoreAddress() override { return "gs://bucket"; }
    // The task has completed or failed before it is returned, so the outcome of an upload doesn't
    // depend on timing.
    Task<> Upload(std::string content, std::string address, CancelToken) override {
        const TaskSource<> upload;
        if (isFull) {
            upload.Fail(std::runtime_error("full"));
        } else {
            file = address + "\n" + content;
            upload.Complete();
        }
        return upload;
    }
    bool exists = true, isFull = true;
    std::string file;
};

class Agreement : public ClientWithTestBackend {
protected:
    Agreement() {
        SignIn();
        MapStore.Plug(store);
        // The table is replaced by a copy of its first region with a bucket, so there is no other
        // region that could be used instead.
        StageInfo region = DataManager::StageInfo.begin()->second;
        region.StorageBucketPath = "bucket";
        auto regions = std::remove_cvref_t<decltype(*DataManager::StageInfo)>();
        regions.Add(region);
        DataManager::StageInfo.Replace(regions);
        View::Create<UIManager>();
        Screens->Load("TitleScene");
        RunFrames(3);
    }
    // Runs before the members are destroyed, so the UI goes while the store and the window still
    // exist.
    ~Agreement() override { UIManager::Instance().Object().DestroyNow(); }

    static void RunFrames(int frames) {
        for (int i = 0; i < frames; ++i) Window().RunFrame(1. / 60);
    }
    // All conditions have the same name and `FindBelow` gives just one of them, so the others are
    // found among the children of its parent.
    static std::vector<Toggle> Conditions() {
        std::vector<Toggle> all;
        const GameObject& panel = UIManager::Instance().GetUI<AgreementUI>()->Object();
        for (const GameObject* each : panel.FindBelow("_preconditions")->Parent()->Children())
            if (each->Name() == "_preconditions") all.emplace_back(*each);
        return all;
    }
    static Button Agree() {
        return Button(*UIManager::Instance().GetUI<AgreementUI>()->Object().FindBelow("_btnAgree"));
    }

    Store store;

private:
    GameWindow _window;
};

TEST_F(Agreement, IsValidOnlyOnceItIsStored) {
    // The upload fails first. That must leave nothing behind, or the second pass wouldn't be asked
    // to agree again.
    for (const bool isFull : {true, false}) {
        store.isFull = isFull;
        const Task<bool> agreement = AgreementUI::GetAgreement();
        ASSERT_FALSE(agreement.Done()) << "the agreement should be requested";
        for (const Toggle& condition : Conditions()) {
            // Checked before each tick, so the button has to stay disabled until the last
            // condition is on.
            EXPECT_FALSE(Agree().Interactable());
            condition.SetOn(true);
        }
        // This is 2027-01-15 08:00:00 UTC, which appears in the name of the stored file, and in
        // milliseconds in its last line.
        Time().Drive(DateTime::FromUnixSeconds(1'800'000'000));
        SimulatedFinger().Click(Agree());
        EXPECT_EQ(ResultOf(agreement), !isFull);
        AnnouncementUI::ClearQueue();
    }
    EXPECT_EQ(
        store.file, Format("gs://bucket/agreement/kim/2027-01-15-08-00-00.{0}.txt\nkim\n{0}\n1800000000000",
                        Utils::GetAppVersion()));
    EXPECT_TRUE(ResultOf(AgreementUI::GetAgreement())) << "a stored agreement shouldn't be requested again";

    // The agreement belongs to a player, so it has to be requested again after signing out.
    AuthManager::Instance().SignOut();
    store.exists = false;
    const Task<bool> agreement = AgreementUI::GetAgreement();
    ASSERT_FALSE(agreement.Done()) << "another player should have to agree, too";
    for (const Toggle& condition : Conditions()) condition.SetOn(true);
    SimulatedFinger().Click(Agree());
    EXPECT_TRUE(ResultOf(agreement)) << "the agreement should count in a region without a store";
}

}  // namespace
}  // namespace Orvanta
